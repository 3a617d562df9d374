import type { Locator, Page } from '@playwright/test';

import type { Bench } from './AppWrapper.tsx';

declare const bench: Bench;
declare global {
  // eslint-disable-next-line no-var
  var longestPause: number;
}

const PRODUCT = 'Bravanox 40iu/ml Injection';
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

async function signIn(page: Page, url: string) {
  await page.goto(`${url}/authenticate/9000000001/123456`);
  await page.getByLabel('Setup 4-digit Password').fill('2580');
  await page.getByLabel('Enter Password Again').fill('2580');
  await button(page, 'Continue').click();
  await page.getByRole('tab', { name: 'Home' }).waitFor();
}

/** Opens the search and picks the product, which leads to the line editor. */
async function pickProduct(page: Page) {
  await button(page, 'Search to Add').click();
  await page.getByPlaceholder('Ex. Dolo Tab 650mg').fill(PRODUCT);
  await page.getByRole('button', { name: new RegExp(`${PRODUCT}.*In Stock`) }).first().click();
  await page.getByLabel('Sale Qty in Packs').waitFor();
}

/** A long bill out of one that the screens themselves have made, with all that a line carries. */
const growBill = (page: Page, lines: number) =>
  page.evaluate(async (count) => {
    const [line] = bench.store.getState().addSale.products_sold;
    const products_sold = Array.from({ length: count }, (_, at) => ({
      ...line,
      batch_id: 900_000 + at,
      medicine_name: `${String(line.medicine_name)} ${at}`,
      batches: structuredClone(line.batches),
    }));
    bench.store.dispatch(bench.updateAddSaleState({ products_sold: [line, ...products_sold.slice(1)] }));
    await bench.rnPersistor.flush();
  }, lines);

const watchPauses = (page: Page) =>
  page.evaluate(() => {
    const channel = new MessageChannel();
    let last = performance.now();
    channel.port1.onmessage = () => {
      const now = performance.now();
      globalThis.longestPause = Math.max(globalThis.longestPause, now - last);
      last = now;
      channel.port2.postMessage(null);
    };
    channel.port2.postMessage(null);
  });

/** The longest time without an answer to the user during and after each deed on a long bill. */
export async function timeSale(page: Page, url: string, lines: number, slowDown: () => Promise<unknown>) {
  const pauses: [deed: string, time: number][] = [];
  const measure = async (deed: string, act: () => Promise<unknown>) => {
    await page.evaluate(() => {
      globalThis.longestPause = 0;
    });
    await act();
    await page.waitForTimeout(1500);
    pauses.push([deed, await page.evaluate(() => globalThis.longestPause)]);
  };
  // The place is looked up before: to find a control takes the page longer than to answer it.
  const press = async (deed: string, control: Locator) => {
    await control.scrollIntoViewIfNeeded();
    const { x, y, width, height } = (await control.boundingBox())!;
    await measure(deed, () => page.mouse.click(x + width / 2, y + height / 2));
  };
  const type = async (deed: string, label: string, text: string) => {
    await page.getByLabel(label, { exact: true }).focus();
    await measure(deed, () => page.keyboard.type(text, { delay: 150 }));
  };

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
  await watchPauses(page);

  await measure('open the bill', () => page.evaluate(() => bench.openRoute('ScrAddSales')));
  await pickProduct(page);
  await type('type a quantity in the line editor', 'Sale Qty in Packs', '12');
  await press('add the line', button(page, 'Add'));
  await button(page, new RegExp(`^${lines} Products`)).click();
  await button(page, /^Bill Discount/).click();
  await type('type a bill discount', 'Percentage', '2.5');
  await press('spread it over the lines', button(page, 'Apply to Products'));
  return pauses;
}
