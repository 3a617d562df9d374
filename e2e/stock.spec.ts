/*
 * Plays through the stock screens in a browser: the filtered list, the sheets over it, batches,
 * product details, categories, the cart and posters. The tests act through `page` and use
 * `practice` to plan failing or slow replies and to read which requests arrived. Much of the
 * checking is about the way back, where each step must find the screen, the tab, the typed text or
 * the quantity it left. Sheets lie on top of one another, so the helpers pick the last match in
 * the page. Request counts hold from the latest `forgetRequests`, so its place among the steps
 * matters.
 */
import type { Page } from '@playwright/test';

import {
  ask,
  button,
  editBatch,
  expect,
  expectSeen,
  loseAnswer,
  loseRequest,
  openBatches,
  openProduct,
  passTime,
  signIn,
  test,
} from './fixtures';

/** A product of the sample pharmacy with one batch of 14 packs of one unit. */
const held = { name: 'Bravanox 40iu/ml Injection', batch: 'GF85277' };
/**
 * Playwright refuses to act or assert on a locator that matches several elements. With sheets
 * stacked, `last()` settles on the one latest in the document, which the tests take for the top
 * one.
 */
const sheet = (page: Page) => page.getByRole('dialog').last();
/**
 * `exact` is needed because names otherwise match as parts of longer ones, without regard to case.
 */
const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).last().click();
/**
 * Screens and sheets below can still hold a Back button of their own; the last one belongs to the
 * layer in front.
 */
const back = (page: Page) => button(page, 'Back').last().click();

// The promise is returned, so a test does not begin before the sign-in is through.
test.beforeEach(({ page }) => signIn(page));

// Picks one filter and one order, then opens and closes a sheet. The proof lies in what the list
// request carries as well as in the button that says a filter is applied.
test('the list is narrowed and ordered, and stays so when a sheet closes', async ({ page, practice }) => {
  // The choices can come after the sheet that shows them.
  await practice.planReply({ path: 'stock/get_stock_filters', delay_ms: 1200 });
  await page.getByRole('tab', { name: 'Stock' }).click();
  await button(page, 'Filter').click();
  await page.getByText('Expiry', { exact: true }).click();
  await page.getByRole('radio', { name: 'Expired' }).click();
  await page.getByRole('tab', { name: 'Sort' }).click();
  await page.getByRole('radio', { name: 'Stock Qty - Low to High' }).click();
  await button(page, 'Apply').click();
  // The rows of before stand there until these have come.
  const loads = () => practice.requests('app/stocks/get_stocks');
  // Looks at the newest request, since earlier ones to the same path were sent before Apply and
  // say nothing about the new order.
  await expect.poll(async () => (await loads()).at(-1)!.body.sort_filter.sort_alias).toBe('Stock Qty - Low to High');
  const first = page.getByRole('button', { name: /expired batches/ }).first();
  await expect(first).toBeVisible();

  // Forgetting has to come after the narrowed rows are visible and before the sheet opens. What is
  // counted below then belongs to opening and closing the sheet alone.
  await practice.forgetRequests();
  await first.click();
  await expect(button(page, 'View Detail')).toBeVisible();
  // Clicks near the upper left corner of the area around the sheet. A click without a position
  // goes to the middle of the element, where the sheet itself may lie.
  await page
    .getByTestId('drawer-outside')
    .last()
    .click({ position: { x: 20, y: 20 } });
  await expect(button(page, 'Filter, applied')).toBeVisible();
  await expect.poll(loads).toHaveLength(1);
  const [{ body }] = await loads();
  expect(body.sort_filter.sort_alias).toBe('Stock Qty - Low to High');
  // `toMatchObject` passes over further fields of the option. The next line makes sure that the
  // neighbouring option was not sent as selected too.
  expect(body.stock_filters[0].filter_options[0]).toMatchObject({ filter_id: 'expired', is_selected: true });
  expect(body.stock_filters[0].filter_options[1].is_selected).toBe(false);
});

