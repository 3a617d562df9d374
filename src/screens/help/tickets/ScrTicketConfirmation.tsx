/*
 * Confirms a ticket that was just raised, with its number and time, and offers related questions
 * grouped by category. The ticket arrives whole through the route and nothing is loaded here. The
 * chosen chip is an index into the suggested groups, and the questions of that group are listed
 * below. From here the user can go on to the ticket, to one of the answers or to the list of all
 * tickets.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import Clock from 'lucide-react-native/icons/clock';

import type { SupportTicket } from '@/api/tickets';
import { AtomButton } from '@/components/AtomButton';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { ButtonPair } from '@/components/ButtonPair';
import { MoleculeChips } from '@/components/MoleculeChips';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useBackKey } from '@/core/hooks/useBackKey';
import { useKept } from '@/core/hooks/useKept';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute, quickActionBackNavigationSuper } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';

import { drawOtherColor } from '../faqs/categoryColor';
import { FaqResult } from '../faqs/FaqResult';

/**
 * Used by the left bottom button as well as by the back key, so neither leads back into the form
 * that was just sent.
 */
const openList = () => openRoute(MoreScreens.ScrViewAllTickets);

export function ScrTicketConfirmation() {
  const params = useParams<'ScrTicketConfirmation'>();
  useBackKey(
    quickActionBackNavigationSuper(() => {
      openList();
      return true;
    }),
  );
  // Another opening mounts a fresh `Confirmation`: the first group is selected again, and the
  // fallback time and the colours are drawn anew.
  return <Confirmation key={useOpening(params)} ticket={params.new_ticket} />;
}

/** The number of the new ticket, and questions whose answers could spare the wait. */
function Confirmation({ ticket }: { ticket?: SupportTicket }) {
  // Without suggestions this is an empty list: there are no chips, `groups[0]` is undefined and
  // the optional chaining below renders no questions. The heading stays.
  const groups = ticket?.suggested_faqs ?? [];
  // A position in `groups`, not an id from the server. The chips get the same positions as their
  // ids, so chip 2 shows the questions of `groups[2]`; filtering or sorting only one of the two
  // would mix them up.
  const [selected, setSelected] = useState(0);
  // Taken once, when the screen is mounted. Calling `dayjs()` in the render would let the shown
  // time move on with each selected chip.
  const [now] = useState(() => dayjs());
  // Keeps one colour per category id, so questions of one category match and don't change colour
  // when another chip is selected. The drawing function takes the colours already in use, to make
  // a repeat unlikely.
  const colorOf = useKept<number | undefined, string>(drawOtherColor);
  // The time sent with the ticket comes first; the time of mounting is only the fallback when
  // there is none.
  const raisedAt = ticket?.date_time ? dayjs(ticket.date_time) : now;
  // `noBackIcon` takes away the arrow in the header; the bottom buttons and the back key remain as
  // ways out.
  return (
    <MoleculeScreen
      title="Ticket Confirmation"
      noBackIcon
      helpSection={false}
      bottomBar={
        <ButtonPair
          left={<AtomButton title={ovStrings.more.tickets.back_to_home} state="outline" onPress={openList} />}
          right={
            <AtomButton
              title={ovStrings.more.tickets.view_ticket}
              state="primary"
              onPress={() => openRoute(MoreScreens.ScrViewTicketDetails, { ticket_details: ticket })}
            />
          }
        />
      }
    >
      <ScrollView contentContainerStyle={styles.page}>
        <View style={styles.head}>
          <CircleCheck size={64} strokeWidth={1.5} color={themeColors.greenDarkAccent} />
          <AtomText role="heading" text="New Ticket Generated!" theme="headline_3" customStyles={styles.done} />
          <AtomText
            text={`Ticket #${ticket?.ticket_id ?? ''} at ${raisedAt.format('DD-MMM-YYYY hh:mm:ss a')}`}
            theme="headline_4"
            textAlign="center"
          />
        </View>
        <View style={styles.notice}>
          <Clock size={16} color={themeColors.dark} />
          <AtomText text="Exp Resolution Time: 2-6 hours" theme="headline_4" />
        </View>
        <AtomText role="heading" text="Related FAQs" fontProperty={ROW_FONT} customStyles={styles.heading} />
        <MoleculeChips
          chips={groups.map(({ faq_category_name_in_vernacular }, id) => ({ id, title: faq_category_name_in_vernacular ?? '' }))}
          selected={selected}
          onSelect={setSelected}
        />
        {groups[selected]?.faqs?.map((faq, index) => (
          <FaqResult
            key={faq.faq_answer_id ?? `row ${index}`}
            faq={faq}
            color={colorOf(faq.ref_faq_category_language_id)}
            hidesEmptyCategory
            onPress={() =>
              openRoute(MoreScreens.ScrHelpAndSupportDetails, { faq, from_screen: MoreScreens.ScrTicketConfirmation })
            }
          />
        ))}
      </ScrollView>
    </MoleculeScreen>
  );
}

/**
 * `page` pads only the bottom of the scrolled content; the sides are left to the parts, so that
 * the yellow `notice` band reaches from edge to edge.
 */
const styles = StyleSheet.create({
  page: { paddingBottom: 16 },
  head: { alignItems: 'center', gap: 8, padding: 24 },
  done: { color: themeColors.greenDarkAccent },
  notice: {
    minHeight: 36,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: 16,
    backgroundColor: themeColors.yellowLight,
  },
  heading: { paddingHorizontal: 16, paddingTop: 16, paddingBottom: 8 },
});
