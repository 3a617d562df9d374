/*
 * Checks for several kinds of bill that an empty one takes the day of its first line, that a later
 * line leaves this day alone, and that a chosen day stays. Each case supplies the same steps,
 * begin, choose, add and date, so one test body serves them all.
 */
import { localDay } from '@/core/values';
import { store } from '@/store';
import { addNewPurchase } from '@/store/addPurchase';
import { addNewSale, addUpdateProduct } from '@/store/addSale';

import { changeExpenseDetail, changeExpenseLines, currentExpense } from '../expenses/changeExpense';
import { addNewExpense } from '../expenses/openExpense';
import { changePurchaseDetail, changePurchaseLines, currentPurchase } from '../purchases/changePurchase';
import { changeLines } from '../sales/changeLines';
import { changeSaleDetail, currentSale } from '../sales/changeSale';

const line = { batch_id: 1 };
const sale = {
  begin: () => store.dispatch(addNewSale()),
  choose: (sale_invoice_date: string) => changeSaleDetail({ sale_invoice_date }),
  add: () => changeLines((lines) => [...lines, line]),
  date: () => currentSale().sale_detail.sale_invoice_date,
};

test.each([
  ['a sale', sale],
  ['a scanned sale', { ...sale, add: () => store.dispatch(addUpdateProduct({ business: { business_type_id: 1 }, batchDetail: line })) }],
  ['a purchase', {
    begin: () => store.dispatch(addNewPurchase()),
    choose: (purchase_invoice_date: string) => changePurchaseDetail({ purchase_invoice_date }),
    add: () => changePurchaseLines((lines) => [...lines, {}]),
    date: () => currentPurchase().purchase_detail.purchase_invoice_date,
  }],
  ['an expense', {
    begin: () => addNewExpense(),
    choose: (expense_date: string) => changeExpenseDetail({ expense_date }),
    add: () => changeExpenseLines((lines) => [...lines, {}]),
    date: () => currentExpense().expense_detail.expense_date,
  }],
])('%s that lay empty over night is of the day of its first line, unless a day was chosen', (_, bill) => {
  const day = () => localDay(bill.date());
  // Months count from 0: this is 31 March 2027 at 21:00, and the first line comes on 1 April at
  // 9:00.
  jest.useFakeTimers({ now: new Date(2027, 2, 31, 21) });
  bill.begin();
  jest.setSystemTime(new Date(2027, 3, 1, 9));
  bill.add();
  expect(day()).toBe('2027-04-01');
  // A day later the bill is no longer empty, so its second line must not move the date to 2 April.
  jest.setSystemTime(new Date(2027, 3, 2, 9));
  bill.add();
  expect(day()).toBe('2027-04-01');

  // The clock still stands at 2 April, so the 31 March expected below can come only from the
  // choice.
  bill.begin();
  bill.choose('2027-03-31');
  bill.add();
  expect(day()).toBe('2027-03-31');
});
