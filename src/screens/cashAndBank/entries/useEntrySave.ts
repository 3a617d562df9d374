import { saveAccountTransaction, type EntryIds } from '@/api/accountEntries';
import { useAddOnce } from '@/core/hooks/useAddOnce';
import type { OpenRecord } from '@/store/types';

import { entryIds } from './transferRules';

const isNew = (request: EntryIds) => Object.keys(entryIds(request)).length === 0;

/** Saves the entry of a form, new or changed. A new one is entered once, also where its answer is lost. */
export function useEntrySave() {
  const save = (request: OpenRecord & EntryIds) => saveAccountTransaction(isNew(request), request);
  const addOnce = useAddOnce(save, entryIds);
  return (request: OpenRecord & EntryIds) => (isNew(request) ? addOnce(request) : save(request));
}
