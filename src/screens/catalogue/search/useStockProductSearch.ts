import { useEffect, useEffectEvent, useState } from 'react';

import { searchMedicines } from '@/api/medicines';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { store, useAppSelector } from '@/store';
import { setRecentProductSearch } from '@/store/recentSearches';

import { NOTHING_FOUND, readFound } from './productSearch';

/** Searches the whole catalogue, whether the business deals in a product or not. Every visit starts afresh. */
export function useStockProductSearch(onFailure: (message: string) => void) {
  const isFocused = useScreenFocus();
  const isPmbjay = useAppSelector((state) => state.business.business_settings?.is_pmbjay_business);
  const [found, setFound] = useState(NOTHING_FOUND);
  const { isSlow, ask } = useNewestReply();

  const search = (search_text: string, isCode = false) => {
    void ask(searchMedicines({ search_text }), ({ data, statusCode, message }) => {
      void trackMarketingEvent(MarketingEvent.Stock_SearchProduct_Searched);
      store.dispatch(setRecentProductSearch(search_text));
      if (statusCode !== 200) {
        // Nothing has been looked up, so nothing may be said to be missing.
        setFound((old) => ({ ...old, products: message ? [] : old.products, wasAnswered: false }));
        onFailure(message);
        return;
      }
      const reply = readFound(data);
      setFound((old) => ({ ...old, ...reply, wasAnswered: old.wasAnswered || old.text !== '' }));
      // A code is not shown in the field, so the list alone would not tell that it was looked up.
      if (isCode && reply.products.length === 0) onFailure(ovStrings.bills.no_product_found);
    });
  };
  const show = (text: string) => setFound((old) => ({ ...old, text }));

  // What is still on its way belongs to the visit that ends.
  const startAfresh = useEffectEvent(() => void ask(Promise.resolve(), () => setFound(NOTHING_FOUND)));
  useEffect(() => startAfresh(), [isFocused]);

  return {
    found,
    isSlow,
    searchTyped: (text: string) => {
      show(text);
      if (isPmbjay || text.length >= 3) search(text);
    },
    searchName: (name: string) => {
      show(name);
      search(name);
    },
    searchCode: (code: string) => search(code, true),
    searchAgain: () => {
      if (found.text) search(found.text);
    },
  };
}
