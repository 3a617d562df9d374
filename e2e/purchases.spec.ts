/*
 * Takes purchase bills from entry to saving, changing and deleting, and loses requests and answers
 * on the way. The helpers fill in a bill through the screens, and the requests that the practice
 * server recorded then show how often it was sent, under which key and with what content. Saving
 * usually takes two presses, the bill's own and the one of the payment that follows. Amounts build
 * on each other within a test, so a changed quantity, rate or payment changes the later
 * expectations too.
 */
import type { Page } from '@playwright/test';

import { ask, button, expect, expiryYear, loseAnswer, loseRequest, restartAndUnlock, signIn, test } from './fixtures';

/** A product of the sample business with one batch. */
const product = 'Bravanox 40iu/ml Injection';
/** Owes for three returns: 300, 200 and 500. */
const supplier = 'Anjanvel Medico Agencies';

/** From the Purchase tab. */
async function beginPurchase(page: Page, distributor = supplier) {
  await page.getByRole('tab', { name: 'Purchase', exact: true }).click();
  await button(page, 'Add Purchase').click();
  await page.getByText('Add Bill Manually').click();
  await page.getByPlaceholder('Search by Name or Gstin').fill(distributor);
  await page
    .getByRole('button', { name: new RegExp(distributor) })
    .last()
    .click();
  await expect(button(page, 'Search to Add')).toBeVisible();
}

/**
 * Expects the batch form of a chosen product to be open, whether a search or a barcode led there.
 */
async function fillBatch(page: Page, number: string, packs: string, rate: string) {
  await button(page, 'Batch No').click();
  await page.getByPlaceholder('Search Stock Batches').fill(number);
  await button(page, `Create Batch '${number}'`).click();
  // Typed key by key into the month, so that the focus can move on to the year after two digits.
  // Filling the field at once would put all four into the month.
  await page.getByLabel('Batch Expiry Date, month').pressSequentially(`05${expiryYear % 100}`);
  await page.getByLabel('Billed Qty in Packs').fill(packs);
  await page.getByLabel(/^Purchase Rate/).fill(rate);
  await button(page, 'Add').last().click();
}

async function addPacks(page: Page, number: string, packs: string, rate: string) {
  await button(page, 'Search to Add').click();
  await page.getByPlaceholder('Ex. Dolo Tab 650mg').fill(product);
  await page
    .getByRole('button', { name: new RegExp(product) })
    .first()
    .click();
  await fillBatch(page, number, packs, rate);
  // Waits for the line to stand in the bill, so that a caller can save or add more right away.
  await expect(page.getByText(number, { exact: true }).last()).toBeVisible();
}

/**
 * More than one Save can be on the page at a time. The last is the bill's own, or the payment's
 * once that is open.
 */
const saveLast = (page: Page) => button(page, 'Save').last();
/** Of the payment, which comes a moment after the press of the bill's own. */
const savePaid = (page: Page) => page.getByRole('dialog').getByRole('button', { name: 'Save', exact: true });

/** From the Purchase tab. */
async function openBill(page: Page, number: string, distributor = supplier) {
  await page.getByPlaceholder('Search Distributors').fill(distributor);
  await page
    .getByRole('button', { name: new RegExp(`^${distributor}`) })
    .first()
    .click();
  // The number is matched from its beginning only, so AB/1 would also find AB/10. The first match
  // is opened.
  await page
    .getByRole('button', { name: new RegExp(`^${number}`) })
    .first()
    .click();
  await expect(page.getByText('View Purchase', { exact: true })).toBeVisible();
}

