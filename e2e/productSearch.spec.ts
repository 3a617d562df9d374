/*
 * Drives the product search from two places: a purchase being entered, and a batch being moved to
 * another product. Both tests begin signed in, and each step needs the screen that the one before
 * it opened. The first backs out of its purchase without saving. The second saves and restarts, so
 * that its last checks can only be met by what was stored.
 */
import { editBatch, expect, openBatches, restartAndUnlock, signIn, test } from './fixtures';

test.beforeEach(({ page }) => signIn(page));

test('a product is found for a purchase, by a few letters, and becomes its line', async ({ page, practice }) => {
  await page.getByRole('tab', { name: 'Purchase' }).click();
  await page.getByRole('button', { name: 'Add Purchase' }).click();
  await page.getByText('Add Bill Manually').click();
  const party = page.getByPlaceholder('Search by Name or Gstin');
  await expect(party).toBeFocused();
  // A list that moves, undragged, leaves the keyboard open.
  await page
    .getByRole('button', { name: /Medico|Pharma|Agenc/ })
    .last()
    .scrollIntoViewIfNeeded();
  // Focus lost through the scrolling could go a moment later, and the check below passes at the
  // first look, so it needs this pause to mean anything.
  await page.waitForTimeout(200);
  await expect(party).toBeFocused();
  await party.fill('Anjanvel Medico Agencies');
  await page
    .getByRole('button', { name: /Anjanvel Medico Agencies/ })
    .last()
    .click();
  await page.getByRole('button', { name: 'Search to Add', exact: true }).click();

  const field = page.getByPlaceholder('Ex. Dolo Tab 650mg');
  await expect(field).toBeFocused();
  // A text is no pattern.
  await field.fill('bravanox (');
  // Read as a regular expression, the open bracket would be a syntax error. Either heading will
  // do, since both show that the search came to an end.
  await expect(page.getByText('Did You Mean?').or(page.getByText('No Product Found'))).toBeVisible();
  // Planned before the typing that sends the request. The held reply keeps the progress bar up
  // long enough to be seen, and the longer text is typed while that search can still be under way.
  await practice.planReply({ path: 'app/medicines/search_medicines', delay_ms: 1500 });
  await field.fill('bra');
  await expect(page.getByRole('progressbar')).toBeVisible();
  await field.fill('bravanox');
  await page.getByRole('button', { name: /Bravanox 40iu\/ml Injection.*In Stock/ }).click();

  await page.getByRole('button', { name: 'Batch No' }).click();
  await page.getByPlaceholder('Search Stock Batches').fill('PB1');
  await page.getByRole('button', { name: "Create Batch 'PB1'" }).click();
  await page.getByLabel('Batch Expiry Date, month').fill('05');
  await page.getByLabel('Batch Expiry Date, year').fill('39');
  await page.getByLabel('Billed Qty in Packs').fill('3');
  await page.getByLabel('Purchase Rate').fill('80');
  await page.getByRole('button', { name: 'Add', exact: true }).click();

  // Nothing covers the purchase, and back does not lead to the search.
  await expect(page.getByRole('button', { name: 'Search to Add', exact: true })).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'Yes, go back' }).click();
  await expect(page.getByRole('button', { name: 'Add Purchase' })).toBeVisible();
});

test('a batch moves to a product that is created on the way, with its company', async ({ page }) => {
  await openBatches(page, 'Bravanox 40iu/ml Injection');
  await editBatch(page, 'GF85277');
  // Changed before the product is, so that there is unsaved input which the detour through two
  // other forms could lose.
  await page.getByLabel('MRP Including GST').fill('777');
  await page.getByRole('button', { name: 'Product Name' }).click();
  await page.getByPlaceholder('eg. Dolo').fill('zolendra fort');
  await page.getByRole('button', { name: 'Click to Add New' }).click();

  await page.getByRole('button', { name: 'Company Name' }).click();
  await page.getByPlaceholder('eg. Cipla').fill('Zenobia Care');
  // The second press must do no harm: the product form has to be there for the next step.
  await page.getByRole('button', { name: 'Create Company' }).dblclick();
  await page.getByLabel('Product MRP').fill('92.80');
  await page.getByLabel('Unit(s) per pack').fill('10');
  await page.getByRole('button', { name: 'Create Product' }).dblclick();

  // What was typed of the batch is still there.
  await page.getByRole('button', { name: /Zolendra Fort.*Zenobia Care/ }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByLabel('MRP Including GST')).toHaveValue('777');
  await page.getByRole('button', { name: 'Update' }).click();
  await expect(page.getByText('View Stocks')).toBeVisible();

  await restartAndUnlock(page);
  await openBatches(page, 'Zolendra Fort');
  await expect(page.getByText('GF85277')).toBeVisible();
  await expect(page.getByText('₹777.00').last()).toBeVisible();
});
