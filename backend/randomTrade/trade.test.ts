import { after, test } from 'node:test';

import { startTestServer } from '../testServer.ts';
import { deeds } from './deeds.ts';
import { compareFigures } from './figures.ts';
import { openShop } from './shop.ts';
import { SIDES } from './shopBooks.ts';

/**
 * A pharmacy and a distributor trade at random. Whatever they do is also written into books of the test's own
 * (`shopBooks.ts`), which know nothing of the ledger; they also say what must be refused. `deeds.ts` has what can happen,
 * `figures.ts` each figure with the screens and reports that show it.
 *
 * A failure names its TRADE="seed deeds step": set so, the test goes the same way again and compares the figures after every
 * `step` deeds. Other seeds look further.
 */
const [SEED, DEEDS, STEP] = (process.env.TRADE ?? '30 300 20').split(' ').map(Number);

const server = await startTestServer();
after(() => server.close());

for (const isRetailer of [true, false]) {
  void test(`a ${isRetailer ? 'pharmacy' : 'distributor'} trades at random, and every screen says what its books say`, async () => {
    const shop = await openShop(server, isRetailer, SEED);
    // Bills are made and changed more often than all else happens.
    const names = Object.keys(deeds).flatMap((name) => (/^a bill( changed)?$/.test(name) ? Array<string>(5).fill(name) : name));
    try {
      await compareFigures(shop);
      while (shop.count < DEEDS) {
        const { count } = shop;
        const name = shop.pick(names)!;
        shop.told = name;
        await deeds[name](shop, shop.pick(SIDES));
        if (shop.count > count && shop.count % STEP === 0) await compareFigures(shop);
      }
    } catch (error) {
      throw new Error(`TRADE="${SEED} ${shop.count} 1" ${shop.told}`, { cause: error });
    }
  });
}