test('a bill with discount, returns and charge is saved once, found, changed and deleted', async ({ page, practice }) => {
  await signIn(page);
  await beginPurchase(page);
  await page.getByLabel('Invoice Number').fill('AB/1');
  await addPacks(page, 'ZQ1', '10', '100');
  await button(page, /^1 +Product/).click();
  await button(page, /^Bill Discount/).click();
  await page.getByLabel('In Percent').fill('5');
  await button(page, /^Purchase Return/).click();
  // More than any one of the open returns of 300, 200 and 500 could cover, so the amount has to be
  // drawn from several of them.
  await page.getByLabel('Amount to Adjust').fill('450');
  await button(page, 'Add').click();
  await button(page, /^Custom Charge/).click();
  await page.getByRole('button', { name: /^Type of Charge/ }).click();
  await page.getByRole('button', { name: 'Freight' }).first().click();
  // The misplaced comma is dropped, which leaves 10.25. The 1,000 less 5 % is 950, with GST
  // 997.50, less the return 547.50, and with the charge 557.75, which is shown rounded.
  await page.getByLabel('Enter Amount').fill('1,0.25');
  await button(page, 'Add').last().click();
  // 950 with 5 % GST, less 450, with 10.25 on top.
  await expect(page.getByText('₹558', { exact: true })).toBeVisible();

  await saveLast(page).click();
  await page.getByRole('radio', { name: 'Paid/Cash' }).click();
  // Of 558 this leaves 500 to be paid, the amount looked for when the bill is opened again.
  await page.getByLabel('Amount Paid').fill('58');
  await button(page, 'Select Payment Mode').click();
  await page.getByRole('dialog').getByText('Cash', { exact: true }).click();
  // With the answer held for a second, the second press falls while the first request is still
  // under way. One request must come of both.
  await practice.planReply({ path: 'purchase/add_purchase', delay_ms: 1000 });
  await saveLast(page).dblclick();
  await expect(page.getByText('Purchase Synced Successfully')).toBeVisible();
  await expect(page.getByText('View Purchases', { exact: true })).toBeVisible();
  expect(await practice.requests('purchase/add_purchase')).toHaveLength(1);

  await openBill(page, 'AB/1');
  await expect(page.getByText('₹500.00').last()).toBeVisible();
  await button(page, 'Edit Purchase').click();
  await expect(button(page, /^Purchase Return ₹450/)).toBeVisible();
  await page.getByRole('button', { name: /^Batch Options/ }).click();
  await button(page, 'Edit Batch').click();
  // Twelve packs make 1,200, less 5 % 1,140, with GST 1,197. Less 450 and with 10.25 on top that
  // is 757.25, shown as ₹757.00.
  await page.getByLabel('Billed Qty in Packs').fill('12');
  await button(page, 'Update').click();
  await expect(page.getByText('12 packs').filter({ visible: true }).first()).toBeVisible();
  await saveLast(page).click();
  await expect(page.getByText('₹757.00').first()).toBeVisible();
  // A part paid bill stays so.
  await saveLast(page).click();
  await expect(page.getByText('View Purchases', { exact: true })).toBeVisible();
  // By what was read of a batch the back end knows what was corrected here.
  const [{ body }] = await practice.requests('purchase/edit_purchase');
  expect(body.products_purchased[0].as_read).toHaveProperty('batch_primary_pack');

  await openBill(page, 'AB/1');
  // The 58 paid at first still count: 757 less 58 is 699.
  await expect(page.getByText('₹699.00').last()).toBeVisible();
  await button(page, 'Delete Invoice').click();
  await button(page, 'Yes, Delete').dblclick();
  await expect(page.getByText('View Purchases', { exact: true })).toBeVisible();
  expect(await practice.requests('purchase/delete_purchase')).toHaveLength(1);
});

