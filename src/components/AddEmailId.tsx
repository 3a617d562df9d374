import { View } from 'react-native';

import { ovStrings } from '@/core/strings';

import { AtomButton } from './AtomButton';
import { AtomTextGroupInput } from './AtomTextGroupInput';
import { useGivenForm } from './inputs/useGivenForm';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';

type Email = { email?: string | null; mail_invoice_csv?: unknown };
type Props = DrawerProps & { data?: Email | null; onSaveCustomer: (email: Email) => void };

export function AddEmailId({ data, onSaveCustomer, ...drawer }: Props) {
  const { parties } = ovStrings;
  return (
    <MoleculeBottomDrawer {...drawer} modalTitle={data?.email ? parties.edit_email_id : parties.add_email_id}>
      <Body
        given={data?.email ?? ''}
        onSave={(email) => {
          onSaveCustomer({ email, mail_invoice_csv: data?.mail_invoice_csv });
          drawer.onCloseModal?.();
        }}
      />
    </MoleculeBottomDrawer>
  );
}

function Body({ given, onSave }: { given: string; onSave: (email: string) => void }) {
  const { form, change } = useGivenForm({ email: given });
  const save = () => onSave(form.email);
  return (
    <View style={{ padding: 16 }}>
      <AtomTextGroupInput
        componentTitle={ovStrings.parties.email_id}
        isRequired
        inpKeyboardType="default"
        autoComplete="email"
        inpValue={form.email}
        onChangeText={(email) => change({ email })}
        onSubmit={save}
      />
      <AtomButton state="primary" title={ovStrings.btn_save} onPress={save} />
    </View>
  );
}
