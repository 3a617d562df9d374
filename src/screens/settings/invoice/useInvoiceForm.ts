import { useState } from 'react';

import { updateInvoiceSetting, type InvoiceSetting } from '@/api/settings';
import { useForm } from '@/core/hooks/useForm';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';

import { useFormSave, type Save } from '../useFormSave';

type Saving = Omit<Save, 'send' | 'onSaved'> & { onSaved?: (changes: InvoiceSetting) => void };

/** Saves what a form has changed of the invoice settings: other members belong to other screens. */
export function useInvoiceSave(given: InvoiceSetting) {
  // The screen can outlast its save, when another one covers it meanwhile.
  const [stored, setStored] = useState(given);
  const [isSaving, run] = useFormSave();
  const save = (form: InvoiceSetting, { onSaved, onRefused, ...saving }: Saving = {}) => {
    const isStored = ([name, value]: [string, unknown]) => value === stored[name as keyof InvoiceSetting];
    const changes: InvoiceSetting = Object.fromEntries(Object.entries(form).filter((member) => !isStored(member)));
    run({
      ...saving,
      send: () => updateInvoiceSetting(changes),
      onSaved: () => {
        setStored({ ...stored, ...changes });
        void trackMarketingEvent(MarketingEvent.Settings_InvoiceSettings_Updated);
        onSaved?.(changes);
      },
      onRefused: () => {
        // They can have been saved without an answer: typed back, they are changes as well.
        setStored(Object.fromEntries(Object.entries(stored).filter(([name]) => !(name in changes))));
        onRefused?.();
      },
    });
  };
  return [isSaving, save] as const;
}

/** A form over some members of the invoice settings. */
export function useInvoiceForm(given: InvoiceSetting, onSaved?: Saving['onSaved']) {
  const formState = useForm<InvoiceSetting>(given);
  const [isSaving, save] = useInvoiceSave(given);
  return { ...formState, isSaving, save: () => save(formState.form, { onSaved }) };
}
