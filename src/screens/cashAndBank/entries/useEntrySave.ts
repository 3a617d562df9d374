import { getAccountTransaction, saveAccountTransaction, type EntryIds } from '@/api/accountEntries';
import { useDeed } from '@/core/deeds/useDeed';
import { INR } from '@/core/values';
import type { Amount } from '@/store/types';

import { entryIds } from './transferRules';

type Request = EntryIds & { transaction_amount?: Amount };

/** Saves the entry of a form, new or changed. A new one is entered once, also where its answer is lost. */
export function useEntrySave(word: string) {
  const addOnce = useDeed({
    kind: 'account entry',
    lineOf: ({ transaction_amount }: Request) => `${word} of ${INR(transaction_amount)}`,
    add: (request, sent) => saveAccountTransaction(true, request, sent),
    read: (saved) => getAccountTransaction(entryIds(saved)),
    change: (saved, request) => saveAccountTransaction(false, { ...request, ...entryIds(saved) }),
  });
  const isNew = (request: EntryIds) => Object.keys(entryIds(request)).length === 0;
  return (request: Request) => (isNew(request) ? addOnce(request) : saveAccountTransaction(false, request));
}
