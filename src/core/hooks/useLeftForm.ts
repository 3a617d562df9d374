import { useEffect, useState } from 'react';

import { currentBusiness } from '../deeds/openDeeds';
import { useIsDrawn } from './useIsShown';

/** What was typed into forms that were left during their save. */
const left = new Map<string, unknown>();

/**
 * The state of a form that can be left while its save is on its way: the next form of that name goes on with it, unless
 * the save has succeeded. `keepWhile` belongs around the request. Without a name it is a state like any other.
 */
export function useLeftForm<Form>(name: string | undefined, begin: () => Form) {
  const key = name && `${currentBusiness()} ${name}`;
  const [form, setForm] = useState(() => (key && (left.get(key) as Form | undefined)) || begin());
  useEffect(() => {
    if (key) left.delete(key);
  }, [key]);
  const isDrawn = useIsDrawn();
  const keepWhile = async <Reply extends { statusCode: number }>(sent: Promise<Reply>) => {
    if (key) left.set(key, form);
    const reply = await sent;
    if (key && (reply.statusCode === 200 || isDrawn())) left.delete(key);
    return reply;
  };
  return [form, setForm, keepWhile] as const;
}
