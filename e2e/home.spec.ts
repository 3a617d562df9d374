/*
 * Follows the ways out of home and back again: figures to lists, actions to bills, search, notices
 * and the barcode scanner. Most checks are about what is left over after a move, such as an old
 * filter, old dates or figures of another period. Replies are cut with page.route where the
 * request body decides, and planned through practice where the next request to a path is meant.
 * Many locators filter on what is visible or take the last match, because screens and dialogs can
 * lie over one another.
 */
import type { Page, Route } from '@playwright/test';

import { ask, expect, loseAnswer, passTime, sampleUsers, signIn, test } from './fixtures';

/**
 * A string name matches as part of a longer name and without regard to case, so callers that need
 * a full match pass an anchored expression or use getByRole with exact.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

test('a figure of the day opens the list behind it, and back leads home', async ({ page }) => {
  await signIn(page);
  // What comes late above the figures must not push them away under the thumb.
  const lastWeek = page.getByRole('radio', { name: 'Last 7 days' });
  // Measured before the cards above have come; once both are in view, the same y is expected.
  const place = await lastWeek.boundingBox();
  for (const name of [/Setup your Account/, /Purchase bill in hand/]) await expect(button(page, name)).toBeVisible();
  expect((await lastWeek.boundingBox())?.y).toBe(place?.y);
  await lastWeek.click();
  const card = button(page, /Net Sales Amt/);
  // A first digit of 1 to 9 rules out ₹0, which could also stand there before the figures have
  // loaded.
  await expect(card).toContainText(/₹[1-9]/);
  await card.click();
  await expect(page.getByRole('heading', { name: 'View Sales' })).toBeVisible();
  await expect(page.getByRole('tab', { name: 'By Date' })).toHaveAttribute('aria-selected', 'true');

  // The largest dues come first once, not at each later visit of the list.
  await page.getByRole('tab', { name: 'Home', exact: true }).click();
  await button(page, /Overall You.ll Receive/).click();
  await expect(button(page, 'Filter, applied')).toBeVisible();
  await page.getByRole('tab', { name: 'Home', exact: true }).click();
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  // exact matters: 'Filter' would otherwise match 'Filter, applied' too, and the check would pass
  // with the filter still on.
  await expect(page.getByRole('button', { name: 'Filter', exact: true })).toBeVisible();

  // Figures of another period never stand under the new one.
  await page.getByRole('tab', { name: 'Home', exact: true }).click();
  // By the period, not as the next reply: the visit itself asks for the last one's figures.
  const cutYesterday = (route: Route) => (route.request().postData()?.includes('Yesterday') ? route.abort() : route.continue());
  await page.route('**/app/dashboard/get_summary', cutYesterday);
  await page.getByRole('radio', { name: 'Yesterday' }).click();
  await expect(page.getByText('The figures could not be loaded')).toBeVisible();
  // A dash, not the sum of the last seven days, stands on the card while yesterday's figures are
  // missing.
  await expect(card).toContainText('-');
  // Needs the same function that was given to page.route, which is why it has a name.
  await page.unroute('**/app/dashboard/get_summary', cutYesterday);
  await page.getByText('Try Again').click();
  await expect(card).toContainText('₹');

  // Of what the back end cannot do yet the user has asked nothing.
  await page.route('**/app/dashboard/get_summary', (route) => route.fulfill({ status: 404 }));
  // Compare the two failures: a cut connection gives the message and 'Try Again', a 404 leaves the
  // dash without a word.
  await page.getByRole('radio', { name: 'Today' }).click();
  await expect(card).toContainText('-');
  await expect(page.getByText('The figures could not be loaded')).toBeHidden();
});

