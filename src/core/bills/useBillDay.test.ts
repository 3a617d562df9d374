import { act, renderHook } from '@testing-library/react-native';

import { currentBusiness, keepDeed } from '@/core/deeds/openDeeds';
import { localDay } from '@/core/values';
import { store } from '@/store';
import { addNewPurchase } from '@/store/addPurchase';
import { addNewSale } from '@/store/addSale';
import { StoreAround } from '@test/renderScreen';

import { changeExpenseDetail, currentExpense } from '../expenses/changeExpense';
import { addNewExpense, enterExpense } from '../expenses/openExpense';
import { changePurchase, changePurchaseDetail, currentPurchase } from '../purchases/changePurchase';
import { changeSaleDetail, currentSale } from '../sales/changeSale';
import { billDeed } from './billDeed';
import { paymentsOf } from './firstPayment';
import { useBillDay } from './useBillDay';

jest.mock('@/platform/keyValueStore', () => require('@test/disk'));
jest.mock('@/navigation/navigation');

const bills = {
  sale: {
    begin: () => store.dispatch(addNewSale()),
    choose: (sale_invoice_date: string) => changeSaleDetail({ sale_invoice_date }),
    current: currentSale,
    date: () => currentSale().sale_detail.sale_invoice_date,
  },
  purchase: {
    begin: () => store.dispatch(addNewPurchase()),
    choose: (purchase_invoice_date: string) => changePurchaseDetail({ purchase_invoice_date }),
    current: currentPurchase,
    date: () => currentPurchase().purchase_detail.purchase_invoice_date,
  },
  expense: {
    begin: () => addNewExpense(),
    choose: (expense_date: string) => changeExpenseDetail({ expense_date }),
    current: currentExpense,
    date: () => currentExpense().expense_detail.expense_date,
  },
};

test.each(['sale', 'purchase', 'expense'] as const)(
  'the day of a new %s is that on which it is taken up, unless one was chosen or the bill may be saved already',
  async (kind) => {
    const bill = bills[kind];
    const evening = new Date(2027, 2, 31, 21);
    const dayInTheMorning = async (prepare: () => unknown, isLeft = false, change = () => {}) => {
      jest.useFakeTimers({ now: evening });
      bill.begin();
      await prepare();
      const open = () => renderHook(() => useBillDay(kind, bill.current().begun_at), { wrapper: StoreAround });
      const hook = isLeft ? undefined : await open();
      await act(async () => jest.advanceTimersByTime(12 * 60 * 60 * 1000));
      const opened = hook ?? (await open());
      await act(async () => change());
      await opened.unmount();
      return localDay(bill.date());
    };
    expect(await dayInTheMorning(() => {})).toBe('2027-04-01');
    expect(await dayInTheMorning(() => {}, true)).toBe('2027-04-01');
    expect(await dayInTheMorning(() => bill.choose('2027-03-31'))).toBe('2027-03-31');
    // A purchase that is begun has a paper, which has its day. So has an expense with GST.
    const nameItsPaper = {
      sale: undefined,
      purchase: () => changePurchase({ distributor_detail: { distributor_id: 4 } }),
      expense: () => changeExpenseDetail({ expense_with_gst: true }),
    }[kind];
    if (nameItsPaper) expect(await dayInTheMorning(nameItsPaper, true)).toBe('2027-03-31');
    if (kind === 'expense') {
      const sayGst = (expense_with_gst: boolean) => () => changeExpenseDetail({ expense_with_gst, invoice_no: 'K/1' });
      expect(await dayInTheMorning(sayGst(true), true, sayGst(false))).toBe('2027-04-01');
      // An empty form that was left open is of no paper yet. One that was broken off goes on with its day.
      expect(await dayInTheMorning(() => {}, true, sayGst(true))).toBe('2027-04-01');
      expect(await dayInTheMorning(sayGst(true), false, enterExpense)).toBe('2027-03-31');
    }
    const send = () => {
      const id = billDeed(kind, bill.current().begun_at!);
      return keepDeed({ id, kind, business: currentBusiness(), line: '', key: '', request: {}, tried_at: Date.now() });
    };
    expect(await dayInTheMorning(send, true)).toBe('2027-03-31');
  },
);

test('a new bill is paid on its day: at the moment at which it was taken up, or at the time chosen of a chosen day', () => {
  store.dispatch(addNewSale());
  const { initial_payment } = currentSale();
  const paidOn = (day: number | string) =>
    paymentsOf({ initial_payment: { ...initial_payment, payment_date: '2027-03-31 21:00:00' } }, day)[0].payment_date;
  const morning = new Date(2027, 3, 1, 9).getTime();
  expect([paidOn(morning), paidOn('2027-03-30')]).toEqual([morning, '2027-03-30 21:00:00']);
});
