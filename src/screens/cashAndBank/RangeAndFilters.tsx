/*
 * Draws a bar with two buttons, one showing the current days and one for the filters, and the two
 * drawers that they open. The only state kept here is which drawer is open. The range and the mark
 * for applied filters come from the parent, and what the user picks goes back to it through
 * `onRange` and `onApply`, so the bar shows a new choice only after the parent has passed it down
 * again.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Funnel from 'lucide-react-native/icons/funnel';

import { getAccountFilters } from '@/api/accountEntries';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { PartiesFiltersModal, type AppliedFilters } from '@/components/lists/PartiesFiltersModal';
import { daysOfOption } from '@/components/inputs/dateRanges';
import { MoleculeDateRangeSelector } from '@/components/MoleculeDateRangeSelector';
import type { Days } from '@/core/hooks/useToday';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

/**
 * For example, 2026-12-05 becomes "05 Dec, 2026".
 */
const shown = (day: string) => dayjs(day).format('DD MMM, YYYY');
/** On a small phone the range breaks between its days, not within one. */
const unbroken = (day: string) => shown(day).replaceAll(' ', '\u00a0');

type Props = {
  range: Days;
  /**
   * Gets a function and not the days themselves: the parent calls it with its own today, and can
   * call it again with a later one to move the range along.
   */
  onRange: (daysAt: (today: string) => Days) => void;
  isForCheques?: boolean;
  /**
   * Sets both the red dot and the spoken label, so that the mark is not for the eye alone.
   */
  isFiltered: boolean;
  onApply: (applied: AppliedFilters) => void;
};

/** Below a list: the days that it shows, and what narrows or orders it. */
export function RangeAndFilters({ range, onRange, isForCheques = false, isFiltered, onApply }: Props) {
  // One value for both drawers, so that they cannot be open together; null means that neither is.
  const [drawer, setDrawer] = useState<'range' | 'filters' | null>(null);
  const close = () => setDrawer(null);
  return (
    <View style={styles.bar}>
      <AtomPressable
        aria-label={`Dates: ${shown(range.from_date)} to ${shown(range.to_date)}`}
        onPress={() => setDrawer('range')}
        style={styles.range}
      >
        <CalendarDays size={20} color={themeColors.secondary} />
        <AtomText
          text={`${unbroken(range.from_date)} - ${unbroken(range.to_date)}`}
          numberOfLines={2}
          maxGrowth={1.2}
          theme="headline_4"
          customStyles={styles.days}
        />
      </AtomPressable>
      <AtomPressable
        aria-label={isFiltered ? 'Filters, applied' : 'Filters'}
        onPress={() => setDrawer('filters')}
        style={styles.filters}
      >
        <View>
          <Funnel size={20} color={themeColors.secondary} />
          {isFiltered && <View style={styles.dot} />}
        </View>
        <AtomText text="Filters" maxGrowth={1.2} fontProperty={ROW_FONT} customStyles={{ color: themeColors.secondary }} />
      </AtomPressable>
      <MoleculeDateRangeSelector
        isModalVisible={drawer === 'range'}
        onCloseModal={close}
        modalTitle={ovStrings.more.businessReport.select_date_range}
        closeButtonText={ovStrings.dismiss}
        selectedRange={range}
        onPress={(option) => {
          close();
          // The option is turned into days only when the parent calls this function, not at the
          // moment of the press.
          onRange((today) => daysOfOption(option, today));
        }}
      />
      <PartiesFiltersModal
        isModalVisible={drawer === 'filters'}
        onCloseModal={close}
        load={() => getAccountFilters(isForCheques)}
        parentFocused
        onApply={onApply}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    height: 64,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray5,
    backgroundColor: themeColors.light,
  },
  range: { flexShrink: 1, minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 10 },
  days: { flexShrink: 1 },
  filters: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 10 },
  dot: { position: 'absolute', top: -2, right: -4, width: 8, height: 8, borderRadius: 4, backgroundColor: themeColors.red },
});
