import { useEffect, useState, type SetStateAction } from 'react';

import { currentBusiness } from '../deeds/openDeeds';
import { useIsDrawn } from './useIsShown';
import { useToday } from './useToday';

/** What was typed into forms that were left during their save. */
const left = new Map<string, unknown>();

/**
 * The state of a form that can be left while its save is on its way: the next form of that name goes on with it, unless
 * the save has succeeded. `keepWhile` belongs around the request. Without a name it is not kept. One that lies open over
 * night before anything was typed begins anew in the morning, with that day's date.
 */
export function useLeftForm<Form>(name: string | undefined, begin: () => Form) {
  const key = name && `${currentBusiness()} ${name}`;
  const today = useToday();
  const [{ form, begunOn }, setHeld] = useState<{ form: Form; begunOn?: string }>(() => {
    const kept = key && (left.get(key) as Form | undefined);
    return kept ? { form: kept } : { form: begin(), begunOn: today };
  });
  if (begunOn !== undefined && begunOn !== today) setHeld({ form: begin(), begunOn: today });
  const setForm = (next: SetStateAction<Form>) =>
    setHeld((held) => ({ form: typeof next === 'function' ? (next as (old: Form) => Form)(held.form) : next }));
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
