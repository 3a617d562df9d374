/*
 * Saves, shows and deletes purchase bills, keeps their drafts, and answers what the purchase
 * screen asks about a distributor. A finished purchase goes through savePurchase, whether new or
 * edited, and comes back with its lines, payments and as_read state. A draft is kept as the JSON
 * that the screen sent, so its figures have to be worked out anew for the list. Amounts from the
 * ledger are in paise, signed from the shop's side, and are converted and turned round before they
 * leave.
 */
import { savesWhole } from '../asRead.ts';
import { balanceOf, dueOf, toPaise, toRupees } from '../books.ts';
import { forBusiness, type Area, type Login } from '../endpoint.ts';
import { boolean, calendarDate, nullable, number, oneOf, record, text, wholeNumber } from '../fields.ts';
import { dayFigures } from '../listing.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';
import { pricedOn } from '../tables/views.ts';
import { termsIn, type Terms } from '../trade/batchTerms.ts';
import { purchaseAmount } from '../trade/billAmounts.ts';
import { stateOf } from '../trade/changes.ts';
import { begunAt, draftsOf, keepDraft, saveDrafted } from '../trade/drafts.ts';
import { partyDetail, whoRemains } from '../trade/dues.ts';
import { noteRows, notesSummary } from '../trade/notes.ts';
import { productsOf } from '../trade/products.ts';
import { deletePurchase, findPurchase, hasBill, purchaseFields, savePurchase, sellerOf } from '../trade/purchases.ts';
import { toWholeRupees } from '../trade/sales.ts';
import { isRetailShop } from '../trade/shop.ts';
import { paidWith, paymentsOf } from './sales.ts';

/**
 * The lines with all that the purchase screen and the batch form read of their products and batches: MRP and tax as they were billed,
 * all else as it is by now. What differs from `as_read` when a line comes back was typed there.
 */
function linesOf(records: Records, business_id: number, purchase_id: number) {
  // l.* comes after b.* so that, where line and batch share a column name, the line's value
  // stands: what was billed wins over what the batch says by now.
  const lines = records.rows<Terms & { medicine_id: number }>(
    `SELECT b.*, l.*, hsn_codes.hsn_code, ${pricedOn(isRetailShop(records, business_id), 'b')} AS priced_on
     FROM purchase_lines l JOIN batch_details b USING (batch_id)
     JOIN hsn_codes ON hsn_codes.hsn_code_id = l.hsn_code_id
     WHERE purchase_id = ? ORDER BY purchase_line_id`,
    purchase_id,
  );
  // Two lines can be batches of one product, so the ids go through a Set and each product is asked
  // for once. The Map then hands it to every line that needs it.
  const products = productsOf(records, business_id, Array.from(new Set(lines.map((line) => line.medicine_id))));
  const byId = new Map(products.map((product) => [product.medicine_id, product]));
  // Later spreads win: the line over the product. as_read is made from the line alone, before the
  // product's fields are mixed in.
  return lines.map((line) => ({ ...byId.get(line.medicine_id), ...line, as_read: termsIn(line) }));
}

function detailsOf(records: Records, login: Login, purchase_id: number) {
  const { business_id } = login;
  // Taken out of the detail because the answer has it beside purchase_detail, not inside.
  const { is_discount_percent, ...purchase_detail } = findPurchase(records, business_id, purchase_id);
  const all_payments = paymentsOf(records, 'purchase', purchase_id);
  // The payments come in rupees and are added up in paise: 0.1 and 0.2 become 10 + 20 = 30, where
  // adding the rupees would give 0.30000000000000004.
  const paid = all_payments.reduce((sum, { amount_settled }) => sum + toPaise(amount_settled), 0);
  // A purchase without a custom charge has null here, which equals nothing in SQL. No row comes
  // back, and the empty object leaves the name undefined.
  const { custom_charge_name } =
    records.row<{ custom_charge_name?: string }>(
      'SELECT custom_charge_name FROM custom_charges WHERE custom_charge_id = ? AND business_id = ?',
      purchase_detail.custom_charge_id as number | null,
      business_id,
    ) ?? {};
  // What the shop owes is negative in the books, so the due is turned round: -25000 paise is shown
  // as 250 payable. The tax flag from sellerOf is spread over the distributor's record, so that
  // the one belonging to this purchase stands. paymentsOf serves sales too and names its fields
  // for them, hence the renaming of id and date.
  return {
    purchase_detail: {
      ...purchase_detail,
      custom_charge_name,
      paid_amount: toRupees(paid),
      payable_due: toRupees(-dueOf(records, 'purchase', purchase_id)),
      draft_begun_at: begunAt(records, 'purchase', business_id, purchase_id),
    },
    distributor_detail: {
      ...records.row<object>('SELECT * FROM distributor_records WHERE distributor_id = ?', purchase_detail.distributor_id),
      purchase_igst_applicable: sellerOf(records, purchase_id, purchase_detail.distributor_id).purchase_igst_applicable,
    },
    is_discount_percent,
    products_purchased: linesOf(records, business_id, purchase_id),
    all_payments: all_payments.map(({ payment_in_sales_summary_id, payment_date, ...payment }) => ({
      ...payment,
      payment_out_purchase_summary_id: payment_in_sales_summary_id,
      transaction_date: payment_date,
    })),
    ...paidWith(records, 'purchase', purchase_id, paid),
    as_read: stateOf(records, login.business_id, 'purchase', purchase_id),
  };
}

