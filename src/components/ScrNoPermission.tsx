/*
 * Fills the place of a screen with a lock and a fixed message, and runs `useRightsAgain` for as
 * long as it is mounted.
 */
import { StyleSheet, View } from 'react-native';
import Lock from 'lucide-react-native/icons/lock';

import { useRightsAgain } from '@/core/refusals';
import { themeColors } from '@/core/theme';

import { MoleculeEmptyList } from './MoleculeEmptyList';

/** Stands in the place of what the user may not see. */
export function ScrNoPermission() {
  // Passed a constant true, since this component is only drawn where access is refused.
  useRightsAgain(true);
  return (
    <View style={styles.screen}>
      <MoleculeEmptyList icon={Lock} text="You don't have Permission to View" note="Contact Owner" />
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: themeColors.light } });
