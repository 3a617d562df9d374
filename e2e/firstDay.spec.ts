/*
 * Plays a new shop's first day, from registration to the first bill, against a back end made of
 * nothing but the JSON examples in docs/back-end.md. serveFirstDay must be called before the first
 * page is opened, so that its route catches the requests from the start. It answers them from the
 * examples and keeps the sales it receives, dropping the answer to the first; the test then reads
 * that record to see that the repeated sale was counted once.
 */
import { readFileSync } from 'node:fs';

import type { Page } from '@playwright/test';

import { button, expect, expectSeen, followPasswordLink, sampleUsers, test } from './fixtures';

/** What the page for back ends promises to be enough. */
const examples = readFileSync('docs/back-end.md', 'utf8').matchAll(/```json\n(.*?)```/gs);
/**
 * The blocks are objects whose keys are a back end and a path with a space between them. They are
 * merged into one table, and if a key occurs twice, the later block wins.
 */
const replies: Record<string, object> = Object.assign({}, ...Array.from(examples, ([, json]) => JSON.parse(json)));

/** A back end that knows the paths of its first day, and the keys of what it has saved. It loses the first answer to a sale. */
async function serveFirstDay(page: Page) {
  // Stored by idempotency key: a repeat with the same key overwrites its entry, while one with a
  // new key would add a second sale and fail the test.
  const sales = new Map<string, Record<string, any>>();
  await page.route('**/backend/**', async (route) => {
    // For /backend/node/sale/add_sale this gives 'node' and 'sale/add_sale', looked up as 'node
    // sale/add_sale'.
    const [, backEnd, path] = /\/backend\/(\w+)\/(.*)/.exec(route.request().url())!;
    const data = replies[`${backEnd} ${path}`];
    // A path without an example gets a 404, so the test fails if the app cannot do without
    // something the page does not mention.
    if (!data) return route.fulfill({ status: 404 });
    if (path === 'sale/add_sale') {
      // Must be read before the sale is stored, as the map is no longer empty afterwards. The sale
      // is kept and then the connection is cut, which is how a lost answer looks to the app.
      const isFirst = sales.size === 0;
      sales.set(route.request().headers()['idempotency-key'], route.request().postDataJSON());
      if (isFirst) return route.abort();
    }
    const statuscode = path === 'authenticate/authenticate_device_user' ? 202 : 200;
    return route.fulfill({ json: { statuscode, message: '', data } });
  });
  return sales;
}

async function register(page: Page) {
  await followPasswordLink(page, sampleUsers.unknown);
  await button(page, 'Next').click();
  await page.getByLabel('Business name').fill('Asha Medicals');
  await page.getByLabel('Owner’s Full Name').fill('Asha Verma');
  await page.getByLabel('Business Email ID').fill('asha@pharma.in');
  await page.getByLabel('Business Area Pincode').fill('110001');
  // The district follows from the pincode. Registering before it has come would send the form
  // without it.
  await expect(page.getByLabel('District')).toHaveValue(/Delhi/);
  await button(page, 'Register').click();
  await page.getByRole('tab', { name: 'Stock' }).click();
}

async function addFirstPacks(page: Page) {
  await button(page, 'Add Product').click();
  await page.getByPlaceholder('Eg. Dolo Tab 650mg').fill('brava');
  await page.getByRole('button', { name: /Bravanox/i }).click();
  await button(page, /Batch No/).click();
  await page.getByPlaceholder('Search Stock Batches').fill('GF85277');
  await button(page, "Create Batch 'GF85277'").click();
  // All four digits are typed, key by key, starting in the month field.
  await page.getByLabel('Batch Expiry Date, month').pressSequentially('1030');
  await page.getByLabel('Purchase Rate').fill('120');
  await page.getByLabel('Number of packs').fill('14');
  await button(page, 'Add').click();
}

/**
 * The first Save leads on to the payment, and the last one in the document sends the bill. The
 * test runs this twice, the second time on the bill that got no answer.
 */
async function saveForCash(page: Page) {
  await button(page, 'Save').click();
  await button(page, 'Select Payment Mode').click();
  await page.getByRole('dialog').getByText('Cash', { exact: true }).click();
  await button(page, 'Save').last().click();
}

test('a new shop adds its first packs and bills some of them once, though the first answer is lost', async ({ page }) => {
  const sales = await serveFirstDay(page);
  await register(page);
  await addFirstPacks(page);
  await page.getByRole('tab', { name: 'Sales' }).click();
  await button(page, 'Create New Sale').click();
  await button(page, 'Search to Add').click();
  await page.getByPlaceholder('Ex. Dolo Tab 650mg').fill('brava');
  await page.getByRole('button', { name: /Bravanox/i }).click();
  await page.getByLabel('Sale Qty in Packs').fill('2');
  await button(page, 'Add').click();
  await saveForCash(page);
  await expectSeen(page, /No Internet Connection/);
  await saveForCash(page);
  await expectSeen(page, /The bill is saved/);
  // One entry means both attempts bore the same key. It holds 2 packs and a single payment, so
  // choosing cash again did not add a second one.
  expect(Array.from(sales.values(), ({ products_sold, payments }) => [products_sold[0].qty_packs, payments.length])).toEqual([
    [2, 1],
  ]);

  await button(page, 'Close').click();
  await page.getByRole('tab', { name: 'Sales by Date' }).click();
  await page.getByRole('button', { name: /356/ }).click();
  await expectSeen(page, 'Invoice/1');
});
