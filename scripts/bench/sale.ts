import type { Page } from '@playwright/test';

import type { Bench } from './AppWrapper.tsx';
import { button, signIn, watchPauses } from './pauses.ts';

declare const bench: Bench;

const PRODUCT = 'Bravanox 40iu/ml Injection';

/** Opens the search and picks the product, which leads to the line editor. */
async function pickProduct(page: Page) {
  await button(page, 'Search to Add').click();
  await page.getByPlaceholder('Ex. Dolo Tab 650mg').fill(PRODUCT);
  await page
    .getByRole('button', { name: new RegExp(`${PRODUCT}.*In Stock`) })
    .first()
    .click();
  await page.getByLabel('Sale Qty in Packs').waitFor();
}

/** A long bill out of one that the screens themselves have made, with all that a line carries. */
const growBill = (page: Page, lines: number) =>
  page.evaluate(async (count) => {
    const [line] = bench.store.getState().addSale.products_sold;
    const products_sold = Array.from({ length: count }, (_, at) => ({
      ...line,
      // Products of their own: all lines of one give way when it is added again.
      medicine_id: 900_000 + at,
      stock_id: 900_000 + at,
      batch_id: 900_000 + at,
      medicine_name: `${String(line.medicine_name)} ${at}`,
      batches: structuredClone(line.batches),
    }));
    bench.store.dispatch(bench.updateAddSaleState({ products_sold: [line, ...products_sold.slice(1)] }));
    await bench.rnPersistor.flush();
  }, lines);

/** The longest time without an answer to the user during and after each deed on a long bill. */
export async function timeSale(page: Page, url: string, lines: number, slowDown: () => Promise<unknown>) {
  await signIn(page, url);
  await page.evaluate(() => bench.openRoute('ScrAddSales'));
  await pickProduct(page);
  await page.getByLabel('Sale Qty in Packs').fill('2');
  await button(page, 'Add').click();
  await page.getByText('2 packs', { exact: true }).filter({ visible: true }).first().waitFor();
  await growBill(page, lines);
  await page.evaluate(() => bench.openRoute('ScrViewSales'));
  await page.waitForTimeout(4000);
  await slowDown();
  const { pauses, open, press, type } = await watchPauses(page);

  await open('open the bill', 'ScrAddSales');
  await pickProduct(page);
  await type('type a quantity in the line editor', page.getByLabel('Sale Qty in Packs'), '12');
  await press('add the line', button(page, 'Add'));
  await button(page, new RegExp(`^${lines} Products`)).click();
  await button(page, /^Bill Discount/).click();
  await type('type a bill discount', page.getByLabel('Percentage', { exact: true }), '2.5');
  await press('spread it over the lines', button(page, 'Apply to Products'));
  return pauses;
}
