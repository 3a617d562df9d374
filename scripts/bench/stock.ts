/*
 * Walks through the stock screens twice and returns the longest pauses of the second round. The
 * page, the measuring functions and the fling travel together as one hand through five walks,
 * whose order matters: timeProduct and timeCategory start from the list that the walk before has
 * left, while the others go to ScrHome first. Results gather in one array that is emptied after
 * each round. A control that is not found throws and ends the whole measurement.
 */
import type { Page } from '@playwright/test';

import type { Bench } from './AppWrapper.tsx';
import { button, signIn, watchPauses } from './pauses.ts';

declare const bench: Bench;

const PRODUCT = 'Bravanox 40iu/ml Injection';

/** Throws the list under the middle of the screen upwards, as a finger does that looks for something far down. */
async function makeFling(page: Page) {
  const session = await page.context().newCDPSession(page);
  // Each height becomes one touch point. A touchEnd is sent with none, as the protocol asks for an
  // empty list there.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...heights: number[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: heights.map((y) => ({ x: 195, y })) });
  return async (times: number) => {
    for (let fling = 0; fling < times; fling++) {
      await touch('touchStart', 720);
      // Moves from 720 to 300 in steps of 60 and lets go without a rest, so the list runs on by
      // itself.
      for (let y = 720; y > 240; y -= 60) await touch('touchMove', y);
      await touch('touchEnd');
      await page.waitForTimeout(300);
    }
    // So many throws add up. A finger laid on the list holds it.
    await touch('touchStart', 500);
    await touch('touchMove', 530);
    // The finger rests before it lifts, so that this last short move does not become a throw of
    // its own.
    await page.waitForTimeout(200);
    await touch('touchEnd');
  };
}

type Hand = Awaited<ReturnType<typeof watchPauses>> & { page: Page; fling: (times: number) => Promise<void> };

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).filter({ visible: true }).last();
/**
 * Screens left behind can keep buttons of the same name in the document. Hidden ones are dropped,
 * and of the rest the last is taken.
 */
const inFront = (page: Page, name: string | RegExp) => button(page, name).filter({ visible: true }).last();

/** A row in the middle of the screen: to go to one that is drawn outside it would ask for the next page. */
async function rowInView(page: Page, name: RegExp) {
  // all() does not wait: it takes the rows drawn at this moment, so the list must have settled
  // before the call.
  for (const row of await button(page, name).filter({ visible: true }).all()) {
    const place = await row.boundingBox();
    // Looks at the upper edge only: a row beginning at 251 will do, one at 250 or 600 will not.
    if (place && place.y > 250 && place.y < 600) return row;
  }
  throw new Error(`No row ${String(name)} in view`);
}

/**
 * The cast merely satisfies the compiler, which therefore does not notice a misspelt route.
 */
const openRoute = (page: Page, route: string) => page.evaluate((name) => bench.openRoute(name as 'ScrHome'), route);

async function visit(page: Page, ...routes: string[]) {
  for (const route of routes) {
    await openRoute(page, route);
    // Gives each screen time to settle outside any measurement.
    await page.waitForTimeout(2500);
  }
}

async function timeList({ page, fling, measure, press, type }: Hand) {
  await visit(page, 'ScrHome');
  await press('open the stock list', tab(page, 'Stock'));
  // The 40 throws count as one deed, so the result is the worst pause among all of them.
  await measure('scroll far down', () => fling(40));
  // The last rows are still being drawn.
  await page.waitForTimeout(3000);
  await press('open the bottom sheet', await rowInView(page, /packs?/i));
  await press('open the full sheet', inFront(page, 'View Detail'));
  await press('close the full sheet', inFront(page, 'Back'));
  await measure('close the bottom sheet', () => page.keyboard.press('Escape'));
  await press('leave the list', tab(page, 'Home'));
  await press('return to the list', tab(page, 'Stock'));
  const search = page.getByPlaceholder('Search Product');
  // Types "Bravan", six keys, each of which can change what the list shows.
  await type('type into its search', search, PRODUCT.slice(0, 6));
  // fill empties the field in one step, where deleting by keys would measure six changes.
  await measure('clear the search', () => search.fill(''));
  await press('open the filters', inFront(page, 'Filter'));
  await tab(page, 'Sort').click();
  await page.getByRole('radio', { name: 'Stock Value - High to Low' }).click();
  await press('sort', inFront(page, 'Apply'));
}

