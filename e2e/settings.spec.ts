/*
 * Drives the settings screens as a user would and checks two sides of each change: what the page
 * shows, and which requests the practice back end received. The small helpers at the top find
 * buttons, walk through the More tab and cut or mend single request paths. A test signs in, plans
 * a slow, refused or aborted reply, and only then presses the button that sends the request,
 * because a plan made later could miss it. Saved values are read from the recorded request bodies
 * or from a screen opened again, so a value that merely stands in a form does not pass.
 */
import type { Page } from '@playwright/test';

import { expect, expectSeen, followPasswordLink, mpin, restartAndUnlock, sampleUsers, signIn, test } from './fixtures';

/**
 * Screens that were left can stay in the document, so a name may match several buttons. Hidden
 * ones are filtered out and the last visible one is taken; without that Playwright would refuse a
 * click with more than one match. A string must equal the whole accessible name, while a pattern
 * may match part of it.
 */
const button = (page: Page, name: string | RegExp) =>
  page
    .getByRole('button', { name, exact: typeof name === 'string' })
    .filter({ visible: true })
    .last();
/**
 * Each row has to be on the screen that the row before it opened, so the order of the arguments is
 * the path. Rows whose name also carries their present value are given as a pattern such as
 * /^Sales Settings/, since a plain string would have to include that value.
 */
const openMore = async (page: Page, ...rows: (string | RegExp)[]) => {
  await page.getByRole('tab', { name: 'More' }).click();
  for (const row of rows) await button(page, row).click();
};
const goBack = (page: Page) => button(page, 'Back').click();

/** The next requests of a path never arrive. Not by a plan: where a server breaks the connection, the browser repeats. */
const cutLine = (page: Page, path: string) => page.route(`**/${path}`, (route) => route.abort());
/**
 * The pattern must be the same text as in cutLine, or the aborting route stays in place.
 */
const mendLine = (page: Page, path: string) => page.unroute(`**/${path}`);

/**
 * The restart makes the invoice come from what was saved, not from what the page still held in
 * memory. The invoice is drawn inside a frame, so its texts are looked for in the returned
 * locator, while controls such as the paper size are found on the page itself.
 */
const invoiceOf = async (page: Page, sale_id: number) => {
  await restartAndUnlock(page, `/sale/view-invoice/${sale_id}`);
  return page.frameLocator('iframe[title="Page"]').last();
};

test('a bill goes on with the settings that were just changed, however slow their saves are', async ({ page, practice }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Sales' }).click();
  await button(page, 'Create New Sale').click();
  const number = page.getByLabel('Invoice Number');
  // Waiting for the first number makes sure that the bill is loaded with the old prefix; otherwise
  // the later check could pass on a bill that read the new prefix at its first load.
  await expect(number).toHaveValue(/^Invoice\/\d+$/);

  await button(page, /Setting & Help/).click();
  await button(page, /Prefixes & Sequences/).click();
  await page.getByLabel('Prefix').first().fill('SCM-');
  // The reply takes 1.5 seconds, so the step back to the bill happens while the save is still
  // under way. The bill must end up with SCM- all the same.
  await practice.planReply({ path: 'business/update_prefix_sequence', delay_ms: 1500 });
  await button(page, 'Update').click();
  await goBack(page);
  await expect(number).toHaveValue(/^SCM-\d+$/);

  await button(page, /Setting & Help/).click();
  await button(page, /Sale Settings/).click();
  await button(page, 'Sale is Fully Paid, Fully Paid').click();
  // Opening the bill and its settings may already have read the sale settings. Those requests are
  // dropped so that the list below holds only what follows the choice.
  await practice.forgetRequests();
  await practice.planReply({ path: 'app/business/sync_sale_settings', delay_ms: 1500 });
  await page.getByRole('radio', { name: 'On Credit' }).click();
  await goBack(page);
  // The order matters: the save comes first and one reading follows it. A bill that read the
  // settings before the save, or did not read them again, would give another list.
  await expect
    .poll(async () => (await practice.requests()).map(({ path }) => path).filter((path) => /sale_settings/.test(path)))
    .toEqual(['app/business/sync_sale_settings', 'business/get_sale_settings']);

  // Nothing of the bill's settings stays in the More tab.
  await button(page, 'Back').click();
  // Had the settings opened from the bill stayed in this tab, the step back from Sales Settings
  // would land on them instead of on the list with the printer row.
  await openMore(page, /^Sales Settings/);
  await expectSeen(page, 'On Credit');
  await goBack(page);
  await expectSeen(page, 'Thermal Printer Settings');
});

