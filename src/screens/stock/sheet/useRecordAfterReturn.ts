import { useState } from 'react';

import { getMedicineDetails } from '@/api/medicines';
import type { Product } from '@/api/stock';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useReturn } from '@/core/hooks/useReturn';

/** The given record. The screens opened from the sheet can change it: a first batch is added, the product is ordered. */
export function useRecordAfterReturn(given: Product) {
  const { ask } = useNewestReply();
  const [changes, setChanges] = useState<Product>();
  useReturn(() => {
    if (!given.medicine_id) return;
    void ask(getMedicineDetails(given.medicine_id), ({ statusCode, data }) => {
      if (statusCode === 200 && data.product) setChanges(data.product);
    });
  });
  const markInCart = () => setChanges((last) => ({ ...last, is_in_cart: true }));
  return [{ ...given, ...changes }, markInCart] as const;
}
