import { getAccountTransaction, saveAccountTransaction, type EntryIds, type EntryRequest } from '@/api/accountEntries';
import { accountLabel } from '@/core/accountLabel';
import { useDeed } from '@/core/deeds/useDeed';
import { INR } from '@/core/values';

import { entryIds, type Transfer } from './transferRules';

/** Saves the entry of a form, new or changed. A new one is entered once, also where its answer is lost. */
export function useEntrySave(word: string, { from, to }: Pick<Transfer, 'from' | 'to'>) {
  const sides = Object.entries({ from, to }).flatMap(([side, account]) =>
    account.business_payment_account_id ? `${side} ${accountLabel(account)}` : [],
  );
  const lineOf = ({ transaction_amount }: EntryRequest) => `${word} of ${INR(transaction_amount)}`;
  const addOnce = useDeed({
    kind: word,
    isWhole: true,
    lineOf,
    party: { id: sides.join(' '), text: sides.join(' ') },
    // It went to the wrong account at first.
    isSame: (sent, typed) => lineOf(sent) === lineOf(typed),
    add: (request, sent) => saveAccountTransaction(true, request, sent),
    read: (saved) => getAccountTransaction(entryIds(saved)),
    change: (saved, request) => saveAccountTransaction(false, { ...request, ...entryIds(saved) }),
  });
  const isNew = (request: EntryIds) => Object.keys(entryIds(request)).length === 0;
  return (request: EntryRequest) => (isNew(request) ? addOnce(request) : saveAccountTransaction(false, request));
}
