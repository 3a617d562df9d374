/*
 * Enters purchases from a file, once from the picture of a bill and once from a distributor's CSV
 * file. Both tests hand the file over through the browser's file chooser, go through the mapping
 * of its rows to products and end in the same saving step. That step returns the recorded request,
 * which is compared with what the forms showed or what the file held. Failures are planned just
 * before the press that meets them.
 */
import type { Page } from '@playwright/test';

import { button, expect, expiryYear, passTime, signIn, test, type Practice } from './fixtures';

/**
 * The bytes are plain text under the name and type of a JPEG, so the six rows cannot be read from
 * them. The content only makes one upload differ from the next.
 */
const picture = (content: string) => ({ name: 'bill.jpg', mimeType: 'image/jpeg', buffer: Buffer.from(content) });

async function startPurchase(page: Page, way: string) {
  await page.getByRole('tab', { name: 'Purchase', exact: true }).click();
  await button(page, 'Add Purchase').click();
  await page.getByRole('button', { name: new RegExp(way) }).click();
}

async function choose(page: Page, opener: string | RegExp, file: { name: string; mimeType: string; buffer: Buffer }) {
  // Not awaited here: the chooser opens only through the click below, so waiting for it first
  // would never end.
  const chooser = page.waitForEvent('filechooser');
  await button(page, opener).click();
  await (await chooser).setFiles(file);
}

/**
 * Fits a test that saves one purchase: it waits until exactly one request is recorded and returns
 * that one.
 */
async function save(page: Page, practice: Practice) {
  await button(page, 'Save').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
  await expect.poll(() => practice.requests('purchase/add_purchase')).toHaveLength(1);
  const [request] = await practice.requests('purchase/add_purchase');
  return request;
}

test('a photographed bill is mapped, checked and saved, and a second bill begins without its rows', async ({
  page,
  practice,
}) => {
  await signIn(page);
  await startPurchase(page, 'Scan a Bill Picture');
  await choose(page, 'Upload via Gallery', picture('one'));
  await expect(page.getByText('Verify Mappings (6 Products)')).toBeVisible();
  await button(page, 'Finish Mapping').click();
  await expect(page.getByText('Medicine not selected for Row: 6')).toBeVisible();

  await page.getByRole('button', { name: 'Back' }).click();
  await button(page, 'Yes, go back').click();
  // The failure meets the second bill. With no rows of its own yet it must show 0 products, not
  // the six of the first bill.
  await practice.planReply({ path: 'app/medicines/show_fuzzy_mappings', statuscode: 500, message: 'Please try later' });
  await choose(page, 'Upload via Gallery', picture('two'));
  await expect(button(page, 'Try Again')).toBeVisible();
  await expect(page.getByText('Verify Mappings (0 Products)')).toBeVisible();
  await button(page, 'Try Again').click();
  await expect(page.getByText('Verify Mappings (6 Products)')).toBeVisible();

  await button(page, 'Finish Mapping').click();
  await page.getByText('Search To Map').click();
  await page.getByPlaceholder('Ex. Dolo Tab 650mg').fill('Bravanox');
  await page
    .getByRole('button', { name: /Bravanox/ })
    .first()
    .click();
  await practice.planReply({ path: 'stock/get_stock_details_for_purchase', statuscode: 500, message: 'Stock is being counted' });
  await button(page, 'Finish Mapping').click();
  await expect(page.getByText('Stock is being counted')).toBeVisible();
  await button(page, 'Finish Mapping').click();

  // A double tap accepts one product.
  await expect(page.getByText('Product 1 of 6')).toBeVisible();
  await passTime(page, 500); // a press right after the last one counts for nothing
  const saleRate = page.getByLabel('Sale Rate Including GST');
  const rates: number[] = [];
  // Reads the field once, without waiting for a value. Call it only when the heading names the
  // product and its form has settled.
  const noteRate = async () => rates.push(Number(await saleRate.inputValue()));
  // One less than the proposed rate, so that a rate worked out anew when saving would differ from
  // the one noted.
  await saleRate.fill(String(Number(await saleRate.inputValue()) - 1));
  await noteRate();
  await button(page, 'Next').dblclick();
  await passTime(page, 500);
  await expect(page.getByText('Product 2 of 6')).toBeVisible();
  // Back at the mapping, nothing has to be checked anew.
  await page.goBack();
  await button(page, 'Yes, go back').click();
  await button(page, 'Finish Mapping').click();
  await expect(page.getByText('Product 2 of 6')).toBeVisible();
  await passTime(page, 500);
  // The first rate was noted before the way back to the mapping and is not read again, so the
  // changed figure has to survive that detour to match at the end.
  await noteRate();
  for (const number of [3, 4, 5, 6]) {
    await button(page, 'Next').click();
    await expect(page.getByText(`Product ${number} of 6`)).toBeVisible();
    await passTime(page, 500);
    await noteRate();
  }
  await button(page, 'Add To Purchase List').dblclick();
  await expect(page.getByText('6 Products')).toBeVisible();
  const { statuscode, body } = await save(page, practice);
  expect(statuscode).toBe(200);
  // What a product will sell for is what its form has shown, also where that follows from the margin wanted.
  expect(body.products_purchased.map((line: { batch_sale_rate: number | string }) => Number(line.batch_sale_rate))).toEqual(
    rates,
  );
  await expect(page.getByRole('heading', { name: 'View Purchases' })).toBeVisible();
});

