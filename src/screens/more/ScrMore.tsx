/*
 * Draws the More screen from the menu table, with the user's header and the referral strip above
 * the scrolling part. Each time the screen gains focus it fetches the profile and the user's
 * rights again. A pressed row goes through openRow, which handles the two rows without a screen
 * first, then permissions, then plain navigation. Logging out waits for pending saves, and its row
 * shows a loader meanwhile.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import UserRound from 'lucide-react-native/icons/user-round';

import { App_Version, storePage } from '@/api/config';
import { allSaved } from '@/api/saves';
import { getUserProfile, type UserProfile } from '@/api/userProfile';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomLoader } from '@/components/AtomLoader';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, LINK_FONT, ROW_FONT } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoreRowSection } from '@/components/MoreRowSection';
import { useBusy } from '@/core/hooks/useBusy';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { showFailure } from '@/core/messages';
import { askAgain } from '@/core/refusals';
import { fetchUserRights, logOut } from '@/core/session';
import { watchSignIn } from '@/core/signIn';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { isPermissionAllowed } from '@/core/values';
import { navigateToDeepLink, openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';

import { isDrawn, menu, type MenuRow } from './menu';

/** The way to all that is not daily trade: the business's tools, its settings, help, and the way out. */
export function ScrMore() {
  const role = useAppSelector((state) => state.business.business.business_user_role_id);
  const isFocused = useScreenFocus();
  // Starts empty, so before the first reply the header is drawn with the placeholder icon and no
  // name.
  const [profile, setProfile] = useState<Partial<UserProfile>>({});
  const { ask } = useNewestReply();
  const showOwnFailure = useOwnFailure();

  // As an effect event it can use the newest functions without being a dependency, so the effect
  // below runs on focus changes alone.
  const visit = useEffectEvent(() => {
    // A successful reply without a profile empties the header, while a failed one keeps the
    // profile already shown and reports its message.
    void ask(getUserProfile(), ({ data, statusCode, message }) => {
      if (statusCode === 200) setProfile(data.user_profile ?? {});
      else showOwnFailure(message);
    });
    // Not awaited: rows can be pressed before the rights arrive, and openRow then decides by what
    // isPermissionAllowed answers at that moment.
    void fetchUserRights();
  });
  useEffect(() => {
    // Losing focus changes the dependency too, but must not start any request.
    if (isFocused) visit();
  }, [isFocused]);

  const [isLeaving, leave] = useBusy(async () => {
    // Has to be taken before the wait, because saving can take a while. If isOpen() answers false
    // afterwards, logOut is not called.
    const isOpen = watchSignIn();
    // Logging out first would end the session while saves are still under way.
    await allSaved();
    if (isOpen()) logOut();
  });

  // Rows are told apart by their text. Log out and the store rating come first because they carry
  // no screen and would otherwise do nothing.
  const openRow = ({ field, screen, permission_key, otherwise }: MenuRow) => {
    if (field === ovStrings.more.logout) leave();
    else if (field === ovStrings.more.rate_us_on_playstore) navigateToDeepLink(storePage);
    else if (permission_key && !isPermissionAllowed(permission_key)) {
      if (otherwise) otherwise();
      else {
        const refuse = () => showFailure("You don't have Permission to View, Contact Owner");
        // The permission is handed over as a function and not as a value, so that it can be
        // evaluated anew when askAgain calls it. The other two functions are the opening of the
        // screen and the refusal message.
        void askAgain(
          () => isPermissionAllowed(permission_key),
          () => screen && openRoute(screen),
          refuse,
        );
      }
    } else if (screen) openRoute(screen);
  };

  // Header and referral strip stand outside the ScrollView and stay in place while the menu moves.
  // Rows that the role may not see are still passed to MoreRowSection, with hideForEmployee set.
  return (
    <MoleculeScreen noHeader>
      <UserHeader profile={profile} />
      <AtomPressable onPress={() => openRoute(MoreScreens.ScrReferral)} style={styles.referral}>
        <AtomText text="Refer & Earn Upto " fontProperty={{ fontTheme: 'headline_4' }} />
        <AtomText text="₹500 Per Friend" fontProperty={ROW_FONT} underline />
        <View style={styles.end}>
          <ChevronRight size={20} color={themeColors.dark} />
        </View>
      </AtomPressable>
      <ScrollView>
        <DesktopCard />
        {menu.map(({ category, data }) => (
          <View key={category}>
            <AtomText role="heading" text={category} fontProperty={{ fontTheme: 'headline_3' }} customStyles={styles.group} />
            {data.map((row) => (
              <MoreRowSection
                key={row.field}
                title={row.field}
                leftIcon={<row.icon size={24} color={themeColors.dark} />}
                rightIcon={isLeaving && row.field === ovStrings.more.logout ? <AtomLoader notFullScreen /> : <RowArrow />}
                isNew={row.is_new}
                theme={row.theme}
                hideForEmployee={!isDrawn(row, role)}
                onPress={() => openRow(row)}
              />
            ))}
          </View>
        ))}
        <AtomText text={`Version: ${App_Version}`} textAlign="center" fontProperty={grey} customStyles={styles.version} />
      </ScrollView>
    </MoleculeScreen>
  );
}

