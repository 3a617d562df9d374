/*
 * Plays random deeds on a shop: each picks something from the books, builds a request and passes
 * it to `shop.act`, together with a callback that enters the result in the books and, where one is
 * due, the refusal that goes with it. Bills, new or changed, go through `saveBill`, which works
 * out the payments made at once and enters bill and payments under the ids the server gave. A deed
 * returns early where the books hold nothing it could work on. The books must still show the state
 * before a request while its body and refusal are worked out, so changes that belong to the result
 * wait for the callback. Some deeds read first, let another deed happen and then send what they
 * had read.
 */
import assert from 'node:assert/strict';

import { gstinOf } from '../gstin.ts';
import { monthIn, type Json } from '../testServer.ts';
import { GSTIN, NAMES, rupees, type Shop } from './shop.ts';
import {
  batchesInUse,
  BILLED,
  correctBatch,
  deleteBatch,
  duesOf,
  enterPurchase,
  forgetCorrection,
  handOver,
  HEAD,
  isOpen,
  listed,
  only,
  priceFor,
  RATES,
  shelfOf,
  SHOWN,
  sum,
  totalsOf,
  type Bill,
  type Payment,
  type Side,
} from './shopBooks.ts';

/** Each has a number of its own. */
let notesSoFar = 0;

/** Only a distributor sells without GST. */
const isAlwaysTaxed = ({ books }: Shop, side: Side) => side === 'sale' && books.isRetailer;

/**
 * The batch gives what is billed, chance gives price and quantity. A pharmacy counts in packs and
 * loose units, a distributor in whole packs with free ones, discount and scheme.
 */
function soldLine({ books, upTo, pick, isLucky }: Shop, batch_id: number): Json {
  const batch = books.batches.get(batch_id)!;
  // Both kinds of shop carry all the quantity fields, with 0 in those they do not use. Later sums
  // such as `sale_transaction_quantity + qty_packs` would be NaN with a field left out.
  const line = {
    batch_id,
    ...only(batch, BILLED),
    qty_packs: 0,
    qty_units: 0,
    sale_transaction_quantity: 0,
    sale_transaction_free_quantity: 0,
    sale_transaction_item_discount: 0,
    sale_scheme_quantity: 0,
    sale_scheme_free_quantity: 0,
    sale_scheme_percent: 0,
  };
  // The rate is the MRP less some percent, rounded to two decimals: an MRP of 50 with 4 percent
  // off gives 48.
  if (books.isRetailer) {
    return {
      ...line,
      sale_transaction_rate: Math.round(batch.batch_mrp * (100 - upTo(10))) / 100,
      qty_packs: upTo(2),
      qty_units: upTo(9),
    };
  }
  // Where luck fails, `false` is spread, which adds nothing, so the zeros of the scheme stay.
  return {
    ...line,
    ...(isLucky(0.3) && { sale_scheme_quantity: 10, sale_scheme_free_quantity: 1, sale_scheme_percent: 9.09 }),
    sale_transaction_rate: batch.batch_price_to_retailer,
    sale_transaction_item_discount: pick([0, 0, 2.5, 7.58309125]),
    sale_transaction_quantity: upTo(5),
    sale_transaction_free_quantity: upTo(1),
  };
}

/** Goods of a batch that is there, or of a new one. */
function boughtLine({ books, products, hsnCodes, upTo, pick, isLucky }: Shop): Json {
  // The other prices follow from this one and keep their order. An MRP of 50 gives a sale rate of
  // 49, a price to retailer of 35 and a purchase rate of 30.
  const batch_mrp = 20 + upTo(20_000) / 100;
  // This is `false` without luck and undefined while no batch is in use; both lead to a new batch.
  const known = isLucky(0.4) && pick(batchesInUse(books));
  // The prices, GST rate and HSN code below the spread win over those of a known batch, while
  // `as_read` keeps what the batch had before. A new batch has no `batch_id` until `saveBill`
  // learns it.
  return {
    ...(known
      ? { batch_id: known[0], ...only(known[1], HEAD), as_read: only(known[1], SHOWN) }
      : {
          medicine_id: pick(products.keys()),
          batch_no: `B${upTo(99_999)}`,
          batch_primary_pack: pick([1, 10, 15]),
          batch_expiry_date: monthIn(24),
        }),
    batch_mrp,
    batch_gst_rate: pick([0, 5, 12, 18]),
    hsn_code_id: pick(hsnCodes)!.hsn_code_id,
    batch_sale_rate: Math.round(100 * batch_mrp - 100) / 100,
    batch_price_to_retailer: Math.round(batch_mrp * 70) / 100,
    purchase_transaction_rate: Math.round(batch_mrp * 60) / 100,
    purchase_transaction_quantity: 1 + upTo(20),
    purchase_transaction_free_quantity: upTo(2),
    purchase_transaction_item_discount: pick([0, 0, 3.08642011]),
    purchase_transaction_scheme: pick([0, 0, 9.09]),
  };
}

/**
 * A purchase can get a line at any time. A sale gets undefined while no batch has units left, so
 * callers have to check for that.
 */
function newLine(shop: Shop, side: Side) {
  if (side === 'purchase') return boughtLine(shop);
  const onShelf = Array.from(shelfOf(shop.books)).filter(([, units]) => units > 0);
  return onShelf.length > 0 ? soldLine(shop, shop.pick(onShelf)![0]) : undefined;
}

/**
 * Amounts are in the unit of the books and pass through `rupees` on their way into a request.
 */
type Paid = { amount: number; account: number };
type Saving = {
  id?: number;
  /** The part of it that is paid at once; left out, that is as it was, or as `read`. */
  share?: number;
  /**
   * The payments as they were when the bill was opened. Without a `share` they are sent instead of
   * the present ones.
   */
  read?: Paid[];
  as_read?: unknown;
  /**
   * Handed on to `shop.act`; `false` or undefined where nothing speaks against the saving.
   */
  refusal?: string | false;
  by?: Shop['seller'];
};

