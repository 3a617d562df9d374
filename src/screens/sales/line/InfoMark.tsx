import Info from 'lucide-react-native/icons/info';

import { AtomPressable } from '@/components/AtomPressable';
import { themeColors } from '@/core/theme';

type Props = { label: string; size?: number; onPress: () => void };

/** At the end of a field or its label: explains why it is as it is. */
export const InfoMark = ({ label, size = 20, onPress }: Props) => (
  <AtomPressable aria-label={label} onPress={onPress}>
    <Info size={size} color={themeColors.secondary} />
  </AtomPressable>
);
