/*
 * Lets the user choose which open refunds come off a bill, by ticking rows or by typing an amount.
 * Both ways change `rows`, and the amount shown is summed from them again, so the two cannot drift
 * apart. Rows come from the bill or, without those, from `load`; until they are there, typed text
 * is kept in `waiting` and spread over them on arrival. Adding asks `refuse` first and hands rows
 * and sum to `onAdd` only if it gives no reason against it.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';

import type { APIResponse } from '@/api/fetchAPI';
import { CheckboxInRow } from '@/components/AtomCheckbox';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { CaptionColumns } from '@/components/CaptionColumns';
import { HintBand } from '@/components/HintBand';
import { listRow } from '@/components/lists/listRow';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { readReturns, settledSum, spreadOverReturns, toggleReturn, type OpenReturn } from '@/core/bills/returnAdjustment';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { getDateFromYYYYMMDD, INR, readAmount, RUPEE_SYMBOL, type Amount } from '@/core/values';

type Props = {
  title: string;
  /** A row's note: its id, its number and its date. */
  noteOf: (row: OpenReturn) => { id: unknown; number?: string; date?: string };
  /** As the bill has them. Without them they are loaded. */
  rows?: OpenReturn[];
  /**
   * May be a new function on each render: it is called inside an effect event, so a change of it
   * does not load again.
   */
  load: () => Promise<APIResponse<{ return_adjustments: OpenReturn[] }>>;
  /** What the bill has set off so far, to be shown until the rows are there. */
  amount: Amount;
  /** A purchase lists what it takes first, and marks its amount as required. */
  isOfPurchase?: boolean;
  /** Why the bill cannot take so much. */
  refuse: (amount: number) => string | undefined;
  /**
   * Gets all the rows, the unticked ones too, with the sum that the ticked ones take.
   */
  onAdd: (rows: OpenReturn[], amount: number) => void;
};

/**
 * Keeps the order within both groups: of A, B and C with only B ticked it makes B, A, C. A row
 * without `is_settled` counts as not ticked.
 */
const takenFirst = (rows: OpenReturn[]) => [...rows.filter((row) => row.is_settled), ...rows.filter((row) => !row.is_settled)];

/**
 * Sets the refunds that are open with the party of a bill against that bill. The amount is always what the ticked rows
 * take: without them nothing may come off the bill.
 */
