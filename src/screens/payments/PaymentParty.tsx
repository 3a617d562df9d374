/*
 * Shows a party as one row: initials in a round badge, then the name, the footer and, if given,
 * the amount due. It keeps no state and reads nothing from the store, so the caller decides the
 * wording, the amount and its colour.
 */
import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { themeColors, themeFontFamily } from '@/core/theme';
import { getInitialLetters } from '@/core/values';

type Props = {
  /**
   * May be left out, for which an empty party is used; the row then keeps its minimum height.
   */
  party?: { party_name?: string; party_footer?: string };
  /** What stands between the party and the business. */
  due?: { label: string; amount?: string; color?: string };
};

/** Whom a payment comes from or goes to. */
export const PaymentParty = ({ party = {}, due }: Props) => (
  <View style={styles.row}>
    <View aria-hidden style={styles.badge}>
      <AtomText
        text={getInitialLetters(party.party_name)}
        fontProperty={{ fontTheme: 'headline_3', customStyle: { color: themeColors.secondary } }}
      />
    </View>
    <View style={styles.texts}>
      <AtomText text={party.party_name} ellipsis theme="headline_3" />
      <AtomText text={party.party_footer} ellipsis theme="headline_5" />
      {due && (
        <View style={styles.due}>
          <AtomText
            text={`${due.label}: `}
            fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.gray4 } }}
          />
          <AtomText
            text={due.amount}
            fontProperty={{ fontTheme: 'headline_4', customStyle: { color: due.color, fontFamily: themeFontFamily.semi_bold } }}
          />
        </View>
      )}
    </View>
  </View>
);

/**
 * `texts` takes the width that the badge leaves, which gives long names an edge to be cut at.
 * `due` wraps, so an amount too wide for the line goes below its label.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray2,
    backgroundColor: themeColors.light,
  },
  badge: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 24,
    backgroundColor: themeColors.blueAccentBgSec,
  },
  texts: { flex: 1 },
  due: { flexDirection: 'row', flexWrap: 'wrap' },
});
