/*
 * Draws the head of an expense: GST choice, number and date, invoice number, category, party, and
 * the button that searches for items. Values are read from the store and edits are written
 * straight back with changeExpenseDetail, so the component keeps no state of its own. Category and
 * GST are chosen in drawers that the parent opens, party and items on other screens. The view mode
 * decides what can be touched: a viewed expense is read-only, and the GST choice is open just for
 * a new one.
 */
import { StyleSheet, View } from 'react-native';
import Search from 'lucide-react-native/icons/search';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomButton } from '@/components/AtomButton';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { BillNumber } from '@/components/bill/BillNumber';
import { perhapsSaved } from '@/components/HeldScreen';
import { ChoiceRow } from '@/components/ChoiceRow';
import { HintBand } from '@/components/HintBand';
import { changeExpenseDetail, type currentExpense } from '@/core/expenses/changeExpense';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute, rootNavigate } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import { AddExpenseModes } from '@/store/modes';

const ownScreen = MoreScreens.ScrAddExpense;

// Whoever may not see expenses may still enter them, and so has to choose their parties.
const searchParty = () => openRoute(MoreScreens.ScrSelectExpenseParty, { fromScreen: ownScreen });
/**
 * The expense screen is named as toScreen here but as fromScreen in the party search, so the two
 * calls are not interchangeable.
 */
const searchItem = () => rootNavigate(MoreScreens.ScrSearchProductOrService, { toScreen: ownScreen });

type Props = { open: (drawer: 'gst' | 'category') => void; isPerhapsSaved: boolean };

/** To whom and for what an expense is. Each field waits for the one before it. */
export function ExpenseForm({ open, isPerhapsSaved }: Props) {
  const { bills, expense, parties } = ovStrings;
  const mode = useAppSelector(({ addExpense }) => addExpense.view_mode);
  // The fields open up as this fills: with number 'Expense/12' the category field shows, with
  // category 3 the party field, with party 7 the item button. The party field also shows when a
  // party is set without a category, so a party already chosen stays visible.
  const detail = useAppSelector(({ addExpense }) => addExpense.expense_detail);
  const isViewed = mode === AddExpenseModes.view;
  const isAdded = mode === AddExpenseModes.add;
  // Undefined leaves the category and party fields without the arrow that invites a press.
  const arrow = isViewed ? undefined : <RowArrow />;
  return (
    <>
      <ChoiceRow
        title={isAdded ? expense.add_expense : expense.expense}
        value={detail.expense_with_gst ? parties.with_gst : parties.without_gst}
        onPress={isAdded ? () => open('gst') : undefined}
      />
      {!isViewed && <HintBand text={isPerhapsSaved ? perhapsSaved('expense') : bills.fill_the_details} />}
      <View style={styles.top} />
      <BillNumber
        number={{
          componentTitle: expense.expense_number,
          isDisabled: true,
          inpPlaceholder: 'Expense No',
          inpValue: detail.expense_no,
        }}
        dateTitle={expense.expense_date}
        isDateRequired
        date={detail.expense_date}
        onChangeDate={isViewed ? undefined : (expense_date) => changeExpenseDetail({ expense_date })}
      />
      <View style={styles.fields}>
        {detail.expense_with_gst ? (
          <AtomTextGroupInput
            componentTitle="Invoice Number"
            inpPlaceholder="Invoice Number"
            inpKeyboardType="default"
            isCapitalizedInput
            isRequired
            isDisabled={isViewed}
            inpValue={detail.invoice_no}
            onChangeText={(invoice_no) => changeExpenseDetail({ invoice_no })}
          />
        ) : null}
        {detail.expense_no ? (
          <AtomTextGroupInput
            componentTitle={expense.expense_category}
            inpPlaceholder={expense.expense_category}
            isRequired
            isKeyboardOpenOnClick
            isDisabled={isViewed}
            inpValue={detail.expense_category}
            rightIcon={arrow}
            onPress={() => open('category')}
          />
        ) : null}
        {detail.expense_no && (detail.expense_category_id || detail.party_id) ? (
          <AtomTextGroupInput
            componentTitle={expense.party_name}
            inpPlaceholder={expense.search_party_name_here}
            isRequired
            isKeyboardOpenOnClick
            isDisabled={isViewed}
            inpValue={detail.party_name}
            rightIcon={arrow}
            onPress={searchParty}
          />
        ) : null}
        {!isViewed && isReadyForItems(detail) ? (
          <AtomButton
            state="primary"
            title={expense.search_product_service}
            iconName={<Search size={24} color={themeColors.light} />}
            onPress={searchItem}
            marginBottom={16}
          />
        ) : null}
      </View>
    </>
  );
}

/**
 * Number, category and party must be set before items may be added. ExpenseLines uses this too,
 * for the header over the lines, so a change here moves both. Boolean() turns the chain's last
 * value into true or false, so an id of 0 or an empty number counts as not set.
 */
export const isReadyForItems = ({
  expense_no,
  expense_category_id,
  party_id,
}: ReturnType<typeof currentExpense>['expense_detail']) => Boolean(expense_no && expense_category_id && party_id);

const styles = StyleSheet.create({ top: { height: 16 }, fields: { paddingHorizontal: 16 } });
