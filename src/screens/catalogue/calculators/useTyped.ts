import { useState } from 'react';

import type { Typed } from './figures';

/** What was typed last. A record in which a value differs starts afresh, one that is only a new object does not. */
export function useTyped<Field extends string>(product: object) {
  const given = JSON.stringify(product);
  const [entry, setEntry] = useState<{ given: string; typed: Typed<Field> }>();
  const type = (field: Field) => (text: string) => setEntry({ given, typed: { field, text } });
  return { typed: entry?.given === given ? entry.typed : undefined, type };
}
