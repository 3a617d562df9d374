/*
 * Follows customers through the application: added from a bill, edited, merged, turned into
 * patients, deleted, reminded of dues and put on sales routes. Helpers bring the page to a bill's
 * customer search or to a profile, and the tests go on from there. Where a record is needed
 * beforehand, or somebody else has to change it meanwhile, ask sends the request without going
 * through the page. Restarts in between check that a change is still found afterwards, not merely
 * shown.
 */
import type { Page } from '@playwright/test';

import { ask, expect, mpin, restart, restartAndUnlock, signIn, test } from './fixtures';

const distributor = '9000000102';

/**
 * Takes the last button of that name, as a sheet opened over a page can repeat names such as Save.
 * A string has to match in full.
 */
const tap = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last().click();

/** Starts a bill and opens the search for its customer. */
async function searchForBill(page: Page, text: string) {
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await tap(page, 'Create New Sale');
  // A distributor sells to customers only.
  const choice = page.getByRole('radio', { name: 'Customer', exact: true });
  // isVisible below answers at once without waiting, so one of the two ways in must be on the page
  // first. first() is needed because both may be there, and Playwright refuses a check on two
  // elements.
  await expect(choice.or(page.getByRole('button', { name: /^Customer,/ })).first()).toBeVisible();
  if (await choice.isVisible()) await choice.click();
  const search = page.getByPlaceholder('Search Using Name or Mobile No.');
  // The search may be open already; then pressing the customer button is left out.
  if (!(await search.isVisible())) await page.getByRole('button', { name: /^Customer,/ }).click();
  await search.fill(text);
}

const billedTo = (page: Page, name: string) => page.getByRole('button', { name: `Customer, ${name}` });

/** Adds a customer from the bill, as a new face at the counter; a fast thumb presses twice. */
async function addCustomer(page: Page, name: string, details: () => Promise<void> = async () => {}) {
  // The name is typed here and nowhere else; the form for the new customer takes it over from the
  // search.
  await searchForBill(page, name);
  await tap(page, 'Add new Customer');
  // Runs while the form is open, so whatever sheets it opens it must also close before the save
  // below.
  await details();
  await page.getByRole('button', { name: 'Save', exact: true }).last().dblclick();
  await expect(billedTo(page, name)).toBeVisible();
}

/**
 * Does not wait for the profile, which suits the test where the record fails to load; openProfile
 * adds that wait.
 */
async function choose(page: Page, name: string) {
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await page.getByPlaceholder('Search by name or number').fill(name);
  await page.getByRole('button', { name }).first().click();
}

async function openProfile(page: Page, name: string) {
  await choose(page, name);
  await expect(page.getByRole('heading', { name })).toBeVisible();
}

test('a new customer goes into the bill and is found again by number; another one takes the bill over', async ({
  page,
  practice,
}) => {
  await signIn(page);
  await addCustomer(page, 'Zarina Bhagat', async () => {
    // Typed with a space, as people write numbers; further down it is searched for without one.
    await page.getByLabel('Mobile Number').fill('98123 45678');
    await tap(page, 'Gender & Age');
    await page.getByLabel('Age in months').fill('5');
    await tap(page, 'Save');
  });
  // The double press in addCustomer led to a single request.
  expect(await practice.requests('app/customers/sync_customer')).toHaveLength(1);
  await expect(page.getByRole('button', { name: 'Patient, Zarina Bhagat' })).toBeVisible();

  await billedTo(page, 'Zarina Bhagat').click();
  await page.getByPlaceholder('Search Using Name or Mobile No.').fill('9800010011');
  await page.getByRole('button', { name: /9800010011/ }).click();
  await expect(page.getByRole('button', { name: /^Customer, / })).toBeVisible();
  await expect(billedTo(page, 'Zarina Bhagat')).toBeHidden();

  // After a restart the customer must still turn up by number, with the earlier bill gone.
  await restartAndUnlock(page);
  await searchForBill(page, '9812345678');
  await expect(page.getByRole('button', { name: /Zarina Bhagat.*9812345678/ })).toBeVisible();
});

