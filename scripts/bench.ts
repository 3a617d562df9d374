/**
 * Measures in a browser, with the processor slowed four times, what a cheap phone would feel. All figures come
 * from one run on one machine: compare them with each other, not with those of another day.
 */
import { globSync, readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';

import { chromium, type Browser, type BrowserContext } from '@playwright/test';

import type { Bench } from './bench/AppWrapper.tsx';
import { timePurchase } from './bench/purchase.ts';
import { timeSale } from './bench/sale.ts';
import { timeStock } from './bench/stock.ts';
import { ensureBrowser, findBrowser } from './lib/browser.ts';
import { ensureBuilt, type BuildName } from './lib/build.ts';
import { startPractice } from './lib/practice.ts';

const SLOWDOWN = 4;
/**
 * Odd, like the other numbers of repeats here, so that the median is a true middle: of 9 values it
 * is the fifth smallest.
 */
const STARTS = 9;
const CHARACTERS = 21;
const BILL_LINES = 300;
const BILL_ROUNDS = 3;
const STOCK_ITEMS = 5000;
const PICTURE_SIZE = 5_000_000;

/**
 * Exists only inside the page, where the bench-store build provides it. Use it within
 * page.evaluate and nowhere else.
 */
declare const bench: Bench;
type StoredState = Awaited<ReturnType<BrowserContext['storageState']>>;

/**
 * Sorts a copy, so the caller's values stay in the order in which they were measured. For an even
 * number it takes the upper of the middle two, and for none it gives undefined.
 */
const median = (values: number[]) => values.toSorted((one, other) => one - other)[values.length >> 1];
const inMs = (value: number) => `${Math.round(value)} ms`.padStart(8);

/**
 * Leaves the processor at full speed until slowDown is called, so that a long preparation need not
 * be slowed as well.
 */
async function openFastPage(browser: Browser, storageState?: StoredState) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, storageState });
  const page = await context.newPage();
  const session = await context.newCDPSession(page);
  return { context, page, slowDown: () => session.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN }) };
}

/**
 * Slows the processor before any address is opened, so loading the program counts, too.
 */
async function openPage(browser: Browser, storageState?: StoredState) {
  const { slowDown, ...opened } = await openFastPage(browser, storageState);
  await slowDown();
  return opened;
}

/** From opening the address until the first text or picture is drawn, with nothing in the browser's cache. */
async function timeStart(browser: Browser, url: string, storageState?: StoredState) {
  const { context, page } = await openPage(browser, storageState);
  await page.goto(url);
  const time = await page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        // The paint may be over before this runs. With buffered set the observer is still told of
        // it, and a list without the wanted entry is passed over.
        new PerformanceObserver((list) => {
          const drawn = list.getEntriesByName('first-contentful-paint')[0];
          if (drawn) resolve(drawn.startTime);
        }).observe({ type: 'paint', buffered: true });
      }),
  );
  await context.close();
  return time;
}

/** What a browser keeps of a sale with a large scanned bill. */
async function storeLargeState(browser: Browser, url: string) {
  const { context, page } = await openPage(browser);
  await page.goto(url);
  await page.evaluate(async (size) => {
    await bench.rnPersistor.restored;
    // Random characters, so that the picture does not shrink like repeated text. Each piece is cut
    // or filled up to ten characters: 500,000 pieces make 5,000,000.
    const picture = Array.from({ length: size / 10 }, () => Math.random().toString(36).slice(2, 12).padEnd(10, '0'));
    bench.store.dispatch(bench.updateAddSaleState({ records: [{ record_images: [{ image: picture.join('') }] }] }));
    // Written out before the storage is copied below, since the copy takes only what has reached
    // the browser's storage.
    await bench.rnPersistor.flush();
  }, PICTURE_SIZE);
  // Playwright leaves IndexedDB out unless asked for it.
  const storedState = await context.storageState({ indexedDB: true });
  await context.close();
  return storedState;
}

/** The longest time without an answer to the user after each changed character, writing the state included. */
async function timeCharacters(browser: Browser, url: string) {
  const { context, page } = await openPage(browser);
  await page.goto(url);
  const pauses = await page.evaluate(
    async ([lines, characters]) => {
      // This function runs in the page and cannot see the script's constants, so the two numbers
      // are handed in.
      const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time));
      await bench.rnPersistor.restored;
      const products_sold = Array.from({ length: lines }, (_, at) => ({
        batch_id: at + 1,
        medicine_id: 5000 + at,
        medicine_name: `Paracetamol and Caffeine Tablets ${at}`,
        manufacturer_name: 'Sample Laboratories Private Limited',
        batch_no: `PCT24${at}`,
        batch_expiry_date: '2027-08-31T00:00:00.000Z',
        batch_primary_pack: 10,
        batch_mrp: 32.5,
        batch_price_to_retailer: 24.37,
        sale_transaction_rate: 32.5,
        qty_packs: 2,
        qty_units: 3,
        gst_percent: 12,
        discount_percent: 5,
        batch_stock: { packs: 120, units: 4 },
      }));
      bench.store.dispatch(bench.updateAddSaleState({ products_sold }));
      // Leaves time for the work set off by the large sale to end, so that it is not counted with
      // the first character.
      await wait(3000);

      const channel = new MessageChannel();
      let last = performance.now();
      let longest = 0;
      // Each message sends the next, so they follow closely while the page is idle. If something
      // holds the page for 80 ms, the next message comes that much later, and the gap is the
      // pause. Timers would be too coarse, as browsers hold nested ones back by some milliseconds.
      channel.port1.onmessage = () => {
        const now = performance.now();
        longest = Math.max(longest, now - last);
        last = now;
        channel.port2.postMessage(null);
      };
      channel.port2.postMessage(null);

      const found: number[] = [];
      for (let length = 1; length <= characters; length += 1) {
        await wait(50);
        // Cleared just before the change, so each figure belongs to one character. The wait after
        // it is long enough to take in a delayed write of the state.
        longest = 0;
        const { sale_detail } = bench.store.getState().addSale;
        bench.store.dispatch(
          bench.updateAddSaleState({ sale_detail: { ...sale_detail, custom_charge_name: 'x'.repeat(length) } }),
        );
        await wait(700);
        found.push(longest);
      }
      return found;
    },
    [BILL_LINES, CHARACTERS] as const,
  );
  await context.close();
  return pauses;
}

