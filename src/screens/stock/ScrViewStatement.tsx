/*
 * Shows the stock movements of one product over a range of days that starts with the last seven.
 * The range is part of the query given to useLoaded, so picking other days brings another
 * statement; the opening balance stands above the list and the closing balance in the bottom bar,
 * both from that same reply. Each row is an Entry, which opens its sale or purchase through
 * openDocument when it has one that may be opened. The type of a movement is compared in lower
 * case through kindOf, on which tag, tap and target screen depend alike.
 */
import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import FileText from 'lucide-react-native/icons/file-text';
import Pencil from 'lucide-react-native/icons/pencil';

import { getStockStatement, type StatementEntry } from '@/api/stockDetails';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { CaptionColumns } from '@/components/CaptionColumns';
import { daysOfOption } from '@/components/inputs/dateRanges';
import { MoleculeDateRangeSelector } from '@/components/MoleculeDateRangeSelector';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { TransactionTag } from '@/components/party/TransactionCard';
import { useLoaded } from '@/core/hooks/useLoaded';
import { lastDays, useDays } from '@/core/hooks/useToday';
import { viewPurchase } from '@/core/purchases/openPurchase';
import { viewSale } from '@/core/sales/openSale';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { customMoment, localDay, toNumber } from '@/core/values';
import { backToHere } from '@/navigation/navigation';

import type { DetailsWay } from './stockRoutes';
import { useOwnStock } from './useOwnStock';

const { stock: texts } = ovStrings;

/**
 * Serves twice: the value picks the look of the tag, and the mere presence of a key lets Entry
 * make its row tappable. A key added here therefore also needs its branch in openDocument, or the
 * tap would do nothing.
 */
const kinds: Record<string, 'invoice' | 'challan'> = { sale: 'invoice', purchase: 'challan' };
/**
 * A type of 'SALE' becomes 'sale' and gets the 'invoice' tag; a missing type becomes an empty
 * text, which is no key of kinds, so its tag is 'other' and its row can't be tapped.
 */
const kindOf = ({ txn_type }: StatementEntry) => txn_type?.toLowerCase() ?? '';

/**
 * The same txn_id is passed as sale_id or as purchase_id depending on the kind, and backToHere()
 * is worked out at the tap so that the opened document has its way back. An entry without an id,
 * or of another kind, opens nothing.
 */
function openDocument(entry: StatementEntry) {
  if (!entry.txn_id) return;
  if (kindOf(entry) === 'sale') viewSale({ sale_id: entry.txn_id }, backToHere());
  if (kindOf(entry) === 'purchase') viewPurchase({ purchase_id: entry.txn_id }, backToHere());
}

/** What came and went of one product over some days, with the balance after each movement. */
export function ScrViewStatement({ route }: { route: { params?: DetailsWay } }) {
  // Missing params count as not being over a sale, so sale rows can then be opened.
  const isOverSale = Boolean(route.params?.isOverSale);
  const { medicine_id } = useOwnStock();
  // The range is given as a function of today, here and again when the user picks one, so the hook
  // supplies the day it is reckoned from.
  const [days, chooseDays] = useDays((today) => lastDays(today, 7));
  const [isPicking, setIsPicking] = useState(false);
  // The two days are spread into the query beside the product. Until data is there the balances
  // get undefined and show '-', while a loaded statement whose balance is null shows 0.
  const { data, failure, tryAgain } = useLoaded(getStockStatement, { medicine_id, ...days });
  const shownDay = (date: string) => dayjs(date).format('DD MMM, YYYY');
  // The first and last timeline entries are cut off, so five entries give three rows, and two or
  // fewer give the empty text. With no data the list shows the skeleton as long as failure is
  // undefined, then the message with its retry.
  return (
    <MoleculeScreen
      title={texts.view_statement}
      helpSection={false}
      bottomBar={
        <>
          <Balance caption={texts.closing_balance} units={data && (data.closing_balance ?? 0)} />
          <AtomPressable onPress={() => setIsPicking(true)} style={styles.range}>
            <CalendarDays size={20} color={themeColors.dark} />
            <AtomText text={`${shownDay(days.from_date)} - ${shownDay(days.to_date)}`} fontProperty={ROW_FONT} />
            <View style={styles.edit}>
              <Pencil size={20} color={themeColors.secondary} />
            </View>
          </AtomPressable>
        </>
      }
    >
      <Balance caption={texts.opening_balance} units={data && (data.opening_balance ?? 0)} />
      <FlatList
        // Between the entries that stand for the balances.
        data={data?.timelines?.slice(1, -1) ?? []}
        keyExtractor={(_, index) => String(index)}
        renderItem={({ item }) => <Entry entry={item} isOverSale={isOverSale} />}
        ListEmptyComponent={
          data ? (
            <MoleculeEmptyList text="A little empty here" icon={FileText} />
          ) : failure === undefined ? (
            <AtomSkeletonLoader type="list" />
          ) : (
            <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
          )
        }
        contentContainerStyle={styles.content}
      />
      <MoleculeDateRangeSelector
        isModalVisible={isPicking}
        modalTitle={ovStrings.more.businessReport.select_date_range}
        closeButtonText={ovStrings.dismiss}
        selectedRange={days}
        onCloseModal={() => setIsPicking(false)}
        onPress={(chosen) => {
          // Closes the picker whichever range was chosen, also when it is the one already shown.
          setIsPicking(false);
          chooseDays((today) => daysOfOption(chosen, today));
          // Other days are asked for by themselves.
          if (JSON.stringify(daysOfOption(chosen, localDay())) === JSON.stringify(days)) tryAgain();
        }}
      />
    </MoleculeScreen>
  );
}