test('a changed customer is found again after a restart, and a record that did not come is not saved over', async ({
  page,
  practice,
}) => {
  await signIn(page);
  await addCustomer(page, 'Zubin Contractor');
  await restartAndUnlock(page);
  await openProfile(page, 'Zubin Contractor');
  // Used twice: once where the record fails to load and once for the change of name.
  const openForm = async () => {
    await tap(page, 'Options');
    await page.getByRole('button', { name: 'Edit Customer' }).click();
  };
  await practice.planReply({ path: 'customer/get_customer_details', statuscode: 500, message: 'Out for tea' });
  await openForm();
  await expect(page.getByText('Out for tea')).toBeVisible();
  // Without the loaded record there is nothing to press that could overwrite it with empty fields.
  await expect(page.getByRole('button', { name: 'Update' })).toBeHidden();
  await tap(page, 'Try Again');
  await page.getByLabel('Mobile Number').fill('9812300001');
  await tap(page, 'Opening Balance');
  await page.getByLabel('Opening Balance', { exact: true }).fill('12,45,086.75');
  await tap(page, 'Opening Balance Date');
  await page.getByText('1', { exact: true }).first().click();
  await page.getByRole('button', { name: 'Save' }).last().click();
  await tap(page, 'Save');
  await tap(page, 'Update');
  await expect(page.getByText('₹12,45,086.75').first()).toBeVisible();

  await restart(page);
  await page.getByLabel('Password').fill(mpin);
  await practice.planReply({ path: 'customer/get_customer_details', statuscode: 500, message: 'Out for tea' });
  await choose(page, 'Zubin Contractor');
  await expect(page.getByText('Out for tea')).toBeVisible();
  // The sales are shown even though the customer's own record did not come.
  await expect(page.getByRole('tab', { name: 'Sale (1)' })).toBeVisible();
  await tap(page, 'Try Again');
  await expect(page.getByRole('main').getByText(/9812300001/)).toBeVisible();

  // A sale begun before his profile has loaded him anew is for him as he is now.
  await openForm();
  await page.getByLabel('Customer Name').fill('Zubin Cooper');
  // Five seconds leave room to begin the sale while the profile is still loading. The bill must
  // then take the new name from the save, not from the record held before it.
  await practice.planReply({ path: 'customer/get_customer_details', delay_ms: 5000 });
  await tap(page, 'Update');
  await tap(page, 'Add New Sale');
  await expect(billedTo(page, 'Zubin Cooper')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Patient, Zubin Cooper' })).toBeVisible();
});

test('customers are merged, made patients and deleted from their profiles', async ({ page, practice }) => {
  await signIn(page);
  // Made by direct requests, since adding customers is not what is tested here. The common
  // beginning lets one search further down find whoever is left.
  for (const customer_name of ['Zaa Keeps', 'Zab Merges', 'Zac Converts', 'Zad Goes']) {
    await ask(practice, 'node/app/customers/sync_customer', { customer_name });
  }
  // Zaa Keeps is the customer chosen both for the merge and for the patient.
  const chooseKeeper = async () => {
    await page.getByPlaceholder('Search Using Name or Mobile No.').fill('Zaa');
    await page.getByRole('button', { name: /Zaa Keeps/ }).click();
  };

  await openProfile(page, 'Zab Merges');
  await tap(page, 'Options');
  await page.getByRole('button', { name: 'Merge & Delete' }).click();
  await chooseKeeper();
  await tap(page, 'Yes, Merge now');
  await expect(page.getByText('View Sales')).toBeVisible();

  await openProfile(page, 'Zac Converts');
  await tap(page, 'Options');
  await page.getByRole('button', { name: 'Convert Customer to Patient' }).click();
  await chooseKeeper();
  await tap(page, 'Proceed');
  await expect(page.getByText('View Sales')).toBeVisible();

  // A balance of null means unknown and must show as a dash, not as zero.
  const customer = { customer_name: 'Zad Goes', customer_total_net: null };
  await practice.planReply({
    path: 'customer/get_customer_details',
    statuscode: 200,
    data: { customer, customer_total_net: null },
  });
  await openProfile(page, 'Zad Goes');
  // The label and its figure are separate elements, so the text is read from their parent.
  await expect(page.getByText('Balance: ').locator('..')).toHaveText('Balance: -');
  await tap(page, 'Options');
  await page.getByRole('button', { name: 'Delete Only' }).click();
  await page.getByRole('button', { name: 'Delete Only' }).click();
  await tap(page, 'Yes, Delete');
  await expect(page.getByText('View Sales')).toBeVisible();

  await searchForBill(page, 'Za');
  const found = page.getByRole('dialog').getByRole('button', { name: /Keeps|Merges|Converts|Goes/ });
  // Of the four, Zab was merged away and Zad deleted; Zaa and Zac remain, the latter as a patient.
  await expect(found).toHaveCount(2);
  // The patient brings his new customer into the bill.
  await page.getByRole('button', { name: /Zac Converts/ }).click();
  await expect(billedTo(page, 'Zaa Keeps')).toBeVisible();
});

test('a statement is downloaded, a due is reminded of, and a credit note changed and deleted', async ({ page, practice }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await page
    .getByRole('button', { name: /You'll receive/ })
    .first()
    .click();

  // Answers the chat address inside the browser, so no message leaves the test. It is set on the
  // context because the chat opens in a new page, and before the press that opens it.
  await page.context().route('https://wa.me/**', (route) => route.fulfill({ body: 'chat' }));
  const chat = page.context().waitForEvent('page');
  await tap(page, 'Remind');
  const reminder = decodeURIComponent((await chat).url());
  // The number is 91 for India and then ten digits beginning with 98. The s flag lets the dots run
  // across the line breaks of the message, up to the payment link at its end.
  expect(reminder).toMatch(/^https:\/\/wa\.me\/9198\d{8}\?text=Greetings \*.*Balance Amt : \*Rs\. \d.*upi:\/\/pay\?pa=/s);

  await tap(page, 'Options');
  await page.getByRole('button', { name: 'Download Statement' }).click();
  await tap(page, 'Save');
  // Waiting begins before the click, or a quick download could be missed.
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Download Excel' }).click();
  expect((await download).suggestedFilename()).toMatch(/^\w+_\d\d-\d\d-\d\d_\d\d-\d\d-\d\d\.xlsx$/);

  // The latest request for details belongs to the profile that is open, which gives the id without
  // knowing whose it is.
  const { body } = (await practice.requests('customer/get_customer_details')).at(-1)!;
  await ask(practice, 'node/app/payments/returns/sync_credit_note', {
    update_credit_note_mode: 'add',
    customer_id: body.customer_id,
    credit_note_no: 'ZN-1',
    sale_return_date: '2026-12-01',
    sale_return_invoice_amount: 100,
  });
  // The credit note was entered behind the page's back and has to turn up when this tab is opened.
  await page.getByRole('tab', { name: /Returns/ }).click();
  await page.getByRole('button', { name: 'ZN-1, ₹100.00' }).click();
  await page.getByRole('button', { name: 'EDIT CREDIT NOTE' }).click();
  await page.getByLabel('Return amount').fill('1,250.50');
  await tap(page, 'Save');
  await page.getByRole('button', { name: 'ZN-1, ₹1,250.50' }).click();
  await page.getByRole('button', { name: 'DELETE CREDIT NOTE' }).click();
  await tap(page, 'Yes, Delete');
  await expect(page.getByRole('button', { name: /ZN-1/ })).toBeHidden();
});

test('a distributor puts a new customer on a new route, bills him, and finds him there again', async ({ page, practice }) => {
  await signIn(page, distributor);
  await addCustomer(page, 'Zenith Medical Hall', async () => {
    // Three layers lie over one another: the customer, his route and the new route with its area.
    // Each must be finished before the one beneath can be used, and the new route still has to be
    // picked after it is saved.
    await tap(page, 'Sales Route');
    await tap(page, 'Create New Route');
    await page.getByLabel('Sales Route', { exact: true }).fill('Zone 9');
    await page.getByRole('button', { name: /^Sales Area or Territory/ }).click();
    await page.getByPlaceholder('Type here to Search').fill('Zoo Road');
    await tap(page, 'Zoo Road');
    await tap(page, 'Save');
    await page.getByRole('button', { name: /^Zone 9/ }).click();
    await tap(page, 'Credit Details');
    await page.getByLabel('Credit Limit (Rs)').fill('50,000');
    await tap(page, 'Save');
  });
  const route = { route_name: 'Zone 8', area_name: 'Zoo Road' };
  // The answer is kept because the deletion further down sends its fields back along with the name
  // and the area.
  const { data: added } = await ask(practice, 'node/app/distributor/sync_sale_route', route);
  await restartAndUnlock(page);
  await openProfile(page, 'Zenith Medical Hall');
  await tap(page, 'Options');
  await page.getByRole('button', { name: 'Edit Customer' }).click();
  await expect(page.getByText('Zone 9')).toBeVisible();
  await expect(page.getByText('Zoo Road')).toBeVisible();
  await expect(page.getByText('₹50,000.00')).toBeVisible();

  // A colleague deletes the route that is picked meanwhile.
  await tap(page, 'Sales Route');
  await page.getByRole('button', { name: /^Zone 8/ }).click();
  // Zone 8 is picked in the form but not saved, so the page learns of the deletion only from the
  // answer to Update.
  await ask(practice, 'node/app/distributor/sync_sale_route', { ...route, ...added, is_delete: true });
  await tap(page, 'Update');
  await expect(page.getByText('This sales route is deleted. Please select another one')).toBeVisible();
  await tap(page, 'Sales Route');
  // The refusal also has to renew the list: Zone 9 is still offered, Zone 8 no longer.
  await expect(page.getByRole('button', { name: /^Zone 9/ })).toBeVisible();
  await expect(page.getByRole('button', { name: /^Zone 8/ })).toBeHidden();
  await tap(page, 'No Route');
  // Choosing No Route closes the list by itself; the next step opens it again.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByText('Zone 9')).toBeHidden();
  await tap(page, 'Sales Route');
  // Picked once more so that the route deleted next is the one the form holds.
  await page.getByRole('button', { name: /^Zone 9/ }).click();
  await tap(page, 'Sales Route');
  await page.getByRole('button', { name: 'Delete Zone 9' }).click();
  await tap(page, 'Yes, Delete');
  await expect(page.getByRole('button', { name: 'No Route' })).toBeHidden();
  // Deleting leaves the list open, so it is closed by key to reach Update.
  await page.keyboard.press('Escape');
  await tap(page, 'Update');
  // Unlike with Zone 8, the save goes through: a route deleted from this very form must not stay
  // behind in it.
  await expect(page.getByText('Customer Synced Successfully')).toBeVisible();
});
