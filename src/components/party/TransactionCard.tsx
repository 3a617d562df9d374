import type { ComponentType, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AtomPill } from '@/components/AtomPill';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, FACT_FONT, ROW_FONT, type FontProperty } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';

type Props = {
  /** The document's number, or in a day's list whose it is. */
  title: string;
  amount: string;
  amountColor?: string;
  /** What kind of document it is: a `BillTag` or an icon. */
  tag?: ReactNode;
  caption?: string;
  /** The date, or in a day's list the number. */
  detail?: string;
  /** To the right of the detail. */
  side?: ReactNode;
  children?: ReactNode;
  due?: { text: string; amount: string; color: string; remarks?: string; action?: ReactNode };
  onPress?: () => void;
};

/** By ear two cash sales of the same amount differ only in their number, which a day's list has as the detail. */
const nameOf = ({ title, detail, amount, due }: Props) =>
  [title, amount, detail, due && `${due.text}${due.amount}`].filter(Boolean).join(', ');

/** A bill, note or payment in the list of a party or a day. The whole card opens it, except the action beside its due. */
export const TransactionCard = (props: Props) => (
  <View style={styles.card}>
    {props.onPress ? <AtomPressable aria-label={nameOf(props)} onPress={props.onPress} style={StyleSheet.absoluteFill} /> : null}
    <View style={styles.rows} pointerEvents="none">
      <View style={styles.row}>
        <AtomText text={props.title} ellipsis fontProperty={ROW_FONT} customStyles={styles.shrinking} />
        <AtomText text={props.amount} fontProperty={ROW_FONT} customStyles={{ color: props.amountColor ?? themeColors.dark }} />
      </View>
      <View style={styles.row}>
        {props.tag ?? <View />}
        <AtomText text={props.caption} theme="headline_5" />
      </View>
      {props.detail || props.side ? (
        <View style={styles.row}>
          <AtomText text={props.detail} ellipsis theme="headline_5" customStyles={styles.shrinking} />
          {props.side}
        </View>
      ) : null}
      {props.children}
    </View>
    {props.due ? (
      <View style={styles.due} pointerEvents="box-none">
        <View style={styles.shrinking} pointerEvents="none">
          <View style={styles.amount}>
            <AtomText text={props.due.text} theme="headline_4" />
            <AtomText text={props.due.amount} fontProperty={ROW_FONT} customStyles={{ color: props.due.color }} />
          </View>
          <AtomText text={props.due.remarks} theme="headline_5" />
        </View>
        {props.due.action}
      </View>
    ) : null}
  </View>
);

export const orDash = (text: string | undefined) => text || '-';

/** Who and when: a day's list names the party, a party's list the date. */
export const transactionHead = (isViewByDate: boolean | undefined, party?: string, number?: string, date?: string) =>
  isViewByDate ? { title: orDash(party), detail: orDash(number) } : { title: orDash(number), detail: `Date: ${orDash(date)}` };

/** How a payment stands, where its mode says so. */
const modeColors: Record<string, string> = {
  overdue: themeColors.red,
  paid: themeColors.green,
  due: themeColors.orange,
};

export const PaymentMode = ({ mode }: { mode?: string | null }) => (
  <View style={styles.mode}>
    <AtomText text="Mode: " theme="headline_4" />
    <AtomText
      text={mode}
      ellipsis
      fontProperty={FACT_FONT}
      customStyles={{ color: modeColors[mode?.toLowerCase() ?? ''] ?? themeColors.dark, flexShrink: 1 }}
    />
  </View>
);

type DueActionProps = { icon: ComponentType<{ size: number; color: string }>; text: string; onPress: () => void };

/** What can be done about a due. */
export const DueAction = ({ icon: Icon, text, onPress }: DueActionProps) => (
  <AtomPressable onPress={onPress} style={styles.action}>
    <Icon size={20} color={themeColors.secondary} />
    <AtomText text={text} fontProperty={ROW_FONT} customStyles={styles.link} />
  </AtomPressable>
);

const tags = {
  invoice: [themeColors.blueAccentBgSec, themeColors.secondary],
  challan: [themeColors.yellowLight, themeColors.darkBrown],
  other: [themeColors.greenBg, themeColors.greenDark],
} as const;

const tagFont = (color: string): FontProperty => ({
  customStyle: { color, fontFamily: themeFontFamily.medium, fontSize: 12, lineHeight: 22 },
});

export const TransactionTag = ({ kind, text }: { kind: keyof typeof tags; text: string }) => (
  <AtomPill text={text} color={tags[kind][0]} height={22} fontProperty={tagFont(tags[kind][1])} />
);

/** What kind of bill it is. */
export function BillTag({ isChallan, type }: { isChallan?: boolean; type?: string }) {
  if (isChallan) return <TransactionTag kind="challan" text={ovStrings.bills.delivery_challan} />;
  if (type?.toLowerCase() === 'tax invoice') return <TransactionTag kind="invoice" text="Tax Invoice" />;
  return <TransactionTag kind="other" text={type || 'Bill of Supply'} />;
}

const styles = StyleSheet.create({
  card: { borderBottomWidth: 4, borderBottomColor: themeColors.grayBackground, backgroundColor: themeColors.light },
  rows: { gap: 3, paddingHorizontal: 16, paddingVertical: 12 },
  row: { minHeight: 22, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  shrinking: { flexShrink: 1 },
  due: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    marginHorizontal: 16,
    marginTop: -4,
    paddingTop: 8,
    paddingBottom: 12,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray2,
  },
  amount: { flexDirection: 'row', flexWrap: 'wrap' },
  mode: { flexDirection: 'row' },
  action: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
  link: { color: themeColors.secondary },
});
