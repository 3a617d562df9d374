/*
 * Asks for an email address in a bottom drawer, to add one or to change the given one. Body keeps
 * the typed text, and the drawer hands it to the caller on saving and then closes itself.
 */
import { useGivenForm } from '@/core/hooks/useGivenForm';
import { ovStrings } from '@/core/strings';

import { AtomTextGroupInput } from './AtomTextGroupInput';
import { DrawerForm } from './inputs/DrawerForm';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';

type Email = { email?: string | null; mail_invoice_csv?: unknown };
type Props = DrawerProps & { data?: Email | null; onSaveCustomer: (email: Email) => void };

export function AddEmailId({ data, onSaveCustomer, ...drawer }: Props) {
  const { parties } = ovStrings;
  const title = data?.email ? parties.edit_email_id : parties.add_email_id;
  return (
    <MoleculeBottomDrawer {...drawer} hasOwnScroll modalTitle={title}>
      <Body
        given={data?.email ?? ''}
        onSave={(email) => {
          // The invoice setting is passed back unchanged, so that a caller storing the whole
          // object does not lose it.
          onSaveCustomer({ email, mail_invoice_csv: data?.mail_invoice_csv });
          drawer.onCloseModal?.();
        }}
      />
    </MoleculeBottomDrawer>
  );
}

function Body({ given, onSave }: { given: string; onSave: (email: string) => void }) {
  const { form, field } = useGivenForm({ email: given });
  // The button and the keyboard's submit key share this one path.
  const save = () => onSave(form.email);
  return (
    <DrawerForm action={ovStrings.btn_save} onPress={save}>
      <AtomTextGroupInput
        componentTitle={ovStrings.parties.email_id}
        isRequired
        inpKeyboardType="default"
        autoComplete="email"
        {...field('email')}
        onSubmit={save}
      />
    </DrawerForm>
  );
}