test('a figure opens its own days again, and after midnight those of the new day', async ({ page }) => {
  // The clock is set before the app loads, so its first idea of today is already 31 March, ten
  // minutes before midnight in India.
  await page.clock.install({ time: '2027-03-31T23:50:00+05:30' });
  await signIn(page);
  // Looked up again at each use, and limited to the visible one, since Playwright refuses to act
  // on a locator that matches several elements.
  const shown = button(page, /^Select Range/).filter({ visible: true });
  const openSales = async () => {
    await page.getByRole('tab', { name: 'Home', exact: true }).click();
    await button(page, /Net Sales Amt/).click();
  };
  await openSales();
  await shown.click();
  await button(page, 'Type in date').click();
  await page.getByRole('textbox', { name: 'From', exact: true }).fill('01/03/2027');
  await page.getByRole('textbox', { name: 'To', exact: true }).fill('20/03/2027');
  await button(page, /^Save$/).click();
  await expect(shown).toHaveAccessibleName(/01 Mar 2027 - 20 Mar 2027$/);
  await openSales();
  // The typed range of 1 to 20 March is dropped: the figure was of today, so the list opens on
  // today alone.
  await expect(shown).toHaveAccessibleName(/31 Mar 2027 - 31 Mar 2027$/);
  // Fifteen minutes from 23:50 lead to 00:05 on 1 April, a new month as well as a new day, with
  // the list still open.
  await page.clock.fastForward('15:00');
  await expect(shown).toHaveAccessibleName(/01 Apr 2027 - 01 Apr 2027$/);
});

test('an employee sees neither turnover nor reports; a bill begun from home comes back to it', async ({ page }) => {
  await signIn(page, sampleUsers.employee);
  // Waits until home is drawn; a check for hidden turnover on an empty page would prove nothing.
  await expect(page.getByText('Create Sale Bill')).toBeVisible();
  await expect(page.getByText('Net Sales Amt')).toBeHidden();
  await button(page, 'Show all Actions').click();
  await expect(page.getByText('Promote Items')).toBeVisible();
  await expect(page.getByText('Business Reports')).toBeHidden();
  // The same words stand on home behind the dialog, so the search is kept inside it.
  await page.getByRole('dialog').getByText('Create Sale Bill').click();
  await expect(button(page, 'Search to Add')).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('tab', { name: 'Home', exact: true })).toHaveAttribute('aria-selected', 'true');
  await expect(page.getByText('Show all Actions')).toBeVisible();
});

test('what the cards of home open leads back to home, and the help of the scanner to the scanner', async ({ page }) => {
  await signIn(page);
  const home = page.getByRole('tab', { name: 'Home', exact: true });
  // as const keeps each pair a tuple, so that opened is typed as a string or an expression that
  // getByRole accepts.
  for (const [card, opened] of [
    ['See How', /on Desktop/],
    ['Edit Profile', 'Business Profile'],
  ] as const) {
    await button(page, card).click();
    await expect(page.getByRole('heading', { name: opened }).filter({ visible: true })).toBeVisible();
    await page.goBack();
    await expect(home).toHaveAttribute('aria-selected', 'true');
    await expect(button(page, 'Show all Actions')).toBeVisible();
  }
  await button(page, 'Edit Profile').click();
  await button(page, 'Save').last().click();
  await expect(home).toHaveAttribute('aria-selected', 'true');
  // The last step of the set-up, after which home asks for a score.
  await page.request.get('/desktop');
  // Leaving home and coming back gives it the occasion to ask for the score.
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await home.click();
  await page.getByRole('button', { name: '3', exact: true }).click();
  await button(page, 'Raise Ticket').click();
  await expect(page.getByRole('heading', { name: 'New Support Ticket' })).toBeVisible();
  await page.goBack();
  await expect(home).toHaveAttribute('aria-selected', 'true');
  await passTime(page, 4000);
  await button(page, 'Show all Actions').click();
  await page.getByRole('dialog').getByText('Tapsight Billing').click();
  await page.getByText('How to open Orvanta App on Desktop?').click();
  await expect(page.getByRole('heading', { name: /on Desktop/ }).filter({ visible: true })).toBeVisible();
  // Back from the help must end at the scanner from which it was opened, not at home.
  await page.goBack();
  await expect(page.getByText('Error While Scanning')).toBeVisible();
});

