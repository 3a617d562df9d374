import { useState } from 'react';

import type { ChangeFlag, ProductSettings } from '@/api/stockSettings';
import { useBusy } from '@/core/hooks/useBusy';
import { useRefusal } from '@/core/refusals';

import type { Product } from '../types';

/** Tells whether the back end has taken the changes. `source` is the record before its product was switched. */
export type UpdateSettings = (settings: ProductSettings, flags: ChangeFlag[], source?: ProductSettings) => Promise<boolean>;

const isDiscount = (name: string) => /discount|scheme/.test(name);

/** What one tab changes in the record, and which of it the back end does not know yet. */
export function useSettingsForm(record: ProductSettings, onUpdate: UpdateSettings) {
  const [changes, setChanges] = useState<ProductSettings>({});
  const [flags, setFlags] = useState<ChangeFlag[]>([]);
  // What was typed before the discounts were locked must not hold up the rest.
  const isLocked = useRefusal('discounts') !== undefined;
  const isHeld = (name: string) => isLocked && isDiscount(name);
  const settings = { ...record, ...Object.fromEntries(Object.entries(changes).filter(([name]) => !isHeld(name))) };

  const set = (newer: ProductSettings) => setChanges((old) => ({ ...old, ...newer }));
  const change = (newer: ProductSettings, ...raised: ChangeFlag[]) => {
    set(newer);
    setFlags((old) => [...old, ...raised]);
  };

  /** With another product the item moves to it, and all other changes of the tab go along. */
  const [isSaving, save] = useBusy(async (product?: Product) => {
    const { medicine_id, medicine_name } = settings;
    const sent = flags.filter((flag) => !isHeld(flag));
    const switched = product && { medicine_id: product.medicine_id, medicine_name: product.medicine_name };
    if (switched) set(switched);
    const isSaved = await (switched
      ? onUpdate({ ...settings, ...switched }, [...sent, 'update_switch_medicine_id'], settings)
      : onUpdate(settings, sent));
    // What was changed while the request was under way still has to be sent.
    if (isSaved) setFlags((old) => [...flags.filter(isHeld), ...old.slice(flags.length)]);
    else if (switched) set({ medicine_id, medicine_name });
  });

  return { settings, change, isSaving, save };
}

export type SettingsForm = ReturnType<typeof useSettingsForm>;
