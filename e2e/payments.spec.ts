/*
 * Guards the rule that money is recorded once, whatever happens to the answer. A test usually lets
 * a payment arrive, loses or holds its answer, repeats it by another route such as a retry, a
 * restart, a second tab or the card terminal, and then reads the balance due. The sums are tied to
 * the sample customer, who starts each test owing ₹1,750, so a changed amount must be followed
 * through to the later totals. The requests recorded by practice show what the page cannot, such
 * as the idempotency key or a reference carried along.
 */
import type { Page } from '@playwright/test';

import {
  ask,
  button,
  expect,
  expectSeen,
  holdAnswer,
  loseAnswer,
  mpin,
  openSecondTab,
  restart,
  restartAndUnlock,
  signIn,
  test,
} from './fixtures';

/** A customer of the sample pharmacy with three open invoices of ₹1,750 together. */
const debtor = 'Pushpa Upadhye';

/**
 * The expression is not anchored, so it still finds the customer after a test has put another word
 * behind the name. Seeing the due also waits until the profile has loaded; pass the new sum once
 * something has been paid.
 */
async function openDebtor(page: Page, due = '₹1,750.00') {
  await page.getByRole('tab', { name: 'Sales' }).click();
  await page.getByRole('button', { name: new RegExp(debtor) }).click();
  await expectSeen(page, due);
}

test.beforeEach(({ page }) => signIn(page));

test('a payment whose answer was lost is recorded once, and deleting it gives the due back', async ({ page, practice }) => {
  await openDebtor(page);
  await button(page, 'Add Payment').click();
  await page.getByRole('button', { name: /Navdhara Bank/ }).click();
  // ₹1,800 is ₹50 above the due and must be refused; it also shows that a comma in the amount is
  // understood.
  await page.getByLabel('Payment Amount').fill('1,800');
  await expect(page.getByText('Cannot Settle More than Due Amount')).toBeVisible();
  await page.getByLabel('Payment Amount').fill('800');
  await expect(page.getByText('3 Invoices Selected')).toBeVisible();
  await button(page, 'Go to Step 3: Add Txn Detail').click();
  await page.getByLabel('Transaction UTR or Reference No').fill('518972046613');

  await loseAnswer(page, 'app/payments/add_payment');
  await button(page, 'Save Payment').click();
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();
  // A lost answer must leave the form filled, since the retry sends what stands there.
  await expect(page.getByLabel('Transaction UTR or Reference No')).toHaveValue('518972046613');
  await button(page, 'Save Payment').dblclick();
  await expect(page.getByText('View Payment Receipt')).toBeVisible();
  await expect(page.getByText('₹800.00').first()).toBeVisible();
  // Several requests are allowed, several keys are not: it is by the one key that the repeats are
  // known as one payment.
  expect(new Set((await practice.requests('app/payments/add_payment')).map((request) => request.idempotency_key)).size).toBe(1);

  // The browser's back key leads to the profile as the arrow does, not to the filled form.
  await page.evaluate(() => history.back());
  // 1,750 - 800 = 950. Had the repeat been counted, 150 would be left.
  await expectSeen(page, '₹950.00');
  await page.getByRole('tab', { name: /^Payments/ }).click();
  await page.getByRole('button', { name: /₹800.00/ }).click();
  await expectSeen(page, 'Navdhara Bank - 8761');
  await button(page, 'Delete').click();
  await button(page, 'Yes, Delete').click();
  await expectSeen(page, '₹1,750.00');
});

