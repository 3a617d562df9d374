import { useEffect, useEffectEvent } from 'react';

import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import type { Mode } from '@/store/modes';
import type { Identifier } from '@/store/types';

type Props = DrawerProps & {
  type: 'credit' | 'debit';
  entity_type: string;
  entity_id: Identifier;
  mode: Mode;
  debit_credit_note_info: object;
  onSave: () => void;
};

/** Still being built, by this name and these properties. Until then it closes as soon as it opens. */
export function DrawerAddCreditDebitNote({ onCloseModal }: Props) {
  const close = useEffectEvent(() => onCloseModal?.());
  useEffect(() => close(), []);
  return null;
}
