/*
 * Calls the running backend the way a device does and checks its answers for help questions,
 * support tickets, referrals and payout accounts. All tests share one server and open a business
 * with the same number, so what one leaves behind may still be there for the next. That is why
 * ticket notices are filtered by id and follow-ups are counted against an earlier reading. A
 * refusal is read from the answer itself, by its `statuscode` or `message`, and not caught as an
 * exception.
 */
import assert from 'node:assert/strict';
import { after, test } from 'node:test';

import { startTestServer, type Json } from './testServer.ts';

const server = await startTestServer();
after(() => server.close());

void test('a question is found by what a shopkeeper types, and openings and votes count', async () => {
  const { ask } = await server.openBusiness('9000000001');
  const search = async (search_text: string): Promise<Json[]> =>
    (await ask('python/helpandsupport/search_faqs', { search_text })).data.faq_answers;
  // The first hit has to be the right one, not just some hit. 'expir' is only part of a word, so
  // beginnings must be found too.
  for (const [typed, question] of [
    ['how to delete bill', /delete or change a saved bill/],
    ['cheque bounce', /cheque has bounced/],
    ['expir', /expire soon/],
  ] as const) {
    assert.match((await search(typed))[0].question, question, typed);
  }
  // An unclosed bracket is a syntax error in a regular expression, so typed text must not be used
  // as one unescaped. Text that matches nothing gives an empty list, not the full one.
  assert.deepEqual([await search('xqzz('), await search('(')], [[], []]);

  const [{ faq_answer_id }] = await search('language');
  const read = async () => (await ask('python/helpandsupport/get_faq_details', { faq_answer_id })).data.faq_answer;
  await read();
  await ask('python/helpandsupport/update_faq_counter', { faq_answer_id, is_helpful: true });
  // The second read already counts itself: the first makes 1, this one reports 2. The exact
  // numbers hold only while no other test opens or votes on this question.
  const { view_count, helpful_count, not_helpful_count } = await read();
  assert.deepEqual([view_count, helpful_count, not_helpful_count], [2, 1, 0]);
});

/**
 * The Base64 begins with JVBER, which `BEGINNINGS` in files.ts maps to application/pdf.
 */
const file = { file_type: 'application/pdf', file_base_64: 'JVBERi0xLjQ=', file_name: 'bill.pdf', file_extension: 'pdf' };
const ticket = {
  ticket_subject: 'No bill can be printed',
  ticket_files: [file],
  ticket_category_id: 1,
  ticket_priority: 2,
  push_update_to_user: true,
};

void test('a ticket belongs to its business; of a change only its status counts', async () => {
  const { ask } = await server.openBusiness('9000000001');
  const sync = (body: Json) => ask('node/app/crm/tickets/sync_ticket', body);
  const details = (ticket_id: number) => ask('node/app/crm/tickets/get_ticket_details', { ticket_id });
  const { data: raised } = await sync(ticket);
  const { ticket: saved } = (await details(raised.ticket_id)).data;
  // Node's `fetch` takes no relative address, so the host must already be filled in.
  assert.match(saved.ticket_files[0].file_url, /^http:.*\.pdf$/);
  assert.equal((await fetch(saved.ticket_files[0].file_url)).headers.get('content-type'), 'application/pdf');

  // The whole saved ticket goes back with three fields changed. Status 10 is taken over, while the
  // subject and priority 2 stay as raised.
  await sync({ ...saved, ticket_status_id: 10, ticket_subject: 'Something else', ticket_priority: 4 });
  const { ticket: resolved } = (await details(raised.ticket_id)).data;
  assert.deepEqual(
    [resolved.ticket_status_id, resolved.ticket_subject, resolved.ticket_priority],
    [10, ticket.ticket_subject, 2],
  );

  // Id 0 must not pass for a new ticket, status 3 is not accepted here, and a new ticket needs at
  // least one file.
  for (const refused of [
    { ...saved, ticket_id: 0 },
    { ...saved, ticket_status_id: 3 },
    { ...ticket, ticket_files: [] },
  ]) {
    assert.equal((await sync(refused)).statuscode, 500);
  }
  // Knowing the id is not enough: another business can neither read the ticket nor change its
  // status.
  const other = await server.openBusiness('9000000002');
  assert.equal((await other.ask('node/app/crm/tickets/get_ticket_details', { ticket_id: raised.ticket_id })).statuscode, 500);
  assert.equal((await other.ask('node/app/crm/tickets/sync_ticket', { ...saved, ticket_status_id: 2 })).statuscode, 500);
});

