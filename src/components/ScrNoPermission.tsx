import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Lock from 'lucide-react-native/icons/lock';

import { fetchUserRights } from '@/core/session';
import { themeColors } from '@/core/theme';

import { MoleculeEmptyList } from './MoleculeEmptyList';

/** Stands in the place of what the user may not see, and gives way to it if the owner has allowed it since. */
export function ScrNoPermission() {
  useEffect(() => void fetchUserRights(), []);
  return (
    <View style={styles.screen}>
      <MoleculeEmptyList icon={Lock} text="You don't have Permission to View" note="Contact Owner" />
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: themeColors.light } });
