/*
 * Walks the purchase side of the app in a browser: distributors are added, corrected, merged and
 * deleted, and statements, debit notes, drafts and the list by date are opened. The tests sign in
 * first and then move by visible labels, with openList as the common start from which openProfile
 * and searchForBill go on. Where the screen alone proves too little, `practice` gives the second
 * view: it returns the requests that arrived, plans a failing reply, or serves as the target of
 * `ask`, which puts data in place without the screens. After restartAndUnlock a flow starts from
 * the tab again, so what is seen then does not come from a form left open.
 */
import type { Page } from '@playwright/test';

import { gstinOf } from '../backend/gstin.ts';
import { ask, expect, loseRequest, restartAndUnlock, signIn, test } from './fixtures';

/**
 * A string has to match the whole label, while a regular expression ignores `exact` and matches
 * wherever its own anchors allow. When several buttons carry the label, the last in document order
 * is pressed; without `last()` Playwright would refuse an ambiguous click.
 */
const tap = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last().click();

const openList = (page: Page) => page.getByRole('tab', { name: 'Purchase', exact: true }).click();

/**
 * The name is used as an unanchored pattern, so characters such as brackets or dots in it would be
 * read as pattern signs. The first hit in the filtered list is opened, and the wait for the
 * heading keeps callers from pressing Options before the profile is there.
 */
async function openProfile(page: Page, name: string) {
  await openList(page);
  await page.getByPlaceholder('Search Distributors').fill(name);
  await page
    .getByRole('button', { name: new RegExp(name) })
    .first()
    .click();
  await expect(page.getByRole('heading', { name })).toBeVisible();
}

/** Starts a purchase by hand, which begins with the search for its distributor. */
async function searchForBill(page: Page) {
  // Leaves the page with the distributor search open and its list of frequent ones shown, which is
  // where the callers start to type or press 'Add new Distributor'.
  await openList(page);
  await tap(page, 'Add Purchase');
  await page.getByRole('button', { name: /^Add Bill Manually/ }).click();
  await expect(page.getByText('Frequently Added Distributors')).toBeVisible();
}

/**
 * Without `exact` the text may be just a part of the label, so this also holds when more follows
 * the name.
 */
const onBill = (page: Page, name: string) => page.getByRole('button', { name: `Distributor, ${name}` });

// The same steps run twice with the same number. The first run must create the distributor, the
// second must end with the notice that he is known, and both must put him on the bill.
test('a distributor is added to a purchase by his GSTIN alone, and a second time found instead of added', async ({
  page,
  practice,
}) => {
  await signIn(page);
  const add = async () => {
    await searchForBill(page);
    await tap(page, 'Add new Distributor');
    const number = gstinOf('24', 'AABCD1234E');
    const field = page.getByPlaceholder('Search GSTIN Here');
    // Has to stand before the number is filled in, because the complete number starts the lookup
    // by itself, with no button pressed.
    await loseRequest(page, 'app/distributor/harmonize_distributor_gstin');
    await field.fill(number);
    await expect(page.getByText(/No Internet Connection/)).toBeVisible();
    await expect(field).toHaveValue(number);
    // After the failure the number stays in the field. Taking away its last character and typing
    // it again changes the value twice and leaves it complete, which is what starts the lookup
    // anew.
    await field.press('Backspace');
    await field.press(number.at(-1)!);
    const name = page.getByPlaceholder('Name of Distributor');
    // `inputValue` reads at once and does not wait for content, so the name must have arrived
    // before it is read.
    await expect(name).not.toHaveValue('');
    const text = await name.inputValue();
    // The second click of the pair must not create a second distributor; the count of sync
    // requests after the first run checks that.
    await page.getByRole('button', { name: 'Save', exact: true }).dblclick();
    return text;
  };
  const name = await add();
  await expect(page.getByText('Distributor Created Successfully')).toBeVisible();
  await expect(onBill(page, name)).toBeVisible();
  expect(await practice.requests('app/distributor/sync_distributor')).toHaveLength(1);

  // What add returns is not needed this time: the notice is compared with the name from the first
  // run.
  await restartAndUnlock(page);
  await add();
  await expect(page.getByText(`${name} is one of your Distributors already`)).toBeVisible();
  await expect(onBill(page, name)).toBeVisible();
});

