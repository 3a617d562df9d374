/*
 * Checks how drawers stack, close and fit the window. Every test starts from the gallery's drawers
 * section, and the number of open drawers is the number of modal elements on the page.
 */
import type { Page } from '@playwright/test';

import { expect, test } from '../fixtures';

const drawers = (page: Page) => page.locator('[aria-modal=true]');
const open = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

test.beforeEach(({ page }) => page.goto('/#drawers'));

test('Escape and the back button each close the top drawer only, and what was typed below stays', async ({ page }) => {
  // The whole round runs once for each way of closing. It ends with no drawer open and the address
  // unchanged, which is also where the second round has to start.
  for (const close of [() => page.keyboard.press('Escape'), () => page.evaluate(() => history.back())]) {
    await open(page, 'outer');
    await page.getByLabel('Name').fill('Asha');
    await open(page, 'Open the inner one');
    await expect(page.getByRole('dialog', { name: 'Are you sure?' })).toBeVisible();

    await close();
    await expect(drawers(page)).toHaveCount(1);
    await expect(page.getByLabel('Name')).toHaveValue('Asha');
    await expect(page.getByRole('button', { name: 'Open the inner one' })).toBeFocused();

    await close();
    await expect(drawers(page)).toHaveCount(0);
    await expect(page).toHaveURL(/#drawers$/);
    await expect(page.getByRole('button', { name: 'outer' })).toBeFocused();
  }
});

test('a locked drawer swallows the back button and taps beside it', async ({ page }) => {
  await open(page, 'locked');
  await page.evaluate(() => history.back());
  await page.keyboard.press('Escape');
  await page.mouse.click(200, 50);
  await expect(page).toHaveURL(/#drawers$/);
  // Pressing this button shows that the drawer outlived the back step, Escape and the tap beside
  // it. It is the one way out used here.
  await open(page, 'Add');
  await expect(drawers(page)).toHaveCount(0);
});

test('a sheet follows the window, and its last button stays in reach when little height is left', async ({ page }) => {
  await open(page, 'form');
  const add = page.getByRole('button', { name: 'Add', exact: true });
  // What a phone's keyboard leaves of a small screen.
  await page.setViewportSize({ width: 320, height: 300 });
  await add.scrollIntoViewIfNeeded();
  await expect(add).toBeInViewport({ ratio: 1 });
  await page.setViewportSize({ width: 1200, height: 800 });
  // The sheet is centred: (1200 - 448) / 2 = 376. It is polled because the layout may follow the
  // new window size with a delay.
  await expect.poll(() => add.boundingBox()).toMatchObject({ x: 376, width: 448 });
});
