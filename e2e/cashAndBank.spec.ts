/*
 * Drives the cash and bank pages in a browser: deposits, a balance adjustment, deleting and
 * editing accounts, cheques, a link into the page and the view of an employee. The tests act
 * through buttons and labels as a user would, while the practice fixture plans slow or failing
 * replies and lists the requests that arrived. A planned reply or lost answer has to be set up
 * before the press that sends the request. Balances are read from the page first, and later
 * figures are expected as differences from them, so no opening balance is written down here.
 */
import type { Page } from '@playwright/test';

import { answerToNext, expect, expectSeen, loseAnswer, passTime, restartAndUnlock, sampleUsers, signIn, test } from './fixtures';

/**
 * A string must match the whole name, while a pattern may match part of it. Screens and sheets can
 * leave several buttons of one name in the document, so hidden ones are dropped and the last in
 * document order is taken.
 */
const button = (page: Page, name: string | RegExp) =>
  page
    .getByRole('button', { name, exact: typeof name === 'string' })
    .filter({ visible: true })
    .last();

const openAccounts = async (page: Page) => {
  await page.getByText('Cash+Bank Balance').click();
  await expectSeen(page, 'My Accounts');
};
const openStatement = async (page: Page, name: RegExp) => {
  await button(page, name).click();
  await button(page, 'View Account Statement').click();
  await expectSeen(page, 'Opening Balance');
};

/** Of a row of accounts, in rupees. */
const balanceOf = async (page: Page, name: RegExp) =>
  Number(/Balance: ₹([\d,.]+)/.exec((await button(page, name).textContent()) ?? '')![1].replaceAll(',', ''));
/**
 * Builds the text as the page shows it, with Indian grouping and two decimals: 700 gives ₹700.00
 * and 1245086.75 gives ₹12,45,086.75.
 */
const rupees = (amount: number) => `₹${amount.toLocaleString('en-IN', { minimumFractionDigits: 2, maximumFractionDigits: 2 })}`;

test('a deposit whose answer was lost is entered once, as it was typed last, and can be changed and taken back', async ({
  page,
  practice,
}) => {
  await signIn(page);
  await openAccounts(page);
  // Taken before anything is entered; the figures expected below are counted from this one.
  const before = await balanceOf(page, /Navdhara Bank/);
  const inTill = (await button(page, /CASH-IN-HAND/).textContent())!;
  // From the till no bank is chosen yet.
  await button(page, /CASH-IN-HAND/).click();
  await button(page, 'Add New Transaction').click();
  await button(page, /^Cash Deposited/).click();
  await page.getByLabel('Amount Deposited').fill('1,500.50');
  await button(page, 'Save').click();
  await expectSeen(page, 'Select Bank Account');
  // The form itself holds back a deposit without a bank: the message appears and no request has
  // gone out.
  expect(await practice.requests('cash_and_bank/add_pay_acc_transaction')).toEqual([]);
  await button(page, /^Deposited To This Account/).click();
  await button(page, /Navdhara Bank/).click();
  // The form shows the balance to come before anything is saved.
  await expectSeen(page, rupees(before + 1500.5));

  // This amount goes out with the answer that gets lost. It differs from the one saved in the end,
  // so the statement tells which of the two counted.
  await page.getByLabel('Amount Deposited').fill('15,005');
  await loseAnswer(page, 'cash_and_bank/add_pay_acc_transaction');
  await button(page, 'Save').click();
  await expectSeen(page, /No Internet Connection/);
  await button(page, 'Back').click();
  await expectSeen(page, /^This entry may be saved already/);
  await button(page, 'No, wait here').click();
  // Staying in the form keeps what was typed; the field gives it back without the comma.
  await expect(page.getByLabel('Amount Deposited')).toHaveValue('15005');
  await page.getByLabel('Amount Deposited').fill('1,500.50');
  // The second press of the double click must not make a second entry, which the count of one
  // below would reveal.
  await button(page, 'Save').dblclick();
  await expectSeen(page, 'Account Statement');
  await expectSeen(page, 'Balance: ');
  await expect(page.getByText('₹1,500.50 Cr')).toHaveCount(1);
  // In the head, in the entry and at the end of the days shown.
  await expect(page.getByText(rupees(before + 1500.5)).filter({ visible: true })).toHaveCount(3);

  await button(page, /₹1,500.50 Cr/).click();
  await button(page, 'Edit').click();
  await page.getByLabel('Amount Deposited').fill('700');
  // The preview takes the old amount out first. Adding 700 on top of the saved 1,500.50 would show
  // before + 2200.5.
  await expectSeen(page, rupees(before + 700));
  await button(page, 'Save').click();
  await expectSeen(page, '₹700.00 Cr');
  await button(page, /₹700.00 Cr/).click();
  await button(page, 'Delete').click();
  await button(page, 'Yes, Delete').click();
  // The saved forms are gone from the way back.
  await expect(page.getByText('₹700.00 Cr')).toHaveCount(0);
  await expectSeen(page, 'Account Statement');
  await button(page, 'Back').click();
  await expect(button(page, /CASH-IN-HAND/)).toHaveText(inTill);
  // Exact equality is fine here, since both numbers are parsed from the page's text and neither is
  // computed.
  expect(await balanceOf(page, /Navdhara Bank/)).toBe(before);
});