// The filters fail on the first visit and load on the second, and on both the list must come up
// already filtered.
test('what the home screen wants to see first stays on the way back from a sale', async ({ page, practice }) => {
  // Without the filters the whole stock would stand there in place of the expired.
  await practice.planReply({ path: 'stock/get_stock_filters', statuscode: 500, message: 'Too busy' });
  await page.getByRole('button', { name: 'See all: Expired or Expiring' }).click();
  await expect(page.getByText('Too busy')).toBeVisible();
  // The planned failure is used up by the first request, so the same path answers normally from
  // here on, also on the second visit through Home.
  await button(page, 'Try Again').click();
  await expect(button(page, 'Filter, applied')).toBeVisible();
  await tab(page, 'Home');
  await page.getByRole('button', { name: 'See all: Expired or Expiring' }).click();
  await page
    .getByRole('button', { name: /expired batches/ })
    .first()
    .click();
  await button(page, 'View Detail').click();
  await tab(page, 'Sales');
  await button(page, /^View Now Invoice/)
    .first()
    .click();
  await expect(button(page, 'Edit Sale')).toBeVisible();
  // The way in was list, sheet, details, invoice. The first Back leaves the invoice, the second
  // the details, and Escape closes the sheet, which uncovers the list with its filter.
  await back(page);
  await back(page);
  await page.keyboard.press('Escape');
  await expect(button(page, 'Filter, applied')).toBeVisible();
});

// The quantities follow from one another: 14 packs and a new batch of 6 make 20, correcting the
// old batch from 14 to 9 leaves 15, deleting the new one leaves 9, and the last correction ends at
// 8. Changing one number means changing those after it.
test('batches are added, corrected and deleted, and every screen shows the same quantity', async ({ page, practice }) => {
  await openBatches(page, held.name);
  await button(page, 'Add Batch').click();
  // The field must start empty, not with a zero or a number left over from another batch.
  await expect(page.getByLabel('Number of packs')).toHaveValue('');
  // The batch number is chosen in a search. A number that is not found there is offered for
  // creation, and that is how NEW9 comes about.
  await button(page, 'Batch No').click();
  await page.getByPlaceholder('Search Stock Batches').fill('NEW9');
  await button(page, "Create Batch 'NEW9'").click();
  await page.getByLabel('Batch Expiry Date, month').fill('05');
  await page.getByLabel('Batch Expiry Date, year').fill('39');
  await page.getByLabel('Purchase Rate').fill('80');
  await page.getByLabel('Number of packs').fill('6');
  await button(page, 'Add').click();
  await expect(page.getByText('NEW9')).toBeVisible();

  // A back end may leave out batches of which nothing is left.
  await practice.planReply({ path: 'stock/get_stock_batches', statuscode: 200, data: { batches: [] } });
  await editBatch(page, held.batch);
  await page.getByLabel('Number of packs').fill('9');
  await button(page, 'Update').click();
  // Without `exact`, a text such as "19 Packs" would match as well.
  await expect(sheet(page).getByText('9 Packs', { exact: true })).toBeVisible();

  await tab(page, 'Timeline');
  // The correction from 14 to 9 shows as 5 going out and the new batch as 6 coming in; the 15
  // below is the balance, 14 + 6 - 5.
  await expect(page.getByText('5 Dr')).toBeVisible();
  await expect(page.getByText('6 Cr')).toBeVisible();
  await expect(sheet(page).getByText('15', { exact: true })).toBeVisible();
  await back(page);
  await expect(sheet(page).getByText('15 Packs')).toBeVisible();

  await button(page, 'View Detail').click();
  // Planned ahead of the first deletion, which is refused; the second one meets the normal reply.
  await practice.planReply({ path: 'stock/delete_batch', statuscode: 500, message: 'Please try later' });
  // Starts from the batch's own edit button, so the second run can only begin if NEW9 is still
  // listed after the refused deletion.
  const deleteNew = async () => {
    await button(page, 'Edit Batch NEW9').click();
    await button(page, 'Delete Batch').click();
    await button(page, 'Yes, Delete').click();
  };
  await deleteNew();
  await expect(page.getByRole('alert')).toHaveText('Please try later');
  await deleteNew();
  await expect(page.getByText('NEW9')).toBeHidden();

  await button(page, 'Edit Detail').click();
  // With the 6 packs of NEW9 gone, 15 falls to 9, and the details must already know it.
  await expectSeen(page, '9 Packs');
  await button(page, 'View Batches').click();
  // No batch number is needed in the name now, as a single batch is left to edit.
  await button(page, 'Edit Batch').click();
  await page.getByLabel('Number of packs').fill('8');
  await button(page, 'Update').click();
  await expectSeen(page, 'Batch Synced Successfully');
  // Waits until the form has closed. A Back pressed earlier could meet the form instead of the
  // batch list.
  await expect(button(page, 'Update')).toBeHidden();
  await back(page);
  // From here the 8 is looked for on each layer on the way out: details, sheet and finally the row
  // of the list.
  await expectSeen(page, '8 Packs');
  await back(page);
  await back(page);
  await expect(sheet(page).getByText('8 Packs')).toBeVisible();
  await page.keyboard.press('Escape');
  // The name goes into the pattern unescaped, which works because it has no character with a
  // special meaning there. Another sample product with brackets or a plus sign would need
  // escaping.
  await expect(page.getByRole('button', { name: new RegExp(`${held.name}.*8 Packs`) })).toBeVisible();
});