test('a payment whose answer was lost is replaced when its amount is changed, and keeps what else was typed', async ({
  page,
  practice,
}) => {
  await openDebtor(page);
  await button(page, 'Add Payment').click();
  await page.getByRole('button', { name: /Navdhara Bank/ }).click();
  await page.getByLabel('Payment Amount').fill('800');
  await button(page, 'Go to Step 3: Add Txn Detail').click();
  await page.getByLabel('Transaction UTR or Reference No').fill('518972046613');
  await loseAnswer(page, 'app/payments/add_payment');
  await button(page, 'Save Payment').click();
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();
  await button(page, 'Back').last().click();
  // Going back to change a payment that may be saved already needs a clear yes from the user.
  await expect(page.getByText(/^This payment may be saved already/)).toBeVisible();
  await button(page, 'Yes, go back').click();
  await page.getByLabel('Payment Amount').fill('300');
  await button(page, 'Go to Step 3: Add Txn Detail').click();
  await button(page, 'Save Payment').click();
  await expect(page.getByText('View Payment Receipt')).toBeVisible();
  await button(page, 'Back').last().click();
  // 1,750 - 300 = 1,450: the 300 took the place of the 800. Added on top of it, it would have left
  // 650.
  await expectSeen(page, '₹1,450.00');
  // The change went out as an edit of the first payment, with the reference that was typed before
  // the amount was changed and not typed again.
  const { payment } = (await practice.requests('app/payments/edit_payment')).at(-1)!.body;
  expect(payment).toMatchObject({ payment_amount: 300, transaction_utr: '518972046613' });
});

/** The last step of a payment. */
async function type(page: Page, mode: RegExp, amount: string, due?: string) {
  // Leaves the page on the step with the transaction details, nothing saved yet. due is what the
  // profile must show first, ₹1,750 if it is left out.
  await openDebtor(page, due);
  await button(page, 'Add Payment').click();
  await page.getByRole('button', { name: mode }).click();
  await page.getByLabel('Payment Amount').pressSequentially(amount);
  await button(page, 'Go to Step 3: Add Txn Detail').click();
}

test('a payment whose answer was lost stays as it was corrected when it is typed again', async ({ page, practice }) => {
  await type(page, /Navdhara Bank/, '800');
  await loseAnswer(page, 'app/payments/add_payment');
  await button(page, 'Save Payment').click();
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();
  await button(page, 'Back').last().click();
  await expect(page.getByText(/^This payment may be saved already/)).toBeVisible();
  await button(page, 'Yes, go back').click();
  await page.getByLabel('Payment Amount').fill('300');
  await button(page, 'Go to Step 3: Add Txn Detail').click();
  await page.getByLabel('Transaction UTR or Reference No').fill('518972046613');
  // Now the answer to the correction is lost too, so the app has heard back about neither the 800
  // nor the 300.
  await loseAnswer(page, 'app/payments/edit_payment');
  await button(page, 'Save Payment').click();
  // The restart must not come before the correction has arrived, or there would be nothing to
  // recognise.
  await expect.poll(() => practice.requests('app/payments/edit_payment')).toHaveLength(1);

  // Whatever lived only in the page's memory is gone after this; the payment has to be recognised
  // from what was kept elsewhere.
  await restartAndUnlock(page);
  // Its first invoice is paid and no longer offered: another one is ticked by itself.
  await type(page, /Navdhara Bank/, '300', '₹1,450.00');
  await button(page, 'Save Payment').click();
  // The app asks whether this is the payment sent before; with this answer no new one is made, and
  // the due stays at ₹1,450.
  await button(page, 'The same').click();
  await expect(page.getByText('View Payment Receipt')).toBeVisible();
  await button(page, 'Back').last().click();
  await expectSeen(page, '₹1,450.00');
  await page.getByRole('tab', { name: /^Payments/ }).click();
  await page.getByRole('button', { name: /₹300.00/ }).click();
  await expectSeen(page, 'Invoice/78');
  const { payment } = (await practice.requests('app/payments/edit_payment')).at(-1)!.body;
  // No reference was typed the second time, so it must come from the correction made before the
  // restart.
  expect(payment.transaction_utr).toBe('518972046613');
});

