/*
 * Connects the open sale to the shared bill draft hook, keeping its draft under the key that
 * firstBegun gives.
 */
import { useBillDraft } from '@/components/bill/useBillDraft';
import { firstBegun } from '@/core/bills/billDeed';
import { currentSale } from '@/core/sales/changeSale';

import { saleDrafts } from './saleDrafts';

export const useSaleDraft = () =>
  useBillDraft({
    current: currentSale,
    linesOf: (sale) => sale.products_sold,
    keep: (sale) => saleDrafts.keep(firstBegun(sale)),
    quietTime: 5000,
  });
