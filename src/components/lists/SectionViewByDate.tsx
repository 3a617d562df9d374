/*
 * Shows one row per day with the amount billed and the amount returned, for either selling or
 * buying. The type picks an entry from a table that supplies the permission, the loader, the field
 * names, the tints and the target screens, so the rendering has no branches of its own. The period
 * comes from the route parameters or a default, can be replaced in the date picker, and serves as
 * the query of the paged list. Without the permission there is no query, and a notice stands in
 * place of the list.
 */
import { useState } from 'react';
import { StyleSheet, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';
import CalendarDays from 'lucide-react-native/icons/calendar-days';

import { getPurchasesByDate, getSalesByDate, type DayFigures } from '@/api/days';
import { AtomDateRangePicker } from '@/components/AtomDateRangePicker';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { MoleculePagedList } from '@/components/MoleculePagedList';
import { ScrNoPermission } from '@/components/ScrNoPermission';
import { usePagedList } from '@/core/hooks/usePagedList';
import { lastDays, useDays, type Days } from '@/core/hooks/useToday';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { getDateStampFromYYYYMMDD, INR, isPermissionAllowed, localDay, readAmount, type Amount } from '@/core/values';
import { rootNavigate } from '@/navigation/navigation';
import { PurchaseScreens, SalesScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import dayjs from 'dayjs';

import { DraftsBanner } from './DraftsBanner';
import { daysOf, hasPeriod } from './periods';

/** What differs between days of selling and of buying. */
const kinds = {
  Sale: {
    permission: 'sale_by_date_view',
    load: getSalesByDate,
    // Brings the sale fields into the shape that the purchase entry returns too, so rows can be
    // drawn without knowing the kind. The date doubles as the row's key in the list, so it has to
    // differ from day to day.
    read: (day: DayFigures) => ({
      date: day.sale_invoice_date,
      bills: { amount: day.sale_invoice_amount, count: day.sale_invoice_count },
      returns: { amount: day.sale_return_amount, count: day.sale_return_count },
    }),
    word: ovStrings.parties.sales,
    billTint: 'good',
    returnTint: 'bad',
    draftsScreen: SalesScreens.ScrSaleViewDrafts,
    dayScreen: SalesScreens.ScrSaleViewDateDetails,
  },
  Purchase: {
    permission: 'purchase_by_date_view',
    load: getPurchasesByDate,
    // Must keep the same keys as the sale reader, since bills and returns are spread straight into
    // DayCell.
    read: (day: DayFigures) => ({
      date: day.purchase_invoice_date,
      bills: { amount: day.purchase_invoice_amount, count: day.purchase_invoice_count },
      returns: { amount: day.purchase_return_amount, count: day.purchase_return_count },
    }),
    word: ovStrings.parties.purchases,
    billTint: 'bad',
    returnTint: 'good',
    draftsScreen: PurchaseScreens.ScrPurchaseViewDrafts,
    dayScreen: PurchaseScreens.ScrPurchaseDateDetails,
  },
} as const;

type Props = {
  type?: keyof typeof kinds;
  /** How many bills were begun and never saved. */
  drafts?: number;
  /** The host's route parameters: with `range` they set the period, once. */
  params?: { range?: unknown };
  onScroll?: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
};

/** Day by day, what was sold or bought and what came back. */
export function SectionViewByDate({ type = 'Sale', drafts, params, onScroll }: Props) {
  const kind = kinds[type];
  const mayView = useAppSelector(() => isPermissionAllowed(kind.permission));
  const range = params?.range;
  // Holds the parameters already acted on. They are compared by reference, so a new object with an
  // equal range counts as a new request, while a render with the same object leaves the user's own
  // choice of days alone.
  const [taken, setTaken] = useState(params);
  // A range given at the first render is used right here; the check below finds taken equal to
  // params then and does nothing.
  const [days, chooseDays] = useDays((today) => (hasPeriod(range) ? daysOf(range, today) : lastDays(today, 6, 'month')));
  // The same period can be asked for again.
  if (taken !== params) {
    // Set during render, so React renders again before anything with the old period is shown. It
    // has to come whether or not there is a range, or the condition would stay true and render
    // without end.
    setTaken(params);
    if (hasPeriod(range)) chooseDays((today) => daysOf(range, today));
  }
  // Stands above the permission return because hooks must run in the same order on every render.
  // Passing null is how a user without the permission gets no query.
  const list = usePagedList(async (query: Days | null, page_no) => kind.load({ page_no, ...query! }), mayView ? days : null);
  if (!mayView) return <ScrNoPermission />;

  // Both halves of a row lead to the same screen with the day's figures; openReturns is true from
  // the returns half and undefined from the other.
  const openDay = (initialData: DayFigures, openReturns?: true) =>
    rootNavigate(kind.dayScreen, { fromScreen: PurchaseScreens.ScrViewPurchases, initialData, openReturns });
  // In the date picker the period changes once both ends are there; a start without an end leaves
  // the present days and their list as they are.
  return (
    <>
      <DraftsBanner count={drafts} onPress={() => rootNavigate(kind.draftsScreen)} />
      <View style={styles.range}>
        <AtomDateRangePicker
          fromDate={days.from_date}
          toDate={days.to_date}
          onChange={({ startDate, endDate }) =>
            startDate && endDate && chooseDays(() => ({ from_date: localDay(startDate), to_date: localDay(endDate) }))
          }
        />
      </View>
      <MoleculePagedList
        list={list}
        keyOf={(day) => kind.read(day).date ?? ''}
        renderRow={(day) => {
          const { date, bills, returns } = kind.read(day);
          const name = dayjs(getDateStampFromYYYYMMDD(date)).format('DD MMM YYYY');
          return (
            <View style={styles.row}>
              <AtomPressable onPress={() => openDay(day)} style={styles.day}>
                <AtomText text={name} fontProperty={{ fontTheme: 'headline_4' }} customStyles={styles.date} />
                <DayCell {...bills} word={kind.word} tint={kind.billTint} />
              </AtomPressable>
              <AtomPressable
                aria-label={`${ovStrings.parties.returns}, ${name}`}
                onPress={() => openDay(day, true)}
                style={styles.returns}
              >
                <DayCell {...returns} word={ovStrings.parties.returns} tint={kind.returnTint} />
              </AtomPressable>
            </View>
          );
        }}
        emptyText={ovStrings.parties.no_entries}
        emptyIcon={CalendarDays}
        hasFloatingButton
        onScroll={onScroll}
      />
    </>
  );
}

type CellProps = { amount?: Amount | null; count?: Amount | null; word: string; tint: keyof typeof tints };

/**
 * Good and bad are meant from the side of the business: sales are good and their returns bad,
 * while for purchases it is the other way round.
 */
const tints = {
  good: { ground: themeColors.greenLightBackground, text: themeColors.greenDark },
  bad: { ground: themeColors.pinkLightBg, text: themeColors.darkPink },
};

const DayCell = ({ amount, count, word, tint }: CellProps) => {
  const { ground, text } = tints[tint];
  // The amount alone decides. A missing amount or one of 0 gives a plain dash without tint, even
  // if the count were 3.
  if (!readAmount(amount ?? undefined)) {
    return (
      <View style={styles.cell}>
        <AtomText text="-" fontProperty={ROW_FONT} />
      </View>
    );
  }
  // An amount without a count still gets its tinted cell, with 0 before the word.
  return (
    <View style={[styles.cell, { backgroundColor: ground }]}>
      <AtomText text={INR(amount ?? undefined)} maxGrowth={1.2} fontProperty={amountFont} customStyles={{ color: text }} />
      <AtomText text={`${count ?? 0} ${word}`} ellipsis theme="headline_5" />
    </View>
  );
};

const amountFont = { fontTheme: 'headline_7' as const };

/**
 * The day half takes about two thirds of the row (2.1 to 1), and the fixed date width lets the
 * tinted cells line up from row to row, however long a date is.
 */
const styles = StyleSheet.create({
  range: { padding: 16, paddingVertical: 8, backgroundColor: themeColors.light },
  row: {
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingRight: 16,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray8,
    backgroundColor: themeColors.light,
  },
  day: { flex: 2.1, flexDirection: 'row', alignItems: 'center', gap: 8, paddingLeft: 16, paddingVertical: 8 },
  date: { width: 90 },
  returns: { flex: 1, paddingVertical: 8 },
  cell: {
    flexGrow: 1,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    borderRadius: 6,
  },
});
