import { createContext, Fragment, useContext, useEffect, useId, useState, type ReactNode } from 'react';

type Place = (owner: string, bar: ReactNode) => void;

/** Whether the bars belong at the top: the fields of a drawer lie where they would come up otherwise. */
export const IsAtTop = createContext(false);

const LayerContext = createContext<Place | null>(null);

/** Outside the component, which the compiler would else leave out. */
const withBar = (old: Record<string, ReactNode>, owner: string, bar: ReactNode) => {
  if (!bar && !(owner in old)) return old;
  const { [owner]: _before, ...others } = old;
  return bar ? { ...others, [owner]: bar } : others;
};

/**
 * Draws the message bars of everything inside it over its own area. Without it a bar mounted in a field or in
 * scrolling content would hang there instead of above the screen's lower edge.
 */
export function SnackbarLayer({ children, isAtTop = false }: { children: ReactNode; isAtTop?: boolean }) {
  const [bars, setBars] = useState<Record<string, ReactNode>>({});
  const [place] = useState<Place>(() => (owner: string, bar: ReactNode) => setBars((old) => withBar(old, owner, bar)));
  return (
    <LayerContext.Provider value={place}>
      {children}
      <IsAtTop.Provider value={isAtTop}>
        {Object.entries(bars).map(([owner, bar]) => (
          <Fragment key={owner}>{bar}</Fragment>
        ))}
      </IsAtTop.Provider>
    </LayerContext.Provider>
  );
}

/** Hands `bar` to the layer around; gives it back to be drawn in place where there is none. */
export function useSnackbarLayer(bar: ReactNode): ReactNode {
  const place = useContext(LayerContext);
  const owner = useId();
  useEffect(() => place?.(owner, bar), [place, owner, bar]);
  useEffect(() => () => place?.(owner, null), [place, owner]);
  return place ? null : bar;
}
