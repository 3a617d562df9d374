import { createContext, useContext, useEffect, useId, useSyncExternalStore, type ReactNode } from 'react';

import { createWatched } from '@/core/watched';

type Drawn = Record<string, { node: ReactNode; isBar: boolean }>;

let count = 0;

/** What a `SnackbarLayer` draws over its area, by owner. */
export function createLayer() {
  const drawn = createWatched<Drawn>({});
  return {
    drawn,
    /** A screen is first drawn before the drawers over it. */
    order: ++count,
    place: (owner: string, part?: Drawn[string]) => {
      const { [owner]: before, ...others } = drawn.get();
      if (part) drawn.set({ ...others, [owner]: part });
      else if (before) drawn.set(others);
    },
  };
}
export type Layer = ReturnType<typeof createLayer>;

export const LayerContext = createContext<Layer | null>(null);
/** Of the screen or drawer. */
export const LayerTitle = createContext('');

/** Those of the screen in front and of the drawers over it. */
export const inFront = createWatched<Layer[]>([]);

const places = new WeakMap<object, Layer>();
/** A message stays where it came up, and not over the drawer that opens next. It goes on with a user who leaves that place. */
export function placeOf(message: object, layers: Layer[]) {
  const last = places.get(message);
  const place = last && layers.includes(last) ? last : layers.at(-1);
  if (place) places.set(message, place);
  return place;
}

export function bringToFront(layer: Layer) {
  inFront.set([...inFront.get(), layer].sort((one, other) => one.order - other.order));
  return () => inFront.set(inFront.get().filter((other) => other !== layer));
}

const watchNothing = () => () => {};

type Options = {
  isBar?: boolean;
  /** Draws it over whatever covered its own layer when this message came. */
  message?: object;
};

/** Hands `node` to the layer around; gives it back to be drawn in place where there is none. */
export function useSnackbarLayer(node: ReactNode, { isBar = false, message }: Options = {}): ReactNode {
  const own = useContext(LayerContext);
  const place = useSyncExternalStore(message ? inFront.subscribe : watchNothing, () => message && placeOf(message, inFront.get()));
  const layer = place ?? own;
  const owner = useId();
  useEffect(() => layer?.place(owner, node ? { node, isBar } : undefined), [layer, owner, node, isBar]);
  useEffect(() => () => layer?.place(owner), [layer, owner]);
  return layer ? null : node;
}