test('doubts about a bill are answered for one try alone, and a lost answer books nothing twice', async ({ page, practice }) => {
  await signIn(page);
  // Both bills bear the same invoice number. The first is saved in spite of a lost answer, and the
  // second is left open, so that its number is a duplicate for the steps after the loop.
  for (const packs of ['3', '4']) {
    await beginPurchase(page);
    await page.getByLabel('Invoice Number').fill('D/7');
    await addPacks(page, 'ZQ2', packs, '100');
    if (packs === '3') {
      await saveLast(page).click();
      // Put in place after the first press, which only opens the payment, and before the one that
      // sends the bill.
      await loseAnswer(page, 'purchase/add_purchase');
      await savePaid(page).click();
      await expect(page.getByText(/No Internet Connection/)).toBeVisible();
      // The application comes back at the open bill, and its 3 packs must still be there to be
      // sent again.
      await restartAndUnlock(page, '/purchase/add');
      await expect(page.getByText('3 packs').filter({ visible: true }).first()).toBeVisible();
      await saveLast(page).click();
      await savePaid(page).click();
      await expect(page.getByText('View Purchases', { exact: true })).toBeVisible();
    }
  }
  const adds = await practice.requests('purchase/add_purchase');
  // The try before the restart and the one after it share a key, by which both can be known as one
  // bill. A fresh key after the restart would make the set hold two.
  expect(new Set(adds.map((request) => request.idempotency_key)).size).toBe(1);

  await expect(page.getByText('Duplicate Invoice No.')).toBeVisible();
  // Clears the requests of the first bill, so that those of the second are counted from zero
  // below.
  await practice.forgetRequests();
  // The first round turns the warnings down, so the second has to meet them again. Only then is
  // the answer lost, after the warnings have come; set up earlier, it would swallow the warnings
  // themselves.
  for (const answer of ['Let me check', 'Continue']) {
    await saveLast(page).click();
    await savePaid(page).click();
    await expect(page.getByText('Purchase Warnings')).toBeVisible();
    if (answer === 'Continue') await loseAnswer(page, 'purchase/add_purchase');
    await button(page, answer).click();
  }
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();
  await saveLast(page).click();
  await savePaid(page).click();
  await expect(page.getByText('View Purchases', { exact: true })).toBeVisible();
  const sent = await practice.requests('purchase/add_purchase');
  // In order: turned down, asked again, confirmed with its answer lost, and sent once more. That
  // last try repeats the consent and the key of the one before it, so no warning comes up again.
  expect(sent.map(({ body }) => body.overwrite_warning)).toEqual([false, false, true, true]);
  expect(sent[3].idempotency_key).toBe(sent[2].idempotency_key);
});

test('a distributor’s bill that is left comes back from the drafts, grows by a barcode and becomes a challan', async ({
  page,
  practice,
}) => {
  await signIn(page, '9000000102');
  await beginPurchase(page, 'Agencies');
  await page.getByLabel('Invoice Number').fill('CH 9');
  await addPacks(page, 'ZQ3', '5', '80.5');
  // The draft is sent some time after the typing, not at once. Leaving the bill earlier could mean
  // that there is nothing to come back to.
  await expect.poll(() => practice.requests('purchase/sync_purchase_draft'), { timeout: 15_000 }).not.toHaveLength(0);
  // Whether it was booked nobody knows.
  await loseRequest(page, 'purchase/add_purchase');
  await saveLast(page).click();
  await savePaid(page).click();
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();
  await button(page, 'Back').click();
  await button(page, 'Yes, go back').click();

  await page.getByRole('button', { name: /Unsaved Drafts/ }).click();
  await page
    .getByRole('button', { name: /Agencies/ })
    .last()
    .click();
  await page.getByRole('button', { name: /^Edit Purchase Draft/ }).click();
  await expect(page.getByLabel('Invoice Number')).toHaveValue('CH 9');
  await button(page, 'Scan to Add').click();
  await button(page, 'Tap to Scan').click();
  const [{ body: draft }] = await practice.requests('purchase/sync_purchase_draft');
  // Taken from the draft that the application itself sent, so the code belongs to the product
  // already in the bill.
  const barcode = String(draft.purchase_detail.products_purchased[0].barcode);
  await page.getByLabel('Enter Barcode').pressSequentially(barcode, { delay: 30 });
  await fillBatch(page, 'ZQ4', '2', '81');
  // The 5 packs of ZQ3 and the 2 of ZQ4 together: the barcode added a second batch and left the
  // first alone.
  await expect(page.getByText('7 packs').filter({ visible: true }).first()).toBeVisible();

  await page.getByRole('radio', { name: 'Delivery Challan' }).click();
  // A challan is saved with this one press. No payment is asked for, which is why the request
  // below must not carry any.
  await saveLast(page).click();
  await expect(page.getByText('View Purchases', { exact: true })).toBeVisible();
  // What was sent first tells its fate, and the rest follows as a change.
  expect(await practice.requests('purchase/add_purchase')).toHaveLength(1);
  const [{ body }] = await practice.requests('purchase/edit_purchase');
  expect(body).toMatchObject({ purchase_is_challan: true, purchase_due_date: null });
  expect(body).not.toHaveProperty('payments');
  // The draft goes once its bill is booked, or it would be offered again. The request may follow a
  // little later, hence the polling.
  await expect.poll(() => practice.requests('purchase/delete_purchase_draft')).toHaveLength(1);
});

