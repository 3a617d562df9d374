import { useEffect, useEffectEvent } from 'react';

import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { currentSale } from '@/core/sales/changeSale';
import { store } from '@/store';
import { Mode } from '@/store/modes';

import { saleDrafts, toSaleDraft } from './saleDrafts';

const QUIET_MS = 5000;

/** Writes a new bill to the drafts after each pause of the user, while the bill is in front. */
export function useSaleDraft(showFailure: (text: string) => void) {
  const isFocused = useScreenFocus();
  const tell = useEffectEvent(showFailure);

  useEffect(() => {
    if (!isFocused) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    let waitsFor: object | undefined;

    const keep = async () => {
      const sale = currentSale();
      const failure = await saleDrafts.keep(sale.begun_at ?? 0, toSaleDraft(sale), sale.sale_draft_id);
      if (failure) tell(failure);
    };
    // Heard from the store, so that no key stroke has to redraw a component for it.
    const waitAnew = () => {
      const sale = currentSale();
      if (sale === waitsFor) return;
      waitsFor = sale;
      clearTimeout(timer);
      if (sale.view_mode === Mode.add && sale.products_sold.length > 0) timer = setTimeout(() => void keep(), QUIET_MS);
    };
    waitAnew();
    const stop = store.subscribe(waitAnew);
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, [isFocused]);
}
