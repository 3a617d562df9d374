/*
 * Changes the stock through the screens and checks that the change lasts: a new batch, more packs,
 * a corrected batch, a new product with its company, and product settings. Each test ends by
 * restarting the application and reading the result again. The helpers leave a screen open for the
 * next step, so their order matters: the search first, then the choice of a product, then the
 * batch form. The expected counts presuppose that the held batch begins at its 14 packs, although
 * one test raises that figure and another replaces it.
 */
import {
  answerToNext,
  editBatch,
  expect,
  loseAnswer,
  openBatches,
  openProduct,
  restartAndUnlock,
  signIn,
  test,
} from './fixtures';
import type { Page } from '@playwright/test';

/** A product of the sample pharmacy with one batch of 14 packs, and one that it does not deal in. */
const held = { name: 'Bravanox 40iu/ml Injection', batch: 'GF85277' };
const notHeld = 'Bravabact 2% Cream';

const openStocks = (page: Page) => page.getByRole('tab', { name: 'Stock' }).click();

/** Whatever was only kept on the screen or in the application is gone by then. */
async function openBatchesAfterRestart(page: Page, product: string) {
  await restartAndUnlock(page);
  await openBatches(page, product);
}

/**
 * Stops at the list of results. The caller picks a product there, or goes on to create one that
 * the list lacks.
 */
async function searchToAdd(page: Page, text: string) {
  await openStocks(page);
  await page.getByRole('button', { name: 'Add Product' }).click();
  await page.getByPlaceholder('Eg. Dolo Tab 650mg').fill(text);
}

/** As fast as the keyboard's next key leads from figure to figure. */
async function enterNewBatch(page: Page, number: string, packs: string) {
  await page.getByRole('button', { name: 'Batch No' }).click();
  await page.getByPlaceholder('Search Stock Batches').fill(number);
  await page.getByRole('button', { name: `Create Batch '${number}'` }).click();
  // Keys typed on the keyboard go to whatever has the focus, so the typing must not begin before
  // the month has it.
  await expect(page.getByLabel('Batch Expiry Date, month')).toBeFocused();
  // Month and year are typed in one run, 05 and then 39. That works only because the focus moves
  // on by itself once the month has its two digits.
  await page.keyboard.type('0539');
  // Each round presses Enter to reach the next field and then types. An empty text leaves a field
  // as it stands, so 80 lands in the third field after the expiry date and the packs in the sixth.
  // A field added or moved in the form shifts these figures.
  for (const figure of ['', '', '80', '', '', packs]) {
    await page.keyboard.press('Enter');
    await page.keyboard.type(figure);
  }
}

test.beforeEach(({ page }) => signIn(page));

test('a new batch brings a product into the stock', async ({ page, practice }) => {
  await searchToAdd(page, notHeld);
  await page.getByRole('button', { name: notHeld }).click();
  await enterNewBatch(page, 'NEW7', '12');
  await page.getByRole('button', { name: 'Add', exact: true }).dblclick();
  await expect(page.getByRole('button', { name: notHeld })).toBeVisible();
  // The double press on Add must send one request, not two.
  await expect.poll(() => practice.requests('stock/add_new_batch')).toHaveLength(1);

  await openBatchesAfterRestart(page, notHeld);
  for (const text of ['NEW7', '12 Packs', 'Expiry Date: 05/39']) await expect(page.getByText(text).last()).toBeVisible();
});

test('more of a batch that is there already is added to it', async ({ page }) => {
  await searchToAdd(page, held.name);
  await page.getByRole('button', { name: held.name }).click();
  await page.getByRole('button', { name: 'Batch No' }).click();
  await page.getByRole('button', { name: held.batch }).click();
  await page.getByLabel('Number of packs').fill('6');
  await page.getByRole('button', { name: 'Add', exact: true }).click();

  await expect(page.getByText('View Stocks')).toBeVisible();
  await openBatchesAfterRestart(page, held.name);
  await expect(page.getByText(held.batch)).toBeVisible();
  // The 6 packs entered are added to the 14 held, which makes 20. Had they replaced the old
  // figure, 6 would show here.
  await expect(page.getByText('20 Packs').last()).toBeVisible();
});

