import { useState } from 'react';

import { updateInvoiceSetting, type InvoiceSetting } from '@/api/settings';
import { useSnackbar } from '@/components/useSnackbar';
import { useForm } from '@/core/hooks/useForm';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';

import { changesOf, useFormSave } from '../useFormSave';

type Options = {
  onSaved?: (changes: InvoiceSetting) => void;
  /** The form is all that the screen is about, so it is sent whole. */
  sendsAll?: boolean;
};

/** A form over some members of the invoice settings. Only those that were changed are sent. */
export function useInvoiceForm(given: InvoiceSetting, { onSaved, sendsAll }: Options = {}) {
  const { snackbar, ...messages } = useSnackbar();
  const formState = useForm<InvoiceSetting>(given);
  // The screen can outlast its save, when another one covers it meanwhile.
  const [stored, setStored] = useState(given);
  const [isSaving, run] = useFormSave(messages);
  const save = () => {
    const changes = sendsAll ? formState.form : changesOf(formState.form, stored);
    run({
      send: () => updateInvoiceSetting(changes),
      onSaved: () => {
        setStored({ ...stored, ...changes });
        void trackMarketingEvent(MarketingEvent.Settings_InvoiceSettings_Updated);
        onSaved?.(changes);
      },
    });
  };
  return { ...formState, ...messages, snackbar, isSaving, save };
}
