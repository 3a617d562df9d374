import type { Checks } from '@/core/hooks/useForm';
import { checkValidField, withoutGrouping } from '@/core/values';
import type { Amount } from '@/store/types';

import type { Product } from '../types';

export type ProductForm = Product & { pmbjay_drug_code?: string };

/** What a line of a distributor's file or bill calls the product. */
export type Requested = {
  req_med_name?: string;
  req_med_company_name?: string;
  req_med_primary_pack?: Amount;
  req_med_mrp?: Amount;
};

/** A line's other members describe the line and not the product. */
export const openingForm = (given: ProductForm & Requested = {}): ProductForm =>
  given.req_med_name
    ? {
        medicine_name: given.req_med_name,
        medicine_company_name: given.req_med_company_name,
        medicine_primary_pack: given.req_med_primary_pack,
        mrp: given.req_med_mrp,
      }
    : { ...given };

export const productChecks: Checks<ProductForm> = [
  [(form) => checkValidField(form.medicine_name), 'Please fill Product Name'],
  [(form) => checkValidField(form.medicine_company_name), 'Please fill Product Company'],
  [(form) => checkValidField(form.mrp), 'Please fill Product MRP'],
  [(form) => checkValidField(form.medicine_primary_pack, 'numeric'), 'Please fill Units Per Pack'],
];

/** Of a typed or stored number its leading digits; nothing without them. */
export const readUnits = (value: Amount) => {
  const units = Number.parseInt(withoutGrouping(String(value ?? '')), 10);
  return Number.isNaN(units) ? undefined : units;
};
