/*
 * Edits a customer's GST registration on a draft inside a bottom drawer. Three fields of the
 * customer are renamed to the names that the GST choices work with, changed there, and given their
 * own names again on saving. Until then onSaveCustomer hears of nothing. Saving passes the values
 * to the owner and then closes the drawer; no request is made here.
 */
import { GstChoices } from '@/components/gst/GstChoices';
import { isGstinGood, startGstForm } from '@/components/gst/gstRegistration';
import { DrawerForm } from '@/components/inputs/DrawerForm';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { useGivenForm } from '@/core/hooks/useGivenForm';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import type { Customer } from '@/store/customer';

type GstMembers = Pick<Customer, 'customer_gstin' | 'customer_pan' | 'is_composition_dealer'>;
type Props = DrawerProps & { customer: GstMembers; onSaveCustomer: (details: GstMembers) => void };

/** Whether and how a customer is registered for GST. */
export function DrawerAddGSTINDetails({ customer, onSaveCustomer, ...drawer }: Props) {
  const { parties } = ovStrings;
  const { customer_gstin, customer_pan, is_composition_dealer } = customer;
  const { form, change } = useGivenForm(
    startGstForm({ gstin: customer_gstin, pan: customer_pan, isComposition: is_composition_dealer }),
    customer,
  );

  const save = () => {
    // A GSTIN that fails the check ends the save: the message appears, the owner gets nothing, and
    // the drawer stays open for a correction.
    if (!isGstinGood(form)) return showFailure('GSTIN Number Should be 15 Characters');
    // `?? undefined` turns a null of the form into undefined, while an empty text or false goes
    // through as it is.
    onSaveCustomer({
      customer_gstin: form.gstin ?? undefined,
      customer_pan: form.pan ?? undefined,
      is_composition_dealer: form.isComposition ?? undefined,
    });
    drawer.onCloseModal?.();
  };

  return (
    <MoleculeBottomDrawer {...drawer} hasOwnScroll modalTitle={form.gstin ? parties.edit_gstin_detail : parties.add_gstin_detail}>
      <DrawerForm action={ovStrings.btn_save} onPress={save}>
        <GstChoices form={form} onChange={change} />
      </DrawerForm>
    </MoleculeBottomDrawer>
  );
}
