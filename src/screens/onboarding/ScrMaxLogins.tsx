/*
 * Shows who is logged in to a business that has reached its limit of devices, and lets the user
 * free a login, log out this device, or turn to the owner. The hook for the logins holds the list
 * and the actions; this screen picks the view from its flags and keeps only the chosen tab. Its
 * own effect asks for the business details when the user's role is missing from the store. The
 * back key and the arrow in the header share one handler.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AtomButton } from '@/components/AtomButton';
import { AtomLoader } from '@/components/AtomLoader';
import { AtomText, LINK_FONT } from '@/components/AtomText';
import { useWindowsAway } from '@/components/ModalWindow';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useBackKey } from '@/core/hooks/useBackKey';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { fetchBusinessAndUserDetails } from '@/core/session';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { goBack, navigateToDeepLink, openRoute, returnOr } from '@/navigation/navigation';
import { LandingScreens } from '@/navigation/routes';
import { store, useAppSelector } from '@/store';
import { isStoredBusinessOpen } from '@/store/resetBusinessData';

import { ContactOwner } from './ContactOwner';
import { DeviceUserTabs } from './DeviceUserTabs';
import { useLoginsAtLimit } from './useLoginsAtLimit';

/**
 * Going back makes sense only while the stored business is open; otherwise the user has to choose
 * a business. In React Native's handling of the back key, true marks the key as dealt with, so the
 * default action does not follow.
 */
function stepBack() {
  if (isStoredBusinessOpen(store.getState())) returnOr(goBack);
  else openRoute(LandingScreens.ScrChooseBusiness);
  return true;
}

const contactOwner = () => {
  const { business_name } = store.getState().business.business;
  // The encoding keeps a name from breaking the link: in A & B the ampersand becomes %26, where a
  // bare one would end the text parameter. A business without a name is called our business.
  const text = `I cannot log in to ${business_name || 'our business'} on Orvanta. Please log out a device that is not in use.`;
  navigateToDeepLink(`whatsapp://send?text=${encodeURIComponent(text)}`);
};

/** The business has reached its limit of devices: another one has to make room. */
export function ScrMaxLogins() {
  const { width } = useDrawArea();
  const { business, business_user } = useAppSelector((state) => state.business);
  // Kept here and not in the tabs, which are taken down while the logins load; the chosen tab is
  // still there when they come back.
  const [tab, setTab] = useState(0);
  useBackKey(stepBack);
  useWindowsAway();
  const logins = useLoginsAtLimit();
  const { users, openUser, isLoading } = logins;

  // Without the role the cards cannot tell whom the user outranks. Asked once: an answer may lack it too.
  const lacksRole = Boolean(business.business_id && !business.business_user_role_id);
  // Both dependencies are plain values. An answer that still lacks the role changes neither of
  // them, so no second request follows, while another business without a role is asked about anew.
  useEffect(() => {
    if (lacksRole) void fetchBusinessAndUserDetails();
  }, [lacksRole, business.business_id]);

  // This early return stands after the hooks, so their order is the same whether the logins are
  // loading or not.
  if (isLoading) {
    return (
      <MoleculeScreen noHeader contentStyle={styles.loading}>
        <AtomLoader notFullScreen size="large" />
      </MoleculeScreen>
    );
  }
  // Contacting the owner goes before switching the business. When neither applies the value is
  // false, the second button is left out and the logout button grows over the whole width.
  const second = logins.mustContactOwner
    ? { title: ovStrings.contact_owner, onPress: contactOwner }
    : business_user.has_multi_businesses === true && {
        title: ovStrings.dashboard.switch_business,
        onPress: () => openRoute(LandingScreens.ScrChooseBusiness),
      };
  // Halves of a narrow window would break the labels.
  const button = { flexGrow: 1, flexBasis: width < 360 ? 'auto' : 0 } as const;
  // With a basis of 0 the two buttons share the bar evenly: at a width of 360, less 32 of padding
  // and 12 of gap, each gets 158. Below 360 each starts from the width of its own label. In the
  // body a missing list leaves one Try Again button in the middle, whereas a list that is there
  // has the same action as a link above it.
  return (
    <MoleculeScreen
      title={ovStrings.max_login_reached}
      helpSection={false}
      onBackPress={stepBack}
      answersArrow
      bottomBar={
        <View style={styles.buttons}>
          <View style={button}>
            <AtomButton
              title={ovStrings.logout_device}
              state="outline"
              customStyle={styles.button}
              onPress={logins.logOutThisDevice}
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
      {logins.mustContactOwner ? (
        <ContactOwner onTryAgain={logins.tryAgain} />
      ) : (
        <>
          <View style={styles.band}>
            <AtomText
              text={ovStrings.logout_a_device}
              textAlign="center"
              fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.red } }}
            />
            {users && <AtomText text="Try Again" fontProperty={LINK_FONT} onPress={logins.tryAgain} />}
          </View>
          {users ? (
            <DeviceUserTabs
              users={users}
              tab={tab}
              onChangeTab={setTab}
              openUser={openUser}
              onOpenUser={logins.setOpenUser}
              onLogout={logins.free}
            />
          ) : (
            <View style={styles.middle}>
              <AtomButton title="Try Again" state="outline" onPress={logins.tryAgain} />
            </View>
          )}
        </>
      )}
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  loading: { alignItems: 'center', justifyContent: 'center' },
  middle: { flex: 1, justifyContent: 'center', paddingHorizontal: 16 },
  band: { gap: 4, alignItems: 'center', padding: 12, borderBottomWidth: 1, borderBottomColor: themeColors.gray2 },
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
