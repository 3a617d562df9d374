import { useState } from 'react';
import { View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DrawerForm } from '@/components/inputs/DrawerForm';
import { fieldRows } from '@/components/inputs/fieldRows';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { readAmount } from '@/core/values/money';

/**
 * The details of a new doctor, each in a drawer that its owner keeps: what was typed stays from one opening to the
 * next, saved or not.
 */
type Props<Value> = DrawerProps & { data: Value; onSave: (value: Value) => void };

const titleOf = (value: string, name: string) => `${value ? ovStrings.edit : ovStrings.add} ${name}`;

export function DrawerAddDoctorAddress({ data, onSave, ...drawer }: Props<string>) {
  const { parties } = ovStrings;
  const [address, setAddress] = useState('');
  return (
    <MoleculeBottomDrawer {...drawer} hasOwnScroll modalTitle={titleOf(data, parties.address)}>
      <DrawerForm
        action={ovStrings.btn_save}
        onPress={() => {
          onSave(address);
          drawer.onCloseModal?.();
        }}
      >
        <AtomTextGroupInput
          componentTitle={parties.address_line}
          inpPlaceholder={parties.address}
          inpKeyboardType="default"
          isMultilineInput
          maxCharacterCount={65}
          inpValue={address}
          onChangeText={setAddress}
        />
      </DrawerForm>
    </MoleculeBottomDrawer>
  );
}

const MOBILE_DIGITS = 10;

export function DrawerAddDoctorMobileNumber({ data, onSave, ...drawer }: Props<string>) {
  const { parties } = ovStrings;
  // The search can have brought one.
  const [number, setNumber] = useState(data);
  const save = () => {
    if (number.length !== MOBILE_DIGITS) return showFailure('Mobile number cannot be less than 10 digits');
    onSave(number);
    drawer.onCloseModal?.();
  };
  return (
    <MoleculeBottomDrawer {...drawer} hasOwnScroll modalTitle={titleOf(data, parties.mobile_number)}>
      <DrawerForm action={ovStrings.btn_save} onPress={save}>
        <AtomTextGroupInput
          componentTitle={parties.mobile_number}
          inpPlaceholder={parties.mobile_number}
          maxCharacterCount={MOBILE_DIGITS}
          inpValue={number}
          onChangeText={setNumber}
        />
      </DrawerForm>
    </MoleculeBottomDrawer>
  );
}

/** In percent. */
export type Commission = { is_commission_on_profit: boolean; commission: string };

export function DrawerAddSalesCommission({ data, onSave, ...drawer }: Props<Commission>) {
  const [form, setForm] = useState<Commission>({ is_commission_on_profit: false, commission: '' });
  const save = () => {
    if (readAmount(form.commission) > 100) return showFailure('Commission % cannot be greater than 100');
    // "12." is a number on its way.
    onSave({ ...form, commission: form.commission && String(readAmount(form.commission)) });
    drawer.onCloseModal?.();
  };
  const choice = (label: string, is_commission_on_profit: boolean) => (
    <View style={fieldRows.half}>
      <MoleculeCheckboxGroup
        isRadio
        inpLabel={label}
        isChecked={form.is_commission_on_profit === is_commission_on_profit}
        onPress={() => setForm({ ...form, is_commission_on_profit })}
      />
    </View>
  );
  return (
    <MoleculeBottomDrawer {...drawer} hasOwnScroll modalTitle={titleOf(data.commission, 'Sales Commission')}>
      <DrawerForm action={ovStrings.btn_save} onPress={save}>
        <AtomText text="SHARE COMMISSION ON" role="heading" theme="headline_5" marginBottom={8} />
        <View style={fieldRows.row}>
          {choice('SALES AMT', false)}
          {choice('PROFIT AMT', true)}
        </View>
        <AtomTextGroupInput
          componentTitle="COMMISSION %"
          inpPlaceholder="Enter Commission %"
          marginTop={16}
          inpValue={form.commission}
          onChangeText={(commission) => setForm({ ...form, commission })}
        />
      </DrawerForm>
    </MoleculeBottomDrawer>
  );
}
