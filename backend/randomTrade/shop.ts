/*
 * Sets up a shop on a test server and holds the server's answers against books kept beside it.
 * `openShop` creates the business, a bank account and an employee by requests, then returns them
 * with empty books and random choices drawn from one seed. A deed goes through `act`: the request
 * is sent, `enter` writes it into the books, and what the books then say decides which answer is
 * right. All choices take the next number of one sequence, so a seed repeats a run only while they
 * are made in the same order.
 */
import assert from 'node:assert/strict';

import { today } from '../books.ts';
import { repeatableRandom } from '../data/catalogue.ts';
import { gstinOf } from '../gstin.ts';
import { reportsOf, type Json, type startTestServer } from '../testServer.ts';
import { beyondCredit, contradictionsIn, mispricedIn, newBooks, soldAboveMrp } from './shopBooks.ts';

/** What differs between the trade with customers and that with distributors. */
export const NAMES = {
  sale: {
    party: 'customer',
    parties: 'node/app/customers',
    merge: 'merge_customers',
    note: 'credit_note',
    lines: 'products_sold',
    payment: 'payment_in_sales_summary_id',
    sign: 1,
  },
  purchase: {
    party: 'distributor',
    parties: 'node/app/distributor',
    merge: 'merge_distributors',
    note: 'debit_note',
    lines: 'products_purchased',
    payment: 'payment_out_purchase_summary_id',
    sign: -1,
  },
} as const;

/** Of the shop itself. */
export const GSTIN = gstinOf('09', 'AAXPK4821M');

/** All that happens lies within these last days. */
export const DAYS = 9;
export const rupees = (paise: number) => paise / 100;

export function chanceOf(seed: number) {
  const random = repeatableRandom(seed);
  // A whole number from 0 to `most`, both included: with `most` 3, a draw of 0.8 gives floor(3.2)
  // = 3.
  const upTo = (most: number) => Math.floor(random() * (most + 1));
  // A list known to have an item spares the caller the check for undefined. Of an empty one,
  // `upTo(-1)` gives 0, and there is nothing at that place.
  function pick<Item>(items: readonly [Item, ...Item[]]): Item;
  function pick<Item>(items: Iterable<Item>): Item | undefined;
  function pick<Item>(items: Iterable<Item>) {
    const all = Array.from(items);
    return all[upTo(all.length - 1)];
  }
  return { upTo, pick, isLucky: (share: number) => random() < share, day: () => today(upTo(DAYS)) };
}

