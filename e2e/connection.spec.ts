/*
 * Checks what becomes of a save when its answer is lost, late or a refusal. Most of the steps add
 * six packs to one known batch and then compare two things: the requests that arrived, with their
 * idempotency keys, and the stock that results. A repeat of the same save must reuse its key,
 * while a new delivery must count on its own. Every test begins signed in, and replies are planned
 * before the press that triggers them.
 */
import { answerToNext, ask, button, expect, loseAnswer, openBatches, passTime, restartAndUnlock, signIn, test } from './fixtures';
import type { Page } from '@playwright/test';

/** A product of the sample pharmacy with one batch of 14 packs. */
const held = { name: 'Bravanox 40iu/ml Injection', batch: 'GF85277' };
const path = 'stock/add_new_batch';

/**
 * Goes the whole way from the Stock tab, so it also works right after a restart. It ends with the
 * press on save and does not wait for an answer, which lets the callers look at the state in
 * between.
 */
async function addSixPacks(page: Page) {
  await page.getByRole('tab', { name: 'Stock' }).click();
  await page.getByRole('button', { name: 'Add Product' }).click();
  await page.getByPlaceholder('Eg. Dolo Tab 650mg').fill(held.name);
  await page.getByRole('button', { name: new RegExp(`${held.name}.*In Stock`) }).click();
  await page.getByRole('button', { name: 'Batch No' }).click();
  await page.getByRole('button', { name: held.batch }).click();
  await page.getByLabel('Number of packs').fill('6');
  await saveButton(page).click();
}

/**
 * The button is called either Update or Add; the anchors keep out longer names such as 'Add
 * Product'.
 */
const saveButton = (page: Page) => page.getByRole('button', { name: /^(Update|Add)$/ });

/**
 * 14 packs held and 6 added make 20; a save carried out twice would show 26.
 */
async function expectTwentyPacks(page: Page) {
  await openBatches(page, held.name);
  await expect(page.getByText(held.batch)).toBeVisible();
  await expect(page.getByText('20 Packs').last()).toBeVisible();
}

test.beforeEach(({ page }) => signIn(page));

test('a save whose answer was lost is done once, however often it is tried', async ({ page, practice }) => {
  await loseAnswer(page, path);
  await addSixPacks(page);
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();
  await saveButton(page).click();
  await expect(page.getByText('View Stocks')).toBeVisible();
  const keys = (await practice.requests(path)).map((request) => request.idempotency_key);
  // Fixes both the number of requests, two, and that they share one key.
  expect(keys).toEqual([keys[0], keys[0]]);
  await expectTwentyPacks(page);
});

test('packs that went to the wrong batch before the answer was lost go to the right one', async ({ page, practice }) => {
  await loseAnswer(page, path);
  await addSixPacks(page);
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();
  await page
    .getByRole('textbox', { name: /Batch No/ })
    .last()
    .fill('GF85278');
  await saveButton(page).click();
  await expect(page.getByText('View Stocks')).toBeVisible();
  const { data } = await ask(practice, 'node/app/medicines/search_medicines', { search_text: held.name });
  const { stock_id } = data.medicines[0];
  const { batches } = (await ask(practice, 'python/stock/get_stock_batches', { stock_id })).data;
  // The order of the answer does not matter: sort() compares the pairs as text, which puts GF85277
  // before GF85278. The 14 shows that the first attempt no longer counts for the wrong batch.
  expect(batches.map((batch: Record<string, unknown>) => [batch.batch_no, batch.number_of_packs]).sort()).toEqual([
    [held.batch, 14],
    ['GF85278', 6],
  ]);
});

test('a save is done once when the application is started again before the answer', async ({ page, practice }) => {
  await practice.planReply({ path, delay_ms: 30_000 });
  await addSixPacks(page);
  // The restart must not come before the request has arrived, or there would be no unanswered save
  // to ask about.
  await expect.poll(() => practice.requests(path)).toHaveLength(1);
  await restartAndUnlock(page);
  await addSixPacks(page);
  await expect(page.getByText(/^"6 packs of GF85277 \(.+\)" was sent at .* and got no answer/)).toBeVisible();
  await page.getByRole('button', { name: 'The same' }).click();
  await expect(page.getByText('View Stocks')).toBeVisible();
  // Another delivery on the same day is another one.
  await addSixPacks(page);
  // The unanswered save, its confirmed repeat and the new delivery make three requests but two
  // additions: 14 + 6 + 6 = 26.
  await expect.poll(() => practice.requests(path)).toHaveLength(3);
  await openBatches(page, held.name);
  await expect(page.getByText('26 Packs').last()).toBeVisible();
});

test('whoever goes on during a save keeps what he types next, and hears of a refusal there', async ({ page, practice }) => {
  // Hides the path of the same name above for this test.
  const path = 'stock/add_stock_category';
  const name = page.getByLabel('Category Name');
  await page.getByRole('tab', { name: 'Stock' }).click();
  await page.getByText('Allocate').click();
  await button(page, 'Add Category').click();
  // The first round is refused with a message, the second is merely slow and succeeds; in both,
  // the form is left and opened anew within the two seconds.
  for (const refusal of [{ statuscode: 500, message: 'Not now' }, {}]) {
    await name.fill('Evening Rush');
    await practice.planReply({ path, delay_ms: 2000, ...refusal });
    const answer = answerToNext(page, path);
    await button(page, 'Save').click();
    await page.getByRole('button', { name: 'Back' }).last().click();
    await button(page, 'Add Category').click();
    await name.fill('Night');
    await answer;
    // That the first one is saved would pass for a word on the second.
    await expect(page.getByRole('alert')).toHaveText(refusal.message ? ['Not now'] : []);
  }
  // A saved form closes after its message.
  await passTime(page, 1500);
  // If the first save closed whatever form is open, this field would be gone by now.
  await expect(name).toHaveValue('Night');
});