void test('an answer of the support team lies in the inbox of whoever raised the ticket', async () => {
  const owner = await server.openBusiness('9000000001');
  const assistant = await server.openBusiness('9000000101');
  const { ticket_id } = (await assistant.ask('node/app/crm/tickets/sync_ticket', ticket)).data;
  await assistant.ask('node/app/crm/tickets/sync_ticket_comment', { ticket_id, ticket_comment: 'Since this morning' });
  const inbox = async ({ ask }: typeof owner): Promise<Json[]> =>
    (await ask('node/app/notification/get_current_notifications')).data;
  const isAboutIt = (notice: Json) => notice.ticket_id === ticket_id;
  // Raising and commenting together leave exactly one notice, and it must be there without any
  // waiting.
  assert.equal((await inbox(assistant)).filter(isAboutIt).length, 1);
  assert.equal((await inbox(owner)).filter(isAboutIt).length, 0);
});

void test('who registers with a key becomes its follow-up; balance and ledger of the wallet agree', async () => {
  const { ask } = await server.openBusiness('9000000001');
  const details = async () => (await ask('python/referral/get_user_referral_details')).data;
  const before = await details();
  const { auth_token } = (await server.newPhone()('9812345670', '123456')).data;
  // The key is sent in lower case with a space on either side and must still be recognised.
  await server.node('app/business/add_business', {
    auth_token,
    mobile_number: '9812345670',
    business_name: 'Tapti Medicals',
    is_gst_registered: false,
    business_type: 'Retailer',
    business_owners_name: 'Zeenat Shaikh',
    business_user_email: 'zeenat@example.in',
    business_pin_code: '411004',
    source: 'app',
    business_referral_code: ` ${before.referral_key.toLowerCase()} `,
    business_user_language_id: 1,
  });
  const { followups, wallet_balance, total_earning } = await details();
  assert.equal(followups.length, before.followups.length + 1);
  // The newest follow-up comes first. Registering alone does not credit it.
  const { business_name, credited_flag, business_user_mobile_number } = followups[0];
  assert.deepEqual([business_name, credited_flag, business_user_mobile_number], ['Tapti Medicals', false, '9812345670']);

  const { statements } = (await ask('python/referral/get_referral_transactions')).data as { statements: Json[] };
  // The ledger must arrive complete: credits of 300 and 200 with a debit of 100 mean earnings of
  // 500 and a balance of 400. An entry lacking either field would turn the sum into NaN and fail
  // the test.
  const sum = (side: string) => statements.reduce((total, entry) => total + entry[side], 0);
  assert.deepEqual([sum('credit'), sum('credit') - sum('debit')], [total_earning, wallet_balance]);
});

void test('the branch of a payout account follows from its code', async () => {
  const { ask } = await server.openBusiness('9000000001');
  const account = { bank_account_no: '0042', is_current_account: true, bank_account_holder_name: 'A', pan: 'AAXPK4821M' };
  // `branch_id` stays 1 throughout, so only the code can decide the bank.
  const save = (bank_branch_ifsc_code: string) =>
    ask('python/referral/sync_referral_user_bank_details', { ...account, bank_branch_ifsc_code, branch_id: 1 });
  assert.match((await save('ZZZZ1000000')).message, /No bank branch/);
  // Order matters: the second save replaces the first, leaving one account with the later bank.
  await save('NVDH0411004');
  await save('SGMT0411004');
  const { referral_user_banks } = (await ask('python/referral/get_referral_user_bank_details')).data;
  assert.deepEqual(
    referral_user_banks.map((bank: Json) => bank.bank_name),
    ['Sagarmitra Bank'],
  );
});