async function timeProduct({ page, press }: Hand) {
  await page.getByPlaceholder('Search Product').fill(PRODUCT);
  await page
    .getByRole('button', { name: new RegExp(PRODUCT) })
    .first()
    .click();
  await inFront(page, 'View Detail').click();
  await press('open the details', inFront(page, 'Edit Detail'));
  await press('open the substitutes', page.getByText('Click to See Substitutes'));
  await inFront(page, 'Back').click();
  await press('open the statement', inFront(page, 'Statement'));
  await inFront(page, 'Back').click();
  await press('open the batches', inFront(page, 'View Batches'));
  // The batches, the details, the full sheet.
  for (let screen = 0; screen < 3; screen++) {
    await inFront(page, 'Back').click();
    await page.waitForTimeout(1000);
  }
  // Below the three screens the bottom sheet is still open. It is closed and the search emptied,
  // as timeCategory goes on from this list.
  await page.keyboard.press('Escape');
  await page.getByPlaceholder('Search Product').fill('');
}

async function timeCategory({ page, fling, measure, press, type }: Hand) {
  await press('open the categories', page.getByText('Allocate'));
  await inFront(page, /^Surgical/).click();
  await press('open the products of a category', inFront(page, 'Bulk Allocation'));
  await page.waitForTimeout(2000);
  // Counts from zero, so this is the third visible checkbox.
  await press('tick a product', page.getByRole('checkbox').filter({ visible: true }).nth(2));
  await measure('scroll through the products', () => fling(15));
  await type('search a product of a category', page.getByPlaceholder('Search product to Assign'), 'brava');
}

async function timeSearches({ page, press, type }: Hand) {
  await visit(page, 'ScrHome');
  await press('open the global search', page.getByRole('button', { name: /^Search/ }));
  await type('search everything', page.getByPlaceholder('Search', { exact: true }), 'brava');
  await visit(page, 'ScrViewStocks');
  await inFront(page, 'Add Product').click();
  await type('search the catalogue', page.getByPlaceholder(/Dolo/).filter({ visible: true }), 'brava');
  await visit(page, 'ScrAddSales');
  await inFront(page, 'Search to Add').click();
  await type('search a product to sell', page.getByPlaceholder(/Dolo/).filter({ visible: true }), 'brava');
}

async function timeReport({ page, fling, measure, press }: Hand) {
  await visit(page, 'ScrHome');
  await tab(page, 'More').click();
  await page.getByText('Business Reports').filter({ visible: true }).last().click();
  // Until it has opened, the tab below has the same name.
  await tab(page, 'Starred').waitFor();
  await tab(page, 'Stock').click();
  await press('open the report of the stock', inFront(page, /^Stock On Hand/));
  await measure('scroll through the report', () => fling(10));
}

/** The longest time without an answer to the user during and after each deed with thousands of stock items. */
export async function timeStock(page: Page, url: string, slowDown: () => Promise<unknown>) {
  await signIn(page, url);
  // Unlike in the other measurements, the watch starts before slowDown, because the first round
  // already needs these functions.
  const hand = { ...(await watchPauses(page)), page, fling: await makeFling(page) };
  const timeAll = async () => {
    // One after the other, since all of them steer the same page.
    for (const time of [timeList, timeProduct, timeCategory, timeSearches, timeReport]) await time(hand);
    // Empties the array in place and hands over its entries. measure keeps adding to this same
    // array, so a new one put into hand would stay empty.
    return hand.pauses.splice(0);
  };
  // All is opened once before: the code of a screen is read at its first opening.
  await timeAll();
  // The first round runs before the slowing and its results are dropped; only the round after it
  // is returned.
  await slowDown();
  return timeAll();
}
