/*
 * Draws one referred business as a row: a badge with its initials, its name, its owner and an
 * ending that depends on credited_flag. When the flag is set, the credited amount is shown, with a
 * missing amount counted as 0. Otherwise a press on the reminder calls onRemind; the row sends
 * nothing itself. The reminder's label includes the business name, so that a screen reader can
 * tell the rows' equal buttons apart.
 */
import { StyleSheet, View } from 'react-native';

import type { Followup } from '@/api/referral';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { listRow } from '@/components/lists/listRow';
import { themeColors } from '@/core/theme';
import { getInitialLetters, INR } from '@/core/values';

/** A business that registered with the key: its reward, or a way to remind its owner. */
export const FollowupRow = ({ followup, onRemind }: { followup: Followup; onRemind: () => void }) => (
  <View style={styles.row}>
    <View aria-hidden style={styles.badge}>
      <AtomText text={getInitialLetters(followup.business_name)} theme="headline_3" customStyles={styles.link} />
    </View>
    <View style={styles.texts}>
      <AtomText text={followup.business_name} fontProperty={ROW_FONT} />
      <AtomText text={`Owner: ${followup.business_user_name ?? ''}`} theme="headline_5" customStyles={styles.muted} />
      {followup.credited_flag ? (
        <AtomText text={`+ ${INR(followup.amount || 0)} Credited To Wallet`} theme="headline_4" customStyles={styles.credited} />
      ) : (
        <AtomPressable aria-label={`Remind Owner, ${followup.business_name ?? ''}`} onPress={onRemind} style={styles.remind}>
          <AtomText text="Remind Owner" fontProperty={ROW_FONT} customStyles={styles.link} />
          <RowArrow size={20} color={themeColors.secondary} />
        </AtomPressable>
      )}
    </View>
  </View>
);

/**
 * The badge's radius is half its side of 48, which makes it a circle. alignSelf keeps the
 * reminder's press area as wide as its content, not as wide as the column.
 */
const styles = StyleSheet.create({
  row: { ...listRow, flexDirection: 'row', gap: 12 },
  badge: {
    width: 48,
    height: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: themeColors.blueAccentBgSec,
  },
  texts: { flex: 1, gap: 2 },
  muted: { color: themeColors.gray4 },
  credited: { color: themeColors.greenDarkAccent },
  remind: { minHeight: 32, flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start' },
  link: { color: themeColors.secondary },
});
