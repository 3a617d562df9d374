/*
 * Makes a year of sales, payments, returns and purchases for one business by building requests and
 * handing them to the functions that save documents. addTrade reads the batches that can be sold,
 * makes customers, and walks from the oldest sale to today's. Then the batch counts kept from the
 * start are compared with the shelf, the difference is bought, and a few notes and a credit period
 * are added for suppliers. Customers, sales and purchases draw from one random source. A user, a
 * pin code, a cash account, stock and two distributors must exist beforehand.
 */
import { correctStock, dayOf, today, toPaise, toRupees } from './books.ts';
import { repeatableRandom } from './data/catalogue.ts';
import { firstNames, lastNames, shopNames, shopPlaces } from './data/names.ts';
import { gstinOf } from './gstin.ts';
import type { Records, Value } from './records.ts';
import { samplePeople } from './samplePeople.ts';
import { AccountType, findAccounts } from './trade/accounts.ts';
import { purchaseAmount, saleAmount, type Taxes } from './trade/billAmounts.ts';
import { learnHeading, SAMPLE_HEADING } from './trade/csvBill.ts';
import { savePayment, type PaymentRequest, type Writer } from './trade/payments.ts';
import { saveNote } from './trade/notes.ts';
import { savePurchase, type PurchaseRequest } from './trade/purchases.ts';
import { saveSale, toWholeRupees, type SaleRequest } from './trade/sales.ts';

const DAY = 24 * 60 * 60 * 1000;

type Volume = { customers: number; sales: number };
/**
 * A row of batches as it stood before the first sale; quantity is not brought up to date while
 * sales are saved. It counts single units, and batch_primary_pack says how many of them make a
 * pack. Either rate may be null, and lineOf then falls back to the MRP or to 0.
 */
type Batch = {
  batch_id: number;
  quantity: number;
  batch_primary_pack: number;
  batch_mrp: number;
  batch_sale_rate: number | null;
  batch_price_to_retailer: number | null;
  batch_gst_rate: number;
};
type Customer = { customer_id: number; usual: Batch[] };

/**
 * A payment in which nothing is paid. Unpaid sales and challans send it as it is; the others
 * spread it and fill in what they need, so the remaining fields are still there as null.
 */
const noPayment: PaymentRequest = {
  payment_amount: null,
  payment_date: null,
  payment_account_type_id: null,
  business_payment_account_id: null,
  transaction_utr: null,
  transaction_remarks: null,
  transaction_records: null,
  cheque: null,
};

/**
 * Takes the first cash account found. A business without one makes this throw, so the account has
 * to exist before any trade is added.
 */
const cashOf = (records: Records, business_id: number) =>
  findAccounts(records, business_id, 'payment_account_type_id = ?', AccountType.cash)[0].business_payment_account_id;

/**
 * Spread into cash sales and into all sales of a wholesaler, which name no patient.
 */
const nobody = { patient_id: null, doctor_id: null, record_id: null };

/**
 * Both ends of from are included: from(1, 3) gives 1, 2 or 3. An empty list makes pick return
 * undefined. The draws form one sequence, so a draw that is added, removed or moved changes what
 * comes after it.
 */
function chanceOf(seed: number) {
  const random = repeatableRandom(seed);
  const from = (lowest: number, highest: number) => lowest + Math.floor(random() * (highest - lowest + 1));
  const pick = <Item>(items: readonly Item[]) => items[from(0, items.length - 1)];
  return { random, from, pick };
}
type Chance = ReturnType<typeof chanceOf>;

type Shop = {
  business_id: number;
  isRetailer: boolean;
  state_code: string;
  /** Where the shop is, and its customers. */
  place: Record<string, Value>;
  batches: Batch[];
  people: ReturnType<typeof samplePeople>;
};

