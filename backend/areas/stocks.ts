/*
 * Lists, shows and changes the stock items of the signed-in business. The business comes from the
 * login, and an item named in a request is first read together with that business, so the
 * statements after it can go by stock_id alone. Both updating handlers run the same checks for ids
 * of other businesses and for taken barcodes before they write. The filters and sorts are pieces
 * of SQL that use column names made by the query of the list, so these have to change together.
 */
import { THIS_MONTH } from '../books.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import {
  boolean,
  emptyOr,
  filledText,
  list,
  nullable,
  number,
  optional,
  readFields,
  record,
  text,
  wholeNumber,
  type Shape,
} from '../fields.ts';
import { listPage, offerChoices, type FilterGroup, type Sort } from '../listing.ts';
import type { Records, Value } from '../records.ts';
import { keepFile } from '../files.ts';
import { Refusal } from '../reply.ts';
import { packOf } from '../tables/views.ts';
import { findDistributor } from '../trade/distributors.ts';
import { productsOf } from '../trade/products.ts';
import { productRecords } from '../trade/stockFigures.ts';
import { valueOfStock } from '../trade/stockValue.ts';
import { popularChoices } from './homeStocks.ts';
import { findByBarcode } from './medicines.ts';
import { refuseStrangeCategory } from './stockCategories.ts';

/**
 * How many days of sales the suggested minimum and maximum should last. At 1.5 packs a day they
 * come to 11 packs (10.5 rounded up) and 45.
 */
const DAYS_OF_MIN_STOCK = 7;
const DAYS_OF_MAX_STOCK = 30;

/**
 * What each change flag of the settings allows to change. All of it stands in the business's own record: the catalogue
 * is everybody's.
 */
const CHANGES: Record<string, Shape> = {
  update_front_medicine_image_url: { front_medicine_image_url: filledText },
  update_medicine_company_id: { medicine_company_id: wholeNumber },
  update_composition_id: { composition_id: wholeNumber },
  update_medicine_form_id: { medicine_form_id: wholeNumber },
  update_pmbjay_drug_code: { pmbjay_drug_code: text },
  update_stock_location: { stock_location: text },
  update_barcode: { barcode: emptyOr(wholeNumber) },
  update_business_stock_category_id: { business_stock_category_id: nullable(wholeNumber) },
  update_is_loose_billing_disabled: { is_loose_billing_disabled: boolean },
  update_min_sale_discount: { min_sale_discount: percent },
  update_max_sale_discount: { max_sale_discount: percent },
  update_sale_scheme: { sale_scheme_qty: amount, sale_scheme_free_qty: amount },
  update_stock_listed_online: { stock_listed_online: boolean },
  update_stock_item_online_discount: { stock_item_online_discount: percent },
  update_is_shortage_calculation_ignored: { is_shortage_calculation_ignored: boolean },
  update_min_stock_in_packs: { min_stock_in_packs: emptyOr(wholeNumber) },
  update_max_stock_in_packs: { max_stock_in_packs: emptyOr(wholeNumber) },
  update_preferred_distributor_id: { preferred_distributor_id: nullable(wholeNumber) },
};

/**
 * Numbers of up to 15 digits are exact in JavaScript, so no code is rounded into a neighbouring
 * one. 999999999999999 passes, and one more is refused.
 */
const barcode = (value: unknown) => {
  const read = wholeNumber(value);
  if (read < 0 || read >= 1e15) throw 'a whole number of at most 15 digits';
  return read;
};

/** What the details screen changes. */
const DETAILS: Shape = {
  stock_listed_online: boolean,
  business_stock_category_id: nullable(wholeNumber),
  barcode,
  stock_location: text,
  stock_item_discount: percent,
  stock_item_online_discount: percent,
  is_item_discount_locked: boolean,
  front_image: filledText,
  back_image: filledText,
  medicine_company_id: wholeNumber,
  medicine_form_id: wholeNumber,
  composition_id: wholeNumber,
};

/** An emptied field counts as 0. */
function amount(value: unknown) {
  return emptyOr(number)(value) ?? 0;
}
/**
 * This and amount have to stay function declarations: CHANGES and DETAILS name them while the
 * module is still loading, when a const written down here would not be initialised yet.
 */
function percent(value: unknown) {
  const read = amount(value);
  // Both ends are allowed: 0 and 100 pass, 100.5 does not. An emptied field has become 0 by now
  // and passes too.
  if (read < 0 || read > 100) throw 'a percentage from 0 to 100';
  return read;
}

/**
 * Looks for one batch with something left, not for a sum above 0. With batches of 5 and -8 units
 * the sum is -3, yet 5 can still be sold. It names the outer table stocks, so it fits only into a
 * query that reads from it.
 */
