/*
 * Shows its children only to a user who may view cash and bank, and otherwise a screen with the
 * same title and way back that says so.
 */
import type { ReactNode } from 'react';

import { MoleculeScreen } from '@/components/MoleculeScreen';
import { ScrNoPermission } from '@/components/ScrNoPermission';
import { isPermissionAllowed } from '@/core/values';
import { useAppSelector } from '@/store';

type Props = { title: string; onBackPress?: () => void; children: ReactNode };

/** Links and the home screen lead here whoever the user is. */
export function ViewPermission({ title, onBackPress, children }: Props) {
  // The selector ignores the state it is given; it asks for the permission anew when the store
  // changes.
  const mayView = useAppSelector(() => isPermissionAllowed('cash_and_bank_view'));
  if (mayView) return children;
  return (
    <MoleculeScreen title={title} helpSection={false} onBackPress={onBackPress}>
      <ScrNoPermission />
    </MoleculeScreen>
  );
}
