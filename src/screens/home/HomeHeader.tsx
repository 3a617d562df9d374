/*
 * Draws the bar at the top of the home screen: logo, business name, an optional link below the
 * name, and the bell that opens the notifications. The link depends on two parts of the store, the
 * profile and the user's role. Focus matters only to the bell, which gets it as isRunning.
 */
import { StyleSheet, View } from 'react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { Logo } from '@/components/art/Logo';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { HomeScreens, LandingScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import { UserRole } from '@/store/business';

import { SwingingBell } from './SwingingBell';

const fromScreen = HomeScreens.ScrHome;

/** Whose day it is, the way to another business, and the notices. */
export function HomeHeader({ isFocused }: { isFocused: boolean }) {
  // The selector returns the stored object and the fields are taken out afterwards. A selector
  // that built a new object would cause a new drawing after each store change.
  const { business_name, business_user_role_id } = useAppSelector((state) => state.business.business);
  // While the profile is absent this is false, and the role alone decides.
  const hasOthers = useAppSelector((state) => state.businessProfile.business_profile?.has_multi_businesses === true);
  // Having several businesses comes first: even an owner then gets the way to switch, not to add.
  // An owner without others may add one, and another user without others gets no link.
  const link = hasOthers
    ? { text: ovStrings.dashboard.switch_business, screen: LandingScreens.ScrChooseBusiness }
    : Number(business_user_role_id) === UserRole.owner
      ? { text: 'Add Business', screen: LandingScreens.ScrBusinessType }
      : undefined;
  return (
    <View style={styles.header}>
      <Logo size={40} />
      <View style={styles.texts}>
        <AtomText role="heading" text={business_name} ellipsis fontProperty={{ fontTheme: 'headline_3' }} />
        {link && (
          <AtomPressable onPress={() => openRoute(link.screen, { fromScreen })} style={styles.link}>
            <AtomText text={link.text} maxGrowth={1.2} fontProperty={linkFont} />
            <RowArrow size={16} color={themeColors.secondary} />
          </AtomPressable>
        )}
      </View>
      <AtomPressable aria-label={ovStrings.dashboard.notifications} onPress={() => openRoute(HomeScreens.ScrViewNotifications)}>
        <SwingingBell isRunning={isFocused} />
      </AtomPressable>
    </View>
  );
}

const linkFont = {
  fontTheme: 'headline_5' as const,
  customStyle: { color: themeColors.secondary, fontFamily: themeFontFamily.semi_bold },
};

/**
 * The texts take the width between logo and bell, so a long name is cut short instead of pushing
 * the bell out. The link's press area ends at its arrow.
 */
const styles = StyleSheet.create({
  header: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 6,
    backgroundColor: themeColors.light,
  },
  texts: { flex: 1 },
  link: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: 4 },
});
