/*
 * Draws a radio entry with the look of a list row; it holds no state, so the owner decides which
 * entry is checked.
 */
import { StyleSheet } from 'react-native';

import { listRow } from './lists/listRow';
import { MoleculeCheckboxGroup } from './MoleculeCheckboxGroup';

type Props = { name?: string; isChecked: boolean; onPress: () => void };

/** One entry of a list in which one is marked. */
export const RadioRow = ({ name, isChecked, onPress }: Props) => (
  <MoleculeCheckboxGroup isRadio isChecked={isChecked} inpLabel={name} containerStyles={styles.row} onPress={onPress} />
);

/**
 * The values after the spread win over those of `listRow`.
 */
const styles = StyleSheet.create({
  row: { ...listRow, paddingVertical: 16, borderRadius: 0 },
});