test('over an open keyboard nothing lies on the one distributor who was found', async ({ page }) => {
  await signIn(page);
  await searchForBill(page);
  // The low window stands for what an open keyboard leaves of the screen. It is set before the
  // search, so that the result is laid out in that height.
  await page.setViewportSize({ width: 360, height: 340 });
  await page.getByPlaceholder('Search by Name or Gstin').fill('Kamalkot');
  // Waits until the frequent distributors have gone, so that the Kamalkot measured next is the
  // search result. `boundingBox` takes the position of the moment and would not correct itself
  // later.
  await expect(page.getByText('Frequently Added Distributors')).toHaveCount(0);
  const found = (await page
    .getByRole('button', { name: /^Kamalkot/ })
    .last()
    .boundingBox())!;
  const add = (await page.getByRole('button', { name: 'Add new Distributor' }).boundingBox())!;
  // Both positions count from the top of the window. A row found at 100 with a height of 60 ends
  // at 160, so the button may begin at 160 or lower, but not at 159.
  expect(add.y).toBeGreaterThanOrEqual(found.y + found.height);
});

test('who has no GSTIN is typed by hand, corrected, and owed what was open at the beginning', async ({ page }) => {
  await signIn(page);
  await searchForBill(page);
  await tap(page, 'Add new Distributor');
  await tap(page, /^Distributor is/);
  await page.getByRole('radio', { name: /Bill doesn’t have GST number/ }).click();
  await tap(page, 'Update');
  // The firm is taken for one of the neighbourhood.
  await expect(page.getByRole('button', { name: 'District of Distributor, Pune' })).toBeVisible();
  await page.getByPlaceholder('Name of Distributor').fill('Zamindar Surgical House');
  // Saved with a name but no number, the form must stay open and ask for the number; the name is
  // not typed again before the second Save.
  await tap(page, 'Save');
  await expect(page.getByText('Please fill Mobile Number')).toBeVisible();
  await page.getByPlaceholder('Number of Distributor').fill('98123 45678');
  await tap(page, 'Save');
  await expect(onBill(page, 'Zamindar Surgical House')).toBeVisible();

  await restartAndUnlock(page);
  await openProfile(page, 'Zamindar Surgical House');
  await tap(page, 'Options');
  await page.getByRole('button', { name: 'Edit Distributor' }).click();
  // The number was typed as '98123 45678' and comes back without its space.
  await expect(page.getByPlaceholder('Number of Distributor')).toHaveValue('9812345678');
  await tap(page, 'Opening Balance');
  // Typed with Indian grouping, this is 1245086; the profile later shows it as ₹12,45,086.00.
  await page.getByLabel('Opening Balance', { exact: true }).fill('12,45,086');
  await tap(page, 'Opening Balance Date');
  // Without `exact`, days such as 10 or 21 would match as well.
  await page.getByText('1', { exact: true }).first().click();
  await page.getByRole('button', { name: 'Save' }).last().click();
  await tap(page, 'Save');
  await tap(page, 'Update');
  // No purchase was saved for this distributor, so the one entry counted in the tab is the opening
  // balance.
  await expect(page.getByRole('tab', { name: 'Purchase (1)' })).toBeVisible();
  await expect(page.getByText('₹12,45,086.00').first()).toBeVisible();
  await tap(page, 'Add Payment');
  await expect(page.getByText(/Step 1 of 3/)).toBeVisible();
});

test('one distributor is merged into another, one deleted; neither is found again', async ({ page, practice }) => {
  await signIn(page);
  const district_id = 1;
  // The three names share 'Za', so that one search at the end covers them together. Zaa stays
  // untouched and serves as proof that the search works.
  for (const distributor_name of ['Zaa Keeps', 'Zab Merges', 'Zac Goes']) {
    await ask(practice, 'node/app/distributor/sync_distributor', { distributor_name, district_id });
  }
  await openProfile(page, 'Zab Merges');
  await tap(page, 'Options');
  await page.getByRole('button', { name: /^Merge & Delete/ }).click();
  await page.getByRole('button', { name: /^Kamalkot Drug House/ }).click();
  await tap(page, 'Yes, Merge now');
  // Holds the test until the merge is through; openProfile would otherwise leave the page while it
  // is still under way.
  await expect(page.getByText('View Purchases')).toBeVisible();

  await openProfile(page, 'Zac Goes');
  await tap(page, 'Options');
  await page.getByRole('button', { name: /^Delete Only/ }).click();
  // The same label is pressed twice before 'Yes, Delete' is offered.
  await page.getByRole('button', { name: /^Delete Only/ }).click();
  // Planned just before the confirmation, so that this deletion is the request that fails. The
  // message must reach the user, and the distributor must still be there to be deleted afterwards.
  await practice.planReply({ path: 'app/distributor/delete_distributor', statuscode: 500, message: 'Not today' });
  await tap(page, 'Yes, Delete');
  await expect(page.getByText('Not today')).toBeVisible();
  // After the failure the whole way is walked again from Options, and this time no failing reply
  // is planned.
  await tap(page, 'Options');
  await page.getByRole('button', { name: /^Delete Only/ }).click();
  await page.getByRole('button', { name: /^Delete Only/ }).click();
  await tap(page, 'Yes, Delete');
  await expect(page.getByText('View Purchases')).toBeVisible();
  await page.getByPlaceholder('Search Distributors').fill('Za');
  // Must come before the count of zero. A list that has not answered yet would also show neither
  // Zab nor Zac, and the count would pass too early.
  await expect(page.getByRole('button', { name: /^Zaa Keeps/ })).toBeVisible();
  await expect(page.getByRole('button', { name: /^Za[bc]/ })).toHaveCount(0);
});

