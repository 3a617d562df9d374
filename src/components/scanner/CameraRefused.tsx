/*
 * Draws the notice and its single button for a missing camera, and decides whether that button
 * asks for access or leads to the settings page.
 */
import { StyleSheet, View } from 'react-native';
import CameraOff from 'lucide-react-native/icons/camera-off';

import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';
import { canOpenSettingsPage, openSettingsPage } from '@/platform/settingsPage';

/** Stands in the framing window while there is no camera to look through. */
export function CameraRefused({ canAsk, onAsk }: { canAsk: boolean; onAsk: () => void }) {
  // With canAsk false and no settings page to open, this stays false, so the button still reads
  // Allow Camera and calls onAsk.
  const opensSettings = !canAsk && canOpenSettingsPage;
  return (
    <View style={styles.panel}>
      <CameraOff size={32} strokeWidth={1.5} color={themeColors.secondary} />
      <AtomText text="Allow the camera to scan codes" textAlign="center" marginTop={8} marginBottom={16} theme="headline_3" />
      <AtomButton
        state="primary"
        title={opensSettings ? 'Open Settings' : 'Allow Camera'}
        onPress={opensSettings ? () => void openSettingsPage() : onAsk}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { alignItems: 'center', padding: 16, borderRadius: 12, backgroundColor: themeColors.light },
});
