import { StyleSheet } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';

import { themeColors } from '@/core/theme';

import { MoleculeCollapseButton } from './MoleculeCollapseButton';

type Props = { label: string; icon: LucideIcon; onPress: () => void };

/** Floats in the middle over the end of a list, which leaves room for it. */
export const RoundButton = ({ label, icon: Icon, onPress }: Props) => (
  <MoleculeCollapseButton
    is_collapsed
    button_text={label}
    ButtonImage={<Icon size={24} color={themeColors.light} />}
    button_styles={styles.button}
    onPress={onPress}
  />
);

const styles = StyleSheet.create({ button: { right: 'auto', alignSelf: 'center', width: 56, paddingHorizontal: 0 } });
