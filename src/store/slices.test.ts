import { combineReducers, configureStore, type UnknownAction } from '@reduxjs/toolkit';

import { updateAddExpense, updateExpenseNo } from './addExpense';
import { addNewPurchase, updatePurchase } from './addPurchase';
import { addNewSale, addUpdateProduct, NEW_SALE, type SaleLine, updateAddSaleState } from './addSale';
import { setDraftCount } from './application';
import { updateBusiness } from './business';
import businessProfileReducer, { updateBusinessProfile } from './businessProfile';
import { updateCashAndBankAccountForStatement, updateCashAndBankState } from './cashAndBank';
import { selectCustomer } from './customer';
import { setLastOpened } from './device';
import { addNewExpense, selectExpenseCategory, selectExpenseParty } from './expenses';
import { updatePassport } from './passport';
import { ActionKeys, clickAction, updateActions } from './quickActions';
import {
  setCustomersRecentSearch,
  setGlobalRecentSearch,
  setHelpAndSupportRecentSearch,
  setRecentProductSearch,
} from './recentSearches';
import { reducers } from './reducers';
import { openedBusiness } from './resetBusinessData';
import { selectStock } from './stock';
import { selectPromoTemplate, selectPromoTemplateMedicine } from './template';

const newStore = (preloadedState?: object) =>
  configureStore({
    preloadedState,
    reducer: combineReducers(reducers),
    middleware: (standard) => standard({ serializableCheck: false, immutableCheck: false }),
  });

const after = (...actions: UnknownAction[]) => {
  const store = newStore();
  actions.forEach(store.dispatch);
  return store.getState();
};

test('updateAddSaleState has the effects of a copy through JSON, and shares nothing', () => {
  const shared = { batch_id: 1, packs: [1, undefined, Number.NaN], at: new Date(0), gone: undefined, none: null };
  const payload = {
    begun_at: 5,
    record_id: 5,
    products_sold: [shared, { batch_id: 2, rate: -0, far: Infinity, bad: new Date(Number.NaN), call: () => 1 }],
    sale_detail: { sale_invoice_date: new Date(0), sale_due_date: 86_400_000 },
  };
  const fresh = newStore().getState().addSale;
  const store = newStore();
  store.dispatch(updateAddSaleState(payload));
  const first = store.getState().addSale;
  expect(first).toStrictEqual(JSON.parse(JSON.stringify({ ...fresh, ...payload })));
  shared.packs.push(9);
  expect(first.products_sold[0]).toHaveProperty('packs', [1, null, null]);

  store.dispatch(updateAddSaleState({ record_id: undefined, sale_detail: { sale_with_gst: false } }));
  const second = store.getState().addSale;
  expect(second).not.toHaveProperty('record_id');
  expect(second.sale_detail).toEqual({ sale_with_gst: false });
  // What did not change is not copied again: typing in a long bill depends on it.
  expect(second.products_sold).toBe(first.products_sold);
});

const scan = (business_type_id: number, ...lines: Partial<SaleLine>[]) =>
  after(...lines.map((line) => addUpdateProduct({ business: { business_type_id }, batchDetail: { batch_id: 1, ...line } })))
    .addSale.products_sold;

test.each([
  ['retailer, same batch', scan(1, { qty_packs: 1, qty_units: 0 }, { qty_packs: 1 }), [{ qty_packs: 2, qty_units: 0 }]],
  [
    'quantities that are texts',
    scan(1, { qty_packs: '1' }, { qty_packs: '1', qty_units: '3' }),
    [{ qty_packs: 2, qty_units: 3 }],
  ],
  ['another batch', scan(1, { qty_packs: 1 }, { batch_id: 2, qty_packs: 1 }), [{ batch_id: 1 }, { batch_id: 2 }]],
  [
    'distributor, same batch',
    scan(2, { qty_packs: 1, qty_units: 4, batch_price_to_retailer: 80 }, { qty_packs: '1', qty_units: 4 }),
    [{ sale_transaction_quantity: 2, sale_transaction_free_quantity: 4, sale_transaction_rate: 80, qty_packs: 1 }],
  ],
  ['any other business', scan(3, { qty_packs: 1 }, { qty_packs: 1 }), [{ qty_packs: 1 }]],
])('a scanned batch: %s', (_, lines, expected) => {
  expect(lines).toHaveLength(expected.length);
  expect(lines).toMatchObject(expected);
});

test('a new bill is empty, dated now and shares no list with the last one', () => {
  jest.spyOn(Date, 'now').mockReturnValue(1000);
  const state = after(updateAddSaleState({ view_mode: 'view', record_id: 3 }), addNewSale(), addNewPurchase());
  expect(state.addSale).toEqual({ ...NEW_SALE(), sale_detail: { sale_invoice_date: 1000, sale_with_gst: true } });
  expect(state.addPurchase.purchase_detail.purchase_invoice_date).toBe(1000);
  jest.restoreAllMocks();
  expect(NEW_SALE().products_sold).not.toBe(NEW_SALE().products_sold);
});

const due = new Date(0);

