import type { Page } from '@playwright/test';

import type { Bench } from './AppWrapper.tsx';
import { button, signIn, watchPauses } from './pauses.ts';

declare const bench: Bench;

const PRODUCT = 'Bravanox 40iu/ml Injection';

/** Flings the list under the middle of the screen, as a finger does that looks for something far down. */
async function makeFling(page: Page) {
  const session = await page.context().newCDPSession(page);
  return async (times: number) => {
    for (let fling = 0; fling < times; fling++) {
      await session.send('Input.synthesizeScrollGesture', {
        x: 195, y: 600, yDistance: -1500, speed: 4000, gestureSourceType: 'touch', preventFling: false,
      });
      await page.waitForTimeout(150);
    }
  };
}

/** The longest time without an answer to the user during and after each deed with thousands of stock items. */
export async function timeStock(page: Page, url: string, slowDown: () => Promise<unknown>) {
  const openRoute = (route: string) => page.evaluate((name) => bench.openRoute(name as 'ScrViewStocks'), route);
  const tab = (name: string) => page.getByRole('tab', { name, exact: true }).last();
  const rows = page.getByRole('button', { name: /packs?/i });

  await signIn(page, url);
  await page.waitForTimeout(3000);
  await slowDown();
  const { pauses, measure, press, type } = await watchPauses(page);
  const fling = await makeFling(page);

  // Code and pictures of a screen are read at its first opening, which the start of the application measures.
  for (const route of ['ScrViewStocks', 'ScrHome']) {
    await openRoute(route);
    await page.waitForTimeout(2500);
  }
  await press('open the stock list', tab('Stock'));
  await measure('scroll through 20 pages', () => fling(25));
  await press('open the bottom sheet', rows.filter({ visible: true }).last());
  await press('open the full sheet', button(page, 'View Detail'));
  await press('close the full sheet', button(page, 'Back').last());
  await measure('close the bottom sheet', () => page.keyboard.press('Escape'));
  await press('leave the list', tab('Home'));
  await press('return to the list', tab('Stock'));
  await type('type into the search', page.getByPlaceholder('Search Product'), PRODUCT.slice(0, 6));
  await measure('clear the search', () => page.getByPlaceholder('Search Product').fill(''));
  await press('open the filters', button(page, 'Filter'));
  await tab('Sort').click();
  await page.getByRole('radio', { name: 'Stock Value - High to Low' }).click();
  await press('sort', button(page, 'Apply'));
  return pauses;
}
