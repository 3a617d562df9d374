import { useEffect, useEffectEvent } from 'react';

import type { CustomerDetails } from '@/api/sales';
import type { SaleState } from '@/store/addSale';
import type { CustomerModal } from '@/store/customer';

/**
 * Pieces of the bill that are still being built, by the names and properties that they will have. Until then a drawer
 * closes as soon as it opens.
 */

export const DoctorAndPrescription = () => null;

const useClosing = (isOpen: boolean, onClose: () => void) => {
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (isOpen) close();
  }, [isOpen]);
  return null;
};

type Drawer = { visible: boolean; onClose: () => void; fromScreen: string; navigation: object };

export const DrawerSelectPatient = (
  props: Drawer & {
    selected_customer: Partial<CustomerDetails> | CustomerModal;
    onPatientSelected: (patient: SaleState['patient_detail']) => void;
  },
) => useClosing(props.visible, props.onClose);
