import { useEffect, useEffectEvent, useRef, useState, type ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useReducedMotion } from '@/core/hooks/useReducedMotion';
import { textGrowth } from '@/core/textGrowth';
import { themeColors } from '@/core/theme';

import { AtomPressable } from './AtomPressable';
import { AtomTabLabel } from './AtomTabLabel';

export type Tab<Id> = {
  id: Id;
  label: string;
  /** Of the entries behind the tab; none while it is not known. */
  count?: number;
  /** In place of the label, which is then only read out. */
  icon?: LucideIcon;
  /** Stands before the label. */
  mark?: ReactNode;
  /** A dot beside the icon: something is set behind the tab. */
  isMarked?: boolean;
};

type Props<Id> = {
  tabs: Tab<Id>[];
  selected: Id;
  onSelect: (id: Id) => void;
  lineColor?: string;
  height?: number;
  /** Of each tab, as a share of the row: with many of them the row scrolls. */
  leastShare?: number;
};

/**
 * A row of tabs, equal as long as their labels fit; otherwise it scrolls sideways. `MoleculeTabPanels` keeps what
 * belongs to them.
 */
export function MoleculeTabs<Id extends string | number>({ tabs, selected, onSelect, ...props }: Props<Id>) {
  const lineColor = props.lineColor ?? themeColors.secondary;
  const isStill = useReducedMotion();
  const row = useRef<ScrollView>(null);
  const [width, setWidth] = useState(useDrawArea().width);
  const places = useRef(new Map<Id, { x: number; width: number }>());
  // Larger labels need the room that shorter ones would leave.
  const share = Math.max(textGrowth > 1 ? 0 : 1 / tabs.length, props.leastShare ?? 0);

  const showSelected = (animated: boolean) => {
    const place = places.current.get(selected);
    if (place) row.current?.scrollTo({ x: place.x - (width - place.width) / 2, animated });
  };
  const follow = useEffectEvent(() => showSelected(!isStill));
  useEffect(() => follow(), [selected]);

  return (
    <ScrollView
      ref={row}
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onContentSizeChange={() => showSelected(false)}
      style={styles.row}
      contentContainerStyle={styles.content}
    >
      <View role="tablist" style={styles.tabs}>
        {tabs.map(({ id, label, count, icon: Icon, mark, isMarked }) => (
          <AtomPressable
            key={id}
            role="tab"
            aria-label={Icon ? label : undefined}
            aria-selected={id === selected}
            onPress={() => onSelect(id)}
            onLayout={({ nativeEvent }) => places.current.set(id, nativeEvent.layout)}
            style={[
              styles.tab,
              { height: props.height ?? 48, minWidth: width * share },
              id === selected && { borderBottomColor: lineColor },
            ]}
          >
            {Icon ? (
              <View>
                <Icon size={24} color={id === selected ? lineColor : themeColors.gray4} />
                {isMarked && <View style={styles.dot} />}
              </View>
            ) : (
              <View style={styles.label}>
                {mark}
                {AtomTabLabel({ focused: id === selected }, label, undefined, 0, count)}
              </View>
            )}
          </AtomPressable>
        ))}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 0, flexShrink: 0 },
  content: { minWidth: '100%' },
  tabs: { flexGrow: 1, flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: themeColors.gray5 },
  tab: {
    flexGrow: 1,
    paddingHorizontal: 4,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 3,
    borderBottomColor: themeColors.transparent,
  },
  label: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: {
    position: 'absolute',
    top: -2,
    right: -8,
    width: 6,
    height: 6,
    borderRadius: 3,
    backgroundColor: themeColors.pink,
  },
});
