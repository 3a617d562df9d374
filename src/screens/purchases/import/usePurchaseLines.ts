import { getSaleSettings, type SaleSettings } from '@/api/business';
import { getStockDetailsForPurchase, type ImportedProduct } from '@/api/purchaseImport';
import { useBusy } from '@/core/hooks/useBusy';
import { useLatest } from '@/core/hooks/useLatest';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { showFailure } from '@/core/messages';
import { changePurchase, changePurchaseLines, currentPurchase } from '@/core/purchases/changePurchase';
import { changePurchaseDistributor } from '@/core/purchases/purchaseDistributor';
import { readPrintedDate } from '@/core/values';
import { leaveFor } from '@/navigation/navigation';
import { PurchaseScreens } from '@/navigation/routes';
import { store } from '@/store';
import { addNewPurchase, type PurchaseDetail, type PurchaseLine } from '@/store/addPurchase';
import type { Distributor } from '@/store/distributor';
import { Mode } from '@/store/modes';
import type { Identifier } from '@/store/types';

import { expiryOf, mappedId, type ImportRow } from './importRow';
import { purchaseLineOf } from './purchaseLines';

/** What the bill or the file says besides its lines. */
type ImportedHeader = {
  invoiceNo?: string | null;
  invoiceDate?: string | null;
  dateFormat?: string | null;
  isChallan?: boolean | null;
  distributor?: Distributor | null;
  csvMethodId?: Identifier;
};

/** Makes lines the open purchase, and leads on to it. */
export function writePurchase(products_purchased: PurchaseLine[], header: ImportedHeader) {
  // A saved purchase that was only looked at must not get these lines.
  if (currentPurchase().view_mode !== Mode.add) store.dispatch(addNewPurchase());
  if (header.distributor) changePurchaseDistributor(header.distributor);

  const detail: Partial<PurchaseDetail> = {};
  const invoiceNo = header.invoiceNo?.trim();
  if (invoiceNo) detail.purchase_invoice_no = invoiceNo;
  // A date that nobody can read leaves the bill without one.
  if (header.invoiceDate && header.dateFormat) {
    detail.purchase_invoice_date = readPrintedDate(header.invoiceDate, header.dateFormat);
  }
  if (header.isChallan) detail.purchase_is_challan = true;
  changePurchaseLines(() => products_purchased, detail);
  if (header.csvMethodId) changePurchase({ purchase_csv_import_method_id: header.csvMethodId });
  leaveFor(PurchaseScreens.ScrAddPurchase);
}

type Import = {
  /** As the import has loaded them. */
  saleSettings?: SaleSettings;
  /** What only lines of this import have. */
  changesOf?: (row: ImportRow) => PurchaseLine;
  onMade: (lines: ImportedProduct[]) => void;
};

/**
 * Turns mapped rows into lines of a purchase, with what they will sell for. Only while its step is still in front, by
 * `isWanted`: whoever has gone elsewhere meanwhile can press again.
 */
export function usePurchaseLines(isWanted: boolean) {
  const isInFront = useScreenFocus();
  const goesOn = useLatest(isWanted && isInFront);
  return useBusy(async (rows: ImportRow[], { saleSettings, changesOf, onMade }: Import) => {
    const { begun_at } = currentPurchase();
    const [details, settings] = await Promise.all([
      getStockDetailsForPurchase(
        rows.map((row) => ({ medicine_id: mappedId(row), batch_no: row.batch_no, batch_expiry_date: expiryOf(row) })),
      ),
      saleSettings ?? getSaleSettings().then(({ data }) => data.sale_settings),
    ]);
    if (!goesOn.current || currentPurchase().begun_at !== begun_at) return;
    if (details.statusCode !== 200) return showFailure(details.message);

    const terms = {
      business: store.getState().business.business,
      saleSettings: settings,
      purchase_with_gst: currentPurchase().purchase_detail.purchase_with_gst ?? true,
    };
    const medicines = details.data.medicines ?? [];
    onMade(rows.map((row, index) => purchaseLineOf(row, medicines[index] ?? {}, terms, changesOf?.(row))));
  });
}
