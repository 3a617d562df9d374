/*
 * Fills the help desk of one business with invented tickets and gives them answers, comments,
 * files and changes of status. The inner raise saves a ticket and hands back what was saved, and
 * the later calls take that to add to the same ticket. Times are counted in hours back from now,
 * so the tickets look recent whenever they are made. Within a ticket the hours have to fall from
 * call to call, or an answer would be dated before its question.
 */
import { pdfOf } from './pdf.ts';
import { greyPicture } from './png.ts';
import type { Records } from './records.ts';
import type { Writer } from './trade/payments.ts';
import { addComment, addTicket, answerTicket, attach, setStatus, TicketStatus, writeAnswer } from './trade/tickets.ts';

const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString();

/** A screen as a bad photograph shows it. */
const photo = (file_name: string) => ({
  file_type: 'image/png',
  file_base_64: greyPicture(120, 160, (x, y) => (x % 40 < 3 || y % 20 < 2 ? 120 : 225 - ((x + y) % 30))),
  file_name,
  file_extension: 'png',
});
/**
 * Has the same four fields as a photo, so both fit into one list of ticket files. The PDF is
 * turned into base64 text here, while a picture is passed on just as greyPicture returns it.
 */
const bill = () => ({
  file_type: 'application/pdf',
  file_base_64: pdfOf({
    title: 'Bill that was read wrongly',
    columns: [
      { title: 'Product', width: 0.7 },
      { title: 'Qty', width: 0.3, isRight: true },
    ],
    rows: [['Second row of the bill', 12]],
  }).toString('base64'),
  file_name: 'distributor-bill.pdf',
  file_extension: 'pdf',
});

/** A ticket in every status; one has been talked about for days. */
export function addSampleTickets(records: Records, writer: Writer) {
  // Without a list of files the ticket gets one picture of a screen.
  const raise = (
    ticket_category_id: number,
    ticket_priority: number,
    hours: number,
    ticket_subject: string,
    files = [photo('screen.png')],
  ) =>
    addTicket(
      records,
      writer,
      { ticket_category_id, ticket_priority, ticket_subject, push_update_to_user: true, ticket_files: files },
      hoursAgo(hours),
    ).saved;

  // Raised 960 hours ago, answered at 957, thanked for and resolved at 955.
  const solved = raise(1, 2, 24 * 40, 'The logo is missing on the printed invoice');
  writeAnswer(
    records,
    solved,
    'Please upload the logo once more under Invoice Settings. The old file was damaged.',
    hoursAgo(24 * 40 - 3),
  );
  addComment(records, solved, writer.business_user_id, 'Now it is there. Thank you!', hoursAgo(24 * 40 - 5));
  setStatus(records, solved, TicketStatus.resolved, hoursAgo(24 * 40 - 5));

  const reopened = raise(4, 2, 24 * 12, 'A cheque was cleared on the wrong day');
  writeAnswer(records, reopened, 'You can revert the cheque and clear it again with the right date.', hoursAgo(24 * 12 - 6));
  setStatus(records, reopened, TicketStatus.re_opened, hoursAgo(24 * 9));

  const long = raise(
    2,
    3,
    24 * 5,
    'The scan of my distributor’s bill leaves out every second row, and the rate of the others is that of the row below',
    [photo('bill-page-1.png'), photo('bill-page-2.png'), bill()],
  );
  const talk: [byTeam: boolean, text: string][] = [
    [true, 'Thank you for the pictures. Does it happen with the bills of other distributors too?'],
    [false, 'No, only with this one. Their rows are very narrow.'],
    [true, 'Could you send one page that was taken in daylight?'],
    [false, 'Here it is. I held the phone higher this time.'],
    [true, 'With this picture all rows are read. The rates still stand one row too low.'],
    [false, 'Yes, I have to correct them by hand. It takes longer than typing the bill.'],
    [true, 'I have passed the bill on to the people who teach the scanner.'],
    [false, 'When can I expect it to work?'],
  ];
  talk.forEach(([byTeam, text], index) => {
    // The talk begins four hours after the ticket and goes on every nine: index 0 is 116 hours
    // ago, index 7 is 53. The calls below go on at 40, so a tenth entry, at 35, would already fall
    // among them.
    const at = hoursAgo(24 * 5 - 4 - 9 * index);
    const comment = byTeam ? writeAnswer(records, long, text, at) : addComment(records, long, writer.business_user_id, text, at);
    // Index 3 is the reply that says "Here it is", and the picture belongs to that comment. An
    // entry put in before it has to move this number too.
    if (index === 3) attach(records, long, [photo('daylight.png')], comment);
  });
  writeAnswer(records, long, 'Same table as in the other reports: merge them', hoursAgo(40), { is_internal_comment: true });
  writeAnswer(records, long, 'Sent to the wrong shop', hoursAgo(30), { is_active: false });
  setStatus(records, long, TicketStatus.in_progress, hoursAgo(29));
  answerTicket(records, long, 'It is being tried now. You will have it with the next update, this week.', hoursAgo(26));

  // The inner raise runs first, as an argument: the ticket is 30 hours old and its status 20.
  setStatus(
    records,
    raise(3, 3, 30, 'Two batches of the same product show one expiry date'),
    TicketStatus.under_review,
    hoursAgo(20),
  );
  // No status is set afterwards, so this one keeps what addTicket gives it.
  raise(6, 1, 2, 'My assistant cannot sign in on the new counter phone');
}
