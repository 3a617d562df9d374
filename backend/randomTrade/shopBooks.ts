import { toPaise } from '../books.ts';
import { amountOf, purchaseWorths, rounded, saleProfit, saleWorths, taxesOf } from '../trade/billAmounts.ts';
import type { Json } from '../testServer.ts';

/**
 * The books of a shop as its owner would keep them on paper: the documents that stand now, and nothing else. Each figure
 * is worked out of them anew, so nothing can be left over from what was changed or deleted. Amounts are in paise.
 */
export const SIDES = ['sale', 'purchase'] as const;
export type Side = (typeof SIDES)[number];

/** An opening balance is above 0 where a customer owes the shop, and where the shop owes a distributor. So are all dues. */
export type Party = {
  name: string;
  gstin: string;
  opening: number;
  /** What a customer gets off on everything, in percent. */
  discount: number;
  /** How much he may owe; 0 is no limit. */
  limit: number;
  isInterstate: boolean;
  isRemoved: boolean;
  /** Those who were merged into this one. */
  formerIds: number[];
};
export type Bill = {
  party: number;
  no: string;
  day: string;
  isChallan: boolean;
  withGst: boolean;
  /** Whether the shop was then no composition dealer, who charges no GST and gets none back. */
  isRegular: boolean;
  /** Both of the party as it was billed. */
  gstin: string;
  isInterstate: boolean;
  /** As the phone sends them, also with the figures of their batch as they were billed. */
  lines: Json[];
  /** On a whole purchase, in percent. */
  discount: number;
  charge: number;
  /** What it takes from each note. */
  notes: Record<number, number>;
};
/** A credit note for a customer, a debit note for a distributor. */
export type Note = { party: number; day: string; amount: number };
export type Payment = {
  party: number;
  day: string;
  /** None where a note pays. */
  account?: number;
  /** What it pays of each bill; 0 is the opening balance. */
  bills: Record<number, number>;
  notes: Record<number, number>;
  /** The bill with which it was entered. */
  first?: number;
};

const newSide = () => ({
  parties: new Map<number, Party>(),
  bills: new Map<number, Bill>(),
  notes: new Map<number, Note>(),
  payments: new Map<number, Payment>(),
});
export const newBooks = (isRetailer: boolean) => ({
  isRetailer,
  isRegular: true,
  sale: newSide(),
  purchase: newSide(),
  batches: new Map<number, Json>(),
  /** What became new about the batches, in its order: by a purchase, or by hand. */
  diary: [] as { batch_id: number; bill?: number; news: Json }[],
  /** What was corrected by hand on the shelf. */
  counts: [] as { batch_id: number; packs: number; units: number }[],
  /** What was left of each deleted batch, if anything, and went with it. */
  deleted: new Map<number, { packs: number; units: number } | undefined>(),
});
export type Books = ReturnType<typeof newBooks>;

/** Also of an amount as screens write it; what is left out is 0. */
export const paise = (rupees: string | number | null = 0) => toPaise(Number(String(rupees ?? 0).replace(/[₹,]/g, '')));
export const sum = (numbers: Iterable<number>) => Array.from(numbers).reduce((total, number) => total + number, 0);
const totalOf = (parts: Record<number, number>) => sum(Object.values(parts));

/** Half a rupee goes to the even one. */
function wholeRupees(amount: number) {
  const rupees = Math.floor(amount / 100);
  const rest = amount - 100 * rupees;
  return 100 * (rest > 50 || (rest === 50 && rupees % 2 !== 0) ? rupees + 1 : rupees);
}

const worthsOf = ({ isRetailer }: Books, side: Side, { lines, withGst, discount }: Bill) =>
  side === 'sale' ? saleWorths(lines as never, isRetailer, withGst) : purchaseWorths(lines as never, discount, withGst);

