/*
 * Types sale bills in a browser and disturbs them: requests or answers get lost, the application
 * restarts, a second tab or a colleague steps in, a card terminal is left unpaid. The helpers at
 * the top act as the user does: openNewSale, addPacks, a first Save that leads to the payment,
 * payInCash, and a second Save that sends the bill. A disturbance is set up just before the tap it
 * is meant for. Afterwards the requests that reached `practice` are compared by number, order,
 * body and idempotency_key. The rule behind many of the tests is that a repeated save carries the
 * key of the first try, while later changes follow as sale/edit_sale.
 */
import { readFileSync } from 'node:fs';

import type { Page } from '@playwright/test';

import {
  answerToNext,
  ask,
  button,
  expect,
  expectSeen,
  holdAnswer,
  loseAnswer,
  loseRequest,
  mpin,
  openSecondTab,
  passTime,
  restart,
  restartAndUnlock,
  sampleUsers,
  signIn,
  test,
  unlock,
  type Practice,
} from './fixtures';

/** A product of the sample pharmacy with one batch. */
const product = 'Bravanox 40iu/ml Injection';

/**
 * Needs a screen that shows the tabs. After a bill has been left, the list is in front already and
 * a tap on 'Create New Sale' is enough.
 */
async function openNewSale(page: Page) {
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await button(page, 'Create New Sale').click();
}

/**
 * Also changes a line: a product that is on the bill already gets the new number instead of a
 * second line, so '10' and then '12' ends as one line of 12 packs.
 */
async function addPacks(page: Page, packs: string, name = product) {
  await button(page, 'Search to Add').click();
  await page.getByPlaceholder('Ex. Dolo Tab 650mg').fill(name);
  await page
    .getByRole('button', { name: new RegExp(`${name}.*In Stock`) })
    .first()
    .click();
  await page.getByLabel(/^(Sale|Billed) Qty in Packs/).fill(packs);
  await button(page, 'Add').click();
  // Waits until the packs are on the bill, so that a Save right after this call does not overtake
  // the line.
  await expect(page.getByText(`${packs} packs`).filter({ visible: true }).first()).toBeVisible();
}

async function billCustomer(page: Page, name: string) {
  await page.getByRole('radio', { name: 'Customer' }).click();
  await page.getByPlaceholder('Search Using Name or Mobile No.').fill(name);
  await page
    .getByRole('button', { name: new RegExp(name) })
    .first()
    .click();
}
const billTaraKadam = (page: Page) => billCustomer(page, 'Tara Kadam');

/**
 * Chooses the mode and sends nothing; the Save that follows does. Between the two a test can still
 * plan a reply or cut the line.
 */
async function payInCash(page: Page) {
  await button(page, 'Select Payment Mode').click();
  await page.getByRole('dialog').getByText('Cash', { exact: true }).click();
}

/**
 * Screens can lie on one another with a Save each, and the last one is meant. It is looked up at
 * the moment of use, so the same call serves for the step to the payment and for the sending.
 */
const saveLast = (page: Page) => button(page, 'Save').last();

/** A bill whose draft is written, and whose save loses its request or its answer. */
async function saveInVain(page: Page, practice: Practice, lose: typeof loseAnswer, packs = '2') {
  await openNewSale(page);
  await addPacks(page, packs);
  // Waits for the draft to arrive before saving, since the callers are about what becomes of that
  // draft afterwards. It is not sent at once, hence the longer timeout.
  await expect.poll(() => practice.requests('sale/sync_sale_draft'), { timeout: 15_000 }).not.toHaveLength(0);
  await saveLast(page).click();
  await payInCash(page);
  // The two ways to lose differ in what `practice` knows. With loseAnswer the bill is stored there
  // and its request is counted; with loseRequest nothing has arrived, and the try is missing from
  // practice.requests.
  await lose(page, 'sale/add_sale');
  await saveLast(page).click();
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();
}

/**
 * Expects the list of the Sales tab in front. It takes the first customer that matches and the
 * first bill whose number fits; a delivery challan needs its own pattern, as its number begins
 * with "Challan".
 */
async function openLastSaleOf(page: Page, customer: string, number = /^Invoice\/\d+/) {
  await page.getByPlaceholder('Search by name or number').fill(customer);
  await page
    .getByRole('button', { name: new RegExp(customer) })
    .first()
    .click();
  await page.getByRole('button', { name: number }).first().click();
}

