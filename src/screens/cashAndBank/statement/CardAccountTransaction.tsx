import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SvgUri } from 'react-native-svg';
import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import UserRound from 'lucide-react-native/icons/user-round';

import type { StatementRow } from '@/api/accountEntries';
import { AtomPill } from '@/components/AtomPill';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { listRow } from '@/components/lists/listRow';
import { themeColors, themeFontFamily } from '@/core/theme';
import { customMoment, INR } from '@/core/values';

const Picture = ({ address }: { address?: string }) => {
  const [hasFailed, setHasFailed] = useState(false);
  return address && !hasFailed ? (
    <SvgUri uri={address} width={56} height={56} onError={() => setHasFailed(true)} />
  ) : (
    <View style={styles.tile}>
      <ArrowLeftRight size={24} color={themeColors.secondary} />
    </View>
  );
};

const Line = ({ label, value }: { label: string; value?: string }) =>
  value ? (
    <View style={styles.line}>
      <AtomText text={label} theme="headline_5" customStyles={styles.muted} />
      <AtomText text={value} ellipsis theme="headline_5" customStyles={styles.value} />
    </View>
  ) : null;

/** One entry of an account's statement. */
export function CardAccountTransaction({
  account_txn: entry,
  onItemPressed,
}: {
  account_txn: StatementRow;
  onItemPressed: () => void;
}) {
  const isCredit = (entry.amount ?? 0) > 0;
  return (
    <AtomPressable onPress={onItemPressed} style={styles.card}>
      <View style={styles.top}>
        <AtomPill text={entry.txn_type} color={entry.txn_color} />
        {entry.business_user_name ? (
          <View style={styles.user}>
            <AtomText
              text={`By ${entry.business_user_name}`}
              ellipsis
              theme="headline_5"
              customStyles={[styles.muted, styles.shrinking]}
            />
            <UserRound size={12} color={themeColors.gray4} />
          </View>
        ) : null}
      </View>
      <View style={styles.body}>
        <Picture address={entry.pay_accs_txn_img_url_mobile} />
        <View style={styles.details}>
          <View style={styles.line}>
            <AtomText text={isCredit ? 'From: ' : 'To: '} theme="headline_4" />
            <AtomText
              text={entry.txn_narration_header}
              ellipsis
              theme="headline_4"
              customStyles={[styles.strong, styles.value]}
            />
          </View>
          <AtomText text={entry.txn_narration_footer} ellipsis theme="headline_5" customStyles={styles.muted} />
          <Line label="Txn UTR: " value={entry.transaction_utr} />
          <Line label="Txn Date: " value={customMoment(entry.transaction_date)?.format('DD-MMM-YY hh:mm A')} />
          <View style={styles.amounts}>
            <View>
              <AtomText text="Credit/Debit" theme="headline_5" customStyles={styles.muted} />
              <AtomText
                text={`${INR(entry.transaction_amount)} ${isCredit ? 'Cr' : 'Dr'}`}
                theme="headline_4"
                customStyles={[styles.strong, { color: isCredit ? themeColors.greenDarkAccent : themeColors.red }]}
              />
            </View>
            <View style={styles.right}>
              <AtomText text="Balance" theme="headline_5" customStyles={styles.muted} />
              <AtomText text={INR(entry.balance)} theme="headline_4" customStyles={styles.strong} />
            </View>
          </View>
        </View>
      </View>
    </AtomPressable>
  );
}

const styles = StyleSheet.create({
  card: { ...listRow, gap: 8, backgroundColor: themeColors.light },
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  user: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 4 },
  shrinking: { flexShrink: 1 },
  body: { flexDirection: 'row', gap: 12 },
  tile: {
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: themeColors.blueAccentBgSec,
  },
  details: { flex: 1 },
  line: { flexDirection: 'row', alignItems: 'center' },
  value: { flex: 1 },
  muted: { color: themeColors.gray4 },
  strong: { fontFamily: themeFontFamily.semi_bold },
  amounts: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 12, marginTop: 4 },
  right: { flexGrow: 1, alignItems: 'flex-end' },
});
