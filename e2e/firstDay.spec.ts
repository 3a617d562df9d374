import { readFileSync } from 'node:fs';

import type { Page } from '@playwright/test';

import { button, expect, expectSeen, sampleUsers, signIn, test } from './fixtures';

/** What the page for back ends promises to be enough. */
const replies = JSON.parse(/```json\n(.*?)```/s.exec(readFileSync('docs/back-end.md', 'utf8'))![1]) as Record<string, object>;

/** A back end that knows the paths of its first day, and the keys of what it has saved. It loses the first answer to a sale. */
async function serveFirstDay(page: Page) {
  const sales = new Map<string, Record<string, any>>();
  await page.route('**/backend/**', async (route) => {
    const [, backEnd, path] = /\/backend\/(\w+)\/+(.*)/.exec(route.request().url())!;
    const data = replies[`${backEnd} ${path}`];
    if (!data) return route.fulfill({ status: 404 });
    if (path === 'sale/add_sale') {
      const isFirst = sales.size === 0;
      sales.set(route.request().headers()['idempotency-key'], route.request().postDataJSON());
      if (isFirst) return route.abort();
    }
    return route.fulfill({ json: { statuscode: 200, message: '', data } });
  });
  return sales;
}

async function saveForCash(page: Page) {
  await button(page, 'Save').click();
  await button(page, 'Select Payment Mode').click();
  await page.getByRole('dialog').getByText('Cash', { exact: true }).click();
  await button(page, 'Save').last().click();
}

test('with the replies of the first day a product is billed once, though the first answer is lost', async ({ page }) => {
  const sales = await serveFirstDay(page);
  await signIn(page, sampleUsers.unknown);
  await page.getByRole('tab', { name: 'Sales' }).click();
  await button(page, 'Create New Sale').click();
  await button(page, 'Search to Add').click();
  await page.getByPlaceholder('Ex. Dolo Tab 650mg').fill('brava');
  await page.getByRole('button', { name: /Bravanox/i }).first().click();
  await page.getByLabel('Sale Qty in Packs').fill('2');
  await button(page, 'Add').click();
  await saveForCash(page);
  await expectSeen(page, /No Internet Connection/);
  await saveForCash(page);
  await expectSeen(page, /The bill is saved/);
  expect(Array.from(sales.values(), ({ products_sold, payments }) => [products_sold[0].qty_packs, payments.length])).toEqual([[2, 1]]);
});
