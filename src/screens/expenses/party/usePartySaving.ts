import { useState } from 'react';

import { timeOuts } from '@/api/apiEndpoints';
import { searchExpenseParties, syncExpenseParty } from '@/api/expenses';
import { readAmong, refuseChange } from '@/core/deeds/saveDeed';
import { useDeed } from '@/core/deeds/useDeed';
import { useBusy } from '@/core/hooks/useBusy';
import { useStay } from '@/core/hooks/useStay';
import { showFailure } from '@/core/messages';
import { forgetScreens, goBack, openRoute } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import { store } from '@/store';
import { selectExpenseParty } from '@/store/expenses';

import { findProblem, toRequest, type PartyForm } from './partyForm';

/** Saves the party and leaves its form. `isSending` only until the answer, `isSaving` until the screen has gone. */
export function usePartySaving(form: PartyForm, isNew: boolean) {
  const [isSending, setIsSending] = useState(false);
  const stay = useStay();
  const addOnce = useDeed({
    kind: 'expense party',
    lineOf: ({ party_name }: ReturnType<typeof toRequest>) => `Party ${party_name}`,
    add: syncExpenseParty,
    read: ({ party }) =>
      readAmong(searchExpenseParties({ search_text: party?.party_name ?? '', expense_with_gst: false }), {
        party_id: party?.party_id,
      }),
    change: ({ party, is_auto_assigned }, typed) =>
      // The record of one who was there before knows more than this form.
      is_auto_assigned ? refuseChange() : syncExpenseParty({ ...typed, party_id: party?.party_id }),
  });

  const [isSaving, save] = useBusy(async () => {
    const problem = findProblem(form);
    if (problem) return showFailure(problem);
    setIsSending(true);
    const sent = toRequest(form);
    const { statusCode, data, message } = await (isNew ? addOnce : syncExpenseParty)(sent);
    setIsSending(false);
    if (statusCode !== 200) return showFailure(message);
    // What the reply leaves out of a saved party is empty, also where somebody else has emptied it.
    const party = { ...(isNew && sent), ...data.party };
    // The expenses of another one may be open by now.
    const isChosen = store.getState().expenses.selectedParty.party_id === party.party_id;
    if (!isNew && isChosen) store.dispatch(selectExpenseParty(party));
    const added = data.is_auto_assigned ? data.message : 'Party Created Successfully';
    const isHere = await stay(timeOuts.successNavigationTimeout, isNew ? (added ?? '') : 'Party Updated Successfully');
    if (isHere) {
      if (!isNew) goBack();
      else openRoute(MoreScreens.ScrAddExpense, { selectedParty: party, fromScreen: MoreScreens.ScrAddExpenseParty });
    }
    // No way back may lead to a form that is saved, nor a new party's to the search for it.
    const { ScrAddExpenseParty: ownRoute, ScrSelectExpenseParty } = MoreScreens;
    if (isHere !== undefined) forgetScreens(RootStack.MoreStack, isNew ? [ownRoute, ScrSelectExpenseParty] : [ownRoute]);
  });

  return { isSending, isSaving, save };
}
