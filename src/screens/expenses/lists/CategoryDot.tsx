import { View } from 'react-native';

/** The colour by which a category is found again in a list. */
export const CategoryDot = ({ color }: { color: string }) => (
  <View aria-hidden style={{ width: 12, height: 12, borderRadius: 6, backgroundColor: color }} />
);
