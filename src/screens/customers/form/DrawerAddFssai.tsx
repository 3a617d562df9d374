/*
 * Edits the FSSAI number and its expiry date in a draft. Saving checks the length of the number
 * first, then hands both values to the parent and closes the drawer.
 */
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DateField } from '@/components/DateField';
import { DrawerForm } from '@/components/inputs/DrawerForm';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { useGivenForm } from '@/core/hooks/useGivenForm';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';

import { infoMark } from './DrawerAddCreditDetails';

type Fssai = { customer_fssai?: string; fssai_expiry_date?: string };

type Props = DrawerProps & { customer: Fssai; onSaveCustomer: (fssai: Fssai) => void };

/**
 * Used twice: as the limit while typing and as the exact length on saving.
 */
const FSSAI_LENGTH = 14;

/** The customer's food licence. */
export function DrawerAddFssai({ customer, onSaveCustomer, ...drawer }: Props) {
  const { parties } = ovStrings;
  // The default applies only to undefined, so that the input starts with an empty text.
  const { customer_fssai = '', fssai_expiry_date } = customer;
  const { form, change, field } = useGivenForm<Fssai>({ customer_fssai, fssai_expiry_date }, customer);
  const save = () => {
    const length = form.customer_fssai?.trim().length;
    // A length of 0 passes, which lets the number be removed. With 13 characters the message
    // appears and the return keeps the drawer open with its draft; 14 go through.
    if (length && length !== FSSAI_LENGTH) return showFailure('Fssai Number cannot be less than 14');
    onSaveCustomer(form);
    drawer.onCloseModal?.();
  };
  // The title follows the draft, not the saved record, so it changes with the first character
  // typed.
  return (
    <MoleculeBottomDrawer
      {...drawer}
      hasOwnScroll
      modalTitle={form.customer_fssai ? parties.edit_fssai_number : parties.add_fssai_number}
    >
      <DrawerForm action={ovStrings.btn_save} onPress={save}>
        <AtomTextGroupInput
          componentTitle={parties.fssai_number}
          labelIcon={infoMark}
          maxCharacterCount={FSSAI_LENGTH}
          {...field('customer_fssai')}
        />
        <DateField
          title="Fssai Expiry"
          format="DD-MMM-YYYY"
          value={form.fssai_expiry_date}
          onChange={(day) => change({ fssai_expiry_date: day })}
        />
      </DrawerForm>
    </MoleculeBottomDrawer>
  );
}
