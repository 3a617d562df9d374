import { StyleSheet, View } from 'react-native';

import { themeColors } from '@/core/theme';

import { AtomPressable } from './AtomPressable';
import { AtomTabLabel } from './AtomTabLabel';

type Props<Id> = {
  tabs: { id: Id; label: string }[];
  selected: Id;
  onSelect: (id: Id) => void;
  lineColor?: string;
};

/** A row of equal tabs. Its owner draws what belongs to the selected one below. */
export function MoleculeTabs<Id extends string | number>({ tabs, selected, onSelect, ...props }: Props<Id>) {
  const lineColor = props.lineColor ?? themeColors.secondary;
  return (
    <View role="tablist" style={styles.tabs}>
      {tabs.map(({ id, label }) => (
        <AtomPressable
          key={id}
          role="tab"
          aria-selected={id === selected}
          onPress={() => onSelect(id)}
          style={[styles.tab, id === selected && { borderBottomColor: lineColor }]}
        >
          {AtomTabLabel({ focused: id === selected }, label)}
        </AtomPressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: themeColors.gray5 },
  tab: {
    flex: 1,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 3,
    borderBottomColor: themeColors.transparent,
  },
});