export function totalsOf(books: Books, side: Side, bill: Bill) {
  const worths = worthsOf(books, side, bill);
  const amount = paise(amountOf(worths));
  const adjustment = totalOf(bill.notes);
  return {
    amount,
    adjustment,
    payable: wholeRupees(amount - adjustment + bill.charge),
    profit: side === 'sale' ? paise(saleProfit(bill.lines as never, books.isRetailer, bill.withGst)) : 0,
    /** What the tax office is told of each line: the state gets as much as the centre. */
    taxes: taxesOf(worths).map(({ taxable, gst }) => {
      if (side === 'sale' && !bill.isRegular) return { taxable: taxable + gst, igst: 0, cgst: 0, sgst: 0 };
      const half = Math.floor(gst / 2);
      return bill.isInterstate
        ? { taxable, igst: gst, cgst: 0, sgst: 0 }
        : { taxable: taxable + gst - 2 * half, igst: 0, cgst: half, sgst: half };
    }),
  };
}

const of = <Document extends { party: number }>(documents: Map<number, Document>, party: number) =>
  Array.from(documents).filter(([, document]) => document.party === party);

/** What is open with a party, and on which documents. A challan is owed by nobody yet. */
export function duesOf(books: Books, side: Side, party: number) {
  const { parties, bills, notes, payments } = books[side];
  const { opening } = parties.get(party)!;
  const [ownBills, ownNotes, ownPayments] = [of(bills, party), of(notes, party), of(payments, party)];
  const paid = (id: number) => sum(ownPayments.map(([, payment]) => payment.bills[id] ?? 0));
  const given = (id: number) => sum([...ownBills, ...ownPayments].map(([, document]) => document.notes[id] ?? 0));
  const billed = ownBills.map(([id, bill]) => {
    const { payable, adjustment } = totalsOf(books, side, bill);
    return { id, ...(bill.isChallan ? { total: 0, owed: 0 } : { total: payable, owed: payable + adjustment }) };
  });
  const money = ownPayments.map(([, payment]) => (payment.account === undefined ? 0 : totalOf(payment.bills)));
  return {
    opening: opening - paid(0),
    bills: billed.map(({ id, total }) => ({ id, total, due: total - paid(id) })),
    notes: ownNotes.map(([id, { amount }]) => ({ id, due: amount - given(id) })),
    net: opening + sum(billed.map(({ owed }) => owed)) - sum(ownNotes.map(([, { amount }]) => amount)) - sum(money),
  };
}

export function isOpen(books: Books, side: Side, party: number) {
  const { net, opening, bills, notes } = duesOf(books, side, party);
  return [net, opening, ...bills.map(({ due }) => due), ...notes.map(({ due }) => due)].some((due) => due !== 0);
}

/** A deleted distributor comes back when he is owed again; the bills of a deleted customer have become cash sales. */
export const listed = (books: Books, side: Side) =>
  Array.from(books[side].parties).flatMap(([id, { isRemoved }]) =>
    id !== 0 && (!isRemoved || (side === 'purchase' && isOpen(books, side, id))) ? id : [],
  );

/** All that a party has goes to another one. */
export function handOver(books: Books, side: Side, from: number, to: number) {
  const { parties, bills, notes, payments } = books[side];
  for (const documents of [bills, notes, payments])
    for (const [, document] of of<{ party: number }>(documents, from)) document.party = to;
  const [former, remaining] = [parties.get(from)!, parties.get(to)!];
  remaining.opening += former.opening;
  Object.assign(former, { opening: 0, isRemoved: true });
  if (to !== 0) remaining.formerIds.push(from, ...former.formerIds);
}

/** What came to each batch and left it, in loose units by its pack size of today. */
export function movementsOf({ isRetailer, sale, purchase, batches, counts, deleted }: Books) {
  const bought = Array.from(purchase.bills.values()).flatMap(({ lines }) => lines);
  const sold = Array.from(sale.bills.values()).flatMap(({ lines }) => lines);
  return [
    ...counts,
    ...Array.from(deleted, ([batch_id, left]) => ({ batch_id, packs: -(left?.packs ?? 0), units: -(left?.units ?? 0) })),
    ...bought.map((line) => ({
      batch_id: line.batch_id,
      packs: line.purchase_transaction_quantity + line.purchase_transaction_free_quantity,
      units: 0,
    })),
    ...sold.map((line) => ({
      batch_id: line.batch_id,
      units: -line.qty_units,
      packs: isRetailer ? -line.qty_packs : -line.sale_transaction_quantity - line.sale_transaction_free_quantity,
    })),
  ].map(({ batch_id, packs, units }) => ({
    batch_id: batch_id as number,
    units: packs * batches.get(batch_id)!.batch_primary_pack + units,
  }));
}

