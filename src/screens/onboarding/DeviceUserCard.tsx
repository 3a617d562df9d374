/*
 * Renders one user as a pressable head and, when unfolded, a list of that user's devices or a line
 * saying there are none. The card keeps no state: the parent decides whether it is unfolded and
 * hears of presses, logouts and layout through callbacks. The device list is mounted only while
 * unfolded, so folding changes the height of the card and causes a new layout event.
 */
import { StyleSheet, View, type LayoutChangeEvent } from 'react-native';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import MonitorSmartphone from 'lucide-react-native/icons/monitor-smartphone';

import type { DeviceUser, UserDevice } from '@/api/session';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { CardDevice } from '@/components/CardDevice';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { formatStringFromCount } from '@/core/values';

type Props = {
  user: DeviceUser;
  /**
   * Owned by the parent. A press only reports itself, and nothing unfolds until this value
   * changes.
   */
  isUnfolded: boolean;
  onPress: () => void;
  /**
   * Gets the device whose logout was pressed. The user is not passed along, so a parent that needs
   * both must bind the user itself.
   */
  onLogout: (device: UserDevice) => void;
  /**
   * Measured on the outermost view, so `layout.y` is the position of the card within its parent
   * and can serve as a scroll offset.
   */
  onLayout: (event: LayoutChangeEvent) => void;
};

/** A user of the business, above the devices on which they are logged in. */
export function DeviceUserCard({ user, isUnfolded, onPress, onLogout, onLayout }: Props) {
  // With three devices of which two are logged in this is 2, and it chooses the wording as well as
  // the number. The count is hidden only for a user without devices; devices that are all logged
  // out still show 0.
  const activeCount = user.devices.filter((device) => device.is_logged_in).length;
  const Arrow = isUnfolded ? ChevronUp : ChevronDown;
  return (
    <View onLayout={onLayout} style={styles.card}>
      <AtomPressable aria-expanded={isUnfolded} onPress={onPress} style={styles.head}>
        <View style={styles.texts}>
          <AtomText
            text={user.business_user_name}
            fontProperty={{ customStyle: { fontFamily: themeFontFamily.semi_bold } }}
          />
          <View style={styles.line}>
            <AtomText text={user.business_user_mobile_number} theme="headline_5" />
            {user.devices.length > 0 && (
              <View style={styles.count}>
                <MonitorSmartphone size={16} color={themeColors.greenDarkAccent} />
                <AtomText
                  text={`${activeCount} ${formatStringFromCount(ovStrings.more.manageUsers.active_login, activeCount)}`}
                  theme="headline_5"
                />
              </View>
            )}
          </View>
        </View>
        <Arrow size={24} color={themeColors.dark} />
      </AtomPressable>
      {isUnfolded && (
        <View style={styles.devices}>
          {user.devices.map((device, place) => (
            <CardDevice key={device.user_device_id ?? place} item={device} onLogout={() => onLogout(device)} />
          ))}
          {user.devices.length === 0 && (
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

/**
 * `overflow: 'hidden'` cuts the grey head to the rounded corners of the card.
 */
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
  devices: { gap: 12, padding: 12 },
});
