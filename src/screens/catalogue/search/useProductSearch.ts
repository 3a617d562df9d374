import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { SalesScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { useAppSelector } from '@/store';

import type { Product } from '../types';
import { searchProducts } from './productSearch';
import { useFoundProducts } from './useFoundProducts';

/** The text of the product search and what was found last. In a sale a barcode leads straight on to the first batch that has it. */
export function useProductSearch(fromScreen: RouteName | undefined, onBatchScanned: (batch: Product) => void) {
  const isPmbjay = useAppSelector((state) => state.business.business_settings?.is_pmbjay_business);
  const isSale = fromScreen === SalesScreens.ScrAddSales;
  const { found, show, take, fail, onChangeText } = useFoundProducts();
  const { isSlow, ask } = useNewestReply();
  const showOwnFailure = useOwnFailure(true);

  const search = (text: string, isCode = false) => {
    if (!text) return;
    void ask(searchProducts(text, fromScreen), ({ data, statusCode, message }) => {
      if (statusCode !== 200) {
        fail({ text, isCode });
        showOwnFailure(message);
        return;
      }
      const batches = isCode ? (data.batches ?? []) : [];
      if (batches.length === 0) take(text, data);
      else if (isSale) onBatchScanned(batches[0]);
      else take(text, { medicines: batches });
    });
  };
  const showAndSearch = (text: string) => {
    show(text);
    search(text);
  };

  return {
    found,
    isSlow,
    onChangeText,
    searchTyped: (text: string) => {
      if (isSale || isPmbjay || text.length >= 3) showAndSearch(text);
      else show(text);
    },
    searchName: showAndSearch,
    searchCode: (code: string) => {
      show(found.text);
      search(code, true);
    },
    searchAgain: () => {
      if (!found.failed) return;
      show(found.text);
      search(found.failed.text, found.failed.isCode);
    },
    /** A text that the asking screen has brought along; it may be a code as well. */
    searchGiven: (text: string) => {
      if (text.length < 3) return;
      show(text);
      if (isPmbjay || text.length > 3) search(text, !isPmbjay);
    },
  };
}
