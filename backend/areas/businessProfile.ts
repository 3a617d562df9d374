import { forBusiness, type Area } from '../endpoint.ts';
import { anyText, boolean, digits, emptyOr, optional, readGiven, text, wholeNumber, type Reader } from '../fields.ts';
import { keepFile } from '../files.ts';
import { isGstinSound } from '../gstin.ts';
import type { Records, Value } from '../records.ts';
import { Refusal } from '../reply.ts';

const capitals: Reader<string | null> = (value) => emptyOr(text)(value)?.trim().toUpperCase() || null;
const shortText = (longest: number): Reader<string> => (value) => {
  const read = anyText(value);
  if (read.length > longest) throw `a text of at most ${longest} characters`;
  return read;
};

/** What may be changed, and how it is read. Members that are left out stay as they are. */
const members: Record<string, Reader<Value>> = {
  business_name: anyText,
  business_image_url: anyText,
  business_drug_license_form_20_no: anyText,
  business_drug_license_form_21_no: anyText,
  business_cin: shortText(21),
  business_fssai: shortText(14),
  business_hfr_id: shortText(12),
  business_address_line_1: shortText(56),
  business_address_line_2: shortText(56),
  business_pincode_id: wholeNumber,
  business_gst_registered: boolean,
  business_composition_dealer: boolean,
  business_gstin: capitals,
  business_pan: capitals,
  business_acc_no: anyText,
  business_current_acc: boolean,
  business_acc_holder: anyText,
  bank_branch_ifsc_code: anyText,
  business_bank_detail_upi: anyText,
  invoice_show_payment_qr: boolean,
};

type Codes = { pincode?: string; business_branch_id?: number | null };

/** An id belongs to the code beside it: one of an earlier code would put another place or bank on the invoices. */
function refuseOtherPlace(records: Records, { pincode, business_branch_id }: Codes, changes: Record<string, Value>) {
  const { business_pincode_id, bank_branch_ifsc_code } = changes;
  if (
    business_pincode_id !== undefined &&
    !records.row('SELECT 1 FROM pincodes WHERE pincode_id = ? AND pincode = ?', business_pincode_id, pincode)
  ) {
    throw new Refusal('business_pincode_id must be that of pincode');
  }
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

export const businessProfile: Area = {
  'node app/business/update_business_profile': forBusiness(
    {
      business_name: optional(text),
      business_image_url: emptyOr(text),
      business_gstin: emptyOr(text),
      pincode: optional(digits(6)),
      business_branch_id: emptyOr(wholeNumber),
    },
    (request, { records, login: { business_id }, body }) => {
      const changes = readGiven(members, body);
      if (request.business_name?.trim() === '') throw new Refusal('Please enter business name');
      if (changes.business_gst_registered && !isGstinSound(request.business_gstin?.trim().toUpperCase() ?? '')) {
        throw new Refusal('Please enter a valid GST Number');
      }
      refuseOtherPlace(records, request, changes);
      if (request.business_image_url) {
        changes.business_image_url = keepFile(records, business_id, request.business_image_url);
      }
      // The one that stands on bills.
      if (changes.business_drug_license_form_20_no !== undefined) {
        changes.business_drug_license_no = changes.business_drug_license_form_20_no;
      }
      if (Object.keys(changes).length > 0) records.update('businesses', changes, 'business_id', business_id);
      return {};
    },
  ),

  'node app/api_vendors/validate_gstin': forBusiness({ gstin: text, for_business: boolean }, ({ gstin }) => {
    if (!isGstinSound(gstin.trim().toUpperCase())) throw new Refusal('Please enter a valid GST Number');
    return {};
  }),
};
