/*
 * Lists the people of the business by role, with their devices, and lets an owner change or remove
 * them. Each change goes the same way: a handler builds a Deed, act sends it, reports the result
 * and loads the list again. The list is never patched by hand, so what is shown comes from the
 * server. The two drawers share one state, which names the open one, and the colleague chosen
 * last.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import { getUserDevices, logoutUserDevice, type DeviceUser, type UserDevice } from '@/api/session';
import { updateColleague } from '@/api/users';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTabPanels } from '@/components/MoleculeTabPanels';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useBusy } from '@/core/hooks/useBusy';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure, useSuccess } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { openRoute, rootNavigate } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import { UserRole } from '@/store/business';

import { DrawerRoleAccess } from './DrawerRoleAccess';
import { UserList } from './UserList';

const { manageUsers, permission } = ovStrings.more;

// Role ids can come as text.
const roleOf = ({ business_user_role_id }: { business_user_role_id: number | string }) =>
  parseInt(String(business_user_role_id), 10);

/**
 * The order here is the order of the tabs. The salesmen's tab is dropped further down while it has
 * nobody in it.
 */
const roleTabs: { id: number; label: string; emptyText: string }[] = [
  { id: UserRole.owner, label: manageUsers.owner, emptyText: manageUsers.no_owners },
  { id: UserRole.admin, label: manageUsers.admins, emptyText: manageUsers.no_admins },
  { id: UserRole.employee, label: manageUsers.employees, emptyText: manageUsers.no_employee },
  { id: UserRole.salesman, label: 'Salesman', emptyText: manageUsers.no_employee },
];

type Deed = {
  /**
   * A function and not a running request, so nothing is sent before act calls it.
   */
  send: () => Promise<APIResponse<object>>;
  /** What it says when it is done. */
  text: string;
  /**
   * Reported only after a success. Logging out a device has none.
   */
  event?: string;
};

