import { useState } from 'react';

import { timeOuts } from '@/api/apiEndpoints';
import { getDistributorDetails, syncDistributor } from '@/api/distributors';
import { personDeed, readAmong, refuseChange } from '@/core/deeds/saveDeed';
import { useDeed } from '@/core/deeds/useDeed';
import { useBusy } from '@/core/hooks/useBusy';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure, useSuccess } from '@/core/messages';
import { forgetScreens, goBack, openRoute } from '@/navigation/navigation';
import { PurchaseScreens, RootStack, UniversalSearchScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { store } from '@/store';
import { selectDistributor, type Distributor } from '@/store/distributor';

import { findProblem, fromBalance, losesBalance, toRequest, type DistributorForm } from '../distributorForm';

// The message bar has two lines.
const BALANCE_NOT_SAVED = 'One of your Distributors already: please add his Opening Balance in his profile';

type Options = {
  change: (changes: Partial<DistributorForm>) => void;
  /** Where a new distributor is waited for. */
  toScreen: RouteName;
};

/** His profile loads him anew, but a purchase can be begun there before. */
function takeSaved(saved: Distributor) {
  const { distributor } = store.getState();
  if (distributor.distributor_id === saved.distributor_id) store.dispatch(selectDistributor({ ...distributor, ...saved }));
}

/** Saves the distributor and leaves his form. `isSending` only until the answer, `isSaving` until the screen has gone. */
export function useDistributorSaving(form: DistributorForm, { change, toScreen }: Options) {
  const isNew = form.distributor_id === undefined;
  const [isSending, setIsSending] = useState(false);
  const stay = useStay();
  const showSuccess = useSuccess();
  const addOnce = useDeed({
    kind: 'distributor',
    ...personDeed('Distributor', (typed: ReturnType<typeof toRequest>) => ({
      name: typed.distributor_name,
      mobile: typed.distributor_mobile_number,
    })),
    add: syncDistributor,
    // After a merge the details are those of who remains, whom no correction may overwrite.
    read: ({ distributor: saved }) =>
      readAmong(getDistributorDetails(saved?.distributor_id ?? 0), { distributor_id: saved?.distributor_id }),
    change: ({ distributor, is_auto_assigned }, typed) =>
      // The record of one who was there before knows more than this form.
      is_auto_assigned ? refuseChange() : syncDistributor({ ...typed, distributor_id: distributor?.distributor_id }),
  });

  const [isSaving, save] = useBusy(async () => {
    const problem = findProblem(form);
    if (problem) return showFailure(problem);
    setIsSending(true);
    const { statusCode, data, message } = await (isNew ? addOnce : syncDistributor)(toRequest(form));
    setIsSending(false);
    if (statusCode === 201 && !isNew) return showSuccess(message);
    if (statusCode !== 200) return showFailure(message);
    if (data.is_auto_assigned && losesBalance(form, data.distributor)) {
      change(fromBalance(undefined));
      return showFailure(BALANCE_NOT_SAVED);
    }
    if (isNew) void trackMarketingEvent(MarketingEvent.Purchase_AddDistributor_Added);
    else takeSaved({ ...toRequest(form), ...data.distributor });
    const added = data.is_auto_assigned ? data.message : 'Distributor Created Successfully';
    const isHere = await stay(timeOuts.successNavigationTimeout, isNew ? (added ?? '') : 'Distributor Updated Successfully');
    if (isHere) {
      if (!isNew) goBack();
      else if (toScreen !== PurchaseScreens.ScrAddPurchase) openRoute(toScreen);
      else openRoute(toScreen, { selectedDistributor: { ...toRequest(form), ...data.distributor } });
    }
    // No way back may lead to a form that is saved, nor a new distributor's to the search for him.
    const done = [PurchaseScreens.ScrAddDistributor, ...(isNew ? [UniversalSearchScreens.ScrSearchDistributor] : [])];
    if (isHere !== undefined) forgetScreens(RootStack.PurchaseStack, done);
  });

  return { isSending, isSaving, save };
}
