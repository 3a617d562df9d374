import { useEffect, useEffectEvent, useState } from 'react';

import { getCustomerDetails, getUnpaidSaleReturnsSummary, type CustomerDetails } from '@/api/sales';
import { firstBegun } from '@/core/bills/billDeed';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { currentSale } from '@/core/sales/changeSale';
import { followMergedCustomer } from '@/core/sales/saleCustomer';
import { readAmount, roundOffDecimals } from '@/core/values';
import { useAppSelector } from '@/store';
import { Mode } from '@/store/modes';
import type { Identifier } from '@/store/types';

type Found<Data> = { customer_id: Identifier | undefined; data: Partial<Data> };

/** What the bill's customer owes and has returned. After a change of customer nothing shows until the new one's reply. */
export function useSaleCustomer() {
  const isFocused = useScreenFocus();
  const customer_id = useAppSelector(({ addSale }) => addSale.customer_detail.customer_id);
  // What is open on the saved bill that is being changed counts among what its customer owes.
  const ownDue = useAppSelector(({ addSale: { sale_detail, customer_detail } }) =>
    String(sale_detail.customer_id) === String(customer_detail.customer_id) ? readAmount(sale_detail.payable_due) : 0,
  );
  const isLoadingSale = useAppSelector(({ addSale }) => addSale.view_mode === Mode.view) && customer_id === undefined;
  const hasCustomer = Boolean(Number(customer_id));
  const details = useNewestReply();
  const showOwnFailure = useOwnFailure();
  const summary = useNewestReply();
  const [found, setFound] = useState<Found<CustomerDetails>>();
  const [deleted, setDeleted] = useState<{ customer_id: Identifier | undefined; message: string }>();
  const [returnCount, setReturnCount] = useState<Found<{ count: number }>>();

  const load = useEffectEvent(() => {
    // Only a customer's dues can have changed since the last visit; whose a saved sale is, its details tell.
    if (!hasCustomer && (isLoadingSale || (found && found.customer_id === customer_id))) return;
    const sale = currentSale();
    // After a save without an answer his dues can count the open bill, too.
    const own = sale.sale_detail.payable_due === undefined ? { draft_begun_at: firstBegun(sale) } : {};
    void details.ask(getCustomerDetails(customer_id, own), ({ statusCode, message, data }) => {
      const { customer } = data;
      if (customer_id && customer?.customer_id) {
        const isMerged = String(customer.customer_id) !== String(customer_id);
        // Since a new bill was begun he can have got another name or GSTIN, too.
        if (isMerged || currentSale().view_mode === Mode.add) followMergedCustomer(customer_id, customer);
        if (isMerged) return;
      }
      if (statusCode === 200) setFound({ customer_id, data });
      else if (message) showOwnFailure(message);
      setDeleted(data.is_deleted ? { customer_id, message } : undefined);
    });
    if (!hasCustomer || customer_id === undefined) return;
    void summary.ask(getUnpaidSaleReturnsSummary(customer_id), ({ statusCode, data }) => {
      if (statusCode === 200) setReturnCount({ customer_id, data: { count: data.sale_return_count } });
    });
  });
  useEffect(() => {
    if (isFocused) load();
  }, [isFocused, customer_id, ownDue]);
  useEffect(() => {
    if (hasCustomer) void trackMarketingEvent(MarketingEvent.Sale_AddSale_Customer_Added);
  }, [hasCustomer, customer_id]);

  const ofCustomer = found?.customer_id === customer_id ? found?.data : undefined;
  return {
    hasCustomer,
    /** Of the present customer, once they have come. */
    details: ofCustomer,
    due: ofCustomer ? roundOffDecimals(readAmount(ofCustomer.customer_total_net) - ownDue) : 0,
    /** Why the bill cannot be his. */
    refusal: deleted?.customer_id === customer_id ? deleted?.message : undefined,
    hasReturns: hasCustomer && returnCount?.customer_id === customer_id && Number(returnCount?.data.count) > 0,
  };
}
