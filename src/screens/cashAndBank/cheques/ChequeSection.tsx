/*
 * Lists the cheques of one tab and carries out what the user chooses for one of them. Range,
 * filters and search text feed the request; when its data changes, the totals are reported to the
 * parent through getChequeInfo. Pressing a card remembers the cheque and opens the action drawer,
 * whose choice goes to act. From there the user is led to another screen, or a removal is asked
 * for and the list loaded again afterwards.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';

import { EChequeMode, getCheques, type ChequeRow } from '@/api/cheques';
import { AtomLoader } from '@/components/AtomLoader';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { listRow } from '@/components/lists/listRow';
import { NOTHING_APPLIED } from '@/components/lists/PartiesFiltersModal';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeSearchField } from '@/components/MoleculeSearchField';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useAskedDeed } from '@/components/useAskedDeed';
import { viewExpense } from '@/core/expenses/openExpense';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { useStay } from '@/core/hooks/useStay';
import { lastDays, useDays } from '@/core/hooks/useToday';
import { useVisit } from '@/core/hooks/useVisit';
import { showFailure } from '@/core/messages';
import { rootNavigate } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import { viewPayment } from '@/screens/payments';

import { RangeAndFilters } from '../RangeAndFilters';
import { EViewMode } from '../viewMode';
import { CardChequeDetail } from './CardChequeDetail';
import { DrawerChequeActions, type ChequeAction } from './DrawerChequeActions';
import { removalOf } from './removal';

/** What the header and the tabs tell: of the tab that shows, as it was loaded last. */
export type ChequeInfo = { cheque_type: EChequeMode; total_cheques: number; cheque_amt_sum: number };

type Props = { cheque_type: EChequeMode; getChequeInfo: (info: ChequeInfo) => void; onReverted: () => void };