/** Makes customers with names of their own, each with what he usually buys. */
function customerMaker(
  records: Records,
  { from, pick }: Chance,
  { business_id, isRetailer, state_code, place, batches, people }: Shop,
) {
  // Lives as long as the function returned below, so names stay unique over all calls for one
  // shop.
  const names = new Set<string>();
  const newName = () => {
    let name: string;
    // Draws again until the name is new. The number of customers must stay below the number of
    // possible names, or the loop would not end.
    do name = isRetailer ? `${pick(firstNames)} ${pick(lastNames)}` : `${pick(shopPlaces)} ${pick(shopNames)}`;
    while (names.has(name));
    names.add(name);
    return name;
  };
  return (index: number): Customer => {
    // A wholesaler sells to businesses only. At a retailer every 25th customer is a clinic, so 300
    // customers hold 12 of them and a list of 12 holds none.
    const isBusiness = !isRetailer || index % 25 === 24;
    // Clinics bypass newName, so two of them may bear the same name.
    const customer_name = isBusiness && isRetailer ? `${pick(shopPlaces)} Clinic` : newName();
    // The index decides what is filled in. At a retailer, index 49 is a clinic with a GSTIN, as 49
    // % 5 is 4, but without an address, as 49 % 7 is 0. The phone number ends in the last digit of
    // the business id and index + 11 in four digits, so it differs within a business. Birth months
    // stop at 9 and days run from 10 to 28, which makes every date valid without padding the day.
    const customer_id = records.insert('customers', {
      business_id,
      customer_name,
      customer_mobile_number: `98000${String(business_id % 10)}${String(index + 11).padStart(4, '0')}`,
      customer_is_business: isBusiness,
      customer_gender: isBusiness ? null : pick(['Male', 'Female']),
      customer_dob: isBusiness ? null : `${from(1940, 2010)}-0${from(1, 9)}-${from(10, 28)}`,
      customer_gstin: isBusiness && index % 5 !== 0 ? gstinOf(state_code, `AAPF${'KRSTM'[index % 5]}${1000 + index}Q`) : null,
      // Some are entered without an address: an e-invoice asks for it.
      ...(isBusiness && index % 7 !== 0 && place),
    });
    if (!isBusiness) people.addFamily(customer_id, customer_name);
    const first = from(0, batches.length - 1);
    // Steps of 7 spread the eight batches over the list: with 10 batches and first at 0 they are
    // 0, 7, 4, 1, 8, 5, 2, 9. A short list may repeat a batch, which then is merely picked more
    // often. Here place is a counter and hides the shop's place. The list must not be empty.
    const usual = Array.from({ length: 8 }, (__, place) => batches[(first + place * 7) % batches.length]);
    return { customer_id, usual };
  };
}

/** Some of a batch, as a sale bills it. */
function lineOf(batch: Batch, isRetailer: boolean, { random, from, pick }: Chance) {
  const rate = batch.batch_sale_rate ?? batch.batch_mrp;
  const noQuantity = { qty_packs: 0, qty_units: 0, sale_transaction_quantity: 0, sale_transaction_free_quantity: 0 };
  const noScheme = { sale_scheme_quantity: null, sale_scheme_free_quantity: null, sale_scheme_percent: null };
  // A wholesaler sells whole packs at the price to retailers, and from 10 packs on adds one free.
  if (!isRetailer) {
    const sale_transaction_quantity = from(1, 20);
    return {
      batch_id: batch.batch_id,
      ...noQuantity,
      ...noScheme,
      sale_transaction_quantity,
      sale_transaction_free_quantity: sale_transaction_quantity >= 10 ? 1 : 0,
      sale_transaction_rate: batch.batch_price_to_retailer ?? 0,
      sale_transaction_item_discount: pick([0, 0, 0, 2, 5]),
    };
  }
  // Only a pack of more than one unit can be broken. A loose sale stays below a full pack: from a
  // pack of 10 it takes 1 to 9 units and no packs.
  const isLoose = batch.batch_primary_pack > 1 && random() < 0.3;
  // The discount is the percentage by which the rate lies under the MRP: a rate of 90 on an MRP of
  // 100 gives 10. Without a sale rate the MRP is the rate and the discount is 0.
  return {
    batch_id: batch.batch_id,
    ...noQuantity,
    ...noScheme,
    qty_packs: isLoose ? 0 : from(1, 3),
    qty_units: isLoose ? from(1, batch.batch_primary_pack - 1) : 0,
    sale_transaction_rate: rate,
    sale_transaction_item_discount: toPaise((1 - rate / batch.batch_mrp) * 100) / 100,
  };
}

