import { updateInvoiceSetting, type InvoiceSetting } from '@/api/settings';
import type { useSnackbar } from '@/components/useSnackbar';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';

import { useInstantSaves } from '../useInstantSaves';

/** Choices about the invoice, each saved at once and by itself: other screens change other members. */
export const useInvoiceSaves = (
  stored: InvoiceSetting,
  { showSuccess, showFailure }: Pick<ReturnType<typeof useSnackbar>, 'showSuccess' | 'showFailure'>,
) =>
  useInstantSaves({
    stored,
    save: updateInvoiceSetting,
    onRefused: showFailure,
    onSaved: () => {
      void trackMarketingEvent(MarketingEvent.Settings_InvoiceSettings_Updated);
      showSuccess('Updated Successfully');
    },
  });
