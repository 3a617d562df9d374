/*
 * Lays out tabs as equal cells in wrapping rows and reports the id of the one tapped. The
 * selection belongs to the parent, which passes it back in as `selected`.
 */
import { StyleSheet, View } from 'react-native';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { themeColors, themeFontFamily } from '@/core/theme';

/**
 * `onSelect` is also called for the tab that is already selected; the product sheet relies on this
 * to refresh its list.
 */
type Props<Id> = { tabs: { id: Id; label: string }[]; selected: Id; onSelect: (id: Id) => void };

/** Tabs in rows of at most three, so that none has to be looked for. */
export function TabGrid<Id extends number>({ tabs, selected, onSelect }: Props<Id>) {
  const { isNarrow } = useDrawArea();
  return (
    <View role="tablist" style={styles.grid}>
      {tabs.map(({ id, label }) => {
        const isSelected = id === selected;
        // The width is 100% divided by the number of tabs, but by no more than 3. Two tabs take
        // 50% each and fill one row; six take a third each and wrap into two rows.
        return (
          <AtomPressable
            key={id}
            role="tab"
            aria-selected={isSelected}
            onPress={() => onSelect(id)}
            style={[styles.tab, { width: `${100 / Math.min(tabs.length, 3)}%` }]}
          >
            <AtomText
              text={label}
              maxGrowth={1.2}
              fontProperty={{
                fontTheme: isNarrow ? 'headline_4' : 'default',
                customStyle: {
                  color: themeColors.primary,
                  fontFamily: isSelected ? themeFontFamily.semi_bold : themeFontFamily.regular,
                },
              }}
            />
            <View style={[styles.line, isSelected && styles.selected]} />
          </AtomPressable>
        );
      })}
    </View>
  );
}

/**
 * The line is positioned absolutely, so growing from 1 to 3 when selected does not move the label.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  tab: { height: 48, alignItems: 'center', justifyContent: 'center' },
  line: { position: 'absolute', bottom: 0, left: 0, right: 0, height: 1, backgroundColor: themeColors.gray5 },
  selected: { height: 3, backgroundColor: themeColors.primary },
});
