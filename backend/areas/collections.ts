/*
 * Answers the repeated question of how a collection stands, and ends one. Each question goes
 * through askCollection, whose result toPosModal shapes for the reply. While the status is
 * 'unattempted', the reply also carries a QR picture with the payment address.
 */
import { forBusiness, type Area } from '../endpoint.ts';
import { boolean, record, wholeNumber } from '../fields.ts';
import { qrPicture } from '../qrPicture.ts';
import { askCollection, endCollection, toPosModal } from '../trade/collections.ts';
import { shopTime } from '../trade/payments.ts';

/**
 * Told to the client with each answer; nothing here holds it to this gap.
 */
const SECONDS_BETWEEN_QUESTIONS = 2;

export const collections: Area = {
  'node app/payments/pos/get_pos_payment_status': forBusiness(
    { credit_transaction_id: wholeNumber, pos_modal: record, is_accepted: boolean },
    ({ credit_transaction_id, is_accepted }, { records, login }) => {
      const collection = askCollection(records, login, credit_transaction_id, is_accepted);
      const pos_modal = toPosModal(records, login.business_id, collection);
      const address = `upi://pay?pa=collect.${credit_transaction_id}@practice&am=${pos_modal.transaction_amount}`;
      // Spreading false adds nothing, so with another status the qr_code field is absent, not
      // null.
      return {
        pos_modal,
        transaction_detail: { created_on: shopTime(collection.created_at), credit_transaction_id },
        next_status_check_gap_in_secs: SECONDS_BETWEEN_QUESTIONS,
        ...(pos_modal.transaction_status === 'unattempted' && { qr_code: qrPicture(address) }),
      };
    },
  ),

  'node app/payments/pos/terminate_pos_payment': forBusiness(
    { credit_transaction_id: wholeNumber },
    ({ credit_transaction_id }, { records, login }) => {
      endCollection(records, login, credit_transaction_id);
      return {};
    },
  ),
};
