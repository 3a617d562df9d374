import { useState } from 'react';

import type { PurchaseLine } from '@/store/addPurchase';

type Named = { lines: readonly PurchaseLine[]; keys: Map<PurchaseLine, string>; count: number };

function nameLines(lines: readonly PurchaseLine[], before: Named): Named {
  const keys: Named['keys'] = new Map();
  let { count } = before;
  // A changed line is a new object in the place of the old one.
  const isChanged = lines.length === before.lines.length;
  lines.forEach((line, place) => {
    const key = before.keys.get(line) ?? (isChanged ? before.keys.get(before.lines[place]) : undefined);
    keys.set(line, key ?? String(count));
    if (key === undefined) count += 1;
  });
  return { lines, keys, count };
}

/** Names for the cards of the lines. One that is deleted leaves the names, and so the cards, of the others as they are. */
export function useLineKeys(lines: readonly PurchaseLine[]) {
  const [named, setNamed] = useState(() => nameLines(lines, { lines: [], keys: new Map(), count: 0 }));
  const current = named.lines === lines ? named : nameLines(lines, named);
  if (current !== named) setNamed(current);
  return (line: PurchaseLine) => current.keys.get(line) ?? '';
}
