import { currentSale } from '@/core/sales/changeSale';
import { Mode } from '@/store/modes';

/**
 * A killed application can leave a bill in the store that no draft holds yet, and the next new bill takes its place.
 * So it goes to the drafts as soon as the tabs are there.
 */
export function keepLeftBills() {
  const sale = currentSale();
  if (sale.view_mode !== Mode.add || sale.products_sold.length === 0) return;
  // Needed by nobody else at the start.
  const { saleDrafts, toSaleDraft } = require('@/screens/sales/bill/saleDrafts') as SaleDrafts;
  void saleDrafts.keep(sale.begun_at ?? 0, toSaleDraft(sale), sale.sale_draft_id);
}
type SaleDrafts = typeof import('@/screens/sales/bill/saleDrafts');
