/*
 * Follows prescriptions and the people on a bill through a sale: a new patient, a new doctor and
 * photographed pages. The first test takes one prescription through its whole life, from the
 * photograph to its deletion, with lost answers, double clicks and a logout on the way. The second
 * holds an answer back until the bill has changed its customer, then makes the pages fail to load.
 * The helpers build on each other and expect to start from a certain screen: `billTo` needs a
 * signed-in user, `addPatient` and `photographNew` an open bill.
 */
import type { Page } from '@playwright/test';

import { answerToNext, button, expect, loseAnswer, passTime, restartAndUnlock, signIn, test } from './fixtures';

const product = 'Bravanox 40iu/ml Injection';
const customer = 'Tara Kadam';
/**
 * Sheets over the bill have a Save of their own; the last one is that of the layer in front.
 */
const saveLast = (page: Page) => button(page, 'Save').last();

async function chooseCustomer(page: Page, name: string) {
  await page.getByPlaceholder('Search Using Name or Mobile No.').fill(name);
  await page
    .getByRole('button', { name: new RegExp(name) })
    .first()
    .click();
}

async function billTo(page: Page, name: string) {
  await page.getByRole('tab', { name: 'Sales' }).click();
  await button(page, 'Create New Sale').click();
  await page.getByRole('radio', { name: 'Customer' }).click();
  await chooseCustomer(page, name);
}

async function photograph(page: Page) {
  // One black point.
  const base64 = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAAAAAA6fptVAAAACklEQVR4nGNgAAAAAgABSK+kcQAAAABJRU5ErkJggg==';
  // The wait for the file chooser starts before the click that opens it, otherwise the event could
  // pass unnoticed.
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Camera').click();
  // The picture is handed over from memory, so the test needs no file on disk.
  await (await chooser).setFiles({ name: 'rx.png', mimeType: 'image/png', buffer: Buffer.from(base64, 'base64') });
}

/** Begins a prescription of one page, from the history of the bill's patient. */
async function photographNew(page: Page) {
  await button(page, 'Upload Prescription').click();
  // The first button, on the bill, opens the history; the second, in front of it, begins the new
  // prescription.
  await button(page, 'Upload Prescription').last().click();
  await page.getByRole('button', { name: /browse to upload/ }).click();
  await photograph(page);
  // Returns only when the page is shown, so callers may save or leave right away.
  await expect(button(page, 'Page 1')).toBeVisible();
}

async function addPatient(page: Page, name: string) {
  await page.getByRole('button', { name: /^Patient,/ }).click();
  await button(page, 'Add new Patient').click();
  await page.getByLabel('Patient Name').fill(name);
  await page.getByRole('button', { name: /Relationship/ }).click();
  await page.getByRole('radio', { name: 'Son', exact: true }).click();
  // The double click tries to add the patient twice; the first test counts the requests to see
  // that one was sent.
  await saveLast(page).dblclick();
  await page.getByRole('button', { name: new RegExp(name) }).click();
}

