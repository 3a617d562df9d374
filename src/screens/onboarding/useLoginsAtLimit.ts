/*
 * Runs the screen on which a user over the login limit makes room. With each focus the logged-in
 * users are fetched and split by role; logging one out leads to an access check, which either
 * opens the home screen or reports the failure and loads the list again. The actions go through
 * `run`, so that they share one lock and one loading flag.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import { getUserDevices, logoutThisDevice, logoutUserDevice, type DeviceUser, type UserDevice } from '@/api/session';
import { useBusy } from '@/core/hooks/useBusy';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { checkBusinessUserAccess, endSession } from '@/core/session';
import { navigateToStackThenPage, openRoute, returnOr } from '@/navigation/navigation';
import { HomeScreens, LandingScreens, RootStack } from '@/navigation/routes';

import { splitByRole, type UsersByRole } from './DeviceUserTabs';

const AT_LIMIT = { is_max_logins_reached: true } as const;

/** Who is logged in to the business that has reached its limit, and the ways to make room. */
export function useLoginsAtLimit() {
  const isFocused = useScreenFocus();
  const [users, setUsers] = useState<UsersByRole>();
  const [mustContactOwner, setMustContactOwner] = useState(false);
  const [openUser, setOpenUser] = useState<number>();
  const [isLoading, setIsLoading] = useState(true);
  const [wasFocused, setWasFocused] = useState(isFocused);

  // Loaded anew with each focus, see below.
  if (wasFocused !== isFocused) {
    // Set while rendering, so React renders again at once and the old list is not shown first as
    // if it were current. The comparison is equal on the next pass, which ends the repetition.
    setWasFocused(isFocused);
    setIsLoading(true);
  }

  const takeUsers = ({ data, statusCode, message }: Awaited<ReturnType<typeof getUserDevices>>) => {
    // Comes before the status check, so that a refused request ends the loading too. The users
    // shown before then stay.
    setIsLoading(false);
    if (statusCode !== 200) return showFailure(message);
    setMustContactOwner(data.show_contact_owner ?? false);
    setUsers(splitByRole(data.devices ?? []));
  };
  // Lets the effect use the current `takeUsers` without depending on it; otherwise each render
  // would fetch the users again.
  const takeFirstUsers = useEffectEvent(takeUsers);
  useEffect(() => {
    if (!isFocused) return;
    void getUserDevices(AT_LIMIT).then((reply) => takeFirstUsers(reply));
    void trackMarketingEvent(MarketingEvent.Login_MaxLogins_Landed);
  }, [isFocused]);

  const loadUsers = async () => {
    setIsLoading(true);
    takeUsers(await getUserDevices(AT_LIMIT));
  };

  // One action at a time: a log-out during the access check would be undone by its reply.
  const [, run] = useBusy((action: () => Promise<void>) => action());

  const openOrStay = async () => {
    const { statusCode, message } = await checkBusinessUserAccess();
    if (statusCode !== 200) {
      showFailure(message);
      return loadUsers();
    }
    void trackMarketingEvent(MarketingEvent.Login_MaxLogins_Success);
    returnOr(() => navigateToStackThenPage(RootStack.HomeStack, HomeScreens.ScrHome));
  };

  const free = (device: UserDevice, user: DeviceUser) =>
    run(async () => {
      // Done before the id is checked, so the user is opened even when the device has no id to log
      // out.
      setOpenUser(user.business_user_id);
      if (!device.user_device_id) return;
      // An entry that is logged out already is deleted, after which the list is just loaded again.
      // A device still logged in gets null here, and its log-out is followed by the access check.
      const is_delete = device.is_logged_out ? true : null;
      setIsLoading(true);
      const { statusCode, message } = await logoutUserDevice({ logout_device_id: device.user_device_id, is_delete });
      setIsLoading(false);
      if (statusCode !== 200) {
        showFailure(message);
        return;
      }
      if (is_delete) await loadUsers();
      else await openOrStay();
    });

  const logOutThisDevice = () =>
    run(async () => {
      setIsLoading(true);
      // The reply is not read: a refusal by status still ends the session here.
      await logoutThisDevice();
      setIsLoading(false);
      endSession();
      openRoute(LandingScreens.ScrLogin);
    });

  return {
    users,
    mustContactOwner,
    isLoading,
    openUser,
    setOpenUser,
    free,
    logOutThisDevice,
    /** There can be room by now: the owner has logged out a phone, or an answer was lost. */
    tryAgain: () =>
      run(() => {
        // When access is refused, `loadUsers` turns this off again.
        setIsLoading(true);
        return openOrStay();
      }),
  };
}
