import ChevronRight from 'lucide-react-native/icons/chevron-right';

import { themeColors } from '@/core/theme';

/** The arrow at the end of a row that opens something: its tip meets the edge of the text above and below. */
export const RowArrow = ({ color = themeColors.gray4, size = 24 }: { color?: string; size?: number }) => (
  <ChevronRight size={size} color={color} style={{ marginRight: -5 }} />
);