/** Who works in the business, and on which devices they are logged in. */
export function ScrUserDevice() {
  const isFocused = useScreenFocus();
  const { business } = useAppSelector((state) => state.business);
  const isOwner = roleOf(business) === UserRole.owner;
  // Undefined until a first load succeeds, which is not the same as an empty list: an empty list
  // shows tabs with a count of 0, undefined shows no counts and, after a failure, the offer to try
  // again.
  const [users, setUsers] = useState<DeviceUser[]>();
  const [failure, setFailure] = useState<string>();
  // The tab last picked, which may have gone since. What is really selected is worked out below as
  // tab.
  const [chosenTab, setChosenTab] = useState<number>(UserRole.owner);
  // One value for both drawers, so they can never be open together.
  const [asked, setAsked] = useState<'role' | 'delete' | null>(null);
  // Stays set when a drawer closes, as the confirmation of a deletion still needs it after the
  // role drawer has gone.
  const [colleague, setColleague] = useState<DeviceUser>();
  const { isSlow, ask } = useNewestReply();
  const showOwnFailure = useOwnFailure();

  // A failure is handled by what is already there. With a list on the screen, the list stays and
  // only a message appears; without one, the failure fills the place of the list.
  const load = () =>
    ask(getUserDevices(), ({ data, statusCode, message }) => {
      if (statusCode === 200) setUsers(data.devices ?? []);
      else if (users) showOwnFailure(message);
      setFailure(statusCode === 200 ? undefined : message);
    });
  // The effect event calls the newest load without being a dependency. As load is made anew on
  // each render, listing it would run the effect every time.
  const visit = useEffectEvent(() => void load());
  // Loads whenever the screen comes to the front, so a colleague added or changed on another
  // screen shows up on return.
  useEffect(() => {
    if (isFocused) visit();
  }, [isFocused]);
  useEffect(() => void trackMarketingEvent(MarketingEvent.UsersAndDevices_ViewUsers_Landed), []);

  const showSuccess = useSuccess();
  const [isBusy, act] = useBusy(async ({ send, text, event }: Deed) => {
    const { statusCode, message } = await send();
    if (statusCode !== 200) return showFailure(message);
    if (event) void trackMarketingEvent(event);
    showSuccess(text);
    // Waiting for the list keeps the screen busy until it shows the change, so the next action
    // does not start from old rows.
    await load();
  });

  const logOut = ({ user_device_id, is_current_device, is_logged_out }: UserDevice) => {
    // The device in use cannot be logged out from here, and one without an id cannot be named to
    // the server.
    if (is_current_device || !user_device_id) return;
    act({
      // One button has two steps. A device that is logged in is logged out, with is_delete null;
      // one already logged out is deleted, with is_delete true.
      send: () => logoutUserDevice({ logout_device_id: user_device_id, is_delete: is_logged_out || null }),
      text: is_logged_out ? 'Device deleted' : 'Device Logged out',
    });
  };

  /** A choice closes the drawer first. */
  const withColleague = (deed: (id: number) => void) => () => {
    // The handler still sees the colleague of its own render, so closing the drawer first does not
    // lose him.
    setAsked(null);
    if (colleague) deed(colleague.business_user_id);
  };
  // The new role is known only at the press, so the handler is built and called at once by the
  // last pair of brackets. deleteUser needs no such value and is itself the handler.
  const changeRole = (update_business_user_role_id: number) =>
    withColleague((id) =>
      act({
        send: () => updateColleague(id, { update_business_user_role_id }),
        text: 'User Updated Successfully',
        event: MarketingEvent.UsersAndDevices_AddUser_Role_Updated,
      }),
    )();
  const deleteUser = withColleague((id) =>
    act({
      // A deletion is an update with a flag, sent through the same call as a change of role.
      send: () => updateColleague(id, { is_delete: true }),
      text: 'User Deleted Successfully',
      event: MarketingEvent.UsersAndDevices_AddUser_Removed,
    }),
  );

  const actionOf = (user: DeviceUser) => {
    // Comes before the check for an owner, so anybody can edit his own profile whatever his role.
    // Both ids are made numbers, as one may be text.
    if (Number(user.business_user_id) === Number(business.business_user_id)) {
      return { title: permission.edit_profile, onPress: () => rootNavigate(MoreScreens.ScrUserProfile) };
    }
    // Past this point only an owner goes on, and only for somebody who is not an owner. Other rows
    // get no action.
    if (!isOwner || roleOf(user) === UserRole.owner) return undefined;
    const openDrawer = () => {
      setColleague(user);
      setAsked('role');
    };
    return { title: permission.role_access, onPress: openDrawer };
  };

  // Each tab gets its own people. Before the first load all of them are empty, so the salesmen's
  // tab is not there yet either.
  const tabs = roleTabs
    .map((tab) => ({ ...tab, users: users?.filter((user) => roleOf(user) === tab.id) ?? [] }))
    .filter((tab) => tab.id !== UserRole.salesman || tab.users.length > 0);
  // The salesmen's tab goes with the last of them.
  const tab = tabs.some(({ id }) => id === chosenTab) ? chosenTab : UserRole.employee;

  // Delete in the role drawer sends nothing: it swaps that drawer for the confirmation, and only a
  // yes there runs deleteUser.
  return (
    <MoleculeScreen
      title={manageUsers.business_user}
      isLoading={isBusy || isSlow}
      bottomButton={
        isOwner ? { title: permission.btn_add_new_user, onPress: () => openRoute(MoreScreens.ScrAddNewUser) } : undefined
      }
    >
      <MoleculeTabs
        tabs={tabs.map(({ id, label, users: { length } }) => ({ id, label, count: users && length }))}
        selected={tab}
        onSelect={setChosenTab}
      />
      {users ? (
        <MoleculeTabPanels ids={tabs.map(({ id }) => id)} selected={tab} onSelect={setChosenTab}>
          {(id) => {
            // Looked up again by id, because the panels are given only ids. If no tab has the id,
            // nothing is drawn.
            const shown = tabs.find((one) => one.id === id);
            return shown && <UserList {...shown} actionOf={actionOf} onLogout={logOut} />;
          }}
        </MoleculeTabPanels>
      ) : (
        failure !== undefined && <MoleculeTryAgain message={failure} onTryAgain={load} />
      )}
      <DrawerRoleAccess
        isModalVisible={asked === 'role'}
        onCloseModal={() => setAsked(null)}
        role={colleague && roleOf(colleague)}
        onEditPermissions={withColleague(() => rootNavigate(MoreScreens.ScrPermission, { selectedUser: colleague }))}
        onChangeRole={changeRole}
        onDelete={() => setAsked('delete')}
      />
      <MoleculeConfirmationDrawer
        isModalVisible={asked === 'delete'}
        onCloseModal={() => setAsked(null)}
        modalTitle={permission.are_you_sure}
        confirmationDescription={manageUsers.delete_user}
        confirmationText={manageUsers.btn_yes_delete}
        onDelete={deleteUser}
      />
    </MoleculeScreen>
  );
}