/** The open or the cleared cheques of some days. */
export function ChequeSection({ cheque_type, getChequeInfo, onReverted }: Props) {
  // The range starts as the last seven days, counted from the today that useDays supplies.
  const [range, setRange] = useDays((today) => lastDays(today, 7));
  const [applied, setApplied] = useState(NOTHING_APPLIED);
  const [search_text, setSearchText] = useState('');
  // Kept apart from isChoosing, so the drawer still knows its cheque while it closes and its
  // options do not change before it is gone.
  const [selected, setSelected] = useState<ChequeRow | null>(null);
  const [isChoosing, setIsChoosing] = useState(false);
  const stay = useStay();

  const isShown = useScreenFocus();
  const visit = useVisit();
  // The object in the second argument tells useLoaded what the request depends on: a new range,
  // filter, search text or visit loads again. The ends of the range are taken in local time and
  // then written as UTC, so a day runs from its local 00:00 to 23:59:59.999.
  const { data, failure, isSlow, tryAgain } = useLoaded(
    () =>
      getCheques({
        view_by_id: cheque_type,
        cheque_filters: applied.groups,
        sort_filter: applied.sort,
        // Whole days, as moments: both ends of "today" would otherwise be the same one.
        from_date: dayjs(range.from_date).startOf('day').toISOString(),
        to_date: dayjs(range.to_date).endOf('day').toISOString(),
        search_text,
      }),
    { range, applied, search_text, visit },
  );
  // What is refused can have been done from another phone.
  const removal = useAskedDeed(tryAgain);
  // As an effect event it reads the current isShown, cheque_type and callback without making them
  // dependencies of the effect below. Nothing is reported before data exists or while the screen
  // is not shown. The count is the number of rows received, while the sum is the back end's;
  // either is 0 when missing.
  const report = useEffectEvent(() => {
    if (!data || !isShown) return;
    const { cheques = [], cheque_stats } = data;
    getChequeInfo({ cheque_type, total_cheques: cheques.length, cheque_amt_sum: cheque_stats?.cheque_amount_sum ?? 0 });
  });
  // Only new data triggers a report; a parent that passes a new getChequeInfo on each render does
  // not cause another one, which could otherwise end in a loop.
  useEffect(() => report(), [data]);

  // Closes the drawer first, since it does not close itself. For the source of a cheque the order
  // of the checks matters: an external one only gets a message, then an expense is tried, and what
  // remains is opened as a payment.
  const act = (cheque: ChequeRow, action: ChequeAction) => {
    setIsChoosing(false);
    // Both actions use the same screen and differ in one flag: is_bearer_cheque is true for cash
    // and undefined for clear, never false.
    if (action === 'clear' || action === 'cash') {
      rootNavigate(MoreScreens.ScrAddChequeTransaction, {
        details: cheque,
        mode: EViewMode.edit,
        is_bearer_cheque: action === 'cash' || undefined,
      });
    } else if (action === 'remove') {
      // The message for afterwards is split off, because finish shows it through stay; the rest
      // describes the question and goes to ask.
      const { done, ...deed } = removalOf(cheque);
      removal.ask({
        ...deed,
        answer: cheque.is_cheque_open ? undefined : 'Yes, Revert',
        openAgain: tryAgain,
        // The steps are in order: wait and show the message, tell the parent, load again. An open
        // cheque is deleted and waits with 400; a cleared one is reverted, passes 0 and calls
        // onReverted, because it now belongs to the other tab.
        finish: async () => {
          await stay(cheque.is_cheque_open ? 400 : 0, done);
          if (!cheque.is_cheque_open) onReverted();
          tryAgain();
        },
      });
    } else if (cheque.is_external_cheque) showFailure('Cannot Open Source of External Cheque');
    else if (cheque.expense_id) viewExpense(cheque);
    else viewPayment(cheque, MoreScreens.ScrCashAndBankCheque);
  };

  // A failure takes precedence over data. It is compared with undefined, so an empty message still
  // brings the retry view. While nothing has loaded, the skeleton appears only once isSlow is set,
  // which spares quick loads a flicker.
  return (
    <>
      <View style={styles.search}>
        <MoleculeSearchField placeholder="Cheque or MICR or Amt" value={search_text} onTypeComplete={setSearchText} />
      </View>
      {failure !== undefined ? (
        <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
      ) : !data ? (
        <View style={styles.list}>{isSlow && <AtomSkeletonLoader />}</View>
      ) : (
        <FlatList
          style={styles.list}
          contentContainerStyle={styles.content}
          data={data.cheques ?? []}
          keyExtractor={({ cheque_id }) => String(cheque_id)}
          renderItem={({ item }) => (
            <CardChequeDetail
              cheque={item}
              onPress={() => {
                // The cheque is stored along with opening, as the drawer takes its options from it
                // and act needs the whole row.
                setSelected(item);
                setIsChoosing(true);
              }}
            />
          )}
          ListEmptyComponent={
            <MoleculeEmptyList text={cheque_type === EChequeMode.open ? 'No Open Cheques Found' : 'No Closed Cheque Found'} />
          }
          keyboardShouldPersistTaps="handled"
        />
      )}
      <RangeAndFilters range={range} onRange={setRange} isForCheques isFiltered={applied.isApplied} onApply={setApplied} />
      <DrawerChequeActions
        isModalVisible={isChoosing}
        onCloseModal={() => setIsChoosing(false)}
        is_cheque_open={selected?.is_cheque_open}
        is_credit_cheque={selected?.is_credit_cheque}
        onSelect={(action) => selected && act(selected, action)}
      />
      {removal.drawers}
      {removal.isBusy && <AtomLoader />}
    </>
  );
}

/**
 * With flexGrow the content fills a list that is too short, so the empty text has the full height
 * to be placed in.
 */
const styles = StyleSheet.create({
  search: { ...listRow, paddingVertical: 8 },
  list: { flex: 1 },
  content: { flexGrow: 1 },
});
