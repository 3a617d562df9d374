/*
 * Lists the expenses of the category selected in the store, with search and filters, and opens the
 * one that is pressed. The screen takes no route parameters, so the category must be in the store
 * before it opens. Loading, paging and filtering are left to PartyList, which gets the functions
 * that fetch a page and the filters. The whole screen stands behind the permission to view
 * expenses.
 */
import { StyleSheet, View } from 'react-native';
import ReceiptText from 'lucide-react-native/icons/receipt-text';

import { getExpenseFilters, getExpensesOfCategory, type ListedExpense } from '@/api/expenses';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { listRow } from '@/components/lists/listRow';
import { PartyList } from '@/components/lists/PartyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { PartyTile } from '@/components/party/PartyTile';
import { ViewPermission } from '@/components/ViewPermission';
import { viewExpense } from '@/core/expenses/openExpense';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { getDateFromYYYYMMDD, getInitialLetters, INR } from '@/core/values';
import { useAppSelector } from '@/store';

/**
 * Needs nothing from the component, so it stands outside and remains the same function at each
 * render.
 */
const loadFilters = () => getExpenseFilters({ by_parties: false, for_party: false });

/** What was spent for one category. Whoever opens it puts the category into the store. */
export function ScrExpenseCategoryDetails() {
  // Both fields can be missing: without an id no list is mounted and no page is asked for, and
  // without a name the title for ViewPermission is empty.
  const { expense_category_id: id, expense_category } = useAppSelector(({ expenses }) => expenses.selectedCategory);
  const parentFocused = useScreenFocus();
  // The id is also the key of the list, so another category gets a new list with no rows, search
  // text or page number left from the one before. The id goes into loadPage as well, so each page
  // belongs to the category the list was mounted for.
  return (
    <ViewPermission permission="expense_view" title={expense_category ?? ''}>
      <MoleculeScreen title={expense_category} helpSection={false}>
        {id ? (
          <PartyList
            key={id}
            placeholder={ovStrings.expense.search_by_party_or_expense}
            loadPage={(query, page_no) => getExpensesOfCategory(query, page_no, id)}
            loadFilters={loadFilters}
            forgetsMarks
            parentFocused={parentFocused}
            keyOf={(row) => row.expense_id ?? ''}
            renderRow={(row) => <CardExpenseCategoryTransaction item={row} />}
            emptyText={ovStrings.expense.no_expense_found}
            emptyIcon={ReceiptText}
          />
        ) : null}
      </MoleculeScreen>
    </ViewPermission>
  );
}

/**
 * One expense as a card, for which a missing number or date shows as a dash. The initials fall
 * back to an empty text, as getInitialLetters may give none. Pressing hands the whole row to
 * viewExpense, not just its id.
 */
const CardExpenseCategoryTransaction = ({ item }: { item: ListedExpense }) => (
  <AtomPressable onPress={() => viewExpense(item)} style={styles.row}>
    <PartyTile initials={getInitialLetters(item.party_name) ?? ''} />
    <View style={styles.texts}>
      <View style={styles.line}>
        <AtomText text={item.party_name} ellipsis fontProperty={ROW_FONT} customStyles={styles.shrinking} />
        <RowArrow />
      </View>
      <AtomText text={item.party_gstin} theme="headline_5" />
      <View style={styles.line}>
        <AtomText text={item.expense_no || '-'} ellipsis theme="headline_4" customStyles={[styles.shrinking, styles.number]} />
        <AtomText text={INR(item.expense_amount ?? '', 0)} fontProperty={ROW_FONT} />
      </View>
      <View style={styles.line}>
        <AtomText
          text={`${ovStrings.expense.date}: ${getDateFromYYYYMMDD(item.expense_date) ?? '-'}`}
          theme="headline_5"
          customStyles={styles.whole}
        />
        <AtomText text={item.payment_mode} ellipsis theme="headline_5" customStyles={styles.shrinking} />
      </View>
    </View>
  </AtomPressable>
);

/**
 * On a shared line the texts marked as shrinking give way and are cut with an ellipsis, while the
 * date, marked as whole, keeps its width. A long payment mode therefore cannot push the date out.
 */
const styles = StyleSheet.create({
  row: { ...listRow, flexDirection: 'row', gap: 12, backgroundColor: themeColors.light },
  texts: { flex: 1, gap: 3 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  shrinking: { flexShrink: 1 },
  whole: { flexShrink: 0 },
  number: { color: themeColors.secondary },
});
