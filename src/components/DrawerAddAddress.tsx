import { useEffect, useEffectEvent, useState } from 'react';

import { findPincode, PINCODE_LENGTH } from '@/api/geography';
import { useGivenForm } from '@/core/hooks/useGivenForm';
import { ovStrings } from '@/core/strings';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';

import { AtomTextGroupInput } from './AtomTextGroupInput';
import { DrawerForm } from './inputs/DrawerForm';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';

export type Address = {
  address_line?: string | null;
  customer_address_line_1?: string | null;
  customer_address_line_2?: string | null;
  pincode?: string | number | null;
  pincode_id?: number | null;
  district_name?: string | null;
  district_id?: number | null;
  state_name?: string | null;
  state_id?: number | null;
};

/** A distributor keeps addresses in two lines, and shows them as one text. */
export const addressText = (address: Address, isOfRetailer: boolean) => {
  const lines = [address.customer_address_line_1, address.customer_address_line_2].filter((line) => line?.trim());
  return (isOfRetailer ? address.address_line : lines.join(', ')) || undefined;
};

type Props = DrawerProps & {
  data?: Address | null;
  show_only_address_line?: boolean;
  onSave: (address: Address) => void;
};

const NO_ADDRESS: Address = {
  address_line: '',
  district_name: '',
  state_name: '',
  customer_address_line_1: '',
  customer_address_line_2: '',
};

export function DrawerAddAddress({ data, show_only_address_line, onSave, ...drawer }: Props) {
  const verb = data?.address_line ? ovStrings.edit : ovStrings.add;
  return (
    <MoleculeBottomDrawer {...drawer} hasOwnScroll modalTitle={`${verb} ${ovStrings.parties.address}`}>
      <Body
        given={data ?? NO_ADDRESS}
        isShort={show_only_address_line}
        onSave={(address) => {
          onSave(address);
          drawer.onCloseModal?.();
        }}
      />
    </MoleculeBottomDrawer>
  );
}

const pinOf = ({ pincode }: Address) => String(pincode ?? '');

function Body({ given, isShort, onSave }: { given: Address; isShort?: boolean; onSave: Props['onSave'] }) {
  const { parties } = ovStrings;
  const isOfRetailer = useAppSelector((state) => isRetailer(state.business.business));
  const { form, change, latestForm, key } = useGivenForm<Address>(given);
  /** The pin code whose district and state were found last, in this filling of the form. */
  const [found, setFound] = useState({ key, pincode: pinOf(given) });
  const placePin = found.key === key ? found.pincode : pinOf(given);
  /** The pin code whose look-up has ended last, well or not. */
  const [answeredPin, setAnsweredPin] = useState<string>();
  /** The filling of the form that is saved as soon as its place is known. */
  const [awaitedKey, setAwaitedKey] = useState<string>();
  const isSaveAwaited = awaitedKey === key;

  const lookUp = (pincode: string) => {
    void findPincode(pincode).then((place) => {
      if (pinOf(latestForm.current) !== pincode) return;
      setAnsweredPin(pincode);
      if (!place) return;
      const { district_name, state_name, pincode_id } = place;
      change({ district_name, state_name, pincode_id });
      setFound({ key, pincode });
    });
  };
  const lookUpGiven = useEffectEvent(() => lookUp(pinOf(given)));
  useEffect(() => lookUpGiven(), [key]);

  // The owner merges the answer over what it has, so what belongs to another pin code must be emptied, not left out.
  const save = () =>
    onSave({
      ...form,
      ...(pinOf(form) === placePin ? null : { pincode_id: null, district_name: '', state_name: '' }),
      ...(pinOf(form) === pinOf(given) ? null : { district_id: null, state_id: null }),
    });

  // Saved before the answer, the address would have neither district nor state.
  const pin = pinOf(form);
  const isPlaceKnown = pin === placePin && Boolean(form.district_name);
  const isPlaceComing = pin.length === PINCODE_LENGTH && pin !== answeredPin && !isPlaceKnown;
  const saveAwaited = useEffectEvent(save);
  useEffect(() => {
    if (isSaveAwaited && !isPlaceComing) saveAwaited();
  }, [isSaveAwaited, isPlaceComing]);

  const line = (name: 'address_line' | 'customer_address_line_1' | 'customer_address_line_2', label: string) => (
    <AtomTextGroupInput
      componentTitle={label}
      inpPlaceholder="Address"
      inpKeyboardType="default"
      isMultilineInput
      maxCharacterCount={65}
      inpValue={form[name]}
      onChangeText={(text) => change({ [name]: text })}
    />
  );

  return (
    <DrawerForm
      action={ovStrings.btn_save}
      isLoading={isSaveAwaited && isPlaceComing}
      onPress={() => (isPlaceComing ? setAwaitedKey(key) : save())}
    >
      {isOfRetailer ? line('address_line', parties.address_line) : null}
      {isOfRetailer ? null : line('customer_address_line_1', parties.address_line_1)}
      {isOfRetailer ? null : line('customer_address_line_2', parties.address_line_2)}
      {isShort ? null : (
        <>
          <AtomTextGroupInput
            componentTitle={parties.pincode}
            inpPlaceholder={parties.pincode}
            isRequired
            maxCharacterCount={PINCODE_LENGTH}
            minCharacterCount={PINCODE_LENGTH}
            autoComplete="postal-code"
            inpValue={form.pincode}
            onChangeText={(pincode) => {
              change({ pincode });
              setAwaitedKey(undefined);
              setAnsweredPin(undefined);
              lookUp(pincode);
            }}
          />
          <AtomTextGroupInput
            componentTitle={`${parties.district}/${parties.city}`}
            inpPlaceholder={parties.ex_district}
            isDisabled
            inpValue={form.district_name}
          />
          <AtomTextGroupInput
            componentTitle={parties.state}
            inpPlaceholder={parties.ex_state}
            isDisabled
            inpValue={form.state_name}
          />
        </>
      )}
    </DrawerForm>
  );
}
