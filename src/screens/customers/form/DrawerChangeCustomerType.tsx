/*
 * Asks whether a customer is an individual or a business. A tap on a choice changes only a draft;
 * the update button gives the draft to the owner and then closes the drawer. Closing it in another
 * way reports nothing.
 */
import { View } from 'react-native';

import { DrawerForm } from '@/components/inputs/DrawerForm';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { useGivenForm } from '@/core/hooks/useGivenForm';
import { ovStrings } from '@/core/strings';

type Props = DrawerProps & { isBusiness: boolean; onChangeCustomerType: (isBusiness: boolean) => void };

/** A pharmacy sells to individuals and to businesses. */
export function DrawerChangeCustomerType({ isBusiness, onChangeCustomerType, ...drawer }: Props) {
  const { parties } = ovStrings;
  const { form, change } = useGivenForm({ isBusiness });
  const update = () => {
    onChangeCustomerType(form.isBusiness);
    drawer.onCloseModal?.();
  };
  // Both radios read the same boolean, so exactly one is checked: with isBusiness false, `false
  // === false` checks the individual and `false === true` leaves the business open. A tap on the
  // checked one writes the same value again and can't clear it.
  const choice = (value: boolean, label: string, description: string) => (
    <MoleculeCheckboxGroup
      isRadio
      isChecked={form.isBusiness === value}
      inpLabel={label}
      description={description}
      marginBottom={24}
      onPress={() => change({ isBusiness: value })}
    />
  );
  return (
    <MoleculeBottomDrawer {...drawer} hasOwnScroll>
      <DrawerForm action={ovStrings.btn_update} onPress={update}>
        <View role="radiogroup">
          {choice(false, parties.individual, parties.personal_use)}
          {choice(true, parties.business, parties.business_use)}
        </View>
      </DrawerForm>
    </MoleculeBottomDrawer>
  );
}
