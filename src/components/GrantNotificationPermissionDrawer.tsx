/*
 * Explains notifications in a drawer and offers to put them off or to switch them on. Putting them
 * off closes the drawer at once, while switching them on first waits for the permission check and
 * shows its button as loading meanwhile. The drawer is closed through the notification module and
 * not through a callback of the caller.
 */
import { StyleSheet, Text, View } from 'react-native';

import { NotificationPicture } from '@/components/art/NotificationPicture';
import { useBusy } from '@/core/hooks/useBusy';
import { checkNotificationPermission, closeNotificationPermissionDrawer } from '@/core/notificationPermission';

import { AtomText } from './AtomText';
import { DrawerAnswers } from './DrawerAnswers';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';

/**
 * Given to both parts of the sentence, so that they share one line height although their themes
 * differ.
 */
const line = { fontSize: 14, lineHeight: 22 };

/** Explains what notifications are good for and asks for the permission again. Only its two buttons close it. */
export function GrantNotificationPermissionDrawer(drawer: DrawerProps) {
  const [isAsking, enable] = useBusy(async () => {
    // The drawer stays open until the check has ended; if the check throws, the closing step is
    // not reached.
    await checkNotificationPermission();
    closeNotificationPermissionDrawer();
  });
  return (
    <MoleculeBottomDrawer
      modalTitle="Enable App Notifications"
      modalTitleFontProperty={{ fontTheme: 'headline_3' }}
      hideCloseButton
      {...drawer}
      footer={
        <DrawerAnswers
          left={{ title: 'Remind Later', onPress: closeNotificationPermissionDrawer }}
          right={{ title: 'Enable Now', onPress: enable, isLoading: isAsking }}
        />
      }
    >
      <View style={styles.body}>
        <NotificationPicture />
        <Text style={styles.text}>
          <AtomText
            text="Don’t miss out on important order updates, stock expiry & payment alerts. "
            fontProperty={{ customStyle: line }}
          />
          <AtomText text="ENABLE NOW!" fontProperty={{ fontTheme: 'headline_3', customStyle: line }} />
        </Text>
      </View>
    </MoleculeBottomDrawer>
  );
}

/**
 * The two texts lie inside one Text so that they flow as a single centred paragraph, and the space
 * at the end of the first keeps them apart.
 */
const styles = StyleSheet.create({ body: { alignItems: 'center', gap: 16, padding: 16 }, text: { textAlign: 'center' } });
