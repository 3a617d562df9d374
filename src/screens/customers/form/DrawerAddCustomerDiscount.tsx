/*
 * Edits the discount a distributor grants a customer, in a draft that reaches the parent only on
 * saving. Two radio options decide which amounts are asked for: one discount for each order, or a
 * discount together with the order value above which it applies. Two small helpers build the
 * options and the inputs from the same draft.
 */
import { View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DrawerForm } from '@/components/inputs/DrawerForm';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { useGivenForm } from '@/core/hooks/useGivenForm';
import { ovStrings } from '@/core/strings';
import type { Customer } from '@/store/customer';

/**
 * The two flags are opposites and must change together. They are optional because a record may
 * carry neither.
 */
type CashDiscount = Pick<
  Customer,
  'cash_discount_below_order_threshold_value' | 'cash_discount_above_order_threshold_value' | 'order_threshold_value_for_discount'
> & { total_discount?: boolean; discount_on_value?: boolean };

type Props = DrawerProps & { customer: Customer & CashDiscount; onSaveCustomer: (discount: CashDiscount) => void };

/** A distributor's discount for a customer: on each order, or on those above a value. */
export function DrawerAddCustomerDiscount({ customer, onSaveCustomer, ...drawer }: Props) {
  const { parties } = ovStrings;
  // A record without a flag starts with the total discount: undefined gives true for
  // total_discount and false for discount_on_value. The Boolean is needed because the options
  // compare with ===, and undefined would leave both of them unchecked.
  const { form, change } = useGivenForm<CashDiscount>(
    {
      total_discount: !customer.discount_on_value,
      discount_on_value: Boolean(customer.discount_on_value),
      cash_discount_below_order_threshold_value: customer.cash_discount_below_order_threshold_value,
      cash_discount_above_order_threshold_value: customer.cash_discount_above_order_threshold_value,
      order_threshold_value_for_discount: customer.order_threshold_value_for_discount,
    },
    customer,
  );
  const save = () => {
    // The whole draft goes out, including amounts whose inputs the current option hides. The flags
    // tell which of them apply.
    onSaveCustomer(form);
    drawer.onCloseModal?.();
  };
  // Builds one radio option. It is checked when the draft's flag equals its own isOnValue, and
  // pressing it sets both flags in one change, so they cannot contradict each other.
  const choice = (isOnValue: boolean, label: string, description: string) => (
    <MoleculeCheckboxGroup
      isRadio
      isChecked={form.discount_on_value === isOnValue}
      inpLabel={label}
      description={description}
      marginBottom={24}
      onPress={() => change({ total_discount: !isOnValue, discount_on_value: isOnValue })}
    />
  );
  // Builds an input for one amount and stores the text as typed, without turning it into a number.
  // The cast is needed because the type also has boolean flags; name must be one of the amounts.
  const field = (name: keyof CashDiscount, title: string, placeholder: string) => (
    <AtomTextGroupInput
      componentTitle={title}
      inpPlaceholder={placeholder}
      inpValue={form[name] as string}
      onChangeText={(text) => change({ [name]: text })}
    />
  );
  // Switching the option replaces the inputs but not the draft, so an amount typed before is there
  // again after switching back.
  return (
    <MoleculeBottomDrawer {...drawer} hasOwnScroll modalTitle={parties.add_discount}>
      <DrawerForm action={ovStrings.btn_save} onPress={save}>
        <AtomText text={parties.type_of_discount} theme="headline_3" marginBottom={16} />
        <View role="radiogroup">
          {choice(false, parties.total_discount, parties.discount_will_apply_on)}
          {choice(true, parties.discount_on_value, parties.discount_will_apply_above)}
        </View>
        {form.discount_on_value ? (
          <>
            {field('cash_discount_above_order_threshold_value', parties.cash_discount_above_order, 'Enter Discount')}
            {field('order_threshold_value_for_discount', parties.order_value, 'Enter amount')}
          </>
        ) : (
          field('cash_discount_below_order_threshold_value', parties.cash_discount, 'Enter Discount')
        )}
      </DrawerForm>
    </MoleculeBottomDrawer>
  );
}
