/*
 * Enters a purchase bill in the browser and returns, for each named deed, the longest time the
 * page gave no answer. One line is made through the screens and multiplied in the store; only then
 * do slowDown and the watch begin, so sign-in and set-up are not among the results. The second
 * half alters the reply of the bill detection to hold as many products and goes through their
 * mapping and check. All steps share one page, and each needs the screen that the step before has
 * left open.
 */
import type { Page } from '@playwright/test';

import type { Bench } from './AppWrapper.tsx';
import { button, signIn, watchPauses } from './pauses.ts';

/**
 * Exists in the page only, where the bench build puts it on globalThis, so it can be used just
 * inside functions given to page.evaluate.
 */
declare const bench: Bench;

const PRODUCT = 'Bravanox 40iu/ml Injection';
const DISTRIBUTOR = 'Anjanvel Medico Agencies';
/**
 * Takes the last match in the document: a label found twice would otherwise make Playwright refuse
 * to act.
 */
const field = (page: Page, label: string | RegExp) => page.getByLabel(label, { exact: true }).last();

async function startPurchase(page: Page, way: string) {
  await page.getByRole('tab', { name: 'Purchase', exact: true }).click();
  await button(page, 'Add Purchase').click();
  await page.getByRole('button', { name: new RegExp(way) }).click();
}

/** Opens the search and picks the product, which leads to the form of its batch. */
async function pickProduct(page: Page, batch: string) {
  await button(page, 'Search to Add').click();
  await page.getByPlaceholder('Ex. Dolo Tab 650mg').fill(PRODUCT);
  await page
    .getByRole('button', { name: new RegExp(PRODUCT) })
    .first()
    .click();
  await button(page, 'Batch No').click();
  await page.getByPlaceholder('Search Stock Batches').fill(batch);
  await button(page, `Create Batch '${batch}'`).click();
  await field(page, 'Batch Expiry Date, month').pressSequentially('0529');
}

/** A long bill out of one that the screens themselves have made, with all that a line carries. */
const growBill = (page: Page, lines: number) =>
  page.evaluate(async (count) => {
    // Needs a bill with at least one line. Without it line is undefined and reading its
    // medicine_name throws.
    const [line] = bench.store.getState().addPurchase.products_purchased;
    // A count of 3 gives the batches ZQ0, ZQ1 and ZQ2 and names ending in 0, 1 and 2; the rest is
    // a deep copy of the first line.
    const products_purchased = Array.from({ length: count }, (_, at) => ({
      ...structuredClone(line),
      medicine_name: `${String(line.medicine_name)} ${at}`,
      batch_no: `ZQ${at}`,
    }));
    bench.store.dispatch(bench.updatePurchase({ products_purchased }));
    await bench.rnPersistor.flush();
  }, lines);

/** The sample bill of the practice back end with as many products as asked for, all of them known. */
const growDetectedBill = (page: Page, lines: number) =>
  page.route('**/invoice/detect', async (route) => {
    const response = await route.fetch();
    const json = (await response.json()) as { data: { invoice: { products: object[] } } };
    const { invoice } = json.data;
    // Leaves out the last product of the sample. At least one must remain, or the remainder below
    // has nothing to count by.
    const known = invoice.products.slice(0, -1);
    // Goes round the known products: with 3 of them, 5 lines take 0, 1, 2, 0, 1, told apart by the
    // batches B0 to B4. As invoice belongs to json, this changes what is sent below.
    invoice.products = Array.from({ length: lines }, (_, at) => ({ ...known[at % known.length], batch_no: `B${at}` }));
    await route.fulfill({ response, json });
  });

/** The longest time without an answer to the user during and after each deed on a long bill. */
export async function timePurchase(page: Page, url: string, lines: number, slowDown: () => Promise<unknown>) {
  await signIn(page, url);
  await startPurchase(page, 'Add Bill Manually');
  await page.getByPlaceholder('Search by Name or Gstin').fill(DISTRIBUTOR);
  await page
    .getByRole('button', { name: new RegExp(DISTRIBUTOR) })
    .last()
    .click();
  await pickProduct(page, 'ZQ0');
  await field(page, 'Billed Qty in Packs').fill('10');
  await field(page, /^Purchase Rate/).fill('100');
  await button(page, 'Add').last().click();
  // The line must have arrived before growBill copies it.
  await page.getByText('ZQ0', { exact: true }).last().waitFor();
  await growBill(page, lines);
  // Leaves the bill, so that the first deed measures a real opening of it.
  await page.evaluate(() => bench.openRoute('ScrViewPurchases'));
  await page.waitForTimeout(4000);
  await slowDown();
  const { pauses, measure, open, press, type } = await watchPauses(page);

  await open('open the bill', 'ScrAddPurchase');
  await type('type the invoice number', field(page, 'Invoice Number'), 'AB/2045');

  await pickProduct(page, 'NEW1');
  await type('type a quantity in the batch form', field(page, 'Billed Qty in Packs'), '12');
  await type('type a rate in the batch form', field(page, /^Purchase Rate/), '85.5');
  await press('add the line', button(page, 'Add').last());

  // A locator looks anew at each click, so after the change it finds the first line as it is drawn
  // then.
  const options = button(page, /^Batch Options of/).first();
  await options.click();
  await press('open a line', button(page, 'Edit Batch'));
  await type('type a quantity in a line', field(page, 'Billed Qty in Packs'), '5');
  await press('change the line', button(page, 'Add').last());
  await options.click();
  await press('delete a line', button(page, 'Delete Batch'));

  // The count is back where it began: of 100 lines, one more was added and one deleted.
  await press('close the list of lines', button(page, new RegExp(`^${lines} +Products`)));
  await button(page, /^Bill Discount/).click();
  await type('type a bill discount in percent', field(page, 'In Percent'), '2.5');
  await type('type a bill discount in rupees', field(page, 'In Amount'), '120');
  await button(page, /^Custom Charge/).click();
  await button(page, /^Type of Charge/).click();
  await page.getByRole('button', { name: 'Freight' }).first().click();
  await type('type a charge', field(page, 'Enter Amount'), '150.5');
  await press('add the charge', button(page, 'Add').last());
  await press('open the payment', button(page, 'Save').last());
  await page.getByRole('radio', { name: 'Paid/Cash' }).click();
  await type('type the amount paid', field(page, 'Amount Paid'), '500');

  // Has to be in place before the upload, since only requests made after it are caught.
  await growDetectedBill(page, lines);
  await page.evaluate(() => bench.openRoute('ScrViewPurchases'));
  await startPurchase(page, 'Scan a Bill Picture');
  // Waiting starts before the click, or the event could pass unseen. It is awaited only inside the
  // measured deed.
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Upload via Gallery').click();
  const file = { name: 'bill.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('one') };
  await measure('read a bill', async () => (await chooser).setFiles(file));
  await page
    .getByRole('button', { name: /^Product Mapping/ })
    .first()
    .click();
  await type('search a product for a row', page.getByPlaceholder('Ex. Dolo Tab 650mg'), 'Brava');
  await page
    .getByRole('button', { name: new RegExp(PRODUCT) })
    .first()
    .click();
  await press('remove a row', button(page, /^Remove /).first());
  await press('finish the mapping', button(page, 'Finish Mapping'));
  await type('type a quantity in the check', field(page, 'Billed Qty in Packs'), '5');
  await type('type a rate in the check', field(page, /^Purchase Rate/), '5');
  await press('go to the next product', button(page, 'Next'));
  return pauses;
}
