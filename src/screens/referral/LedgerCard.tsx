/*
 * Draws one wallet entry as a card. Whether the entry has a debit is settled first, and that one
 * answer picks the arrow, colour, heading, amount and detail lines, so they cannot contradict each
 * other.
 */
import { StyleSheet, View } from 'react-native';
import ArrowDownLeft from 'lucide-react-native/icons/arrow-down-left';
import ArrowUpRight from 'lucide-react-native/icons/arrow-up-right';

import type { ReferralEntry } from '@/api/referral';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { listRow } from '@/components/lists/listRow';
import { themeColors } from '@/core/theme';
import { customMoment, INR, readAmount } from '@/core/values';

/** What came into the wallet for a referred business, or went out against an invoice. */
export function LedgerCard({ entry }: { entry: ReferralEntry }) {
  // A debit of 250 makes the card a red "Redeemed" showing 250; with a debit of 0 and a credit of
  // 100 it is a green "Deposited" showing 100.
  const isRedeemed = readAmount(entry.debit) > 0;
  const Arrow = isRedeemed ? ArrowUpRight : ArrowDownLeft;
  const color = isRedeemed ? themeColors.red : themeColors.greenDarkAccent;
  // The texts also serve as React keys below, together with the "Added" line. Their differing
  // beginnings keep them distinct even when the values are missing.
  const lines = isRedeemed
    ? ['Against Invoice Payment', `INVOICE NO :  ${entry.invoice_no ?? ''}`]
    : [`For ${entry.business_name ?? ''}`, `Amt Paid: ${entry.invoice_amount ?? ''}`];
  // If customMoment returns nothing for the date, a dash takes its place.
  const added = customMoment(entry.transaction_date)?.format('DD-MMM-YYYY hh:mm A') ?? '-';
  return (
    <View style={styles.card}>
      <View style={[styles.badge, isRedeemed ? styles.redeemed : styles.deposited]}>
        <Arrow size={24} color={color} />
      </View>
      <View style={styles.texts}>
        <View style={styles.first}>
          <AtomText text={isRedeemed ? 'Redeemed' : 'Deposited'} fontProperty={ROW_FONT} />
          {/* Of an amount that is missing nothing is shown, not even a zero. */}
          <AtomText
            text={INR((isRedeemed ? entry.debit : entry.credit) ?? null)}
            fontProperty={ROW_FONT}
            customStyles={{ color }}
          />
        </View>
        {[...lines, `Added: ${added}`].map((line) => (
          <AtomText key={line} text={line} theme="headline_5" />
        ))}
      </View>
    </View>
  );
}

/**
 * redeemed and deposited add just the background; size and shape come from badge.
 */
const styles = StyleSheet.create({
  card: { ...listRow, flexDirection: 'row', gap: 12 },
  badge: { width: 48, height: 48, borderRadius: 8, alignItems: 'center', justifyContent: 'center' },
  redeemed: { backgroundColor: themeColors.pinkLightBg },
  deposited: { backgroundColor: themeColors.greenLightBackground },
  texts: { flex: 1, gap: 2 },
  first: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
});
