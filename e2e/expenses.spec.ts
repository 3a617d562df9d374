/*
 * Enters, pays, corrects and deletes business expenses through the screens and compares the result
 * with the books. A new expense goes through begin, addItem and pay, and a further Save sends it;
 * inBooks reads the balances before and after, so the tests check differences and not fixed sums.
 * Several tests break the connection or plan an error on purpose, to show that a repeated attempt
 * books nothing twice and loses nothing typed. Those disturbances have to be arranged before the
 * tap that sends the request.
 */
import type { Page } from '@playwright/test';

import { gstinOf } from '../backend/gstin.ts';
import { ask, expect, loseAnswer, restartAndUnlock, sampleUsers, signIn, test, type Practice } from './fixtures';

/**
 * New expenses and edits go to the same path. The tests use it to count requests, to plan a
 * failure and to lose an answer.
 */
const SYNC = 'app/expense/sync_expense';

/**
 * Kept apart from tap because some steps need the button itself, for a double click or to check
 * that it is visible. If several match, the last one in document order is taken.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();
const tap = (page: Page, name: string | RegExp) => button(page, name).click();

/**
 * The digit from 1 to 9 makes this wait for a list with parties in it: a tab that still says (0)
 * does not pass.
 */
async function openLists(page: Page) {
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByText('Business Expenses').click();
  await expect(page.getByRole('tab', { name: /^By Parties \([1-9]/ })).toBeVisible();
}

/** A new expense, up to its first item. */
async function begin(page: Page, { category, party, invoice }: { category: string; party: string; invoice?: string }) {
  await tap(page, 'Add Expense');
  // An invoice number belongs to a bill with GST, so the form is switched over first; without one
  // it stays at its setting without GST.
  if (invoice) {
    // The two patterns allow the two parts of the label to be joined by a comma or by nothing but
    // optional white space.
    await tap(page, /^Add Expense, Without GST|^Add Expense\s*Without GST/);
    await page.getByRole('radio', { name: /^Bill has GST number/ }).click();
    await tap(page, 'Update');
    await page.getByPlaceholder('Invoice Number').fill(invoice);
  }
  await tap(page, /^Expense Category/);
  await page.getByRole('radio', { name: category }).click();
  await tap(page, /^Party Name/);
  await page.getByPlaceholder('Search Name, Mobile or GSTIN').fill(party);
  // The party becomes a pattern anchored at its beginning, so the row may show more after the
  // name, but pattern signs in the name would not be taken literally.
  await tap(page, new RegExp(`^${party}`));
}

/**
 * Takes the way of an unknown product, by 'Click to Add New', so it works for whatever name is
 * given. The double click on Add must still give one item: the first test gets a total of 100 from
 * a single item of 99.99, where two would come to about 200.
 */
async function addItem(page: Page, name: string, quantity: string, rate: string) {
  await tap(page, 'Search Product or Service');
  await page.getByPlaceholder('Search Product or Service').fill(name);
  await tap(page, /Click to Add New/);
  await page.getByPlaceholder('Quantity').fill(quantity);
  await page.getByPlaceholder('Unit Rate').fill(rate);
  await button(page, 'Add').dblclick();
}

/**
 * This Save does not send the expense yet; it opens the choice of how it was paid. The caller
 * presses Save once more, after adding a cheque number or transaction ID where one is wanted, or
 * after arranging a lost answer.
 */
async function pay(page: Page, account: string) {
  await tap(page, 'Save');
  await page.getByRole('dialog').getByText(account, { exact: true }).click();
}

/**
 * Reads the figures from the back end and not from the screen. `bank` is the first account that is
 * not cash, and `spent` covers today, so an expense counts there if it bears today's date.
 */
const inBooks = async (practice: Practice) => {
  const { data } = await ask(practice, 'python/cash_and_bank/get_pay_accs_summary', {});
  const { dashboard_data } = (await ask(practice, 'node/app/dashboard/get_summary', { selected_filter: 'Today' })).data;
  return {
    cash: data.cash_in_hand.total_balance,
    bank: data.non_cash_accounts[0].account_balance,
    cheques: data.open_cheques.open_cheques_total_balance,
    spent: dashboard_data.expense,
  };
};
/**
 * Compares whole paise because sums of fractions are inexact: 1.1 * 100 gives 110.00000000000001,
 * which rounds to 110. Without this, `toEqual` could fail although the books agree.
 */
const inPaise = (figures: Record<string, number>) =>
  Object.fromEntries(Object.entries(figures).map(([name, amount]) => [name, Math.round(amount * 100)]));

test('an expense leaves the till, is found again, moved to a cheque with its GST, and deleted', async ({ page, practice }) => {
  await signIn(page);
  await openLists(page);
  const before = await inBooks(practice);

  await begin(page, { category: 'Tea and Snacks', party: 'Ambika Tea Stall' });
  // The total is rounded to whole rupees: 99.99 becomes 100, the sum that is missing from the till
  // afterwards.
  await addItem(page, 'led bulb', '1', '99.99');
  await expect(page.getByText('Amount Paid').last()).toBeVisible();
  await pay(page, 'Cash');
  await button(page, 'Save').dblclick();
  await expect(page.getByText('New Expense Created')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'View Expenses' })).toBeVisible();
  // Cash falls and spending rises by 100. The spread of `before` also demands that the bank and
  // the open cheques stay as they were.
  expect(inPaise(await inBooks(practice))).toEqual(inPaise({ ...before, cash: before.cash - 100, spent: before.spent + 100 }));
  expect(await practice.requests(SYNC)).toHaveLength(1);

  // Back leads to no form that is saved already.
  await page.getByRole('button', { name: 'Back' }).last().click();
  await expect(page.getByText('Business Expenses')).toBeVisible();
  await page.getByText('Business Expenses').click();

  await tap(page, /^Ambika Tea Stall/);
  // The running number is not known to the test, so any digits will do, but the amount must end
  // the label.
  await tap(page, /^Expense\/\d+, ₹100$/);
  await expect(page.getByText('Payment Mode')).toBeVisible();
  await tap(page, 'Edit Expense');
  await pay(page, 'Cheque');
  await page.getByLabel('Cheque No').fill('004512');
  // The edit fails once. Choosing the cheque again must bring back the number typed before, so
  // that the user need not enter it a second time.
  await practice.planReply({ path: SYNC, statuscode: 500, message: 'Not today' });
  await tap(page, 'Save');
  await expect(page.getByText('Not today')).toBeVisible();
  await pay(page, 'Cheque');
  await expect(page.getByLabel('Cheque No')).toHaveValue('004512');
  await tap(page, 'Save');
  await expect(page.getByText('Expense Synced')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'View Expenses' })).toBeVisible();
  // The edit replaces the first payment: cash is back at its old figure, the cheques carry the
  // 100, and spending is up by 100 and not by 200.
  expect(inPaise(await inBooks(practice))).toEqual(
    inPaise({ ...before, cheques: before.cheques - 100, spent: before.spent + 100 }),
  );

  await page.getByRole('tab', { name: 'By Categories' }).click();
  await tap(page, /^Tea and Snacks/);
  await tap(page, /Expense\/\d+\s*₹100/);
  await expect(page.getByText('004512')).toBeVisible();
  await tap(page, 'Delete Expense');
  await tap(page, 'Yes, Delete');
  await expect(page.getByText('Expense Deleted')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'View Expenses' })).toBeVisible();
  // Deleting must undo the cheque and the spending alike, so the four figures are those from
  // before the expense.
  expect(inPaise(await inBooks(practice))).toEqual(inPaise(before));
});

