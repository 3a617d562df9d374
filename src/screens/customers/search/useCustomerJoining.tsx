/*
 * Joins one customer to another, by merging or as a patient, in two steps. `ask` stores the tapped
 * customer, which makes `question` appear; a yes runs the request in `change`. After a success
 * come a message with a pause, the owner's callback and, for a merge, another screen. With the use
 * 'pick' neither question is drawn, so no request can start.
 */
import { useState } from 'react';

import { convertCustomersToPatients, mergeCustomers, type FoundCustomer } from '@/api/customers';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { DrawerMergeCustomer } from '@/components/party/DrawerMergeCustomer';
import { followMerge } from '@/core/deeds/openDeeds';
import { useBusy } from '@/core/hooks/useBusy';
import { useStay } from '@/core/hooks/useStay';
import { showFailure } from '@/core/messages';
import { openRoute } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';
import type { Customer } from '@/store/customer';

/** What a customer is looked for: a bill, or another customer who is merged into him or becomes his patient. */
export type CustomerUse = 'pick' | 'merge' | 'convert';

const MERGED_PAUSE = 200;
const CONVERTED_PAUSE = 400;

/** Joins `joined` to the customer who is tapped, after a question. `question` belongs below the search. */
export function useCustomerJoining(
  use: CustomerUse,
  joined: Customer,
  onDone?: (isMerged: boolean, isConverted: boolean) => void,
) {
  const [tapped, setTapped] = useState<FoundCustomer>();
  const { customer_id: ownId } = joined;
  const stay = useStay();
  const [isBusy, change] = useBusy(async (target: FoundCustomer) => {
    const { customer_id } = target;
    // Nothing is sent unless both ids are there and differ. Number() makes 12 and "12" equal, so a
    // customer can't be joined to himself; a missing or non-numeric id becomes 0 or NaN and stops
    // here too, without a message.
    if (!ownId || !Number(customer_id) || Number(customer_id) === Number(ownId)) return;
    // The direction matters: the tapped customer is `customer_id`, and the joined one goes into
    // the other field. With 5 joined and 9 tapped, a merge sends customer_id 9 and
    // merge_customer_id 5.
    const { statusCode, message } =
      use === 'merge'
        ? await mergeCustomers({ customer_id, merge_customer_id: ownId })
        : await convertCustomersToPatients({ customer_id, converting_customers: [{ customer_id: ownId }] });
    if (statusCode !== 200) return showFailure(message);
    // Started for both uses and before the pause, so it does not depend on the user staying.
    // Nothing waits for it.
    void followMerge('customer', ownId, customer_id);
    const isHere = await (use === 'merge'
      ? stay(MERGED_PAUSE, 'Customer Successfully Merged')
      : stay(CONVERTED_PAUSE, 'Customer Added as Patient Successfully'));
    // The join is done by now; only the callback and the change of screen are left out when the
    // user is no longer here.
    if (!isHere) return;
    onDone?.(use === 'merge', use === 'convert');
    if (use === 'merge') openRoute(SalesScreens.ScrViewSales);
  });
  // Closing a question counts as a no. The state is cleared first to close it, while `tapped`
  // still holds the customer of this render for the request.
  const answer = (isWanted: boolean) => {
    setTapped(undefined);
    if (isWanted && tapped) change(tapped);
  };

  // `tapped` and `use` together let at most one of the two drawers appear. In the confirmation
  // drawer onDelete is the yes: here it is labelled "Proceed" and starts the conversion.
  const question = (
    <>
      {tapped && use === 'merge' ? (
        <DrawerMergeCustomer
          isModalVisible
          heading="Are You Sure?"
          customer={joined}
          selectedCustomer={tapped}
          onUpdate={answer}
          onCloseModal={() => answer(false)}
        />
      ) : null}
      {tapped && use === 'convert' ? (
        <MoleculeConfirmationDrawer
          isModalVisible
          confirmationDescription={`"${joined.customer_name ?? ''}" will be Added as Patient After this Operation`}
          confirmationText="Proceed"
          cancelText="Decline"
          onDelete={() => answer(true)}
          onCloseModal={() => answer(false)}
        />
      ) : null}
    </>
  );
  // `ask` is the plain setter: a tap on a found customer only opens the question.
  return { isBusy, ask: setTapped, question };
}
