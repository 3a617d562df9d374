/*
 * Reads the sale whose id is in the store and passes it through useSavedBill to changeSale. The id
 * and begun_at are noted before the first request, and isWanted compares them with the store at
 * the moment it is called, so a slow answer can be told from one for the sale now in view.
 */
import { getSaleDetails, getUnpaidSaleReturns } from '@/api/sales';
import { LOADING_FAILED, useSavedBill } from '@/components/bill/useSavedBill';
import { settledReturns } from '@/core/bills/returnAdjustment';
import { changeSale, currentSale } from '@/core/sales/changeSale';
import { readAmount } from '@/core/values/money';
import type { SaleState } from '@/store/addSale';
import { Mode } from '@/store/modes';

import { fromDetails } from './savedSale';

async function readSale() {
  const { begun_at, sale_detail } = currentSale();
  const saleId = sale_detail.sale_id;
  // Without an id there is nothing to read, and the constant false keeps the empty result from
  // counting as wanted.
  if (saleId === undefined) return { isWanted: () => false };
  const isWanted = () => {
    const sale = currentSale();
    return sale.begun_at === begun_at && sale.view_mode === Mode.view && sale.sale_detail.sale_id === saleId;
  };
  const details = await getSaleDetails(saleId);
  if (details.statusCode !== 200) return { isWanted, failure: details.message || LOADING_FAILED };
  const bill = fromDetails(details.data);
  const { customer_detail } = bill;
  // Only a bill with an adjustment amount other than zero needs the second request.
  if (!readAmount(bill.sale_detail?.sale_return_adjustment_amount)) return { isWanted, bill };
  const returns = await getUnpaidSaleReturns({ customer_id: customer_detail?.customer_id, sale_id: saleId });
  // The bill itself was read, so it goes back together with the failure, just without the
  // settlements.
  if (returns.statusCode !== 200) return { isWanted, bill, failure: returns.message || LOADING_FAILED };
  const unpaid_settlements = settledReturns(returns.data.return_adjustments ?? []);
  return { isWanted, bill: { ...bill, customer_detail: { ...customer_detail, unpaid_settlements } } };
}

export const useSavedSale = (isViewed: boolean) =>
  useSavedBill<SaleState>({ kind: 'sale', isViewed, read: readSale, take: changeSale });