/** The loose units of each batch on the shelf. */
export function shelfOf(books: Books) {
  const shelf = new Map(Array.from(books.batches.keys(), (batch_id) => [batch_id, 0]));
  for (const { batch_id, units } of movementsOf(books)) shelf.set(batch_id, shelf.get(batch_id)! + units);
  return shelf;
}

/**
 * What a pharmacy's batch costs who may not choose: the shop's price, or his own discount if that is better. Nothing is sold above
 * its MRP. Of a distributor's price it is the discount.
 */
export function priceFor({ isRetailer, sale, batches }: Books, party: number, batch_id: number) {
  const { batch_mrp, batch_sale_rate } = batches.get(batch_id)!;
  const { discount } = sale.parties.get(party)!;
  return isRetailer ? Math.min(batch_mrp, batch_sale_rate, rounded(batch_mrp * (1 - discount / 100))) : discount;
}

/** Of whom it is asked whether he may owe so much. */
export const beyondCredit = (books: Books, before: Books) =>
  Array.from(books.sale.parties).flatMap(([id, { name, limit }]) => {
    const [owed, owedBefore] = [books, before].map((each) => (each.sale.parties.has(id) ? duesOf(each, 'sale', id).net : 0));
    return limit > 0 && owed > Math.max(limit, owedBefore) ? [name] : [];
  });

/** Those that can be bought again and corrected. */
export const batchesInUse = ({ batches, deleted }: Books) => Array.from(batches).filter(([id]) => !deleted.has(id));

/** Deletes a batch with what is left of it. `gained` came since then, and was there to be deleted. */
export function deleteBatch(books: Books, batch_id: number, gained = shelfOf(books).get(batch_id)!) {
  const { packs, units } = books.deleted.get(batch_id) ?? { packs: 0, units: 0 };
  const size = books.batches.get(batch_id)!.batch_primary_pack;
  const left = Math.max(0, packs * size + units + gained);
  books.deleted.set(batch_id, { packs: Math.trunc(left / size), units: left % size });
}

export const only = (record: Json, names: string[]): Json => Object.fromEntries(names.map((name) => [name, record[name]]));

/** What is printed on the packs of a batch, by what a purchase names it and what it says of it, and what a sale is billed with. */
export const PRINTED = ['batch_expiry_date', 'batch_primary_pack'];
export const HEAD = ['medicine_id', 'batch_no', ...PRINTED];
export const RATES = ['batch_sale_rate', 'batch_price_to_retailer'];
export const TERMS = ['batch_mrp', 'batch_gst_rate', 'hsn_code_id', ...RATES, 'batch_net_purchase_rate', 'purchase_with_gst'];
/** What the line of a purchase shows of its batch. */
export const SHOWN = [...PRINTED, ...TERMS.slice(0, 5)];
export const BILLED = [
  'batch_mrp',
  'batch_gst_rate',
  'hsn_code_id',
  'batch_primary_pack',
  'batch_net_purchase_rate',
  'purchase_with_gst',
];

/** What would be sold for more than is printed on it, or for less than it has cost. */
export const mispricedIn = (books: Books) =>
  batchesInUse(books).flatMap(([, batch]) => {
    const price = books.isRetailer ? batch.batch_sale_rate : (batch.batch_price_to_retailer * (100 + batch.batch_gst_rate)) / 100;
    const cost = batch.batch_net_purchase_rate * (batch.purchase_with_gst ? 1 + batch.batch_gst_rate / 100 : 1);
    const isDoubtful = paise(price) > paise(batch.batch_mrp) + 1 || (price > 0 && paise(cost) > paise(price) + 1);
    return isDoubtful ? [batch.batch_no as string] : [];
  });

