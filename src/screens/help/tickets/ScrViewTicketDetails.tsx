/*
 * Shows one ticket with its thread of comments and lets the user comment on it, resolve it or open
 * it again. The outer component settles which ticket is meant; the inner one loads it by id and
 * again at each return. Nothing is patched locally: after a comment or a change of status the
 * ticket is reloaded, and the new state is drawn from the answer. Whether the ticket is resolved
 * decides what the bottom bar offers.
 */
import { useEffect } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';

import { changeTicketStatus, getTicketDetails, Ticket_Status_Ids, type SupportTicket } from '@/api/tickets';
import { AtomButton } from '@/components/AtomButton';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useBusy } from '@/core/hooks/useBusy';
import { useKept } from '@/core/hooks/useKept';
import { useKeyboardShown } from '@/core/hooks/useKeyboardShown';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useParams } from '@/core/hooks/useParams';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { getRandomBGAndTextColor } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';

import { CommentField } from './CommentField';
import { CommentRow } from './CommentRow';
import { TicketHead } from './TicketHead';

const openList = () => openRoute(MoreScreens.ScrViewAllTickets);

export function ScrViewTicketDetails() {
  const params = useParams<'ScrViewTicketDetails'>();
  // Callers pass either a whole ticket or just an id. Of the ticket only the id is used, as
  // everything shown is loaded anew. A 0 counts as no id, and without one just a bare head is
  // drawn and nothing is requested.
  const id = params.ticket_details?.ticket_id || params.ticket_id;
  useEffect(() => void trackMarketingEvent(MarketingEvent.Tickets_TicketingSystem_Ticket_Viewed), []);
  const stepBack = useBackStep(() => {
    openList();
    return true;
  });
  // Another ticket can open on this very screen: nothing of the last one may stay, least of all what was typed for it.
  return id ? (
    <Ticket key={id} id={id} onBackPress={stepBack} />
  ) : (
    <MoleculeScreen title={ovStrings.more.tickets.view_support_ticket} onBackPress={stepBack}>
      <TicketHead ticket={{ ticket_id: 0 }} hasComments={false} />
    </MoleculeScreen>
  );
}

function Ticket({ id, onBackPress }: { id: number | string; onBackPress: () => void }) {
  const { data, failure, isSlow, reload, tryAgain } = useLoaded(getTicketDetails, id, { reloadsOnFocus: true });
  // One pair of colours per member, kept across reloads: without that, each renewal of the thread
  // would repaint the badges.
  const colorsOf = useKept<number | null | undefined, [string, string]>(() => getRandomBGAndTextColor());
  const isKeyboardShown = useKeyboardShown();
  const stay = useStay();
  // Before the first answer `ticket` is undefined and the comments are an empty list, so the lines
  // below need no check of their own.
  const { ticket, ticket_comments = [] } = data ?? {};
  const isResolved = ticket?.ticket_status_id === Ticket_Status_Ids.resolved;

  // Gets the ticket from the button instead of reading it from `data`, where it may be undefined.
  const [isChanging, changeStatus] = useBusy(async (shown: SupportTicket) => {
    const { re_opened, resolved } = Ticket_Status_Ids;
    // A resolved ticket is reopened, one of any other status becomes resolved.
    const { statusCode, message } = await changeTicketStatus(shown, isResolved ? re_opened : resolved);
    if (statusCode !== 200) return showFailure(message || 'Something went wrong');
    void trackMarketingEvent(MarketingEvent.Tickets_TicketingSystem_Ticket_Updated);
    // Not awaited: the new status is fetched while the wait below is already running.
    void reload();
    // Gives the user a second to see the new status. The list opens only if `stay` answers yes, so
    // a no leaves the user where they are.
    if (await stay(1000)) openList();
  });

  // Internal comments are taken out before anything is counted: of 3 comments with 1 internal, 2
  // rows appear, and a ticket with only internal ones gets no "Comments" heading.
  const comments = ticket_comments.filter(({ is_internal_comment }) => !is_internal_comment);
  // The loader covers a slow first load and a change of status, but not a renewal, where the old
  // rows stay readable. For the same reason `ticket` is asked before `failure`: a failed renewal
  // doesn't replace a ticket already shown. The status button gives way to the keyboard, which
  // leaves the comment field more room.
  return (
    <MoleculeScreen
      title={ovStrings.more.tickets.view_support_ticket}
      onBackPress={onBackPress}
      isLoading={(isSlow && !data) || isChanging}
      bottomBar={
        ticket && (
          <View>
            {!isResolved && <CommentField ticket_id={ticket.ticket_id} onSent={reload} />}
            {!isKeyboardShown && (
              <View style={styles.button}>
                <AtomButton
                  title={isResolved ? 'Mark as Unresolved' : ovStrings.more.tickets.mark_as_resolved}
                  state="primary"
                  onPress={() => changeStatus(ticket)}
                />
              </View>
            )}
          </View>
        )
      }
    >
      {ticket ? (
        <FlatList
          data={comments}
          keyExtractor={({ ticket_comment_id }) => String(ticket_comment_id)}
          renderItem={({ item }) => <CommentRow comment={item} colors={colorsOf(item.member_id)} />}
          ListHeaderComponent={<TicketHead ticket={ticket} hasComments={comments.length > 0} />}
          keyboardShouldPersistTaps="handled"
        />
      ) : (
        failure !== undefined && <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
      )}
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({ button: { paddingHorizontal: 16, paddingVertical: 8 } });