test('a keyboard does not cover the field that it was opened for', async ({ page }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Sales' }).click();
  await button(page, 'Create New Sale').click();
  await button(page, /Setting & Help/).click();
  await button(page, /Prefixes & Sequences/).click();
  // Several groups have a field with the placeholder "Seq", so the group narrows the search to
  // one.
  const field = page.getByRole('group', { name: 'Purchase Return' }).getByPlaceholder('Seq');
  await field.click();
  // The smaller window stands in for an opened keyboard. It shrinks after the click because the
  // page has to bring an already focused field back into view; a ratio of 1 asks for the whole
  // field.
  await page.setViewportSize({ width: 390, height: 330 });
  await expect(field).toBeInViewport({ ratio: 1 });
});

test('a refused choice is not shown as stored, and the next one does not bring it', async ({ page, practice }) => {
  await followPasswordLink(page, sampleUsers.pharmacyAndDistributor);
  await page.getByText('Gomti Bridge').first().click();
  await openMore(page, /^Sales Settings/);
  await expectSeen(page, 'Suggested Retail Price');
  // This row depends on "Add Scheme by Quantity" and appears once that is "Yes". Its absence is
  // checked after another row was seen, since it would also be absent from a screen that is still
  // loading.
  await expect(page.getByText('Scheme Calculation')).toHaveCount(0);
  await practice.planReply({ path: 'app/business/sync_sale_settings', statuscode: 500, message: 'Not now' });
  await button(page, /^Zero Qty Batches/).click();
  await page.getByRole('radio', { name: 'Show' }).click();
  await button(page, 'Continue').click();
  await expectSeen(page, 'Not now');
  await expect(button(page, 'Zero Qty Batches, Hide')).toBeVisible();
  await button(page, /^Add Scheme by Quantity/).click();
  await page.getByRole('radio', { name: 'Yes' }).click();
  await expectSeen(page, 'Scheme Calculation');
  // The second save is accepted. If the refused "Show" had been kept and sent along with it, this
  // row would have changed now.
  await expect(button(page, 'Zero Qty Batches, Hide')).toBeVisible();
});

test('the next invoice shows what was chosen; a double tap removes one column', async ({ page, practice }) => {
  await signIn(page);
  await openMore(page, 'Invoice Settings');
  // The first choice is still on its way as the next one is made.
  await practice.planReply({ path: 'business/update_invoice_settings', delay_ms: 700 });
  await button(page, 'Invoice Print Size, A5').click();
  await page.getByText('A4', { exact: true }).last().click();
  await button(page, 'Invoice Print Copies, Qty 1').click();
  await page.getByText('2', { exact: true }).last().click();

  await button(page, 'Add or Remove Columns').click();
  await button(page, 'Add HSN code').click();
  await expect(button(page, 'Remove HSN code')).toBeVisible();
  // The position is taken once, before the first press. When the column moves away, the next row
  // may slide under the same point, and the second tap of a double tap would remove that one too.
  // A click through the locator would look for the button anew and miss this case.
  const remove = (await button(page, 'Remove HSN code').boundingBox())!;
  await page.mouse.move(remove.x + 20, remove.y + 15);
  await page.mouse.down();
  await page.mouse.up();
  await page.waitForTimeout(150);
  // The click count of 2 makes this press look to the page like the second half of a double click,
  // not like a new single one.
  await page.mouse.down({ clickCount: 2 });
  await page.mouse.up({ clickCount: 2 });
  await expect(button(page, 'Add HSN code')).toBeVisible();
  await expect(button(page, 'Remove Sale rate')).toBeVisible();
  await button(page, 'Add Generated by Employee').click();
  await expect(button(page, 'Remove Generated by Employee')).toBeVisible();
  await goBack(page);

  await button(page, 'Invoice Remarks').click();
  // The angle brackets check that the remark reaches the invoice as text; taken as markup, "<next
  // time>" would vanish from it.
  await page.getByLabel('Remarks Line 3').fill('Flat 10% off <next time>');
  await button(page, 'Save').click();
  await expectSeen(page, 'Updated Successfully');
  const changed = (await practice.requests('business/update_invoice_settings')).at(-1)!.body;
  // Only the remark that was changed may be in the body. Sending the other remark lines as well
  // could overwrite them with what this form happened to hold.
  expect(Object.keys(changed).filter((name) => name.startsWith('invoice_'))).toEqual(['invoice_remarks_offer_for_next_visit']);

  const invoice = await invoiceOf(page, 5);
  await expect(invoice.getByText('Flat 10% off <next time>').first()).toBeVisible();
  await expect(invoice.getByText('Billed by: Asha Kulkarni').first()).toBeVisible();
  // One section is printed for each copy, so the quantity of 2 chosen above gives two sections.
  await expect(invoice.locator('section')).toHaveCount(2);
  await expect(page.getByRole('radio', { name: 'A4' })).toBeChecked();
});