test('a deposit whose answer was lost keeps its reference and remark when only its amount is typed again, for another bank', async ({
  page,
  practice,
}) => {
  await signIn(page);
  // Fills in the bank and the amount and nothing else, so on the second round the reference and
  // the remark stay untyped.
  const type = async (bank: RegExp) => {
    await openAccounts(page);
    await button(page, bank).click();
    await button(page, 'Add New Transaction').click();
    await button(page, /^Cash Deposited/).click();
    await page.getByLabel('Amount Deposited').fill('500');
  };
  await type(/Navdhara Bank/);
  await page.getByLabel(/Txn Reference No/).fill('REF77');
  await page.getByLabel(/Transaction Remarks/).fill('From the drawer');
  await loseAnswer(page, 'cash_and_bank/add_pay_acc_transaction');
  await button(page, 'Save').click();
  await expectSeen(page, /No Internet Connection/);
  // After the restart the deposit has to be typed anew, so the question below rests on what was
  // remembered of the unanswered request, not on an open form.
  await restartAndUnlock(page);
  // It went to the wrong bank.
  await type(/Sagarmitra Bank/);
  await button(page, 'Save').click();
  // The question names the bank of the first attempt, although Sagarmitra Bank is chosen in the
  // form now.
  await expectSeen(page, /"Deposit of ₹500.00 to Navdhara Bank.*" was sent/);
  await button(page, 'The same').click();
  await expectSeen(page, 'My Accounts');
  await expectSeen(page, / is saved as it was sent at /);
  const [first, ...others] = await practice.requests('cash_and_bank/add_pay_acc_transaction');
  // Matching against a list of one also fixes its length: there was exactly one repeat, and it
  // carried the key of the first request. With no edit request either, the entry stands as first
  // sent.
  expect(others).toMatchObject([{ idempotency_key: first.idempotency_key }]);
  expect(await practice.requests('cash_and_bank/edit_pay_acc_transaction')).toEqual([]);
});

test('a late answer about the till leaves the account chosen since alone, and an account goes with its doubts', async ({
  page,
  practice,
}) => {
  await signIn(page);
  await openAccounts(page);
  // The delay keeps the till's details on their way while another account is opened.
  await practice.planReply({ path: 'cash_and_bank/get_pay_acc_detail', delay_ms: 1500 });
  // Listening starts before the click, so the answer cannot slip by; it is awaited below, once the
  // wallet's deletion has been asked for.
  const late = answerToNext(page, 'cash_and_bank/get_pay_acc_detail');
  await button(page, /CASH-IN-HAND/).click();
  await button(page, 'Dismiss').click();
  await button(page, /Practice Pay/).click();
  await button(page, 'Delete this Account').click();
  await late;
  await button(page, 'Yes, Delete').click();
  // The name in this warning shows that the till's late details did not take the place of the
  // wallet.
  await expectSeen(page, /Practice Pay has \d+ transactions/);
  await button(page, 'Continue').click();
  await expectSeen(page, 'Account Deleted Successfully');
  await expect(page.getByText('shop.counter@practice')).toHaveCount(0);
});

test('an adjustment lowers the balance, and figures that did not load say so', async ({ page, practice }) => {
  await signIn(page);
  await openAccounts(page);
  const before = await balanceOf(page, /Sagarmitra Bank/);
  await openStatement(page, /Sagarmitra Bank/);
  await button(page, 'Actions').click();
  await button(page, 'Add or Reduce Balance').click();
  await expectSeen(page, 'Adjusting Account Balance');
  await page.getByRole('radio', { name: 'Reduce Money' }).click();
  await page.getByLabel('Adjustment Amount').fill('41');
  await page.getByLabel('Adjustment Name').fill('Bank charges');
  await expectSeen(page, rupees(before - 41));
  // Planned just before the save, so that the adjustment itself goes through and the summary
  // fetched after it fails.
  await practice.planReply({ path: 'cash_and_bank/get_pay_accs_summary', statuscode: 500, message: 'Not now' });
  await button(page, 'Save').click();
  await expectSeen(page, 'Not now');
  // No row may stand there with an old or empty figure while the summary is missing.
  await expect(page.getByText('CASH-IN-HAND')).toHaveCount(0);
  await button(page, 'Try Again').click();
  // Subtracting 41 from a decimal fraction can leave a tiny remainder, so this allows a difference
  // below 0.005 where toBe would not.
  expect(await balanceOf(page, /Sagarmitra Bank/)).toBeCloseTo(before - 41);
});

/** Received, and not cleared yet. */
const cheque = /Cheque No. 001989/;