test('a bill with GST is paid by the bank, whose statement leads back to it', async ({ page, practice }) => {
  await signIn(page);
  await openLists(page);
  await begin(page, { category: 'Repairs and Maintenance', party: 'Krishnai Electricals', invoice: 'KE/88' });
  await tap(page, 'Search Product or Service');
  // Typed in mixed case, the name is offered as 'Office Rent'.
  await page.getByPlaceholder('Search Product or Service').fill('OFFICE rent');
  await tap(page, /'Office Rent'/);
  // No rate is chosen in this test: the 18% comes from the HSN code.
  await page.getByPlaceholder('HSN Code').fill('998719');
  await expect(page.getByRole('button', { name: 'GST Rate, 18%' })).toBeVisible();
  // Typed key by key, as a user would, because `fill` sets the value in one go. The click into the
  // next field takes the focus away, and of 2.5 a quantity of 2 is left.
  await page.getByPlaceholder('Quantity').pressSequentially('2.5');
  await page.getByPlaceholder('Unit Rate').click();
  await expect(page.getByPlaceholder('Quantity')).toHaveValue('2');
  await page.getByPlaceholder('Unit Rate').fill('1,24,508.75');
  await tap(page, /Excluding gst/);
  await page.getByText('Including gst').click();
  // The help must not empty the form.
  await tap(page, 'Need help?');
  await page.getByRole('button', { name: 'Back' }).last().click();
  await expect(page.getByPlaceholder('Unit Rate')).toHaveValue('124508.75');
  await tap(page, 'Add');
  await pay(page, 'Navdhara Bank');
  // The spaces around the ID must be gone in the request, or an exact search for it would miss it.
  await page.getByPlaceholder('Enter Transaction ID or UTR here').fill(' UTR5501 ');
  await tap(page, 'Save');
  await expect(page.getByRole('heading', { name: 'View Expenses' })).toBeVisible();
  const [{ body }] = await practice.requests(SYNC);
  // Two at 124508.75 make 249017.50. The rate includes GST, so nothing is added; rounding up gives
  // 249018, and the 0.50 is sent as the round-off. `toMatchObject` leaves the other fields of the
  // request unchecked.
  expect(body).toMatchObject({ expense_amount: 249018, expense_round_off: 0.5, invoice_no: 'KE/88', transaction_utr: 'UTR5501' });

  await page.getByRole('button', { name: 'Back' }).last().click();
  await tap(page, 'Cash and Bank Accounts');
  await page
    .getByRole('button', { name: /Navdhara Bank/ })
    .last()
    .click();
  await tap(page, 'View Account Statement');
  // Goes the opposite way: from the account's statement the transaction is found by its ID and
  // leads back to the expense.
  await page.getByPlaceholder('Search Txn with UTR or Amt').fill('UTR5501');
  await tap(page, /Krishnai Electricals/);
  await expect(page.getByRole('heading', { name: 'View Expense' })).toBeVisible();
  await expect(page.getByText('UTR5501', { exact: true }).last()).toBeVisible();
});