/** A year of trade that ends today, made by the functions that save real documents. */
export function addTrade(records: Records, business_id: number, volume: Volume) {
  // The seed comes from the business id, so each business has its own sequence.
  const chance = chanceOf(business_id + 1);
  const { random, from, pick } = chance;
  // The state code is the start of the GSTIN; a business without one counts as '09'. The join
  // needs a user, who becomes the writer of all documents.
  const { business_type_id, business_user_id, state_code } = records.row<{
    business_type_id: number;
    business_user_id: number;
    state_code: string;
  }>(
    `SELECT business_type_id, business_user_id, coalesce(substr(business_gstin, 1, 2), '09') AS state_code
     FROM businesses JOIN business_users USING (business_id) WHERE business_id = ? LIMIT 1`,
    business_id,
  )!;
  const isRetailer = business_type_id === 1;
  const writer: Writer = { business_id, business_user_id };
  const inCash = { ...noPayment, business_payment_account_id: cashOf(records, business_id) };
  // Read before any sale, because buyWhatWasSold later takes these quantities as the level to
  // restore. Expired and empty batches are left out.
  const batches = records.rows<Batch>(
    `SELECT batches.* FROM batches JOIN stocks USING (stock_id)
     WHERE business_id = ? AND quantity > 0 AND batch_expiry_date > ? ORDER BY batch_id`,
    business_id,
    today(),
  );

  const people = samplePeople(records, business_id);
  const place = records.row<Record<string, Value>>(
    `SELECT pincode_id, pincode, district_name AS customer_district, state_name AS customer_state
     FROM businesses JOIN pincodes ON pincode_id = business_pincode_id JOIN districts USING (district_id) WHERE business_id = ?`,
    business_id,
  )!;
  const addCustomer = customerMaker(records, chance, { business_id, isRetailer, state_code, place, batches, people });
  const customers = Array.from({ length: volume.customers }, (_, index) => addCustomer(index));

  // Whoever sells a year's goods has bought them first: the shelf gets back below what the sales take from it.
  records.run('UPDATE sale_settings SET show_zero_qty_batches = 1 WHERE business_id = ?', business_id);
  const now = Date.now();
  for (let index = 0; index < volume.sales; index++) {
    // Spreads the sales evenly, oldest first: of 120 sales the first is 361 days ago and the last
    // is today.
    const daysAgo = Math.floor(((volume.sales - 1 - index) * 365) / volume.sales);
    const sale_invoice_date = dayOf(new Date(now - daysAgo * DAY));
    const isCashSale = isRetailer && random() < 0.4;
    // Also drawn for a cash sale, where the customer only steers what is bought and the bill goes
    // to customer 0.
    const customer = pick(customers);
    // The set drops a batch that was drawn twice, so a bill may have fewer lines than were drawn
    // but names each batch once.
    const wanted = new Set(
      Array.from({ length: from(1, isRetailer ? 4 : 6) }, () => (random() < 0.8 ? pick(customer.usual) : pick(batches))),
    );
    // Line and batch stay together: the amount needs fields of both, and a return needs the pack
    // size.
    const billed = Array.from(wanted, (batch) => ({ line: lineOf(batch, isRetailer, chance), batch }));
    const sale_invoice_amount = saleAmount(
      billed.map(({ line, batch }) => ({ ...line, ...batch })),
      isRetailer,
      true,
    );
    const isChallan = !isCashSale && random() < 0.04;
    const payable = toWholeRupees(sale_invoice_amount);
    const isPaid = isCashSale || random() < (isRetailer ? 0.7 : 0.15);
    // An unpaid sale falls due 21 days after its date, which may lie in the future. A challan
    // carries no payment even if isPaid was drawn. The payment time of 06:30 UTC is noon in India,
    // so both clocks show the date of the invoice.
    const request: SaleRequest = {
      sale_id: null,
      ...(isRetailer && !isCashSale ? people.treat(customer.customer_id, sale_invoice_date) : nobody),
      customer_id: isCashSale ? 0 : customer.customer_id,
      sale_is_challan: isChallan,
      sale_with_gst: true,
      sale_invoice_date,
      sale_due_date: isPaid ? null : dayOf(new Date(now - (daysAgo - 21) * DAY)),
      sale_bill_discount: null,
      sale_invoice_amount,
      sale_return_adjustment_amount: 0,
      custom_charge: 0,
      custom_charge_id: null,
      custom_charge_name: null,
      products_sold: billed.map(({ line }) => ({ ...line, sent: {} })),
      return_adjustments: [],
      payments: [
        isPaid && !isChallan
          ? { ...inCash, payment_amount: payable, payment_date: `${sale_invoice_date}T06:30:00.000Z` }
          : noPayment,
      ],
      overwrite_warning: true,
    };
    const { sale_id } = saveSale(records, writer, request) as { sale_id: number };

    // Most credit is paid within weeks, some of it in parts, and some goods come back.
    if (!isPaid && !isChallan && daysAgo > 20 && random() < 0.85) {
      // A part payment is half, rounded up to a whole rupee: 501 gives 251.
      const payment_amount = random() < 0.2 ? Math.ceil(payable / 2) : payable;
      // Paid 5 to 20 days after the sale. The condition above asks for more than 20 days, so this
      // never lies in the future.
      const paidOn = new Date(now - (daysAgo - from(5, 20)) * DAY).toJSON();
      savePayment(records, writer, {
        is_incoming: true,
        party_book: 'customer',
        party_id: customer.customer_id,
        details: { ...inCash, payment_amount, payment_date: paidOn },
        settled: [{ kind: 'sale', id: sale_id, amount: toPaise(payment_amount) }],
      });
    }
    if (!isCashSale && !isChallan && random() < 0.03) {
      const [{ line, batch }] = billed;
      // Tax and profit are read back from the first saved line, so the note returns what was
      // really booked. Profit is split off because the note takes it as a whole, while the other
      // fields go to the goods.
      const { profit, ...taxes } = records.row<{ profit: number; gst_rate: number | null; hsn_code_id: number } & Taxes>(
        `SELECT profit, iif(names_gst, batch_gst_rate, NULL) AS gst_rate, hsn_code_id, taxable, gst
         FROM sale_lines JOIN sales USING (sale_id) WHERE sale_id = ? ORDER BY sale_line_id`,
        sale_id,
      )!;
      // The whole line comes back, counted in units: 2 packs of 10 are 20. Free packs of a
      // wholesaler are not counted.
      const units = isRetailer
        ? Math.max(1, line.qty_packs * batch.batch_primary_pack + line.qty_units)
        : line.sale_transaction_quantity * batch.batch_primary_pack;
      // The return is dated 1 to 10 days after the sale but no later than today: 3 days ago plus 8
      // becomes today.
      saveNote(records, writer, 'sale', {
        party_id: customer.customer_id,
        date: dayOf(new Date(now - Math.max(0, daysAgo - from(1, 10)) * DAY)),
        amount: toRupees(taxes.taxable + taxes.gst),
        is_external_entry: false,
        goods: [{ batch_id: batch.batch_id, units, rate: line.sale_transaction_rate, ...taxes }],
        sale_id,
        profit: toPaise(profit),
      });
    }
  }
  records.run('UPDATE sale_settings SET show_zero_qty_batches = 0 WHERE business_id = ?', business_id);
  // Has to follow the last sale and return, since it works from what the shelf holds by then.
  buyWhatWasSold(records, writer, batches, random);
  addSupplierSamples(records, writer);
}

