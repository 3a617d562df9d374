/*
 * Draws one login of a user with its kind of device, the time since the last login and its name.
 * The viewer's role and user id from the store are compared with those of the device, which gives
 * two separate answers: whether the card names an action, and whether a press on it does anything.
 * The device in use gets neither, only a label and colours of its own. Ending or deleting the
 * login is left to `onLogout`.
 */
import { StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';
import relativeTime from 'dayjs/plugin/relativeTime';
import LogOut from 'lucide-react-native/icons/log-out';
import Monitor from 'lucide-react-native/icons/monitor';
import Smartphone from 'lucide-react-native/icons/smartphone';

import type { UserDevice } from '@/api/session';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { useAppSelector } from '@/store';
import { UserRole } from '@/store/business';

import { AtomPressable } from './AtomPressable';
import { AtomText } from './AtomText';

// Adds `fromNow` to dayjs objects, so it has to run before the first card is drawn.
dayjs.extend(relativeTime);

/**
 * The one callback serves both `Logout` and `Delete` and isn't told which was shown; an owner that
 * treats them differently must look at `is_logged_out`.
 */
type Props = { item: UserDevice; onLogout: () => void };

/**
 * A device on which a user of the business is logged in. Owners may free the logins of other owners too, although
 * those cards offer it in no words.
 */
export function CardDevice({ item, onLogout }: Props) {
  // Role ids can come as text.
  const role = Number(useAppSelector((state) => state.business.business.business_user_role_id));
  // Both sides of the comparison below are made numbers, as `'50' === 50` would be false.
  const userId = Number(useAppSelector((state) => state.business.business_user.business_user_id));
  const { more } = ovStrings;

  // A smaller role id ranks higher: an admin (2) outranks an employee (3), but not another admin,
  // as 2 < 2 is false. An undefined role becomes NaN, for which no comparison holds, so only the
  // user id can then decide.
  const isOwnOrOutranked = role < Number(item.business_user_role_id) || userId === Number(item.business_user_id);
  const showsAction = !item.is_current_device && isOwnOrOutranked;
  // Wider than `showsAction` by the owner test alone. Both exclude the current device first, so
  // not even an owner can press that card.
  const mayAct = !item.is_current_device && (role === UserRole.owner || isOwnOrOutranked);
  const type = item.device_type?.toLowerCase();
  const Icon = type === 'mobile' ? Smartphone : Monitor;

  // Built once for both frames below, so a card looks the same whether or not it can be pressed.
  const content = (
    <>
      <View style={styles.texts}>
        <View style={styles.titleRow}>
          <Icon
            size={24}
            color={item.is_logged_out ? themeColors.gray4 : themeColors.secondary}
            fill={item.is_logged_out ? 'none' : themeColors.blueBg}
          />
          <AtomText
            text={type === 'desktop' ? more.manageUsers.active_desktop : more.manageUsers.active_mobile}
            fontProperty={{ fontTheme: 'headline_4', customStyle: semiBold }}
          />
        </View>
        <AtomText text={item.last_logged_in && dayjs(item.last_logged_in).fromNow()} theme="headline_5" />
        <AtomText text={item.device_name || '-'} ellipsis theme="headline_5" />
      </View>
      {item.is_current_device && (
        <AtomText
          text={more.manageUsers.this_device}
          fontProperty={{ customStyle: { ...semiBold, color: themeColors.primary } }}
        />
      )}
      {showsAction && (
        <View style={styles.action}>
          {!item.is_logged_out && <LogOut size={24} color={themeColors.secondary} />}
          <AtomText
            text={item.is_logged_out ? ovStrings.delete : ovStrings.logout}
            fontProperty={{ customStyle: { ...semiBold, color: themeColors.secondary } }}
          />
        </View>
      )}
    </>
  );
  const style = [styles.card, item.is_current_device ? styles.current : styles.other];
  // Without the right to act there is no pressable at all, not a disabled one.
  return mayAct ? (
    <AtomPressable onPress={onLogout} style={style}>
      {content}
    </AtomPressable>
  ) : (
    <View style={style}>{content}</View>
  );
}

const semiBold = { fontFamily: themeFontFamily.semi_bold };

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12, borderWidth: 1, borderRadius: 12 },
  current: { borderColor: themeColors.yellow, backgroundColor: themeColors.yellowLight },
  other: {
    borderColor: themeColors.gray,
    backgroundColor: themeColors.gray,
    boxShadow: `0 2px 8px ${themeColors.translucentPrimary}`,
  },
  texts: { flex: 1 },
  titleRow: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 4 },
  action: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});
