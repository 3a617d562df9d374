/*
 * Opens the drawers that collect details of a party and prints what they hand back as JSON. One
 * state value names the open drawer, and `drawer` derives the visibility and close props from it.
 * Four of the drawers get their last saved value back as data, while the two GST ones only report
 * their choice.
 */
import { useState } from 'react';

import { AddEmailId } from '@/components/AddEmailId';
import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { DrawerAddAddress, type Address } from '@/components/DrawerAddAddress';
import { DrawerAddBankDetails, type BankDetails } from '@/components/DrawerAddBankDetails';
import { DrawerAddOpeningBalance } from '@/components/DrawerAddOpeningBalance';
import { DrawerSelectWithGST } from '@/components/DrawerSelectWithGST';

import { Group } from '../parts';

const NAMES = ['Opening balance', 'GST of a distributor', 'GST of a purchase', 'Address', 'Bank details', 'Email'] as const;

export function PartyDrawers() {
  const [open, setOpen] = useState<(typeof NAMES)[number] | null>(null);
  // Typed as unknown because the drawers save different shapes. Until the first save it is
  // undefined, for which JSON.stringify returns undefined, so no text is shown.
  const [saved, setSaved] = useState<unknown>();
  const [balance, setBalance] = useState({});
  const [address, setAddress] = useState<Address>();
  const [bank, setBank] = useState<BankDetails>();
  const [email, setEmail] = useState({});
  const drawer = (name: typeof open) => ({ isModalVisible: open === name, onCloseModal: () => setOpen(null) });
  // Takes a setter and returns a save handler for that drawer, with the value type inferred from
  // the setter. The comma in `<Value,>` is needed in a TSX file, where `<Value>` would be read as
  // a tag.
  const keep =
    <Value,>(set: (value: Value) => void) =>
    (value: Value) => {
      set(value);
      setSaved(value);
    };
  return (
    <Group title="Details of a party" isWide>
      {NAMES.map((name) => (
        <AtomButton key={name} state="outline" title={name} onPress={() => setOpen(name)} />
      ))}
      <AtomText text={JSON.stringify(saved)} />
      <DrawerAddOpeningBalance {...drawer('Opening balance')} data={balance} onSave={keep(setBalance)} />
      <DrawerSelectWithGST {...drawer('GST of a distributor')} onChangeGstType={setSaved} />
      <DrawerSelectWithGST {...drawer('GST of a purchase')} heading="Purchase Invoice" isGst onChangeGstType={setSaved} />
      <DrawerAddAddress {...drawer('Address')} data={address} onSave={keep(setAddress)} />
      <DrawerAddBankDetails {...drawer('Bank details')} bankDetails={bank} onSaveCustomer={keep(setBank)} />
      <AddEmailId {...drawer('Email')} data={email} onSaveCustomer={keep(setEmail)} />
    </Group>
  );
}