type Sold = { batch_id: number; distributor_id: number; units: number };

/** The shelf gets back what the sales took from it, by bills of the year's beginning and of the months after. */
function buyWhatWasSold(records: Records, writer: Writer, batches: Batch[], random: () => number) {
  // The quantities from before the first sale, by batch.
  const wanted = new Map(batches.map(({ batch_id, quantity }) => [batch_id, quantity]));
  // The difference is what must be bought: a batch that began at 40 and now stands at -15 needs 55
  // units. A batch that is not in the map compares with itself, comes to 0 and drops out.
  const sold = records
    .rows<Sold & { quantity: number }>(
      `SELECT batch_id, distributor_id, quantity FROM batches JOIN stocks USING (stock_id)
       WHERE business_id = ? ORDER BY distributor_id, batch_id`,
      writer.business_id,
    )
    .map((batch) => ({ ...batch, units: (wanted.get(batch.batch_id) ?? batch.quantity) - batch.quantity }))
    .filter(({ units }) => units > 0);
  // The day lies 1 to 364 days back, and about seven bills in ten are paid.
  for (let first = 0; first < sold.length; first += BATCHES_IN_PURCHASE) {
    const bought = sold.slice(first, first + BATCHES_IN_PURCHASE);
    buy(records, writer, bought, { daysAgo: 1 + Math.floor(random() * 364), isPaid: random() < 0.7 });
  }
}

