/*
 * Walks through the pages behind the More tab: the questions, the support tickets and the referral
 * wallet. The tests plan a slow, refused or lost reply before the click that asks for it, then
 * check what the page shows and which requests arrived. Several buttons are pressed twice on
 * purpose, and the request list or the page then has to show a single result. Later counts build
 * on earlier steps of the same test, so steps cannot be moved freely.
 */
import type { Page } from '@playwright/test';

import { answerToNext, expect, loseAnswer, signIn, test } from './fixtures';

/**
 * Needs a page on which the tab bar is in view, so tests go back out of inner pages before they
 * call it.
 */
const openMore = async (page: Page, row: string) => {
  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByText(row).click();
};

const pdf = { name: 'bill.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4 page') };

/**
 * Waiting for the chooser starts before the click that opens it, as an event fired earlier than
 * the wait would be missed. All files go in with one choice.
 */
const attach = async (page: Page, ...files: (typeof pdf)[]) => {
  await page.getByRole('button', { name: 'Add Attachment' }).click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByText('Gallery').click();
  await (await chooser).setFiles(files);
};

test('a question is found from any header, read and voted on once', async ({ page, practice }) => {
  await signIn(page);
  await openMore(page, 'Refer & Earn Upto Rs. 500');
  await page.getByText('Need help?').click();
  const search = page.getByPlaceholder('Search anything');

  // The reply to what was typed first comes last.
  await practice.planReply({ path: 'helpandsupport/search_faqs', delay_ms: 1500 });
  // Set up before the typing, so that the slow reply cannot slip by unnoticed; it is awaited
  // further down.
  const late = answerToNext(page, 'helpandsupport/search_faqs');
  await search.fill('cheque');
  // The first search must have been sent before the second is typed, or the planned delay could
  // fall on the wrong one.
  await expect.poll(() => practice.requests('helpandsupport/search_faqs')).toHaveLength(1);
  // An open bracket alone is not a valid regular expression, so this also shows that typed text is
  // taken literally.
  await search.fill('discount (');
  const found = page.getByText('How do I give a discount on the whole bill?');
  await expect(found).toBeVisible();
  // Only once the late reply has come does the next check mean anything; before that the old
  // answer would be absent anyway.
  await late;
  await expect(page.getByText(/bounced/)).toBeHidden();

  await found.click();
  // Holds the first vote open for 400 ms, so that the second one is pressed while it is still
  // under way.
  await practice.planReply({ path: 'helpandsupport/update_faq_counter', delay_ms: 400 });
  // Without exact the name would match 'Not Helpful' as well.
  await page.getByRole('button', { name: 'Helpful', exact: true }).click();
  // force skips Playwright's wait for an enabled button, so the press is made even if the page has
  // locked it.
  await page.getByRole('button', { name: 'Not Helpful' }).click({ force: true });
  await expect(page.getByText('Marked Helpful')).toBeVisible();
  await expect(page.getByText('Helpful 1')).toBeVisible();
  expect(await practice.requests('helpandsupport/update_faq_counter')).toHaveLength(1);

  // The arrow leads back to the search with what it found.
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(found).toBeVisible();
  await page.getByRole('button', { name: 'Clear' }).click();
  await expect(page.getByText('Recently Searched')).toBeVisible();
  await expect(found).toBeHidden();
});