/** What was paid together with a bill and its changes, the first payment first. */
const paidWith = ({ books }: Shop, side: Side, id: number | undefined): Paid[] =>
  Array.from(books[side].payments)
    .filter(([, { first }]) => id !== undefined && first === id)
    .sort(([one], [other]) => one - other)
    .map(([, { bills, account }]) => ({ amount: bills[id!], account: account! }));

/** Saves a bill, new or changed. */
async function saveBill(shop: Shop, side: Side, bill: Bill, { id, share, read, as_read, refusal, by }: Saving) {
  const { books, pick, get } = shop;
  const { party, lines, payment: paymentId } = NAMES[side];
  const { parties, bills, payments } = books[side];
  const { amount, adjustment, payable } = totalsOf(books, side, bill);
  // Must be read before the callback runs, which deletes these payments and enters new ones.
  const former = paidWith(shop, side, id);
  const account = pick(shop.accounts)!;
  // With a share there is one payment: 0.4 of 10000 payable gives 4000, and a negative payable
  // gives 0. Without one the earlier payments are repeated, in a copy, because one more may be
  // pushed below and `read` belongs to the caller.
  const paid = share === undefined ? [...(read ?? former)] : [{ amount: Math.max(0, Math.floor(payable * share)), account }];
  // What payments made apart from this bill have settled of it. For a new bill it is 0, as nothing
  // can be settled under an undefined id.
  const later = sum(Array.from(payments.values()).map(({ bills: settled, first }) => (first === id ? 0 : (settled[id!] ?? 0))));
  // Of 10000 payable, with 3000 paid later and 5000 paid at once, 2000 are missing; the extra
  // payment would then be 1000, half of it rounded up.
  const missing = payable - later - sum(paid.map(({ amount: each }) => each));
  // It can be paid at once where the bill has grown.
  if (former.length > 0 && missing > 0 && pick([true, false])) paid.push({ amount: Math.ceil(missing / 2), account });
  // A phone may still know the customer by the id of one who was merged into him.
  const party_id = pick([bill.party, ...parties.get(bill.party)!.formerIds]);
  // Sales of a distributor have paths of their own, ending in `add_distribution_sale` and
  // `edit_distribution_sale`.
  const kind = side === 'sale' && !books.isRetailer ? 'distribution_sale' : side;
  await shop.act(
    `python/${side}/${id === undefined ? 'add' : 'edit'}_${kind}`,
    {
      as_read,
      [`${side}_id`]: id,
      [`${party}_id`]: party_id,
      [party]: { [`${party}_id`]: party_id },
      [lines]: bill.lines,
      [`${side}_invoice_no`]: bill.no,
      [`${side}_invoice_date`]: bill.day,
      [`${side}_is_challan`]: bill.isChallan,
      [`${side}_with_gst`]: bill.withGst,
      [`${side}_invoice_amount`]: rupees(amount),
      [`${side}_bill_discount`]: bill.discount,
      custom_charge: rupees(bill.charge),
      [`${side}_return_adjustment_amount`]: rupees(adjustment),
      return_adjustments: Object.entries(bill.notes).map(([note, taken]) => ({
        [`${side}_return_id`]: Number(note),
        amount_settled: rupees(taken),
      })),
      payments: paid.map((payment) => ({
        payment_amount: rupees(payment.amount),
        payment_date: bill.day,
        business_payment_account_id: payment.account,
      })),
    },
    async (data) => {
      const saved = data[`${side}_id`] as number | undefined;
      // Without a saved id the details stay empty, and each lookup below falls back to undefined
      // or to an id made up here.
      const details = saved === undefined ? {} : await get(`python/${side}/get_${side}_details`, data);
      // Where it was refused, the latest one, too.
      const bill_id = id ?? saved ?? Infinity;
      // The number that counts is the one the server reports, which need not be the one that was
      // sent.
      bill.no = details[`${side}_detail`]?.[`${side}_invoice_no`];
      // Lines are matched by place, so the server has to return them in the order sent. A line
      // that has its batch keeps it; one still without an id gets -1, -2 and so on by its place,
      // so that no two of them share one.
      bill.lines.forEach((line, place) => {
        line.batch_id ??= details[lines]?.[place].batch_id ?? -1 - place;
      });
      // Whoever is bought from again is there again.
      if (side === 'purchase' && bills.get(bill_id)?.party !== bill.party)
        books.purchase.parties.get(bill.party)!.isRemoved = false;
      // A purchase is entered through `enterPurchase`, as it is in `deleteBill`, where the call
      // without a bill takes it out.
      if (side === 'purchase') enterPurchase(books, bill_id, bill);
      else bills.set(bill_id, bill);
      // Old payments of the bill go first, and the current ones are entered anew below. A challan
      // stops right after this and so is left without payments made at once. Deleting from a Map
      // while looping over it is allowed.
      for (const [payment_id, { first }] of payments) if (first === bill_id) payments.delete(payment_id);
      if (bill.isChallan) return;
      // Ids that no remaining payment has must be those of this bill. This works only after the
      // deletion above: otherwise an id the server has kept would be taken for a foreign one.
      const ids = ((details.all_payments ?? []) as Json[])
        .map((payment) => payment[paymentId] as number)
        .filter((known) => !payments.has(known));
      // Ascending ids are paired with the payments in the order they were sent. Without the
      // comparison they would be sorted as text, 10 before 9.
      ids.sort((one, other) => one - other);
      // Payments of 0 are left out before places are counted, or the ids would shift by one. Where
      // the server gave no id, -1, -2 and so on stand in.
      paid
        .filter((payment) => payment.amount > 0)
        .forEach((payment, place) => {
          const settled = { [bill_id]: payment.amount };
          payments.set(ids[place] ?? -1 - place, {
            party: bill.party,
            day: bill.day,
            account: payment.account,
            bills: settled,
            notes: {},
            first: bill_id,
          });
        });
    },
    refusal,
    by,
  );
}

