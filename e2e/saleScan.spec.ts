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
  // On a slow line the user is back on the bill before the last pack.
  await practice.planReply({ path: 'medicine/search_medicines_for_sale', delay_ms: 3000 });
  await page.getByRole('button', { name: 'Tap to Scan' }).click();
  await expect.poll(async () => (await practice.requests('medicine/search_medicines_for_sale')).length).toBe(11);
  await page.getByRole('button', { name: 'Go to Sale Bill' }).click();
  const save = page.getByRole('button', { name: 'Save' });
  await expect(save).toHaveAttribute('aria-busy', 'true');
  await expect(save).not.toHaveAttribute('aria-busy', 'true');
  await expect(page.getByText('10 packs').filter({ visible: true }).first()).toBeVisible();
});