/** The batches for which a sale asks more than is printed on them. */
export const soldAboveMrp = ({ isRetailer, batches }: Books, { products_sold, sale_with_gst }: Json) =>
  (products_sold as Json[]).flatMap((line) => {
    const discounted = (line.sale_transaction_rate * (100 - line.sale_transaction_item_discount)) / 100;
    const tax = sale_with_gst ? line.batch_gst_rate : 0;
    const price = isRetailer
      ? line.sale_transaction_rate
      : (discounted * (100 - line.sale_scheme_percent) * (100 + tax)) / 10_000;
    return paise(price) > paise(line.batch_mrp) + 2 ? [batches.get(line.batch_id)!.batch_no as string] : [];
  });

const TAX = ['hsn_code_id', 'batch_gst_rate'];
/** A code is never new without its rate, nor the rate without it. */
function newsIn(record: Json, before: Json = {}) {
  const isNew = (name: string) => record[name] !== before[name];
  return only(
    record,
    Object.keys(record).filter((name) => isNew(name) || (TAX.includes(name) && TAX.some(isNew))),
  );
}

const hasBatch = (batch_id: number) => (line: Json) => line.batch_id === batch_id;

/** What a batch has cost by a purchase. */
function costIn(books: Books, bill: Bill | undefined, batch_id: number) {
  if (!bill?.lines.some(hasBatch(batch_id))) return undefined;
  const worths = worthsOf(books, 'purchase', bill).filter((_, place) => bill.lines[place].batch_id === batch_id);
  const packs = bill.lines
    .filter(hasBatch(batch_id))
    .map((line) => line.purchase_transaction_quantity + line.purchase_transaction_free_quantity);
  return {
    batch_net_purchase_rate: paise(sum(worths.map(({ taxable }) => taxable)) / sum(packs)) / 100,
    purchase_with_gst: bill.withGst,
  };
}

/** Reads the diary of a batch from its beginning. Of the purchases that say a price only the latest has a say. */
function readDiary({ diary, batches, purchase }: Books, batch_id: number) {
  const own = diary.filter((entry) => entry.batch_id === batch_id);
  const dayOf = (bill: number) => `${purchase.bills.get(bill)!.day} ${String(bill).padStart(9, '0')}`;
  for (const name of [...PRINTED, ...TERMS]) {
    const saying = own.filter(({ news }) => name in news);
    const latest = saying
      .flatMap(({ bill }) => (bill === undefined ? [] : dayOf(bill)))
      .sort()
      .at(-1);
    const last = saying.findLast(({ bill }) => PRINTED.includes(name) || bill === undefined || dayOf(bill) === latest);
    if (last) batches.get(batch_id)![name] = last.news[name];
  }
}

/** Corrects a batch by hand. */
export function correctBatch(books: Books, batch_id: number, corrected: Json) {
  books.diary.push({ batch_id, news: newsIn(corrected, books.batches.get(batch_id)) });
  readDiary(books, batch_id);
}

/** As if the last correction had never come. */
export function forgetCorrection(books: Books) {
  readDiary(books, books.diary.pop()!.batch_id);
}