/**
 * Takes out the bill and the payments made with it. A payment made apart from it stays unless it
 * would belong to nobody.
 */
const deleteBill = (shop: Shop, side: Side, id: number, as_read?: unknown, refusal?: string | false, by?: Shop['seller']) =>
  shop.act(
    `python/${side}/delete_${side}`,
    { [`${side}_id`]: id, as_read },
    () => {
      const { bills, payments } = shop.books[side];
      if (side === 'purchase') enterPurchase(shop.books, id);
      else bills.delete(id);
      for (const [payment_id, { first, party, bills: paid, notes }] of payments) {
        // A payment of party 0 that settles this bill alone, with no note. For bill 7 the keys `7`
        // match, while `7,9` do not, since bill 9 still needs that payment.
        const isOfNobody = party === 0 && Object.keys(paid).join() === String(id) && Object.keys(notes).length === 0;
        if (first === id || isOfNobody) payments.delete(payment_id);
      }
    },
    refusal,
    by,
  );

/** A saved bill as a phone reads it. The lines of a purchase come with the batch as it is now, and go back with that. */
function openBill({ books }: Shop, side: Side, saved: Bill) {
  // A deep copy, so that changing the opened bill leaves the books as they are until the server
  // has answered.
  const bill = structuredClone(saved);
  for (const line of side === 'purchase' ? bill.lines : []) {
    // This comes before `as_read` is taken, which thus shows the batch as it is now and not as it
    // was when the bill was saved.
    Object.assign(line, only(books.batches.get(line.batch_id)!, [...HEAD, ...RATES]));
    line.as_read = only(line, SHOWN);
  }
  return bill;
}

/**
 * What a bill copies from its party. The party must be in the books, and that includes party 0,
 * under which cash sales run.
 */
const standingOf = ({ books }: Shop, side: Side, party: number) => {
  const { gstin, isInterstate } = books[side].parties.get(party)!;
  return { gstin, isInterstate };
};

/** A challan is no invoice yet: it becomes one as shop and party are then. A customer is billed as he is now, unless he is deleted. */
function followParty(shop: Shop, side: Side, bill: Bill) {
  if (bill.isChallan) bill.isRegular = shop.books.isRegular;
  // Purchases that are invoices and cash sales that are invoices keep the standing they were saved
  // with. Party 0 could not tell what a deleted customer was.
  if (bill.isChallan || (side === 'sale' && bill.party !== 0)) Object.assign(bill, standingOf(shop, side, bill.party));
}

/**
 * The fields of a line that count as entered when two states of a bill are compared. Sale and
 * purchase share the list. A change of anything else in a line, such as the expiry, goes unnoticed
 * there.
 */
const LINE = [
  'batch_id',
  'qty_packs',
  'qty_units',
  'batch_mrp',
  'hsn_code_id',
  ...['rate', 'quantity', 'free_quantity', 'item_discount'].flatMap((name) => [
    `sale_transaction_${name}`,
    `purchase_transaction_${name}`,
  ]),
];

/** All that was entered with a bill, which nobody may lose unseen. */
function enteredWith(shop: Shop, side: Side, id: number) {
  // Called before and after another deed: if the two texts differ, the bill was changed in
  // between. Undefined means that it is gone.
  const { books } = shop;
  const { bills, parties } = books[side];
  const bill = bills.get(id);
  if (!bill) return undefined;
  // Notes enter the text as one sum, so the same amount taken from another note makes no
  // difference. The payments made at once enter it with amount and account, but without their day.
  const { day, isChallan, withGst, discount, charge, notes, lines } = bill;
  const paid = paidWith(shop, side, id);
  return {
    // Who was merged into another one, or has left his bills to the cash sales, was changed by nobody here.
    isOf: (party: number) => bill.party === party || parties.get(party)!.isRemoved,
    party: bill.party,
    paid,
    text: JSON.stringify([
      day,
      isChallan,
      withGst,
      discount,
      charge,
      sum(Object.values(notes)),
      lines.map((line) => only(line, LINE)),
      paid,
    ]),
  };
}

