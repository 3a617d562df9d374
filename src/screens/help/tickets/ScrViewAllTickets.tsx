/*
 * Lists the tickets in two tabs, with a text search, a filter drawer and a button for a new one.
 * Everything asked of the server sits in `query`; a search or a filter goes through `ask`, which
 * replaces the query and so makes `useLoaded` fetch again. One answer holds open and closed
 * tickets alike and is split here, so changing tabs needs no request.
 */
import { useEffect, useState } from 'react';
import { FlatList, StyleSheet } from 'react-native';
import Plus from 'lucide-react-native/icons/plus';
import Ticket from 'lucide-react-native/icons/ticket';

import { getTickets, isClosedTicket, type TicketChoices } from '@/api/tickets';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { SearchWithFilter } from '@/components/lists/SearchWithFilter';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTabPanels } from '@/components/MoleculeTabPanels';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { RoundButton } from '@/components/RoundButton';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import { dragToDismiss } from '@/platform/dragToDismiss';

import { TicketingFilterDrawer } from './TicketingFilterDrawer';
import { TicketRow } from './TicketRow';

/**
 * Neither part has `is_selected`, which is what the filter button goes by, so with these choices
 * it is shown as not filtered.
 */
const NO_CHOICES: TicketChoices = { ticket_filter: {}, sort_filter: {} };

/** `search` counts the searches: the same text entered again asks again. */
const load = ({ search_text, ticket_filter, sort_filter }: TicketChoices & { search_text: string; search: number }) =>
  getTickets({ search_text, ticket_filter, sort_filter });

/** The business's support tickets, open and closed ones. At a return tab, place and rows stay and are renewed. */
export function ScrViewAllTickets() {
  const isFocused = useScreenFocus();
  const [tab, setTab] = useState<'open' | 'closed'>('open');
  // Text, filters and counter share one state, so a change of several of them leads to a single
  // request.
  const [query, setQuery] = useState({ search_text: '', ...NO_CHOICES, search: 0 });
  const [isFilterOpen, setIsFilterOpen] = useState(false);
  const { data, failure, tryAgain } = useLoaded(load, query, { reloadsOnFocus: true });
  // `void` makes the effect return nothing; React would otherwise take the returned value for a
  // cleanup function. With no dependencies it counts a landing once per mount, not at each return
  // to the screen.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Tickets_TicketingSystem_Landed), []);
  const stepBack = useBackStep(() => {
    openRoute(MoreScreens.ScrMore);
    return true;
  });

  // What isn't named in `changes` stays: applying a filter keeps the search text, whereas a new
  // search passes `NO_CHOICES` and so drops the filters. The counter always rises, say from 3 to
  // 4, which makes even an unchanged query a new one. The tab goes back to the open tickets.
  const ask = (changes: Partial<typeof query>) => {
    setQuery({ ...query, ...changes, search: query.search + 1 });
    setTab('open');
  };
  // Undefined as long as there is no data, but an empty list when the answer holds no tickets. The
  // difference decides between the skeleton and "No Tickets Found".
  const tickets = data && (data.tickets ?? []);
  // Each ticket lands in exactly one list, as both use the same test. Of 5 tickets with 2 closed,
  // the tabs count 3 and 2; before the first answer they have no count.
  const lists = tickets && { open: tickets.filter((ticket) => !isClosedTicket(ticket)), closed: tickets.filter(isClosedTicket) };

  // "No Tickets Found" needs both lists to be empty: with closed tickets only, the open tab is
  // blank beside its count of 0. The drawer is mounted only while the screen has focus;
  // `isFilterOpen` stays set when the user goes elsewhere, so the drawer is back at the return,
  // built anew from the applied query.
  return (
    <MoleculeScreen title="Support Tickets" helpSection={false} onBackPress={stepBack}>
      <MoleculeTabs
        tabs={[
          { id: 'open', label: 'Open', count: lists?.open.length },
          { id: 'closed', label: 'Closed', count: lists?.closed.length },
        ]}
        selected={tab}
        onSelect={setTab}
      />
      <RoundButton
        label={ovStrings.more.tickets.new_support_ticket}
        icon={Plus}
        onPress={() => openRoute(MoreScreens.ScrTicketType)}
      />
      <SearchWithFilter
        placeholder="Search Your Tickets"
        value={query.search_text}
        onTypeComplete={(search_text) => ask({ search_text, ...NO_CHOICES })}
        isFiltered={'is_selected' in query.ticket_filter || 'is_selected' in query.sort_filter}
        onOpenFilter={() => setIsFilterOpen(true)}
      />
      {lists ? (
        <MoleculeTabPanels ids={['open', 'closed']} selected={tab} onSelect={setTab}>
          {(id) => (
            <FlatList
              data={lists[id]}
              keyExtractor={({ ticket_id }) => String(ticket_id)}
              renderItem={({ item }) => <TicketRow ticket={item} />}
              ListEmptyComponent={tickets?.length === 0 ? <MoleculeEmptyList text="No Tickets Found" icon={Ticket} /> : null}
              contentContainerStyle={styles.list}
              keyboardShouldPersistTaps="handled"
              {...dragToDismiss}
            />
          )}
        </MoleculeTabPanels>
      ) : failure === undefined ? (
        <AtomSkeletonLoader length={6} />
      ) : (
        <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
      )}
      {isFilterOpen && isFocused && (
        <TicketingFilterDrawer
          applied={query}
          onApply={({ ticket_filter, sort_filter }) => ask({ ticket_filter, sort_filter })}
          onCloseModal={() => setIsFilterOpen(false)}
        />
      )}
    </MoleculeScreen>
  );
}

/**
 * `flexGrow` lets the content fill the list's height even with few rows or none.
 */
const styles = StyleSheet.create({ list: { flexGrow: 1, paddingBottom: 88 } });