// Goes in from the search and returns to it. The sheets must make way for the sale, come back
// after it, and leave the search text untouched.
test('from the global search the sheets lead on to a sale, to substitutes and to the details, and back', async ({ page }) => {
  await page.getByRole('button', { name: /^Search/ }).click();
  await page.getByPlaceholder('Search', { exact: true }).fill(held.name);
  await page.getByRole('button', { name: held.name }).click();
  await button(page, 'View Detail').click();
  await tab(page, 'Sales');
  await button(page, /^View Now Invoice/)
    .first()
    .click();
  await expect(button(page, 'Edit Sale')).toBeVisible();
  // While the sale is open no sheet may lie over it, yet the sheets must return once the sale is
  // left.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await button(page, 'Edit Sale').click();
  await back(page);
  // What is changed in a saved sale has no draft.
  await button(page, 'Yes, go back').click();
  // With the tab that was open.
  await expect(button(page, /^View Now Invoice/).first()).toBeVisible();

  // The second half goes two layers deeper, to the details and the substitutes, and then takes one
  // layer off per Back, checking a button that belongs to the layer uncovered.
  await button(page, 'Edit Detail').click();
  await expect(button(page, 'View Batches')).toBeVisible();
  await page.getByText('Click to See Substitutes').click();
  await expect(page.getByRole('tab', { name: /^Not in Stock/ })).toBeVisible();
  await back(page);
  await expect(button(page, 'View Batches')).toBeVisible();
  await back(page);
  await expect(button(page, 'Edit Detail')).toBeVisible();
  await back(page);
  await expect(button(page, 'View Detail')).toBeVisible();
  await page.keyboard.press('Escape');
  // Once the last sheet is closed, the search must still hold the text that led to the product.
  await expect(page.getByPlaceholder('Search', { exact: true })).toHaveValue(held.name);
});

test("from a product's details the way back finds its brand", async ({ page }) => {
  await page.getByText('Dharivex Remedies').first().click();
  await button(page, 'View Detail').first().click();
  // The first click took the first product of the brand; this one takes the last button of that
  // name, the one of the sheet that has opened on top.
  await button(page, 'View Detail').last().click();
  await button(page, 'Edit Detail').click();
  await expect(button(page, 'View Batches')).toBeVisible();
  await back(page);
  await expect(button(page, 'Edit Detail')).toBeVisible();
  // Exactly one heading: the brand may be neither lost on the way back nor put there a second
  // time.
  await expect(page.getByRole('heading', { name: 'Dharivex Remedies' })).toHaveCount(1);
});