test('a credit note whose number was corrected after a lost answer is there once, and nobody else gets that number', async ({
  page,
  practice,
}) => {
  await openDebtor(page);
  await button(page, 'Add Payment').click();
  await page.getByRole('button', { name: /Credit Note/ }).click();
  await page.getByText('Add Credit Note').click();
  await button(page, /^Return Date/).click();
  // Two Save buttons mean that the calendar is open over the form. Without this wait, last() could
  // press the form's own Save.
  await expect(button(page, 'Save')).toHaveCount(2);
  await button(page, 'Save').last().click();
  await page.getByLabel('Credit Note No').fill('CN/901');
  await page.getByLabel('Return amount').fill('50');
  await loseAnswer(page, 'app/payments/returns/sync_credit_note');
  await button(page, 'Save').last().click();
  await expectSeen(page, /No Internet Connection/);
  // The first number may be saved already, so this has to correct that note and not add another.
  await page.getByLabel('Credit Note No').fill('CN/902');
  await button(page, 'Save').last().click();
  // One checkbox stands for one note; CN/901 left beside CN/902 would make two.
  await expect(page.getByRole('checkbox')).toHaveCount(1);
  await expectSeen(page, /CN\/902/);
  const note = { customer_id: 60, credit_note_no: 'CN/902', sale_return_date: '2026-01-01', sale_return_invoice_amount: 5 };
  // Asks the back end directly, for another customer, to show that the corrected number is taken
  // for everybody.
  const reply = await ask(practice, 'node/app/payments/returns/sync_credit_note', { ...note, update_credit_note_mode: 'add' });
  expect(reply.message).toBe('There is a Credit Note CN/902 already');
});

test('a payment that was on its way when another tab was opened is known there', async ({ page, practice }) => {
  await type(page, /Navdhara Bank/, '800');
  // The payment goes through, but its answer is kept back until the returned function is called.
  const answer = await holdAnswer(page, 'app/payments/add_payment');
  await button(page, 'Save Payment').click();
  // Makes sure the payment has arrived before the second tab opens; the order is the point of the
  // test.
  await expect.poll(() => practice.requests('app/payments/add_payment')).toHaveLength(1);
  const second = await openSecondTab(page);
  // Released only now, so the second tab was opened while the first did not yet know the outcome.
  await answer();
  await type(second, /Navdhara Bank/, '800', '₹950.00');
  await button(second, 'Save Payment').click();
  await button(second, 'The same').click();
  await expect(second.getByText('View Payment Receipt')).toBeVisible();
  await button(second, 'Back').last().click();
  // Still 950 after the second save; a new payment of 800 would have left 150.
  await expectSeen(second, '₹950.00');
});

test('a payment of nearly all that is due whose answer was lost is known again, though less is due by now and the customer has another name', async ({
  page,
  practice,
}) => {
  await type(page, /Navdhara Bank/, '1700');
  await loseAnswer(page, 'app/payments/add_payment');
  await button(page, 'Save Payment').click();
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();
  // Same customer, new name: recognition that went by the name would fail from here on.
  await ask(practice, 'node/app/customers/sync_customer', { customer_id: 59, customer_name: `${debtor} Rao` });
  await restartAndUnlock(page);
  // In the first round the answer is lost once more, in the second it arrives. The payment must be
  // recognised both times, so being asked once may not wipe out what is remembered.
  for (const isLost of [true, false]) {
    // 1,700 is far more than the ₹50 now due, yet the step must be reachable, or the question
    // about the earlier payment could never be put.
    await type(page, /Navdhara Bank/, '1700', '₹50.00');
    if (isLost) await loseAnswer(page, 'app/payments/add_payment');
    await button(page, 'Save Payment').click();
    await expectSeen(page, /"₹1,700.00 from Pushpa Upadhye.*" was sent/);
    await button(page, 'The same').click();
    await expect(page.getByText(isLost ? /No Internet Connection/ : 'View Payment Receipt')).toBeVisible();
    if (isLost) {
      await restart(page);
      await page.getByLabel('Password').fill(mpin);
    }
  }
  await button(page, 'Back').last().click();
  await expectSeen(page, '₹50.00');
});

