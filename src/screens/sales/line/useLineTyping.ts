import { useState, type Dispatch, type SetStateAction } from 'react';

import { withDiscount, withRate, withSchemeQuantities, type LineContext, type LineForm, type SaleScheme } from './saleLine';

/** What each typed figure does to the others of its line. The `scheme` of a new line comes with its batches. */
export function useLineTyping(
  line: LineForm,
  setLine: Dispatch<SetStateAction<LineForm>>,
  scheme: SaleScheme | undefined,
  context: LineContext,
) {
  // The billed packs were typed, and the free ones do not follow from them yet; perhaps the field was left since.
  const [due, setDue] = useState<'typing' | 'left'>();
  const [isFreeTyped, setIsFreeTyped] = useState(false);

  const typeQuantity = (name: keyof LineForm) => (text: string) => {
    setLine((old) => ({ ...old, [name]: text }));
    // Free packs that were typed themselves stay.
    setDue(name === 'sale_transaction_quantity' ? 'typing' : undefined);
    setIsFreeTyped(name === 'sale_transaction_free_quantity');
  };
  const applyScheme = () => {
    if (!due) return line;
    setDue(scheme ? undefined : 'left');
    if (!scheme) return line;
    const next = withSchemeQuantities(line, scheme, context);
    setLine(next);
    return next;
  };
  if (due === 'left' && scheme) applyScheme();

  const typeRate = (text: string) =>
    setLine((old) =>
      context.isRetail ? withRate(old, text, context) : { ...old, sale_transaction_rate: text },
    );
  const typeDiscount = (text: string) => setLine((old) => withDiscount(old, text, context));
  const typeScheme = (name: 'sale_scheme_quantity' | 'sale_scheme_free_quantity') => (text: string) =>
    setLine((old) => {
      const next = { ...old, [name]: text };
      const { sale_scheme_quantity, sale_scheme_free_quantity } = next;
      return {
        ...next,
        sale_scheme_percent: context.amounts.getSaleSchemePercentage(sale_scheme_quantity, sale_scheme_free_quantity),
      };
    });

  return { isFreeTyped, typeQuantity, applyScheme, typeRate, typeDiscount, typeScheme };
}
