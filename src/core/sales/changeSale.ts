import { firstBegun } from '@/core/bills/billDeed';
import { followLines } from '@/core/bills/linePlaces';
import { store } from '@/store';
import { updateAddSaleState, type SaleDetail, type SaleState } from '@/store/addSale';

// The open sale lies in the store, and many screens write into it: `changeSale` changes the bill, `changeLines` its lines,
// `changeSaleCustomer` for whom it is. `SalesAnalytics` does its sums.

/** The open bill at this moment: the user goes on while replies are under way. */
export const currentSale = () => store.getState().addSale;

/** By which the back end knows the open bill. What that holds, perhaps without an answer to its save, can be billed again. */
export function billAsked() {
  const sale = currentSale();
  const { sale_id } = sale.sale_detail;
  return sale_id ? { sale_id } : { draft_begun_at: firstBegun(sale) };
}

/** Changes the open bill as it is now. Lines that stay must stay the same objects, or all of them are drawn again. */
export function changeSale(change: Partial<SaleState> | ((sale: SaleState) => Partial<SaleState>)) {
  const before = currentSale().products_sold;
  store.dispatch(updateAddSaleState(typeof change === 'function' ? change(currentSale()) : change));
  followLines(before, currentSale().products_sold);
}

export const changeSaleDetail = (detail: Partial<SaleDetail>) =>
  changeSale((sale) => ({ sale_detail: { ...sale.sale_detail, ...detail } }));
