/*
 * Shows the ledger of the referral wallet with chips, a search band and a date range to narrow it.
 * One query object holds all these choices. Controls pass their changes to ask, which merges them
 * into the query, and useLoaded is given load together with that query. What comes back decides
 * between the list, a skeleton and the retry message, with data winning over a failure.
 */
import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import ReceiptText from 'lucide-react-native/icons/receipt-text';

import { getReferralLedger } from '@/api/referral';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText } from '@/components/AtomText';
import { DateRangePicker } from '@/components/DateRangePicker';
import { MoleculeChips } from '@/components/MoleculeChips';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { SearchBand } from '@/components/search/SearchBand';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useToday } from '@/core/hooks/useToday';
import { themeColors } from '@/core/theme';
import { localDay } from '@/core/values';
import { dragToDismiss } from '@/platform/dragToDismiss';

import { LedgerCard } from './LedgerCard';

/**
 * The id is what load sends as view_by_id, except that 0 turns into null: Redeemed sends 2, All
 * Txns sends null.
 */
const views = [
  { id: 0, title: 'All Txns' },
  { id: 1, title: 'Deposited' },
  { id: 2, title: 'Redeemed' },
];

/**
 * Both days are set together; the picker's handler drops a choice that lacks one of them.
 */
type Range = { from: Date; to: Date };
/**
 * A change of 0 marks the untouched query, for which load sends no fields. Choosing Deposited and
 * then All Txns again leaves change at 2, so that request does carry view_by_id null and the
 * search text.
 */
type Query = { view: number; search_text: string; range?: Range; change: number };

/** The first request has no fields at all, and dates come only once some were chosen. */
const load = ({ view, search_text, range, change }: Query) =>
  getReferralLedger(
    change === 0
      ? {}
      : {
          view_by_id: view || null,
          ...(range && { from_date: localDay(range.from), to_date: localDay(range.to) }),
          search_text,
        },
  );

/**
 * For display only, such as "Mar 05, 2024"; requests format their dates with localDay.
 */
const dayText = (day: Date) => dayjs(day).format('MMM DD, YYYY');

/** All that went into the referral wallet and out of it. */
export function ScrTransactionHistory() {
  // Sizes the skeleton: a height of 800 gives a length of 8.
  const { height } = useDrawArea();
  const [query, setQuery] = useState<Query>({ view: 0, search_text: '', change: 0 });
  const today = dayjs(useToday()).toDate();
  const [isPicking, setIsPicking] = useState(false);
  const { data, failure, tryAgain } = useLoaded(load, query);
  // Merges into the query of the current render, so changes that belong together must go in one
  // call. The count comes last, so no caller can overwrite it.
  const ask = (changes: Partial<Query>) => setQuery({ ...query, ...changes, change: query.change + 1 });
  // These fallbacks feed only the label in the bottom bar; load reads query.range itself.
  const { from, to } = query.range ?? { from: today, to: today };
  return (
    <MoleculeScreen
      title="My Transaction History"
      helpSection={false}
      bottomBar={
        <AtomPressable onPress={() => setIsPicking(true)} style={styles.range}>
          <CalendarDays size={20} color={themeColors.dark} />
          <AtomText text={`${dayText(from)} - ${dayText(to)}`} theme="headline_4" customStyles={styles.days} />
          <RowArrow />
        </AtomPressable>
      }
    >
      <SearchBand
        placeholder="Search using Inv No or Amt"
        value={query.search_text}
        onTypeComplete={(search_text) => search_text !== query.search_text && ask({ search_text })}
      />
      <View style={styles.views}>
        <MoleculeChips chips={views} selected={query.view} isFilled onSelect={(view) => view !== query.view && ask({ view })} />
      </View>
      {data ? (
        <FlatList
          data={data.statements ?? []}
          keyExtractor={(_, index) => String(index)}
          renderItem={({ item }) => <LedgerCard entry={item} />}
          ListEmptyComponent={<MoleculeEmptyList text="No Transactions found" icon={ReceiptText} />}
          contentContainerStyle={styles.list}
          {...dragToDismiss}
        />
      ) : failure === undefined ? (
        <AtomSkeletonLoader length={height / 100} />
      ) : (
        <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
      )}
      {isPicking && (
        <DateRangePicker
          visible
          selectedDateRange={{ from_date: today, to_date: today }}
          onClose={() => setIsPicking(false)}
          onChangeDate={({ startDate, endDate }) => {
            // The picker is mounted only while isPicking is set, so this removes it whether or not
            // the dates are complete.
            setIsPicking(false);
            // With one day missing, the query and the list stay as they were.
            if (startDate && endDate) ask({ range: { from: startDate, to: endDate } });
          }}
        />
      )}
    </MoleculeScreen>
  );
}

/**
 * flexGrow lets the content fill a short list, which gives the empty notice the whole height; flex
 * on days pushes the arrow to the far edge.
 */
const styles = StyleSheet.create({
  views: { paddingVertical: 8 },
  list: { flexGrow: 1 },
  range: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    backgroundColor: themeColors.light,
    boxShadow: `0 -2px 8px ${themeColors.translucentPrimary}`,
  },
  days: { flex: 1 },
});
