import { updateInvoiceSetting, type InvoiceSetting } from '@/api/settings';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';

import { useInstantSaves } from '../useInstantSaves';

/** Choices about the invoice, each saved at once and by itself: other screens change other members. */
export const useInvoiceSaves = (stored: InvoiceSetting) =>
  useInstantSaves({
    stored,
    save: updateInvoiceSetting,
    onSaved: (showSuccess) => {
      void trackMarketingEvent(MarketingEvent.Settings_InvoiceSettings_Updated);
      showSuccess('Updated Successfully');
    },
  });
