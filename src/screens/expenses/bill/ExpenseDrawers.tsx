/*
 * Mounts the drawers of the expense screen and connects their results: choices of GST and category
 * go into the store, payment and deletion go to the saving hook. One value, drawer, says which of
 * them is open, and closing is left to the parent through onClose.
 */
import { DrawerSelectWithGST } from '@/components/DrawerSelectWithGST';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { changeExpense, changeExpenseDetail } from '@/core/expenses/changeExpense';
import { ovStrings } from '@/core/strings';
import { useAppSelector } from '@/store';
import { AddExpenseModes } from '@/store/modes';

import { DrawerExpenseAmountPaid } from './DrawerExpenseAmountPaid';
import { DrawerSelectExpenseCategory } from './DrawerSelectExpenseCategory';
import type { useExpenseSaving } from './useExpenseSaving';
import { usePayable } from './usePayable';

export type ExpenseDrawer = 'gst' | 'category' | 'payment' | 'delete';

type Props = { drawer: ExpenseDrawer | null; onClose: () => void; saving: ReturnType<typeof useExpenseSaving> };

/** All that opens over an expense. */
export function ExpenseDrawers({ drawer, onClose, saving }: Props) {
  const { expense } = ovStrings;
  const detail = useAppSelector(({ addExpense }) => addExpense.expense_detail);
  // A viewed expense gets no category drawer at all, so this component does not load the
  // categories for it either.
  const isViewed = useAppSelector(({ addExpense }) => addExpense.view_mode === AddExpenseModes.view);
  // At most one name equals drawer, so two of these can't be visible together; null hides them
  // all.
  const frame = (name: ExpenseDrawer) => ({ isModalVisible: drawer === name, onCloseModal: onClose });
  return (
    <>
      <DrawerSelectWithGST
        {...frame('gst')}
        heading={expense.check_party_bill}
        isGst={detail.expense_with_gst}
        onChangeGstType={(expense_with_gst) => changeExpenseDetail({ expense_with_gst })}
      />
      {isViewed ? null : (
        <DrawerSelectExpenseCategory
          {...frame('category')}
          selectedCategory={detail}
          onSelectCategory={({ expense_category_id, expense_category }) =>
            changeExpenseDetail({ expense_category_id, expense_category })
          }
        />
      )}
      {drawer === 'payment' && <Payment onClose={onClose} onSave={saving.save} />}
      <MoleculeConfirmationDrawer
        {...frame('delete')}
        confirmationDescription={expense.delete_expense_confirm_text}
        onDelete={() => {
          onClose();
          saving.remove();
        }}
      />
    </>
  );
}

type PaymentProps = { onClose: () => void; onSave: Props['saving']['save'] };

/**
 * Mounted only while drawer is 'payment', so each opening starts from the store, including what
 * onKeep wrote there last time.
 */
function Payment({ onClose, onSave }: PaymentProps) {
  const open = useAppSelector(({ addExpense }) => addExpense);
  return (
    <DrawerExpenseAmountPaid
      expense={open}
      amountPaid={usePayable()}
      onKeep={changeExpense}
      onCloseModal={onClose}
      onSave={(paid) => {
        // Closing unmounts the payment drawer, but paid was built before this call, so saving
        // still gets it whole.
        onClose();
        onSave(paid);
      }}
    />
  );
}
