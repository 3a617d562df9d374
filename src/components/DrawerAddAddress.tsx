/*
 * Edits an address in a drawer and hands it to the owner together with the place its pin code
 * stands for. What is typed lives in the form; district and state come from the pin code lookup
 * and are laid over the form only when it is saved. A save pressed while the lookup is still
 * running is remembered, and an effect carries it out once the answer is there. The business in
 * the store decides whether one address line is asked for or two.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import { PINCODE_LENGTH } from '@/api/geography';
import { usePlace } from '@/core/hooks/usePlace';
import { ovStrings } from '@/core/strings';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';

import { AtomTextGroupInput } from './AtomTextGroupInput';
import { DrawerForm } from './inputs/DrawerForm';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';

/**
 * Holds both shapes of an address: `address_line` for a retailer, the two customer lines for
 * others. The form edits the shape that fits the business and passes the other on as it was given.
 */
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
  // Blank lines are dropped so that no stray comma remains: "12 Main Road" with a second line of
  // spaces gives "12 Main Road", not "12 Main Road,  ".
  const lines = [address.customer_address_line_1, address.customer_address_line_2].filter((line) => line?.trim());
  // `||` rather than `??`, as the join of no lines is an empty string, which must also come out as
  // undefined.
  return (isOfRetailer ? address.address_line : lines.join(', ')) || undefined;
};

type Props = DrawerProps & {
  data?: Address | null;
  /**
   * Hides pin code, district and state. The pin code then stays the given one, so the given
   * district and state ids are kept.
   */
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
  // The body copies the address into its state only when it is mounted. The key is made from the
  // content of `data`, so another address starts a fresh form, while a new object with the same
  // content leaves the typed text alone.
  return (
    <MoleculeBottomDrawer {...drawer} hasOwnScroll modalTitle={`${verb} ${ovStrings.parties.address}`}>
      <Body
        key={JSON.stringify(data)}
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

/**
 * Makes pin codes comparable whatever their type: the number 560001 and the text "560001" are
 * equal, and a missing one becomes an empty string.
 */
const pinOf = ({ pincode }: Address) => String(pincode ?? '');

function Body({ given, isShort, onSave }: { given: Address; isShort?: boolean; onSave: Props['onSave'] }) {
  const { parties } = ovStrings;
  const isOfRetailer = useAppSelector((state) => isRetailer(state.business.business));
  const [form, setForm] = useState(given);
  // Merges into the latest state, so two changes in one event do not undo each other.
  const change = (changes: Partial<Address>) => setForm((old) => ({ ...old, ...changes }));
  const pin = pinOf(form);
  const isGivenPin = pin === pinOf(given);
  const { found, failure, isAnswered, enter } = usePlace({ code: pinOf(given) });
  // The owner merges the answer over what it has, so what belongs to another pin code must be emptied, not left out.
  const place = found
    ? { pincode_id: found.pincode_id, district_name: found.district_name, state_name: found.state_name }
    : isGivenPin
      ? null
      : { pincode_id: null, district_name: '', state_name: '' };
  // `place` is null only while the pin code is the given one and nothing has been found for it;
  // then the names that came with the address are shown.
  const { district_name, state_name } = place ?? given;

  // Saved before the answer, the address would have neither district nor state.
  const isPlaceComing = pin.length === PINCODE_LENGTH && !isAnswered && !district_name;
  const [isSaveAwaited, setIsSaveAwaited] = useState(false);
  // The order of the spreads matters: the place overrides the form, and the ids come last. The
  // lookup result used here carries no district or state id, so after a change from 560001 to
  // 110001 the old ids are emptied; with the given pin code they stay.
  const submit = () => onSave({ ...form, ...place, ...(isGivenPin ? null : { district_id: null, state_id: null }) });
  // Lets the effect save the form as it is when the answer arrives, without the effect running
  // again on each key typed.
  const saveAwaited = useEffectEvent(submit);
  useEffect(() => {
    if (isSaveAwaited && !isPlaceComing) saveAwaited();
  }, [isSaveAwaited, isPlaceComing]);
  const save = () => {
    // The connection may be back by now.
    const isAskedAgain = failure !== undefined && !district_name;
    // The last lookup failed and there is no district to save, so the same pin code is asked for
    // once more before saving.
    if (isAskedAgain) enter(pin);
    // `isPlaceComing` was worked out before the repeated request, so it cannot be relied on to
    // cover it; both conditions have to lead to waiting.
    if (isAskedAgain || isPlaceComing) setIsSaveAwaited(true);
    else submit();
  };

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
    <DrawerForm action={ovStrings.btn_save} isLoading={isSaveAwaited && isPlaceComing} onPress={save}>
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
              // Has to drop the waiting save: a pin code cut from six digits to five no longer
              // counts as a place that is coming, so the effect would at once save the half-typed
              // code.
              setIsSaveAwaited(false);
              enter(pincode);
            }}
          />
          <AtomTextGroupInput
            componentTitle={`${parties.district}/${parties.city}`}
            inpPlaceholder={parties.ex_district}
            isDisabled
            inpValue={district_name}
          />
          <AtomTextGroupInput componentTitle={parties.state} inpPlaceholder={parties.ex_state} isDisabled inpValue={state_name} />
        </>
      )}
    </DrawerForm>
  );
}