/** Nothing is known of it before it has come. */
const Balance = ({ caption, units }: { caption: string; units?: number }) => (
  <View style={styles.balance}>
    <AtomText text={caption} fontProperty={ROW_FONT} />
    <AtomText text={units === undefined ? '-' : `${units} ${texts.units}`} fontProperty={ROW_FONT} />
  </View>
);

/**
 * One movement: its type and who added it, then document number and day, then batch, change and
 * balance. Missing texts show as '-'.
 */
function Entry({ entry, isOverSale }: { entry: StatementEntry; isOverSale: boolean }) {
  // The sign carries the direction: 3 shows as '3 Cr' in green and -5 as '5 Dr' in red. A missing
  // change counts as 0.
  const change = toNumber(entry.txn_qty_change ?? 0, false, true);
  // Needs an id, a kind that openDocument knows, and, over a sale, a kind other than 'sale': the
  // bill being typed underneath must not give way to another one. Purchases stay open to a tap
  // there.
  const canOpen = Boolean(entry.txn_id) && kindOf(entry) in kinds && !(isOverSale && kindOf(entry) === 'sale');
  const content = (
    <>
      <View style={styles.line}>
        <TransactionTag kind={kinds[kindOf(entry)] ?? 'other'} text={entry.txn_type || '-'} />
        <AtomText
          text={`${texts.added_by} ${entry.added_by || '-'}`}
          ellipsis
          theme="headline_5"
          customStyles={styles.shrinking}
        />
      </View>
      <View style={[styles.line, styles.ruled]}>
        <AtomText text={entry.invoice_no || '-'} ellipsis fontProperty={ROW_FONT} customStyles={styles.shrinking} />
        <AtomText text={customMoment(entry.txn_date)?.format('MMM DD, YYYY') ?? '-'} theme="headline_5" />
      </View>
      <CaptionColumns
        columns={[
          { caption: texts.batch_no, value: entry.batch_no || '-' },
          {
            caption: texts.credit_debit,
            value: `${Math.abs(change)} ${change > 0 ? 'Cr' : 'Dr'}`,
            color: change > 0 ? themeColors.green : themeColors.redError,
          },
          { caption: texts.balance, value: `${entry.balance ?? '-'} ${texts.units}` },
        ]}
      />
    </>
  );
  // Both branches share content and style, so rows look alike; a row that leads nowhere is a plain
  // View and doesn't react to touch.
  return canOpen ? (
    <AtomPressable onPress={() => openDocument(entry)} style={styles.entry}>
      {content}
    </AtomPressable>
  ) : (
    <View style={styles.entry}>{content}</View>
  );
}

/**
 * flexGrow on the content lets the empty, loading and failure views fill the height of the list.
 * The shrinking texts give way to what stands beside them, so a long name or number is cut and the
 * day or tag stays whole.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  balance: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
    backgroundColor: themeColors.gray7,
  },
  range: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray2,
  },
  edit: { marginLeft: 'auto' },
  entry: {
    alignItems: 'stretch',
    gap: 6,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderBottomWidth: 4,
    borderBottomColor: themeColors.grayBackground,
    backgroundColor: themeColors.light,
  },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  ruled: { paddingBottom: 6, borderBottomWidth: 1, borderBottomColor: themeColors.gray2 },
  shrinking: { flexShrink: 1 },
});
