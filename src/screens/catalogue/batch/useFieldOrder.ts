import { useState } from 'react';

import { isRetailer } from '@/store/business';

import type { BatchContext } from './batchForm';

/** The fields that take numbers, in the order in which they stand. */
function fieldsOf(context: BatchContext, isSchemeOpen: boolean) {
  const hasSellingRate = !isRetailer(context.business) || context.saleSettings?.show_sale_rate;
  const rates = ['mrp', 'purchase', ...(hasSellingRate ? ['selling'] : [])];
  const scheme = isSchemeOpen ? ['scheme', 'schemeFree', 'schemePercent'] : [];
  return context.isPurchase
    ? ['expiry', 'hsn', 'unit', 'billed', 'free', ...rates, 'discount', ...scheme]
    : ['expiry', 'hsn', ...rates, 'unit', 'packs', ...(isRetailer(context.business) ? ['loose'] : [])];
}

/** Lets the keyboard's submit key walk from field to field, so that the number pad stays up. */
export function useFieldOrder(context: BatchContext, isSchemeOpen: boolean) {
  // The field in use and, for a moment, the next one: a field that lost its mark first would close the keyboard.
  const [focused, setFocused] = useState<string[]>([]);
  const order = fieldsOf(context, isSchemeOpen);
  const inOrder = (name: string) => {
    const next = order[order.indexOf(name) + 1];
    return {
      isAutoFocus: focused.includes(name),
      hasNextField: next !== undefined,
      onFocus: () => setFocused([name]),
      onSubmit: () => next && setFocused([name, next]),
    };
  };
  return { inOrder, goTo: (name?: string) => setFocused(name ? [name] : []) };
}

export type FieldOrder = ReturnType<typeof useFieldOrder>['inOrder'];