test('a lost answer books nothing twice, and what was changed since follows', async ({ page, practice }) => {
  await signIn(page);
  await openLists(page);
  // Just the cash is needed here, because both payments in this test are made from the till.
  const { cash } = await inBooks(practice);
  await begin(page, { category: 'Transport', party: 'Malhar Tempo Service' });
  await addItem(page, 'Parcel', '2', '45');
  await pay(page, 'Cash');
  // Placed after pay and before the Save that sends. The back end books the 90, while the app
  // learns nothing of it and reports a missing connection.
  await loseAnswer(page, SYNC);
  await tap(page, 'Save');
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();
  // Leaving now would be risky for the user, as the expense may be booked, so Back asks first and
  // the test stays.
  await tap(page, 'Back');
  await expect(page.getByText(/^This expense may be saved already.* go back\?$/)).toBeVisible();
  await tap(page, 'No, wait here');

  // The whole of it outlasts a restart, also when another expense is looked at before.
  await restartAndUnlock(page);
  await openLists(page);
  await tap(page, /^Ambika Tea Stall/);
  await tap(page, /^Expense\/\d+, ₹/);
  await expect(page.getByText('Payment Mode')).toBeVisible();
  // Two steps back, from the expense to its party and from there to the lists.
  await tap(page, 'Back');
  await tap(page, 'Back');
  await tap(page, 'Add Expense');
  // Whoever takes it for a fresh one would type the next over it.
  await expect(page.getByText(/^This expense may be saved already.* anew\.$/)).toBeVisible();
  // Category, party and the first item are still in the form, so just the new item is added.
  await addItem(page, 'Parcel', '1', '45');
  await pay(page, 'Cash');
  await tap(page, 'Save');
  await expect(page.getByRole('heading', { name: 'View Expenses' })).toBeVisible();
  // The kept item is 2 × 45 = 90 and the new one 45, together 135. Had the lost attempt been
  // booked as a separate expense, the till would be short of 90 + 135 = 225.
  expect((await inBooks(practice)).cash).toBe(cash - 135);
});

