import type { Amount, Identifier, OpenRecord } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type RequestOptions } from './fetchAPI';
import { beforeLogOut } from './saves';
import type { Product } from './stock';

/** What a business keeps for one stock item. Levels of stock are in packs, discounts and margins in percent. */
export type ProductSettings = Product & {
  pmbjay_drug_code?: string | null;
  barcode?: number | '' | null;
  business_stock_category_id?: Identifier | null;
  category_name?: string | null;
  is_loose_billing_disabled?: boolean;
  /** With GST, like the net rate; the price to retailer is without. */
  batch_mrp?: Amount;
  batch_price_to_retailer?: Amount;
  batch_net_rate?: Amount;
  /** Before any discount. */
  margin?: Amount;
  min_sale_discount?: Amount;
  max_sale_discount?: Amount;
  sale_scheme_qty?: Amount;
  sale_scheme_free_qty?: Amount;
  stock_listed_online?: boolean;
  stock_item_online_discount?: Amount;
  is_shortage_calculation_ignored?: boolean;
  min_stock_in_packs_calc?: number | null;
  max_stock_in_packs_calc?: number | null;
  min_stock_in_demand_days?: number | null;
  max_stock_in_demand_days?: number | null;
  min_stock_in_packs?: number | '' | null;
  max_stock_in_packs?: number | '' | null;
  last_purchased_distributor_id?: Identifier | null;
  last_purchased_distributor_name?: string | null;
  preferred_distributor_id?: Identifier | null;
  distributor_name?: string | null;
};

/** Names what an update changes: the back end ignores the rest of the record. */
export type ChangeFlag =
  | 'update_switch_medicine_id'
  | 'update_medicine_company_id'
  | 'update_pmbjay_drug_code'
  | 'update_composition_id'
  | 'update_medicine_form_id'
  | 'update_stock_location'
  | 'update_barcode'
  | 'update_business_stock_category_id'
  | 'update_is_loose_billing_disabled'
  | 'update_min_sale_discount'
  | 'update_max_sale_discount'
  | 'update_sale_scheme'
  | 'update_stock_listed_online'
  | 'update_stock_item_online_discount'
  | 'update_is_shortage_calculation_ignored'
  | 'update_min_stock_in_packs'
  | 'update_max_stock_in_packs'
  | 'update_preferred_distributor_id';

export const getStockSettings = (stock_id: Identifier) =>
  fetchAPI<ProductSettings[]>(apiEndpoints.settings_get_stock_settings, { stock_ids: [stock_id] }, 'node');

const save = (request: OpenRecord, options?: RequestOptions) =>
  beforeLogOut(fetchAPI(apiEndpoints.settings_update_stock_settings, request, 'node', options));

/** `previousProduct` is the product that the item leaves when it is moved to another one. */
export const updateStockSettings = (
  stock_id: Identifier,
  flags: ChangeFlag[],
  settings: ProductSettings,
  previousProduct?: Identifier,
) => {
  const request: OpenRecord = {
    stock_ids: [stock_id],
    ...Object.fromEntries(flags.map((flag) => [flag, true])),
    ...settings,
  };
  if (!flags.includes('update_switch_medicine_id')) return save(request);
  request.secondary_medicine_id = previousProduct;
  return save(request, { once: `product of ${stock_id}` });
};

/** The business's own picture of an item, as a data address. */
export const updateFrontPicture = (stock_id: Identifier, { imageBase64, mime }: { imageBase64: string; mime?: string }) =>
  save({
    update_front_medicine_image_url: true,
    stock_ids: [stock_id],
    front_medicine_image_url: imageBase64,
    front_medicine_image_url_extension: mime?.split('/')[1],
  });