function sizeOf(pattern: string) {
  const files = globSync(pattern).map((file) => readFileSync(file));
  const sum = (sizes: number[]) => `${(sizes.reduce((one, other) => one + other, 0) / 1e6).toFixed(2)} MB`;
  // Each file is compressed by itself, as it would be sent, and the sizes are then added. A
  // megabyte is a million bytes here, and a pattern without files gives 0.00 MB.
  return `${sum(files.map((file) => file.length))}, ${sum(files.map((file) => gzipSync(file).length))} compressed`;
}

const needed: BuildName[] = ['web', 'android', 'bench-store', 'bench-placeholder'];
for (const name of needed) {
  console.log(`Preparing ${name} ...`);
  const problem = await ensureBuilt(name);
  if (problem) throw new Error(problem);
}
const problem = await ensureBrowser();
if (problem) throw new Error(problem);

/**
 * The names must stay in the order in which the addresses are taken apart below. Android needs no
 * server, as only its size is measured.
 */
const servers = await Promise.all((['web', 'bench-placeholder', 'bench-store'] as const).map((name) => startPractice(name)));
const [shipped, placeholder, withStore] = servers.map(({ url }) => url);
const browser = await chromium.launch({ executablePath: findBrowser() });

for (const [title, storedState] of [
  ['Start to first screen, empty store', undefined],
  // The state is bound to the address that it was made at.
  ['Start to first screen, 5 MB stored', await storeLargeState(browser, withStore)],
] as const) {
  // A browser gives stored data back only to the address it belongs to, so the one copy is
  // relabelled for each server. Without a stored state this stays undefined.
  const at = (url: string) =>
    storedState && { ...storedState, origins: storedState.origins.map((entry) => ({ ...entry, origin: url })) };
  const times = { shipped: [] as number[], placeholder: [] as number[] };
  // The two builds take turns, so a machine that grows slower during the run burdens both alike.
  for (let start = 0; start < STARTS; start += 1) {
    times.shipped.push(await timeStart(browser, shipped, at(shipped)));
    times.placeholder.push(await timeStart(browser, placeholder, at(placeholder)));
  }
  const [one, other] = [median(times.shipped), median(times.placeholder)];
  console.log(`${title}: ${inMs(one)}; without screens ${inMs(other)}; ratio ${(one / other).toFixed(2)} (aim 1.30)`);
}

const pauses = await timeCharacters(browser, withStore);
console.log(
  `Longest pause after a character, ${BILL_LINES} lines: ${inMs(median(pauses))}; worst ${inMs(Math.max(...pauses))} (aim 50 ms)`,
);
for (const [kind, time] of [
  ['sale', timeSale],
  ['purchase', timePurchase],
] as const) {
  const pauses = new Map<string, number[]>();
  for (let round = 0; round < BILL_ROUNDS; round += 1) {
    const bill = await openFastPage(browser);
    for (const [deed, pause] of await time(bill.page, withStore, BILL_LINES, bill.slowDown)) {
      // Gathers the rounds by deed: with 3 rounds a deed that is timed once in each has 3 values,
      // and its median is the second smallest.
      pauses.set(deed, [...(pauses.get(deed) ?? []), pause]);
    }
    await bill.context.close();
  }
  // Now and then the browser clears its memory, which takes it longer than any deed.
  for (const [deed, found] of pauses) {
    const worst = inMs(Math.max(...found));
    console.log(`Longest pause on a ${kind} of ${BILL_LINES} lines, ${deed}: ${inMs(median(found))}; worst ${worst} (aim 50 ms)`);
  }
}
/**
 * A server of its own, because the number of stock items is set as it starts.
 */
const largeShop = await startPractice('bench-store', [`--stock-items=${STOCK_ITEMS}`]);
const stock = await openFastPage(browser);
for (const [deed, pause] of await timeStock(stock.page, largeShop.url, stock.slowDown)) {
  console.log(`Longest pause with ${STOCK_ITEMS} stock items, ${deed}: ${inMs(pause)} (aim 50 ms, to open 100 ms)`);
}
await stock.context.close();
largeShop.stop();
console.log(`Web bundle: ${sizeOf('dist-web/**/*.js')}`);
console.log(`Android bundle: ${sizeOf('dist-android/**/*.hbc')}`);

await browser.close();
servers.forEach(({ stop }) => stop());
// Ends the process even if something still keeps it waiting. The browser and the servers are
// stopped first, as nothing runs after this.
process.exit(0);