test('entered again from another way after a lost answer, an expense is there once, and its first form is gone', async ({
  page,
  practice,
}) => {
  await signIn(page);
  await openLists(page);
  const { bank } = await inBooks(practice);
  await begin(page, { category: 'Transport', party: 'Ambika Tea Stall' });
  await addItem(page, 'Parcel', '2', '45');
  await pay(page, 'Navdhara Bank');
  // Typed in this first form and nowhere else, so that the ID can show later which form was sent.
  await page.getByPlaceholder('Enter Transaction ID or UTR here').fill('UTR78');
  await loseAnswer(page, SYNC);
  await tap(page, 'Save');
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();

  await restartAndUnlock(page);
  await openLists(page);
  await tap(page, /^Ambika Tea Stall/);
  // Begun from the party's own page, the form has its party already, and the test goes straight to
  // the category.
  await tap(page, 'Add Expense');
  await tap(page, /^Expense Category/);
  await page.getByRole('radio', { name: 'Transport' }).click();
  await addItem(page, 'Parcel', '2', '45');
  await pay(page, 'Navdhara Bank');
  await tap(page, 'Save');
  // The app sees that this entry equals the one whose answer was lost and asks about it. With this
  // reply the earlier expense is taken up again.
  await tap(page, 'The same');
  await expect(page.getByRole('heading', { name: 'View Expenses' })).toBeVisible();
  // One payment of 2 × 45 = 90, although the expense was entered and sent twice.
  expect((await inBooks(practice)).bank).toBe(bank - 90);
  // The second form was given no ID. That the last request carries UTR78 shows that the first
  // form's data were sent.
  expect((await practice.requests(SYNC)).at(-1)!.body.transaction_utr).toBe('UTR78');
  await tap(page, 'Add Expense');
  await expect(button(page, /^Expense Category/)).toBeVisible();
  // Screens further down may still hold the text while hidden, so just visible matches count. The
  // wait for the category button before it makes sure the new form is there, as a count of zero
  // would pass on an empty page.
  await expect(page.getByText('Parcel').filter({ visible: true })).toHaveCount(0);
});

