import { useEffect, useEffectEvent } from 'react';

import { searchMedicines } from '@/api/medicines';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { store, useAppSelector } from '@/store';
import { setRecentProductSearch } from '@/store/recentSearches';

import { useFoundProducts } from './useFoundProducts';

/** Searches the whole catalogue, whether the business deals in a product or not. Every visit starts afresh. */
export function useStockProductSearch() {
  const isFocused = useScreenFocus();
  const isPmbjay = useAppSelector((state) => state.business.business_settings?.is_pmbjay_business);
  const { found, show, take, fail, onChangeText } = useFoundProducts();
  const { isSlow, ask } = useNewestReply();
  const showOwnFailure = useOwnFailure(true);

  const search = (text: string, isCode = false) => {
    void ask(searchMedicines({ search_text: text }), ({ data, statusCode, message }) => {
      void trackMarketingEvent(MarketingEvent.Stock_SearchProduct_Searched);
      store.dispatch(setRecentProductSearch(text));
      if (statusCode !== 200) {
        take('', {});
        fail({ text, isCode });
        showOwnFailure(message);
        return;
      }
      take(text, data);
      // A code is not shown in the field, so the list alone would not tell that it was looked up.
      if (isCode && !data.medicines?.length) showOwnFailure(ovStrings.bills.no_product_found);
    });
  };
  const showAndSearch = (text: string) => {
    show(text);
    search(text);
  };

  const startAfresh = useEffectEvent(() => {
    show('');
    take('', {});
    // What is still on its way belongs to the visit that ends.
    void ask(Promise.resolve(), () => {});
  });
  useEffect(() => startAfresh(), [isFocused]);

  return {
    found,
    isSlow,
    onChangeText,
    searchTyped: (text: string) => {
      if (isPmbjay || text.length >= 3) showAndSearch(text);
      else show(text);
    },
    searchName: showAndSearch,
    searchCode: (code: string) => {
      show(found.text);
      search(code, true);
    },
    searchAgain: () => {
      show(found.text);
      if (found.failed) search(found.failed.text, found.failed.isCode);
      else if (found.text) search(found.text);
    },
  };
}
