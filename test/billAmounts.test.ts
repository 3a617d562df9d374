/*
 * Holds the application's bill arithmetic against the back end's, so that both reach the same
 * paisa. Fixed cases pin amounts where rounding is closest, random bills compare GST, totals and
 * profit, and random offers compare the price of a line. Each random test draws its values from
 * one sequence with a fixed start, so an extra draw shifts whatever is drawn after it.
 */
import { PurchasesAnalytics } from '@/core/purchases/PurchasesAnalytics';
import { withOffer } from '@/core/sales/linePrice';
import { SalesAnalytics } from '@/core/sales/SalesAnalytics';

import { repeatableRandom } from '../backend/data/catalogue.ts';
import {
  purchaseAmount,
  purchaseWorths,
  saleAmount,
  saleProfit,
  saleWorths,
  taxesOf,
  type Taxes,
} from '../backend/trade/billAmounts.ts';
import { offeredCost } from '../backend/trade/prices.ts';

// The back end refuses a bill that comes to another amount than its lines. These have lines with GST or a worth of half
// a paisa, which binary numbers hold a little above or below.
const line = {
  batch_gst_rate: 12,
  batch_primary_pack: 10,
  qty_packs: 0,
  qty_units: 0,
  sale_transaction_quantity: 0,
  sale_transaction_rate: 0,
  sale_transaction_item_discount: 0,
  sale_scheme_percent: 0,
};

// Type 1 counts packs and loose units at a rate that includes GST; type 2 counts a quantity and
// adds GST on top. In the last case 14 at 107.50 less 2 % make 1474.90, the GST of 73.745 counts
// as 73.74, and 30 such lines come to 46459.20. Rounding only the total would give 46459.35.
test.each([
  ['3 packs', 1, 1, { qty_packs: 3, sale_transaction_rate: 60.34 }, 181.01],
  ['4 units of 6', 1, 1, { batch_primary_pack: 6, qty_units: 4, sale_transaction_rate: 1185.03 }, 790.01],
  [
    'loose units, 28 %',
    1,
    1,
    { batch_gst_rate: 28, batch_primary_pack: 15, qty_packs: 2, qty_units: 14, sale_transaction_rate: 1216.2 },
    3567.51,
  ],
  ['30 lines', 1, 30, { qty_packs: 3, sale_transaction_rate: 60.34 }, 5430.45],
  [
    '14 packs of a distributor',
    2,
    30,
    { batch_gst_rate: 5, sale_transaction_quantity: 14, sale_transaction_rate: 107.5, sale_transaction_item_discount: 2 },
    46459.2,
  ],
])('a sale of %s comes to the same amount on the phone and in the practice back end', (_, type, count, changes, amount) => {
  const lines = Array.from({ length: count }, () => ({ ...line, ...changes }));
  expect(new SalesAnalytics(type).calculateInvoiceSum(lines, 0, true)).toBe(amount);
  expect(saleAmount(lines, type === 1, true)).toBe(amount);
});

test('so does a purchase', () => {
  const bought = {
    batch_gst_rate: 5,
    purchase_transaction_quantity: 14,
    purchase_transaction_rate: 132.45,
    purchase_transaction_item_discount: 0,
    purchase_transaction_scheme: 0,
  };
  // 14 at 132.45 make 1854.30, and the 5 % GST of 92.715 counts as 92.71, hence not 1947.02.
  expect(new PurchasesAnalytics().calculateInvoiceSum([bought], 0, true)).toBe(1947.01);
  expect(purchaseAmount([bought], 0, true)).toBe(1947.01);
});

/**
 * Rounds because 1.1 * 100 is 110.00000000000001 in binary, which would fail an exact comparison
 * with whole paise.
 */
const paise = (rupees: number) => Math.round(rupees * 100);
const sumOf = (taxes: Taxes[], ...parts: (keyof Taxes)[]) =>
  taxes.reduce((sum, line) => sum + parts.reduce((all, part) => all + line[part], 0), 0);

