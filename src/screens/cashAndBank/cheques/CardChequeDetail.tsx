/*
 * Draws one cheque as a card that can be pressed, with its number, its party, who added it and its
 * main figures. For a cheque that is no longer open, Clearing adds a collapsible part with the
 * account and the transaction. That part lies outside the pressable area, so unfolding it does not
 * also call onPress. The direction of the cheque sets the wording and colours in both parts.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import BadgeCheck from 'lucide-react-native/icons/badge-check';
import EllipsisVertical from 'lucide-react-native/icons/ellipsis-vertical';

import type { ChequeRow } from '@/api/cheques';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { FigureStrip } from '@/components/FigureStrip';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { customMoment, INR } from '@/core/values';
import { AccountLogo } from '@/screens/payments';

import { ChequeInOutIcon } from './ChequeInOutIcon';

/**
 * A date for which customMoment gives nothing is shown as a dash, so the figure keeps its place in
 * the strip.
 */
const dayText = (date?: string) => customMoment(date)?.format('DD/MM/YYYY') ?? '-';

/** One cheque; a cleared one with the account through which it went. */
export function CardChequeDetail({ cheque, onPress }: { cheque: ChequeRow; onPress: () => void }) {
  const isReceived = cheque.is_credit_cheque;
  // Formatted once and handed to Clearing, so both strips show the same text for the amount.
  const amount = INR(cheque.transaction_amount);
  // The strip has two figures, or three when the cheque belongs to a numbered payment: the invoice
  // number then stands between date and amount. A missing is_cheque_open counts as cleared, as it
  // does in chequeActions.
  return (
    <View style={styles.card}>
      <AtomPressable onPress={onPress} style={styles.press}>
        <View style={styles.head}>
          <ChequeInOutIcon is_credit={isReceived} />
          <View style={styles.texts}>
            <View style={styles.line}>
              <AtomText text={`Cheque No. ${cheque.cheque_no ?? ''}`} ellipsis theme="headline_4" customStyles={styles.number} />
              <BadgeCheck size={16} color={themeColors.green} />
              <View style={styles.end}>
                <EllipsisVertical size={20} color={themeColors.secondary} />
              </View>
            </View>
            <Line label={`Issued ${isReceived ? 'By' : 'To'}: `} value={cheque.cheque_party_name} />
            <Line label="Added By: " value={cheque.business_user_name} />
          </View>
        </View>
        <FigureStrip
          figures={[
            { caption: 'Cheque Date', amount: dayText(cheque.cheque_date) },
            ...(cheque.payment_invoice_no
              ? [{ caption: isReceived ? 'Payment In' : 'Payment Out', amount: cheque.payment_invoice_no }]
              : []),
            { caption: 'Cheque Amount', amount },
          ]}
        />
      </AtomPressable>
      {!cheque.is_cheque_open && <Clearing cheque={cheque} amount={amount} />}
    </View>
  );
}

/**
 * What happened when the cheque was cleared: the account it went through, and the date, reference
 * and amount of the transaction. For a received cheque it speaks of a deposit and colours the
 * amount green, otherwise of a withdrawal in red.
 */
function Clearing({ cheque, amount }: { cheque: ChequeRow; amount?: string }) {
  // Each card keeps its own state and starts folded; a row that the list unmounts and draws again
  // is folded once more.
  const [isOpen, setIsOpen] = useState(false);
  const isReceived = cheque.is_credit_cheque;
  const deed = isReceived ? 'Deposit' : 'Withdraw';
  // The details are mounted only while unfolded. Without an account number the && passes on the
  // missing value, so the label never stands alone in front of nothing.
  return (
    <>
      <MoleculeAccordion
        label={`${isOpen ? 'Hide' : 'Show'} ${deed} Detail`}
        isExpanded={isOpen}
        onExpand={() => setIsOpen(!isOpen)}
      />
      {isOpen && (
        <View style={styles.press}>
          <View style={styles.head}>
            <AccountLogo pay_accs_image_url={cheque.pay_acc_image_url} payment_account_type_id={cheque.payment_account_type_id} />
            <View style={styles.texts}>
              <AtomText text={cheque.payment_account_display_name} ellipsis theme="headline_3" />
              <AtomText
                text={cheque.bank_account_no && ovStrings.more.cashAndBank.bank_acc_no + cheque.bank_account_no}
                theme="headline_5"
              />
            </View>
          </View>
          <FigureStrip
            figures={[
              { caption: `${deed} Date`, amount: dayText(cheque.transaction_date) },
              { caption: 'Txn UTR or Ref No', amount: cheque.transaction_utr || '-' },
              { caption: 'CR/DR Amount', amount, color: isReceived ? themeColors.greenDarkAccent : themeColors.red },
            ]}
          />
        </View>
      )}
    </>
  );
}

/**
 * The || turns an empty text into a dash as well, not only a missing one. The value takes the
 * width left by the label and is cut with an ellipsis.
 */
const Line = ({ label, value }: { label: string; value?: string }) => (
  <View style={styles.line}>
    <AtomText text={label} theme="headline_5" customStyles={styles.muted} />
    <AtomText text={value || '-'} ellipsis theme="headline_5" customStyles={styles.value} />
  </View>
);

/**
 * The press style has no horizontal padding, since head brings its own; the strips can so use the
 * full width. The number may shrink, which keeps the badge and the menu icon visible beside a long
 * one.
 */
const styles = StyleSheet.create({
  card: { borderBottomWidth: 8, borderBottomColor: themeColors.gray2, backgroundColor: themeColors.light },
  press: { gap: 12, paddingTop: 12 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16 },
  texts: { flex: 1, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center' },
  number: { flexShrink: 1, marginRight: 8, fontFamily: themeFontFamily.semi_bold },
  end: { flex: 1, alignItems: 'flex-end' },
  muted: { color: themeColors.gray4 },
  value: { flex: 1 },
});
