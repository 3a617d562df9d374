import type { Identifier } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

/** What a bill charges besides its goods. Sales and purchases have types of their own. */
export type CustomCharge = { custom_charge_id: Identifier; custom_charge_name: string };
export type ChargeSide = 'sale' | 'purchase';

type FoundCharges = {
  custom_charges: CustomCharge[];
  /** The usual ones, whatever was searched. */
  frequent_custom_charges: CustomCharge[];
};

/** `party_id` is the customer of the sale or the distributor of the purchase. */
export const getCustomCharges = (side: ChargeSide, search_text: string, party_id?: Identifier) =>
  side === 'purchase'
    ? fetchAPI<FoundCharges>(apiEndpoints.purchase_get_sale_custom_charge, { search_text, distributor_id: party_id })
    : fetchAPI<FoundCharges>(apiEndpoints.sale_get_sale_custom_charge, { search_text, customer_id: party_id });

export type ChargeChange = { custom_charge_name: string; is_active: true } | (CustomCharge & { is_active: false });

/** Creates a type, or removes one. */
export const syncCustomCharge = (side: ChargeSide, change: ChargeChange) =>
  fetchAPI(
    side === 'purchase' ? apiEndpoints.purchase_sync_custom_charge : apiEndpoints.sale_sync_custom_charge,
    change,
    'python',
    {
      once: `${side} charge ${change.custom_charge_name}`,
    },
  );