/** A new business without any records, the books that its owner keeps, and a way to do the same in both. */
export async function openShop(server: Awaited<ReturnType<typeof startTestServer>>, isRetailer: boolean, seed: number) {
  const mobile_number = isRetailer ? '9800000001' : '9800000002';
  const { auth_token } = await server.signIn(mobile_number);
  const added = await server.node('app/business/add_business', {
    auth_token,
    mobile_number,
    business_name: 'Gomti Medicals',
    is_gst_registered: true,
    business_type: isRetailer ? 'Retailer' : 'Distributor',
    business_owners_name: 'Asha',
    business_user_email: 'asha@example.in',
    business_pin_code: '226010',
    source: 'app',
    business_user_language_id: 1,
  });
  // Checked by hand, as `get` needs the `ask` of a business that exists already.
  assert.equal(added.statuscode, 200, added.message);
  const { ask, ...ids } = await server.openBusiness(mobile_number);
  // For requests that have to succeed: anything but 200 ends the run, with the address and the
  // message.
  const get = async (address: string, body?: Json): Promise<Json> => {
    const { statuscode, message, data } = await ask(address, body);
    assert.equal(statuscode, 200, `${address}: ${message}`);
    return data;
  };
  await get('node/app/business/update_business_profile', { business_gst_registered: true, business_gstin: GSTIN });
  await get('node/app/cash_and_bank/add_pay_acc', {
    payment_account_type_id: 2,
    bank_account_no: '004512',
    payment_account_display_name: 'Bank',
    overwrite_warning: true,
  });
  // Read only after the bank account was added, so that deeds can use it.
  const { payment_accounts } = await get('node/app/cash_and_bank/get_pay_accs', { search_text: '' });
  const { medicines } = await get('node/app/medicines/search_medicines', { search_text: 'mune' });
  const { hsn_codes } = await get('python/medicine/get_hsn_gst_rates');

  // Whose discounts are locked, as those of every employee are at first.
  const sellersNumber = isRetailer ? '9800000011' : '9800000012';
  await get('node/app/business_user/verify_add_user_otp', {
    mobile_number: sellersNumber,
    mobile_number_otp: '123456',
    new_user_details: {
      business_user_name: 'Ravi',
      business_user_mobile_number: sellersNumber,
      business_user_email: 'ravi@example.in',
      business_user_role_id: 3,
    },
  });
  const seller = await server.openBusiness(sellersNumber);
  await get('node/app/business_user/update_user_permissions', {
    permission_user_id: seller.business_user_id,
    permissions: [{ permissions: [{ permission_mapping: 'purchase_view', is_permitted: true }] }],
  });

  // `act` replaces `shop.books` after a refusal, so read the books from the shop each time and
  // keep no reference to them.
  const shop = {
    ...chanceOf(seed),
    ...ids,
    get,
    seller: seller.ask,
    sellersId: seller.business_user_id,
    report: await reportsOf(ask),
    accounts: (payment_accounts as Json[]).map((account) => account.business_payment_account_id as number),
    products: new Map(
      (medicines as Json[]).slice(0, 4).map((product) => [product.medicine_id as number, product.medicine_name as string]),
    ),
    hsnCodes: hsn_codes as Json[],
    books: newBooks(isRetailer),
    /** The deeds so far, and what is told of the last one when something is wrong. */
    count: 0,
    told: '',
    /**
     * Asks for a deed and enters it into the books. Where these then contradict themselves, or `refusal` says why not, it must
     * have been refused, and they stay as they were.
     */
    act: async (
      address: string,
      body: Json,
      enter: (data: Json) => void | Promise<void>,
      refusal: string | false = false,
      by = ask,
    ) => {
      // Noted before the request, so that a deed which fails is told of as well.
      shop.count += 1;
      shop.told += ` ${address} ${JSON.stringify(body)}`;
      // A deep copy, since `enter` changes the maps and the documents within them in place.
      const before = structuredClone(shop.books);
      const first = await by(address, body);
      // He goes on with his prices, whatever they are by now, but not with what he has counted.
      const as_read = body.as_read && { ...body.as_read, kept: first.data?.as_read?.kept };
      // A 501 is a warning that can be overruled: the same deed is sent once more with
      // `overwrite_warning`. Any other answer stands.
      const { statuscode, message, data } =
        first.statuscode === 501 ? await by(address, { ...body, overwrite_warning: true, as_read }) : first;
      // Entered even if the server refused, because only the books with the deed in them show
      // whether it contradicts anything. `enter` then gets an empty object and must cope without
      // new ids.
      await enter(data ?? {});
      const refusals = [refusal, ...contradictionsIn(shop.books)].filter((reason) => reason !== false);
      if (refusals.length > 0) shop.books = before;
      // Each reason may itself list messages divided by `|`, and one match among them all is
      // enough. Without a reason the answer must begin with 200.
      assert.match(`${statuscode} ${message}`, refusals.length > 0 ? new RegExp(refusals.join('|')) : /^200/);
      // Only what this deed made doubtful; a batch that was mispriced before needs no new warning.
      // After a refusal both books are the same, so nothing remains here.
      const mispriced = mispricedIn(shop.books).filter((batch_no) => !mispricedIn(before).includes(batch_no));
      const isBilled = refusals.length === 0 && /(add|edit)_(distribution_)?sale$/.test(address);
      // These become patterns, so names and batch numbers must be free of characters with a
      // meaning there.
      const doubts = [
        ...(isBilled ? beyondCredit(shop.books, before) : []).map((name) => `${name} then owes`),
        ...(isBilled ? soldAboveMrp(shop.books, body) : []).map((batch_no) => `${batch_no}\\) would be sold for`),
        ...mispriced.map((batch_no) => `${batch_no}, would sell for`),
      ];
      // Looked for in the first answer, as the second was asked for with the warning already
      // overruled.
      for (const doubt of doubts) assert.match(JSON.stringify(first.data), new RegExp(doubt));
    },
  };
  // Party 0 stands for sales without a named customer. It must be there before the first of them,
  // since `duesOf` looks up its opening balance, and its limit of 0 keeps it out of
  // `beyondCredit`.
  shop.books.sale.parties.set(0, {
    name: 'Cash Sale',
    gstin: '',
    opening: 0,
    discount: 0,
    limit: 0,
    isInterstate: false,
    isRemoved: false,
    formerIds: [],
  });
  return shop;
}
export type Shop = Awaited<ReturnType<typeof openShop>>;
