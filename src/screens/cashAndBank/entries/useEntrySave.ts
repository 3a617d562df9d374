import { getAccountTransaction, saveAccountTransaction, type EntryIds, type EntryRequest } from '@/api/accountEntries';
import { accountLabel } from '@/core/accountLabel';
import { useDeed } from '@/core/deeds/useDeed';
import { INR } from '@/core/values';

import { entryIds, type Transfer } from './transferRules';

/** Saves the entry of a form, new or changed. A new one is entered once, also where its answer is lost. */
export function useEntrySave(word: string, { from, to }: Pick<Transfer, 'from' | 'to'>) {
  const sides = Object.entries({ from, to }).filter(([, account]) => account.business_payment_account_id);
  const party = sides.map(([side, account]) => `${side} ${accountLabel(account)}`).join(' ');
  const lineOf = ({ transaction_amount }: EntryRequest) => `${word} of ${INR(transaction_amount)}`;
  const addOnce = useDeed({
    // Money that comes is not the same as money that goes, whatever account it was.
    kind: [word, ...sides.map(([side]) => side)].join(' '),
    isWhole: true,
    lineOf,
    party: { id: party, text: party },
    // It went to the wrong account at first.
    isSame: (sent, typed) => lineOf(sent) === lineOf(typed),
    add: (request, sent) => saveAccountTransaction(true, request, sent),
    read: (saved) => getAccountTransaction(entryIds(saved)),
    change: (saved, request) => saveAccountTransaction(false, { ...request, ...entryIds(saved) }),
  });
  const isNew = (request: EntryIds) => Object.keys(entryIds(request)).length === 0;
  return (request: EntryRequest) => (isNew(request) ? addOnce(request) : saveAccountTransaction(false, request));
}