test('a payment whose first invoice was settled meanwhile is refused once, and pays the next ones', async ({
  page,
  practice,
}) => {
  await openDebtor(page);
  await button(page, 'Add Payment').click();
  await page.getByRole('button', { name: /Navdhara Bank/ }).click();
  await page.getByLabel('Payment Amount').fill('800');
  await button(page, 'Go to Step 3: Add Txn Detail').click();
  await page.getByLabel('Transaction UTR or Reference No').fill('518972046613');
  // Taken from the page's own request, so the test need not know the customer's id.
  const { customer_id } = (await practice.requests('app/payments/get_due_invoices')).at(-1)!.body;
  // Pays the first open invoice in full straight at the back end, while the page goes on showing
  // it as due.
  const settleNext = async () => {
    const [first] = (await ask(practice, 'node/app/payments/get_due_invoices', { customer_id })).data.payment_transactions;
    const payment = { payment_amount: first.balance_due, business_payment_account_id: 1, payment_date: '2026-12-01' };
    const settled = { ...first, amount_settled: first.balance_due };
    await ask(practice, 'node/app/payments/add_payment', { customer_id, payment, payment_transactions: [settled] });
  };
  await settleNext();
  await button(page, 'Save Payment').click();
  await expectSeen(page, /^Invoice\/\d+ is settled already$/);
  await button(page, 'Back').last().click();
  // One of three invoices is settled, so two remain for the same 800.
  await expectSeen(page, '2 Invoices Selected');
  await button(page, 'Go to Step 3: Add Txn Detail').click();
  await settleNext();
  await button(page, 'Save Payment').click();
  await expectSeen(page, /is settled already/);
  // After this refusal there is no need to go back: the next press already leaves the settled
  // invoice out.
  await button(page, 'Save Payment').click();
  await expect(page.getByText('View Payment Receipt')).toBeVisible();
  const { payment, payment_transactions } = (await practice.requests('app/payments/add_payment')).at(-1)!.body;
  expect(payment).toMatchObject({ payment_amount: 800, transaction_utr: '518972046613' });
  // Three invoices less the two settled meanwhile leave one, and it takes the whole 800, with the
  // reference still in place.
  expect(payment_transactions).toHaveLength(1);
});

test('a payment whose answer was lost is not collected by card terminal on top', async ({ page, practice }) => {
  await type(page, /Navdhara Bank/, '88');
  await loseAnswer(page, 'app/payments/add_payment');
  await button(page, 'Save Payment').click();
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();

  await restartAndUnlock(page);
  // 1,750 - 88 = 1,662 shows that the first payment was saved. The same amount is now to go
  // through the terminal.
  await type(page, /Counter Terminal/, '88', '₹1,662.00');
  // Asked on entering the last step, without a press on Save: a terminal begins to collect there,
  // and by then it would be too late to ask.
  await button(page, 'The same').click();
  await expect(page.getByText('View Payment Receipt')).toBeVisible();
  await expect(page.getByText(/ is saved as it was sent at /)).toBeVisible();
  await button(page, 'Back').last().click();
  await expectSeen(page, '₹1,662.00');
  const sent = await practice.requests('app/payments/add_payment');
  // Whatever was sent again carried the first key, so nothing was collected on top.
  expect(new Set(sent.map((request) => request.idempotency_key)).size).toBe(1);
});

test('a card terminal collects a payment once, also when its window was closed in between', async ({ page, practice }) => {
  await openDebtor(page);
  await button(page, 'Add Payment').click();
  await page.getByRole('button', { name: /Counter Terminal/ }).click();
  await page.getByRole('checkbox', { name: /Invoice\/78/ }).click();
  // Ticking the invoice sets the amount to what it is worth, 88, without any typing.
  await expect(page.getByLabel('Payment Amount')).toHaveValue('88');
  await button(page, 'Go to Step 3: Add Txn Detail').click();
  await expect(page.getByText('Scan to pay')).toBeVisible();
  // Closes the window while the terminal is still waiting for the customer; opening the step again
  // must pick up that request.
  await page.evaluate(() => history.back());
  await button(page, 'Go to Step 3: Add Txn Detail').click();
  await expect(page.getByText('Payment Successful')).toBeVisible();
  // Given more time than usual, as the receipt follows the success message by itself.
  await expect(page.getByText('View Payment Receipt')).toBeVisible({ timeout: 10_000 });
  expect(await practice.requests('app/payments/add_payment')).toHaveLength(1);
  await button(page, 'Back').click();
  await expectSeen(page, '₹1,662.00');
});