test('a ticket is raised once, found, answered, resolved and opened again', async ({ page, practice }) => {
  await signIn(page);
  await openMore(page, 'Raise a Support Ticket');
  await expect(page.getByRole('tab', { name: 'Open (4)' })).toBeVisible();
  await page.getByRole('button', { name: 'New Support Ticket' }).click();
  await page.getByRole('button', { name: /^Stock and Batches Quantities/ }).click();
  const generate = page.getByRole('button', { name: 'Generate Ticket' });
  // Blanks alone must count as no description.
  await page.getByLabel('Describe your Issue').fill('  ');
  await generate.click();
  await expect(page.getByText('Ticket Description Missing')).toBeVisible();
  await page.getByLabel('Describe your Issue').fill('The shelf of Zedoaria is empty');
  await generate.click();
  await expect(page.getByText('Ticket Attachment Missing')).toBeVisible();
  await attach(
    page,
    pdf,
    { ...pdf, name: 'copy.pdf' },
    { name: 'photo.v2.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('/9j/') },
  );
  // copy.pdf holds the same bytes as bill.pdf, and just one of the two is expected in the list:
  // with copy.pdf removed, no bill.pdf is left. The photo is then first, and the PDF attached
  // again comes second.
  await page.getByRole('button', { name: 'Remove copy.pdf' }).click();
  await expect(page.getByText('bill.pdf')).toBeHidden();
  await attach(page, pdf);

  // The answer is lost after the ticket was saved: pressed again, there is still one.
  await loseAnswer(page, 'app/crm/tickets/sync_ticket');
  await generate.click();
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();
  // The retry is a double press as well, so two ways to raise a second ticket are tried at once.
  await generate.dblclick();
  await expect(page.getByText('New Ticket Generated!')).toBeVisible();
  // Skips the request whose answer was lost and takes the one sent by the retry.
  const [, { body }] = await practice.requests('app/crm/tickets/sync_ticket');
  expect(body.ticket_files.map((file: object) => Object.keys(file).length)).toEqual([7, 7]);
  // The extension is what follows the last dot, 'jpg' and not 'v2.jpg'. The size is 4 because the
  // buffer was made from four plain characters.
  expect(body.ticket_files[0]).toMatchObject({ file_name: 'photo.v2.jpg', file_extension: 'jpg', file_size: 4 });
  await page.getByRole('button', { name: 'Back to Home' }).click();
  // Open went from 4 to 5, although the ticket was sent twice.
  await expect(page.getByRole('tab', { name: 'Open (5)' })).toBeVisible();

  await page.getByPlaceholder('Search Your Tickets').fill('zedoaria');
  // The number on the tab follows the search: five open tickets, one that matches.
  await expect(page.getByRole('tab', { name: 'Open (1)' })).toBeVisible();
  await page.getByText('ID:#').click();
  await page.getByRole('button', { name: 'Send' }).click();
  await expect(page.getByText('Please Enter Comment First')).toBeVisible();
  await page.getByLabel('Add a Comment').fill('Since Monday');
  await practice.planReply({ path: 'app/crm/tickets/sync_ticket_comment', statuscode: 500, message: 'Out for tea' });
  await page.getByRole('button', { name: 'Send' }).click();
  await expect(page.getByText('Out for tea')).toBeVisible();
  // A refused comment stays in its field, so the next press can send it without typing it again.
  await expect(page.getByLabel('Add a Comment')).toHaveValue('Since Monday');
  await page.getByRole('button', { name: 'Send' }).dblclick();
  await expect(page.getByText('Thank you for writing', { exact: false })).toBeVisible();
  // The double press may leave one comment in the thread, not two.
  await expect(page.getByText('Since Monday')).toHaveCount(1);

  await page.getByRole('button', { name: 'Mark As Resolved' }).dblclick();
  await page.getByRole('tab', { name: 'Closed (1)' }).click();
  await page.getByText('ID:#').click();
  // A closed ticket takes no comments until it is opened again.
  await expect(page.getByLabel('Add a Comment')).toBeHidden();
  await page.getByRole('button', { name: 'Mark as Unresolved' }).click();
  // The list has kept its tab and its search.
  await expect(page.getByRole('tab', { name: 'Closed (0)' })).toHaveAttribute('aria-selected', 'true');
  await page.getByRole('tab', { name: 'Open (1)' }).click();
  await expect(page.getByText('Re-opened')).toBeVisible();
  // The first two requests raised the ticket, so what follows are changes of status. An exact pair
  // also proves that the double press on 'Mark As Resolved' sent one request: 10 for resolving,
  // then 2 for reopening.
  const changes = (await practice.requests('app/crm/tickets/sync_ticket')).slice(2);
  expect(changes.map((change) => change.body.ticket_status_id)).toEqual([10, 2]);
});

test('a ticket that does not load is never taken for the one that was open before it', async ({ page, practice }) => {
  await signIn(page);
  await page.getByRole('button', { name: 'Notifications' }).click();
  await page.getByText('Ticket #3 was answered').click();
  // Left unsent on purpose: this draft must not turn up under ticket 5 later.
  await page.getByLabel('Add a Comment').fill('Only for the third');
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByText('Ticket #3 was answered')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await openMore(page, 'Raise a Support Ticket');
  await practice.planReply({
    path: 'app/crm/tickets/get_ticket_details',
    statuscode: 500,
    message: 'Out for tea',
    delay_ms: 1000,
  });
  await page.getByText('ID:#5').click();
  await expect(page.getByText('View Support Ticket')).toBeVisible();
  // Locators look the page up afresh at each use, so the same list serves during the wait and
  // after the refusal.
  const ofAnyTicket = [
    page.getByText('#3', { exact: true }),
    page.getByLabel('Add a Comment'),
    page.getByRole('button', { name: /Mark as/i }),
  ];
  // Runs within the second before the planned refusal, when leftovers of ticket 3 would be seen.
  for (const part of ofAnyTicket) await expect(part).toBeHidden();
  await expect(page.getByText('Out for tea')).toBeVisible();
  for (const part of ofAnyTicket) await expect(part).toBeHidden();
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(page.getByText('#5', { exact: true })).toBeVisible();
  await expect(page.getByLabel('Add a Comment')).toHaveValue('');
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByText('Support Tickets')).toBeVisible();
});