/**
 * Each field of the profile may be missing, so nothing here may rely on one being present.
 */
const UserHeader = ({ profile }: { profile: Partial<UserProfile> }) => {
  const editProfile = () => openRoute(MoreScreens.ScrUserProfile);
  // A missing or empty address of the picture leads to the icon instead.
  const picture = profile.business_user_image_url;
  return (
    <View style={styles.user}>
      <AtomPressable aria-label={ovStrings.more.edit_profile} onPress={editProfile} style={styles.avatar}>
        {picture ? (
          <Image source={{ uri: picture }} alt="" style={styles.picture} />
        ) : (
          <UserRound size={36} strokeWidth={1.5} color={themeColors.secondary} />
        )}
      </AtomPressable>
      <View style={styles.names}>
        <AtomText role="heading" text={profile.business_user_name} ellipsis fontProperty={{ fontTheme: 'headline_3' }} />
        <AtomText text={profile.business_user_mobile_number} ellipsis fontProperty={grey} />
        <AtomText text={ovStrings.more.edit_profile} fontProperty={LINK_FONT} onPress={editProfile} />
      </View>
    </View>
  );
};

/** The second of the promotions leads to the desktop application. */
const DesktopCard = () => {
  // With fewer than two promotions the optional chaining gives undefined, and the card is left
  // out.
  const picture = useAppSelector((state) => state.home.promotion_banners[1]?.image_url);
  const { width } = useDrawArea();
  // This return must stay below both hooks, since React needs the same hooks in the same order on
  // each render.
  if (!picture) return null;
  // The height follows the width: a draw area 360 wide gives a picture 108 high.
  return (
    <AtomPressable
      aria-label={ovStrings.more.use_orvanta_on_desktop}
      onPress={() => openRoute(MoreScreens.ScrOrvantaOnDesktop)}
      style={styles.card}
    >
      <Image source={{ uri: picture }} alt="" style={{ height: 0.3 * width, borderRadius: 12 }} />
    </AtomPressable>
  );
};

/**
 * Shared by the mobile number and the version line. Without as const the theme name would widen to
 * string and lose its literal type.
 */
const grey = { fontTheme: 'headline_4' as const, customStyle: { color: themeColors.gray4 } };

/**
 * The avatar is 72 wide with a border of 2 on each side, which leaves 68 inside. The picture of 64
 * therefore keeps a ring of 2 around it, and each radius is half its width, so both are round.
 */
const styles = StyleSheet.create({
  user: { flexDirection: 'row', alignItems: 'center', gap: 16, padding: 16 },
  avatar: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: themeColors.secondary,
    borderRadius: 36,
    backgroundColor: themeColors.blueAccentBgSec,
  },
  picture: { width: 64, height: 64, borderRadius: 32 },
  names: { flex: 1, alignItems: 'flex-start' },
  referral: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    backgroundColor: themeColors.yellowLight,
  },
  end: { flex: 1, alignItems: 'flex-end', marginRight: -5 },
  card: { margin: 16, borderRadius: 12 },
  group: { paddingHorizontal: 16, paddingTop: 16, paddingBottom: 4 },
  version: { padding: 24 },
});