/**
 * Read only when buyWhatWasSold runs, by which time the module is loaded, so it may stand below
 * it.
 */
const BATCHES_IN_PURCHASE = 3;

type Bought = PurchaseRequest['products_purchased'][number];

function buy(records: Records, writer: Writer, batches: Sold[], { daysAgo, isPaid }: { daysAgo: number; isPaid: boolean }) {
  // Each batch gives one line or none. Its stored fields are spread first and the purchase fields
  // set after them, without discount, scheme or free goods, so that the stock grows by the billed
  // packs alone.
  const lines = batches.flatMap(({ batch_id, units }): Bought[] => {
    const batch = records.row<Bought & { batch_net_purchase_rate: number; batch_primary_pack: number }>(
      `SELECT medicine_id, medicine_name, batches.* FROM batches JOIN stocks USING (stock_id) JOIN medicines USING (medicine_id)
       WHERE batch_id = ?`,
      batch_id,
    )!;
    // Of 57 units in packs of 10, 5 packs go on the bill and the other 7 units are booked as a
    // correction.
    const packs = Math.floor(units / batch.batch_primary_pack);
    // Loose units come in no bill.
    correctStock(records, batch_id, units - packs * batch.batch_primary_pack, writer.business_user_id, today(daysAgo));
    // Less than a full pack is covered by the correction alone.
    return packs === 0
      ? []
      : [
          {
            ...batch,
            hsn_code: null,
            stock_location: null,
            purchase_transaction_rate: batch.batch_net_purchase_rate,
            purchase_transaction_quantity: packs,
            purchase_transaction_free_quantity: 0,
            purchase_transaction_item_discount: 0,
            purchase_transaction_scheme: 0,
            purchase_transaction_scheme_quantity: null,
            purchase_transaction_scheme_free_quantity: null,
          },
        ];
  });
  // With nothing but loose units there is no bill to save; the corrections are already made.
  if (lines.length === 0) return;
  const { distributor_id } = batches[0];
  const purchase_invoice_amount = purchaseAmount(lines, 0, true);
  const day = today(daysAgo);
  // The invoice number ends in the id of the first batch. A batch is in one slice only, so no two
  // of these bills share a number: distributor 10 with batch 37 gives C10/37. An unpaid bill falls
  // due 30 days after its date, where a negative count of days means the future.
  savePurchase(records, writer, {
    purchase_id: null,
    distributor: { distributor_id },
    products_purchased: lines,
    purchase_with_gst: true,
    purchase_is_challan: false,
    purchase_invoice_no: `${'ABCDEFGH'[distributor_id % 8]}${distributor_id}/${batches[0].batch_id}`,
    purchase_due_date: isPaid ? null : today(daysAgo - 30),
    purchase_invoice_date: day,
    purchase_bill_discount: null,
    is_discount_percent: null,
    purchase_return_adjustment_amount: 0,
    payments: isPaid
      ? [
          {
            ...noPayment,
            payment_amount: toWholeRupees(purchase_invoice_amount),
            payment_date: `${day}T09:30:00.000Z`,
            business_payment_account_id: cashOf(records, writer.business_id),
          },
        ]
      : null,
    custom_charge: 0,
    custom_charge_id: null,
    purchase_invoice_amount,
    return_adjustments: [],
    overwrite_warning: true,
  });
}

/** One distributor owes for returned goods; one gives credit for three weeks, and his CSV files can be read at once. */
function addSupplierSamples(records: Records, writer: Writer) {
  // Ordered by id, so the same two distributors are found each time. Both must exist, as their ids
  // are read below.
  const [first, second] = records.rows<{ distributor_id: number }>(
    'SELECT distributor_id FROM distributors WHERE business_id = ? ORDER BY distributor_id LIMIT 2',
    writer.business_id,
  );
  // Three notes, 30, 23 and 16 days ago, over 1000 rupees together. They name no goods, and only
  // the oldest is an external entry.
  [300, 200, 500].forEach((amount, index) =>
    saveNote(records, writer, 'purchase', {
      party_id: first.distributor_id,
      date: today(30 - index * 7),
      amount,
      is_external_entry: index === 0,
    }),
  );
  records.update('distributors', { credit_period: 21 }, 'distributor_id', second.distributor_id);
  learnHeading(records, writer.business_id, second.distributor_id, SAMPLE_HEADING);
}
