import type { District } from '@/api/geography';
import { addressText, type Address } from '@/components/DrawerAddAddress';
import { withoutEntry, type RegisterEntry } from '@/components/party/registerEntry';
import { GSTIN_LENGTH } from '@/components/party/useGstinLookUp';
import { firstFailure } from '@/core/hooks/useForm';
import { checkValidField, readAmount, toNumber } from '@/core/values';
import { Distributor } from '@/store/distributor';

export const ADD_DISTRIBUTOR_MODES = { add: 1, edit: 2 } as const;

/** `isRegistered`: whether the firm has a GSTIN at all; the field for it may still be empty. */
export type DistributorForm = Distributor & {
  isRegistered: boolean;
  entry?: RegisterEntry;
};

export const newForm = (): DistributorForm => ({ ...Distributor(), isRegistered: true });
export const formOf = (distributor: Distributor): DistributorForm => ({
  ...distributor,
  isRegistered: Boolean(distributor.distributor_gstin),
});

/** The three belong together: half a change would bill GST for another state. */
export const inDistrict = ({ district_id, district_name, state_name }: Partial<District> = {}) => ({
  district_id,
  district_name,
  state_name,
});

/** What belongs to a firm and its GSTIN. */
const REGISTERED = [
  ['distributor_name'],
  ['is_composition_dealer'],
  ['purchase_igst_applicable'],
  ['district_id', 'district_name', 'state_name'],
  ['distributor_address', 'distributor_address_line_1', 'distributor_address_line_2', 'pincode', 'pincode_id'],
];

/** The mark and the entry belong to the number that was looked up. A longer text is no GSTIN, and changes nothing. */
export const enterGstin = (form: DistributorForm, distributor_gstin: string): Partial<DistributorForm> =>
  distributor_gstin.length > GSTIN_LENGTH || distributor_gstin === form.distributor_gstin
    ? {}
    : { ...withoutEntry(form, REGISTERED), distributor_gstin, is_verified: false };

const without = (record: Distributor) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined && value !== null));

/** The firm as it is registered. What no register knows stays as it was typed. */
export const withRegistered = (form: DistributorForm, entry: Distributor): DistributorForm => {
  const found: Distributor = without(entry);
  return {
    ...Distributor(),
    distributor_name: form.distributor_name,
    ...inDistrict((found.district_id ? found : form) as Partial<District>),
    distributor_gstin: form.distributor_gstin,
    ...found,
    isRegistered: true,
    distributor_id: form.distributor_id,
    distributor_mobile_number: form.distributor_mobile_number,
    distributor_drug_license_no: form.distributor_drug_license_no,
    distributor_email_address: form.distributor_email_address,
    distributor_opening_balance: form.distributor_opening_balance,
    distributor_opening_balance_date: form.distributor_opening_balance_date,
    entry: { found, before: form.entry?.before ?? form },
  };
};

/** Without a GSTIN the firm is taken for one of the neighbourhood; with one its district is still to be told. */
export const chooseGstType = (
  form: DistributorForm,
  isRegistered: boolean,
  business: Partial<District>,
): Partial<DistributorForm> => ({
  ...withoutEntry(form, REGISTERED),
  isRegistered,
  distributor_gstin: '',
  is_verified: false,
  ...(isRegistered ? inDistrict() : business.district_id ? inDistrict(business) : {}),
});

export const toAddress = (form: DistributorForm): Address => ({
  address_line: form.distributor_address,
  customer_address_line_1: form.distributor_address_line_1,
  customer_address_line_2: form.distributor_address_line_2,
  pincode: form.pincode,
  pincode_id: form.pincode_id as number | undefined,
  district_name: form.district_name,
  state_name: form.state_name,
});

/** The PIN code leaves the chosen district as it is: it names one, but not its id. */
export const fromAddress = (address: Address, isOfRetailer: boolean): Partial<DistributorForm> => ({
  distributor_address: addressText(address, isOfRetailer),
  distributor_address_line_1: address.customer_address_line_1 || undefined,
  distributor_address_line_2: address.customer_address_line_2 || undefined,
  pincode: address.pincode ? String(address.pincode) : undefined,
  pincode_id: address.pincode_id ?? undefined,
});

export const fromBalance = (openingBalance: unknown, openingBalanceDate?: string): Partial<DistributorForm> => ({
  distributor_opening_balance: toNumber(openingBalance as string) ?? undefined,
  distributor_opening_balance_date: openingBalanceDate,
});

/** Whether a balance was typed that the record found in its place does not have. */
export const losesBalance = (form: DistributorForm, found: Distributor = Distributor()) =>
  readAmount(form.distributor_opening_balance) !== 0 &&
  readAmount(form.distributor_opening_balance) !== readAmount(found.distributor_opening_balance);

type Lockable = 'district_id' | 'distributor_name' | 'distributor_address';

/** What stands in the register is not for the user to change, nor is anything before the GSTIN is known. */
export const isLocked = (form: DistributorForm, field?: Lockable) =>
  form.isRegistered && (!form.distributor_gstin || Boolean(field && form.is_verified && form[field]));

export const findProblem = (form: DistributorForm) =>
  firstFailure(form, [
    [({ isRegistered, distributor_gstin }) => !isRegistered || Boolean(distributor_gstin), 'Please fill Distributor GSTIN'],
    [({ distributor_name }) => checkValidField(distributor_name), 'Please fill Distributor Name'],
    [({ district_id }) => Boolean(district_id), 'Please select a District'],
    [
      ({ isRegistered, distributor_mobile_number }) => isRegistered || checkValidField(distributor_mobile_number),
      'Please fill Mobile Number',
    ],
  ]);

export function toRequest(form: DistributorForm): Distributor {
  const { isRegistered: _isRegistered, entry: _entry, ...distributor } = form;
  return { ...distributor, purchase_with_gst: distributor.purchase_with_gst === true };
}
