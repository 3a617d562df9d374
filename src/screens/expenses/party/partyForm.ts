import type { District } from '@/api/geography';
import { addressText, type Address } from '@/components/DrawerAddAddress';
import { withoutEntry, type RegisterEntry } from '@/components/party/registerEntry';
import { GSTIN_LENGTH } from '@/components/party/useGstinLookUp';
import { firstFailure } from '@/core/hooks/useForm';
import { checkValidField } from '@/core/values';
import type { Distributor } from '@/store/distributor';
import type { ExpensePartyModel } from '@/store/expenses';

export const ADD_EXPENSE_PARTY_MODES = { add: 1, edit: 2 } as const;

/** `isRegistered`: whether the party has a GSTIN at all; the field for it may still be empty. */
export type PartyForm = ExpensePartyModel & { isRegistered: boolean; isComposition: boolean; entry?: RegisterEntry };

/** A party without a place is taken for one of the neighbourhood, and a new one whose bill has GST for a registered one. */
export const toForm = (party: ExpensePartyModel | undefined, business: Partial<District>, hasGstBill = false): PartyForm => ({
  ...party,
  ...(party && !party.district_id && { district_id: business.district_id, district_name: business.district_name }),
  isRegistered: hasGstBill || Boolean(party?.party_gstin),
  isComposition: false,
});

/** What belongs to a firm and its GSTIN. */
const REGISTERED = [
  ['party_name'],
  ['party_contact'],
  ['isComposition', 'is_composition_dealer'],
  ['party_address', 'pincode', 'pincode_id'],
  ['district_id', 'district_name', 'state_name'],
];

/** The mark and the entry belong to the number that was looked up. A longer text is no GSTIN, and changes nothing. */
export const enterGstin = (form: PartyForm, party_gstin: string): Partial<PartyForm> =>
  party_gstin.length > GSTIN_LENGTH || party_gstin === form.party_gstin
    ? {}
    : { ...withoutEntry(form, REGISTERED), party_gstin, is_verified: false };

/** The firm as it is registered. What no register knows stays as it was typed. */
export function withRegistered(form: PartyForm, found: Distributor): PartyForm {
  const isRegistered = Boolean(found.distributor_gstin);
  const registered: PartyForm = {
    ...form,
    isRegistered,
    isComposition: Boolean(found.is_composition_dealer),
    party_gstin: found.distributor_gstin ?? undefined,
    is_verified: Boolean(found.is_verified),
    is_composition_dealer: Boolean(found.is_composition_dealer),
    party_name: found.distributor_name || form.party_name,
    party_contact: found.distributor_mobile_number || form.party_contact,
    ...(found.distributor_address && {
      party_address: found.distributor_address,
      pincode: found.pincode ? String(found.pincode) : undefined,
      pincode_id: found.pincode_id ?? undefined,
    }),
    ...(found.district_name && {
      district_id: found.district_id ?? form.district_id,
      district_name: found.district_name,
      state_name: found.state_name ?? undefined,
    }),
  };
  return { ...registered, entry: { found: registered, before: form.entry?.before ?? form } };
}

export const toAddress = (form: PartyForm): Address => ({
  address_line: form.party_address,
  customer_address_line_1: form.party_address,
  pincode: form.pincode,
  pincode_id: form.pincode_id as number | undefined,
  district_name: form.district_name,
  state_name: form.state_name,
});

/** The PIN code names a district only where none is chosen: its id does not come with it. */
export const fromAddress = (form: PartyForm, address: Address, isOfRetailer: boolean): Partial<PartyForm> => ({
  party_address: addressText(address, isOfRetailer),
  pincode: address.pincode ? String(address.pincode) : undefined,
  pincode_id: address.pincode_id ?? undefined,
  ...(!form.district_id && {
    district_name: address.district_name || undefined,
    state_name: address.state_name || undefined,
  }),
});

export const findProblem = (form: PartyForm) =>
  firstFailure(form, [
    [({ isRegistered, party_gstin }) => !isRegistered || Boolean(party_gstin), 'Please fill Party GSTIN'],
    [
      ({ isRegistered, party_gstin }) => !isRegistered || party_gstin?.length === GSTIN_LENGTH,
      'GSTIN Number Should be 15 Characters',
    ],
    [
      ({ district_id, pincode_id }) => [district_id, pincode_id].some((id) => checkValidField(id)),
      'Please fill District of Party',
    ],
    [({ party_name }) => checkValidField(party_name), 'Please fill Party Name'],
  ]);

const WITHOUT_GSTIN = { party_gstin: undefined, is_verified: false, is_composition_dealer: false };

export function toRequest(form: PartyForm): ExpensePartyModel {
  const { isRegistered, isComposition: _isComposition, entry: _entry, ...party } = form;
  return isRegistered ? party : { ...party, ...WITHOUT_GSTIN };
}
