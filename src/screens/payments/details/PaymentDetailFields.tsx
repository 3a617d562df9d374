/*
 * Draws the inputs for when and how a payment was made, and reports each edit to the owner as a
 * partial PaymentDetails. An account id in the payment decides which inputs appear: with one come
 * the reference and remarks, without one the cheque rows, unless the payment is by note. The
 * Wording passed in sets the texts, the order of the cheque inputs and whether the day can be
 * changed. The payment itself lives with the owner; only the reference input holds text of its
 * own, so that blanks at its ends stay visible while typing.
 */
import { useState, type ReactElement } from 'react';
import { View } from 'react-native';

import { AccountType } from '@/api/payments';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DateField } from '@/components/DateField';
import { DateTimeField } from '@/components/DateTimeField';
import { fieldRows } from '@/components/inputs/fieldRows';
import { useLatest } from '@/core/hooks/useLatest';
import type { Cheque, PaymentDetails } from '@/store/billPayment';

import { ProofPictures } from './ProofPictures';

/**
 * These names tie a layout in chequeRows to the inputs in chequeFields. A new name needs an entry
 * there, which the Record type makes the compiler demand.
 */
type ChequeField = 'number' | 'date' | 'micr' | 'remarks';

type Wording = {
  /** The payment can be of another day than today or the bill's. */
  picksDay?: boolean;
  reference: string;
  isReferenceInCapitals?: boolean;
  remarksPlaceholder: string;
  /**
   * Each inner list is one row on the screen. Its first name serves as the React key of that row,
   * so two rows must not begin with the same name.
   */
  chequeRows: ChequeField[][];
  chequeNumberPlaceholder: string;
  chequeRemarks: string;
  chequeRemarksPlaceholder: string;
  proofButton: string;
  chequeProofButton: string;
};

/** The first payment of a bill or an expense. */
export const BILL_PAYMENT: Wording = {
  reference: 'Txn UTR or Reference No',
  isReferenceInCapitals: true,
  remarksPlaceholder: 'Enter Transaction Remarks Here',
  chequeRows: [
    ['number', 'date'],
    ['micr', 'remarks'],
  ],
  chequeNumberPlaceholder: 'Enter No',
  chequeRemarks: 'Payment Remarks',
  chequeRemarksPlaceholder: 'Enter Remarks Here',
  proofButton: 'Upload Txn Proof',
  chequeProofButton: 'Upload Txn Proof',
};

/** A payment to or from a party. */
export const PARTY_PAYMENT: Wording = {
  picksDay: true,
  reference: 'Transaction UTR or Reference No',
  remarksPlaceholder: 'Enter Transaction Remarks here',
  chequeRows: [['date'], ['number', 'micr'], ['remarks']],
  chequeNumberPlaceholder: 'Enter Chq No',
  chequeRemarks: 'Transaction Remarks',
  chequeRemarksPlaceholder: 'Enter Transaction Remarks here',
  proofButton: 'Transaction Proof Images',
  chequeProofButton: 'Upload Txn Proof',
};

type Props = {
  payment: PaymentDetails;
  wording: Wording;
  /**
   * Gets only the fields that changed, so the owner must lay them over what it has and not replace
   * the payment with them.
   */
  onChange: (changes: Partial<PaymentDetails>) => void;
  /** A payment by note has neither reference nor cheque nor proof. */
  isByNote?: boolean;
};