test('a part-paid bill is saved once, found with its customer, changed and deleted', async ({ page, practice }) => {
  await signIn(page);
  await openNewSale(page);
  await addPacks(page, '2');
  await billTaraKadam(page);
  await saveLast(page).click();
  await page.getByLabel('Amount Paid').fill('100');
  await payInCash(page);
  // Holds the answer back for a second and a half, so that both the second tap and the Back button
  // fall into the time of saving. Neither may send the bill twice or drop the message of its
  // success.
  await practice.planReply({ path: 'sale/add_sale', delay_ms: 1500 });
  await saveLast(page).dblclick();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByText('Sale Synced Successfully')).toBeVisible();
  await expect(button(page, 'New Sale')).toBeVisible();
  expect(await practice.requests('sale/add_sale')).toHaveLength(1);

  await button(page, 'Close').click();
  await openLastSaleOf(page, 'Tara Kadam');
  await expect(page.getByText('2 packs').filter({ visible: true }).first()).toBeVisible();
  await expect(page.getByText('Amount Paid')).toBeVisible();

  await button(page, 'Edit Sale').click();
  await page.getByRole('radio', { name: 'Delivery Challan' }).click();
  // The number follows the kind of bill, there and back. Waiting for it each time keeps the next
  // tap from overtaking the change.
  await expect(page.getByLabel('Invoice Number')).toHaveValue(/^Challan/);
  await page.getByRole('radio', { name: 'Invoice', exact: true }).click();
  await expect(page.getByLabel('Invoice Number')).toHaveValue(/^Invoice/);
  await addPacks(page, '3');
  await saveLast(page).click();
  // The first payment stays, and the rest is paid beside it.
  await page.getByRole('radio', { name: 'Paid/Cash' }).click();
  await page.getByLabel('Amount Paid').fill('200');
  await payInCash(page);
  await loseAnswer(page, 'sale/edit_sale');
  await saveLast(page).click();
  await expect(page.getByText(/edit_sale: No Internet Connection/)).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  // After a lost answer nobody can tell whether the change was stored, so leaving is questioned
  // first. Staying must keep the 200 in its field.
  await expect(page.getByText(/^This sale may be saved already/)).toBeVisible();
  await button(page, 'No, wait here').click();
  // Whoever finds nothing typed there would enter it again.
  await saveLast(page).click();
  await expect(page.getByLabel('Amount Paid')).toHaveValue('200');
  await payInCash(page);
  // This time the change itself is answered and only reading the invoice afterwards fails. The
  // message has to begin with the bill being saved, or the user would take the lost line for a
  // lost bill.
  await loseRequest(page, 'sale/get_sale_invoice_details');
  await saveLast(page).click();
  await expectSeen(page, /^The bill is saved\. .*No Internet Connection$/);
  const [first, ...others] = await practice.requests('sale/edit_sale');
  // The first payment of 100 is sent along beside the new 200. With the 100 left out, the list
  // would be one short and the ₹300 looked for below could not come about.
  expect(first.body.payments).toMatchObject([{ payment_amount: 100 }, { payment_amount: 200 }]);
  // Typed once, it is one request, which can be answered at last.
  expect(others).toMatchObject([{ idempotency_key: first.idempotency_key }]);

  await button(page, 'Close').click();
  await openLastSaleOf(page, 'Tara Kadam');
  await expect(page.getByText('3 packs').filter({ visible: true }).first()).toBeVisible();
  await expect(page.getByRole('button', { name: /Amount Paid.*₹300/ })).toBeVisible();
  await button(page, 'Delete Invoice').click();
  // The second tap must not delete again; the count below allows one request.
  await button(page, 'Yes, Delete').dblclick();
  await expect(button(page, 'Create New Sale')).toBeVisible();
  expect(await practice.requests('sale/delete_sale')).toHaveLength(1);
});

/**
 * Saves the bill that is open, then downloads its PDF with 10 and with 25 lines and counts the
 * sheets. `register` runs between the saving and the downloads, for a caller that has to do
 * something to the saved bill first.
 */