/** What users change in a saved bill. */
const billChanges: Record<string, (bill: Bill, shop: Shop, side: Side) => void> = {
  // Saves the bill just as it was opened, which has to work as well.
  nothing: () => {},
  'its day': (bill, { day }) => {
    bill.day = day();
  },
  'its kind': (bill) => {
    bill.isChallan = !bill.isChallan;
  },
  'its GST': (bill, shop, side) => {
    // Flips the flag, but a sale of a pharmacy ends up with GST in either case.
    bill.withGst = !bill.withGst || isAlwaysTaxed(shop, side);
  },
  'its party': (bill, shop, side) => {
    const party = shop.pick(listed(shop.books, side));
    if (party === undefined || party === bill.party) return;
    // The adjustments are emptied because the notes they draw on belong to the former party.
    Object.assign(bill, { party, ...standingOf(shop, side, party), notes: {} });
  },
  'a quantity': ({ lines }, { pick, upTo, books }, side) => {
    const sold = books.isRetailer ? 'qty_packs' : 'sale_transaction_quantity';
    pick(lines)![side === 'sale' ? sold : 'purchase_transaction_quantity'] = 1 + upTo(12);
  },
  'a price': ({ lines }, { pick, upTo }, side) => {
    // A sale line has one price to change, its rate; a purchase line has four, three of them
    // prices of the batch itself.
    const bought = pick(['batch_mrp', 'batch_sale_rate', 'batch_price_to_retailer', 'purchase_transaction_rate']);
    pick(lines)![side === 'sale' ? 'sale_transaction_rate' : bought] = 10 + upTo(500) / 100;
  },
  'its lines': ({ lines }, shop, side) => {
    // A bill never runs out of lines: the last one is taken off only where there are more. A
    // single line gets a second one, unless that is of the same batch or nothing is on the shelf.
    const line = newLine(shop, side);
    if (lines.length > 1) lines.pop();
    else if (line && line.batch_id !== lines[0].batch_id) lines.push(line);
  },
  'a batch, taken anew': ({ lines }, shop, side) => {
    // The line is built again from the batch as it is now. A purchase stays as it is, as it does
    // with the next three changes in the case of a sale.
    if (side === 'sale') lines[0] = soldLine(shop, lines[0].batch_id);
  },
  'an HSN code': ({ lines }, { pick, hsnCodes }, side) => {
    // Code and GST rate are set together, so that the line never has the rate of another code.
    const { hsn_code_id, hsn_gst_rate } = pick(hsnCodes)!;
    if (side === 'purchase') Object.assign(pick(lines)!, { hsn_code_id, batch_gst_rate: hsn_gst_rate });
  },
  'an expiry': ({ lines }, { pick, upTo }, side) => {
    if (side === 'purchase') pick(lines)!.batch_expiry_date = `203${upTo(8)}-05-01`;
  },
  'a pack size': ({ lines }, { pick }, side) => {
    if (side === 'purchase') pick(lines)!.batch_primary_pack = pick([1, 10, 15]);
  },
};

async function saveParty(shop: Shop, side: Side, id?: number) {
  const { books, pick, get } = shop;
  const { party: key, parties: folder } = NAMES[side];
  const { parties } = books[side];
  const former = id === undefined ? undefined : parties.get(id)!;
  // The part of the opening balance that is settled. With an opening of 50000 and 30000 still due
  // it is 20000; a new opening of 12345 is below that, so `is paid already` goes with the request.
  // A new party has nothing settled.
  const paid = former ? former.opening - duesOf(books, side, id!).opening : 0;
  // A distributor is known by his GSTIN, a customer may have none.
  const newGstin = gstinOf(pick(['09', '09', '32']), `AAPFK${1000 + parties.size}Q`);
  // A customer may get another GSTIN or lose his, while a distributor keeps the one he has.
  const gstin = side === 'sale' ? pick([newGstin, newGstin, '']) : (former?.gstin ?? newGstin);
  const opening = pick([0, 0, 12_345, 50_000, -2500]);
  const discount = side === 'sale' ? pick([0, 0, 10, 25]) : 0;
  const limit = side === 'sale' ? pick([0, 30_000]) : 0;
  // Of a distributor the GSTIN says it all.
  const customer_state = pick([null, 'Uttar Pradesh', 'Kerala']);
  // A GSTIN starts with the code of its state, so one with `09` is within the state and one with
  // `32` is not. Without a GSTIN the state decides, and no state at all counts as the shop's own.
  const isInterstate = gstin === '' ? customer_state === 'Kerala' : !gstin.startsWith('09');
  // The order of the spread matters: a former party keeps name, former ids and removal, while the
  // values after it are the ones just entered.
  const party = {
    name: `Party ${parties.size}`,
    isRemoved: false,
    formerIds: [],
    ...former,
    gstin,
    opening,
    discount,
    limit,
    isInterstate,
  };
  // For a distributor the server is asked first what it knows of the GSTIN. That goes into the
  // request before the fields typed here, which therefore win. For a customer this is `false` and
  // adds nothing.
  const known =
    side === 'purchase' &&
    (await get('node/app/distributor/harmonize_distributor_gstin', { distributor_gstin: gstin })).distributor;
  await shop.act(
    `${folder}/sync_${key}`,
    {
      ...known,
      [`${key}_id`]: id,
      [`${key}_name`]: party.name,
      [`${key}_gstin`]: gstin,
      customer_is_business: !books.isRetailer,
      [`${key}_opening_balance`]: rupees(opening),
      [`${key}_opening_balance_date`]: shop.day(),
      customer_state,
      customer_discount: discount,
      credit_limit: limit && rupees(limit),
    },
    (data) => {
      // The id comes from the caller for a change, and from one of two places in the answer for a
      // new customer or distributor.
      parties.set(id ?? data.customer_id ?? data.distributor?.distributor_id, party);
    },
    paid > 0 && opening !== former!.opening && opening < paid && 'is paid already',
  );
}

