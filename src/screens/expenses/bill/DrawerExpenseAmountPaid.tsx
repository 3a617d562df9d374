/*
 * Asks in two steps how an expense was paid: first for the account, then for the details of that
 * payment. Both steps work on one local copy of the expense's payment, which goes back to the
 * caller through onKeep or onSave and is otherwise dropped on closing. Closing the details leads
 * back to the accounts with the copy intact, while closing the accounts closes the whole drawer.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AccountType } from '@/api/payments';
import { AtomButton } from '@/components/AtomButton';
import { HintBand } from '@/components/HintBand';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { localDay } from '@/core/values';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { accountOf, BillPaymentDetails, DrawerSelectPaymentMode } from '@/screens/payments';
import type { ExpenseModel } from '@/store/addExpense';
import type { PaymentAccount } from '@/store/cashAndBank';
import { AddExpenseModes } from '@/store/modes';

import { paidAt } from './expensePayload';

type Paid = Pick<ExpenseModel, 'payment' | 'transaction_records'>;

type Props = {
  expense: ExpenseModel;
  amountPaid: number;
  /** What was entered, also when the user goes on to add an account. */
  onKeep: (paid: Paid) => void;
  onSave: (paid: Paid) => void;
  onCloseModal: () => void;
};

const emptyCheque = () => ({ cheque_no: '', cheque_micr: '', cheque_date: localDay() });

/** The account or cheque that paid an expense. Draw it only while it is open. */
export function DrawerExpenseAmountPaid({ expense, amountPaid, onKeep, onSave, onCloseModal }: Props) {
  // Filled once: the screen redraws while the user types here.
  const [payment, setPayment] = useState<ExpenseModel['payment']>(() => ({
    ...expense.payment,
    transaction_records: expense.transaction_records,
  }));
  const [isAccountKnown, setIsAccountKnown] = useState(false);
  // Stays true until the drawer is unmounted, so a second choice of a cheque empties the cheque
  // fields: choose cheque, type number 123, go back, choose cheque again, and the number is blank.
  const [hasTakenCheque, setHasTakenCheque] = useState(false);

  // The copy holds transaction_records inside the payment, whereas ExpenseModel keeps them beside
  // it, so they are split off again here; absent records become an empty list.
  const paid = (): Paid => {
    const { transaction_records = [], ...rest } = payment;
    return { payment: rest, transaction_records };
  };
  const selectAccount = (account: PaymentAccount) => {
    const isCheque = account.payment_account_type_id === AccountType.cheque;
    // The first press finds the cheque that the expense has, or correcting a remark would cost it its number.
    const old = isCheque && hasTakenCheque ? { ...payment, cheque: emptyCheque() } : payment;
    if (isCheque) setHasTakenCheque(true);
    // accountOf comes last so that the fields it returns win over those of the former account,
    // while the other entries carry over.
    setPayment({ ...old, ...accountOf(account, old) });
    setIsAccountKnown(true);
  };

  if (!isAccountKnown) {
    return (
      <DrawerSelectPaymentMode
        type="expense"
        isModalVisible
        payment={expense.view_mode === AddExpenseModes.edit ? expense.payment : undefined}
        onSelect={selectAccount}
        onCloseModal={onCloseModal}
        onLeave={() => {
          // Hand over first: the copy lives in this component and is gone once closing unmounts
          // it.
          onKeep(paid());
          onCloseModal();
        }}
      />
    );
  }
  return (
    <MoleculeBottomDrawer
      isModalVisible
      modalTitle="Fill Transaction Details"
      onCloseModal={() => setIsAccountKnown(false)}
      footer={
        <View style={styles.action}>
          <AtomButton state="primary" title={ovStrings.btn_save} onPress={() => onSave(paid())} />
        </View>
      }
    >
      <HintBand />
      <BillPaymentDetails
        payment={{ ...payment, payment_date: paidAt({ ...expense, payment }) }}
        amount={amountPaid}
        onChange={(changes) => setPayment((old) => ({ ...old, ...changes }))}
      />
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({
  action: {
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray2,
    backgroundColor: themeColors.light,
  },
});
