import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getUserDevices, logoutThisDevice, logoutUserDevice, type DeviceUser, type UserDevice } from '@/api/session';
import { AtomButton } from '@/components/AtomButton';
import { AtomLoader } from '@/components/AtomLoader';
import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useSnackbar } from '@/components/useSnackbar';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useBusy } from '@/core/hooks/useBusy';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { checkBusinessUserAccess, endSession, fetchBusinessAndUserDetails } from '@/core/session';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { navigateToDeepLink, navigateToStackThenPage, openRoute } from '@/navigation/navigation';
import { HomeScreens, LandingScreens, RootStack } from '@/navigation/routes';
import { store, useAppSelector } from '@/store';
import { isStoredBusinessOpen } from '@/store/resetBusinessData';

import { ContactOwner } from './ContactOwner';
import { DeviceUserTabs, splitByRole, type UsersByRole } from './DeviceUserTabs';

const AT_LIMIT = { is_max_logins_reached: true } as const;

const leaveRefused = () => {
  if (isStoredBusinessOpen(store.getState())) return false;
  openRoute(LandingScreens.ScrChooseBusiness);
  return true;
};

const contactOwner = () => {
  const { business_name } = store.getState().business.business;
  const text = `I cannot log in to ${business_name || 'our business'} on Orvanta. Please log out a device that is not in use.`;
  navigateToDeepLink(`whatsapp://send?text=${encodeURIComponent(text)}`);
};

/** The business has reached its limit of devices: another one has to make room. */
export function ScrMaxLogins() {
  const { width } = useDrawArea();
  const isFocused = useScreenFocus();
  const { business, business_user } = useAppSelector((state) => state.business);
  const [users, setUsers] = useState<UsersByRole>();
  const [mustContactOwner, setMustContactOwner] = useState(false);
  const [tab, setTab] = useState(0);
  const [openUser, setOpenUser] = useState<number>();
  const [isLoading, setIsLoading] = useState(true);
  const [wasFocused, setWasFocused] = useState(isFocused);
  const { snackbar, showFailure } = useSnackbar();
  const stepBack = useBackStep(leaveRefused);

  // Loaded anew with each focus, see below.
  if (wasFocused !== isFocused) {
    setWasFocused(isFocused);
    setIsLoading(true);
  }

  const takeUsers = ({ data, statusCode, message }: Awaited<ReturnType<typeof getUserDevices>>) => {
    setIsLoading(false);
    if (statusCode !== 200) return showFailure(message);
    setMustContactOwner(data.show_contact_owner ?? false);
    setUsers(splitByRole(data.devices ?? []));
  };
  const takeFirstUsers = useEffectEvent(takeUsers);
  useEffect(() => {
    if (!isFocused) return;
    void getUserDevices(AT_LIMIT).then((reply) => takeFirstUsers(reply));
    void trackMarketingEvent(MarketingEvent.Login_MaxLogins_Landed);
  }, [isFocused]);

  const loadAgain = async () => {
    setIsLoading(true);
    takeUsers(await getUserDevices(AT_LIMIT));
  };

  // Without the role the cards cannot tell whom the user outranks. Asked once: an answer may lack it too.
  const lacksRole = Boolean(business.business_id && !business.business_user_role_id);
  useEffect(() => {
    if (lacksRole) void fetchBusinessAndUserDetails();
  }, [lacksRole, business.business_id]);

  // One action at a time: a log-out during the access check would be undone by its reply.
  const [, run] = useBusy((action: () => Promise<void>) => action());

  const freeLogin = (device: UserDevice, user: DeviceUser) =>
    run(async () => {
      setOpenUser(user.business_user_id);
      if (!device.user_device_id) return;
      const is_delete = device.is_logged_out ? true : null;
      setIsLoading(true);
      const { statusCode, message } = await logoutUserDevice({ logout_device_id: device.user_device_id, is_delete });
      setIsLoading(false);
      if (statusCode !== 200) {
        showFailure(message);
        return;
      }
      if (!is_delete && (await checkBusinessUserAccess()).statusCode === 200) {
        void trackMarketingEvent(MarketingEvent.Login_MaxLogins_Success);
        navigateToStackThenPage(RootStack.HomeStack, HomeScreens.ScrHome);
        return;
      }
      await loadAgain();
    });

  const logOutThisDevice = () =>
    run(async () => {
      setIsLoading(true);
      await logoutThisDevice();
      setIsLoading(false);
      endSession();
      openRoute(LandingScreens.ScrLogin);
    });

  if (isLoading) {
    return (
      <View style={styles.loading}>
        <AtomLoader notFullScreen size="large" />
      </View>
    );
  }
  const second = mustContactOwner
    ? { title: ovStrings.contact_owner, onPress: contactOwner }
    : business_user.has_multi_businesses === true && {
        title: ovStrings.dashboard.switch_business,
        onPress: () => openRoute(LandingScreens.ScrChooseBusiness),
      };
  // Halves of a narrow window would break the labels.
  const button = { flexGrow: 1, flexBasis: width < 360 ? 'auto' : 0 } as const;
  return (
    <MoleculeScreen
      title={ovStrings.max_login_reached}
      helpSection={false}
      onBackPress={stepBack}
      snackbar={snackbar}
      bottomBar={
        <View style={styles.buttons}>
          <View style={button}>
            <AtomButton
              title={ovStrings.logout_device}
              state="outline"
              customStyle={styles.button}
              onPress={logOutThisDevice}
            />
          </View>
          {second ? (
            <View style={button}>
              <AtomButton state="primary" customStyle={styles.button} {...second} />
            </View>
          ) : null}
        </View>
      }
    >
      {mustContactOwner ? (
        <ContactOwner />
      ) : (
        <>
          <View style={styles.band}>
            <AtomText
              text={ovStrings.logout_a_device}
              textAlign="center"
              fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.red } }}
            />
          </View>
          {users ? (
            <DeviceUserTabs
              users={users}
              tab={tab}
              onChangeTab={setTab}
              openUser={openUser}
              onOpenUser={setOpenUser}
              onLogout={freeLogin}
            />
          ) : (
            <View style={styles.middle}>
              <AtomButton title="Try Again" state="outline" onPress={() => run(loadAgain)} />
            </View>
          )}
        </>
      )}
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  loading: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: themeColors.light },
  middle: { flex: 1, justifyContent: 'center', paddingHorizontal: 16 },
  band: { padding: 12, borderBottomWidth: 1, borderBottomColor: themeColors.gray2 },
  buttons: {
    flexDirection: 'row',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray2,
  },
  button: { paddingHorizontal: 4 },
});