test('parties are added by hand and by GSTIN, and corrected', async ({ page, practice }) => {
  await signIn(page);
  await openLists(page);
  await tap(page, 'Add Expense');
  await tap(page, /^Expense Category/);
  await page.getByRole('radio', { name: 'Marketing' }).click();
  // Types a name and takes the offer to add it, which opens the form for a new party.
  const search = async (text: string) => {
    await tap(page, /^Party Name/);
    await page.getByPlaceholder('Search Name, Mobile or GSTIN').fill(text);
    await tap(page, /Click to Add New/);
  };
  await search('zamindar flex works');
  await expect(page.getByRole('button', { name: 'District of Party, Pune' })).toBeVisible();
  // The first Save reaches the back end without its answer coming back. The form is then changed
  // and saved again, and this must complete the same party: the search further down has to find
  // exactly one.
  await loseAnswer(page, 'app/expense/sync_expense_party');
  await tap(page, 'Save');
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();
  await page.getByLabel('Mobile Number').fill('98123 45678');
  await tap(page, 'Save');
  await expect(page.getByText('Party Created Successfully')).toBeVisible();
  const known = await ask(practice, 'node/app/expense/get_expense_parties', { search_text: 'Zamindar', expense_with_gst: false });
  expect(known.data.expense_parties).toHaveLength(1);
  // Entered in small letters, the party's name comes back with capitals.
  await expect(button(page, 'Party Name, Zamindar Flex Works')).toBeVisible();

  await search('Suvarna');
  await tap(page, /^Party is/);
  await page.getByRole('radio', { name: /^Bill has GST number/ }).click();
  await tap(page, 'Update');
  // No register knows it, and it is not kept.
  const gstin = page.getByPlaceholder('Search GSTIN Here');
  // A refused number is cleared from the field. The accepted one that follows has the same 24 and
  // AABCD1234E in it, but is put together by gstinOf.
  await gstin.fill('24AABCD1234E1Z0');
  await expect(page.getByText('This GSTIN is not valid. Please check it')).toBeVisible();
  await expect(gstin).toHaveValue('');
  await gstin.fill(gstinOf('24', 'AABCD1234E'));
  const name = page.getByPlaceholder('Name of Party');
  // With a GSTIN the name comes from the register and cannot be typed over. It is read after the
  // field is locked, and the later steps look for it and not for 'Suvarna'.
  await expect(name).not.toBeEditable();
  const registered = await name.inputValue();
  await tap(page, 'Save');
  await expect(button(page, `Party Name, ${registered}`)).toBeVisible();

  await addItem(page, 'Banner', '1', '500');
  await pay(page, 'Cash');
  await tap(page, 'Save');
  // The expense just saved puts the new party into the list, from which its details can be opened.
  await tap(page, new RegExp(`^${registered}`));
  await tap(page, 'Edit Details');
  await page.getByLabel('Mobile Number').fill('9812345679');
  await tap(page, 'Update');
  await expect(page.getByText('Party Updated Successfully')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Business Expenses' })).toBeVisible();
  // A new expense from here is already this party's.
  await tap(page, 'Add Expense');
  await expect(button(page, `Party Name, ${registered}`)).toBeVisible();
});

test('without a number nothing is entered until it has come; who may not view expenses can still add one', async ({
  page,
  practice,
}) => {
  await signIn(page, sampleUsers.employee);
  // Planned before the restart, because the form asks for its number as soon as it opens. The
  // restart goes straight to that form.
  await practice.planReply({ path: 'business/get_prefix_sequence', statuscode: 500, message: 'Numbers are resting' });
  await restartAndUnlock(page, '/expense/add');
  await expect(page.getByText('Numbers are resting')).toBeVisible();
  // The second request meets no planned failure, and the form becomes usable without another
  // restart.
  await tap(page, 'Try Again');
  await tap(page, /^Expense Category/);
  await page.getByRole('radio', { name: 'Rent' }).click();
  await tap(page, /^Party Name/);
  await tap(page, /^Bhagirathi Properties/);
  await addItem(page, 'Godown', '1', '700');
  await pay(page, 'Cash');
  await tap(page, 'Save');
  await expect(page.getByText('New Expense Created')).toBeVisible();
  // A locator is looked up anew at each use, so this one can be expected hidden after saving and
  // visible again later.
  const form = page.getByRole('heading', { name: 'Add New Expense' });
  await expect(form).toBeHidden();
  await page.getByRole('tab', { name: 'More' }).click();
  // For this user the entry leads directly to the form for a new expense and not to the lists, and
  // Back must return to the menu, not to a page he may not view.
  await tap(page, /^Business Expenses/);
  await expect(form).toBeVisible();
  await tap(page, 'Back');
  await expect(button(page, /^Business Expenses/)).toBeVisible();
});
