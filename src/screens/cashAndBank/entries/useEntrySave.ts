import { getAccountTransaction, saveAccountTransaction, type EntryIds, type EntryRequest } from '@/api/accountEntries';
import { dateAgain, detailsAgain } from '@/core/deeds/detailsAgain';
import { useDeed } from '@/core/deeds/useDeed';
import { INR } from '@/core/values';

import { entryIds } from './transferRules';

/** Saves the entry of a form, new or changed. A new one is entered once, also where its answer is lost. */
export function useEntrySave(word: string) {
  const addOnce = useDeed({
    kind: 'account entry',
    lineOf: ({ transaction_amount }: EntryRequest) => `${word} of ${INR(transaction_amount)}`,
    add: (request, sent) => saveAccountTransaction(true, request, sent),
    read: (saved) => getAccountTransaction(entryIds(saved)),
    change: (saved, request) => saveAccountTransaction(false, { ...request, ...entryIds(saved) }),
    typedAgain: (again, { transaction }) => ({
      ...again,
      ...detailsAgain(again, transaction),
      transaction_date: dateAgain(again.transaction_date, transaction?.transaction_date),
    }),
  });
  const isNew = (request: EntryIds) => Object.keys(entryIds(request)).length === 0;
  return (request: EntryRequest) => (isNew(request) ? addOnce(request) : saveAccountTransaction(false, request));
}