async function expectFewSheets(page: Page, register = async () => {}) {
  let lines = 1;
  // Passes the real answer on, with the row numbered 1 repeated. The handler reads `lines` when a
  // request comes in, so setting it in the loop below decides the length of the next invoice. The
  // dot stops at a line end, so the pattern takes that row's line and no more.
  await page.route('**/sale/get_sale_invoice_details', async (route) => {
    const response = await route.fetch();
    const reply = await response.json();
    reply.data.invoice_html = reply.data.invoice_html.replace(/<tr><td>1<.*/, (row: string) => row.repeat(lines));
    await route.fulfill({ response, json: reply });
  });
  await saveLast(page).click();
  await payInCash(page);
  await saveLast(page).click();
  await register();
  for (const [sold, sheets] of [
    [10, 1],
    [25, 2],
  ]) {
    lines = sold;
    // Choosing the paper size asks for the invoice again. The waiting starts before the tap and
    // ends before the download, or the PDF could still be made of the invoice from the round
    // before.
    const answered = answerToNext(page, 'sale/get_sale_invoice_details');
    await page.getByRole('radio', { name: 'A5' }).click();
    await answered;
    const download = page.waitForEvent('download');
    await button(page, 'Download').click();
    const file = readFileSync(await (await download).path(), 'latin1');
    // The slash after Page leaves out /Type/Pages, the node that holds the pages together;
    // counting it would give one too many. Read as latin1, the file has a character per byte.
    expect(file.match(/\/Type\/Page\//g)).toHaveLength(sheets);
  }
}

test('the PDF of an ordinary bill is one sheet, and nothing of a long one is left out', async ({ page }) => {
  await signIn(page);
  await openNewSale(page);
  await addPacks(page, '1');
  await expectFewSheets(page);
});

test('nor does an invoice take a second sheet because it is registered', async ({ page, practice }) => {
  await signIn(page, '9000000102');
  await openNewSale(page);
  await addPacks(page, '7', 'Paracetamol');
  await billCustomer(page, 'Ambika Surgicals');
  await expectFewSheets(page, async () => {
    await expect(button(page, 'New Sale')).toBeVisible();
    // The bill has to be saved by now, as its sale_id is taken from the first reading of its
    // invoice. Registering goes straight to `practice`, past the page; the invoice read for the
    // first download is then that of a registered bill.
    const [{ body }] = await practice.requests('sale/get_sale_invoice_details');
    expect(await ask(practice, 'python/sale/generate_sale_e_invoice', { sale_id: body.sale_id })).toMatchObject({
      statuscode: 200,
    });
  });
});

test('the way to the next product of a customer is in view, and the first line, also on a small phone', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await signIn(page);
  await openNewSale(page);
  await billTaraKadam(page);
  await expect(button(page, 'Search to Add')).toBeInViewport({ ratio: 1 });
  const date = page.getByText(/^\d\d-\d\d-\d{4}$/);
  // The text is wider than its box by as much as is cut off, so 0 means that the whole date can be
  // read.
  expect(await date.evaluate((text) => text.scrollWidth - text.clientWidth), 'What is cut off the date').toBe(0);
  await addPacks(page, '2');
  await expect(button(page, 'Search to Add')).toBeInViewport({ ratio: 1 });
  await expect(page.getByText('1 Products')).toBeInViewport({ ratio: 1 });
  // Whoever has gone on to the amounts stays there.
  const discount = page.getByText('Bill Discount', { exact: true });
  await discount.click();
  // Gives a late scroll the time to happen. Checked at once, the discount would be in view even if
  // the page jumped away a moment later.
  await passTime(page, 500);
  await expect(discount).toBeInViewport({ ratio: 1 });
});

/**
 * Both ways end alike: `practice` has got the save and the application has no answer to it. They
 * differ in whether the application learned of the failure before it was started anew.
 */
const interruptions: [name: string, interrupt: (page: Page, practice: Practice) => Promise<void>][] = [
  [
    'whose save lost its answer',
    async (page) => {
      await loseAnswer(page, 'sale/add_sale');
      await saveLast(page).click();
      await expect(page.getByText(/No Internet Connection/)).toBeVisible();
    },
  ],
  [
    'that was being saved when the application ended',
    async (page, practice) => {
      // A minute outlasts the steps up to the restart, so the application ends with its save still
      // open.
      await practice.planReply({ path: 'sale/add_sale', delay_ms: 60_000 });
      await saveLast(page).click();
      // Without this wait the restart could come before the request had left, and there would be
      // no save to repeat.
      await expect.poll(() => practice.requests('sale/add_sale')).toHaveLength(1);
    },
  ],
];

for (const [name, interrupt] of interruptions) {
  test(`a bill ${name} is billed once, with what was changed since`, async ({ page, practice }) => {
    await signIn(page);
    await openNewSale(page);
    // There are 14, and the saved bill holds them.
    await addPacks(page, '10');
    await saveLast(page).click();
    await payInCash(page);
    await interrupt(page, practice);

    await restartAndUnlock(page, '/sale/add');
    await addPacks(page, '12');
    // Two rounds: in the first the change loses its answer, in the second `lose` is undefined and
    // nothing is disturbed. The add_sale that goes before the change is left alone in both.
    for (const lose of [loseAnswer, undefined]) {
      await lose?.(page, 'sale/edit_sale');
      await saveLast(page).click();
      await payInCash(page);
      await saveLast(page).click();
      if (lose) await expect(page.getByText(/edit_sale: No Internet Connection/)).toBeVisible();
    }
    await expect(button(page, 'New Sale')).toBeVisible();
    // Whoever believed it would bill the goods again.
    expect(await page.getByText(/No Internet Connection/).count()).toBe(0);
    // What got no answer is sent again first, or its user would be asked about his own save.
    for (const path of ['sale/add_sale', 'sale/edit_sale']) {
      // The first add_sale is from before the restart and the second repeats it; the two changes
      // come from the two rounds of the loop. Equal keys mark them as one request sent twice.
      const [first, second] = await practice.requests(path);
      expect(second.idempotency_key).toBe(first.idempotency_key);
    }
    // Two and not three: once the repeated save has been answered, the second round sends the
    // change alone.
    expect(await practice.requests('sale/add_sale')).toHaveLength(2);
    const [change] = await practice.requests('sale/edit_sale');
    // One line of 12 packs. The list is compared with its length, so the 10 of the first try may
    // not stand beside it.
    expect(change.body.products_sold).toMatchObject([{ qty_packs: 12 }]);
  });
}

test('a bill that is left is kept as a draft, which is billed once and then gone', async ({ page, practice }) => {
  await signIn(page);
  await openNewSale(page);
  await addPacks(page, '2');
  // The draft with 2 packs has to be stored before the line is cut below. `practice` then knows 2
  // while the application holds 5, and finding 5 in the opened draft shows that the newer one won.
  await expect.poll(() => practice.requests('sale/sync_sale_draft'), { timeout: 15_000 }).not.toHaveLength(0);
  // What is typed last does not get through before it is taken up again.
  await page.route('**/sale/sync_sale_draft', (route) => route.abort());
  await addPacks(page, '5');
  await page.getByRole('button', { name: 'Back' }).click();
  await button(page, 'Yes, go back').click();

  const openDrafts = () => page.getByRole('button', { name: /Unsaved Drafts/ }).click();
  await openDrafts();
  await page
    .getByRole('button', { name: /Cash|₹/ })
    .first()
    .click();
  await page.getByRole('button', { name: /^Edit Sale Draft/ }).click();
  await expect(page.getByText('5 packs').filter({ visible: true }).first()).toBeVisible();
  await page.unroute('**/sale/sync_sale_draft');
  await saveLast(page).click();
  await payInCash(page);
  // The draft may be on its way while the bill is being saved.
  await practice.planReply({ path: 'sale/add_sale', delay_ms: 6000 });
  await saveLast(page).click();
  await expect(button(page, 'New Sale')).toBeVisible({ timeout: 15_000 });
  await expect.poll(() => practice.requests('sale/delete_sale_draft')).toHaveLength(1);
  await button(page, 'Close').click();
  await openDrafts();
  // Lets the list of drafts be asked for again before looking at it. The check for a hidden text
  // passes at once on a list that has not been filled yet.
  await expect.poll(async () => (await practice.requests('sale/get_sale_draft')).length).toBeGreaterThan(2);
  await expect(page.getByText('Unsaved Draft', { exact: true })).toBeHidden();
});

test('a bill goes along to the tab opened last, and is sold once, though the answer came to a tab that was left', async ({
  page,
  practice,
}) => {
  await signIn(page);
  await openNewSale(page);
  await addPacks(page, '2');
  // Both tabs share one browser, and the second takes the bill over with its 2 packs. From here on
  // it is the one that changes and saves.
  const second = await openSecondTab(page, '/sale/add');
  await expectSeen(second, '2 packs');
  await addPacks(second, '3');
  await saveLast(second).click();
  await payInCash(second);
  // The save reaches `practice`, but its answer stays back until the returned function is called.
  // That lets the first tab go on with the bill in between.
  const answer = await holdAnswer(second, 'sale/add_sale');
  await saveLast(second).click();
  await expect.poll(() => practice.requests('sale/add_sale')).toHaveLength(1);

  const openBill = async (packs: string) => {
    await restart(page, '/sale/add');
    await page.getByLabel('Password').fill(mpin);
    await expectSeen(page, packs);
  };
  await openBill('3 packs');
  await addPacks(page, '4');
  // The answer now comes to the second tab, while the first has gone on to 4 packs. It must not
  // take the bill away or set it back to 3, which opening it once more shows.
  await answer();
  await openBill('4 packs');
  await saveLast(page).click();
  await payInCash(page);
  await saveLast(page).click();
  await expect(button(page, 'New Sale')).toBeVisible();
  const [first, ...others] = await practice.requests('sale/add_sale');
  // Exactly one repetition, with the key of the tab that was left: the key travels with the bill
  // and not with the tab. The fourth pack then arrives as a change.
  expect(others).toMatchObject([{ idempotency_key: first.idempotency_key }]);
  expect((await practice.requests('sale/edit_sale'))[0].body.products_sold).toMatchObject([{ qty_packs: 4 }]);
  expect((await ask(practice, 'node/sale/get_sale_draft', {})).data.drafts).toEqual([]);
});

test('a lost save stays one bill when the next customer is billed before its draft is taken up again', async ({
  page,
  practice,
}) => {
  await signIn(page);
  // The request is lost on its way, so this try is not among those counted at the end.
  await saveInVain(page, practice, loseRequest);
  await page.getByRole('button', { name: 'Back' }).click();
  await button(page, 'Yes, go back').click();

  await button(page, 'Create New Sale').click();
  await addPacks(page, '1');
  await saveLast(page).click();
  await payInCash(page);
  await saveLast(page).click();
  await button(page, 'Close').click();

  await page.getByRole('button', { name: /Unsaved Drafts/ }).click();
  await page
    .getByRole('button', { name: /Cash|₹/ })
    .first()
    .click();
  await page.getByRole('button', { name: /^Edit Sale Draft/ }).click();
  // The bill went out with 2 packs and now has 3. Sending 3 under the old key would pass off a
  // different bill as the same one, so the two steps are checked separately below.
  await addPacks(page, '3');
  await saveLast(page).click();
  await payInCash(page);
  await saveLast(page).click();
  await expect(button(page, 'New Sale')).toBeVisible();
  // That of the next customer, and the lost one as it was; the rest follows as a change.
  expect(await practice.requests('sale/add_sale')).toHaveLength(2);
  const [change] = await practice.requests('sale/edit_sale');
  expect(change.body.products_sold).toMatchObject([{ qty_packs: 3 }]);
});

test('a bill that was saved without an answer is not offered as an unsaved one, also after a new start', async ({
  page,
  practice,
}) => {
  await signIn(page);
  await saveInVain(page, practice, loseAnswer);
  await restartAndUnlock(page);
  // Asked from `practice` directly. saveInVain waited until a draft was stored, so an empty list
  // means that saving the bill has taken its draft away.
  expect((await ask(practice, 'node/sale/get_sale_draft', {})).data.drafts).toEqual([]);

  // Typed anew by somebody who does not know, it is asked about, and there is one; also where that loses its answer, too.
  for (const isLost of [true, false]) {
    await openNewSale(page);
    await addPacks(page, '2');
    await saveLast(page).click();
    await payInCash(page);
    if (isLost) await loseAnswer(page, 'sale/add_sale');
    await saveLast(page).click();
    // The question names goods, amount and buyer, by which the user can tell whether it is the
    // same sale: 2 packs for ₹356.04 without a customer.
    await expect(page.getByText(/^".+ \(2 packs\), ₹356.04 as Cash Sale" was sent at/)).toBeVisible();
    await button(page, 'The same').click();
    if (!isLost) break;
    await expect(page.getByText(/No Internet Connection/)).toBeVisible();
    await page.getByRole('button', { name: 'Back' }).click();
    await button(page, 'Yes, go back').click();
  }
  await expect(button(page, 'New Sale')).toBeVisible();
  const keys = (await practice.requests('sale/add_sale')).map((request) => request.idempotency_key);
  // However often the bill was sent, one key means one bill. As the same was typed, no change may
  // follow either.
  expect(new Set(keys).size).toBe(1);
  expect(await practice.requests('sale/edit_sale')).toEqual([]);
  await expect.poll(async () => (await ask(practice, 'node/sale/get_sale_draft', {})).data.drafts).toEqual([]);
});

test('typed again after its first try has used up a batch, a bill stays what was handed out and paid', async ({
  page,
  practice,
}) => {
  const name = 'Bravezeta 100ml Liquid';
  await signIn(page);
  const { medicines } = (await ask(practice, 'python/medicine/search_medicines_for_sale', { search_text: name })).data;
  // Read before anything is sold. Selling all that the first batch has leaves it empty, so the
  // same packs typed a second time can no longer come from it.
  const { batches } = (await ask(practice, 'python/stock/get_stock_batches', { stock_id: medicines[0].stock_id, customer_id: 0 }))
    .data;
  for (const isLost of [true, false]) {
    await openNewSale(page);
    await addPacks(page, String(batches[0].available_for_sale), name);
    await saveLast(page).click();
    await button(page, 'Select Payment Mode').click();
    await page.getByRole('dialog').getByText('Navdhara Bank', { exact: true }).click();
    // The transaction number is typed in the first round alone. The second bill thus differs in
    // its batch and in its payment, though the user means the same sale.
    if (isLost) {
      await page.getByPlaceholder('Enter Transaction ID or UTR here').fill('UTR77');
      await loseAnswer(page, 'sale/add_sale');
    }
    await saveLast(page).click();
    if (!isLost) break;
    await expect(page.getByText(/No Internet Connection/)).toBeVisible();
    await page.getByRole('button', { name: 'Back' }).click();
    await button(page, 'Yes, go back').click();
  }
  await button(page, 'The same').click();
  await expect(button(page, 'New Sale')).toBeVisible();
  const [first, ...others] = await practice.requests('sale/add_sale');
  // The batch handed out is the one of the first try. With no edit_sale below, neither another
  // batch nor a payment without its number has replaced what was stored.
  expect(first.body.products_sold).toMatchObject([{ batch_id: batches[0].batch_id }]);
  expect(others).toMatchObject([{ idempotency_key: first.idempotency_key }]);
  expect(await practice.requests('sale/edit_sale')).toEqual([]);
});

test('a bill that was found in its list after a lost answer is not asked about', async ({ page, practice }) => {
  // Stops before the last Save, so that the first use can lose the answer of it and the second can
  // let it through.
  const sell = async () => {
    await openNewSale(page);
    await billTaraKadam(page);
    await addPacks(page, '2');
    await saveLast(page).click();
    await payInCash(page);
  };
  await signIn(page);
  await sell();
  await loseAnswer(page, 'sale/add_sale');
  await saveLast(page).click();
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();
  await restartAndUnlock(page);
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await openLastSaleOf(page, 'Tara Kadam');
  await button(page, 'Delete Invoice').click();
  await button(page, 'Yes, Delete').click();

  await expect(button(page, 'Create New Sale')).toBeVisible();
  await sell();
  // No question is answered here, so one that came up would keep 'New Sale' from appearing. The
  // user has seen the first bill and deleted it, which settles what became of it.
  await saveLast(page).click();
  await expect(button(page, 'New Sale')).toBeVisible();
  // The lost save and the new one, sent as two sales.
  expect(await practice.requests('sale/add_sale')).toHaveLength(2);
});

test('a bill on credit whose save lost its answer does not count as an earlier due', async ({ page }) => {
  await signIn(page);
  await openNewSale(page);
  await billTaraKadam(page);
  await addPacks(page, '2');
  await saveLast(page).click();
  await page.getByRole('radio', { name: 'Unpaid/Credit' }).click();
  await loseAnswer(page, 'sale/add_sale');
  await saveLast(page).click();
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();
  // Changing the bill after the failure makes it count again, while `practice` already has it as
  // unpaid. That amount must not come back as a due of the customer.
  await addPacks(page, '1', 'Bravezeta 100ml Liquid');
  // The check below passes as soon as the text is absent, so a due that is looked up late needs
  // time to show itself first.
  await page.waitForTimeout(500);
  await expect(page.getByText('Previous Due Amount')).toBeHidden();
});

test('what is paid or invoiced in the morning is of that day, though it was begun or delivered before', async ({
  page,
  practice,
}) => {
  const day = 24 * 60 * 60 * 1000;
  // Sets the clock of the page back by a day; that of the test runs on as it was. The challan is
  // saved and the next bill begun on that earlier day.
  await page.clock.install({ time: Date.now() - day });
  await signIn(page);
  await openNewSale(page);
  await addPacks(page, '1');
  await billTaraKadam(page);
  await page.getByRole('radio', { name: 'Delivery Challan' }).click();
  await saveLast(page).click();
  await button(page, 'New Sale').click();
  await addPacks(page, '2');
  await saveLast(page).click();
  await payInCash(page);
  // The payment mode is chosen already and the save is still to come, so the day changes between
  // the two.
  await page.clock.fastForward(day);
  const today = await page.evaluate(() => new Date().toLocaleDateString('en-CA'));
  await saveLast(page).click();
  await button(page, 'Close').click();
  // The first add_sale is the challan and is skipped. The payment date is turned into its day in
  // India before it is compared, whereas the invoice date is compared as it was sent.
  const [, { body: sold }] = await practice.requests('sale/add_sale');
  const paidOn = new Date(sold.payments[0].payment_date).toLocaleDateString('en-CA', { timeZone: 'Asia/Kolkata' });
  expect([sold.sale_invoice_date, paidOn]).toEqual([today, today]);

  await openLastSaleOf(page, 'Tara Kadam', /^Challan/);
  await button(page, 'Edit Sale').click();
  await page.getByRole('radio', { name: 'Invoice', exact: true }).click();
  await saveLast(page).click();
  await page.getByRole('radio', { name: 'Unpaid/Credit' }).click();
  await saveLast(page).click();
  await expect(button(page, 'New Sale')).toBeVisible();
  const [{ body: invoiced }] = await practice.requests('sale/edit_sale');
  // Made into an invoice today, the challan of the day before takes today as its invoice date and,
  // being on credit, as its due date.
  expect([invoiced.sale_invoice_date, invoiced.sale_due_date]).toEqual([today, today]);
});

/**
 * Unlike after payInCash no Save follows: choosing the terminal saves the bill and begins the
 * collection.
 */
async function payByTerminal(page: Page) {
  await button(page, 'Select Payment Mode').click();
  await page.getByRole('dialog').getByText('Counter Terminal').click();
}

/** Bills a pack by card terminal, and closes its window before anything is paid: the bill is not on credit for that. */
async function leaveTerminal(page: Page) {
  await signIn(page);
  await openNewSale(page);
  await billTaraKadam(page);
  await addPacks(page, '1');
  await saveLast(page).click();
  await payByTerminal(page);
  await expect(page.getByText('Scan to pay')).toBeVisible();
  // Leaves the window by the browser's own way back. The bill is stored by then and its collection
  // still open, which is where the callers take over.
  await page.evaluate(() => history.back());
  await expect(page.getByText('Scan to pay')).toBeHidden();
}

test('a bill that was saved without an answer can take its packs anew, also if they were the last', async ({
  page,
  practice,
}) => {
  await signIn(page);
  // 14 packs are the whole stock, so `practice` has none left once the save has arrived.
  await saveInVain(page, practice, loseAnswer, '14');
  await page.getByRole('button', { name: /^Batch Options/ }).click();
  await page
    .getByRole('dialog')
    .getByText(/Delete/)
    .click();
  // The 12 packs can only be those that the bill itself holds. If they were not counted as its
  // own, the product could not be added again.
  await addPacks(page, '12');
  await saveLast(page).click();
  await payInCash(page);
  await saveLast(page).click();
  await expect(button(page, 'New Sale')).toBeVisible();
  const { products_sold } = (await practice.requests('sale/edit_sale')).at(-1)!.body;
  // Compared as a plain list: one line of 12, without the deleted 14 beside it.
  expect(products_sold.map((line: { qty_packs: number }) => line.qty_packs)).toEqual([12]);
});

test('of a bill that the card terminal has collected meanwhile only what was added since is paid in cash', async ({
  page,
  practice,
}) => {
  await leaveTerminal(page);
  const path = 'app/payments/pos/get_pos_payment_status';
  // The window has asked for the state of its payment, and that request holds the id needed to let
  // the terminal collect.
  const [{ body }] = await practice.requests(path);
  const { credit_transaction_id } = body;
  // These calls go from the test to `practice`, so the page does not see their answers. It still
  // takes the bill for unpaid when the second pack is added.
  for (let times = 0; times < 3; times += 1) {
    await ask(practice, `node/${path}`, { credit_transaction_id, pos_modal: {}, is_accepted: true });
  }
  await addPacks(page, '2');
  await saveLast(page).click();
  await payInCash(page);
  await saveLast(page).click();
  await expect(button(page, 'New Sale')).toBeVisible();
  const [{ body: change }] = await practice.requests('sale/edit_sale');
  expect(change.products_sold[0].qty_packs).toBe(2);
  // Two packs come to about 356, and the terminal has taken the first. Cash is therefore 178, for
  // the second pack; the full amount would make the customer pay twice.
  expect(change.payments).toEqual([expect.objectContaining({ payment_amount: 178, payment_account_type_id: 1 })]);
});

test('a bill is paid in cash after the answer of the card terminal was lost, and only so', async ({ page, practice }) => {
  await signIn(page);
  await openNewSale(page);
  await addPacks(page, '1');
  await billTaraKadam(page);
  await saveLast(page).click();
  await loseAnswer(page, 'app/payments/add_payment');
  await payByTerminal(page);
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();

  await restartAndUnlock(page);
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await openLastSaleOf(page, 'Tara Kadam');
  await button(page, 'Edit Sale').click();
  await saveLast(page).click();
  await page.getByRole('radio', { name: 'Paid/Cash' }).click();
  await payInCash(page);
  await saveLast(page).click();
  await expect(button(page, 'New Sale')).toBeVisible();
  const paths = ['app/payments/add_payment', 'app/payments/pos/terminate_pos_payment', 'sale/edit_sale'];
  const asked = (await practice.requests()).filter(({ path }) => paths.includes(path));
  // The lost add_payment is repeated, then the collection is ended, and then the cash is saved. In
  // another order the terminal could still take money for a bill that is paid.
  expect(asked.map(({ path }) => path)).toEqual([paths[0], ...paths]);
  // With the same key the repetition stands for the same collection, not for a second one beside
  // it.
  expect(asked[1].idempotency_key).toBe(asked[0].idempotency_key);
});

test('a bill that a card terminal was to collect is asked about when it is typed again after a new start', async ({
  page,
  practice,
}) => {
  // Stops at the payment, because the first use goes on to the terminal and the others to cash.
  const sell = async () => {
    await openNewSale(page);
    await addPacks(page, '2');
    await saveLast(page).click();
  };
  await signIn(page);
  await sell();
  await loseAnswer(page, 'app/payments/add_payment');
  await payByTerminal(page);
  await expect(page.getByText(/saved, but it is not paid yet.*No Internet Connection/)).toBeVisible();

  await restartAndUnlock(page);
  await sell();
  await payInCash(page);
  await saveLast(page).click();
  await button(page, 'The same').click();
  // How that one was to be paid is not how this one was.
  await expect(page.getByText(/Please check whether it is paid/)).toBeVisible();
  // The stored bill was to be paid by terminal, so the cash typed with the second one is not taken
  // over without a word. The user opens the bill and enters it himself.
  await button(page, 'Edit Sale').click();
  await saveLast(page).click();
  await payInCash(page);
  await saveLast(page).click();
  await expect(button(page, 'New Sale')).toBeVisible();
  const asked = (await practice.requests()).map(({ path }) => path);
  expect(asked.indexOf('app/payments/pos/terminate_pos_payment')).toBeLessThan(asked.indexOf('sale/edit_sale'));
  // Looked at before the next bill is typed, which is a sale of its own and would add to the list.
  expect(new Set((await practice.requests('sale/add_sale')).map((request) => request.idempotency_key)).size).toBe(1);

  // It is paid: the next customer buys the same.
  await button(page, 'Close').click();
  await sell();
  await payInCash(page);
  // The same goods once more, and no question is answered: with the earlier bill paid, nothing is
  // left open that this one could be a repetition of.
  await saveLast(page).click();
  await expect(button(page, 'New Sale')).toBeVisible();
});

test('a bill that a card terminal was to collect is paid in cash instead, and only so', async ({ page, practice }) => {
  await leaveTerminal(page);
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByText(/saved, but it is not paid yet/)).toBeVisible();
  await button(page, 'No, wait here').click();

  await saveLast(page).click();
  await payInCash(page);
  await saveLast(page).click();
  await expect(button(page, 'New Sale')).toBeVisible();
  const asked = (await practice.requests()).map((request) => request.path);
  const end = asked.indexOf('app/payments/pos/terminate_pos_payment');
  // indexOf gives -1 for a path that is missing, which cannot be greater than the other index. So
  // this line also makes sure that the collection was ended at all.
  expect(end).toBeGreaterThan(asked.indexOf('app/payments/add_payment'));
  expect(end).toBeLessThan(asked.indexOf('sale/edit_sale'));
});

