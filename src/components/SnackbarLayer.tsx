import { Fragment, useContext, useEffect, useState, useSyncExternalStore, type ReactNode } from 'react';

import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { forgetTold, useToldAnywhere } from '@/core/messages';

import { Bar, Bars } from './AtomSnackbar';
import { bringToFront, createLayer, inFront, LayerContext, LayerTitle, placeOf, type Layer } from './snackbarPlace';

type Props = {
  children: ReactNode;
  /** Whether the bars belong at the top: the fields of a drawer lie where they would come up otherwise. */
  isAtTop?: boolean;
  /** Of the screen or drawer; what has none is a part of the one around. */
  title?: string;
};

/**
 * Draws the message bars of everything inside it over its own area. Without it a bar mounted in a field or in
 * scrolling content would hang there instead of above the screen's lower edge.
 */
export function SnackbarLayer({ children, isAtTop = false, title }: Props) {
  const [layer] = useState(createLayer);
  const outerTitle = useContext(LayerTitle);
  return (
    <LayerContext.Provider value={layer}>
      <LayerTitle.Provider value={title || outerTitle}>
        {children}
        <DrawnOver layer={layer} isAtTop={isAtTop} />
      </LayerTitle.Provider>
    </LayerContext.Provider>
  );
}

/** Apart from the layer, whose content need not be drawn again for a message. */
function DrawnOver({ layer, isAtTop }: { layer: Layer; isAtTop: boolean }) {
  const isInFront = useScreenFocus();
  useEffect(() => (isInFront ? bringToFront(layer) : undefined), [isInFront, layer]);
  const layers = useSyncExternalStore(inFront.subscribe, inFront.get);
  const told = useToldAnywhere().filter((message) => placeOf(message, layers) === layer);

  const drawn = Object.entries(useSyncExternalStore(layer.drawn.subscribe, layer.drawn.get));
  const draw = (bars: boolean) =>
    drawn.map(([owner, { node, isBar }]) => isBar === bars && <Fragment key={owner}>{node}</Fragment>);
  return (
    <>
      {draw(false)}
      {(told.length > 0 || drawn.some(([, { isBar }]) => isBar)) && (
        <Bars isAtTop={isAtTop}>
          {told.map((message) => (
            <Bar key={message.text} text={message.text} failed onDismiss={() => forgetTold(message)} />
          ))}
          {draw(true)}
        </Bars>
      )}
    </>
  );
}
