/*
 * Shows the account and the amount of a payment as locked fields, and below them the editable
 * details in the wording of BILL_PAYMENT. It keeps no state: edits go straight from
 * PaymentDetailFields to the owner's onChange.
 */
import { StyleSheet, View } from 'react-native';

import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { accountLabel } from '@/core/accountLabel';
import { RUPEE_SYMBOL } from '@/core/values';
import type { PaymentDetails } from '@/store/billPayment';

import { BILL_PAYMENT, PaymentDetailFields } from './PaymentDetailFields';

/**
 * An amount of 0 leaves its field empty, the same as no amount. The owner has to merge the partial
 * changes into its payment.
 */
type Props = { payment: PaymentDetails; amount?: number; onChange: (changes: Partial<PaymentDetails>) => void };

/** The last step of paying a bill or an expense: what was paid from where, and the details of it. */
export const BillPaymentDetails = ({ payment, amount, onChange }: Props) => (
  <View style={styles.details}>
    <AtomTextGroupInput
      componentTitle="AMOUNT PAID VIA"
      isDisabled
      inpKeyboardType="default"
      isMultilineInput
      inpValue={accountLabel(payment, '-')}
    />
    <AtomTextGroupInput componentTitle="Amount Paid" isDisabled inputPrefix={RUPEE_SYMBOL} inpValue={amount || undefined} />
    <PaymentDetailFields payment={payment} wording={BILL_PAYMENT} onChange={onChange} />
  </View>
);

const styles = StyleSheet.create({ details: { paddingHorizontal: 16, paddingTop: 12 } });