const IN_STOCK = 'EXISTS (SELECT 1 FROM batches b WHERE b.stock_id = stocks.stock_id AND b.quantity > 0)';

/**
 * The conditions end up in the query of get_stocks, where first_expiry is the earliest expiry
 * among batches that are not used up. For an item with nothing left it is null, and a comparison
 * with null is not true, so such an item does not count as expired. The month windows overlap:
 * what expires this month is also found under 3 and 6 months.
 */
const groups: FilterGroup[] = [
  {
    alias: 'expiry',
    options: [
      { id: 'expired', alias: 'Expired', condition: `first_expiry < ${THIS_MONTH}` },
      ...[1, 3, 6].map((months) => ({
        alias: months === 1 ? 'Expiring This Month' : `Expiring in ${months} Months`,
        // Of several batches the first may have expired while the next one is about to.
        condition: `EXISTS (SELECT 1 FROM batches b WHERE b.stock_id = stocks.stock_id AND b.quantity > 0
          AND batch_expiry_date >= ${THIS_MONTH} AND batch_expiry_date < date(${THIS_MONTH}, '+${months} months'))`,
      })),
    ],
  },
  {
    alias: 'stock status',
    options: [
      // As its row says: of another batch more can have been sold than there was.
      { alias: 'In Stock', condition: IN_STOCK },
      { alias: 'Stock Out', condition: `NOT ${IN_STOCK}` },
    ],
  },
  {
    alias: 'category',
    options: [{ alias: 'Without Category', condition: 'business_stock_category_id IS NULL' }],
  },
];
/**
 * Quantities are compared after dividing by packOf: where that gives 10, 100 units rank as 10,
 * below 30 units with a divisor of 2, which rank as 15. An item without batches has null units and
 * counts as 0. In the expiry order, items with nothing left go last, since a false IS NULL sorts
 * before a true one; the others go by the next batch still to expire, or by the first one if all
 * have expired.
 */
const sorts: Sort[] = [
  { alias: 'Stock Qty - Low to High', order: `coalesce(units, 0) / ${packOf('stocks.stock_id')}` },
  { alias: 'Stock Qty - High to Low', order: `coalesce(units, 0) / ${packOf('stocks.stock_id')} DESC` },
  { alias: 'Expiry - Earliest First', order: 'first_expiry IS NULL, coalesce(next_expiry, first_expiry)' },
  { alias: 'Stock Value - High to Low', order: 'worth DESC' },
  { alias: 'Recently Changed', order: 'stock_modified_on DESC' },
];

/**
 * Names only the columns used for checks and calculations here. The query selects the whole row,
 * and settingsOf passes all of it on.
 */
type Stock = {
  stock_id: number;
  medicine_id: number;
  min_sale_discount: number;
  max_sale_discount: number;
  packs_sold_per_day: number;
};

/**
 * An id sent by a caller has to come through here before it is used in a write, because the
 * updates below filter by stock_id alone. An item of another business is refused just like one
 * that does not exist.
 */
function stockItem(records: Records, business_id: number, stock_id: number) {
  const stock = records.row<Stock>('SELECT * FROM stocks WHERE stock_id = ? AND business_id = ?', stock_id, business_id);
  if (!stock) throw new Refusal('stock_ids must be stock items of this business');
  return stock;
}

function settingsOf(records: Records, business_id: number, stock_id: number) {
  const stock = stockItem(records, business_id, stock_id);
  // The highest batch_id stands for the latest purchase. The LEFT JOIN keeps a batch that has no
  // distributor; its distributor columns are then null.
  const latestBatch = records.row<object>(
    `SELECT batch_mrp, batch_price_to_retailer, batch_net_rate, margin,
       distributor_id AS last_purchased_distributor_id, distributor_name AS last_purchased_distributor_name
     FROM shelf_batches LEFT JOIN distributors USING (distributor_id)
     WHERE stock_id = ? ORDER BY batch_id DESC LIMIT 1`,
    stock_id,
  );
  // The inner join gives no row when no distributor is preferred, and then the null set below
  // remains.
  const preferred = records.row<object>(
    `SELECT distributor_name FROM stocks JOIN distributors ON distributor_id = preferred_distributor_id
     WHERE stock_id = ?`,
    stock_id,
  );
  // The order matters, as a later spread replaces fields of the same name. distributor_name is
  // therefore set to null before the preferred one is spread over it, and a row that was not found
  // adds nothing. The suggested limits are rounded up: 0.4 packs a day gives 3 for the minimum
  // (from 2.8) and 12 for the maximum.
  return {
    ...stock,
    ...productsOf(records, business_id, [stock.medicine_id])[0],
    ...latestBatch,
    distributor_name: null,
    ...preferred,
    min_stock_in_packs_calc: Math.ceil(stock.packs_sold_per_day * DAYS_OF_MIN_STOCK),
    max_stock_in_packs_calc: Math.ceil(stock.packs_sold_per_day * DAYS_OF_MAX_STOCK),
    min_stock_in_demand_days: DAYS_OF_MIN_STOCK,
    max_stock_in_demand_days: DAYS_OF_MAX_STOCK,
  };
}

