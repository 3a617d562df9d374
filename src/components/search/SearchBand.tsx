/*
 * Puts the shared search field in one of two bands: by default a padded one on the grey
 * background, with `isOverRows` one styled like a list row. That flag is taken out here, and the
 * other props reach the field.
 */
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';

import { listRow } from '@/components/lists/listRow';
import { MoleculeSearchField } from '@/components/MoleculeSearchField';
import { themeColors } from '@/core/theme';

type Props = ComponentProps<typeof MoleculeSearchField> & {
  /** The rows of a list follow at once. */
  isOverRows?: boolean;
};

/** The search field under a header. */
export const SearchBand = ({ isOverRows, ...field }: Props) => (
  <View style={isOverRows ? styles.row : styles.band}>
    <MoleculeSearchField {...field} />
  </View>
);

const styles = StyleSheet.create({
  band: { paddingHorizontal: 16, paddingVertical: 12, backgroundColor: themeColors.grayBackground },
  row: { ...listRow, paddingVertical: 8, backgroundColor: themeColors.light },
});
