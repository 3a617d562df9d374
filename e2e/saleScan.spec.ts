import { cameraSeeing } from './barcodeFilm';
import { expect, signIn, test } from './fixtures';

/** Paracetamol 650mg Tablet in the sample catalogue. */
test.use(cameraSeeing('2900000048881'));

test('ten packs are scanned one after the other, and one is put back', async ({ page, practice }) => {
  test.slow();
  await signIn(page);
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await page.getByRole('button', { name: 'Create New Sale' }).click();
  await page.getByRole('button', { name: 'Scan to Add' }).click();
  for (let packs = 1; packs <= 10; packs++) {
    await page.getByRole('button', { name: 'Tap to Scan' }).click();
    await expect.poll(async () => (await practice.requests('medicine/search_medicines_for_sale')).length).toBe(packs);
  }
  await page.getByRole('button', { name: 'Edit Qty' }).click();
  await expect(page.getByRole('dialog').getByText('10 packs')).toBeVisible();
  await page.getByRole('button', { name: 'Sale Qty in Packs, less' }).click();
  await page.getByRole('button', { name: 'Update' }).click();
  await expect(page.getByText('Quantity Succesfully Added')).toBeVisible();
  await page.getByRole('button', { name: 'Go to Sale Bill' }).click();
  await expect(page.getByText('9 packs').filter({ visible: true }).first()).toBeVisible();
});
