/*
 * Wraps the shared search field in a padded band with a line along its lower edge, and hands its
 * props on unchanged, so that text and callbacks stay with the caller.
 */
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';

import { MoleculeSearchField } from '@/components/MoleculeSearchField';
import { themeColors } from '@/core/theme';

/** The search field right above the rows of a list. */
export const ListSearch = (field: ComponentProps<typeof MoleculeSearchField>) => (
  <View style={styles.band}>
    <MoleculeSearchField {...field} />
  </View>
);

const styles = StyleSheet.create({
  band: {
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray8,
    backgroundColor: themeColors.light,
  },
});
