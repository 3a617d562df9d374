import { useState, type Dispatch, type SetStateAction } from 'react';

import { currentSale } from '@/core/sales/changeSale';
import type { LineContext } from '@/core/sales/lineContext';
import { withDiscount, withRate, withTyped } from '@/core/sales/linePrice';
import type { Amount } from '@/core/values/money';

import { asBilled } from './billLines';
import { followedScheme, withSchemeQuantities } from './freePacks';
import type { LineForm } from './saleLine';

/** What each typed figure does to the others of its line. */
export function useLineTyping(
  line: LineForm,
  setLine: Dispatch<SetStateAction<LineForm>>,
  editedIndex: number | undefined,
  context: LineContext,
) {
  // The billed packs were typed, and the free ones do not follow from them yet; perhaps the field was left since.
  const [due, setDue] = useState<'typing' | 'left'>();

  const typeQuantity = (name: keyof LineForm) => (text: string) => {
    const isFree = name === 'sale_transaction_free_quantity';
    setLine((old) => (isFree ? withTyped({ ...old, [name]: text }, { free: true }, context) : { ...old, [name]: text }));
    setDue(name === 'sale_transaction_quantity' ? 'typing' : undefined);
  };
  const applyScheme = () => {
    if (!due) return line;
    const isKnown = followedScheme(line, context) !== undefined;
    setDue(isKnown ? undefined : 'left');
    if (!isKnown) return line;
    const next = asBilled(currentSale().products_sold, withSchemeQuantities(line, context), editedIndex, context);
    setLine(next);
    return next;
  };
  if (due === 'left' && followedScheme(line, context)) applyScheme();

  return {
    typeQuantity,
    applyScheme,
    typeRate: (rate: Amount) => setLine((old) => withRate(old, rate, context)),
    typeDiscount: (text: string) => setLine((old) => withDiscount(old, text, context)),
    typeScheme: (name: 'sale_scheme_quantity' | 'sale_scheme_free_quantity') => (text: string) =>
      setLine((old) => {
        const { sale_scheme_quantity, sale_scheme_free_quantity } = old;
        return withTyped(old, { scheme: { sale_scheme_quantity, sale_scheme_free_quantity, [name]: text } }, context);
      }),
  };
}