test('a bill keeps its new doctor, its new patient and the photographed prescription', async ({ page, practice }) => {
  await signIn(page);
  await billTo(page, customer);
  // The delay holds the saving open long enough for the second click to fall into it.
  await practice.planReply({ path: 'app/customers/sync_patient', delay_ms: 800 });
  await addPatient(page, 'Zubin Kadam');
  // Carried out, but nobody hears of it: a correction and the second press must not add another one.
  await loseAnswer(page, 'doctor/sync_doctor');
  await button(page, 'Add Doctor').click();
  await page.getByPlaceholder('Search Doctor').fill('dr zoltan zaveri');
  await page.getByRole('button', { name: /Click to Add New/ }).click();
  await page.getByLabel('Registration No').fill('ZZ-77');
  await saveLast(page).click();
  await expect(page.getByRole('alert')).toContainText('No Internet Connection');
  // The number is changed after a save that did reach the back end, so the next save has to
  // correct that doctor and not make a second one.
  await page.getByLabel('Registration No').fill('ZZ-78');
  await saveLast(page).dblclick();
  // Typed in small letters, the name comes back with capitals.
  await expect(page.getByRole('button', { name: 'Dr Zoltan Zaveri' })).toBeVisible();

  await button(page, 'Search to Add').click();
  await page.getByPlaceholder('Ex. Dolo Tab 650mg').fill(product);
  await page
    .getByRole('button', { name: new RegExp(`${product}.*In Stock`) })
    .first()
    .click();
  await page.getByLabel('Sale Qty in Packs').fill('1');
  await button(page, 'Add').click();

  // Carried out and not heard of, left, and grown by a page: one prescription, and no bill goes without it unasked.
  await loseAnswer(page, 'app/sales/records/sync_prescription_records');
  await photographNew(page);
  await button(page, 'Save Rx').click();
  await expect(page.getByRole('alert')).toContainText('No Internet Connection');
  // One step leaves the pages, the next leaves the history; the bill then has to say that its
  // prescription is unsaved.
  await page.goBack();
  await expect(button(page, 'Save Rx')).toBeHidden();
  await page.goBack();
  await expect(button(page, 'Prescription is not saved yet')).toBeVisible();
  // Like the bill, the pages wait until their user is back.
  await button(page, 'Back').click();
  await button(page, 'Yes, go back').click();
  await page.getByRole('tab', { name: 'More' }).click();
  await button(page, 'Logout').click();
  await passTime(page, 1000);
  await signIn(page);
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await button(page, /Unsaved Drafts/).click();
  await page.getByText('Unsaved Draft', { exact: true }).click();
  await page.getByRole('button', { name: /^Edit Sale Draft/ }).click();
  await expect(button(page, 'Prescription is not saved yet')).toBeVisible();
  // Saving the bill must stop and ask, naming the patient, as long as the pages have not been
  // saved.
  await saveLast(page).click();
  await expect(page.getByText(/prescription of Zubin Kadam.* save the bill without it/)).toBeVisible();
  await button(page, 'View Rx').click();
  await button(page, 'Add Page').click();
  await photograph(page);
  await expect(button(page, 'Page 2')).toBeVisible();
  // This save follows one that was carried out unheard, and it is pressed twice; still only one
  // prescription may result, which the history shows further down.
  await button(page, 'Save Rx').dblclick();
  await expect(button(page, 'View & Edit Prescription')).toBeVisible();

  await saveLast(page).click();
  await button(page, 'Select Payment Mode').click();
  await page.getByRole('dialog').getByText('Cash', { exact: true }).click();
  await saveLast(page).click();
  await expect(button(page, 'New Sale')).toBeVisible();
  expect(await practice.requests('app/customers/sync_patient')).toHaveLength(1);

  await button(page, 'Close').click();
  await page.getByPlaceholder('Search by name or number').fill(customer);
  await page
    .getByRole('button', { name: new RegExp(customer) })
    .first()
    .click();
  await page
    .getByRole('button', { name: /^Invoice\/\d+/ })
    .first()
    .click();
  // The finished invoice writes the title with a dot, the bill being edited without one, hence the
  // two spellings.
  await expect(page.getByText('Dr. Zoltan Zaveri')).toBeVisible();
  await expect(page.getByRole('main').getByText('Zubin Kadam')).toBeVisible();
  await button(page, 'Edit Sale').click();
  await expect(page.getByRole('button', { name: 'Dr Zoltan Zaveri' })).toBeVisible();
  await expect(page.getByText("Zubin Kadam is Tara Kadam's Son")).toBeVisible();

  // His pages; one more of them, then off the bill, back on it, and gone for good.
  await button(page, 'View & Edit Prescription').click();
  await button(page, 'Edit / Delete').click();
  await button(page, 'Add Page').click();
  await photograph(page);
  await button(page, 'Save Rx').click();
  await button(page, 'Yes Edit').dblclick();
  await button(page, 'View & Edit Prescription').click();
  // Two pages were saved with the bill and one has been added since.
  await expect(button(page, 'Page 3')).toBeVisible();
  await button(page, 'Detach Rx').click();

  await button(page, 'Upload Prescription').click();
  // Detached from the bill, the prescription is still in the history. That there is exactly one
  // also shows that neither the lost answer nor the double clicks made another.
  await expect(page.getByRole('button', { name: /View Rx/ })).toHaveCount(1);
  await page.getByRole('button', { name: /Select Range/ }).click();
  await button(page, 'Type in date').click();
  // A range long past, in which nothing can be found; opening the history again below must start
  // without it.
  await page.getByRole('textbox', { name: 'From', exact: true }).fill('01/01/2020');
  await page.getByRole('textbox', { name: 'To', exact: true }).fill('31/01/2020');
  await saveLast(page).click();
  await expect(page.getByText('No Prescriptions Found')).toBeVisible();
  await button(page, 'Back').last().click();

  await button(page, 'Upload Prescription').click();
  await expect(page.getByRole('button', { name: /View Rx/ })).toHaveCount(1);
  await page.getByPlaceholder('Search By Doctor or Mobile No').fill('somebody else');
  await expect(page.getByText('No Prescriptions Found')).toBeVisible();
  await button(page, 'Clear').click();
  await page.getByRole('button', { name: /View Rx/ }).click();
  await button(page, 'Attach to Sale').click();
  await button(page, 'View & Edit Prescription').click();
  await button(page, 'Edit / Delete').click();
  await button(page, 'Delete Rx').click();
  await button(page, 'Yes, Delete').dblclick();
  await button(page, 'Upload Prescription').click();
  // Deleting, unlike detaching, takes the prescription out of the history as well.
  await expect(page.getByText('No Prescriptions Found')).toBeVisible();
});