test('a distributor’s file is learnt, read at the next upload, and its purchase names the way', async ({ page, practice }) => {
  await signIn(page);
  await startPurchase(page, 'Upload a CSV File');
  await page.getByPlaceholder('Search by Name or Gstin').fill('Girivana Medico');
  await page
    .getByRole('button', { name: /Girivana Medico/ })
    .first()
    .click();
  await expect(page.getByText('Step 1/3')).toBeVisible();
  const year = expiryYear % 100;
  // The quotes keep the comma of 1,200.50 from splitting the column. The second row is one that no
  // product is meant to match, and two rows leave Free empty.
  const csv = {
    name: 'bill.csv',
    mimeType: 'text/csv',
    buffer: Buffer.from(
      'Item,Batch,Exp,MRP,Rate,Qty,Free,HSN,Pack,Bill No,Bill Date\n' +
        `BRAVANOX 40IU/ML INJ,A1,05/${year},"1,200.50",80,10,1,30049099,1,G-7,03/04/2026\n` +
        `NOBODY KNOWS THIS,B2,06/${year},90,60,5,,30049099,1,G-7,03/04/2026\n` +
        `BRAVANOX 40IU/ML INJ,C3,07/${year},1250,85,4,,30049099,1,G-7,03/04/2026\n`,
    ),
  };
  await choose(page, /Attach a CSV File/, csv);
  await expect(page.getByText('CSV Upload Succeeded')).toBeVisible();
  // A countdown from 15 minutes, caught within its first ten seconds.
  await expect(page.getByRole('timer')).toHaveText(/^14:5\d$/);
  await page.getByRole('button', { name: 'Back' }).click();
  await choose(page, /Attach a CSV File/, csv);
  await expect(page.getByText('Verify Mappings (3 Products)')).toBeVisible();
  // Pressed twice, yet one row goes: 3 become 2. A second press that reached the row moving up
  // would leave 1.
  await button(page, 'Remove NOBODY KNOWS THIS').dblclick();
  await expect(page.getByText('Verify Mappings (2 Products)')).toBeVisible();
  await button(page, 'Finish Mapping').dblclick();
  await expect(page.getByLabel('Invoice Number')).toHaveValue('G-7');

  const { statuscode, body } = await save(page, practice);
  // The date is read day first, so 03/04/2026 is sent as 3 April. The id is only checked for being
  // there.
  expect([statuscode, body.purchase_invoice_date, Boolean(body.purchase_csv_import_method_id)]).toEqual([
    200,
    '2026-04-03',
    true,
  ]);
  // Lists must agree in length, so the removed row B2 may not turn up, while further fields of a
  // line are ignored. An expiry month is sent as its first day.
  expect(body.products_purchased).toMatchObject([
    { batch_no: 'A1', batch_expiry_date: `${expiryYear}-05-01`, batch_mrp: 1200.5, purchase_transaction_rate: 80 },
    { batch_no: 'C3', batch_expiry_date: `${expiryYear}-07-01`, batch_mrp: 1250, purchase_transaction_rate: 85 },
  ]);
});
