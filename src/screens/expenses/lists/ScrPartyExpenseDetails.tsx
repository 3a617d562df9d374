/*
 * Shows one party with its expenses, and leads on to a new expense for it, to its details or to an
 * expense already there. The party is taken from the store and must be put there before the screen
 * opens; the route only says where to go back to. Each page of rows is coloured by category before
 * PartyList gets it, so the dots are ready when a row is drawn. PartyExpenses sits inside
 * ViewPermission as a component of its own, so its hooks belong to what the permission guards.
 */
import { StyleSheet, View } from 'react-native';
import Plus from 'lucide-react-native/icons/plus';
import ReceiptText from 'lucide-react-native/icons/receipt-text';

import { getExpenseFilters, getExpensesOfParty } from '@/api/expenses';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { PartyList } from '@/components/lists/PartyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { PartyTile } from '@/components/party/PartyTile';
import { TransactionCard } from '@/components/party/TransactionCard';
import { ViewPermission } from '@/components/ViewPermission';
import { RoundButton } from '@/components/RoundButton';
import { addNewExpense, viewExpense } from '@/core/expenses/openExpense';
import { useBackKey } from '@/core/hooks/useBackKey';
import { useParams } from '@/core/hooks/useParams';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { getDateFromYYYYMMDD, getInitialLetters, INR } from '@/core/values';
import { goBack, openRoute, quickActionBackNavigationSuper } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import type { ExpensePartyModel } from '@/store/expenses';

import { ADD_EXPENSE_PARTY_MODES } from '../party/partyForm';
import { CategoryDot } from './CategoryDot';
import { useCategoryColors } from './useCategoryColors';

/**
 * Outside the component, as it depends on no party; the list below gets the same function at each
 * render.
 */
const loadFilters = () => getExpenseFilters({ by_parties: true, for_party: true });

/** What one party was paid for. Whoever opens it puts the party into the store. */
export const ScrPartyExpenseDetails = () => (
  <ViewPermission permission="expense_view" title={ovStrings.expense.business_expenses}>
    <PartyExpenses />
  </ViewPermission>
);

function PartyExpenses() {
  const { expense } = ovStrings;
  const { fromScreen } = useParams<'ScrPartyExpenseDetails'>();
  // Read from the store at each change, so details of the party that are edited there appear in
  // the head without opening the screen again.
  const party = useAppSelector(({ expenses }) => expenses.selectedParty);
  const { party_id } = party;
  const parentFocused = useScreenFocus();
  // Gives back a function that adds a backgroundColor to rows; the card below relies on that field
  // for its dot.
  const withColors = useCategoryColors();
  // The back key goes to the screen named in the route, if there is one, and otherwise one step
  // back in the stack.
  useBackKey(
    quickActionBackNavigationSuper(() => {
      if (fromScreen) openRoute(fromScreen);
      else goBack();
      // In React Native, true from a back handler means that the press is dealt with; otherwise
      // the default action would follow the navigation done here.
      return true;
    }),
  );
  // The head and the button for a new expense are there even without a party_id; only the list
  // needs one. The id is its key too, so another party starts with a new list. A row's title joins
  // the expense and invoice numbers that exist: two give 'E1 | A1', one stands alone without the
  // bar, none gives a dash.
  return (
    <MoleculeScreen title={expense.business_expenses} helpSection={false}>
      <PartyHead party={party} />
      <RoundButton label={expense.add_expense} icon={Plus} onPress={() => addNewExpense(undefined, party)} />
      {party_id ? (
        <PartyList
          key={party_id}
          placeholder={expense.search_expense_no}
          loadPage={async (query, page_no) => {
            // Only the rows are replaced; whatever else the page carries is passed on to the list
            // unchanged.
            const page = await getExpensesOfParty(query, page_no, party_id);
            return { ...page, rows: withColors(page.rows) };
          }}
          loadFilters={loadFilters}
          forgetsMarks
          parentFocused={parentFocused}
          keyOf={(row) => row.expense_id ?? ''}
          renderRow={(row) => (
            <TransactionCard
              title={[row.expense_no, row.invoice_no].filter(Boolean).join(' | ') || '-'}
              amount={INR(row.expense_amount ?? '', 0) ?? ''}
              tag={<AtomText text={`${expense.date}: ${getDateFromYYYYMMDD(row.expense_date) ?? '-'}`} theme="headline_5" />}
              caption={row.payment_mode}
              onPress={() => viewExpense(row)}
            >
              <View style={styles.category}>
                <CategoryDot color={row.backgroundColor} />
                <AtomText text={row.expense_category} ellipsis theme="headline_5" customStyles={styles.name} />
                <RowArrow />
              </View>
            </TransactionCard>
          )}
          emptyText={expense.no_expense_found}
          emptyIcon={ReceiptText}
        />
      ) : null}
    </MoleculeScreen>
  );
}

/**
 * One line under the name identifies the party: the GSTIN if there is one, else the contact after
 * 'Mob : ', else no text. The link opens the party form in edit mode, filled with this same party,
 * so the form starts from what the store holds.
 */
const PartyHead = ({ party }: { party: ExpensePartyModel }) => (
  <View style={styles.head}>
    <PartyTile initials={getInitialLetters(party.party_name) ?? ''} />
    <View style={styles.texts}>
      <AtomText text={party.party_name} ellipsis fontProperty={ROW_FONT} />
      <AtomText
        text={party.party_gstin || (party.party_contact ? `Mob : ${party.party_contact}` : undefined)}
        theme="headline_5"
      />
      <AtomText
        text={ovStrings.expense.edit_details}
        theme="link"
        fontProperty={{ fontTheme: 'headline_4' }}
        onPress={() =>
          openRoute(MoreScreens.ScrAddExpenseParty, {
            view: ADD_EXPENSE_PARTY_MODES.edit,
            initiallyFilledInfo: party,
          })
        }
      />
    </View>
  </View>
);

/**
 * The texts and the category name take the width that is left, so long ones are cut with an
 * ellipsis and the arrow of a row stays at its right edge.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: 12, padding: 16, backgroundColor: themeColors.light },
  texts: { flex: 1, gap: 3 },
  category: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flex: 1 },
});
