/*
 * Lays out a row of equally wide actions, each an icon above its label. Two separate conditions
 * block a press: `isReady` holds back the whole row, while `isBusy` holds back one action and puts
 * a spinner in place of its icon.
 */
import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { themeColors, themeFontFamily } from '@/core/theme';

/**
 * The label is also the React key, so two actions in one row must not share it.
 */
type DocumentAction = { label: string; icon: ReactNode; isBusy?: boolean; onPress: () => void };

/**
 * `as const` keeps the theme name a literal type; as a plain string it would no longer fit a prop
 * that takes only known names.
 */
const font = { fontTheme: 'headline_5' as const, customStyle: { fontFamily: themeFontFamily.medium } };

/** What can be done with an invoice or receipt, side by side. Without its record nothing can. */
export const DocumentActions = ({ actions, isReady }: { actions: DocumentAction[]; isReady: boolean }) => (
  <View style={styles.row}>
    {actions.map(({ label, icon, isBusy, onPress }, index) => (
      <View key={label} style={[styles.cell, index > 0 && styles.parted]}>
        <AtomPressable
          aria-busy={isBusy}
          disabled={!isReady || isBusy}
          onPress={onPress}
          style={[styles.action, !isReady && styles.waiting]}
        >
          {isBusy ? <ActivityIndicator size={20} color={themeColors.secondary} /> : icon}
          <AtomText text={label} ellipsis maxGrowth={1.2} fontProperty={font} />
        </AtomPressable>
      </View>
    ))}
  </View>
);

/**
 * The dividing line belongs to the cell and is skipped for the first, so three actions get two
 * lines. Only a row that is not ready is faded; a busy action keeps its full strength.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: themeColors.gray2,
  },
  cell: { flex: 1, minHeight: 44 },
  parted: { borderLeftWidth: 1, borderLeftColor: themeColors.gray8 },
  action: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 4 },
  waiting: { opacity: 0.4 },
});
