import { useContext, useEffect, useRef, useState } from 'react';
import { NavigationContext } from '@react-navigation/native';

import { randomUUID } from '@/platform/random';

import { saveDeed, type Deed } from './saveDeed';

/**
 * Adds the record of a form once, however often its answer is lost, also where the form is left and filled again. One form,
 * one record: the component must start afresh with each opening. A form that edits a saved record sends that by itself.
 */
export function useDeed<Request extends object, Reply extends object>(deed: Deed<Request, Reply>) {
  const [id] = useState(randomUUID);
  const navigation = useContext(NavigationContext);
  const isDrawn = useRef(true);
  useEffect(() => {
    isDrawn.current = true;
    return () => {
      isDrawn.current = false;
    };
  }, []);
  const isShown = () => isDrawn.current && (navigation?.isFocused() ?? true);
  return (request: Request) => saveDeed(id, deed, request, isShown);
}