test('the largest debt comes first when asked; a statement is downloaded, a debit note changed and deleted', async ({
  page,
  practice,
}) => {
  await signIn(page);
  await openList(page);
  await tap(page, 'Filter');
  await page.getByRole('tab', { name: 'Sort' }).click();
  await page.getByRole('radio', { name: 'Balance - High to Low' }).click();
  await tap(page, 'Apply');
  await expect(page.getByRole('button', { name: 'Filter, applied' })).toBeVisible();
  // Sorted from high to low, the first row that says "You'll pay" is the one with the largest
  // debt.
  await page
    .getByRole('button', { name: /You'll pay/ })
    .first()
    .click();
  await expect(page.getByText('Balance: ')).toBeVisible();

  await tap(page, 'Options');
  await page.getByRole('button', { name: 'Download Statement' }).click();
  await tap(page, 'Save');
  // The listener is set up before the click and awaited after it; set up later, it could miss a
  // download that starts at once.
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Download PDF' }).click();
  // Accepts a word followed by two groups of three two-digit numbers, such as
  // Name_01-02-03_04-05-06.pdf.
  expect((await download).suggestedFilename()).toMatch(/^\w+_\d\d-\d\d-\d\d_\d\d-\d\d-\d\d\.pdf$/);

  // Which distributor came first depends on the balances, so his id is taken from the latest
  // request for details, the one his profile made.
  const { body } = (await practice.requests('distributor/get_distributor_details')).at(-1)!;
  // The debit note is entered behind the app's back, and the Returns tab is opened after that to
  // show it.
  await ask(practice, 'node/app/payments/returns/sync_debit_note', {
    update_debit_note_mode: 'add',
    distributor_id: body.distributor_id,
    debit_note_no: 'ZN-1',
    purchase_return_date: '2026-12-01',
    purchase_return_invoice_amount: 100,
  });
  await page.getByRole('tab', { name: /Returns/ }).click();
  await page.getByRole('button', { name: 'ZN-1, ₹100' }).click();
  await page.getByRole('button', { name: 'EDIT DEBIT NOTE' }).click();
  await page.getByLabel('Return amount').fill('1,250');
  await tap(page, 'Save');
  // The new label proves the change: 1,250 was typed with its comma and the amount is shown in the
  // same grouping.
  await page.getByRole('button', { name: 'ZN-1, ₹1,250' }).click();
  await page.getByRole('button', { name: 'DELETE DEBIT NOTE' }).click();
  await tap(page, 'Yes, Delete');
  await expect(page.getByRole('button', { name: /ZN-1/ })).toBeHidden();
});

test('an unfinished purchase is among the drafts, and a day leads back to the days', async ({ page, practice }) => {
  await signIn(page);
  // The draft has a distributor and an invoice number but no products, so it is a purchase that
  // was broken off early.
  await ask(practice, 'node/purchase/sync_purchase_draft', {
    business_user_id: 1,
    purchase_detail: {
      distributor_detail: { distributor_id: 2, distributor_name: 'Bhavgiri Medico Agencies' },
      products_purchased: [],
      purchase_detail: { purchase_invoice_no: 'Z-77' },
    },
  });
  await openList(page);
  await tap(page, /^You have/);
  await page.getByRole('button', { name: /Bhavgiri Medico Agencies/ }).click();
  await page.getByRole('button', { name: /^Edit Purchase Draft/ }).click();
  await expect(onBill(page, 'Bhavgiri Medico Agencies')).toBeVisible();

  // Leaves the opened draft behind, so that the second half starts from the list.
  await restartAndUnlock(page);
  await openList(page);
  await page.getByText('Purchases by Date').click();
  // The digit before the word keeps the tab 'Purchases by Date' from being taken for a day's row.
  await page
    .getByRole('button', { name: /\d Purchases/ })
    .first()
    .click();
  await expect(page.getByRole('tab', { name: 'Returns (0)' })).toBeVisible();
  await page.goBack();
  // Being visible is not enough: the tab must still be the selected one, or going back would have
  // lost the user's place.
  await expect(page.getByRole('tab', { name: 'Purchases by Date', selected: true })).toBeVisible();
});
