import { savesFields, withAsRead, type Form } from '../asRead.ts';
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
  type Read,
} from '../fields.ts';
import { keepFile } from '../files.ts';
import type { Records } from '../records.ts';
import { Refusal } from '../reply.ts';

const categoryFields = {
  business_stock_category_id: nullable(wholeNumber),
  category_name: filledText,
  category_description: optional(text),
  category_discount: optional((value) => {
    const read = emptyOr(number)(value) ?? 0;
    if (read < 0 || read > 100) throw 'a percentage from 0 to 100';
    return read;
  }),
  category_image_url: optional(text),
  stock_category_listed_online: boolean,
};

export function refuseStrangeCategory(records: Records, business_id: number, business_stock_category_id: number) {
  const isOwn = records.row(
    'SELECT 1 FROM stock_categories WHERE business_stock_category_id = ? AND business_id = ?',
    business_stock_category_id,
    business_id,
  );
  if (!isOwn) throw new Refusal('This category does not exist any more');
}

function toSave(
  records: Records,
  business_id: number,
  { business_stock_category_id: own_id, ...category }: Read<typeof categoryFields>,
) {
  const isTaken = records.row(
    'SELECT 1 FROM stock_categories WHERE business_id = ? AND category_name = ? AND business_stock_category_id IS NOT ?',
    business_id,
    category.category_name,
    own_id,
  );
  if (isTaken) throw new Refusal('This category already exists');
  const existing = records.row<{ category_discount: number }>(
    'SELECT category_discount FROM stock_categories WHERE business_stock_category_id = ?',
    own_id,
  );
  const { category_image_url, category_description = '', category_discount = existing?.category_discount ?? 0 } = category;
  return {
    ...category,
    category_discount,
    category_description,
    category_image_url: category_image_url ? keepFile(records, business_id, category_image_url) : '',
  };
}

const categoryForm: Form<typeof categoryFields> = {
  fields: categoryFields,
  id: 'business_stock_category_id',
  find: ({ records, login }, id) => {
    refuseStrangeCategory(records, login.business_id, id);
    return records.row<Record<string, unknown>>('SELECT * FROM stock_categories WHERE business_stock_category_id = ?', id)!;
  },
};

/** A new category, or another record in the place of the one with this id. */
const save = savesFields(categoryForm, (category, { records, login: { business_id } }) => {
  const saved = { business_id, ...toSave(records, business_id, category) };
  const { business_stock_category_id: id } = category;
  if (id === null) return { business_stock_category_id: records.insert('stock_categories', saved) };
  refuseStrangeCategory(records, business_id, id);
  records.update('stock_categories', saved, 'business_stock_category_id', id);
  return { business_stock_category_id: id };
});

const productList = optional(list((product) => readFields({ medicine_id: wholeNumber }, record(product)).medicine_id));

export const stockCategories: Area = {
  // A report's filter searches them, and knows them under other names.
  'python stock/get_stock_categories': forBusiness({ search_text: nullable(text) }, ({ search_text }, { records, login }) => ({
    categories: records
      .rows<Record<string, unknown>>(
        'SELECT * FROM stock_categories WHERE business_id = ? ORDER BY category_name',
        login.business_id,
      )
      .map((category) => withAsRead(categoryForm, category)),
    master_categories: records.rows(
      `SELECT business_stock_category_id AS category_id, category_name FROM stock_categories
       WHERE business_id = ? AND instr(upper(category_name), ?) > 0 ORDER BY category_name`,
      login.business_id,
      (search_text ?? '').trim().toUpperCase(),
    ),
  })),

  'python stock/add_stock_category': save,
  'python stock/update_stock_category': save,

  // Its products stay, without a category.
  'python stock/delete_stock_category': forBusiness(
    { business_stock_category_id: wholeNumber },
    ({ business_stock_category_id: id }, { records, login: { business_id } }) => {
      refuseStrangeCategory(records, business_id, id);
      records.update('stocks', { business_stock_category_id: null }, 'business_stock_category_id', id);
      records.run('DELETE FROM stock_categories WHERE business_stock_category_id = ?', id);
      return {};
    },
  ),

  'python stock/get_stocks_for_category': forBusiness(
    { search_text: optional(text), business_stock_category_id: wholeNumber, show_unassigned: boolean },
    ({ search_text = '', business_stock_category_id: id, show_unassigned }, { records, login: { business_id } }) => {
      refuseStrangeCategory(records, business_id, id);
      // All of them in one reply: thousands, so only what their rows show.
      const products = records.rows(
        `SELECT medicine_id, stock_id, medicine_name, medicine_company_name, prescription_type, medicine_is_verified,
           front_medicine_image_url, back_medicine_image_url
         FROM products WHERE business_id = ? AND is_in_stock AND (business_stock_category_id IS ?) <> ? AND instr(upper(medicine_name), upper(?)) > 0
         ORDER BY medicine_name, medicine_id`,
        business_id,
        id,
        show_unassigned,
        search_text.trim(),
      );
      return { products };
    },
  ),

  'python stock/update_category_for_stocks': forBusiness(
    { business_stock_category_id: wholeNumber, stocks_to_assign: productList, stocks_to_unassign: productList },
    ({ business_stock_category_id: id, stocks_to_assign, stocks_to_unassign }, { records, login: { business_id } }) => {
      refuseStrangeCategory(records, business_id, id);
      const move = (medicineIds: number[] = [], category: number | null) =>
        records.run(
          `UPDATE stocks SET business_stock_category_id = ? WHERE business_id = ?
           AND medicine_id IN (SELECT value FROM json_each(?))`,
          category,
          business_id,
          JSON.stringify(medicineIds),
        );
      move(stocks_to_assign, id);
      move(stocks_to_unassign, null);
      return {};
    },
  ),
};