test('a payment taken while a bill is open leads back to that bill', async ({ page }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await page.getByPlaceholder('Search by name or number').fill('Pushpa Upadhye');
  await page
    .getByRole('button', { name: /Pushpa Upadhye/ })
    .first()
    .click();
  await button(page, 'Add New Sale').click();
  await addPacks(page, '4');
  // The due amount leads away from the bill to the taking of a payment. Its Back button has to
  // return to the bill with its 4 packs and not to the list.
  await page.getByText('Previous Due Amount').click();
  await page.getByText('Record Payment').click();
  await expect(page.getByText(/Step 1 of 3/)).toBeVisible();
  await button(page, 'Back').last().click();
  await expect(page.getByText('4 packs').filter({ visible: true }).first()).toBeVisible();
});

test('a distributor’s challan asks for no payment, and nothing of a sale read too late gets onto it', async ({
  page,
  practice,
}) => {
  await signIn(page, '9000000102');
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await page
    .getByRole('button', { name: /Ambika/ })
    .or(page.getByRole('button', { name: /₹/ }))
    .first()
    .click();
  // The details arrive after three seconds, when the user has long gone back twice and begun a new
  // bill.
  await practice.planReply({ path: 'sale/get_sale_details', delay_ms: 3000 });
  await page
    .getByRole('button', { name: /^Invoice\/\d+/ })
    .first()
    .click();
  await expect(page.getByRole('heading', { name: 'View Sale', exact: true })).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('heading', { name: 'View Customer' })).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();

  await openNewSale(page);
  await addPacks(page, '3', 'Paracetamol');
  await page.getByRole('radio', { name: 'Delivery Challan' }).click();
  await saveLast(page).click();
  await expect(page.getByText('Please Select a Customer')).toBeVisible();
  await page.getByRole('button', { name: /^Customer/ }).click();
  await page.getByPlaceholder('Search Using Name or Mobile No.').fill('Ambika');
  await page
    .getByRole('button', { name: /Ambika/ })
    .first()
    .click();
  // Time for the late details to come in. Goods, number or sale_id of the sale that was read would
  // then show in the checks below.
  await passTime(page, 1000);
  await expect(page.getByText('1 Products')).toBeVisible();
  await expect(page.getByLabel('Invoice Number')).toHaveValue(/^Challan/);
  await saveLast(page).click();
  await expect(button(page, 'New Sale')).toBeVisible();
  const [{ body }] = await practice.requests('sale/add_distribution_sale');
  // The payments are compared by their number, one entry, whatever it holds. The due date has to
  // be null, as nothing is owed on a challan yet.
  expect(body).toMatchObject({ sale_is_challan: true, sale_due_date: null, payments: [{}] });
  expect(body.products_sold).toHaveLength(1);
  expect(body).not.toHaveProperty('sale_id');
});

