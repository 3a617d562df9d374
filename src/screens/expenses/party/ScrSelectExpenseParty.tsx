/*
 * Searches the parties that can be paid and passes the chosen one on as a route parameter. The
 * outer component changes its key with each visit, which discards the old search state. Results
 * depend on the text and on whether the expense being entered has GST. A typed name can also be
 * taken to the form for a new party, which then starts with that name filled in.
 */
import UserRound from 'lucide-react-native/icons/user-round';

import { searchExpenseParties } from '@/api/expenses';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { CreateRow } from '@/components/search/CreateRow';
import { SearchHeading } from '@/components/search/SearchHeading';
import { SearchList } from '@/components/search/SearchList';
import { useParams } from '@/core/hooks/useParams';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { useVisit } from '@/core/hooks/useVisit';
import { ovStrings } from '@/core/strings';
import { toTitleCase } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';

import { CardExpenseParty } from './CardExpenseParty';
import { ADD_EXPENSE_PARTY_MODES } from './partyForm';

/** Hands the picked party to the screen that asks for it. Each visit begins with an empty search. */
export const ScrSelectExpenseParty = () => <PartySearch key={useVisit()} />;

function PartySearch() {
  const { expense } = ovStrings;
  const params = useParams<'ScrSelectExpenseParty'>();
  // An undecided GST question is sent as false, so the request always carries a boolean.
  const expense_with_gst = useAppSelector(({ addExpense }) => Boolean(addExpense.expense_detail.expense_with_gst));
  const isFocused = useScreenFocus();
  const search = usePickerSearch((search_text) => searchExpenseParties({ search_text, expense_with_gst }));
  const { data, hasFailed } = search.shown;
  // After a failure no rows are shown, whatever `data` may still hold from before.
  const rows = hasFailed ? [] : data.expense_parties;
  // This name feeds both the row for creating a party and the form it opens. Three typed spaces
  // are trimmed away, so no such row appears, although the heading for frequent parties goes too,
  // since it looks at the untrimmed text.
  const party_name = toTitleCase(search.searchText.trim());

  // Whoever may not see expenses may still enter them, and so has to come to these screens.
  const addParty = () =>
    openRoute(MoreScreens.ScrAddExpenseParty, {
      view: ADD_EXPENSE_PARTY_MODES.add,
      initiallyFilledInfo: { party_name },
    });

  // The card's own press action is replaced here, so picking a party neither selects it in the
  // store nor opens its expenses. The party goes to the screen named in `fromScreen`, or to
  // `ScrAddExpense` if none is named.
  return (
    <MoleculeScreen title={expense.select_expense_party} helpSection={false}>
      <SearchList
        search={search}
        searchField={{ componentTitle: expense.search_party, isRequired: true }}
        placeholder={expense.search_party_placeholder}
        autoFocus={isFocused}
        header={search.searchText === '' && rows?.length ? <SearchHeading text={expense.frequently_added_parties} /> : null}
        rows={rows}
        keyOf={(row) => row.party_id}
        renderRow={(row) => (
          <CardExpenseParty
            item={row}
            onPress={(selectedParty) =>
              openRoute(params.fromScreen ?? MoreScreens.ScrAddExpense, {
                selectedParty,
                fromScreen: MoreScreens.ScrSelectExpenseParty,
              })
            }
          />
        )}
        emptyText={expense.no_party_found}
        hint="Type a name to find or add it"
        emptyIcon={UserRound}
        createRow={party_name ? <CreateRow action="Click to Add New" name={party_name} onPress={addParty} /> : null}
      />
    </MoleculeScreen>
  );
}
