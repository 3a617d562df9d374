/*
 * Turns a colleague's role into the list of choices in a bottom drawer: edit permissions, swap the
 * role where that is possible, delete. It keeps no state and sends nothing; each choice calls back
 * to the screen that owns the drawer.
 */
import ShieldCheck from 'lucide-react-native/icons/shield-check';
import Trash2 from 'lucide-react-native/icons/trash-2';
import UserRound from 'lucide-react-native/icons/user-round';

import { DrawerOptions, type DrawerOption } from '@/components/bill/DrawerOptions';
import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import { ovStrings } from '@/core/strings';
import { UserRole } from '@/store/business';

type Props = DrawerProps & {
  /** Of the colleague. */
  role?: number;
  onEditPermissions: () => void;
  /**
   * Gets the role to change to, not the one the colleague has now.
   */
  onChangeRole: (role: number) => void;
  onDelete: () => void;
};

const { manageUsers, permission } = ovStrings.more;

/** An admin becomes an employee, and the other way round. A salesman stays one. */
const otherRoles = new Map<number | undefined, { title: string; role: number }>([
  [UserRole.admin, { title: manageUsers.change_to_employee, role: UserRole.employee }],
  [UserRole.employee, { title: manageUsers.change_to_admin, role: UserRole.admin }],
]);

/** What an owner can do with a colleague. */
export function DrawerRoleAccess({ role, onEditPermissions, onChangeRole, onDelete, ...drawer }: Props) {
  // Undefined for a role outside the map, such as a salesman, and while no colleague is chosen.
  // The option to change the role is then left out.
  const other = otherRoles.get(role);
  const options: DrawerOption[] = [
    { title: manageUsers.edit_permissions, icon: ShieldCheck, onPress: onEditPermissions },
    ...(other ? [{ title: other.title, icon: UserRound, onPress: () => onChangeRole(other.role) }] : []),
    { title: manageUsers.delete_user, icon: Trash2, onPress: onDelete },
  ];
  // The caller's drawer props are spread last, so they win over the title, the button text and the
  // options set here.
  return <DrawerOptions modalTitle={permission.role_access} closeButtonText="Dismiss" options={options} {...drawer} />;
}
