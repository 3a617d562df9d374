/*
 * Draws a coloured square of 48 by 48 that holds either an icon or a short text. An icon wins over
 * both texts, and given `initials` win over those worked out from the name. The square is hidden
 * from screen readers, so the row around it has to say whose it is.
 */
import { StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';

import { AtomText, type FontProperty } from '@/components/AtomText';
import { themeColors } from '@/core/theme';
import { getNameInitials } from '@/core/values';

/**
 * Only undefined or null `initials` fall back to the name: an empty text counts as given.
 */
type Props = { name?: string | null; initials?: string; icon?: LucideIcon; color?: string; initialsColor?: string };

/** Stands for a customer, distributor or patient at the left of a row: the initials of the name, or an icon. */
export const PartyTile = ({ name, initials, icon: Icon, color = themeColors.blueAccentBgSec, initialsColor }: Props) => (
  <View aria-hidden style={[styles.tile, { backgroundColor: color }]}>
    {Icon ? (
      <Icon size={24} color={themeColors.secondary} />
    ) : (
      <AtomText
        text={initials ?? getNameInitials(name)}
        fontProperty={initialsFont}
        customStyles={initialsColor && { color: initialsColor }}
      />
    )}
  </View>
);

const initialsFont: FontProperty = { fontTheme: 'headline_3', customStyle: { color: themeColors.secondary } };

const styles = StyleSheet.create({
  tile: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center', borderRadius: 8 },
});
