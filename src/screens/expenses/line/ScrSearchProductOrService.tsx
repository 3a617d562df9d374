/*
 * Searches the items of earlier expenses and opens the line form with the one pressed, or with a
 * new item that has nothing but the typed name. Nothing is stored here: the choice travels as a
 * route parameter, and only the line form changes the expense. Whether the expense is with GST
 * comes from the store and goes into each search.
 */
import { StyleSheet, View } from 'react-native';
import ReceiptText from 'lucide-react-native/icons/receipt-text';

import { searchExpenseItems, type BoughtItem } from '@/api/expenses';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { CaptionColumns } from '@/components/CaptionColumns';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { ProductHead } from '@/components/ProductHead';
import { CreateRow } from '@/components/search/CreateRow';
import { SearchList } from '@/components/search/SearchList';
import { useParams } from '@/core/hooks/useParams';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { useVisit } from '@/core/hooks/useVisit';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { getDateFromYYYYMMDD, toTitleCase } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import { ExpenseProductModel, type ExpenseLine } from '@/store/addExpense';

import { itemFigures } from './itemFigures';

/** Finds what was bought before, or takes the name of something new. Each visit begins with an empty search. */
export const ScrSearchProductOrService = () => <ItemSearch key={useVisit()} />;

/**
 * Remounted by its key at each visit, so the search state within it never outlives one.
 */
function ItemSearch() {
  const { expense } = ovStrings;
  const params = useParams<'ScrSearchProductOrService'>();
  const expense_with_gst = useAppSelector(({ addExpense }) => Boolean(addExpense.expense_detail.expense_with_gst));
  const isFocused = useScreenFocus();
  const search = usePickerSearch((search_text) => searchExpenseItems({ search_text, expense_with_gst }));
  const { data, hasFailed } = search.shown;
  // Trimmed first, so a search of spaces alone gives no name and offers no new item.
  const newName = toTitleCase(search.searchText.trim());

  // The found row is handed over whole, so the rate last paid can fill the form: toForm puts it in
  // as the typed rate, without GST. By naming this screen as fromScreen the line counts as added,
  // not edited, and an item already in the expense gains quantity.
  const open = (selectedProduct: ExpenseLine) =>
    openRoute(MoreScreens.ScrAddProductOrService, {
      toScreen: params.toScreen,
      fromScreen: MoreScreens.ScrSearchProductOrService,
      selectedProduct,
    });

  // After a failure the old rows are not shown, since they may belong to another search. The row
  // for a new name waits until typing has stopped and the search is no longer slow, so it does not
  // appear ahead of the answer. It is offered beside found items as well; if the name is already
  // in the expense, withLine joins the two.
  return (
    <MoleculeScreen title={expense.search_product_service} helpSection={false}>
      <SearchList
        search={search}
        searchField={{ componentTitle: expense.search_product, isRequired: true }}
        placeholder={expense.search_product_service}
        autoFocus={isFocused}
        rows={hasFailed ? [] : data.expense_products}
        keyOf={(row) => row.expense_item_name}
        renderRow={(row) => <CardExpenseSearchProduct product={row} onPress={() => open(row)} />}
        emptyText={expense.no_expense_found}
        hint="Type a name to find or add it"
        emptyIcon={ReceiptText}
      />
      {/* After a failed search too: it creates no record that could exist already. */}
      {newName && !search.isTyping && !search.isSlow ? (
        <CreateRow
          action="Click to Add New"
          name={newName}
          onPress={() => open({ ...ExpenseProductModel(), expense_item_name: newName })}
        />
      ) : null}
    </MoleculeScreen>
  );
}

/**
 * The date and the figures are left out separately, each when its own value is missing. The rate
 * is compared with undefined, so a rate of 0 still shows its figures.
 */
const CardExpenseSearchProduct = ({ product, onPress }: { product: BoughtItem; onPress: () => void }) => (
  <AtomPressable aria-label={toTitleCase(product.expense_item_name)} onPress={onPress} style={styles.card}>
    <ProductHead product={{ medicine_name: product.expense_item_name }} isCard action={<RowArrow />}>
      {product.latest_expense && (
        <AtomText text={`Last Added: ${getDateFromYYYYMMDD(product.latest_expense)}`} theme="headline_5" />
      )}
    </ProductHead>
    {/* Whoever only adds expenses is not told what the shop has paid. */}
    {product.expense_transaction_rate !== undefined && (
      <View style={styles.figures}>
        <CaptionColumns isBand columns={itemFigures(product)} />
      </View>
    )}
  </AtomPressable>
);

const styles = StyleSheet.create({
  card: { paddingBottom: 12, borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
  figures: { paddingHorizontal: 16 },
});