test('a lost connection empties no profile, and a code keeps no place or branch of the one before', async ({
  page,
  practice,
}) => {
  await signIn(page);
  await cutLine(page, 'app/business/get_business_profile');
  await openMore(page, 'Business Profile');
  await expectSeen(page, /No Internet Connection/);
  // Without the profile there must be nothing to save, because an empty form could overwrite the
  // stored data.
  await expect(page.getByRole('button', { name: 'Save' })).toHaveCount(0);
  await mendLine(page, 'app/business/get_business_profile');
  await button(page, 'Try Again').click();
  await expectSeen(page, 'Drug License No - Form 20');
  await page.getByLabel('Business Name').fill('M/s A & B (2%)');

  await button(page, 'Business Address').click();
  await expect(page.getByLabel('District/City')).toHaveValue('Pune');
  await page.getByLabel('Pincode').fill('22600');
  await button(page, 'Update').click();
  await expectSeen(page, 'Please fill Valid Pincode');
  // The second of delay leaves time to look at the form between the full pincode and its answer.
  // The 500 ms limit below is shorter than the delay, so the message has to go because of the six
  // digits, not because of the answer.
  await practice.planReply({ path: 'geography/get_pincodes', delay_ms: 1000 });
  await page.getByLabel('Pincode').fill('226001');
  await expect(page.getByText('Please fill Valid Pincode')).toBeHidden({ timeout: 500 });
  await expect(page.getByLabel('District/City')).toHaveCount(0);
  // Both clicks can come before the place is known. The save has to wait for it, as the new city
  // shows, and the double click may still send just one request.
  await button(page, 'Update').dblclick();
  await expectSeen(page, /Lucknow, Uttar Pradesh - 226001/);
  expect(await practice.requests('app/business/update_business_profile')).toHaveLength(1);

  // What was typed before is still there.
  await expect(page.getByLabel('Business Name').filter({ visible: true })).toHaveValue('M/s A & B (2%)');
  await button(page, 'Save').click();
  await expectSeen(page, 'Thermal Printer Settings');

  await openMore(page, 'Invoice Settings', 'Bank Detail');
  await practice.planReply({ path: 'geography/get_ifsc_codes', delay_ms: 1000 });
  const code = page.getByLabel('Bank IFSC Code');
  await code.fill('sgmt0411004');
  await button(page, 'Update').click();
  // What is typed now would be lost under the good news.
  await code.focus();
  await page.keyboard.type('9');
  await expect(code).toHaveValue(/^sgmt0411004$/i);
  await expectSeen(page, 'Updated Successfully');
  // The address and the profile were saved through the same path earlier, so the last request is
  // the one of the bank form. The code was typed in small letters and is sent in capitals.
  const { body } = (await practice.requests('app/business/update_business_profile')).at(-1)!;
  expect(body).toMatchObject({ bank_branch_ifsc_code: 'SGMT0411004', business_acc_no: '004512098761' });
  // The branch id comes with no typed field; a save sent without one fails here.
  expect(body.business_branch_id).toEqual(expect.any(Number));
});

