/*
 * Lays out the screen on which an amount is spread over a party's open invoices or notes. The
 * amount, the rows and the ticks live in the settlement handed in; typing and presses go to its
 * handlers, and the new state comes back through props. The list lags behind the amount field on
 * purpose, so that typing stays quick over long lists. Loading, failure and an empty reply share
 * the place of the rows.
 */
import { useDeferredValue, useState, type ReactNode } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';

import type { PartyDetail, SettlementRow } from '@/api/payments';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { HintBand } from '@/components/HintBand';
import { FieldPair } from '@/components/inputs/FieldPair';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useLatest } from '@/core/hooks/useLatest';
import { ovStrings } from '@/core/strings';
import { INR, RUPEE_SYMBOL } from '@/core/values';

import { dueColor, type EntityInfo } from '../inOut/party';
import { PaymentParty } from '../PaymentParty';
import { CardPaymentSettlement } from './CardPaymentSettlement';
import type { Settlement } from './useSettlement';

type Props = {
  title: string;
  entity?: EntityInfo;
  party?: PartyDetail;
  dueLabel: string;
  /**
   * Signed: the sign picks the colour and the figure is shown without it. Until the list has
   * loaded a dash stands there.
   */
  due: number;
  /** Above the amount: the account, or the way to a new note. */
  above: ReactNode;
  amountTitle: string;
  /**
   * Locks the field and keeps the focus off it; the rows can still be ticked.
   */
  isAmountLocked?: boolean;
  /**
   * Its rows, amount and pending belong together and must come from the same render of
   * useSettlement.
   */
  settlement: Settlement;
  hasNotes?: boolean;
  /** The open invoices or notes as they are loaded. */
  list: { data?: object; failure?: string; tryAgain: () => void };
  /**
   * Passed on as it is. Nothing here holds it back while an amount is pending, so that decision
   * lies with onPress.
   */
  button: { title: string; isLoading?: boolean; onPress: () => void };
  /** Drawers. */
  children?: ReactNode;
};

/**
 * Sale 7 with invoice number A1 gives 7,,,,A1: a missing id leaves its place empty, so a sale and
 * a purchase with the same id differ. Keys must not rest on position, because spreading an amount
 * moves the ticked rows to the front.
 */
const keyOf = (row: Settlement['rows'][number]) =>
  // The opening balance is no bill, and two notes can have one number.
  [row.sale_id, row.purchase_id, row.sale_return_id, row.purchase_return_id, row.invoice_no].join();

/** An amount over the open invoices or notes of a party. */
export function SettlementScreen(props: Props) {
  const { settlement, entity, due, list, button } = props;
  // An empty reply counts as loaded too, and brings the text for no entries instead of the
  // skeleton.
  const isLoaded = list.data !== undefined;
  const { rows, amount, pending, selectedCount } = settlement;
  // The digit typed comes first, the rows follow in their own time.
  const shownRows = useDeferredValue(rows);
  // Each render of useSettlement makes a new tick that closes over the rows and amount of that
  // render.
  const tick = useLatest(settlement.tick);
  // Made once, so that the memoised rows get the same onPress throughout. It looks up tick.current
  // at the moment of the press and so works on the latest state; passing settlement.tick itself
  // would redraw the rows with each digit.
  const [press] = useState(() => (row: SettlementRow) => tick.current(row));
  // The header is an element and not a component made here, which would be mounted anew on each
  // render and cost the amount field its focus. An amount of 0 leaves that field empty. With 1200
  // typed over dues of 500 and 300, the second field shows 400 as pending.
  return (
    <MoleculeScreen title={props.title} helpSection={false} bottomButton={button}>
      <FlatList
        data={shownRows}
        keyExtractor={keyOf}
        renderItem={({ item }) => (
          <CardPaymentSettlement
            item={item}
            entity={entity}
            hasAmount={amount !== 0}
            credit_or_debit_note={props.hasNotes}
            onPress={press}
          />
        )}
        ListHeaderComponent={
          <>
            <PaymentParty
              party={props.party}
              due={{
                label: props.dueLabel,
                ...(isLoaded ? { amount: INR(Math.abs(due)), color: dueColor(due) } : { amount: '-' }),
              }}
            />
            <View style={styles.fields}>
              {props.above}
              <FieldPair>
                <AtomTextGroupInput
                  componentTitle={props.amountTitle}
                  isRequired
                  isAutoFocus={!props.isAmountLocked}
                  isDisabled={props.isAmountLocked}
                  decimals={0}
                  inputPrefix={RUPEE_SYMBOL}
                  inpPlaceholder="Enter Amount"
                  inpValue={amount || undefined}
                  onChangeText={settlement.typeAmount}
                />
                {amount > 0 && pending > 0 && (
                  <AtomTextGroupInput
                    componentTitle="Pending to be settled"
                    isDisabled
                    inputPrefix={RUPEE_SYMBOL}
                    inpValue={pending}
                  />
                )}
              </FieldPair>
            </View>
            <HintBand text={selectedCount > 0 ? `${selectedCount} Invoices Selected` : 'Select the Invoice below to settle'} />
          </>
        }
        ListEmptyComponent={
          list.failure === undefined ? (
            isLoaded ? (
              <MoleculeEmptyList text={ovStrings.parties.no_entries} />
            ) : (
              <AtomSkeletonLoader length={5} />
            )
          ) : (
            <MoleculeTryAgain message={list.failure} onTryAgain={list.tryAgain} />
          )
        }
        style={styles.list}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="always"
        initialNumToRender={8}
        windowSize={3}
      />
      {props.children}
    </MoleculeScreen>
  );
}

/**
 * The content grows to the height of the list, so that what replaces the rows has the room left
 * over.
 */
const styles = StyleSheet.create({
  list: { flex: 1 },
  content: { flexGrow: 1 },
  fields: { paddingHorizontal: 16, paddingTop: 12 },
});