test('a corrected batch shows at once, and after a restart', async ({ page }) => {
  await openBatches(page, held.name);
  await editBatch(page, held.batch);
  // Typed with its thousands separator, which must not cut the number short: the sheet has to show
  // ₹1,210.75 again.
  await page.getByLabel('MRP Including GST').fill('1,210.75');
  await page.getByLabel('Number of packs').fill('9');
  await page.getByRole('button', { name: 'Update' }).click();

  // Used before and after the restart, so that both looks are held to the same figures. The exact
  // match keeps 9 Packs from being found inside a text such as 19 Packs.
  const expectCorrected = async () => {
    const sheet = page.getByRole('dialog').last();
    await expect(sheet.getByText('9 Packs', { exact: true })).toBeVisible();
    // The sale rate follows from the margin wanted.
    for (const price of ['₹1,210.75', '₹182.12']) await expect(sheet.getByText(price, { exact: true })).toBeVisible();
  };
  await expectCorrected();
  await openBatchesAfterRestart(page, held.name);
  await expectCorrected();
});

test('a product and a company that the catalogue lacks are created with a first batch', async ({ page }) => {
  await searchToAdd(page, 'zaroquent 20');
  await page.getByRole('button', { name: 'Click to Add New' }).click();
  await page.getByRole('button', { name: 'Company Name' }).click();
  await page.getByPlaceholder('eg. Cipla').fill('Zetavida Labs');
  await page.getByRole('button', { name: 'Create Company' }).click();
  await page.getByRole('button', { name: 'Product Form' }).click();
  await page.getByRole('radio', { name: 'Tablet', exact: true }).click();
  await page.getByLabel('Product MRP').fill('121');
  // Set up before the press, as it has to be in place when the answer comes. The form stays open
  // after the failure, and the second try goes out with an MRP of 112 in place of 121.
  await loseAnswer(page, 'app/medicines/add_medicine');
  await page.getByRole('button', { name: 'Create Product' }).click();
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();
  await page.getByLabel('Product MRP').fill('112');
  await page.getByRole('button', { name: 'Create Product' }).click();
  await page.getByRole('button', { name: 'My Product is Not Listed Here' }).click();
  // The batch form takes its MRP from the second try. A 121 here would mean that the figure of the
  // failed one was kept.
  await expect(page.getByLabel('MRP Including GST')).toHaveValue('112');
  await enterNewBatch(page, 'ZQ1', '4');
  await page.getByLabel('HSN Code').fill('30049099');
  await page.getByRole('button', { name: 'Add', exact: true }).click();

  await expect(page.getByText('View Stocks')).toBeVisible();
  await openBatchesAfterRestart(page, 'Zaroquent 20');
  for (const text of ['ZQ1', '4 Packs']) await expect(page.getByText(text).last()).toBeVisible();
});

test('what the settings of a product change stays changed', async ({ page }) => {
  await openProduct(page, held.name);
  await page.getByRole('button', { name: 'Product settings' }).click();
  await page.getByLabel('Stock Location').fill('RACK 42');
  // The settings give way to a screen opened from them, and keep what was typed.
  await page.getByRole('button', { name: /^Category/ }).click();
  await page.getByRole('button', { name: 'Add Category' }).click();
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Update' }).click();
  await expect(page.getByRole('alert')).toHaveText('Updated Successfully');
  await page.getByRole('tab', { name: 'Orderbook' }).click();
  await page.getByText('Override Calculated values').click();
  await page.getByLabel('Minimum Stock Qty (User-Defined)').fill('3');
  // The message of the first save can still stand.
  const saved = answerToNext(page, 'app/stocks/settings/update_stock_settings');
  await page.getByRole('button', { name: 'Update' }).click();
  // The waiting began before the press, because an answer that came in between would be missed.
  // Restarting before the answer could cut the change off.
  await saved;

  await restartAndUnlock(page);
  await openProduct(page, held.name);
  await expect(page.getByRole('dialog').getByText('RACK 42')).toBeVisible();
  await page.getByRole('button', { name: 'Product settings' }).click();
  await page.getByRole('tab', { name: 'Orderbook' }).click();
  await page.getByText('Override Calculated values').click();
  await expect(page.getByLabel('Minimum Stock Qty (User-Defined)')).toHaveValue('3');
});
