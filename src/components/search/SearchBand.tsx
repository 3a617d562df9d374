import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';

import { MoleculeSearchField } from '@/components/MoleculeSearchField';
import { themeColors } from '@/core/theme';

/** The search field under a header. */
export const SearchBand = (field: ComponentProps<typeof MoleculeSearchField>) => (
  <View style={styles.band}>
    <MoleculeSearchField {...field} />
  </View>
);

const styles = StyleSheet.create({
  band: { paddingHorizontal: 16, paddingVertical: 12, backgroundColor: themeColors.grayBackground },
});