test('GST and profit of a bill are stored as the phone shows them, and its lines add up to the bill', () => {
  const random = repeatableRandom(30);
  // Both ends are included, so upTo(1) is a coin toss and upTo(4) reaches all five GST rates.
  const upTo = (most: number) => Math.floor(random() * (most + 1));
  const gstRate = () => [0, 5, 12, 18, 28][upTo(4)]!;
  // In percent, or of a discount in rupees.
  const discount = () => (upTo(1) ? upTo(1000) / 100 : upTo(1e9) / 1e8);
  for (let bill = 0; bill < 600; bill += 1) {
    // One to eight lines; the sale and the purchase of a round have equally many.
    const places = Array.from({ length: 1 + upTo(7) });
    const sold = places.map(() => ({
      batch_gst_rate: gstRate(),
      batch_primary_pack: 1 + upTo(14),
      qty_packs: upTo(3),
      qty_units: upTo(9),
      sale_transaction_quantity: upTo(20),
      sale_transaction_rate: upTo(50_000) / 100,
      sale_transaction_item_discount: discount(),
      sale_scheme_percent: upTo(1) * 9.09,
      sale_transaction_free_quantity: upTo(2),
      sale_scheme_quantity: upTo(1) * 10,
      sale_scheme_free_quantity: 1,
      batch_net_purchase_rate: upTo(40_000) / 100,
      purchase_with_gst: upTo(1) === 1,
    }));
    const bought = places.map(() => ({
      batch_gst_rate: gstRate(),
      purchase_transaction_quantity: upTo(20),
      purchase_transaction_rate: upTo(50_000) / 100,
      purchase_transaction_item_discount: discount(),
      purchase_transaction_scheme: upTo(1) * 9.09,
    }));
    const purchases = new PurchasesAnalytics();
    const billDiscount = discount();
    // The same sold lines are billed twice, as type 1 and as type 2, beside one purchase. Only the
    // purchase carries a discount on the whole bill.
    const bills = [
      ...[1, 2].map((type) => {
        const sales = new SalesAnalytics(type);
        expect(saleProfit(sold, type === 1, true)).toBe(sales.calculateProfit(sold, 0, false, true));
        return [
          saleWorths(sold, type === 1, true),
          sales.calculateGSTSum(sold, 0, true),
          sales.calculateInvoiceSum(sold, 0, true),
        ] as const;
      }),
      [
        purchaseWorths(bought, billDiscount, true),
        purchases.calculateGSTSum(bought, billDiscount, true),
        purchases.calculateInvoiceSum(bought, billDiscount, true),
      ] as const,
    ];
    for (const [worths, gst, amount] of bills) {
      const taxes = taxesOf(worths);
      // The worths are in rupees and the taxes in paise. The sums must match exactly, while a
      // single line may differ from its own unrounded GST by less than 1.5 paise, which leaves
      // room to spread the rounding.
      expect(sumOf(taxes, 'gst')).toBe(paise(gst));
      expect(sumOf(taxes, 'taxable', 'gst')).toBe(paise(amount));
      // No line bears another's tax.
      taxes.forEach((line, place) => expect(Math.abs(line.gst - worths[place]!.gst * 100)).toBeLessThan(1.5));
    }
  }
});

test('where discounts are locked, the phone bills a batch for what the practice back end asks', () => {
  const random = repeatableRandom(37);
  const upTo = (most: number) => Math.floor(random() * (most + 1));
  for (let count = 0; count < 5000; count += 1) {
    const batch_mrp = (1 + upTo(100_000)) / 100;
    const least = upTo(2) * 5;
    // One offer in ten has no sale rate; the others lie between 70 and 105 % of the MRP, so some
    // exceed it. A highest discount of 0 can stand below the least one. Where the last toss gives
    // 0, spreading it adds no discount field.
    const offer = {
      batch_id: 1,
      stock_id: 1,
      batch_mrp,
      batch_primary_pack: 10,
      batch_gst_rate: 12,
      batch_sale_rate: upTo(9) ? Math.round(batch_mrp * (105 - upTo(35))) / 100 : null,
      batch_price_to_retailer: upTo(70_000) / 100,
      min_sale_discount: least,
      max_sale_discount: upTo(2) && least + upTo(2) * 5,
      sale_scheme_qty: upTo(1) * 10,
      sale_scheme_free_qty: upTo(2),
      ...(upTo(1) && { sale_transaction_item_discount: 1 + upTo(4000) / 100 }),
    };
    const isRetail = upTo(1) === 1;
    const context = { isRetail, amounts: new SalesAnalytics(isRetail ? 1 : 2), settings: {}, isLocked: true, isRangeHeld: true };
    const { sale_transaction_rate, sale_transaction_item_discount = 0 } = withOffer({}, offer as never, context) as Record<
      string,
      number
    >;
    // Retail compares the rate itself, otherwise what is left of 100 after the discount: 12.5 %
    // gives 87.5.
    const cost = isRetail ? sale_transaction_rate : 100 - sale_transaction_item_discount;
    // The offer stands on both sides only so that a failure prints it.
    expect([offer, cost]).toEqual([offer, offeredCost(offer as never, isRetail)]);
  }
});
