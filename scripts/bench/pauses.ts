import type { Locator, Page } from '@playwright/test';

import type { Bench } from './AppWrapper.tsx';

declare global {
  // eslint-disable-next-line no-var
  var longestPause: number;
}

/** Between two looks, in ms: a list draws no more than its first rows in a browser that is never idle. */
const REST = 8;

declare const bench: Bench;

type Pauses = [deed: string, time: number][];

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

export async function signIn(page: Page, url: string) {
  await page.goto(`${url}/authenticate/9000000001/123456`);
  await page.getByLabel('Setup 4-digit Password').fill('2580');
  await page.getByLabel('Enter Password Again').fill('2580');
  await button(page, 'Continue').click();
  await page.getByRole('tab', { name: 'Home' }).waitFor();
}

/** Measures from now on the longest time without an answer to the user during and after each deed. */
export async function watchPauses(page: Page) {
  const pauses: Pauses = [];
  // A phone has no pointer that would have to be told what has come to lie under it.
  await page.mouse.move(-5, -5);
  await page.evaluate((rest) => {
    let last = performance.now();
    const look = () => {
      const now = performance.now();
      globalThis.longestPause = Math.max(globalThis.longestPause, now - last - rest);
      last = now;
      // It waits for its turn as a touch does: ahead of pictures, timers and replies, but not of what has begun.
      void scheduler.postTask(look, { priority: 'user-blocking', delay: rest });
    };
    look();
  }, REST);

  const session = await page.context().newCDPSession(page);
  const measure = async (deed: string, act: () => Promise<unknown>) => {
    // To clear its memory takes the browser longer than any deed (35 ms at full speed). It would do so in one that has
    // nothing to do with it, and always in the same: a third of what there is to clear is left by this script's look-ups.
    await session.send('HeapProfiler.collectGarbage');
    await page.evaluate((name) => {
      performance.mark(name);
      globalThis.longestPause = 0;
    }, deed);
    await act();
    await page.waitForTimeout(1500);
    const longest = await page.evaluate((name) => {
      // A recorded trace shows the deeds by their names.
      performance.measure(name, name);
      return globalThis.longestPause;
    }, deed);
    pauses.push([deed, longest]);
  };
  return {
    pauses,
    measure,
    // Later than the order itself, which the page takes some time to read.
    open: (deed: string, route: 'ScrAddSales' | 'ScrAddPurchase') =>
      measure(deed, () => page.evaluate((name) => void setTimeout(() => bench.openRoute(name), 100), route)),
    // The place is looked up before: to find a control takes the page longer than to answer it.
    press: async (deed: string, control: Locator) => {
      await control.scrollIntoViewIfNeeded();
      const { x, y, width, height } = (await control.boundingBox())!;
      // A finger stays for a moment. Without it touch and release would be answered as one.
      await measure(deed, () => page.mouse.click(x + width / 2, y + height / 2, { delay: 80 }));
    },
    type: async (deed: string, field: Locator, text: string) => {
      await field.focus();
      await measure(deed, () => page.keyboard.type(text, { delay: 150 }));
    },
  };
}
