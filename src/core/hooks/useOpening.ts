import { useState } from 'react';

/**
 * Counts how often a screen was opened. A screen that still lies in its stack gets only new parameters; with this as the
 * key of its form, the form starts afresh then, and not at each return.
 */
export function useOpening(params: object | undefined): number {
  const [opening, setOpening] = useState({ params, count: 0 });
  if (opening.params !== params) setOpening({ params, count: opening.count + 1 });
  return opening.count;
}