/** Enters a purchase, new or changed, or takes it out. */
export function enterPurchase(books: Books, id: number, bill?: Bill) {
  const {
    batches,
    deleted,
    purchase: { bills },
  } = books;
  const former = bills.get(id);
  const shelf = shelfOf(books);
  if (bill) bills.set(id, bill);
  else bills.delete(id);
  const concerned = new Set([...(former?.lines ?? []), ...(bill?.lines ?? [])].map((line) => line.batch_id as number));
  for (const batch_id of concerned) {
    const cost = costIn(books, bill, batch_id);
    if (!cost) books.diary = books.diary.filter((entry) => entry.batch_id !== batch_id || entry.bill !== id);
    else {
      const [own, old] = [bill, former].map((of) => of?.lines.filter(hasBatch(batch_id)) ?? []);
      // Whoever has typed the number of a known one was shown nothing else of it.
      const typed = own.map((line) => {
        const isNamedOnly = batches.has(batch_id) && !line.as_read;
        return newsIn(only(line, isNamedOnly ? ['batch_mrp', ...RATES] : SHOWN), line.as_read);
      });
      // What is paid for has a say over free packs.
      const isPaid = (place: number) => own[place].purchase_transaction_quantity * own[place].purchase_transaction_rate > 0;
      const said = [...typed.filter((_, place) => !isPaid(place)), ...typed.filter((_, place) => isPaid(place))];
      if (!batches.has(batch_id)) {
        batches.set(batch_id, only(own[0], HEAD));
        // What it was made with it keeps without the purchase, too.
        books.diary.push({ batch_id, news: only(own[0], SHOWN) });
      }
      books.diary.push({ batch_id, bill: id, news: Object.assign(newsIn(cost, costIn(books, former, batch_id)), ...said) });
      // Whoever corrects goods that were deleted has them after all.
      const packs = ['purchase_transaction_quantity', 'purchase_transaction_free_quantity'];
      const isRecounted = own.some((line, place) => !old[place] || sum(packs.map((name) => line[name] - old[place][name])) !== 0);
      if (isRecounted || typed.some((news) => Object.keys(news).length > 0)) deleted.delete(batch_id);
    }
    readDiary(books, batch_id);
  }
  const now = shelfOf(books);
  for (const batch_id of concerned)
    if (deleted.get(batch_id)) deleteBatch(books, batch_id, now.get(batch_id)! - shelf.get(batch_id)!);
  // What nothing has brought any more was a mistake.
  const moved = new Set(movementsOf(books).flatMap(({ batch_id, units }) => (units === 0 ? [] : batch_id)));
  for (const batch_id of concerned) if (!moved.has(batch_id)) deleted.set(batch_id, undefined);
}

/** What lies in an account. */
export function moneyIn(books: Books, account: number) {
  const moved = (side: Side) =>
    sum(Array.from(books[side].payments.values(), (payment) => (payment.account === account ? totalOf(payment.bills) : 0)));
  return moved('sale') - moved('purchase');
}

/** What no books may say. A deed that leads there has to be refused, with one of these messages. */
export function contradictionsIn(books: Books) {
  const found: (string | false)[] = [
    Array.from(shelfOf(books).values()).some((units) => units < 0) && 'Not enough stock|must not be less than 0',
  ];
  for (const bill of books.purchase.bills.values()) {
    const { adjustment, amount } = totalsOf(books, 'purchase', bill);
    found.push(adjustment > 0 && adjustment >= amount && 'Adjustment cannot be more');
  }
  for (const side of SIDES) {
    const { parties, bills, notes, payments } = books[side];
    for (const party of parties.keys()) {
      const dues = duesOf(books, side, party);
      found.push(
        dues.bills.some(({ due }) => due < 0) && 'More than this|paid this bill',
        dues.notes.some(({ due }) => due < 0) && 'settled already|still gives only',
        party === 0 && dues.bills.some(({ due }) => due > 0) && 'select a customer|always paid',
      );
    }
    found.push(Array.from(bills.values()).some((bill) => totalsOf(books, side, bill).payable < 0) && 'comes to less than');
    for (const document of [...bills.values(), ...payments.values()]) {
      found.push(
        Object.keys(document.notes).some((id) => notes.get(Number(id))?.party !== document.party) &&
          'settled already|still gives only',
      );
    }
    for (const { bills: paid, party } of payments.values()) {
      const billed = Object.keys(paid).flatMap((id) => (id === '0' ? [] : bills.get(Number(id))));
      found.push(billed.some((bill) => bill?.party !== party || bill.isChallan) && 'delete the payments');
    }
  }
  return found.filter((message) => message !== false);
}
