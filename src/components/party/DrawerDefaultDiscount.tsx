/*
 * Edits the discount and the reference number of a customer within a copy of the whole record, and
 * gives that copy back on saving. `useGivenForm` keeps what is typed, and `form` is what the
 * fields show and `save` hands on. The two differ once the right to discounts is refused.
 */
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DrawerForm } from '@/components/inputs/DrawerForm';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { useGivenForm } from '@/core/hooks/useGivenForm';
import { showFailure } from '@/core/messages';
import { useFieldRight, useRefusal } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { readAmount, type Amount } from '@/core/values';

type Discount = { customer_discount?: Amount; customer_reference_no?: string | null };

type Props<Customer> = DrawerProps & {
  customer: Customer;
  /** Gets the given record back with the two changed fields in it. */
  onSaveCustomer: (customer: Customer) => void;
};

/** The discount that a customer or patient gets on every bill. What was typed last shows again until the record changes. */
export function DrawerDefaultDiscount<Customer extends Discount>(props: Props<Customer>) {
  const { customer, onSaveCustomer, ...drawer } = props;
  const { parties } = ovStrings;
  // The form holds the full record, not just the two fields, so that `onSaveCustomer` gets a
  // complete `Customer`.
  const { form: typed, change } = useGivenForm<Customer>(customer);
  const isLocked = useRefusal('discounts') !== undefined;
  // Under a refusal the discount of the record wins over the typed one. With 5 in the record and 8
  // typed before the refusal came, the field shows 5 and 5 is saved; the reference number stays as
  // typed.
  const form = isLocked ? { ...typed, customer_discount: customer.customer_discount } : typed;
  // The cast is needed because TypeScript cannot tell that these fields fit each possible
  // `Customer`.
  const set = (changes: Discount) => change(changes as Partial<Customer>);
  const discountRight = useFieldRight('discounts');
  // Exactly 100 passes, and 100.5 keeps the drawer open with a message.
  const save = () => {
    if (readAmount(form.customer_discount) > 100) return showFailure(ovStrings.discount_too_high);
    onSaveCustomer(form);
    drawer.onCloseModal?.();
  };
  return (
    <MoleculeBottomDrawer {...drawer} hasOwnScroll modalTitle={ovStrings.stock.discount}>
      <DrawerForm action={ovStrings.btn_save} onPress={save}>
        <AtomTextGroupInput
          componentTitle={parties.default_discount}
          inpPlaceholder={parties.discount}
          isOptional
          rightLabel="%"
          {...discountRight}
          inpValue={form.customer_discount}
          onChangeText={(customer_discount) => set({ customer_discount })}
        />
        <AtomTextGroupInput
          componentTitle={parties.reference_no}
          inpPlaceholder={parties.reference_no}
          inpKeyboardType="default"
          isOptional
          inpValue={form.customer_reference_no}
          onChangeText={(customer_reference_no) => set({ customer_reference_no })}
        />
      </DrawerForm>
    </MoleculeBottomDrawer>
  );
}