test('a cheque is cleared, moved to another bank without losing its day, reverted and deleted', async ({ page, practice }) => {
  await signIn(page);
  await openAccounts(page);
  await button(page, /OPEN CHEQUES/).click();
  // The counts on the tabs carry this test: Open starts at 5, and Cleared goes from 6 back to 5
  // when the cheque is reverted.
  await expect(page.getByRole('tab', { name: 'Open (5)' })).toBeVisible();
  await button(page, cheque).click();
  await button(page, /^Deposit A\/c Payee Cheque/).click();
  await button(page, 'Save').click();
  await expectSeen(page, 'Please Select Account');
  await button(page, /^Deposit Cheque To/).click();
  await button(page, /Navdhara Bank/).click();
  // The first save is refused, and the form must stay filled in so that a plain second press can
  // succeed.
  await practice.planReply({ path: 'cash_and_bank/update_cheque_transaction', statuscode: 500, message: 'Not now' });
  await button(page, 'Save').click();
  await expectSeen(page, 'Not now');
  await button(page, 'Save').dblclick();
  await expect(page.getByRole('tab', { name: 'Cleared (6)' })).toBeVisible();

  await button(page, cheque).click();
  await button(page, /^Edit Cheque Deposit/).click();
  await expectSeen(page, 'Navdhara Bank - 8761');
  await button(page, /^Deposit Cheque To/).click();
  await button(page, /Sagarmitra Bank/).click();
  await button(page, 'Save').click();
  // Still 6: the cheque changed its bank and was not cleared a second time.
  await expect(page.getByRole('tab', { name: 'Cleared (6)' })).toBeVisible();
  // The requests are, in order, the refused save, its repeat and the move to the other bank. The
  // gap skips the repeat, so the move is compared with the first attempt; a further request from
  // the double click would shift these places.
  const [first, , second] = (await practice.requests('cash_and_bank/update_cheque_transaction')).map(({ body }) => body);
  expect(second.transaction_date).toBe(first.transaction_date);

  await button(page, cheque).click();
  await button(page, /^Revert Cheque/).click();
  await button(page, 'Yes, Revert').click();
  await expect(page.getByRole('tab', { name: 'Cleared (5)' })).toBeVisible();
  // A string name matches a part here, so 'Open' finds the tab whatever its count.
  await page.getByRole('tab', { name: 'Open' }).click();
  await button(page, cheque).click();
  await button(page, /^Delete Cheque/).click();
  await button(page, 'Yes, Delete').click();
  await button(page, 'Continue').click();
  // The reverted cheque had come back among the open ones, so deleting it leaves 5 - 1 = 4.
  await expect(page.getByRole('tab', { name: 'Open (4)' })).toBeVisible();
});

test('a cheque for cash keeps its number and amount where only its party is told, and a doubt about a wallet is no error', async ({
  page,
  practice,
}) => {
  await signIn(page);
  await openAccounts(page);
  await button(page, /OPEN CHEQUES/).click();
  await button(page, cheque).click();
  // The reply has the party and nothing else; number and amount must survive from what the list
  // already knew.
  await practice.planReply({
    path: 'cash_and_bank/get_cheque_detail',
    statuscode: 200,
    data: { cheque: { cheque_party_name: 'Neha' } },
  });
  await button(page, /Bearer/).click();
  await expectSeen(page, 'Party: Neha');
  await expectSeen(page, 'Cheque No. 001989');
  // Requires a digit from 1 to 9 after the sign, so neither an empty field nor ₹0.00 passes.
  await expect(page.getByLabel('Deposited Amount')).toHaveValue(/^₹[1-9]/);
  await button(page, 'Back').click();
  await button(page, 'Back').click();

  await button(page, /Practice Pay/).click();
  await button(page, /^Edit/).click();
  const warnings = [{ warning: 'Its balance changes' }];
  await practice.planReply({
    path: 'app/cash_and_bank/edit_pay_acc',
    statuscode: 501,
    message: 'Please check',
    data: { warnings },
  });
  await button(page, 'Update Wallet').click();
  await button(page, 'Let me check').click();
  // count() below reads the page once and does not retry, so an error message first needs time to
  // turn up.
  await passTime(page, 500);
  expect(await page.getByText('Internal Error').count()).toBe(0);
  // The planned warning has been used up, so this press meets the ordinary answer.
  await button(page, 'Update Wallet').click();
  await expectSeen(page, 'Account Updated Successfully');
});

test('a link opens the choice of a new account, and opens it once', async ({ page }) => {
  await signIn(page);
  // The drawer is named in the address. Going back from the form must not let the address open it
  // a second time.
  await restartAndUnlock(page, '/cash-and-bank?drawer=DrawerAddPaymentAccount');
  await button(page, /^Bank Account/).click();
  await expectSeen(page, 'Add a Bank Account');
  await button(page, 'Back').click();
  await expectSeen(page, 'My Accounts');
  await expect(page.getByText('Select an Account Type')).toHaveCount(0);
});

test('an employee gets a notice in place of the accounts', async ({ page }) => {
  await signIn(page, sampleUsers.employee);
  // Goes straight to the address, so the page itself must refuse and not just a missing menu
  // entry.
  await restartAndUnlock(page, '/cash-and-bank');
  await expectSeen(page, "You don't have Permission to View");
});