export function ReturnAdjustment({ title, noteOf, load, amount, refuse, onAdd, ...given }: Props) {
  const { ask } = useNewestReply();
  // The given rows count only at the first render; from then on this state is the one that is
  // edited.
  const [rows, setRows] = useState(given.rows);
  const [failure, setFailure] = useState<string>();
  // Typed before there were rows over which to spread it.
  const [waiting, setWaiting] = useState<string>();

  // Only typing reorders a purchase's rows. A tap goes through `toggleReturn` alone, so the row
  // does not jump away under the finger.
  const spread = (over: OpenReturn[], text: string) => {
    const taken = spreadOverReturns(over, text);
    return given.isOfPurchase ? takenFirst(taken) : taken;
  };
  // Compared with undefined because an emptied field is an answer too: an empty `waiting` is
  // spread over the rows, while an untouched field leaves them as they were read.
  const takeRows = useEffectEvent((loaded: OpenReturn[]) => {
    const read = readReturns(loaded);
    setRows(waiting === undefined ? read : spread(read, waiting));
  });
  // A failure leaves `rows` undefined, so the effect below can load again. A success without a
  // list becomes an empty one, which counts as loaded and shows the empty text, not the skeleton.
  const start = useEffectEvent(() => {
    void ask(load(), ({ statusCode, data, message }) => {
      setFailure(statusCode === 200 ? undefined : message);
      if (statusCode === 200) takeRows(data.return_adjustments ?? []);
    });
  });
  // Counted only to run the effect again: after a failed load `isMissing` is still true and would
  // not restart it by itself.
  const [tries, setTries] = useState(0);
  const isMissing = rows === undefined;
  useEffect(() => {
    if (isMissing) start();
  }, [isMissing, tries]);

  // Undefined as long as there are no rows, which is how `shown` and `add` tell "not loaded" from
  // a sum of 0.
  const settled = rows && settledSum(rows);
  // `??` lets a sum of 0 or an emptied text win over what follows. If the bill had set off 500 and
  // the user clears the field while loading, 500 does not come back.
  const shown = settled ?? waiting ?? amount;
  const add = () => {
    if (!rows || settled === undefined) return;
    // The bill is asked about the sum of the rows, not about the typed text, because that sum is
    // what would be set off.
    const refusal = refuse(settled);
    if (refusal) showFailure(refusal);
    else onAdd(rows, settled);
  };

  return (
    <MoleculeScreen
      title={title}
      helpSection={false}
      bottomButton={{ title: ovStrings.bills.btn_add, state: rows ? 'primary' : 'disabled', onPress: add }}
    >
      <View style={styles.field}>
        <AtomTextGroupInput
          componentTitle={ovStrings.bills.enter_the_amount_to_adjust}
          inpPlaceholder="Amount"
          inputPrefix={RUPEE_SYMBOL}
          isRequired={given.isOfPurchase}
          decimals={2}
          inpValue={readAmount(shown) ? shown : undefined}
          onChangeText={(text) => (rows ? setRows(spread(rows, text)) : setWaiting(text))}
        />
      </View>
      <HintBand text={ovStrings.parties.select_the_invoice} />
      {failure !== undefined ? (
        <MoleculeTryAgain
          message={failure}
          onTryAgain={() => {
            // Clearing the failure brings the skeleton back in place of the message; text typed
            // meanwhile stays in `waiting` for the next reply.
            setFailure(undefined);
            setTries(tries + 1);
          }}
        />
      ) : rows ? (
        <FlatList
          data={rows}
          keyExtractor={(row) => String(noteOf(row).id)}
          renderItem={({ item }) => <ReturnRow row={item} {...noteOf(item)} onPress={() => setRows(toggleReturn(rows, item))} />}
          ListEmptyComponent={<MoleculeEmptyList text={ovStrings.bills.no_settlements} />}
          style={styles.list}
          contentContainerStyle={styles.content}
          keyboardShouldPersistTaps="handled"
        />
      ) : (
        <AtomSkeletonLoader type="list" length={10} />
      )}
    </MoleculeScreen>
  );
}

type RowProps = { row: OpenReturn; number?: string; date?: string; onPress: () => void };

/**
 * Draws one refund as a single checkbox: the whole row takes the tap, and its box only shows the
 * state. What the row takes stands beside its number, and is left blank at zero.
 */
function ReturnRow({ row, number, date, onPress }: RowProps) {
  const { parties } = ovStrings;
  const isTicked = row.is_settled === true;
  // Used in the spoken label and in the last column, so both tell the same balance.
  const balance = INR(row.balance_due ?? null) ?? '-';
  return (
    <AtomPressable
      role="checkbox"
      aria-checked={isTicked}
      aria-label={`${number ?? ''}, ${parties.bal_refund} ${balance}`}
      onPress={onPress}
      style={styles.row}
    >
      <CheckboxInRow isChecked={isTicked} checkBoxCustomStyles={styles.box} />
      <View style={styles.texts}>
        <View style={styles.line}>
          <AtomText text={number} ellipsis fontProperty={ROW_FONT} customStyles={styles.shrinking} />
          <AtomText text={readAmount(row.amount_settled) ? INR(row.amount_settled) : ''} fontProperty={ROW_FONT} />
        </View>
        <AtomText text={`Due Date: ${getDateFromYYYYMMDD(date) ?? '-'}`} theme="headline_5" marginBottom={4} />
        <CaptionColumns
          columns={[
            { caption: parties.total_refund, value: INR(row.refundable_amount ?? null) ?? '-', color: themeColors.gray4 },
            { caption: parties.refunded_so_far, value: INR(row.refunded_so_far ?? null) ?? '-', color: themeColors.gray4 },
            { caption: parties.bal_refund, value: balance, color: themeColors.red },
          ]}
        />
      </View>
    </AtomPressable>
  );
}

const styles = StyleSheet.create({
  field: { paddingHorizontal: 16, paddingTop: 12 },
  list: { flex: 1 },
  content: { flexGrow: 1 },
  row: {
    ...listRow,
    flexDirection: 'row',
    minHeight: 98,
    paddingVertical: 8,
    backgroundColor: themeColors.light,
  },
  box: { marginRight: 16 },
  texts: { flex: 1 },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: 8 },
  shrinking: { flexShrink: 1 },
});
