/*
 * Lets the user pick the account of a payment and decides which step follows: credit and debit
 * notes lead to the settling screen, other accounts straight to the amount. The route's parameters
 * pass through `useKept`, so party and flags outlast a return that lacks them. Both ways back run
 * `leave`, which ends in the party's profile.
 */
import { useState } from 'react';

import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useBackKey } from '@/core/hooks/useBackKey';
import { useParams } from '@/core/hooks/useParams';
import { ovStrings } from '@/core/strings';
import { openRoute, quickActionBackNavigationSuper } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import type { ParamsByRoute } from '@/navigation/stackRoutes';

import { AccountList } from '../accounts/AccountList';
import { openProfile } from './party';

type Params = ParamsByRoute['ScrSelectPayMode'];

/**
 * The match is on the exact display name, capitals included; any other name is treated as a money
 * account.
 */
const isNote = (name?: string) => name === 'Credit Note' || name === 'Debit Note';

/** A return from another screen brings other parameters, and must not make the screen forget the party. */
function useKept(given: Params): Params {
  const [kept, setKept] = useState(given);
  const [taken, setTaken] = useState(given);
  // Setting state while rendering makes React render again at once with the new values. `taken`
  // remembers the object already handled, and without it this would loop.
  if (given !== taken) {
    setTaken(given);
    // Each field is judged alone. An empty `entity_info` keeps the earlier party, while an
    // `isCustomer` of false replaces an earlier true, because only the type is tested and not the
    // truth of the value.
    setKept({
      entity_info: given.entity_info && Object.keys(given.entity_info).length > 0 ? given.entity_info : kept.entity_info,
      isCustomer: typeof given.isCustomer === 'boolean' ? given.isCustomer : kept.isCustomer,
      initialPayment: typeof given.initialPayment === 'boolean' ? given.initialPayment : kept.initialPayment,
    });
  }
  return kept;
}

/** The first step of a payment in or out: where the money goes or comes from. */
export function ScrSelectPayMode() {
  const { entity_info, isCustomer = false, initialPayment = false } = useKept(useParams<'ScrSelectPayMode'>());
  const leave = () => {
    openProfile(isCustomer);
    // True reports the back press as handled, since `openProfile` has already moved on.
    return true;
  };
  useBackKey(quickActionBackNavigationSuper(leave));
  return (
    <MoleculeScreen
      title={`Step 1 of 3: ${ovStrings.more.cashAndBank.select_payment_mode}`}
      helpSection={false}
      onBackPress={leave}
    >
      <AccountList
        query={{ is_initial_payment: initialPayment, is_customer: isCustomer }}
        accountFormReturnsTo={MoreScreens.ScrSelectPayMode}
        onSelect={(account) =>
          openRoute(
            isNote(account.payment_account_display_name) ? MoreScreens.ScrCreditDebitNoteSettle : MoreScreens.ScrAddPaymentInOut,
            { selected_account_information: account, entity_info: entity_info! },
          )
        }
      />
    </MoleculeScreen>
  );
}