test('a long bill comes back from its draft with its payment, and ends with its last line', async ({ page, practice }) => {
  await signIn(page);
  await beginPurchase(page);
  await page.getByLabel('Invoice Number').fill('L/1');
  await addPacks(page, 'ZQ5', '10', '100');
  await saveLast(page).click();
  await page.getByRole('radio', { name: 'Paid/Cash' }).click();
  await page.getByLabel('Amount Paid').fill('58');
  await button(page, 'Select Payment Mode').click();
  await page.getByRole('dialog').getByText('Cash', { exact: true }).click();
  await practice.planReply({ path: 'purchase/add_purchase', statuscode: 500, message: 'Not today' });
  await saveLast(page).click();
  await expect(page.getByText('Not today')).toBeVisible();
  // A bill can send its draft several times as it changes, and the last one recorded is the
  // current state.
  const newest = async () => (await practice.requests('purchase/sync_purchase_draft')).at(-1)!.body;
  // The refused saving must not cost the payment: it has to reach the draft before the bill is
  // left.
  await expect.poll(async () => (await newest()).purchase_detail.initial_payment.payment_amount).toBe(58);
  await button(page, 'Back').click();
  await button(page, 'Yes, go back').click();

  const { purchase_detail: kept, business_user_id, purchase_draft_id } = await newest();
  // Ninety copies of the one line, told apart by their batch numbers: index 0 gives L1 and index
  // 89 gives L90.
  const products_purchased = Array.from({ length: 90 }, (_, at) => ({ ...kept.products_purchased[0], batch_no: `L${at + 1}` }));
  const grown = { ...kept, products_purchased };
  // Sent past the screens under the same draft id, so that the draft opened next is the grown one.
  await ask(practice, 'node/purchase/sync_purchase_draft', { business_user_id, purchase_draft_id, purchase_detail: grown });
  await page.getByRole('button', { name: /Unsaved Drafts/ }).click();
  await page
    .getByRole('button', { name: new RegExp(supplier) })
    .last()
    .click();
  await page.getByRole('button', { name: /^Edit Purchase Draft/ }).click();
  await expect(page.getByText('L1', { exact: true })).toBeVisible();

  // The wheel turns whatever lies under the pointer, so it has to be over the list first.
  await page.mouse.move(200, 500);
  // Keeps the very text that ended the polling. Reading the page again afterwards would give late
  // lines time to appear.
  let shown = '';
  await expect
    .poll(
      async () => {
        // Scrolls on and reads at once, every 20 ms, until what stands below the lines comes into
        // the text.
        await page.mouse.wheel(0, 20_000);
        shown = await page.locator('body').innerText();
        return shown;
      },
      { intervals: [20] },
    )
    .toContain('Bill Discount');
  // In the same look: lines that come a moment later had not been there for the user.
  expect(shown).toMatch(/\bL90\b/);
  await saveLast(page).click();
  // The payment typed before the refusal comes back with the draft, although the bill has grown to
  // ninety lines since.
  await expect(page.getByLabel('Amount Paid')).toHaveValue('58');
});