/**
 * Despite its name, purchase_detail is the JSON text of the whole draft, with lines and
 * distributor, and not just the part that DraftContent calls purchase_detail.
 */
type Draft = { purchase_draft_id: number; purchase_detail: string };
/**
 * All is optional, because a draft can be kept before anything is filled in.
 */
type DraftContent = {
  products_purchased?: Record<string, unknown>[];
  distributor_detail?: { distributor_id?: number; distributor_name?: string };
  purchase_detail?: Record<string, unknown>;
};

/** What the list says of a draft: whose it is by now, and what its lines come to. */
function draftEntry(records: Records, business_id: number, { purchase_draft_id, purchase_detail: kept }: Draft) {
  const content = JSON.parse(kept) as DraftContent;
  const { products_purchased = [], purchase_detail = {} } = content;
  // A draft can hold half-typed values, so whatever is not a number counts as 0: '12.5' gives
  // 12.5, while '', 'abc' and a missing value give 0.
  const figure = (value: unknown) => Number(value) || 0;
  // Shows the distributor as it is now, following whoRemains. When this business has no such
  // distributor, or the draft names none and 0 is looked up, the copy inside the draft is used.
  const distributor_detail =
    records.row<{ distributor_name: string }>(
      'SELECT * FROM distributor_records WHERE distributor_id = ? AND business_id = ?',
      whoRemains(records, { book: 'distributor', id: figure(content.distributor_detail?.distributor_id) }).id,
      business_id,
    ) ?? content.distributor_detail;
  // Each figure is passed through `figure` first, since a single NaN would spoil the whole sum.
  const amount = purchaseAmount(
    products_purchased.map((line) => ({
      batch_gst_rate: figure(line.batch_gst_rate),
      purchase_transaction_rate: figure(line.purchase_transaction_rate),
      purchase_transaction_quantity: figure(line.purchase_transaction_quantity),
      purchase_transaction_item_discount: figure(line.purchase_transaction_item_discount),
      purchase_transaction_scheme: figure(line.purchase_transaction_scheme),
    })),
    figure(purchase_detail.purchase_bill_discount),
    Boolean(purchase_detail.purchase_with_gst),
  );
  // The whole content goes back under purchase_detail, with the distributor replaced by the one
  // looked up. For the payable amount, 1000 with returns of 150 and a charge of 50 gives 900
  // before toWholeRupees.
  return {
    purchase_draft_id,
    purchase_detail: { ...content, distributor_detail },
    basic_draft_detail: {
      distributor_name: distributor_detail?.distributor_name,
      purchase_invoice_amount: amount,
      payable_amount: toWholeRupees(
        amount - figure(purchase_detail.purchase_return_adjustment_amount) + figure(purchase_detail.custom_charge),
      ),
      purchase_invoice_date: purchase_detail.purchase_invoice_date,
    },
  };
}

