/*
 * Lists the lines of the open expense together with the form handed in and the amounts, and lets a
 * line be edited or deleted. BillList receives form, lines and amounts as separate parts. Editing
 * opens another screen, while deleting goes straight to the store. In view mode the lines stay
 * unfolded, and the totals are followed by how the expense was paid.
 */
import { useCallback, useState, type ReactElement } from 'react';

import { billAmountFont } from '@/components/bill/BillAmounts';
import { BillFact } from '@/components/bill/BillFact';
import { BillList } from '@/components/bill/BillList';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import { accountLabel } from '@/core/accountLabel';
import { changeExpenseLines } from '@/core/expenses/changeExpense';
import { getExpenseTotalQuantity } from '@/core/expenses/expenseAmounts';
import { ovStrings } from '@/core/strings';
import { INR } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import type { ExpenseLine } from '@/store/addExpense';
import { AddExpenseModes } from '@/store/modes';

import { CardExpenseProduct } from './CardExpenseProduct';
import { isReadyForItems } from './ExpenseForm';
import { ExpenseInvoiceAmounts } from './ExpenseInvoiceAmounts';
import { usePayable } from './usePayable';

const editLine = (selectedProduct: ExpenseLine) =>
  openRoute(MoreScreens.ScrAddProductOrService, {
    toScreen: MoreScreens.ScrAddExpense,
    fromScreen: MoreScreens.ScrAddExpense,
    selectedProduct,
  });

/**
 * The lower-cased name is what identifies a line, both as list key and for deleting, so 'Tea' and
 * 'tea' count as one line. A line without a name gets the empty key.
 */
const nameOf = ({ expense_item_name = '' }: ExpenseLine) => expense_item_name.toLowerCase();
const deleteLine = (line: ExpenseLine) => changeExpenseLines((lines) => lines.filter((other) => nameOf(other) !== nameOf(line)));

/** Apart from the screen, so that a changed line draws only itself and the amounts anew. */
export function ExpenseLines({ form }: { form: ReactElement }) {
  const lines = useAppSelector(({ addExpense }) => addExpense.products);
  const mode = useAppSelector(({ addExpense }) => addExpense.view_mode);
  const isReady = useAppSelector(({ addExpense }) => isReadyForItems(addExpense.expense_detail));
  const [areLinesOpen, setLinesOpen] = useState(true);
  // Folding is offered for a new expense; otherwise the header has neither chevron nor onExpand,
  // and view mode overrides a fold left over in areLinesOpen.
  const canClose = mode === AddExpenseModes.add;
  const isOpen = areLinesOpen || mode === AddExpenseModes.view;
  // Kept the same between renders; the empty dependency list is enough because editLine and
  // deleteLine live outside the component.
  const renderLine = useCallback(
    (line: ExpenseLine) => <CardExpenseProduct product={line} onEdit={editLine} onDelete={deleteLine} />,
    [],
  );
  return (
    <BillList
      form={
        <>
          {form}
          {lines.length > 0 && isReady ? (
            <MoleculeAccordion
              label="Products or Services"
              valueText={`Count : ${getExpenseTotalQuantity(lines)}`}
              rhsTextStyle={{}}
              isExpanded={isOpen}
              removeChevron={!canClose}
              onExpand={canClose ? () => setLinesOpen(!areLinesOpen) : undefined}
            />
          ) : null}
        </>
      }
      lines={lines}
      keyOf={nameOf}
      isOpen={isOpen}
      renderLine={renderLine}
      amounts={<Amounts mode={mode} />}
    />
  );
}

function Amounts({ mode }: { mode: AddExpenseModes }) {
  // Both hooks run before the early return for view mode, since React needs the same hooks in the
  // same order on each render and the mode can change while this is mounted.
  const payable = usePayable();
  const [isOpen, setIsOpen] = useState(true);
  if (mode === AddExpenseModes.view) {
    return (
      <>
        <ExpenseInvoiceAmounts mode={mode} />
        <PaymentFacts />
      </>
    );
  }
  return (
    <>
      <MoleculeAccordion
        label={ovStrings.expense.expense_amount}
        isActionTextVisible={payable === 0}
        actionText={ovStrings.add}
        valueText={INR(payable)}
        rhsTextStyle={billAmountFont()}
        isExpanded={isOpen}
        onExpand={() => setIsOpen(!isOpen)}
      />
      {isOpen && <ExpenseInvoiceAmounts mode={mode} />}
    </>
  );
}

/** How a saved expense was paid. */
function PaymentFacts() {
  const payment = useAppSelector(({ addExpense }) => addExpense.payment);
  const cheque = payment.cheque as { cheque_id?: unknown; cheque_no?: string; cheque_micr?: string; cheque_date?: string };
  // A cheque_id decides which facts show: with one, the cheque's number, MICR and date; without
  // one, a single UTR row, '-' if blank. Payment mode and remarks frame either set.
  const facts = [
    ['Payment Mode', accountLabel(payment)],
    ...(cheque?.cheque_id
      ? [
          ['Cheque No', cheque.cheque_no],
          ['Cheque MICR', cheque.cheque_micr],
          ['Cheque Date', cheque.cheque_date],
        ]
      : [['Transaction UTR', payment.transaction_utr || '-']]),
    [ovStrings.expense.expense_comments, payment.transaction_remarks || '-'],
  ];
  // The label serves as key, so two facts must not share one. The first row alone gets the rule.
  return facts.map(([label, value], index) => <BillFact key={label} label={label!} value={value} hasRule={index === 0} />);
}