test('a bill that a killed application left behind waits among the drafts, also when a new one is begun at once', async ({
  page,
}) => {
  await signIn(page);
  await openNewSale(page);
  await addPacks(page, '3');
  await passTime(page, 700); // the store is written after half a second of quiet
  await restartAndUnlock(page);
  // This bill stays empty, and leaving it brings no question to answer. It must not take the place
  // of the one with 3 packs that the restart left behind.
  await openNewSale(page);
  await button(page, 'Back').click();
  await page.getByRole('button', { name: /Unsaved Drafts/ }).click();
  await expect(page.getByText('Unsaved Draft', { exact: true })).toBeVisible();
});

test('a bill typed on a dead line waits for its user among the drafts, and nobody else writes it', async ({ page, practice }) => {
  const path = 'sale/sync_sale_draft';
  const logOut = async () => {
    await page.getByRole('tab', { name: 'More' }).click();
    await button(page, 'Logout').click();
    await passTime(page, 1000);
  };
  await signIn(page);
  // No draft gets through from here on, so the 3 packs are kept by the application alone when the
  // user logs out.
  await page.route(`**/${path}`, (route) => route.abort());
  await openNewSale(page);
  await addPacks(page, '3');
  await button(page, 'Back').click();
  await button(page, 'Yes, go back').click();
  await logOut();

  await signIn(page, sampleUsers.employee);
  // The line works again while somebody else is signed in. A draft still waiting to be sent could
  // now go out under the wrong user, and the pause below gives it the time to.
  await page.unroute(`**/${path}`);
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await passTime(page, 1000);
  expect(await practice.requests(path)).toEqual([]);
  await logOut();

  await signIn(page);
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await button(page, /Unsaved Drafts/).click();
  await expect(page.getByText('Unsaved Draft', { exact: true })).toHaveCount(1);
  // What arrives belongs to the first user, who is signed in again, and still has its 3 packs.
  const [{ body }] = await practice.requests(path);
  expect(body.sale_detail.products_sold).toMatchObject([{ qty_packs: 3 }]);
});

