import type { ReactNode } from 'react';
import type { LucideIcon } from 'lucide-react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { BillRowSection } from '@/components/BillRowSection';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { themeColors } from '@/core/theme';

export type DrawerOption = {
  title: string;
  details?: string;
  icon: LucideIcon;
  /** Of the icon. */
  color?: string;
  /** Beside the title. */
  tag?: ReactNode;
  onPress: () => void;
};

type Props = DrawerProps & {
  options: DrawerOption[];
  /** With it the titles stand out from their details. */
  theme?: 'primary';
};

/** Asks which of a few things to do. */
export const DrawerOptions = ({ options, theme, ...drawer }: Props) => (
  <MoleculeBottomDrawer {...drawer}>
    {options.map(({ title, details, icon: Icon, color, tag, onPress }) => (
      <BillRowSection
        key={title}
        title={title}
        theme={theme}
        tag={tag}
        details={details}
        leftIcon={<Icon size={24} color={color ?? themeColors.dark} />}
        rightIcon={<RowArrow />}
        onPress={onPress}
      />
    ))}
  </MoleculeBottomDrawer>
);
