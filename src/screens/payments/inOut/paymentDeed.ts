import {
  addPayment,
  changePayment,
  getPaymentDetails,
  type NewPayment,
  type PartyDetail,
  type SavedPaymentReply,
} from '@/api/payments';
import { deedParty } from '@/core/deeds/openDeeds';
import type { Deed } from '@/core/deeds/saveDeed';
import { INR } from '@/core/values';

import type { EntityInfo } from './party';

/** `too_much` comes from `useSettlement`: how the typed amount begins, where the form has cut it. */
export const paymentDeed = (
  { entity_type, entity_id }: EntityInfo,
  { party_name }: PartyDetail,
  too_much?: string,
): Deed<NewPayment, SavedPaymentReply> => ({
  kind: 'payment',
  isWhole: true,
  lineOf: ({ payment }) => INR(payment.payment_amount) ?? '',
  party: deedParty(entity_type, entity_id, `${entity_type === 'customer' ? 'from' : 'to'} ${party_name}`),
  isSame: ({ payment: { payment_amount = 0 } }, { payment }, isSameParty) => {
    // Once a payment is saved less is due, and the next form cuts the same amount to that.
    const isCut = too_much !== undefined && String(payment_amount).startsWith(too_much);
    // Paise come with a ticked invoice, and cannot be typed.
    return isSameParty && (isCut || Math.floor(payment_amount) === payment.payment_amount);
  },
  add: addPayment,
  read: getPaymentDetails,
  change: changePayment,
});
