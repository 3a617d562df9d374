/*
 * Pure helpers that turn a business record into the lines the profile screen shows and the changes
 * it sends.
 */
import type { BusinessRecord } from '@/api/business';
import type { ProfileChanges } from '@/api/settings';

/**
 * Without a first line the whole address counts as missing, even if a pin code is stored. With
 * Pune, Maharashtra and 411001 the last entry reads 'Pune, Maharashtra - 411001'.
 */
export const addressLines = (record: BusinessRecord) =>
  record.business_address_line_1
    ? [
        record.business_address_line_1,
        record.business_address_line_2,
        record.pincode ? `${record.district_name ?? ''}, ${record.state_name ?? ''} - ${record.pincode}` : null,
      ]
    : [];

/**
 * Only a real boolean gets a word: null or undefined gives undefined, so that unknown is not shown
 * as 'No'.
 */
const yesOrNo = (value: unknown) => (value === true ? 'Yes' : value === false ? 'No' : undefined);

export const gstLines = ({ business_gstin, business_pan, business_composition_dealer }: BusinessRecord) => [
  { label: 'GST Number', value: business_gstin },
  { label: 'PAN number', value: business_pan },
  { label: 'Composition Dealer', value: yesOrNo(business_composition_dealer) },
];

/** What the profile screen itself edits. */
export const profileChanges = (form: BusinessRecord): ProfileChanges => ({
  business_drug_license_form_20_no: form.business_drug_license_form_20_no,
  business_drug_license_form_21_no: form.business_drug_license_form_21_no,
  business_name: form.business_name,
  business_cin: form.business_cin,
  business_fssai: form.business_fssai,
  business_image_url: form.business_image_url,
  business_hfr_id: form.business_hfr_id,
});
export const licenceFlags: ProfileChanges = { update_business_fssai: true, update_business_drug_license_no: true };
