import { AppWrapper as ShippedAppWrapper } from '@/app/AppWrapper';
import { openRoute } from '@/navigation/navigation';
import { rnPersistor, store } from '@/store';
import { updatePurchase } from '@/store/addPurchase';
import { updateAddSaleState } from '@/store/addSale';

/** What the measurements use; the shipped build has no such door. */
const bench = { store, rnPersistor, updateAddSaleState, updatePurchase, openRoute };
export type Bench = typeof bench;

Object.assign(globalThis, { bench });

export const AppWrapper = ShippedAppWrapper;
