/*
 * Defines which parts of a business profile can be changed, reads the profile and saves changes to
 * it. A request brings only some members: the handler checks them against the saved profile,
 * stores the picture, updates the row and, for a first GSTIN, registers the earlier bills.
 * profileOf and profileForm are exported, so that a profile can be sent out in the form in which
 * it is saved.
 */
import { savesFields, type Form } from '../asRead.ts';
import { forBusiness, type Area } from '../endpoint.ts';
import { anyText, boolean, digits, emptyOr, text, wholeNumber, type Reader } from '../fields.ts';
import { keepFile } from '../files.ts';
import { isGstinSound } from '../gstin.ts';
import type { Records, Value } from '../records.ts';
import { Refusal } from '../reply.ts';
import { billsBeforeGstin, registerEarlierBills } from '../trade/firstGstin.ts';

/**
 * " abc " becomes "ABC". Spaces alone become an empty text after the trim, and the || turns that
 * into null.
 */
const capitals: Reader<string | null> = (value) => emptyOr(text)(value)?.trim().toUpperCase() || null;
/**
 * Makes a reader with an upper limit: with 21, a text of 21 characters passes and one of 22 is
 * refused. What it throws is a description of the expected value, not an Error.
 */
const shortText =
  (longest: number): Reader<string> =>
  (value) => {
    const read = anyText(value);
    if (read.length > longest) throw `a text of at most ${longest} characters`;
    return read;
  };

/** What may be changed, and how it is read. Members that are left out stay as they are. */
const members: Record<string, Reader<Value>> = {
  // Trimmed, so that a name of spaces alone becomes empty and is refused on saving.
  business_name: (value) => anyText(value).trim(),
  business_image_url: anyText,
  business_drug_license_form_20_no: anyText,
  business_drug_license_form_21_no: anyText,
  business_cin: shortText(21),
  business_fssai: shortText(14),
  business_hfr_id: shortText(12),
  business_address_line_1: shortText(56),
  business_address_line_2: shortText(56),
  pincode: digits(6),
  business_pincode_id: wholeNumber,
  business_gst_registered: boolean,
  business_composition_dealer: boolean,
  business_gstin: capitals,
  business_pan: capitals,
  /** With the first GSTIN: it was the shop's all the time, and its earlier bills belong to it. */
  was_registered: boolean,
  business_acc_no: anyText,
  business_current_acc: boolean,
  business_acc_holder: anyText,
  bank_branch_ifsc_code: anyText,
  business_branch_id: emptyOr(wholeNumber),
  business_bank_detail_upi: anyText,
  invoice_show_payment_qr: boolean,
};

/** An id belongs to the code beside it: one of an earlier code would put another place or bank on the invoices. */
function refuseOtherPlace(
  records: Records,
  { pincode, business_pincode_id, business_branch_id, bank_branch_ifsc_code }: Record<string, Value>,
) {
  // undefined means the id was not sent, and then there is nothing to check.
  if (
    business_pincode_id !== undefined &&
    !records.row('SELECT 1 FROM pincodes WHERE pincode_id = ? AND pincode = ?', business_pincode_id, pincode)
  ) {
    throw new Refusal('business_pincode_id must be that of pincode');
  }
  // An empty branch passes, as it puts no bank on the invoices.
  if (
    business_branch_id &&
    !records.row(
      'SELECT 1 FROM bank_branches WHERE branch_id = ? AND bank_branch_ifsc_code = ?',
      business_branch_id,
      bank_branch_ifsc_code,
    )
  ) {
    throw new Refusal('business_branch_id must be that of bank_branch_ifsc_code');
  }
}

/**
 * Left joins keep a business that has no pincode or bank yet. pincode and the branch id come from
 * the joined tables, and branch_id is renamed to the member name used in the form.
 */
export const profileOf = (records: Records, business_id: number) =>
  records.row<Record<string, unknown>>(
    `SELECT businesses.*, pincode, district_id, district_name, state_name,
       branch_id AS business_branch_id, bank_name, bank_branch_name
     FROM businesses LEFT JOIN pincodes ON pincode_id = business_pincode_id LEFT JOIN districts USING (district_id)
       LEFT JOIN bank_branches USING (bank_branch_ifsc_code)
     WHERE business_id = ?`,
    business_id,
  )!;

/**
 * The groups under together hold members that depend on each other, such as the ids and codes that
 * refuseOtherPlace compares.
 */
export const profileForm: Form<typeof members> = {
  fields: members,
  find: ({ records, login }) => profileOf(records, login.business_id),
  isPartial: true,
  together: [
    ['pincode', 'business_pincode_id'],
    ['business_gst_registered', 'business_composition_dealer', 'business_gstin', 'business_pan'],
    ['business_acc_no', 'bank_branch_ifsc_code', 'business_branch_id'],
  ],
};

export const businessProfile: Area = {
  'node app/business/update_business_profile': savesFields(
    profileForm,
    ({ pincode, business_branch_id, was_registered, ...changes }, { records, login: { business_id } }) => {
      if (changes.business_name === '') throw new Refusal('Please enter business name');
      const { business_gst_registered, business_composition_dealer } = changes;
      // The GSTIN just sent counts before the saved one, so switching registration on without
      // sending a GSTIN is checked against what is already stored.
      const { business_gstin } = { ...profileOf(records, business_id), ...changes };
      if ((business_gst_registered || business_composition_dealer) && !isGstinSound(String(business_gstin))) {
        throw new Refusal('Please enter a valid GST Number');
      }
      // Sending the registration counts as a choice, even when it is false.
      if (business_gst_registered !== undefined) changes.is_registration_chosen = true;
      // pincode and business_branch_id were split off from changes because they only serve this
      // check: the row stores business_pincode_id and the bank code.
      refuseOtherPlace(records, { pincode, business_branch_id, ...changes });
      // An empty address skips keepFile and is saved as it is, which clears the picture.
      if (changes.business_image_url) {
        changes.business_image_url = keepFile(records, business_id, changes.business_image_url as string);
      }
      // Asked before the update, because the update may store the very GSTIN that this depends on.
      const isFirstGstin = billsBeforeGstin(records, business_id) !== undefined;
      // A request may leave nothing to store, for example one with only a pincode, and an update
      // without columns is skipped.
      if (Object.keys(changes).length > 0) records.update('businesses', changes, 'business_id', business_id);
      if (was_registered && isFirstGstin) registerEarlierBills(records, business_id);
      return {};
    },
  ),

  // What the shop has billed without a GSTIN, its owner is asked about before he saves the first one.
  'node app/api_vendors/validate_gstin': forBusiness({ gstin: text, for_business: boolean }, ({ gstin }, { records, login }) => {
    // Trimmed and put in capitals as on saving, so both requests judge the same text.
    if (!isGstinSound(gstin.trim().toUpperCase())) throw new Refusal('Please enter a valid GST Number');
    return { bills_before: billsBeforeGstin(records, login.business_id) };
  }),
};
