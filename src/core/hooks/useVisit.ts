import { useState } from 'react';

import { useScreenFocus } from './useScreenFocus';

/**
 * Counts the visits to a screen or tab. As a part of a query it makes each visit start with placeholders, where an old
 * figure must not stand even for a moment.
 */
export function useVisit(): number {
  const isInFront = useScreenFocus();
  const [visit, setVisit] = useState({ isInFront, count: 0 });
  if (visit.isInFront !== isInFront) setVisit({ isInFront, count: visit.count + (isInFront ? 1 : 0) });
  return visit.count;
}
