/*
 * Checks the pure rules for transfers and adjustments: which account lands on which side, which
 * check fails first, and how a saved amount is taken out of a balance before the new one counts.
 * Ids appear as numbers in some places and as strings in others, because the rules must treat 1
 * and '1' as the same account.
 */
import type { PaymentAccount } from '@/store/cashAndBank';
import { AdjustmentMode } from '@/store/modes';
import { firstFailure } from '@/core/hooks/useForm';

import { balanceBefore, balanceWith } from './adjustmentRules';
import { balanceAfter, startTransfer, transferChecks, transferRequest } from './transferRules';

const now = '2026-03-05 14:30:00';
/**
 * A number, whereas the till below has the string '1'; the rules compare ids as text.
 */
const cashId = 1;
const bank: PaymentAccount = {
  business_payment_account_id: 5,
  payment_account_type_id: 2,
  payment_account_display_name: 'Bank',
  account_balance: 1500,
  bank_account_no: '00125678',
};
/**
 * Has no balance and no name, as only its id and type matter for recognising the till.
 */
const cash: PaymentAccount = { business_payment_account_id: '1', payment_account_type_id: 1 };

// Each row goes through `startTransfer` and then `transferRequest`. An `undefined` side is one
// that the user still has to choose.
test.each([
  ['cashToBank', bank, { transaction_debit_account_id: 1, transaction_credit_account_id: 5 }],
  ['bankToCash', bank, { transaction_debit_account_id: 5, transaction_credit_account_id: 1 }],
  ['accountToAccount', bank, { transaction_debit_account_id: 5, transaction_credit_account_id: undefined }],
  // The till never stands on the bank's side.
  ['cashToBank', cash, { transaction_debit_account_id: 1, transaction_credit_account_id: undefined }],
] as const)('a new %s takes the account that it was opened for', (txnType, selected_account, sides) => {
  expect(transferRequest(startTransfer({ txnType, selected_account, cashId, now }), cashId)).toMatchObject(sides);
});

test('a deposit needs a bank, a transfer both accounts', () => {
  const deposit = startTransfer({ txnType: 'cashToBank', selected_account: cash, cashId, now });
  // Only the amount is added, for the date is already `now`.
  const filled = { ...deposit, form: { ...deposit.form, transaction_amount: '5' } };
  // The bank is missing as well, but the amount stands earlier in the list of checks and is told
  // first.
  expect(firstFailure(deposit, transferChecks)).toBe('Enter Transaction Amount');
  expect(firstFailure(filled, transferChecks)).toBe('Select Bank Account');
  // The till was dropped as the selected account, so `to` is still empty and only `from` is
  // filled.
  expect(firstFailure({ ...filled, direction: 'accountToAccount', from: bank }, transferChecks)).toBe(
    'Select Transferred To Account',
  );
  expect(firstFailure({ ...filled, to: bank }, transferChecks)).toBeUndefined();
});

test('the direction of a saved entry follows the till, whatever the statement called it', () => {
  const entry = {
    transaction_debit_account_id: 5,
    transaction_credit_account_id: 1,
    debit_account_name: 'Bank',
    transaction_amount: 500,
  };
  // Credit account 1 is the till '1', so money went from bank to cash although `txnType` says
  // otherwise. No account is selected, hence the name comes from `debit_account_name`.
  const { direction, from } = startTransfer({ txnType: 'accountToAccount', entry, cashId: '1', now });
  expect([direction, from.payment_account_display_name]).toEqual(['bankToCash', 'Bank']);
});

// The columns are sign, account, typed amount, saved entry and expected balance. The deposit is
// 1500 - 500 + 700 = 1700, the withdrawal 1000 + 500 - 200 = 1300. In the last row the saved 500
// belonged to account 6, so nothing is taken out of account 5: 1500 + 500 = 2000.
test.each([
  ['no bank yet', 1, {}, '500', undefined, 500],
  ['no bank yet to draw from', -1, {}, '500', undefined, -500],
  ['a balance that nobody knows', 1, { ...bank, account_balance: undefined }, '500', undefined, undefined],
  ['a deposit of 500 that becomes 700', 1, bank, '700', { accountId: '5', amount: 500 }, 1700],
  ['a withdrawal of 500 that becomes 200', -1, { ...bank, account_balance: 1000 }, '200', { accountId: 5, amount: 500 }, 1300],
  ['a deposit that moves to this bank', 1, bank, 500, { accountId: 6, amount: 500 }, 2000],
] as const)('balance with %s', (_, sign, account, amount, saved, expected) => {
  expect(balanceAfter(sign, account, amount, saved)).toBe(expected);
});

test('an adjustment being edited is taken out of the balance first', () => {
  const { addMoney, reduceMoney } = AdjustmentMode;
  const added = balanceBefore({ account_balance: 1250 }, { type: addMoney, amount: 250 });
  // Without the saved 250 the account held 1000, and both new amounts start from there.
  expect([added, balanceWith(added, addMoney, '300'), balanceWith(added, reduceMoney, 250)]).toEqual([1000, 1300, 750]);
  // The saved reduction is given back first: 750 + 250 = 1000, then 1000 - 300 = 700.
  expect(balanceWith(balanceBefore({ account_balance: 750 }, { type: reduceMoney, amount: 250 }), reduceMoney, 300)).toBe(700);
  expect([balanceWith(added, addMoney, ''), balanceBefore({})]).toEqual([undefined, undefined]);
});