/** When and how something was paid: the time, then what belongs to an account or to a cheque, and the proofs. */
export function PaymentDetailFields({ payment, wording, onChange, isByNote }: Props) {
  // The defaults stand in for undefined, so that a payment without a cheque or pictures can still
  // be spread and filtered below.
  const { business_payment_account_id, payment_account_type_id, cheque = {}, transaction_records = [] } = payment;
  const hasAccount = Boolean(business_payment_account_id);
  // A picture can take its time to come, and another one may have been removed by then.
  const latestRecords = useLatest(transaction_records);
  // The cheque is a nested object and goes out whole. An owner that merges only the top level
  // would otherwise lose its other fields: typing the number would drop the date that was already
  // there.
  const changeCheque = (changes: Cheque) => onChange({ cheque: { ...cheque, ...changes } });

  // Account and cheque payments share this input under different titles, and both write
  // transaction_remarks. The text therefore stays when the payment changes from one to the other.
  // The picksDay flag also turns on title case here.
  const remarks = (title: string, placeholder: string) => (
    <AtomTextGroupInput
      componentTitle={title}
      inpPlaceholder={placeholder}
      inpKeyboardType="default"
      isTitleCaseInput={wording.picksDay}
      inpValue={payment.transaction_remarks}
      onChangeText={(transaction_remarks) => onChange({ transaction_remarks })}
    />
  );
  // These are functions, not elements, so an input is built only when a row of the wording names
  // it.
  const chequeFields: Record<ChequeField, () => ReactElement> = {
    number: () => (
      <AtomTextGroupInput
        componentTitle="Cheque No"
        isRequired
        inpPlaceholder={wording.chequeNumberPlaceholder}
        maxCharacterCount={6}
        inpValue={cheque.cheque_no}
        onChangeText={(cheque_no) => changeCheque({ cheque_no })}
      />
    ),
    date: () => (
      <DateField
        title="Cheque Issue Date"
        isRequired
        placeholder="Enter Cheque Issue Date"
        value={cheque.cheque_date}
        onChange={(cheque_date) => changeCheque({ cheque_date })}
      />
    ),
    micr: () => (
      <AtomTextGroupInput
        componentTitle="MICR Code"
        inpPlaceholder="Enter MICR"
        maxCharacterCount={9}
        inpValue={cheque.cheque_micr}
        onChangeText={(cheque_micr) => changeCheque({ cheque_micr })}
      />
    ),
    remarks: () => remarks(wording.chequeRemarks, wording.chequeRemarksPlaceholder),
  };

  // Cash has no reference but keeps its remarks and proofs. An added picture goes after the latest
  // records, while a removal goes by the place in the list being shown: removing place 1 of three
  // leaves places 0 and 2.
  return (
    <>
      <DateTimeField
        title="Payment Date"
        isRequired
        value={payment.payment_date}
        hasFixedDay={!wording.picksDay}
        onChange={(payment_date) => onChange({ payment_date })}
      />
      {hasAccount && payment_account_type_id !== AccountType.cash && (
        <ReferenceField
          wording={wording}
          value={payment.transaction_utr ?? ''}
          onChange={(transaction_utr) => onChange({ transaction_utr })}
        />
      )}
      {hasAccount && remarks('Transaction Remarks', wording.remarksPlaceholder)}
      {!hasAccount &&
        !isByNote &&
        wording.chequeRows.map((row) => (
          <View key={row[0]} style={fieldRows.row}>
            {row.map((name) => (
              <View key={name} style={fieldRows.half}>
                {chequeFields[name]()}
              </View>
            ))}
          </View>
        ))}
      {(hasAccount || !isByNote) && (
        <ProofPictures
          pictures={transaction_records}
          buttonTitle={hasAccount ? wording.proofButton : wording.chequeProofButton}
          onAdd={(picture) => onChange({ transaction_records: [...latestRecords.current, picture] })}
          onRemove={(removed) => onChange({ transaction_records: transaction_records.filter((_, index) => index !== removed) })}
        />
      )}
    </>
  );
}

type ReferenceProps = { wording: Wording; value: string; onChange: (reference: string) => void };

/** Blanks at its ends are dropped, but not from the field: the next word may follow. */
function ReferenceField({ wording, value, onChange }: ReferenceProps) {
  // Holds the text with its outer blanks while the owner holds it trimmed. After "AB " the owner
  // has "AB" and the field still shows "AB ", because both are equal once trimmed. If the owner
  // sets another value, they differ and the owner's value is shown.
  const [typed, setTyped] = useState(value);
  return (
    <AtomTextGroupInput
      componentTitle={wording.reference}
      inpPlaceholder="Enter Transaction ID or UTR here"
      inpKeyboardType="default"
      isCapitalizedInput={wording.isReferenceInCapitals}
      inpValue={typed.trim() === value ? typed : value}
      onChangeText={(text) => {
        setTyped(text);
        // Blanks inside the text are kept: " AB 12 " is reported as "AB 12".
        onChange(text.trim());
      }}
    />
  );
}