test('a page left open over a new release is loaded anew for a date, and keeps the new bill', async ({ page }) => {
  await signIn(page);
  await openNewSale(page);
  await addPacks(page, '3');
  const pressDate = () => button(page, /^Invoice Date/).click();
  const dateFile = '**/datePickerDialogs-*.js';
  await page.route(dateFile, (route) => route.abort());
  // When the file for the dates does not load, the page asks for it once more with HEAD. That is
  // cut off as well, so it counts as a dead line: trying again is offered, and no dialog stays
  // behind.
  const isLost = page.waitForEvent('requestfailed', (request) => request.method() === 'HEAD');
  await pressDate();
  await isLost;
  await expectSeen(page, 'This could not be loaded. Please try again');
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // The route added last is asked first, so this one replaces the cut line. A 404 means that the
  // file is gone, where trying again would not help, and loading the page anew is offered instead.
  await page.route(dateFile, (route) => route.fulfill({ status: 404 }));
  await pressDate();
  await button(page, 'Load Anew').click();
  await unlock(page);
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await page.getByRole('button', { name: /Unsaved Drafts/ }).click();
  await expect(page.getByText('Unsaved Draft', { exact: true })).toBeVisible();
});

test('a bill that a colleague has changed meanwhile is overwritten or deleted only by who was told of it', async ({
  page,
  browser,
}) => {
  await signIn(page);
  await openNewSale(page);
  await addPacks(page, '2');
  await billTaraKadam(page);
  const saveInCash = async (on: Page) => {
    await saveLast(on).click();
    await payInCash(on);
    await saveLast(on).click();
  };
  await saveInCash(page);
  await button(page, 'Close').click();
  await openLastSaleOf(page, 'Tara Kadam');

  // A context of its own shares no storage with the first page, so the colleague works as if on
  // another device.
  const colleague = await (await browser.newContext()).newPage();
  await signIn(colleague, sampleUsers.employee);
  const changeThere = async (packs: string) => {
    await colleague.getByRole('tab', { name: 'Sales', exact: true }).click();
    await openLastSaleOf(colleague, 'Tara Kadam');
    await button(colleague, 'Edit Sale').click();
    await addPacks(colleague, packs);
    await saveInCash(colleague);
    await button(colleague, 'Close').click();
  };

  // The bill is opened for editing with 2 packs before the colleague saves 3, so this page works
  // on an outdated one.
  await button(page, 'Edit Sale').click();
  await changeThere('3');
  await saveInCash(page);
  const question = page.getByText(/changed Invoice\/\d+ at .*3 packs instead of 2/);
  await expect(question).toBeVisible();
  // Whoever only closes it still has what he typed.
  await button(page, 'Close').last().click();
  await saveLast(page).click();
  // The colleague has taken the money for the third pack.
  await expect(page.getByText(/^Taken from Cash/)).toBeVisible();
  await saveLast(page).click();
  // Closing the question was no consent, so the next save asks again.
  await expect(question).toBeVisible();
  await button(page, 'Let me check').click();
  await expect(page.getByRole('heading', { name: 'View Sale' })).toBeVisible();
  await expect(page.getByText('3 packs').filter({ visible: true }).first()).toBeVisible();

  // The user has been shown 3 packs by now, so the next question has to compare with 3 and no
  // longer with 2. Deleting asks just as overwriting does, and goes on after 'Continue'.
  await changeThere('4');
  await button(page, 'Delete Invoice').click();
  await button(page, 'Yes, Delete').click();
  await expect(page.getByText(/4 packs instead of 3/)).toBeVisible();
  await button(page, 'Continue').click();
  await expect(page.getByText('Sale Deleted Successfully')).toBeVisible();
  await expect(button(page, 'Create New Sale')).toBeVisible();
});
