import { StyleSheet } from 'react-native';

/** How the form's fields stand: one below the other, short ones in pairs. */
export const fieldRows = StyleSheet.create({
  block: { paddingHorizontal: 16 },
  /** Under a section's row. */
  first: { paddingTop: 12 },
  row: { flexDirection: 'row', gap: 16 },
  half: { flex: 1 },
});