export const purchases: Area = {
  'python purchase/add_purchase': savesWhole(
    'purchase',
    { ...purchaseFields, draft_begun_at: nullable(number) },
    (purchase, { records, login }) => {
      // savePurchase takes new and existing purchases alike, so this request and the edit below
      // each refuse what belongs to the other.
      if (purchase.purchase_id !== null) throw new Refusal('purchase_id must be left out of a new purchase');
      // The save is handed over as a function, so it is saveDrafted that runs it. The purchase
      // goes along because it carries draft_begun_at, which an edit does not read.
      return saveDrafted(records, 'purchase', login.business_id, purchase, () => savePurchase(records, login, purchase));
    },
  ),

  'python purchase/edit_purchase': savesWhole('purchase', purchaseFields, (purchase, { records, login }) => {
    if (purchase.purchase_id === null) throw new Refusal('purchase_id must be a whole number');
    return savePurchase(records, login, purchase);
  }),

  'python purchase/delete_purchase': savesWhole(
    'purchase',
    { purchase_id: wholeNumber, overwrite_warning: nullable(boolean) },
    (purchase, { records, login }) => {
      // deletePurchase is not told the business, so the purchase has to be looked up with it
      // first.
      findPurchase(records, login.business_id, purchase.purchase_id);
      deletePurchase(records, purchase);
      return {};
    },
  ),

  'python purchase/get_purchase_details': forBusiness({ purchase_id: wholeNumber }, ({ purchase_id }, { records, login }) =>
    detailsOf(records, login, purchase_id),
  ),

  'python purchase/get_purchase_column_settings': forBusiness(
    { distributor_id: wholeNumber },
    ({ distributor_id }, { records, login }) => {
      // A distributor without a credit period gives no row, just like an unknown one:
      // is_settings_found is false and the settings are empty. A period of 0 is not null and does
      // count as found.
      const settings = records.row<{ credit_period: number }>(
        'SELECT credit_period FROM distributors WHERE distributor_id = ? AND business_id = ? AND credit_period IS NOT NULL',
        distributor_id,
        login.business_id,
      );
      return { is_settings_found: settings !== undefined, column_settings: settings ?? {} };
    },
  ),

  'python purchase/get_unpaid_purchase_returns_summary': forBusiness(
    { distributor_id: wholeNumber, purchase_id: nullable(wholeNumber) },
    ({ distributor_id, purchase_id }, { records, login }) => {
      const { count, sum } = notesSummary(records, login.business_id, 'purchase', distributor_id, purchase_id);
      return { purchase_return_count: count, purchase_return_sum: sum };
    },
  ),

  'python purchase/get_unpaid_purchase_returns': forBusiness(
    { distributor_id: wholeNumber, purchase_id: nullable(wholeNumber) },
    ({ distributor_id, purchase_id }, { records, login: { business_id } }) => ({
      return_adjustments: noteRows(records, business_id, 'purchase', distributor_id, purchase_id),
      party_detail: {
        ...partyDetail(records, business_id, { book: 'distributor', id: distributor_id }),
        distributor_total_net: toRupees(balanceOf(records, business_id, 'distributor', distributor_id)),
      },
    }),
  ),

  'python purchase/check_duplicate_bill': forBusiness(
    {
      purchase_id: nullable(wholeNumber),
      purchase_invoice_no: text,
      purchase_invoice_date: nullable(calendarDate),
      distributor_id: wholeNumber,
    },
    ({ distributor_id, ...bill }, { records, login: { business_id } }) => {
      // Refuses the id of another business's distributor, whose bill numbers could be guessed here.
      partyDetail(records, business_id, { book: 'distributor', id: distributor_id });
      return { is_duplicate: hasBill(records, distributor_id, bill) };
    },
  ),

  'node purchase/sync_purchase_draft': forBusiness(
    { business_user_id: number, purchase_draft_id: nullable(wholeNumber), purchase_detail: record },
    ({ purchase_draft_id, purchase_detail }, { records, login }) => ({
      purchase_draft_id: keepDraft(records, 'purchase', login, { id: purchase_draft_id, content: purchase_detail }),
    }),
  ),

  'node purchase/delete_purchase_draft': forBusiness(
    { purchase_draft_id: wholeNumber },
    ({ purchase_draft_id }, { records, login: { business_id } }) => {
      // A draft that is gone already, or that is another business's, matches no row, and the
      // answer is still {}. Sending the request twice therefore does no harm.
      records.run('DELETE FROM purchase_drafts WHERE purchase_draft_id = ? AND business_id = ?', purchase_draft_id, business_id);
      return {};
    },
  ),

  'node purchase/get_purchase_draft': forBusiness(
    { purchase_draft_id: nullable(wholeNumber) },
    ({ purchase_draft_id }, { records, login: { business_id } }) => {
      // Without an id the answer is the list, each draft with the figures from draftEntry. With an
      // id it is that one draft as it was kept.
      if (purchase_draft_id === null) {
        return {
          drafts: draftsOf<Draft>(records, 'purchase', business_id).map((draft) => draftEntry(records, business_id, draft)),
        };
      }
      // draftsOf answers with a list even for one id, and an empty list leaves draft undefined.
      const [draft] = draftsOf<Draft>(records, 'purchase', business_id, purchase_draft_id);
      if (!draft) throw new Refusal('The draft is deleted already');
      // The distributor is not looked up again here, so the screen gets the copy that the draft
      // was kept with.
      return { purchase_draft: { purchase_draft_id, purchase_detail: JSON.parse(draft.purchase_detail) as DraftContent } };
    },
  ),

  'python purchase/get_purchases': forBusiness(
    { page_no: wholeNumber, view_by: oneOf('date'), from_date: calendarDate, to_date: calendarDate },
    ({ page_no, from_date, to_date }, { records, login: { business_id } }) => ({
      purchases: dayFigures(records, business_id, 'purchase', { page_no, from_date, to_date }),
    }),
  ),
};
