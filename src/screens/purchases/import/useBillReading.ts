/*
 * Gets a bill as Base64 text from one of three sources and sends it to detectInvoice. All sources
 * end in one reading step, which resets the last invoice, raises the reading flag and, once
 * products are found, keeps the invoice and hands them to onRead. The caller's onStart runs before
 * the request is made.
 */
import { useState } from 'react';

import { detectInvoice, type BillFile, type DetectedInvoice } from '@/api/purchaseImport';
import { getImageFromDocScanner, getMultipleImageFromGallery } from '@/core/deviceServices';
import { errorText } from '@/core/errorText';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';

import { mayReadFiles, pickBillFile } from './pickedBill';

type Steps = {
  onStart: () => void;
  onRead: (products: NonNullable<DetectedInvoice['products']>) => void;
};

/** Takes a distributor's bill from the camera, the gallery or a PDF file, and has the back end read it. */
export function useBillReading({ onStart, onRead }: Steps) {
  const [invoice, setInvoice] = useState<DetectedInvoice>({});
  const [isReading, setIsReading] = useState(false);
  const { ask, forget } = useNewestReply();

  const read = (file: BillFile) => {
    onStart();
    setInvoice({});
    setIsReading(true);
    void trackMarketingEvent(MarketingEvent.Purchase_ScanDocument_Scanned);
    void ask(detectInvoice(file), ({ data, message }) => {
      setIsReading(false);
      const products = data.invoice?.products;
      // A missing or empty product list leaves the invoice as the empty object set at the start,
      // and onRead is not called.
      if (data.invoice && products?.length) {
        setInvoice(data.invoice);
        onRead(products);
      } else if (message) {
        showFailure(message);
      } else if (data.invoice) {
        showFailure('No products were found in your invoice, Please Check Again');
      }
    });
  };
  /** Each page as Base64 text. */
  const readPages = (img_base_64: string[]) => {
    // No pages means nothing was taken: the invoice read before stays, and onStart does not run.
    if (img_base_64.length > 0) read({ img_base_64 });
  };

  return {
    invoice,
    isReading,
    readPages,
    scan: () => {
      getImageFromDocScanner((pages) => readPages(pages ?? [])).catch((error: unknown) => showFailure(errorText(error)));
    },
    pickPictures: async () => {
      if (await mayReadFiles()) {
        await getMultipleImageFromGallery((pictures) => readPages(pictures.map(({ data }) => data)));
      }
    },
    pickPdf: async () => {
      const pdf_base_64 = await pickBillFile('application/pdf');
      // Nothing comes back after a cancelled choice, a refusal or a failure, and pickBillFile has
      // already told of the last.
      if (pdf_base_64) read({ pdf_base_64 });
    },
    forget: () => {
      forget();
      // Otherwise only the handler of a reply lowers this flag.
      setIsReading(false);
    },
  };
}
