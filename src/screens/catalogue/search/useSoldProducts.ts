/*
 * Loads what the customer of a sale has bought and, in the same effect, reports that the search
 * was opened. The products are kept together with the id of their customer, and the list is handed
 * out only while that id is still the current one.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import { getMedicinesSoldTo, type SoldProduct } from '@/api/medicines';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { trackMarketingEvent } from '@/core/marketing';
import { billAsked } from '@/core/sales/changeSale';
import { SalesScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { useAppSelector } from '@/store';

import { searchEvents } from './productSearch';

/** What the customer of the sale buys most often; reports the opened search on the way. */
export function useSoldProducts(fromScreen: RouteName | undefined) {
  const customer = useAppSelector((state) => state.addSale.customer_detail);
  const customerId = fromScreen === SalesScreens.ScrAddSales ? customer?.customer_id : undefined;
  const [sold, setSold] = useState({ customerId, products: [] as SoldProduct[] });
  const { isSlow, ask } = useNewestReply();
  const showOwnFailure = useOwnFailure();

  const load = useEffectEvent(() => {
    const event = fromScreen && searchEvents[fromScreen]?.landed;
    if (event) void trackMarketingEvent(event);
    if (!customerId) return;
    void ask(getMedicinesSoldTo(customerId, billAsked()), ({ data, statusCode, message }) => {
      if (statusCode === 200) setSold({ customerId, products: data.medicines ?? [] });
      else if (message) {
        // A failure without a message leaves the former list and its id as they are.
        setSold({ customerId, products: [] });
        showOwnFailure(message);
      }
    });
  });
  useEffect(() => load(), [fromScreen, customer]);

  // When the customer changes from 7 to 9, the state still holds 7 until the reply comes; the ids
  // differ, so the list is empty meanwhile instead of showing the purchases of 7.
  return { soldProducts: customerId && customerId === sold.customerId ? sold.products : [], isSlow };
}
