import type { LucideIcon } from 'lucide-react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { BillRowSection } from '@/components/BillRowSection';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { themeColors } from '@/core/theme';

export type DrawerOption = {
  title: string;
  details?: string;
  icon: LucideIcon;
  onPress: () => void;
};

/** Asks which of a few things to do. */
export const DrawerOptions = ({ options, ...drawer }: DrawerProps & { options: DrawerOption[] }) => (
  <MoleculeBottomDrawer {...drawer}>
    {options.map(({ title, details, icon: Icon, onPress }) => (
      <BillRowSection
        key={title}
        title={title}
        details={details}
        leftIcon={<Icon size={24} color={themeColors.dark} />}
        rightIcon={<RowArrow />}
        onPress={onPress}
      />
    ))}
  </MoleculeBottomDrawer>
);
