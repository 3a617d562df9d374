import { useState } from 'react';

import { randomUUID } from '@/platform/random';

import { useIsShown } from '../hooks/useIsShown';
import { saveDeed, type Deed } from './saveDeed';

/**
 * Adds the record of a form once, however often its answer is lost, also where the form is left and filled again. One form,
 * one record: the component must start afresh with each opening. A form that edits a saved record sends that by itself.
 */
export function useDeed<Request extends object, Reply extends object>(deed: Deed<Request, Reply>) {
  const [id] = useState(randomUUID);
  const isShown = useIsShown();
  return (request: Request) => saveDeed(id, deed, request, isShown);
}
