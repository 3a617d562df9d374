/*
 * Loads the permissions of one colleague, lets them be folded and ticked on cards, and sends them
 * back on Update. Ticks live only in the form's own state until then, so leaving the screen
 * without Update drops them.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { timeOuts } from '@/api/apiEndpoints';
import { getUserPermissions } from '@/api/business';
import { updateColleague } from '@/api/users';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { LoadedForm } from '@/components/party/LoadedForm';
import { useBusy } from '@/core/hooks/useBusy';
import { useParams } from '@/core/hooks/useParams';
import { useStay } from '@/core/hooks/useStay';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { leaveFor } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import type { PermissionGroup } from '@/store/userPermissions';

import { PermissionCard } from './PermissionCard';
import { foldGroup, openFirst, togglePermission } from './permissionGroups';

const { permissions: title, btn_update } = ovStrings.more.permission;

/** What one colleague may see and do. */
export function ScrPermission() {
  const { selectedUser } = useParams<'ScrPermission'>();
  const id = selectedUser?.business_user_id;
  // Without an id there is nobody to load, so only the titled screen is drawn and no request is
  // made.
  if (!id) return <MoleculeScreen title={title} />;
  // The key gives each colleague a form of his own. The form reads the loaded permissions just
  // once, so without the key another id could still show the ticks of the one before.
  return (
    <LoadedForm title={title} id={id} load={getUserPermissions} recordOf={(rights) => rights}>
      {(rights) => <PermissionForm key={id} id={id} {...rights} />}
    </LoadedForm>
  );
}

function PermissionForm({ id, permissions = [], as_read }: { id: number; permissions?: PermissionGroup[]; as_read?: unknown }) {
  // Runs on the first render only; later changes of the prop do not reach the state.
  const [groups, setGroups] = useState(() => openFirst(permissions));
  const stay = useStay();

  const [isUpdating, updatePermissions] = useBusy(async () => {
    // The groups are sent as a whole, folded ones and unchanged boxes included, along with as_read
    // just as it was loaded.
    const { statusCode, message } = await updateColleague(id, { permissions: groups, as_read });
    if (statusCode !== 200) return showFailure(message);
    // Shows the success first and leaves only if the user is still here when the wait is over.
    if (await stay(timeOuts.successNavigationTimeout, 'Updated Successfully')) leaveFor(MoreScreens.ScrUserDevice);
  });

  // Both handlers start from the latest list and not from the drawn one, so two quick presses
  // build on each other.
  return (
    <MoleculeScreen
      title={title}
      scrolls
      contentStyle={styles.cards}
      bottomButton={{ title: btn_update, isLoading: isUpdating, onPress: updatePermissions }}
    >
      {groups.map((group) => (
        <PermissionCard
          key={group.permission_group}
          group={group}
          onFold={() => setGroups((latest) => foldGroup(latest, group.permission_group))}
          onToggle={(permission) => setGroups((latest) => togglePermission(latest, group, permission))}
        />
      ))}
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({ cards: { gap: 12, padding: 16 } });
