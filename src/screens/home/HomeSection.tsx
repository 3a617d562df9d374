/*
 * Lays out a block with a heading, an optional subtitle and an optional link to the full list, and
 * puts the children below.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, LINK_FONT, NOTE_FONT } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

/**
 * onSeeAll decides both whether the link exists and what it does. The link's label includes the
 * title, so that a screen reader can tell the links of several sections apart.
 */
type Props = { title: string; subtitle?: string; onSeeAll?: () => void; children?: ReactNode };

/** A block of the home screen below its heading. */
export const HomeSection = ({ title, subtitle, onSeeAll, children }: Props) => (
  <View style={styles.section}>
    <View style={styles.head}>
      <View style={styles.texts}>
        <AtomText role="heading" text={title} fontProperty={{ fontTheme: 'headline_3' }} />
        {subtitle && <AtomText text={subtitle} fontProperty={NOTE_FONT} />}
      </View>
      {onSeeAll && (
        <AtomPressable onPress={onSeeAll} aria-label={`${ovStrings.dashboard.see_all}: ${title}`} style={styles.link}>
          <AtomText text={ovStrings.dashboard.see_all} fontProperty={LINK_FONT} />
          <RowArrow size={20} color={themeColors.secondary} />
        </AtomPressable>
      )}
    </View>
    {children}
  </View>
);

/**
 * Only the head has side padding. Children start at the screen's edge and bring their own, as the
 * panel in HomeCompanyInfo does.
 */
const styles = StyleSheet.create({
  section: { gap: 12, paddingVertical: 16, backgroundColor: themeColors.light },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16 },
  texts: { flex: 1 },
  link: { flexDirection: 'row', alignItems: 'center', minHeight: 32 },
});