/** What happens in a shop. Nothing does where there is nothing for it yet. */
export const deeds: Record<string, (shop: Shop, side: Side) => Promise<void>> = {
  'a new party': (shop, side) => saveParty(shop, side),
  'a party corrected': async (shop, side) => {
    const id = shop.pick(listed(shop.books, side));
    if (id !== undefined) await saveParty(shop, side, id);
  },
  'a party corrected in a form that was open meanwhile': async (shop, side) => {
    const { books, pick, get, act } = shop;
    const { party, parties } = NAMES[side];
    const id = pick(listed(books, side));
    if (id === undefined) return;
    // Must be read before the change below, or the form would not be out of date when it is sent.
    const { [party]: read } = await get(`python/${party}/get_${party}_details`, { [`${party}_id`]: id });
    await saveParty(shop, side, id);
    // All that was not typed here is left to who has changed it.
    await act(`${parties}/sync_${party}`, read, () => {});
  },
  'a party deleted': async (shop, side) => {
    const { books, pick, act } = shop;
    const { party, parties } = NAMES[side];
    const all = listed(books, side);
    if (all.length < 4) return;
    // A party with nothing open is preferred, as only then can the deletion go through. If there
    // is none, some other is tried, and `is still open` goes with it.
    const id = all.find((known) => !isOpen(books, side, known)) ?? pick(all)!;
    const hasChallan =
      side === 'sale' && Array.from(books.sale.bills.values()).some((bill) => bill.party === id && bill.isChallan);
    await act(
      `${parties}/delete_${party}`,
      { [`${party}_id`]: id },
      () => {
        // A deleted customer leaves what he has to party 0, the cash sales. A distributor is just
        // marked as removed, and a later purchase from him, or a deleted payment to him, brings
        // him back.
        if (side === 'sale') handOver(books, side, id, 0);
        else books[side].parties.get(id)!.isRemoved = true;
      },
      (isOpen(books, side, id) && 'is still open') || (hasChallan && 'is not invoiced yet'),
    );
  },
  'two parties merged': async (shop, side) => {
    const { party, parties, merge } = NAMES[side];
    // The last one listed stays and the other is picked from the rest, so nobody is merged with
    // himself. At least four must be listed, which leaves three afterwards.
    const [stays, ...others] = listed(shop.books, side).reverse();
    const goes = shop.pick(others);
    if (others.length < 3 || goes === undefined) return;
    await shop.act(`${parties}/${merge}`, { [`${party}_id`]: stays, [`merge_${party}_id`]: goes }, () =>
      handOver(shop.books, side, goes, stays),
    );
  },

  'a bill': async (shop, side) => {
    const { books, pick, upTo, isLucky, day, seller } = shop;
    const isCash = side === 'sale' && isLucky(0.2);
    const party = isCash ? 0 : pick(listed(shop.books, side));
    const lines = Array.from({ length: 1 + upTo(2) }, () => newLine(shop, side)).filter((line) => line !== undefined);
    if (party === undefined || lines.length === 0) return;
    // A purchase keeps the first line for each known batch and drops repeated ones; lines of new
    // batches have no id yet and all stay. A sale may name a batch twice.
    const bill: Bill = {
      party,
      ...standingOf(shop, side, party),
      no: `P ${upTo(99_999)}`,
      day: day(),
      isChallan: isLucky(0.1),
      withGst: isLucky(0.8) || isAlwaysTaxed(shop, side),
      isRegular: books.isRegular,
      discount: side === 'purchase' ? pick([0, 0.71503027, 2.5]) : 0,
      charge: pick([0, 0, 0, 2550]),
      notes: {},
      lines: lines.filter(
        ({ batch_id }, place) => side === 'sale' || !lines.slice(0, place).some((line) => batch_id && line.batch_id === batch_id),
      ),
    };
    if (side === 'purchase' && isLucky(0.3)) {
      // Free packs on a line of their own, which knows the batch as it was.
      const [line] = bill.lines;
      // Pushed after the lines were sifted, since it repeats the batch of the first line and would
      // have been dropped. A batch that is still new has no prices in the books, so the line's own
      // are taken.
      bill.lines.push({
        ...line,
        ...only(books.batches.get(line.batch_id) ?? line, ['batch_mrp', 'batch_sale_rate', 'batch_price_to_retailer']),
        purchase_transaction_rate: pick([0, line.purchase_transaction_rate]),
        purchase_transaction_quantity: 0,
        purchase_transaction_free_quantity: 1 + upTo(2),
      });
    }
    // A note pays at most half of the bill: with 800 due on the note and a bill of 1000, 500 are
    // taken.
    const note = duesOf(books, side, party).notes.find(({ due }) => due > 0);
    const half = Math.floor(totalsOf(books, side, bill).amount / 2);
    if (note && half > 0) bill.notes[note.id] = Math.min(note.due, half);
    const by = side === 'purchase' && isLucky(0.4) ? seller : undefined;
    await saveBill(shop, side, bill, { share: isCash ? 1 : pick([0, 0, 0.4, 1]), by });
  },
  'a bill changed': async (shop, side) => {
    const { books, pick, isLucky, seller } = shop;
    const [id, saved] = pick(books[side].bills) ?? [];
    if (!saved) return;
    const bill = openBill(shop, side, saved);
    // Before the change, not after it: a challan that `its kind` turns into an invoice would no
    // longer be seen as a challan and would miss the present standing.
    followParty(shop, side, bill);
    const what = pick(Object.keys(billChanges))!;
    billChanges[what](bill, shop, side);
    shop.told += ` (${what})`;
    const by = side === 'purchase' && isLucky(0.4) ? seller : undefined;
    // Half of the choices are undefined, which leaves the payments made with the bill as they
    // were.
    await saveBill(shop, side, bill, { id, share: pick([undefined, undefined, undefined, 0, 0.4, 1]), by });
  },
  /** What is typed is its new quantity, on however many lines. */
  'a product billed again, out of as many batches as it takes': async (shop) => {
    const { books, pick, upTo, get } = shop;
    const [sale_id, saved] = pick(books.sale.bills) ?? [];
    if (!saved) return;
    const { batch_id } = pick(saved.lines)!;
    const { medicine_id, batch_primary_pack } = books.batches.get(batch_id)!;
    const batches = Array.from(books.batches).filter(([, batch]) => batch.medicine_id === medicine_id);
    const others = saved.lines.filter((line) => !batches.some(([id]) => id === line.batch_id));
    // The shelf as it would be if the bill had just these lines. It works on copies of the books
    // and the Map of bills, so nothing real is changed.
    const shelfBeside = (lines: Json[]) =>
      shelfOf({ ...books, sale: { ...books.sale, bills: new Map(books.sale.bills).set(sale_id!, { ...saved, lines }) } });
    // A pharmacy counts units, a distributor whole packs: 25 units in packs of 10 count as 25 or
    // as 2.
    const countOn = (shelf: Map<number, number>) =>
      sum(batches.map(([id, batch]) => Math.floor(shelf.get(id)! / (books.isRetailer ? 1 : batch.batch_primary_pack))));
    // Without the old lines of this product, what the bill took of it is back on the shelf and can
    // be billed again.
    const before = shelfBeside(others);
    const typed = 1 + upTo(countOn(before) - 1);
    // With packs of 10, 23 typed units become 2 packs and 3 units. A distributor's 23 packs become
    // 22 billed and 1 free.
    const quantity = books.isRetailer
      ? { qty_packs: Math.floor(typed / batch_primary_pack), qty_units: typed % batch_primary_pack }
      : { sale_transaction_quantity: typed - 1, sale_transaction_free_quantity: 1 };
    const shares: Json[] = (
      await get('python/stock/allocate_batches', {
        batch_order: pick(['FIFO', 'LIFO']),
        req_product: { batch_id, ...quantity },
        existing_batches: [],
        sale_id,
      })
    ).batches;
    // `soldLine` gives price and fields at random; the quantities among them are then replaced by
    // the share the server gave to the batch.
    const lines = shares.map((share) => ({ ...soldLine(shop, share.batch_id), ...only(share, Object.keys(quantity)) }));
    const after = shelfBeside([...others, ...lines]);
    // Whatever batches were chosen, together they must give exactly what was typed, neither more
    // nor less.
    assert.equal(countOn(before) - countOn(after), typed);
    // Nobody cuts strips where a whole one is left for it.
    const cut = sum(lines.map(({ qty_units }) => qty_units));
    // Loose units of 7 and 5 make 12: with packs of 10 this fails if some batch still has 10 units
    // or more, as a whole pack could have been sold instead. For a distributor `cut` is 0.
    assert.ok(batches.every(([id, batch]) => Math.min(after.get(id)!, cut) < batch.batch_primary_pack));
    const bill = { ...saved, lines: [...others, ...lines] };
    followParty(shop, 'sale', bill);
    await saveBill(shop, 'sale', bill, { id: sale_id, share: pick([undefined, 0, 1]) });
  },
  /** Its lines keep their price, or get that of the new customer, and he gives nothing away. */
  'a bill that gets another customer, by whom discounts are locked': async (shop) => {
    const { books, pick, isLucky, seller } = shop;
    const party = pick(listed(books, 'sale'));
    const [id, bill] = pick(books.sale.bills) ?? [];
    if (party === undefined || !bill || party === bill.party || bill.lines.some(({ batch_id }) => books.deleted.has(batch_id)))
      return;
    // Giving something away takes a line with a quantity that is paid for, so a bill without one
    // is never tried as a gift.
    const isGift =
      isLucky(0.3) && bill.lines.some(({ sale_transaction_quantity, qty_packs }) => sale_transaction_quantity + qty_packs > 0);
    // What is better for the customer is a lower rate in a pharmacy and a higher discount at a
    // distributor. With his price at 48 and the line at 45, the gift asks for 44.5; with discounts
    // of 2.5 and 7.5 it asks for 8.
    const [name, best, gift] = books.isRetailer
      ? (['sale_transaction_rate', Math.min, -0.5] as const)
      : (['sale_transaction_item_discount', Math.max, 0.5] as const);
    const lines = bill.lines.map((line): Json => {
      const price = priceFor(books, party, line.batch_id);
      if (isGift) return { ...line, [name]: best(price, line[name]) + gift };
      // Here each line either stays untouched or takes the billed fields of its batch as they are
      // now, with the price of the new customer.
      return isLucky(0.5) ? line : { ...line, ...only(books.batches.get(line.batch_id)!, BILLED), [name]: price };
    });
    const changed = { ...bill, party, ...standingOf(shop, 'sale', party), notes: {}, lines };
    followParty(shop, 'sale', changed);
    await saveBill(shop, 'sale', changed, { id, share: 0, refusal: isGift && 'discounts are locked', by: seller });
  },
  'a bill deleted': async (shop, side) => {
    const [id] = shop.pick(shop.books[side].bills) ?? [];
    const by = side === 'purchase' && shop.isLucky(0.4) ? shop.seller : undefined;
    if (id !== undefined) await deleteBill(shop, side, id, undefined, undefined, by);
  },
  'a bill saved or deleted as it was before something else happened': async (shop, side) => {
    const { pick, get, isLucky } = shop;
    const [id, saved] = pick(shop.books[side].bills) ?? [];
    if (!saved) return;
    const { as_read } = await get(`python/${side}/get_${side}_details`, { [`${side}_id`]: id });
    // Bill, `as_read` and `before` are all taken ahead of the other deed, so that what is sent
    // later is out of date if that deed has touched the bill.
    const bill = openBill(shop, side, saved);
    const before = enteredWith(shop, side, id!)!;
    // Any deed can come up, this one too, so they may be nested.
    const meanwhile = pick(Object.keys(deeds))!;
    shop.told += ` (${meanwhile}:`;
    await deeds[meanwhile](shop, pick([side, side, 'sale', 'purchase']));
    shop.told += ')';
    const now = enteredWith(shop, side, id!);
    if (!now) return;
    // Something else happening is no reason to refuse. What counts is whether the entered text
    // differs or the bill went to another party by hand.
    const refusal = (now.text !== before.text || !now.isOf(before.party)) && '(changed|corrected) meanwhile';
    if (isLucky(0.3)) return deleteBill(shop, side, id!, as_read, refusal);
    // After a merger or a deletion the bill follows to where its party's bills have gone.
    if (now.isOf(before.party)) bill.party = now.party;
    followParty(shop, side, bill);
    await saveBill(shop, side, bill, { id, read: before.paid, as_read, refusal });
  },

  'a payment, new or changed': async (shop, side) => {
    const { books, pick, upTo, isLucky, day } = shop;
    const { party: key, payment: paymentId } = NAMES[side];
    const party = pick(listed(shop.books, side));
    if (party === undefined) return;
    const { payments } = books[side];
    // Payments made together with a bill are changed through that bill, so those with a `first`
    // are left out.
    const known = Array.from(payments).filter(([, payment]) => payment.party === party && payment.first === undefined);
    const [id, former] = (isLucky(0.3) && pick(known)) || [];
    // What it has paid can be paid again.
    if (id !== undefined) payments.delete(id);
    // While the old payment is out of the books, its amount counts as due again: a bill with 500
    // open after a payment of 300 shows 800. It is put back at once, since the server has not
    // agreed to anything yet.
    const { opening, bills, notes } = duesOf(books, side, party);
    if (id !== undefined) payments.set(id, former!);
    // The opening balance stands in front under id 0, which the request sends as no bill id at
    // all.
    const open = [{ id: 0, due: opening }, ...bills].filter(({ due }) => due > 0).slice(0, 1 + upTo(2));
    if (open.length === 0) return;
    const note = isLucky(0.3) ? notes.find(({ due }) => due > 0) : undefined;
    // A note pays one bill, money all of them, the last one perhaps in part.
    const paid = note ? [{ ...open[0], due: Math.min(open[0].due, note.due) }] : open;
    // The last entry may be paid in part, but with at least 1. The amount is summed after that, so
    // that it agrees with its parts.
    const last = paid.at(-1)!;
    if (isLucky(0.4)) last.due = 1 + upTo(last.due - 1);
    const amount = sum(paid.map(({ due }) => due));
    const payment: Payment = {
      party,
      day: day(),
      account: note ? undefined : pick(shop.accounts),
      bills: Object.fromEntries(paid.map(({ id, due }) => [id, due])),
      notes: note ? { [note.id]: amount } : {},
    };
    await shop.act(
      `node/app/payments/${id === undefined ? 'add' : 'edit'}_payment`,
      {
        [paymentId]: id,
        [`${key}_id`]: party,
        payment: {
          payment_amount: rupees(amount),
          payment_date: payment.day,
          is_credit_or_debit_note: note !== undefined,
          ...(!note && { business_payment_account_id: payment.account }),
        },
        payment_transactions: paid.map(({ id, due }) => ({ [`${side}_id`]: id || undefined, amount_settled: rupees(due) })),
        return_adjustments: note ? [{ [`${side}_return_id`]: note.id, amount_settled: rupees(amount) }] : [],
      },
      (data) => {
        payments.set(data[paymentId], payment);
      },
    );
  },
  'a payment deleted': async (shop, side) => {
    const { payments, parties } = shop.books[side];
    const [id, payment] = shop.pick(payments) ?? [];
    if (id === undefined) return;
    // Such a payment settles something of party 0 apart from any bill's own saving, so deleting it
    // goes with a refusal.
    const isOfNobody = payment!.party === 0 && payment!.first === undefined;
    await shop.act(
      'node/app/payments/delete_payment',
      { [NAMES[side].payment]: id },
      () => {
        payments.delete(id);
        if (side === 'purchase') parties.get(payment!.party)!.isRemoved = false;
      },
      isOfNobody && 'nobody would owe it',
    );
  },
  'a note, new, changed or deleted': async (shop, side) => {
    const { books, pick, upTo, isLucky, day } = shop;
    const { party: partyKey, note: key } = NAMES[side];
    const { notes } = books[side];
    const parties = listed(books, side);
    // Notes of parties no longer listed are left alone. Without luck or such a note both are
    // undefined and a new one is made.
    const [id, former] = (isLucky(0.5) && pick(Array.from(notes).filter(([, note]) => parties.includes(note.party)))) || [];
    const note = { party: former?.party ?? pick(parties)!, day: day(), amount: 100 + upTo(30_000) };
    const mode = id === undefined ? 'add' : pick(['edit', 'delete']);
    if (note.party === undefined) return;
    await shop.act(
      `node/app/payments/returns/sync_${key}`,
      {
        [`update_${key}_mode`]: mode,
        [`${side}_return_id`]: id,
        [`${partyKey}_id`]: note.party,
        [`${key}_no`]: `R ${(notesSoFar += 1)}`,
        [`${side}_return_date`]: note.day,
        [`${side}_return_invoice_amount`]: rupees(note.amount),
      },
      (data) => {
        if (mode === 'delete') notes.delete(id!);
        else notes.set(id ?? data[`${side}_return_id`], note);
      },
    );
  },

  'the GST status changed': async ({ books, act }) => {
    // Bills already invoiced keep the `isRegular` they have; challans take the new one through
    // `followParty` when they are next saved.
    const business_gst_registered = !books.isRegular;
    await act(
      'node/app/business/update_business_profile',
      {
        business_gst_registered,
        business_composition_dealer: books.isRegular,
        business_gstin: GSTIN,
      },
      () => {
        books.isRegular = business_gst_registered;
      },
    );
  },
  'a batch corrected, perhaps in a form that was open meanwhile': async (shop, side) => {
    const { pick, upTo, isLucky, hsnCodes, business_id, business_user_id, seller, sellersId } = shop;
    const [batch_id, batch] = pick(batchesInUse(shop.books)) ?? [];
    if (batch_id === undefined) return;
    // Packs and loose units give the shelf back when put together, also below zero: -13 units in
    // packs of 10 are -1 pack and -3 units.
    const quantity = () => {
      const [units, size] = [shelfOf(shop.books).get(batch_id)!, shop.books.batches.get(batch_id)!.batch_primary_pack];
      return { number_of_packs: Math.trunc(units / size), loose_units: units % size };
    };
    // A copy taken before another deed may happen, as a form that was left open would hold it.
    const read: Json = { ...batch, batch_id, ...quantity() };
    if (isLucky(0.3)) await deeds[pick(['a bill', 'a bill changed', 'a batch deleted'])!](shop, side);
    const { books } = shop;
    const { hsn_code_id, hsn_gst_rate } = pick(hsnCodes)!;
    const typed = pick<Json>([
      { batch_mrp: 20 + upTo(20_000) / 100 },
      { batch_gst_rate: hsn_gst_rate, hsn_code_id },
      { batch_primary_pack: pick([1, 10, 15]) },
      { batch_net_purchase_rate: 10 + upTo(5000) / 100, purchase_with_gst: true },
      { batch_sale_rate: 20 + upTo(20_000) / 100 },
      { batch_price_to_retailer: 20 + upTo(15_000) / 100 },
      {},
    ]);
    const counted = isLucky(0.3) ? { number_of_packs: upTo(20), loose_units: 0 } : {};
    const by = isLucky(0.4) ? seller : undefined;
    const entered: Json = {
      ...read,
      ...typed,
      ...counted,
      as_read: read,
      business_id,
      business_user_id: by ? sellersId : business_user_id,
    };
    // A count is one only if it differs from what was read; typing the same numbers again is none.
    const isCounted = entered.number_of_packs !== read.number_of_packs || entered.loose_units !== read.loose_units;
    const shelf = shelfOf(books).get(batch_id);
    // 2 packs of 10 and 5 units read make 25; if 3 were sold meanwhile, the shelf has 22 and has
    // moved. The pack size is the present one, so a new size counts as well.
    const hasMoved = shelf !== read.number_of_packs * books.batches.get(batch_id)!.batch_primary_pack + read.loose_units;
    const isGone = books.deleted.has(batch_id) && shelf === 0;
    // A shelf that has moved matters only to a count. A price or a code can still be corrected
    // then, unless the batch is gone.
    await shop.act(
      'python/stock/update_batch',
      entered,
      () => {
        const before = books.batches.get(batch_id)!;
        // Built on the batch as it is now, not on `read`, so what others changed meanwhile is kept
        // and only the typed fields are new.
        const now: Json = { ...before, ...typed };
        // He sets no price in a pharmacy: what sold for less than its MRP goes on so, but for no more than that.
        if (by && books.isRetailer) {
          // Sold for 90 at an MRP of 100, it goes on at 90 if the MRP becomes 120 and at 80 if it
          // becomes 80. Sold at the MRP, it follows it.
          now.batch_sale_rate =
            before.batch_sale_rate < before.batch_mrp ? Math.min(before.batch_sale_rate, now.batch_mrp) : now.batch_mrp;
        }
        correctBatch(books, batch_id, now);
        const size = now.batch_primary_pack;
        if (!isCounted) return;
        // The shelf is read after the correction. With packs of 10, 4 packs counted and 25 units
        // on the shelf, 15 are missing, entered as 1 pack and 5 units.
        const missing = entered.number_of_packs * size + entered.loose_units - shelfOf(books).get(batch_id)!;
        books.counts.push({ batch_id, packs: Math.trunc(missing / size), units: missing % size });
      },
      isGone ? 'does not exist any more' : isCounted && hasMoved && 'check the batch',
      by,
    );
  },
  'a batch deleted': async ({ books, pick, act }) => {
    const [batch_id] = pick(batchesInUse(books)) ?? [];
    if (batch_id === undefined) return;
    await act('python/stock/delete_batch', { batch_id }, () => {
      if (shelfOf(books).get(batch_id)! > 0) deleteBatch(books, batch_id);
      else books.deleted.set(batch_id, undefined);
    });
  },
  'packs added, at first to another batch': async ({ books, pick, upTo, act, business_id, business_user_id }) => {
    // The batch is copied here, before the mistaken correction, because its true data are needed
    // again if the second pick is the same batch. The default lets an empty pick through to the
    // check below.
    const [wrong_id, { ...wrong } = {}] = pick(batchesInUse(books)) ?? [];
    if (wrong_id === undefined) return;
    const add = { business_id, business_user_id, loose_units: upTo(9) };
    const mistaken: Json = { ...wrong, batch_mrp: 20 + upTo(20_000) / 100, batch_primary_pack: pick([1, 10, 15]) };
    const packs = upTo(5);
    let addition_id: number | undefined;
    await act('python/stock/add_new_batch', { ...add, ...mistaken, batch_id: wrong_id, number_of_packs: packs }, (data) => {
      ({ addition_id } = data);
      correctBatch(books, wrong_id, mistaken);
      books.counts.push({ batch_id: wrong_id, packs, units: add.loose_units });
    });
    // The second request has to name the first addition, so without its id there is nothing to put
    // right.
    if (addition_id === undefined) return;
    const [batch_id, batch] = pick(batchesInUse(books))!;
    const meant = batch_id === wrong_id ? wrong : batch;
    await act('python/stock/add_new_batch', { ...add, ...meant, batch_id, number_of_packs: packs + 1, addition_id }, () => {
      // The mistaken correction is undone and its count, still the last one, is replaced. Nothing
      // may add a count between the two requests, or the wrong one would go.
      forgetCorrection(books);
      books.counts.splice(-1, 1, { batch_id, packs: packs + 1, units: add.loose_units });
    });
  },
  'a product switched': async ({ books, pick, products, get, act }) => {
    const former = pick(books.batches.values())?.medicine_id;
    if (former === undefined) return;
    const medicine_id = pick(products.keys());
    const { product } = await get('node/app/medicines/get_medicine_details', { medicine_id: former });
    await act(
      'node/app/stocks/settings/update_stock_settings',
      {
        stock_ids: [product.stock_id],
        update_switch_medicine_id: true,
        medicine_id,
        secondary_medicine_id: former,
      },
      () => {
        // All batches of the former product move, not just the picked one, and they are changed in
        // place.
        for (const batch of books.batches.values()) if (batch.medicine_id === former) batch.medicine_id = medicine_id;
      },
    );
  },
};
