/*
 * Leads from a party's profile through its deletion: the choice between merging and deleting, a
 * question, the request, and the way out of the screen. A single `step` says which drawer is open,
 * so the two are never open together, and null closes both. The caller supplies the request and
 * the merge, renders `drawers` and calls `start`.
 */
import { useState } from 'react';

import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { useBusy } from '@/core/hooks/useBusy';
import { useStay } from '@/core/hooks/useStay';
import { showFailure } from '@/core/messages';
import { toTitleCase } from '@/core/values';
import { forgetScreens, goBack } from '@/navigation/navigation';
import { PurchaseScreens, RootStack, SalesScreens } from '@/navigation/routes';

import { DrawerMergeDeleteCustomer } from './actionDrawers';

const DELETED_PAUSE = 400;

/**
 * The stack and the profile's screen within it, in the order in which they are taken apart after a
 * deletion.
 */
const profiles = {
  customer: [RootStack.SalesStack, SalesScreens.ScrSaleViewCustomer],
  distributor: [RootStack.PurchaseStack, PurchaseScreens.ScrDistributorProfile],
} as const;

type Options = {
  word: keyof typeof profiles;
  remove: () => Promise<{ statusCode: number; message: string }>;
  onMerge: () => void;
};

/** Deletes the party of a profile, and leaves it. `start` first offers the merge once more; `drawers` belongs below the screen. */
export function usePartyRemoval({ word, remove, onMerge }: Options) {
  const [step, setStep] = useState<'choice' | 'question' | null>(null);
  const close = () => setStep(null);
  const stay = useStay();
  const [isDeleting, deleteParty] = useBusy(async () => {
    const { statusCode, message } = await remove();
    // Any status but 200 ends here: the message is shown and the profile stays open.
    if (statusCode !== 200) return showFailure(message);
    // Three outcomes are told apart below: true goes back, false drops the profile from its stack,
    // and anything else does neither.
    const isHere = await stay(DELETED_PAUSE, `${toTitleCase(word)} Successfully Deleted`);
    const [tab, profile] = profiles[word];
    if (isHere) goBack();
    // Whoever went elsewhere must not come back to a party who is gone.
    else if (isHere === false) forgetScreens(tab, [profile]);
  });
  const drawers = (
    <>
      <DrawerMergeDeleteCustomer
        isModalVisible={step === 'choice'}
        onCloseModal={close}
        heading="Select an Action"
        type={word === 'distributor' ? 'Purchase' : undefined}
        onUpdate={(isMerged) => {
          // A merge closes this drawer before `onMerge` takes over, while a plain deletion still
          // has to be confirmed.
          setStep(isMerged ? null : 'question');
          if (isMerged) onMerge();
        }}
      />
      <MoleculeConfirmationDrawer
        isModalVisible={step === 'question'}
        onCloseModal={close}
        confirmationDescription={`Are you sure you want to delete this ${word}?`}
        onDelete={() => {
          close();
          deleteParty();
        }}
      />
    </>
  );
  return { start: () => setStep('choice'), isDeleting, drawers };
}
