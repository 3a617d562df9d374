/*
 * Collects description, files and the wish for updates for a new ticket in a category chosen
 * before, and raises it. Sending runs in a fixed order: check the form, let the loader be drawn,
 * start the deed, wait for it, then store the answer in `raised`. That state, not the send
 * function, leads on to the confirmation, and only while this screen has focus. A failure at any
 * step shows a message and leaves `raised` unset, so the form can be sent again.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import {
  getTicketDetails,
  raiseTicket,
  sendTicketComment,
  type SupportTicket,
  type TicketAttachment,
  type TicketCategory,
} from '@/api/tickets';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { heldBySave } from '@/components/HeldScreen';
import { HintBand } from '@/components/HintBand';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useDeed } from '@/core/deeds/useDeed';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useBusy } from '@/core/hooks/useBusy';
import { firstFailure, type Checks } from '@/core/hooks/useForm';
import { useLeftForm } from '@/core/hooks/useLeftForm';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { nextTurn } from '@/core/nextTurn';
import { ovStrings } from '@/core/strings';
import { checkValidField } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';

import { AttachmentRows } from './AttachmentRows';
import { MOST_BYTES, totalSize } from './attachments';

const { tickets } = ovStrings.more;
/**
 * Stands in when the category brings no priority, or 0.
 */
const MEDIUM_PRIORITY = 3;
const LONGEST_LINE = 60;
/**
 * Cuts at 60 characters, then drops the last piece back to the whitespace before it, so no word
 * ends halfway. If the 60 characters end in `the printer sto`, the line ends in `the printer …`. A
 * text without any whitespace is cut at exactly 60, and one of up to 60 stays as it is.
 */
const shortened = (text: string) =>
  text.length > LONGEST_LINE ? `${text.slice(0, LONGEST_LINE).replace(/\s+\S*$/, '')} …` : text;

type Typed = { subject: string; files: TicketAttachment[]; wantsUpdates: boolean };
/**
 * What the checks look at: the category comes from the route and not from the typed state, and the
 * checkbox needs no check since both its values are valid.
 */
type Form = Omit<Typed, 'wantsUpdates'> & { category?: TicketCategory };

/**
 * Each entry pairs a test that has to hold with the message for when it doesn't. At least one file
 * is required, and a total of exactly `MOST_BYTES` still passes.
 */
const checks: Checks<Form> = [
  [({ category }) => Boolean(category?.ticket_category_id), 'Ticket Category Missing'],
  [({ subject }) => checkValidField(subject), 'Ticket Description Missing'],
  [({ files }) => files.length > 0, 'Ticket Attachment Missing'],
  [({ files }) => totalSize(files) <= MOST_BYTES, 'Total file size exceeds 25 MB'],
];

export function ScrAddNewTicket() {
  const params = useParams<'ScrAddNewTicket'>();
  // A new key makes React mount the form afresh, so `raised` from an earlier ticket is gone. If it
  // survived, the new form would show its loader and lead straight to the old confirmation.
  return <TicketForm key={useOpening(params)} category={params.ticket_type} />;
}

function TicketForm({ category }: { category?: TicketCategory }) {
  const isFocused = useScreenFocus();
  const [{ subject, files, wantsUpdates }, setForm, keepWhile] = useLeftForm<Typed>('ticket', () => ({
    subject: '',
    files: [],
    wantsUpdates: true,
  }));
  // Merges into the state as it is at that moment, so changing one field can't undo another. The
  // files go through `setForm` directly, because their change is a function that needs the old
  // list.
  const change = (changes: Partial<Typed>) => setForm((old) => ({ ...old, ...changes }));
  const [raised, setRaised] = useState<SupportTicket>();

  const raiseOnce = useDeed({
    kind: 'ticket',
    // The description serves as the subject and can be long and of several lines, hence the
    // trimming and shortening.
    lineOf: ({ ticket_subject }) => shortened(ticket_subject.trim()),
    add: raiseTicket,
    read: ({ ticket_id }) => getTicketDetails(ticket_id ?? 0),
    // A raised ticket can only be commented on.
    change: async ({ ticket_id }, { ticket_subject }) => {
      const { statusCode, message } = await sendTicketComment(ticket_id ?? 0, ticket_subject, { once: true });
      // The answer to a comment is brought into the same shape as that of `raiseTicket`, with
      // empty data since no new ticket came of it.
      return { statusCode, message, data: {} };
    },
  });

  const [isSending, send] = useBusy(async () => {
    const problem = firstFailure({ category, subject, files }, checks);
    // A missing category already fails the first check; `!category` is repeated so that the type
    // checker knows it is set from here on.
    if (problem || !category) return showFailure(problem ?? '');
    // Writing out megabytes takes a moment, during which nothing else is drawn: the loader has to be there before.
    await nextTurn();
    const raising = raiseOnce({
      ticket_subject: subject,
      ticket_files: files,
      ticket_category_id: category.ticket_category_id,
      ticket_priority: category.ticket_priority || MEDIUM_PRIORITY,
      push_update_to_user: wantsUpdates,
    });
    const { statusCode, data, message } = await keepWhile(raising);
    if (statusCode !== 200) return showFailure(message || 'Something went wrong');
    // Counted only after a 200, and not awaited, so tracking can't delay the confirmation.
    void trackMarketingEvent(MarketingEvent.Tickets_TicketingSystem_Ticket_Added);
    setRaised(data as SupportTicket);
  });

  const stepBack = useBackStep(() => false);

  // Whoever looks at another tab meanwhile is not pulled back, and finds here no form that could be sent twice.
  useEffect(() => {
    // Needs both: if the answer arrives while another tab is in front, `raised` is set and nothing
    // opens; once focus returns, the effect runs again and opens the confirmation.
    if (raised && isFocused) openRoute(MoreScreens.ScrTicketConfirmation, { new_ticket: raised });
  }, [raised, isFocused]);

  // Two phases cover the form: `held` during the request, and `isLoading` from its success on.
  // Since `raised` is never reset here, the second lasts until this form is mounted anew.
  return (
    <MoleculeScreen
      title={tickets.new_support_ticket}
      helpSection={false}
      onBackPress={stepBack}
      scrolls
      held={isSending && heldBySave('ticket')}
      isLoading={raised !== undefined}
      bottomButton={{ title: tickets.generate_ticket, onPress: send }}
    >
      <HintBand text={tickets.please_fill_details_note} />
      <View style={styles.form}>
        <AtomTextGroupInput
          componentTitle={tickets.support_category}
          isDisabled
          inpKeyboardType="default"
          isTitleCaseInput
          inpValue={category?.ticket_category_name}
        />
        <AtomTextGroupInput
          componentTitle={tickets.describe_your_issue}
          inpPlaceholder={tickets.start_typing_here}
          isRequired
          isMultilineInput
          inpKeyboardType="default"
          inpValue={subject}
          onChangeText={(text) => change({ subject: text })}
        />
        <AttachmentRows files={files} onChange={(next) => setForm((old) => ({ ...old, files: next(old.files) }))} />
        <MoleculeCheckboxGroup
          inpLabel="Receive Ticket Updates on WhatsApp or Mail"
          inpLabelFontProperty={tickFont}
          activeLabelFontProperty={tickFont}
          isChecked={wantsUpdates}
          onPress={() => change({ wantsUpdates: !wantsUpdates })}
        />
      </View>
    </MoleculeScreen>
  );
}

/**
 * Kept outside the component, so both labels get the same object at every render.
 */
const tickFont = { fontTheme: 'headline_4' as const };

const styles = StyleSheet.create({ form: { padding: 16 } });
