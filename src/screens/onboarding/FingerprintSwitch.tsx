/*
 * Shows a pressable row that acts as an on/off switch for the fingerprint lock. It stores nothing:
 * icon, colour, text and background follow `isOn`, and a press asks the parent for the opposite
 * value.
 */
import { StyleSheet } from 'react-native';
import Circle from 'lucide-react-native/icons/circle';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import FingerprintPattern from 'lucide-react-native/icons/fingerprint-pattern';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

/**
 * `onChange` receives the wanted state, not the present one. If the parent does not take it over,
 * for instance after a failed check, the row keeps showing the old state.
 */
type Props = { isOn: boolean; onChange: (isOn: boolean) => void };

export function FingerprintSwitch({ isOn, onChange }: Props) {
  const Mark = isOn ? CircleCheck : Circle;
  const color = isOn ? themeColors.greenDarkAccent : themeColors.gray4;
  return (
    <AtomPressable role="switch" aria-checked={isOn} onPress={() => onChange(!isOn)} style={[styles.row, isOn && styles.rowOn]}>
      <FingerprintPattern size={24} color={color} />
      <AtomText
        text={isOn ? 'Fingerprint Lock Enabled' : 'Enable Fingerprint Lock'}
        theme="headline_4"
        customStyles={styles.text}
      />
      <Mark size={24} color={color} />
    </AtomPressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'stretch',
    gap: 12,
    height: 56,
    marginTop: 32,
    paddingHorizontal: 16,
    borderWidth: 1,
    borderColor: themeColors.gray5,
    borderRadius: 8,
  },
  rowOn: { borderColor: themeColors.green, backgroundColor: themeColors.greenLightBackground },
  text: { flex: 1 },
});
