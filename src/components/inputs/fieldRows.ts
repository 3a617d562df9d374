import { StyleSheet } from 'react-native';

import { textGrowth } from '@/core/textGrowth';

/** A date needs it beside its icon. Larger texts need more, and a field that has not so much goes below the other. */
const LEAST_WIDTH = 130 * textGrowth;
const isGrown = textGrowth > 1;

/** How the form's fields stand: one below the other, short ones in pairs. */
export const fieldRows = StyleSheet.create({
  block: { paddingHorizontal: 16 },
  /** Under a section's row. */
  first: { paddingTop: 12 },
  row: { flexDirection: 'row', columnGap: 16, flexWrap: isGrown ? 'wrap' : 'nowrap' },
  half: { flex: 1, minWidth: isGrown ? LEAST_WIDTH : undefined },
});