/** An id of another business would tell its name with the next reading. */
function refuseStrangers(records: Records, business_id: number, changes: Record<string, Value>) {
  // An id that is missing is not being changed, and null takes the present one away; neither needs
  // a check. The two helpers are called only for their refusals, so their results are dropped.
  const { business_stock_category_id: category, preferred_distributor_id: distributor } = changes;
  if (category) refuseStrangeCategory(records, business_id, Number(category));
  if (distributor) findDistributor(records, business_id, Number(distributor));
}

/** Two products with one code would be sold for one another. */
function refuseTakenBarcode(
  records: Records,
  business_id: number,
  medicine_id: number,
  { barcode: code }: Record<string, Value>,
) {
  // An emptied code belongs to no product, so many items may go without one.
  if (!code) return;
  // The item's own product is passed over, so that saving its present code again is not refused.
  const other = findByBarcode(records, business_id, Number(code)).find((product) => product.medicine_id !== medicine_id);
  if (other) throw new Refusal(`This barcode is that of ${String(other.medicine_name)}`);
}

/** What was corrected about one product says nothing of the next. */
const UNCORRECTED = { medicine_company_id: null, composition_id: null, medicine_form_id: null, pmbjay_drug_code: null };

/** Moves the item to another product; if the business has that one too, its batches go there. */
function switchProduct(records: Records, business_id: number, stock: Stock, medicine_id: number) {
  // The business may already keep the wanted product as another item, and that decides between
  // merging and renaming.
  const target = records.row<{ stock_id: number }>(
    'SELECT stock_id FROM stocks WHERE business_id = ? AND medicine_id = ?',
    business_id,
    medicine_id,
  );
  // If item 5 becomes a product that is already item 9, the batches of 5 get stock_id 9, then row
  // 5 is deleted and the settings of 9 remain. The batches have to move first, or they would
  // belong to a deleted item. Comparing the ids matters when the product stays the same: the item
  // would otherwise be merged into itself and deleted.
  if (target && target.stock_id !== stock.stock_id) {
    records.update('batches', { stock_id: target.stock_id }, 'stock_id', stock.stock_id);
    records.run('DELETE FROM stocks WHERE stock_id = ?', stock.stock_id);
  } else {
    // The row keeps its stock_id, so its batches need no change. Settings outside UNCORRECTED,
    // such as the location, stay as they are.
    records.update('stocks', { ...UNCORRECTED, medicine_id }, 'stock_id', stock.stock_id);
  }
}

