import { createContext, useContext, useEffect, useState, type ReactNode } from 'react';
import { PanResponder, StyleSheet, View } from 'react-native';

import { PanelInFront } from '@/core/hooks/useScreenFocus';
import { hasOwnDrag } from '@/platform/ownDrag';

type Swiped<Id> = {
  selected: Id;
  /** Of the tabs in their order. With them a sideways drag selects the next one. */
  ids?: readonly Id[];
  onSelect?: (id: Id) => void;
};
type Props<Id> = Swiped<Id> & { children: (id: Id) => ReactNode };

const LEAST_SWIPE = 40;

/** On a phone a drag in a window also reaches the panels from which that was opened. */
function countWindows() {
  let windows = 0;
  const open = () => {
    windows += 1;
    return () => void (windows -= 1);
  };
  return { open, isAnyOpen: () => windows > 0 };
}
const WindowsOver = createContext(countWindows());

/** For a window: the panels below it stay as they are. */
export function useHeldPanels() {
  const { open } = useContext(WindowsOver);
  useEffect(open, [open]);
}

function followSwipes<Id>({ selected, ids = [], onSelect }: Swiped<Id>, isHeld: () => boolean) {
  let next: Id | undefined;
  return PanResponder.create({
    onMoveShouldSetPanResponder: (event, { dx, dy }) => {
      if (Math.abs(dx) < Math.max(LEAST_SWIPE, 2 * Math.abs(dy)) || isHeld() || hasOwnDrag(event)) return false;
      next = ids[ids.indexOf(selected) + (dx < 0 ? 1 : -1)];
      return next !== undefined;
    },
    onPanResponderGrant: () => onSelect?.(next!),
  }).panHandlers;
}

/**
 * What belongs to the tabs of `MoleculeTabs`. A panel comes into being when it is first shown, and then stays with its
 * rows, its place and all that was typed in it. While it is hidden, `useScreenFocus` says so to what lies inside.
 */
export function MoleculeTabPanels<Id extends string | number>({ selected, ids, onSelect, children }: Props<Id>) {
  const isInFront = useContext(PanelInFront);
  const [windows] = useState(countWindows);
  const [seen, setSeen] = useState([selected]);
  if (!seen.includes(selected)) setSeen([...seen, selected]);
  return (
    <View style={styles.panels} {...followSwipes({ selected, ids, onSelect }, windows.isAnyOpen)}>
      {seen.map((id) => {
        const isShown = id === selected;
        return (
          <View
            key={id}
            role="tabpanel"
            aria-hidden={!isShown}
            pointerEvents={isShown ? 'auto' : 'none'}
            style={isShown ? styles.panel : [StyleSheet.absoluteFill, styles.hidden]}
          >
            <PanelInFront.Provider value={isInFront && isShown}>
              <WindowsOver.Provider value={windows}>{children(id)}</WindowsOver.Provider>
            </PanelInFront.Provider>
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  panels: { flex: 1 },
  panel: { flex: 1 },
  // It keeps its size: a list without one would lose its place. In a browser its controls must also be out of reach.
  hidden: { opacity: 0, ...({ visibility: 'hidden' } as object) },
});
