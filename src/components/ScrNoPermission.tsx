import { StyleSheet, View } from 'react-native';
import Lock from 'lucide-react-native/icons/lock';

import { themeColors } from '@/core/theme';

import { MoleculeEmptyList } from './MoleculeEmptyList';

/** Stands in the place of a tab's screens that the user may not see. */
export const ScrNoPermission = () => (
  <View style={styles.screen}>
    <MoleculeEmptyList icon={Lock} text="You don't have Permission to View" note="Contact Owner" />
  </View>
);

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: themeColors.light } });
