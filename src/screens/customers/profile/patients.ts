import type { ComponentType } from 'react';

import type { CustomerModal } from '@/store/customer';

type Props = {
  visible: boolean;
  selected_customer: CustomerModal;
  baseScreen: string;
  onPatientSelected: () => void;
  /** After a change the customer's patients are others. */
  onClose: (isChanged?: boolean) => void;
};

/** The drawer with a customer's patients, once there is one: the profile then offers it. */
export const patients: { Drawer?: ComponentType<Props> } = {};