test('one search fills each tab with its own kind, also when replies cross', async ({ page, practice }) => {
  await signIn(page);
  // Without an id the customer is added; with the id from the first reply the same customer is
  // renamed.
  const nameCustomer = (customer_name: string, customer_id?: number) =>
    ask(practice, 'node/app/customers/sync_customer', { customer_id, customer_name });
  const { customer_id } = (await nameCustomer('Aar Before')).data;
  await button(page, 'Search Anything').click();
  // The first reply takes 1.5 s, so the Party tab is opened while it may still be under way.
  // Results must land under the kind they belong to, whichever reply is last.
  await practice.planReply({ path: 'app/search/global_search', delay_ms: 1500 });
  await page.getByPlaceholder('Search', { exact: true }).fill('aar');
  await expect(page.getByRole('tab', { name: 'Product' })).toBeVisible();
  await page.getByRole('tab', { name: 'Party' }).click();
  await page.getByText('Aar Before', { exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Search Anything' })).toBeHidden();
  // Renamed behind the page's back, so the new name can only appear if the search is asked again
  // on return; the typed text has to survive that.
  await nameCustomer('Aar After', customer_id);
  await page.goBack();
  await expect(page.getByText('Aar After', { exact: true })).toBeVisible();
  await expect(page.getByPlaceholder('Search', { exact: true })).toHaveValue('aar');
  await page.getByRole('tab', { name: 'Invoice' }).click();
  // Parties were found for the same text, and none of them may show up under Invoice.
  await expect(page.getByText('No Invoice Found')).toBeVisible();
});

test('a request of the card terminal in the inbox is raised once; a dismissed notice is gone', async ({ page, practice }) => {
  await signIn(page);
  await button(page, 'Notifications').click();
  await button(page, 'Dismiss').last().click();
  await expect(button(page, 'Dismiss')).toHaveCount(3);
  await button(page, /Collect ₹/).click();
  await expect(page.getByText('New Payment Request!')).toBeVisible();
  // One question without an answer, or with a refusal, does not end it.
  for (const [statuscode, message] of [
    [500, 'Too busy'],
    [400, 'Not just now'],
  ] as const) {
    // Planned anew in each round, as it answers the next status request: first a failure of the
    // server, then a refusal. Both must show their message and leave the question open.
    await practice.planReply({ path: 'app/payments/pos/get_pos_payment_status', statuscode, message });
    await page.getByRole('button', { name: 'Accept', exact: true }).click();
    await expect(page.getByText(message, { exact: true })).toBeVisible();
    await expect(page.getByText('New Payment Request!')).toBeVisible();
  }
  await button(page, 'Decline').click();
  await button(page, 'Notifications').click();
  // exact keeps longer texts that contain the word 'New' out of the count.
  await expect(page.getByText('New', { exact: true }).filter({ visible: true })).toHaveCount(2);
});

test('a code typed on the phone arrives once on the page that plays the desktop, and on the next bill there', async ({
  page,
  context,
}) => {
  await signIn(page);
  await button(page, 'Show all Actions').click();
  // A second page in the same browser context, so both share cookies and storage.
  const desktop = await context.newPage();
  await desktop.goto('/desktop');
  await page.bringToFront();
  await page.getByRole('dialog').getByText('Tapsight Billing').click();
  await button(page, 'Tap to Scan').click();
  // Types key by key, 30 ms apart, as fill would put the code in at one stroke. No button follows:
  // a complete code is sent by itself. The field is emptied first so that codes do not run
  // together.
  const type = async (code: string) => {
    await page.getByLabel('Enter Barcode').fill('');
    await page.getByLabel('Enter Barcode').pressSequentially(code, { delay: 30 });
  };
  // The code reaches the back end but its answer does not reach the phone, so the user types it
  // again.
  await loseAnswer(page, 'app/socket/send_scanned_barcode');
  await type('8901030865275');
  await button(page, 'Dismiss').click();
  // Until the connection is found again, the drawer keeps the keys.
  await expect(button(page, 'Dismiss')).toHaveCount(0);
  await type('8901030865275');
  await expect(page.getByText('Barcode Scanned')).toBeVisible();
  await type('8901030865276');
  // Three codes were typed and two are listed: the repeat of the first did not count again.
  await expect(desktop.locator('li')).toHaveText(['8901030865275', '8901030865276']);
  // A reload stands for the next bill. The code of the last one is welcome there, so the check for
  // repeats must not outlive the bill.
  await desktop.reload();
  await type('8901030865275');
  await expect(desktop.locator('li')).toHaveText(['8901030865275']);
});
