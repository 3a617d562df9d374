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
const inFront = createWatched<Layer[]>([]);
export const topLayer = {
  subscribe: inFront.subscribe,
  get: () => inFront.get().at(-1),
};
export function bringToFront(layer: Layer) {
  inFront.set([...inFront.get(), layer].sort((one, other) => one.order - other.order));
  return () => inFront.set(inFront.get().filter((other) => other !== layer));
}

const watchNothing = () => () => {};

type Options = {
  isBar?: boolean;
  /** Draws it over whatever covers its own layer. */
  isOnTop?: boolean;
};

/** Hands `node` to the layer around; gives it back to be drawn in place where there is none. */
export function useSnackbarLayer(node: ReactNode, { isBar = false, isOnTop = false }: Options = {}): ReactNode {
  const own = useContext(LayerContext);
  const top = useSyncExternalStore(isOnTop ? topLayer.subscribe : watchNothing, () => (isOnTop ? topLayer.get() : null));
  const layer = top ?? own;
  const owner = useId();
  useEffect(() => layer?.place(owner, node ? { node, isBar } : undefined), [layer, owner, node, isBar]);
  useEffect(() => () => layer?.place(owner), [layer, owner]);
  return layer ? null : node;
}