test('the key is copied, and a payout account never keeps the branch of another code', async ({ page, practice, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await signIn(page);
  // Neither ₹0.00 nor a missing code before the details have come.
  await practice.planReply({ path: 'referral/get_user_referral_details', delay_ms: 800 });
  await openMore(page, 'Refer & Earn Upto Rs. 500');
  await expect(page.getByRole('progressbar')).toBeVisible();
  await page.getByText('Copy Referral Code').click();
  await expect(page.getByText('Copied')).toBeVisible();
  // Reads the clipboard, which needs the permission granted at the start, and looks for that very
  // text on the page, so no code has to be written down here.
  await expect(page.getByText(await page.evaluate(() => navigator.clipboard.readText()), { exact: true })).toBeVisible();

  await page.getByRole('button', { name: 'Check Wallet Balance' }).click();
  await expect(page.getByText('₹700.50')).toBeVisible();
  await page.getByRole('button', { name: 'Withdraw Balance' }).click();
  // Typed with a space here and without one in the confirmation: the two must count as equal, and
  // the number is saved as '00451234'.
  await page.getByLabel('Bank Account Number', { exact: true }).fill('0045 1234');
  await page.getByLabel('Confirm Bank Account Number').fill('00451234');
  await page.getByLabel('Account Holder name').fill('Asha Kulkarni');
  await page.getByLabel('Pan Number').fill('AAXPK4821M');
  await page.getByLabel('Bank IFSC Code').fill('NVDH0411004');
  await expect(page.getByText('Navdhara Bank')).toBeVisible();
  await practice.planReply({ path: 'geography/get_ifsc_codes', delay_ms: 800 });
  await page.getByLabel('Bank IFSC Code').fill('SGMT0411004');
  // While the second look-up waits its 800 ms, the bank of the first code must be gone already.
  await expect(page.getByText('Navdhara Bank')).toBeHidden();
  // Pressed while the look-up may still be open; the one save must carry a branch all the same.
  await page.getByRole('button', { name: 'Save Detail' }).dblclick();
  await expect(page.getByText('Updated Successfully')).toBeVisible();
  const saved = await practice.requests('referral/sync_referral_user_bank_details');
  const [, { body: lookUp }] = await practice.requests('geography/get_ifsc_codes');
  expect(lookUp.search_text).toBe('SGMT0411004');
  expect(saved).toHaveLength(1);
  expect(saved[0].body).toMatchObject({ bank_account_no: '00451234', branch_id: expect.any(Number) });

  await page.getByRole('button', { name: 'Check Wallet Balance' }).click();
  await page.getByRole('button', { name: 'Withdraw Balance' }).click();
  // The saved body was only checked for some numeric branch; the bank's name here proves it
  // belongs to the second code.
  await page.getByRole('radio', { name: /Sagarmitra Bank/ }).click();
  await page.getByText('Add New Bank Account').click();
  // A new account starts from an empty form, not from the details just saved.
  await expect(page.getByText('Verify Bank Detail')).toBeHidden();
  await expect(page.getByLabel('Pan Number')).toHaveValue('');
});
