/*
 * Draws the rows for found bills, parties and compositions, each with the searched text
 * highlighted in its name or number. A bill's row gets its tag through kindOf and its open amount
 * through paymentStatus, while a party's row is put together from facts and handed to
 * PartyBalanceRow. The rows keep no state: the press is passed in by the caller.
 */
import { StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';
import MapPin from 'lucide-react-native/icons/map-pin';
import Phone from 'lucide-react-native/icons/phone';
import Truck from 'lucide-react-native/icons/truck';
import UserRound from 'lucide-react-native/icons/user-round';

import type { FoundBill, FoundComposition, FoundParty } from '@/api/search';
import { AtomHighlightText } from '@/components/AtomHighlightText';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { listRow } from '@/components/lists/listRow';
import { PartyBalanceRow } from '@/components/lists/PartyBalanceRow';
import { TransactionTag } from '@/components/party/TransactionCard';
import { TagInStock } from '@/components/TagInStock';
import { TagMedicineRX } from '@/components/TagMedicineRX';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { getDateFromYYYYMMDD, getNameInitials, INR, readAmount } from '@/core/values';

type Props<Item> = { item: Item; searchText: string; onPress: () => void };

/**
 * The keys are in small letters because kindOf lowers what it looks up. A kind that is not listed
 * gets no tag.
 */
const tags: Record<string, { kind: 'invoice' | 'challan' | 'other'; text: string }> = {
  sales: { kind: 'invoice', text: 'Sale' },
  purchases: { kind: 'challan', text: 'Purchase' },
  'payment in': { kind: 'other', text: 'Payment In' },
  'payment out': { kind: 'other', text: 'Payment Out' },
};

/**
 * "Payment In" becomes "payment in", and a bill without a kind becomes an empty text, which
 * matches no tag.
 */
const kindOf = ({ txn_type }: FoundBill) => txn_type?.toLowerCase() ?? '';

/** What is still open on a bill. A sale's balance is to be received, any other's to be paid; a challan has the mode "". */
function paymentStatus(bill: FoundBill) {
  const { dashboard, parties } = ovStrings;
  // A missing balance counts as 0, so such a bill is shown as settled.
  const open = readAmount(bill.balance_due ?? 0);
  if (open === 0) {
    // A mode such as "Cash" is shown after the label paid_by. A mode of null or undefined shows
    // the word for paid without a label. The ?? leaves an empty mode empty, where || would turn it
    // into paid.
    return { label: bill.payment_mode ? dashboard.paid_by : undefined, value: bill.payment_mode ?? dashboard.paid };
  }
  // Compares two yes-or-no values, so a negative balance turns the direction round. A sale with
  // 500 open is to be received and one with -200 to be paid; a purchase with 500 is to be paid and
  // one with -200 to be received. The sign is then dropped by Math.abs, as the label already tells
  // it.
  const isComing = open > 0 === (kindOf(bill) === 'sales');
  return {
    label: isComing ? parties.you_ll_receive : parties.you_ll_pay,
    value: INR(Math.abs(open)),
    color: isComing ? themeColors.greenDarkAccent : themeColors.red,
  };
}

export function InvoiceItem({ item, searchText, onPress }: Props<FoundBill>) {
  // Can be undefined although the Record type does not say so, which is why it is checked before
  // TransactionTag gets it.
  const tag = tags[kindOf(item)];
  // A settled bill has no color, and its value keeps that of the font.
  const { label, value, color } = paymentStatus(item);
  return (
    <AtomPressable onPress={onPress} style={styles.row}>
      <View style={styles.line}>
        <AtomHighlightText
          text={item.txn_no}
          matchText={searchText}
          ellipsis
          fontProperty={ROW_FONT}
          customTextStyle={styles.shrinking}
        />
        <AtomText text={INR(readAmount(item.txn_amount ?? 0))} fontProperty={ROW_FONT} />
      </View>
      <View style={styles.line}>{tag ? <TransactionTag {...tag} /> : null}</View>
      <View style={styles.line}>
        <AtomText text={getDateFromYYYYMMDD(item.txn_date) ?? '-'} theme="headline_5" />
        <View style={styles.status}>
          <AtomText text={label} theme="headline_5" />
          <AtomText text={value} ellipsis fontProperty={ROW_FONT} customStyles={[styles.shrinking, color && { color }]} />
        </View>
      </View>
    </AtomPressable>
  );
}

/** A customer, or a distributor when there is no customer's id. */
export function PartyItem({ item, searchText, onPress }: Props<FoundParty>) {
  const { customer_gender, customer_age_txt, last_transaction_on: last } = item;
  // Parts that are missing leave no stray separator: "Male" and "34" give "Male | 34", "Male"
  // alone gives "Male", and neither gives an empty text.
  const person = [customer_gender, customer_age_txt].filter(Boolean).join(' | ');
  // The customer's id decides the icons, the facts, the identity and isOfDistributor together, so
  // a row never mixes both kinds.
  const facts = item.customer_id
    ? [
        { icon: Phone, text: item.party_mobile_number },
        { icon: UserRound, text: 'Customer' },
      ]
    : [
        { icon: MapPin, text: item.distributor_district },
        { icon: Truck, text: 'Distributor' },
      ];
  // The third fact is the last transaction. Without a date its text stays empty instead of having
  // dayjs format a missing value. A distributor's missing GSTIN is turned from null into
  // undefined.
  return (
    <PartyBalanceRow
      name={item.party_name}
      initials={getNameInitials(item.party_name)}
      isOfDistributor={!item.customer_id}
      matchText={searchText}
      balance={item.net_payable}
      facts={[...facts, { text: last && `${ovStrings.parties.last_txn}: ${dayjs(last).format('DD MMM, YYYY')}` }]}
      identity={item.customer_id ? person : (item.distributor_gstin ?? undefined)}
      onPress={onPress}
    />
  );
}

export const CompositionItem = ({ item, searchText, onPress }: Props<FoundComposition>) => (
  <AtomPressable onPress={onPress} style={styles.row}>
    <AtomHighlightText text={item.composition_name} matchText={searchText} fontProperty={ROW_FONT} />
    <View style={styles.tags}>
      <TagInStock is_in_stock={item.is_in_stock} is_stock_in_out={item.is_stock_in_out} />
      <TagMedicineRX tag={item.prescription_type} />
    </View>
  </AtomPressable>
);

/**
 * The minHeight of a line keeps a bill's row equally high when it has no tag.
 */
const styles = StyleSheet.create({
  row: { ...listRow, gap: 4, backgroundColor: themeColors.light },
  line: { minHeight: 22, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  status: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 6 },
  shrinking: { flexShrink: 1 },
  tags: { flexDirection: 'row', alignItems: 'center', gap: 12 },
});