export const stocks: Area = {
  'node app/dashboard/get_stock_value': forBusiness({}, (_, { records, login: { business_id } }) => ({
    stock_value: {
      purchase_amount: valueOfStock(records, business_id),
      ...records.row<object>(
        `SELECT count(*) AS total_stocks, count(*) FILTER (WHERE business_stock_category_id IS NULL) AS total_stocks_wo_category
         FROM stocks WHERE business_id = ?`,
        business_id,
      ),
    },
  })),

  'python stock/get_stock_filters': forBusiness({ for_popular_stocks: optional(boolean) }, ({ for_popular_stocks }) => {
    if (for_popular_stocks) return popularChoices();
    const choices = offerChoices(groups, sorts);
    return { generic_filters: choices.groups, sort_filters: choices.sort_filters };
  }),

  'node app/stocks/get_stocks': forBusiness(
    {
      page_no: wholeNumber,
      search_text: text,
      stock_filters: list(record),
      sort_filter: record,
      search_filter: optional(record),
    },
    ({ page_no, search_text, stock_filters, sort_filter }, { records, login: { business_id } }) => {
      // Batches are added up per item before the join, so an item stays one row however many
      // batches it has, and the LEFT JOIN keeps items without a batch. For worth, 20 units with an
      // MRP of 50 and a pack of 10 add 100. Ordering by medicine_id after the name fixes the order
      // of products with equal names, so that they do not change places between pages.
      const page = listPage<{ medicine_id: number }>(
        records,
        {
          select: `medicine_id FROM stocks JOIN medicines USING (medicine_id)
            LEFT JOIN (SELECT stock_id, sum(quantity) AS units, min(batch_expiry_date) FILTER (WHERE quantity > 0) AS first_expiry,
              min(batch_expiry_date) FILTER (WHERE quantity > 0 AND batch_expiry_date >= ${THIS_MONTH}) AS next_expiry,
              sum(quantity * batch_mrp / batch_primary_pack) AS worth FROM batches GROUP BY stock_id) USING (stock_id)`,
          condition: 'business_id = ?',
          values: [business_id],
          searched: ['medicine_name'],
          order: 'medicine_name, medicine_id',
          groups,
          sorts,
        },
        { page_no, search_text, filters: stock_filters, sort_filter },
      );
      // The query above only picks which products are on the page; their figures are gathered for
      // these ids alone.
      return {
        stocks: productRecords(
          records,
          business_id,
          page.map(({ medicine_id }) => medicine_id),
        ),
      };
    },
  ),

  'node app/stocks/settings/get_stock_settings': forBusiness(
    { stock_ids: list(wholeNumber) },
    ({ stock_ids }, { records, login }) => stock_ids.map((stock_id) => settingsOf(records, login.business_id, stock_id)),
  ),

  'node app/stocks/settings/update_stock_settings': forBusiness(
    { stock_ids: list(wholeNumber), update_switch_medicine_id: optional(boolean) },
    ({ stock_ids, update_switch_medicine_id }, { records, login: { business_id }, body }) => {
      // A flag counts only when it is exactly true. A value sent without its flag is ignored,
      // because only the fields of raised flags are read below.
      const flags = Object.keys(body).filter((name) => name.startsWith('update_') && body[name] === true);
      // Checked before the loop, so an unknown flag is refused before the first item is written.
      // The switch has no entry in CHANGES and is handled after the other changes.
      const unknown = flags.find((flag) => !(flag in CHANGES) && flag !== 'update_switch_medicine_id');
      if (unknown) throw new Refusal(`${unknown} must be a known change flag`);
      for (const stock_id of stock_ids) {
        // The product as it was before this request; the barcode check and the switch both compare
        // with it.
        const { medicine_id } = stockItem(records, business_id, stock_id);
        for (const flag of flags.filter((name) => name in CHANGES)) {
          const changes = readFields(CHANGES[flag], body) as Record<string, Value>;
          refuseStrangers(records, business_id, changes);
          refuseTakenBarcode(records, business_id, medicine_id, changes);
          if (typeof changes.front_medicine_image_url === 'string') {
            changes.front_medicine_image_url = keepFile(records, business_id, changes.front_medicine_image_url);
          }
          records.update('stocks', changes, 'stock_id', stock_id);
        }
        // Read again because both discounts may have changed under separate flags. Going from 5
        // and 10 to 12 and 20, the new minimum would fail against the old maximum if it were
        // checked midway. A maximum of 0 counts as no limit.
        const stock = stockItem(records, business_id, stock_id);
        if (stock.max_sale_discount > 0 && stock.min_sale_discount > stock.max_sale_discount) {
          throw new Refusal('Minimum Discount cannot be more than Maximum Discount');
        }
        if (update_switch_medicine_id) {
          const change = readFields({ medicine_id: wholeNumber, secondary_medicine_id: wholeNumber }, body);
          // The caller has to name the product being replaced. After a switch to a different
          // product the same request no longer matches, so sending it twice does not switch twice.
          if (change.secondary_medicine_id !== medicine_id) {
            throw new Refusal('secondary_medicine_id must be the product before the switch');
          }
          switchProduct(records, business_id, stock, change.medicine_id);
        } else {
          // This form, from year down to milliseconds in UTC, sorts as text in order of time,
          // which 'Recently Changed' needs.
          records.run("UPDATE stocks SET stock_modified_on = strftime('%Y-%m-%dT%H:%M:%fZ') WHERE stock_id = ?", stock_id);
        }
      }
      return {};
    },
  ),

  // One change of the details screen at a time, or new photos.
  'python stock/update_stocks': forBusiness(
    { stock_id: wholeNumber },
    ({ stock_id }, { records, login: { business_id }, body }) => {
      const { medicine_id } = stockItem(records, business_id, stock_id);
      for (const [name, reader] of Object.entries(DETAILS)) {
        // Only a missing field is skipped. A null goes on to its reader, as that is how the
        // category is taken away.
        if (body[name] === undefined) continue;
        const value = readFields({ [name]: reader }, body)[name] as Value;
        const photo = /^(front|back)_image$/.exec(name);
        // front_image is stored as front_medicine_image_url, and back_image likewise. What is
        // written is the result of keepFile, not the text that was sent.
        const changes = photo
          ? { [`${photo[1]}_medicine_image_url`]: keepFile(records, business_id, value as string) }
          : { [name]: value };
        refuseStrangers(records, business_id, changes);
        refuseTakenBarcode(records, business_id, medicine_id, changes);
        records.update('stocks', changes, 'stock_id', stock_id);
      }
      records.run("UPDATE stocks SET stock_modified_on = strftime('%Y-%m-%dT%H:%M:%fZ') WHERE stock_id = ?", stock_id);
      return {};
    },
  ),
};
