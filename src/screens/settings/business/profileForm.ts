import type { Identifier } from '@/store/types';

/** The business as its profile describes it. Any member may be missing. */
export type BusinessRecord = {
  business_name?: string | null;
  business_image_url?: string | null;
  business_drug_license_form_20_no?: string | null;
  business_drug_license_form_21_no?: string | null;
  business_cin?: string | null;
  business_fssai?: string | null;
  business_hfr_id?: string | null;
  business_address_line_1?: string | null;
  business_address_line_2?: string | null;
  pincode?: Identifier | null;
  business_pincode_id?: number | null;
  district_name?: string | null;
  state_name?: string | null;
  business_gstin?: string | null;
  business_pan?: string | null;
  business_composition_dealer?: boolean | null;
  business_acc_no?: string | null;
  business_current_acc?: boolean | null;
  business_acc_holder?: string | null;
  business_branch_id?: number | null;
  bank_branch_ifsc_code?: string | null;
  bank_name?: string | null;
  bank_branch_name?: string | null;
  business_bank_detail_upi?: string | null;
  invoice_show_payment_qr?: boolean;
};

export const addressLines = (record: BusinessRecord) =>
  record.business_address_line_1
    ? [
        record.business_address_line_1,
        record.business_address_line_2,
        record.pincode ? `${record.district_name ?? ''}, ${record.state_name ?? ''} - ${record.pincode}` : null,
      ]
    : [];

const yesOrNo = (value: unknown) => (value === true ? 'Yes' : value === false ? 'No' : undefined);

export const gstLines = ({ business_gstin, business_pan, business_composition_dealer }: BusinessRecord) => [
  { label: 'GST Number', value: business_gstin },
  { label: 'PAN number', value: business_pan },
  { label: 'Composition Dealer', value: yesOrNo(business_composition_dealer) },
];

/** What the profile screen itself edits. The flags make the back end take over emptied licence numbers, too. */
export const profileChanges = (form: BusinessRecord) => ({
  business_drug_license_form_20_no: form.business_drug_license_form_20_no,
  business_drug_license_form_21_no: form.business_drug_license_form_21_no,
  business_name: form.business_name,
  business_cin: form.business_cin,
  business_fssai: form.business_fssai,
  business_image_url: form.business_image_url,
  business_hfr_id: form.business_hfr_id,
});
export const licenceFlags = { update_business_fssai: true, update_business_drug_license_no: true };
