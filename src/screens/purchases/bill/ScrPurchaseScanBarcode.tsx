/*
 * Turns a scanned or typed code into a product and opens the batch drawer for it. Both ways of
 * entry lead to search, whose reply either shows a failure or puts the first product found into
 * the stock slice and into found. The scanner is off during a search and while the drawer is open;
 * closing the drawer clears found, and the next code can be read.
 */
import { useEffect, useState } from 'react';

import { searchMedicines } from '@/api/medicines';
import type { Product } from '@/api/stock';
import { AppScanQr } from '@/components/AppScanQr';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { goBack } from '@/navigation/navigation';
import { PurchaseScreens } from '@/navigation/routes';
import { AddBatchDrawer } from '@/screens/catalogue';
import { store } from '@/store';
import { selectStock } from '@/store/stock';

/** Brings a product onto the open purchase by the code on its pack. */
export function ScrPurchaseScanBarcode() {
  const [isValid, setIsValid] = useState(true);
  const [found, setFound] = useState<Product>();
  useEffect(() => void trackMarketingEvent(MarketingEvent.Purchase_ScanBarcode_Landed), []);

  // A long code typed by hand is searched for by its first ten characters, too: the newest search counts.
  const { ask } = useNewestReply();
  const [isSearching, setIsSearching] = useState(false);
  const search = (search_text: string) => {
    setIsSearching(true);
    const reply = searchMedicines({
      search_text,
      is_in_stock: true,
      barcode_qty_in_packs: false,
      existing_batches: [],
      context: 'purchase',
    });
    void ask(reply, ({ statusCode, data, message }) => {
      setIsSearching(false);
      // A failure marks the code as invalid if it comes with a message; one without a message
      // leaves it valid.
      setIsValid(statusCode === 200 || !message);
      if (statusCode !== 200) return showFailure(message);
      void trackMarketingEvent(MarketingEvent.Purchase_ScanBarcode_Scanned);
      const product = data.medicines?.[0];
      // A successful search may find nothing. No drawer opens then, and as isSearching is false
      // again, scanning goes on.
      if (!product) return;
      // The store gets the product before found opens the drawer, so the selection is in place
      // when the drawer is first drawn.
      store.dispatch(selectStock(product));
      setFound(product);
    });
  };

  return (
    <MoleculeScreen noHeader>
      <AppScanQr
        isOpen
        vibrate
        showHeaderLeft
        scannerTitle="Scan Barcode"
        manualInputTimeout={7000}
        barcodeValid={isValid}
        scanOff={isSearching || found !== undefined}
        onScanned={({ type, data }) => type && search(data)}
        onTypeComplete={search}
        close={goBack}
      />
      {found && (
        <AddBatchDrawer
          visible
          batch_data={found}
          baseScreen={PurchaseScreens.ScrAddPurchase}
          onClose={() => setFound(undefined)}
        />
      )}
    </MoleculeScreen>
  );
}
