/*
 * Lists what was spent per category within a range of days, each row with a coloured dot. The
 * chosen days are the state that drives the list: the loader receives them as its range, fetches
 * all categories in one reply and passes them through `withColors` before they become rows.
 * Pressing a row puts that category into the store and opens its details.
 */
import { StyleSheet, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';
import ReceiptText from 'lucide-react-native/icons/receipt-text';

import { getExpensesByCategories, type CategoryTotal } from '@/api/expenses';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomDateRangePicker } from '@/components/AtomDateRangePicker';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { listLine } from '@/components/lists/listRow';
import { MoleculePagedList } from '@/components/MoleculePagedList';
import { usePagedList, type PageReply } from '@/core/hooks/usePagedList';
import { lastDays, useDays } from '@/core/hooks/useToday';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { INR, localDay } from '@/core/values';
import { rootNavigate } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import { store } from '@/store';
import { selectExpenseCategory } from '@/store/expenses';

import { CategoryDot } from './CategoryDot';
import { useCategoryColors } from './useCategoryColors';

/**
 * The colour is added on this side, after the reply; the API's own type does not have it.
 */
type Row = CategoryTotal & { backgroundColor: string };

/**
 * The order matters: the category is in the store before the details route opens, and the route
 * gets no parameters that could tell it which one was pressed.
 */
const openCategory = (category: Row) => {
  store.dispatch(selectExpenseCategory(category));
  rootNavigate(MoreScreens.ScrExpenseCategoryDetails);
};

type Props = { onScroll: (event: NativeSyntheticEvent<NativeScrollEvent>) => void };

/** What the money of some days went for. */
export function SectionExpensesViewByCategories({ onScroll }: Props) {
  // Picking dates replaces the range only when both a start and an end are there. With a start
  // alone the `&&` chain stops, the days stay as they are and the list keeps its present range.
  const [days, chooseDays] = useDays((today) => lastDays(today, 6));
  const withColors = useCategoryColors();
  const list = usePagedList(async (range: typeof days, page_no): Promise<PageReply<Row>> => {
    // All of them come at once.
    if (page_no > 1) return { rows: [], statusCode: 200, message: '' };
    // `data` is taken out so that the rest of the reply, such as its status, goes on to the list
    // unchanged. An undefined `expense_by_categories` becomes an empty list through the default
    // parameter of `withColors`. A category that was shown for an earlier range gets its former
    // colour again, because the colours are remembered by id.
    const { data, ...reply } = await getExpensesByCategories(range);
    return { ...reply, rows: withColors(data.expense_by_categories) };
  }, days);
  return (
    <>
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
        keyOf={(category) => category.expense_category_id}
        renderRow={(category) => <CardExpenseCategory category={category} onPress={() => openCategory(category)} />}
        emptyText={ovStrings.expense.no_expense_found}
        emptyIcon={ReceiptText}
        hasFloatingButton
        onScroll={onScroll}
      />
    </>
  );
}

/**
 * Takes its colour from the row and picks none itself, so drawing it again cannot change the dot.
 */
const CardExpenseCategory = ({ category, onPress }: { category: Row; onPress: () => void }) => (
  <AtomPressable onPress={onPress} style={styles.row}>
    <CategoryDot color={category.backgroundColor} />
    <View style={styles.texts}>
      <AtomText text={category.expense_category} ellipsis fontProperty={ROW_FONT} />
      <AtomText text={INR(category.total_category_expense ?? '', 0)} theme="headline_4" />
    </View>
    <RowArrow />
  </AtomPressable>
);

/**
 * In `row` the shared `listLine` is spread first, so the height, padding and background after it
 * win over its own.
 */
const styles = StyleSheet.create({
  range: { paddingHorizontal: 16, paddingVertical: 8, backgroundColor: themeColors.light },
  row: { ...listLine, minHeight: 64, paddingVertical: 8, backgroundColor: themeColors.light },
  texts: { flex: 1 },
});
