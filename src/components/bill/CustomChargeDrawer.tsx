/*
 * Lets the user put a type and an amount of charge on a bill. The outer component owns the drawer
 * and decides what closes it; `Fields` holds the form, filled from `data`, and checks it. The type
 * is not typed but picked on a search screen, so the drawer closes on the way there. A form that
 * passes both checks goes to `onSave` as a whole, and then the drawer closes.
 */
import { useState } from 'react';
import ChevronDown from 'lucide-react-native/icons/chevron-down';

import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DrawerForm } from '@/components/inputs/DrawerForm';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { useGivenForm } from '@/core/hooks/useGivenForm';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { RUPEE_SYMBOL, type Amount } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { UniversalSearchScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import type { Identifier } from '@/store/types';

type CustomCharge = { custom_charge_id?: Identifier; custom_charge_name?: string; custom_charge?: Amount };

type Props = DrawerProps & {
  /** The header of the bill. */
  data?: CustomCharge;
  /** The bill's screen, to which the choice of the charge's type returns. */
  fromScreen: RouteName;
  onSave: (charge: CustomCharge) => void;
};

/** One more charge on a bill, such as for the delivery. */
export function CustomChargeDrawer({ data, fromScreen, onSave, ...drawer }: Props) {
  return (
    <MoleculeBottomDrawer {...drawer} hasOwnScroll modalTitle={ovStrings.bills.add_custom_charge}>
      <Fields
        data={data}
        onPickType={() => {
          // Nothing else here hides the drawer when the search opens. Only `fromScreen` goes
          // along, so an amount that was typed but not added is not handed to the search.
          drawer.onCloseModal?.();
          openRoute(UniversalSearchScreens.ScrSearchCustomCharge, { fromScreen });
        }}
        onSave={(charge) => {
          // Reached only after `add` has found both a type and an amount; a refused form leaves
          // the drawer open.
          onSave(charge);
          drawer.onCloseModal?.();
        }}
      />
    </MoleculeBottomDrawer>
  );
}

type FieldsProps = Pick<Props, 'data' | 'onSave'> & { onPickType: () => void };

function Fields({ data, onPickType, onSave }: FieldsProps) {
  const { bills } = ovStrings;
  const { form, field } = useGivenForm<CustomCharge>({
    custom_charge_id: data?.custom_charge_id,
    custom_charge_name: data?.custom_charge_name,
    // A zero held already is no charge; one typed here takes a charge away.
    custom_charge: data?.custom_charge || undefined,
  });
  // Turned on by `add` when a type is there but no amount, and shown as the tooltip of the
  // amount's field.
  const [isAmountMissing, setAmountMissing] = useState(false);

  const add = () => {
    // The type is checked first, and by its id: a name alone is not enough. With no id the user
    // gets a message and the amount is not looked at. With an id, a typed text "0" is truthy and
    // is saved, while an empty or undefined amount is reported at its field.
    if (!form.custom_charge_id) showFailure('Please Select Custom Charge Type');
    else if (form.custom_charge) onSave(form);
    else setAmountMissing(true);
  };

  return (
    <DrawerForm action={bills.btn_add} onPress={add}>
      <AtomTextGroupInput
        componentTitle={bills.type_of_charge}
        isRequired
        inpPlaceholder={bills.enter_charge_name}
        inpValue={form.custom_charge_name}
        isKeyboardOpenOnClick
        rightIcon={<ChevronDown size={24} color={themeColors.dark} />}
        onPress={onPickType}
      />
      <AtomTextGroupInput
        componentTitle={bills.enter_amount}
        isRequired
        showErrorTooltip={isAmountMissing}
        inpPlaceholder={bills.enter_amount}
        decimals={2}
        inputPrefix={RUPEE_SYMBOL}
        {...field('custom_charge')}
        onSubmit={add}
      />
    </DrawerForm>
  );
}
