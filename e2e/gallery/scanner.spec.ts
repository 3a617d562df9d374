/*
 * Has the page scan a barcode from a prepared camera and checks that it needs no other origin to
 * read it.
 */
import { cameraSeeing } from '../barcodeFilm';
import { expect, test } from '../fixtures';

const CODE = '8901030865275';

test.use(cameraSeeing(CODE));

test('the camera reads a barcode without asking any other server', async ({ page, baseURL }) => {
  const foreign: string[] = [];
  await page.route(
    (url) => url.origin !== new URL(baseURL ?? '').origin,
    (route) => {
      foreign.push(route.request().url());
      return route.abort();
    },
  );
  // The route must be in place before this, so that requests made while the page loads are caught
  // too.
  await page.goto('/#scanner');
  await page.getByRole('button', { name: 'Product barcode' }).click();
  await page.getByRole('button', { name: 'Tap to Scan' }).click();
  await expect(page.getByText(`Codes: ean13 ${CODE}`, { exact: true })).toBeVisible({ timeout: 15_000 });
  expect(foreign).toEqual([]);
});
