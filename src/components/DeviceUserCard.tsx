/*
 * Draws one user as a card: a head with the name and mobile number, a foot if there is an action,
 * and, when unfolded, a row for each device. The card holds no state of its own; the owner decides
 * whether it is unfolded and changes that from `onPress`. The login count is built once and placed
 * in a single spot: in the foot beside the action, or else next to the mobile number.
 */
import { StyleSheet, View, type LayoutChangeEvent } from 'react-native';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import MonitorSmartphone from 'lucide-react-native/icons/monitor-smartphone';

import type { DeviceUser, UserDevice } from '@/api/session';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { formatStringFromCount } from '@/core/values';

import { AtomPressable } from './AtomPressable';
import { AtomText } from './AtomText';
import { CardDevice } from './CardDevice';

type Props = {
  user: DeviceUser;
  /**
   * Independent of `onPress`: true without a handler keeps the devices in view, with no arrow and
   * no button role on the head.
   */
  isUnfolded: boolean;
  /** Without it there is nothing to unfold. */
  onPress?: () => void;
  /**
   * Gets the whole device of the row that was pressed, as the rows themselves know nothing of the
   * user.
   */
  onLogout: (device: UserDevice) => void;
  onLayout?: (event: LayoutChangeEvent) => void;
  /** What can be done with the user. */
  action?: { title: string; onPress: () => void };
};

/** A user of the business, above the devices on which they are logged in. */
export function DeviceUserCard({ user, isUnfolded, onPress, onLogout, onLayout, action }: Props) {
  // Points the way a press will move the list: up while it is open, down while it is folded.
  const Arrow = isUnfolded ? ChevronUp : ChevronDown;
  // A user without a device list is treated like one with an empty list, so unfolding shows the
  // text about no logins instead of failing on `map`.
  const devices = user.devices ?? [];
  // Without devices this is `false`, which React draws as nothing. With devices it is drawn even
  // if none of them is logged in, and then shows 0.
  const activeLogins = devices.length > 0 && <ActiveLogins devices={devices} />;
  return (
    <View role="group" aria-label={user.business_user_name} onLayout={onLayout} style={styles.card}>
      <AtomPressable
        role={onPress ? 'button' : 'none'}
        focusable={Boolean(onPress)}
        aria-expanded={onPress && isUnfolded}
        onPress={onPress}
        style={styles.head}
      >
        <View style={styles.texts}>
          <AtomText text={user.business_user_name} fontProperty={{ customStyle: { fontFamily: themeFontFamily.semi_bold } }} />
          <View style={styles.line}>
            <AtomText text={user.business_user_mobile_number} theme="headline_5" />
            {!action && activeLogins}
          </View>
        </View>
        {onPress && <Arrow size={24} color={themeColors.dark} />}
      </AtomPressable>
      {action && (
        <View style={styles.foot}>
          <AtomText text={action.title} theme="link" fontProperty={{ fontTheme: 'headline_4' }} onPress={action.onPress} />
          {activeLogins}
        </View>
      )}
      {isUnfolded && (
        <View style={styles.devices}>
          {devices.map((device, place) => (
            <CardDevice key={device.user_device_id ?? place} item={device} onLogout={() => onLogout(device)} />
          ))}
          {devices.length === 0 && (
            <AtomText
              text={ovStrings.no_device_logins}
              textAlign="center"
              fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.gray4 } }}
            />
          )}
        </View>
      )}
    </View>
  );
}

const ActiveLogins = ({ devices }: { devices: UserDevice[] }) => {
  // Counts only the devices now logged in, while the unfolded list shows them all: of three
  // devices with one logged out, the count says 2 above three rows. The same number picks the
  // singular or plural wording.
  const count = devices.filter((device) => device.is_logged_in).length;
  return (
    <View style={styles.count}>
      <MonitorSmartphone size={16} color={themeColors.greenDarkAccent} />
      <AtomText text={`${count} ${formatStringFromCount(ovStrings.more.manageUsers.active_login, count)}`} theme="headline_5" />
    </View>
  );
};

const styles = StyleSheet.create({
  card: { borderWidth: 1, borderColor: themeColors.gray2, borderRadius: 12, overflow: 'hidden' },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 12,
    paddingVertical: 8,
    backgroundColor: themeColors.gray7,
  },
  texts: { flex: 1 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 16 },
  count: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  foot: {
    minHeight: 44,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 16,
    paddingHorizontal: 12,
  },
  devices: { gap: 12, padding: 12 },
});