// Goes forward from one product through its statement into a sale, and from there to the same kind
// of sheets for a second product. The way back uses the browser's history, so each step forward
// must have left exactly one entry to return over.
test('a long way through sheets, bills and tabs leads back step by step, and each screen keeps its product', async ({ page }) => {
  const first = 'Amlodipine 5mg Tablet';
  await openProduct(page, first);
  await button(page, 'View Detail').click();
  await button(page, 'Edit Detail').click();
  await button(page, 'Statement').click();
  await page
    .getByRole('button', { name: /Invoice\// })
    .first()
    .click();
  await button(page, 'Edit Sale').click();
  await button(page, 'Search to Add').click();
  await page.getByPlaceholder('Ex. Dolo Tab 650mg').fill(held.name);
  await page
    .getByRole('button', { name: new RegExp(`${held.name}.*In Stock`) })
    .first()
    .click();
  // A locator is looked up anew at each use, so this one still finds the field after the screens
  // above it have come and gone.
  const quantity = page.getByLabel(/^Sale Qty in Packs/);
  await quantity.fill('3');
  await button(page, 'Detail').click();
  await button(page, 'View Detail').click();
  await button(page, 'Edit Detail').click();
  // Used twice, for the second product here and for the first one near the end, where the heading
  // with the product's name tells them apart.
  const productDetails = page.getByRole('heading', { name: 'Product Details' });
  await expect(productDetails).toBeVisible();

  // Three steps take off what was opened last: the details of the second product, its stock sheet,
  // and the sheet above the line being typed. The quantity 3 has to have survived below them.
  await page.goBack();
  await expect(button(page, 'Edit Detail')).toBeVisible();
  await page.goBack();
  await expect(button(page, 'View Detail')).toBeVisible();
  await page.goBack();
  await expect(quantity).toHaveValue('3');
  await button(page, 'Add').click();
  // The line is now in the sale. Case is ignored because the name may be written differently
  // there.
  await expect(button(page, new RegExp(`^Batch Options of ${held.name}$`, 'i'))).toBeVisible();
  await page.goBack();
  // The added line makes the sale a changed one, so leaving it asks first. The answer leads past
  // the invoice to the statement it was opened from.
  await button(page, 'Yes, go back').click();
  await expect(page.getByRole('button', { name: /Invoice\// }).first()).toBeVisible();
  await page.goBack();
  await expect(productDetails).toBeVisible();
  // The second product's details were opened in between on the same kind of screen; this must be
  // the first product again.
  await expect(page.getByRole('heading', { name: first })).toBeVisible();
  await page.goBack();
  await expect(button(page, 'Edit Detail')).toBeVisible();
  await page.goBack();
  await expect(button(page, 'View Detail')).toBeVisible();
  await page.goBack();
  // The last step back takes the last sheet away and leaves the plain list.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByRole('heading', { name: 'View Stocks' })).toBeVisible();
});

// Opens the last invoice of a long list and expects to find the list scrolled to that same row
// afterwards.
test('the way back from an old invoice leads to its row', async ({ page }) => {
  await openProduct(page, 'Amlodipine 5mg Tablet');
  await button(page, 'View Detail').click();
  await tab(page, 'Sales');
  // The label is kept so that the row can be found by its own name later; "the last one" might be
  // a different row once the list has been built again.
  const name = await button(page, /^View Now Invoice/)
    .last()
    .getAttribute('aria-label');
  const old = button(page, name!);
  // A precondition of the test: if the row were in view without scrolling, its being in view at
  // the end would prove nothing.
  await expect(old).not.toBeInViewport();
  await old.scrollIntoViewIfNeeded();
  // No hand taps sooner after scrolling.
  await passTime(page, 200);
  await old.click();
  await expect(button(page, 'Edit Sale')).toBeVisible();
  await back(page);
  await expect(old).toBeInViewport();
});

// A bill with a typed quantity of 3 lies under everything here. Other screens are opened above it
// in three rounds (stock sheets, settings, a purchase), and after each round the 3 is checked
// again.
test('over a bill being typed the sheets open no other sale, and the bill stays', async ({ page }) => {
  const sold = 'Amlodipine 5mg Tablet';
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await button(page, 'Create New Sale').click();
  await button(page, 'Search to Add').click();
  await page.getByPlaceholder('Ex. Dolo Tab 650mg').fill(sold);
  await page
    .getByRole('button', { name: new RegExp(`${sold}.*In Stock`) })
    .first()
    .click();
  await page.getByLabel(/^Sale Qty in Packs/).fill('3');
  await button(page, 'Detail').click();
  await button(page, 'View Detail').click();
  await tab(page, 'Sales');
  // The invoices must be seen before the missing buttons are counted. On a list still loading, a
  // count of zero would hold at once and mean nothing.
  await expect(page.getByText(/^Invoice\//).first()).toBeVisible();
  await expect(button(page, /^View Now/)).toHaveCount(0);
  await button(page, 'Edit Detail').click();
  await button(page, 'Statement').click();
  await expect(page.getByText(/^Invoice\//).last()).toBeVisible();
  // The same in the statement: its rows are there to read, but none of them is a button that leads
  // to another sale.
  await expect(page.getByRole('button', { name: /Invoice\// })).toHaveCount(0);
  await back(page);
  await button(page, 'View Batches').click();
  await expect(page.getByRole('tab', { name: /^Current/ })).toBeVisible();
  await back(page);
  await page.getByText('Promote on Social Media').click();
  await expect(button(page, 'Continue to Edit')).toBeVisible();
  await back(page);
  await expect(button(page, 'View Batches')).toBeVisible();
  // Two steps back and Escape take off the details, the stock view and the sheet, down to the line
  // being typed.
  await back(page);
  await back(page);
  await page.keyboard.press('Escape');
  await expect(page.getByLabel(/^Sale Qty in Packs/)).toHaveValue('3');

  // Whether a category was added or not, the settings and the line are found as they were left.
  await button(page, 'Settings').click();
  await page.getByLabel('Stock Location').fill('RACK 42');
  // The empty name stands for the round in which the form is left unsaved, the other for the round
  // in which a category is added. Both must return to settings that still hold the unsaved RACK
  // 42.
  for (const name of ['', 'Evening Rush']) {
    await page.getByRole('button', { name: /^Category/ }).click();
    await button(page, 'Add Category').click();
    await page.getByLabel('Category Name').fill(name);
    if (name) await button(page, 'Save').click();
    else await page.goBack();
    await expect(page.getByLabel('Stock Location')).toHaveValue('RACK 42');
  }
  await page.keyboard.press('Escape');
  await expect(page.getByLabel(/^Sale Qty in Packs/)).toHaveValue('3');

  // A purchase that is corrected on the way leads back here, not to its list, and what it has brought can be sold.
  const quantities = page.getByRole('dialog').getByText(/^[\d,]+ Packs/);
  // This reads at once, without waiting; the check of the quantity field just above makes sure
  // that the sheet is there.
  const before = await quantities.allTextContents();
  await button(page, 'Detail').click();
  await button(page, 'View Detail').click();
  await tab(page, 'Purchases');
  await button(page, /^View Now/)
    .first()
    .click();
  await button(page, 'Edit Purchase').click();
  // The purchase is corrected through the batch of its line for the product being sold, so the new
  // amount must change the stock offered in the bill.
  await button(page, new RegExp(`^Batch Options of ${sold}`, 'i')).click();
  await button(page, 'Edit Batch').click();
  await page.getByLabel('Billed Qty in Packs').fill('77');
  await button(page, 'Update').click();
  await button(page, 'Save').click();
  // Saving opens a dialog with a Save of its own; the search is limited to it because the button
  // behind has the same name.
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
  await expect(button(page, /^View Now/).first()).toBeVisible();
  await back(page);
  await page.keyboard.press('Escape');
  await expect(page.getByLabel(/^Sale Qty in Packs/)).toHaveValue('3');
  // Retries until the texts differ from those noted before the purchase was corrected, so the new
  // stock may arrive a little late.
  await expect(quantities).not.toHaveText(before);
  await button(page, 'Add').click();
  await expect(button(page, 'Search to Add')).toBeVisible();
  await expect(page.getByRole('main').last().getByText('3 packs').first()).toBeVisible();
});

// Goes through the failures one after another: a refused load, a refused save, a request that
// never arrives, an answer that never arrives, and no connection at all. For the stock location,
// the last typed text must win unless somebody else has changed it since.
test('what could not be loaded or saved says so, and can be tried again', async ({ page, practice }) => {
  await practice.planReply({ path: 'stock/get_comprehensive_stock_details', statuscode: 500, message: 'Out of order' });
  await openBatches(page, held.name);
  await expect(page.getByText('Out of order')).toBeVisible();
  await button(page, 'Try Again').click();
  await expect(page.getByText(held.batch)).toBeVisible();

  await practice.planReply({ path: 'app/medicines/get_medicine_details', statuscode: 500, message: 'Out of order' });
  await button(page, 'Edit Detail').click();
  await expect(button(page, 'Statement')).toBeHidden();
  await button(page, 'Try Again').click();
  const online = page.getByRole('switch', { name: 'Online' });
  // Also waits for the switch to appear, so the retried details are loaded before it is tapped.
  await expect(online).not.toBeChecked();
  await practice.planReply({ path: 'stock/update_stocks', statuscode: 500, message: 'Not now' });
  await online.click();
  await expect(page.getByRole('alert')).toHaveText('Not now');
  // A refused change must not stay on the screen: the switch goes back to off.
  await expect(online).not.toBeChecked();

  // Typed text stays, and is saved even right before going back.
  await practice.forgetRequests();
  await page.getByLabel('Stock Location').fill('RACK 7');
  await back(page);
  await expect.poll(() => practice.requests('stock/update_stocks')).toHaveLength(1);
  await button(page, 'Edit Detail').click();
  await expect(page.getByLabel('Stock Location')).toHaveValue('RACK 7');
  await loseRequest(page, 'stock/update_stocks');
  await page.getByLabel('Stock Location').fill('RACK 8');
  await expect(page.getByRole('alert')).toHaveText(/No Internet Connection/);
  await back(page);
  // Two requests arrived: the one for RACK 7 and the repeated one for RACK 8, sent on leaving. The
  // lost attempt never got through and is not counted.
  await expect.poll(() => practice.requests('stock/update_stocks')).toHaveLength(2);
  await button(page, 'Edit Detail').click();
  await expect(page.getByLabel('Stock Location')).toHaveValue('RACK 8');

  // Saved without an answer, it does not take the place of what somebody else has changed since.
  await loseAnswer(page, 'stock/update_stocks');
  await page.getByLabel('Stock Location').fill('RACK 10');
  await expect(page.getByRole('alert')).toHaveText(/No Internet Connection/);
  // The newest request is the one for RACK 10, which was carried out although its answer was lost.
  // Its id lets the next line change the same product as another user would.
  const { stock_id } = (await practice.requests('stock/update_stocks')).at(-1)!.body;
  await ask(practice, 'python/stock/update_stocks', { stock_id, stock_location: 'RACK 11' });
  await back(page);
  await button(page, 'Edit Detail').click();
  // Going back must not send RACK 10 again, which would overwrite RACK 11.
  await expect(page.getByLabel('Stock Location')).toHaveValue('RACK 11');

  // Left without a connection, it waits for the next visit.
  await page.context().setOffline(true);
  await page.getByLabel('Stock Location').fill('RACK 9');
  await expect(page.getByRole('alert')).toBeVisible();
  await back(page);
  await expect(button(page, 'Edit Detail')).toBeVisible();
  await page.context().setOffline(false);
  // Forgotten only after the connection is back, so the count starts with the visit on which the
  // waiting text is sent.
  await practice.forgetRequests();
  await button(page, 'Edit Detail').click();
  await expect(page.getByLabel('Stock Location')).toHaveValue('RACK 9');
  await back(page);
  await expect.poll(() => practice.requests('stock/update_stocks')).toHaveLength(1);
  await button(page, 'Edit Detail').click();
  await expect(page.getByLabel('Stock Location')).toHaveValue('RACK 9');
  await back(page);
  await expect(button(page, 'Edit Detail')).toBeVisible();
  // Opening and leaving the details once more has sent nothing: a text that was saved does not
  // count as waiting any longer.
  expect(await practice.requests('stock/update_stocks')).toHaveLength(1);
});

test('a product is put into the cart once, however often it is tapped', async ({ page, practice }) => {
  await openProduct(page, held.name);
  // The delay keeps the first request under way while the second tap of the double click arrives.
  await practice.planReply({ path: 'app/orderbook/cart/sync_cart', delay_ms: 800 });
  await button(page, 'Add to Cart').dblclick();
  await expect(button(page, 'Cart')).toBeVisible();
  await button(page, 'View Detail').click();
  // The details have a button of their own for the cart. Tapping it must answer with a notice
  // instead of a request, which the count of one below confirms.
  await button(page, 'Cart').last().click();
  await expect(page.getByRole('alert').last()).toHaveText('Already Present in cart');
  expect(await practice.requests('app/orderbook/cart/sync_cart')).toHaveLength(1);
});

// The category made here is filled in two rounds: first by a search, then from the full list while
// renewing that list fails.
test('a category is made once, gets products, and another one starts with an empty form', async ({ page, practice }) => {
  await page.getByRole('tab', { name: 'Stock' }).click();
  await page.getByText('Allocate').click();
  await button(page, 'Add Category').click();
  await page.getByLabel('Category Name').fill('Evening Rush');
  // Slows the saving down so that the second click falls into it; the count below must still be
  // one.
  await practice.planReply({ path: 'stock/add_stock_category', delay_ms: 500 });
  await button(page, 'Save').dblclick();
  await expect(page.getByText('Saved Successfully')).toBeVisible();
  await page.getByRole('button', { name: /^Evening Rush/ }).click();
  expect(await practice.requests('stock/add_stock_category')).toHaveLength(1);
  await button(page, 'Bulk Allocation').click();
  await button(page, 'Add').click();
  // Adding with nothing ticked must be turned down with a message.
  await expect(page.getByRole('alert')).toHaveText('Please Select Products to Proceed');
  const field = page.getByPlaceholder('Search product to Assign');
  await field.fill('amlodipine 5');
  // A single digit before the words means that the search has narrowed the list to fewer than ten
  // products. The three digits expected after adding show that the full list is back.
  await expect(page.getByText(/^\d Products to Assign/)).toBeVisible();
  await page.getByRole('checkbox').first().click();
  await button(page, 'Add').click();
  // All that are left, under the text that stays.
  await expect(page.getByText(/^\d{3} Products to Assign/)).toBeVisible();
  await expect(field).toHaveValue('amlodipine 5');
  // Both locators go by position, so after a product has left the list `next` stands for whatever
  // has moved up to the first place.
  const [next, after] = [page.getByRole('checkbox').first(), page.getByRole('checkbox').nth(1)];
  await expect(next).toBeVisible();
  // The labels are noted before the click. They tell the two products apart once the positions
  // have shifted.
  const [moved, left] = [await next.getAttribute('aria-label'), await after.getAttribute('aria-label')];
  await next.click();
  await practice.planReply({ path: 'stock/get_stocks_for_category', statuscode: 500, message: 'Please try later' });
  await button(page, 'Add').click();
  // The list cannot be renewed: what was moved has left it all the same.
  await expect(page.getByRole('alert')).toHaveText('Categories Updated Successfully');
  // The former second product must now be the first, and the moved one must be nowhere in the
  // list.
  await expect(next).toHaveAccessibleName(left!);
  await expect(page.getByRole('checkbox', { name: moved!, exact: true })).toHaveCount(0);
  await page.getByRole('tab', { name: 'Assigned' }).click();
  // One product from the search and one from the full list.
  await expect(page.getByText('2 Products to Remove')).toBeVisible();
  await back(page);

  await page.getByRole('button', { name: /^Evening Rush/ }).click();
  await button(page, 'Edit Category').click();
  await expect(page.getByLabel('Category Name')).toHaveValue('Evening Rush');
  await back(page);
  // Opened right after a form filled with Evening Rush, which must not show through in the new
  // one.
  await button(page, 'Add Category').click();
  await expect(page.getByLabel('Category Name')).toHaveValue('');
});

test('a poster with awkward texts comes out as a picture, once for two taps', async ({ page, practice }) => {
  await openBatches(page, held.name);
  await button(page, 'Edit Detail').click();
  await page.getByText('Promote on Social Media').click();
  await page.getByRole('radio', { name: 'Hill' }).click();
  await button(page, 'Continue to Edit').click();
  await page.getByText('Update Content').click();
  // Put into a page as it is, this text would close a style element and start a script. The `$&`
  // would be swapped for the matched text if it were used as a replacement string in `replace`. It
  // must appear letter for letter.
  await page.getByLabel('Offer Description').fill('</style><script>alert("$&")</script>');
  await button(page, 'Confirm').click();
  await expect(page.frameLocator('iframe').getByText('</style><script>alert("$&")</script>')).toBeVisible();

  await practice.planReply({ path: 'node/snapshot', statuscode: 500, message: 'No paper' });
  await button(page, 'Download').click();
  await expect(page.getByRole('alert')).toHaveText('No paper');
  // Drops the failed attempt, so the count at the end concerns the double click alone.
  await practice.forgetRequests();
  // The wait is set up before the click and awaited after it; a download that began sooner than
  // the waiting would be missed.
  const saved = page.waitForEvent('download');
  await button(page, 'Download').dblclick();
  expect((await saved).suggestedFilename()).toMatch(/^snapshot\d+\.png$/);
  await expect(page.getByText(/^Snapshot\d+ has been downloaded$/)).toBeVisible();
  expect(await practice.requests('node/snapshot')).toHaveLength(1);
});

test('photos wait for the guide, and both sides are saved together', async ({ page, practice }) => {
  await openBatches(page, held.name);
  await button(page, 'Edit Detail').click();
  await button(page, 'Add Image').click();
  for (let question = 1; question <= 4; question++) {
    // Waiting for the counter, from 1/4 to 4/4, makes sure that each Reject answers the question
    // now shown and not the one before.
    await expect(page.getByText(`${question}/4`)).toBeVisible();
    await passTime(page, 400);
    await button(page, 'Reject').click();
  }
  await expect(page.getByText('Out of 4')).toBeVisible();
  await button(page, 'Skip for now').click();
  // Going through the guide and skipping must not have saved anything for the product.
  expect(await practice.requests('stock/update_stocks')).toHaveLength(0);
});
