import { View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';

type Props = DrawerProps & { credit_transaction_id?: string | null };

/** Stands for the drawer of incoming card-terminal requests, which comes with the payments. */
export function DrawerInitiatePayment({ credit_transaction_id, ...drawer }: Props) {
  return (
    <MoleculeBottomDrawer {...drawer} modalTitle="New Payment Request!">
      <View style={{ padding: 16 }}>
        <AtomText text={`DrawerInitiatePayment ${credit_transaction_id ?? ''}`} />
      </View>
    </MoleculeBottomDrawer>
  );
}
