/*
 * Draws the first step of a payment: the choice between paid and credit, and the fields that go
 * with it. A paid bill shows its amount, and a due date as long as something stays open; an unpaid
 * one shows the due date and the days until then. Nothing is kept here: what is typed or chosen
 * goes to the owner by callback and comes back as new props.
 */
import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { BillChoice } from '@/components/bill/BillChoice';
import { DateField } from '@/components/DateField';
import { LABEL_FONT } from '@/components/inputs/FieldLabel';
import { fieldRows } from '@/components/inputs/fieldRows';
import { themeColors } from '@/core/theme';
import { RUPEE_SYMBOL } from '@/core/values';
import type { BillKind, BillPaymentForm } from '@/store/billPayment';

import { billFields, dueDaysText } from './billPayment';

type Props = {
  /**
   * Picks the names of the date fields in the form and the order of the two choices.
   */
  kind: BillKind;
  /**
   * An amount of 0 is shown as an empty field, so that the placeholder appears.
   */
  form: BillPaymentForm;
  isPaid: boolean;
  /** A cash sale is paid as a whole, at once. */
  hasAccount: boolean;
  /**
   * What stays open after the amount in the form. With 500 paid of 1200 it is 700, and the due
   * date stands beside the amount; at 0 that goes away, and below 0 the amount gets a warning.
   */
  balance: number;
  onChoose: (isPaid: boolean) => void;
  /**
   * Gets the text as typed. Reading it as a number and capping it is up to the owner.
   */
  onTypeAmount: (text: string) => void;
  onChangeDueDate: (day: string) => void;
};

/** Whether a bill is paid now, how much of it, and when the rest is due. */
export function PaymentAmountStep(props: Props) {
  const { kind, form, isPaid, hasAccount, balance, onChoose } = props;
  // These are keys of the form, not dates: sales and purchases keep theirs under different names.
  const { invoiceDate, dueDate } = billFields[kind];
  const choices = [
    { label: 'Paid/Cash', choosesPaid: true },
    { label: 'Unpaid/Credit', choosesPaid: false },
  ];
  // `reverse` changes the array in place. That works because `choices` is built anew in each
  // render; as a constant of the module it would flip back and forth.
  if (kind === 'purchase') choices.reverse();

  // Shared by both branches below, of which one is drawn at a time.
  const dueDateField = (
    <View style={fieldRows.half}>
      <DateField title="Payment Due Date" isRequired value={form[dueDate]} onChange={props.onChangeDueDate} />
    </View>
  );
  // A cash sale gets the bare caption in place of the choice, and its amount can't be edited.
  return (
    <>
      <View style={styles.top} />
      {hasAccount ? (
        <BillChoice
          title="Customer Has"
          options={choices.map(({ label, choosesPaid }) => ({
            label,
            isChosen: isPaid === choosesPaid,
            // Hands on the meaning of the choice and not its place, so the reversed order for
            // purchases changes nothing for the owner.
            onPress: () => onChoose(choosesPaid),
          }))}
        />
      ) : (
        <AtomText text="Customer Has" fontProperty={LABEL_FONT} marginLeft={16} />
      )}
      {hasAccount && <View style={styles.line} />}
      <View style={[styles.block, fieldRows.row]}>
        {isPaid ? (
          <>
            <View style={fieldRows.half}>
              <AtomTextGroupInput
                componentTitle="Amount Paid"
                isRequired
                inpPlaceholder="Enter Amt"
                decimals={2}
                inputPrefix={RUPEE_SYMBOL}
                isDisabled={!hasAccount}
                incorrectTooltip={balance < 0 ? "Balance can't be negative" : undefined}
                inpValue={form.payment_amount || undefined}
                onChangeText={props.onTypeAmount}
              />
            </View>
            {balance > 0 && dueDateField}
          </>
        ) : (
          <>
            {dueDateField}
            <View style={fieldRows.half}>
              <AtomTextGroupInput
                componentTitle="Due days"
                isDisabled
                inpPlaceholder="Inv Date"
                inpKeyboardType="default"
                inpValue={dueDaysText(form[invoiceDate], form[dueDate])}
              />
            </View>
          </>
        )}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  top: { height: 12 },
  block: { paddingHorizontal: 16, paddingTop: 12 },
  line: { height: 1, backgroundColor: themeColors.gray2 },
});