test('a sale is paid in part into an account added on the way, and a refused save loses nothing', async ({ page, practice }) => {
  await openDebtor(page);
  await button(page, 'Add New Sale').click();
  // Adds the same item with the given number of packs and ends with Save, which leads to the
  // payment drawer.
  const billPacks = async (packs: string) => {
    await button(page, 'Search to Add').click();
    await page.getByPlaceholder('Ex. Dolo Tab 650mg').fill('Bravanox');
    await page.getByRole('button', { name: /Bravanox 40iu/ }).click();
    await page.getByLabel('Sale Qty in Packs').fill(packs);
    await button(page, 'Add').click();
    await button(page, 'Save').click();
  };
  await billPacks('1');
  // What is typed as all of it is all of it with a pack more, too.
  const all = await page.getByLabel('Amount Paid').inputValue();
  await page.getByLabel('Amount Paid').fill('');
  // Clearing and typing the same sum makes it the user's own entry, no longer a suggestion. As it
  // equals the whole bill, it must grow with the bill.
  await page.getByLabel('Amount Paid').fill(all);
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
  await billPacks('2');
  await expect(page.getByLabel('Amount Paid')).not.toHaveValue(all);

  await page.getByLabel('Amount Paid').fill('');
  // Typed key by key so that the third decimal is refused as it comes: 0.755 stays 0.75 and is not
  // rounded up to 0.76.
  await page.getByLabel('Amount Paid').pressSequentially('0.755');
  await expect(page.getByLabel('Amount Paid')).toHaveValue('0.75');
  await page.getByLabel('Amount Paid').fill('100.50');
  await button(page, 'Select Payment Mode').click();
  await page.getByRole('button', { name: 'Add New Account' }).click();
  await page.getByRole('button', { name: /Bank Account/ }).click();
  await page.getByLabel('Bank IFSC Code').fill('SGMT0411004');
  await page.getByLabel('Bank Account Number').fill('00077001234');
  await page.getByLabel('Account Holder name').fill('Sahyadri Corner Medicals');
  await button(page, 'Add Account').click();

  await page.getByRole('button', { name: /00077001234/ }).click();
  await page.getByLabel('Txn UTR or Reference No').fill('UTR9');
  await practice.planReply({ path: 'sale/add_sale', statuscode: 500, message: 'Not now' });
  // The bill under the drawer has a Save of its own, so this one is looked for inside the dialog.
  const saveInDrawer = () => page.getByRole('dialog').getByRole('button', { name: 'Save', exact: true }).click();
  await saveInDrawer();
  await expect(page.getByText('Not now')).toBeVisible();
  await button(page, 'Save').click();
  // The sum comes back as the number 100.5, without the closing zero that was typed.
  await expect(page.getByLabel('Amount Paid')).toHaveValue('100.5');
  await button(page, 'Select Payment Mode').click();
  await page.getByRole('button', { name: /00077001234/ }).click();
  // The reference has outlived both the refusal and a second choice of the account.
  await expect(page.getByLabel('Txn UTR or Reference No')).toHaveValue('UTR9');
  await saveInDrawer();
  await expect(button(page, 'New Sale')).toBeVisible();
  const [payment] = (await practice.requests('sale/add_sale')).at(-1)!.body.payments;
  // The last request is the one that succeeded; its payment has the part paid and the reference,
  // as entered before the refusal.
  expect(payment).toMatchObject({ payment_amount: 100.5, transaction_utr: 'UTR9' });
});

test('a request of the desktop is announced, and declined; why one cannot be is read after it has gone', async ({
  page,
  practice,
}) => {
  // Opens the app on the address of the request itself, so the question must appear right after
  // unlocking.
  await restartAndUnlock(page, '/payments/pos/1');
  await expect(page.getByText('New Payment Request!')).toBeVisible();
  await button(page, 'Decline').click();
  await expect(page.getByText('New Payment Request!')).toBeHidden();
  const message = 'Not just now';
  // Planned before the restart, because the app asks for the status as it opens that address.
  await practice.planReply({ path: 'app/payments/pos/get_pos_payment_status', statuscode: 400, message });
  await restart(page, '/payments/pos/1');
  await page.getByLabel('Password').fill(mpin);
  await expect(page.getByText(message, { exact: true })).toBeVisible();
  await expect(page.getByText('New Payment Request!')).toBeHidden();
  // Checked a second time on purpose: the reason must still be readable once the question has
  // closed.
  await expect(page.getByText(message, { exact: true })).toBeVisible();
});