test('a prescription that arrives late stays with its patient, and unread pages are not replaced', async ({ page }) => {
  await signIn(page);
  await billTo(page, customer);
  await photographNew(page);
  // A phone short of memory ends the application behind its camera.
  await restartAndUnlock(page, '/sale/add');
  await button(page, 'Prescription is not saved yet').click();
  await expect(button(page, 'Page 1')).toBeVisible();
  // Set up before the save so that its answer cannot be missed; it is awaited only after the
  // customer has changed.
  const late = answerToNext(page, 'app/sales/records/sync_prescription_records');
  let answer = () => {};
  // The promise runs its function at once, so `answer` is already the real release when the route
  // below is set up. The empty function before it only gives the variable a value.
  const isDue = new Promise<void>((resolve) => (answer = resolve));
  // Holds the request until `answer()` is called. `times: 1` lets later saves through unhindered.
  await page.route('**/app/sales/records/sync_prescription_records', (route) => isDue.then(() => route.continue()), { times: 1 });
  await button(page, 'Save Rx').click();
  await page.goBack();
  await page.goBack();
  await page.getByRole('button', { name: /^Customer,/ }).click();
  await chooseCustomer(page, 'Omkar Chavan');
  await expect(page.getByRole('button', { name: /^Customer, Omkar Chavan/ })).toBeVisible();
  // Released only when the bill shows the other customer. Waiting for the answer next gives a
  // misplaced prescription the chance to appear before the check.
  answer();
  await late;
  // The offer to upload means that the late prescription was not attached to Omkar Chavan's bill.
  await expect(button(page, 'Upload Prescription')).toBeVisible();

  await page.getByRole('button', { name: /^Customer,/ }).click();
  await chooseCustomer(page, customer);
  // It has no doctor yet. Whoever does not find it photographs it again.
  await button(page, 'Add Doctor').click();
  await page
    .getByRole('button', { name: /Specialization/ })
    .first()
    .click();
  await button(page, 'Upload Prescription').click();
  await page
    .getByRole('button', { name: /View Rx/ })
    .first()
    .click();
  await button(page, 'Attach to Sale').click();
  await loseAnswer(page, 'app/sales/records/get_record_images');
  await button(page, 'View & Edit Prescription').click();
  await expect(page.getByText(/No Internet Connection/)).toBeVisible();
  await expect(button(page, 'Detach Rx')).toBeVisible();
  // Without the pages on the screen, editing could save a prescription that lacks them, so only
  // detaching is offered until they have loaded.
  await expect(button(page, 'Edit / Delete')).toBeHidden();
  await button(page, 'Try Again').click();
  await expect(button(page, 'Page 1')).toBeVisible();
  await expect(button(page, 'Edit / Delete')).toBeVisible();
});
