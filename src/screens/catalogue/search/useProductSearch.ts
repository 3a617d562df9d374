import { useState } from 'react';

import { useNewestReply } from '@/core/hooks/useNewestReply';
import { SalesScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';

import type { Product } from '../types';
import { NOTHING_FOUND, readFound, searchProducts } from './productSearch';

type Owner = {
  onFailure: (message: string) => void;
  /** In a sale a barcode leads straight on to the first batch that has it. */
  onBatchScanned: (batch: Product) => void;
};

/** The text of the product search and what was found last. */
export function useProductSearch(fromScreen: string | undefined, { onFailure, onBatchScanned }: Owner) {
  const isPmbjay = useAppSelector((state) => state.business.business_settings?.is_pmbjay_business);
  const isSale = fromScreen === SalesScreens.ScrAddSales;
  const [found, setFound] = useState(NOTHING_FOUND);
  const { isSlow, ask } = useNewestReply();

  const search = (text: string, isCode = false) => {
    if (!text) return;
    void ask(searchProducts(text, fromScreen), ({ data, statusCode, message }) => {
      if (statusCode !== 200) {
        // Nothing has been looked up, so nothing may be said to be missing.
        setFound((old) => ({ ...old, wasAnswered: false }));
        onFailure(message);
        return;
      }
      const batches = isCode ? (data.batches ?? []) : [];
      setFound((old) => ({
        ...old,
        wasAnswered: old.wasAnswered || old.text !== '',
        ...(batches.length > 0 ? !isSale && { products: batches } : readFound(data)),
      }));
      if (isSale && batches[0]) onBatchScanned(batches[0]);
    });
  };
  const show = (text: string) => setFound((old) => ({ ...old, text }));

  return {
    found,
    isSlow,
    searchTyped: (text: string) => {
      show(text);
      if (isSale || isPmbjay || text.length >= 3) search(text);
    },
    searchName: (name: string) => {
      show(name);
      search(name);
    },
    searchCode: (code: string) => search(code, true),
    /** A text that the asking screen has brought along; it may be a code as well. */
    searchGiven: (text: string) => {
      if (text.length < 3) return;
      show(text);
      if (isPmbjay || text.length > 3) search(text, !isPmbjay);
    },
  };
}
