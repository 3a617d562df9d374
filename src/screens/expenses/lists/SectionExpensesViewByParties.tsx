/*
 * Sets up the shared `PartyList` for the parties that were paid, giving it the calls for pages and
 * filters, the card for a row and the texts for an empty result. It keeps no state: focus comes
 * down from the screen, while the count and the scroll events go back up through callbacks.
 */
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import UserRound from 'lucide-react-native/icons/user-round';

import { getExpenseFilters, getExpensesByParties } from '@/api/expenses';
import { PartyList } from '@/components/lists/PartyList';
import { ovStrings } from '@/core/strings';

import { CardExpenseParty } from '../party/CardExpenseParty';

type Props = {
  updateCount: (count: number) => void;
  parentFocused: boolean;
  onScroll: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
};

/**
 * Stands outside the component so that the list gets the same function on each render.
 */
const loadFilters = () => getExpenseFilters({ by_parties: true, for_party: false });

/** Whom the business has paid. */
export const SectionExpensesViewByParties = ({ updateCount, parentFocused, onScroll }: Props) => (
  <PartyList
    placeholder={ovStrings.expense.search_party_name}
    loadPage={getExpensesByParties}
    loadFilters={loadFilters}
    forgetsMarks
    parentFocused={parentFocused}
    keyOf={(party) => party.party_id}
    renderRow={(party) => <CardExpenseParty item={party} />}
    emptyText={ovStrings.expense.no_party_found}
    emptyIcon={UserRound}
    onCount={updateCount}
    onScroll={onScroll}
  />
);
