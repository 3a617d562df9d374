import type { ReactNode } from 'react';

import { isPermissionAllowed } from '@/core/values';
import { useAppSelector } from '@/store';
import type { UserRight } from '@/store/userPermissions';

import { MoleculeScreen } from './MoleculeScreen';
import { ScrNoPermission } from './ScrNoPermission';

type Props = { permission: UserRight; title: string; onBackPress?: () => void; children: ReactNode };

/** Around a screen to which links and the home screen lead whoever the user is. */
export function ViewPermission({ permission, title, onBackPress, children }: Props) {
  const mayView = useAppSelector(() => isPermissionAllowed(permission));
  if (mayView) return children;
  return (
    <MoleculeScreen title={title} helpSection={false} onBackPress={onBackPress}>
      <ScrNoPermission />
    </MoleculeScreen>
  );
}
