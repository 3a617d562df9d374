import Info from 'lucide-react-native/icons/info';

import { AtomPressable } from '@/components/AtomPressable';
import { themeColors } from '@/core/theme';

/** At the end of a field: explains why it is as it is. */
export const InfoMark = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <AtomPressable aria-label={label} onPress={onPress}>
    <Info size={20} color={themeColors.secondary} />
  </AtomPressable>
);