test.each([
  [
    'a purchase keeps date values',
    after(updatePurchase({ purchase_detail: { purchase_due_date: due } })).addPurchase.purchase_detail,
    { purchase_due_date: due },
  ],
  [
    'accounts are copied through JSON',
    after(
      updateCashAndBankState({ business_cash_payment_id: 4, gone: undefined } as object),
      updateCashAndBankAccountForStatement({ bank_account_no: '1', opened: due } as object),
    ).cashAndBank,
    {
      business_cash_payment_id: 4,
      selected_acc_for_account_statement: { bank_account_no: '1', opened: due.toISOString() },
    },
  ],
  ['a picked customer gets no blank values', after(selectCustomer({ customer_id: 1 })).customer, { customer_id: 1 }],
  [
    'one token leaves the other',
    after(updatePassport({ auth_token: 'a' }), updatePassport({ access_token: 'b' })).passport,
    { auth_token: 'a', access_token: 'b' },
  ],
  [
    'the business is replaced whole',
    after(updateBusiness({ business: { business_id: 2 } } as never)).business,
    { business: { business_id: 2 } },
  ],
  [
    'settings of one kind leave the others, strangers go with the next change',
    after(
      updateBusinessProfile({ business_profile: { a: 1 } as object, stranger: 1 }),
      updateBusinessProfile({ sale_setting: { b: 2 } as object }),
    ).businessProfile,
    { business_profile: { a: 1 }, sale_setting: { b: 2 }, invoice_setting: {}, prefix_sequences: {} },
  ],
])('%s', (_, state, expected) => {
  expect(state).toStrictEqual(expected);
});

test('parts of a slice change alone', () => {
  const profile = after(updateBusinessProfile({ business_profile: { a: 1 } as object })).businessProfile;
  const changed = businessProfileReducer(profile, updateBusinessProfile({ sale_setting: { b: 2 } as object }));
  // The home screen asks anew whenever this one is another.
  expect(changed.business_profile).toBe(profile.business_profile);

  const expense = after(updateAddExpense({ view_mode: 'edit' }), updateExpenseNo('Expense/7')).addExpense;
  expect(expense).toMatchObject({
    view_mode: 'edit',
    expense_detail: {
      expense_no: 'Expense/7',
      expense_with_gst: false,
      expense_date: expect.stringMatching(/^\d{4}-.*Z$/),
    },
  });

  const category = { expense_category_id: 1, expense_category: 'Rent' };
  const { expenses } = after(selectExpenseCategory(category), selectExpenseParty({ party_id: 1 }), selectExpenseParty({}));
  expect(Object.keys(expenses.selectedParty)).toHaveLength(17);
  expect(expenses.selectedCategory).toEqual(category);
  const renewed = after(selectExpenseCategory(category), addNewExpense()).expenses;
  expect(renewed.selectedCategory.expense_category).toBeUndefined();

  const poster = { ad_template_id: 3, template_name: 'a', template_background: 'b', template_thumbnail_url: 'c' };
  const promoted = after(selectPromoTemplateMedicine({ medicine_id: 1 }), selectPromoTemplate(poster)).template;
  expect(promoted).toEqual({ selectedMedicine: { medicine_id: 1 }, selectedTemplate: poster });

  const { stock, stocks, medicineDetails } = after(selectStock({ stock_id: 1 }));
  expect([stock, stocks, medicineDetails]).toEqual([{ stock_id: 1 }, { stock_id: 1 }, {}]);
});

test.each([
  ['recent_search_global', setGlobalRecentSearch, 'a b c d e f', 'f e d c b'],
  ['recent_search_global', setGlobalRecentSearch, 'a b a', 'b a'],
  ['recent_search_customers', setCustomersRecentSearch, 'a bcd efg hij klm nop', 'nop klm hij efg'],
  ['recent_search_products', setRecentProductSearch, 'abc def abc', 'abc def'],
  ['recent_search_help_and_support', setHelpAndSupportRecentSearch, 'abc ABC', 'ABC abc'],
] as const)('%s remembers %#', (list, action, searches, expected) => {
  const { recentSearches } = after(...searches.split(' ').map((text) => action(text)), action(''));
  expect(recentSearches[list]?.join(' ')).toBe(expected);
});

test('a used quick action is counted in its place until the list is renewed', () => {
  const key = ActionKeys.add_sale;
  const counted = after(clickAction({ key }), clickAction({ key: ActionKeys.business_expense })).quickActions;
  expect(counted.map(({ frequency }) => frequency)).toEqual([5, 5, 6, 0, 0, 0, 0, 0, 0, 0, 0]);
  expect(after(clickAction({ key }), updateActions()).quickActions).toEqual(after().quickActions);
});

const OF_THE_PHONE =
  'business application device passport quickActions addBatchModes marketingEvents updateModal events ' +
  'notificationPermission initiatePaymentPermission leftBills';

test.each([
  ['another business', { business_id: 8, business_user_id: 1 }, ''],
  // An expense knows who has entered it, and the drafts are those of all.
  ['another user', { business_id: 7, business_user_id: 2 }, ' addExpense endedDrafts unfinishedExpenses'],
])('%s finds nothing of the last one; the same one finds its open bill', (_, next, known) => {
  const mark = 'of the last business';
  const markIn = (slice: object) => (Array.isArray(slice) ? [...slice, mark] : { ...slice, mark });
  const fresh = Object.entries(newStore().getState());
  const store = newStore(Object.fromEntries(fresh.map(([name, slice]) => [name, markIn(slice)])));
  store.dispatch(setDraftCount({ sale_draft_count: 2 }));
  store.dispatch(setLastOpened({ last_business_id: 7, last_user: '7/1' }));

  const before = store.getState();
  store.dispatch(openedBusiness({ business_id: 7, business_user_id: 1 }));
  expect(store.getState()).toBe(before);

  store.dispatch(openedBusiness(next));
  // Whatever else comes belongs to the business, and is emptied with it.
  const kept = Object.entries(store.getState()).filter(([, slice]) => JSON.stringify(slice).includes(mark));
  expect(new Set(kept.map(([name]) => name))).toEqual(new Set((OF_THE_PHONE + known).split(' ')));
  expect(store.getState().application.draft_counts).toBeUndefined();
});