test('with its first GSTIN a shop is asked about its bills without one, and can answer "No"', async ({ page, practice }) => {
  await followPasswordLink(page, sampleUsers.pharmacyAndDistributor);
  await page.getByText('Chowk Dawa Ghar').first().click();
  await openMore(page, /^Business Profile/, /GST & PAN Detail/);
  await page.getByRole('radio', { name: 'GST Registered', exact: true }).click();
  await page.getByLabel('GST Number').fill('09ABXPQ7710D1Z7');
  await button(page, 'Update').click();
  await expectSeen(page, /^\d+ bills since \d+ [\w ]+ have no GST number. Were you registered then\?$/);
  // Gives one entry for each profile save, so an empty list means that nothing was sent, and a
  // save without an answer would show up as undefined.
  const saved = async () =>
    (await practice.requests('app/business/update_business_profile')).map(({ body }) => body.was_registered as unknown);
  // A drawer hears keys as soon as it has the focus.
  await expect(button(page, 'Close')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Close')).toHaveCount(0);
  expect(await saved()).toEqual([]);
  await button(page, 'Update').click();
  await button(page, 'No').click();
  await expectSeen(page, 'Updated Successfully');
  // "No" has to arrive as false. The question closed with Escape left no save behind, so this is
  // the only entry.
  expect(await saved()).toEqual([false]);
});

test('the lock of the desktop application is set without a pointer', async ({ page, practice }) => {
  await signIn(page);
  await openMore(page, 'Account settings', /Desktop App Lock/);
  await page.getByRole('radio', { name: 'Enable' }).press('Space');
  await page.keyboard.press('Tab');
  await expect(page.getByRole('slider', { name: 'Minutes of inactivity' })).toBeFocused();
  // The four keys end at 12 minutes. The body counts in seconds, hence 12 × 60 = 720 below.
  for (const key of ['PageUp', 'ArrowRight', 'ArrowRight', 'ArrowLeft']) await page.keyboard.press(key);
  await expectSeen(page, '12 mins of inactivity');
  await page.keyboard.press('Escape');
  const saved = async () =>
    (await practice.requests('business/update_account_settings')).map(({ body }) => body.auto_lock_timer_in_seconds as number);
  // A single entry is expected: saving at each key, or on enabling the lock, would make the list
  // longer.
  await expect.poll(saved).toEqual([720]);
});

test('the account data go only after the MPIN, and a visit to the languages deletes nothing', async ({ page, practice }) => {
  await signIn(page);
  await openMore(page, 'Account settings', 'Reset Account Data');
  await button(page, 'Yes, Delete').click();
  await cutLine(page, 'app/business/reset_business_acc_data');
  // The fourth digit sends the request by itself; there is no button to press.
  await page.getByLabel('Password').fill(mpin);
  await expectSeen(page, /No Internet Connection/);
  await mendLine(page, 'app/business/reset_business_acc_data');

  await button(page, /^Preferred Language/).click();
  await page.getByRole('radio').nth(1).click();
  await button(page, 'Continue').click();
  await expectSeen(page, 'Updated Successfully');
  // The aborted deletion did not reach the back end, and the save of the language must not send it
  // after all once the line is mended.
  expect(await practice.requests('app/business/reset_business_acc_data')).toEqual([]);
  // The next message would go together with this one.
  await expect(page.getByText('Updated Successfully')).toHaveCount(0);

  await button(page, 'Reset Account Data').click();
  await button(page, 'Yes, Delete').click();
  await practice.planReply({ path: 'app/business/reset_business_acc_data', delay_ms: 1000 });
  await page.getByLabel('Password').fill(mpin);
  // The step back is tried only after the request has arrived, so it falls into the second in
  // which the reply is held.
  await expect.poll(() => practice.requests('app/business/reset_business_acc_data')).toHaveLength(1);
  // Whoever could leave now would never be told.
  await goBack(page);
  await expectSeen(page, 'Account Data Successfully Deleted');
  expect(await practice.requests('app/business/reset_business_acc_data')).toHaveLength(1);
  await goBack(page);
  await page.getByRole('tab', { name: 'Sales' }).click();
  await expectSeen(page, 'No Entries');
});
