/*
 * Taps faster than the screen can change and checks that the surplus taps do no harm: they must
 * not reach what lies under a closing drawer, nor save a payment twice. The tests share tapFast,
 * which aims at a place on the screen and not at a button.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, test } from './fixtures';

/** What a hurried thumb does to the place where it finds a button. */
async function tapFast(page: Page, name: string, pauses: number[]) {
  // Measured once, before the first tap. Later taps hit whatever lies there by then, while a
  // locator's `click` would wait for its own button. With x at 20 and a width of 100, the tap
  // lands at 100.
  const { x, y, width, height } = (await page.getByRole('button', { name, exact: true }).last().boundingBox())!;
  for (const pause of pauses) {
    await page.touchscreen.tap(x + 0.8 * width, y + height / 2);
    // The pause also follows the last tap, which leaves time for a late effect to show before the
    // test looks.
    await page.waitForTimeout(pause);
  }
}

test('fast taps that close a drawer press nothing of what lies below it', async ({ page }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Stock' }).click();
  await page.getByRole('button', { name: 'Add Product' }).click();
  await page.getByPlaceholder('Eg. Dolo Tab 650mg').fill('Bravabact');
  await page.getByRole('button', { name: 'Bravabact 2% Cream' }).click();
  await page.getByRole('button', { name: 'Calculator' }).click();
  const calculator = page.getByRole('dialog', { name: 'Calculate Sale Rate' });
  await expect(calculator).toBeVisible();

  // The form's own button, which lies there, too, would complain of what is missing.
  await tapFast(page, 'Add', [100, 400]);
  await expect(calculator).toBeHidden();
  // `count` reads at once. An `expect` that retries would also pass if an alert had appeared and
  // gone again.
  expect(await page.getByRole('alert').count()).toBe(0);

  // One arrow lies over the other.
  await tapFast(page, 'Back', [30, 30, 250]);
  await expect(page.getByPlaceholder('Eg. Dolo Tab 650mg')).toBeVisible();
});

test('a thumb that goes on tapping saves, and once', async ({ page, practice }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Sales' }).click();
  await page.getByRole('button', { name: /Pushpa Upadhye/ }).click();
  await page.getByRole('button', { name: 'Add Payment' }).click();
  await page.getByRole('button', { name: /Navdhara Bank/ }).click();
  await page.getByLabel('Payment Amount').fill('800');
  // Eight taps, 120 ms apart, go on for about a second, well past the moment when the first one
  // has sent the payment.
  await tapFast(
    page,
    'Go to Step 3: Add Txn Detail',
    Array.from({ length: 8 }, () => 120),
  );
  expect(await practice.requests('app/payments/add_payment')).toHaveLength(1);
});
