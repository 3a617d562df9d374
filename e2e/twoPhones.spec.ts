/*
 * Lets two sides change the same patient, credit note or stock batch, and looks at what is left.
 * One side opens a form, the other saves a change behind its back, and only then is the first form
 * sent. The other side is a colleague in a browser context of his own, or a direct call to the
 * practice server. This order must stay: a form opened after the other's save would already hold
 * the new values, and nothing would collide.
 */
import type { Browser, Page } from '@playwright/test';

import {
  ask,
  button,
  editBatch,
  expect,
  expectSeen,
  loseAnswer,
  loseRequest,
  openBatches,
  sampleUsers,
  signIn,
  test,
} from './fixtures';

/**
 * It goes into a RegExp as it stands, so a name with a dot or a bracket would have to be escaped
 * there.
 */
const customer = 'Pushpa Upadhye';

async function openCustomer(page: Page, mobileNumber: string) {
  await signIn(page, mobileNumber);
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await page.getByRole('button', { name: new RegExp(customer) }).click();
}

/** The owner's phone, and that of his employee. */
async function openPhones(page: Page, browser: Browser) {
  // A context has its own cookies and storage. A second tab in the same one would share the
  // sign-in.
  const colleague = await (await browser.newContext()).newPage();
  await openCustomer(page, sampleUsers.pharmacy);
  await openCustomer(colleague, sampleUsers.employee);
  return colleague;
}

test('two who change the same patient lose nothing, also where an answer does not come', async ({ page, browser }) => {
  const colleague = await openPhones(page, browser);
  const openPatients = (on: Page) => button(on, /^View .*Patients$/).click();
  // The pattern holds only the first name, so it still finds the patient after he has become Zuri
  // Upadhye or Zuri Rao.
  const edit = async (on: Page) => {
    await on.getByRole('button', { name: /^Zuri/ }).click();
    await on.getByRole('button', { name: /^Edit Patient/ }).click();
  };
  await openPatients(page);
  await button(page, 'Add new Patient').click();
  await page.getByLabel('Patient Name').fill('Zuri');
  await button(page, 'Save').click();
  await edit(page);
  await openPatients(colleague);
  await edit(colleague);

  await colleague.getByLabel('Mobile Number').fill('9812345670');
  await button(colleague, 'Update').click();
  await expectSeen(colleague, /^9812345670/);

  await page.getByLabel('Patient Name').fill('Zuri Upadhye');
  // Set up before the press, or the request would be gone already. The form stays open after the
  // failure, as the next name is typed without opening it again.
  await loseAnswer(page, 'app/customers/sync_patient');
  await button(page, 'Update').click();
  await expectSeen(page, /No Internet Connection/);
  await edit(colleague);
  await colleague.getByLabel('Mobile Number').fill('9812345671');
  await button(colleague, 'Update').click();
  await page.getByLabel('Patient Name').fill('Zuri Rao');
  await button(page, 'Update').click();
  // The name comes from this form, the number from the colleague's second save. The form's own
  // untouched number must not overwrite it.
  await expect(page.getByRole('button', { name: 'Zuri Rao 9812345671' })).toBeVisible();

  // What was given up with its form does not come with the next change.
  await edit(page);
  await page.getByLabel('Mobile Number').fill('9812345672');
  await loseRequest(page, 'app/customers/sync_patient');
  await button(page, 'Update').click();
  await expectSeen(page, /No Internet Connection/);
  await button(page, 'Back').last().click();
  await edit(colleague);
  await colleague.getByLabel('Mobile Number').fill('9812345673');
  await button(colleague, 'Update').click();
  await expectSeen(colleague, /^9812345673/);
  await edit(page);
  await page.getByLabel('Patient Name').fill('Zuri Nair');
  await button(page, 'Update').click();
  // Were the given-up number still waiting to be sent, this would end in 672.
  await expect(page.getByRole('button', { name: 'Zuri Nair 9812345673' })).toBeVisible();
});

test('a credit note that a colleague has changed is changed or deleted only by who was told of it', async ({
  page,
  browser,
  practice,
}) => {
  const colleague = await openPhones(page, browser);
  const { body } = (await practice.requests('customer/get_customer_details')).at(-1)!;
  // Made before either page opens its Returns tab, so both lists start with the note at ₹100.
  await ask(practice, 'node/app/payments/returns/sync_credit_note', {
    update_credit_note_mode: 'add',
    customer_id: body.customer_id,
    credit_note_no: 'ZN-1',
    sale_return_date: '2026-12-01',
    sale_return_invoice_amount: 100,
  });
  // The amount is part of the button's name, so a press also waits until that page shows this
  // amount.
  const open = async (on: Page, amount: string, deed: 'EDIT' | 'DELETE') => {
    await on.getByRole('button', { name: `ZN-1, ₹${amount}.00` }).click();
    await on.getByRole('button', { name: `${deed} CREDIT NOTE` }).click();
  };
  const changeThere = async (from: string, to: string) => {
    await open(colleague, from, 'EDIT');
    await colleague.getByLabel('Return amount').fill(to);
    await button(colleague, 'Save').click();
    await expect(colleague.getByRole('button', { name: `ZN-1, ₹${to}.00` })).toBeVisible();
  };
  for (const on of [page, colleague]) await on.getByRole('tab', { name: /Returns/ }).click();

  await open(page, '100', 'EDIT');
  await changeThere('100', '150');
  await button(page, 'Save').click();
  await expect(page.getByText(/changed this at .*: ₹150 instead of ₹100\. Continue saves yours instead/)).toBeVisible();
  await button(page, 'Let me check').click();
  await open(page, '150', 'DELETE');
  await changeThere('150', '170');
  await button(page, 'Yes, Delete').click();
  await expectSeen(page, /₹170 instead of ₹150/);
  // The question on the page speaks of ₹170. Continue agrees to that amount alone, so a further
  // change to ₹190 has to raise the question again.
  await changeThere('170', '190');
  await button(page, 'Continue').click();
  await expectSeen(page, /₹190 instead of ₹170/);
  await button(page, 'Continue').click();
  await expect(page.getByRole('button', { name: /ZN-1/ })).toBeHidden();
});

test('whoever counts packs while a colleague sells some counts again from what there is now', async ({ page, practice }) => {
  await signIn(page);
  await openBatches(page, 'Bravanox 40iu/ml Injection');
  await editBatch(page, 'GF85277');
  const packs = page.getByLabel('Number of packs');
  await expect(packs).toHaveValue('14');
  const { stock_id } = (await practice.requests('stock/get_stock_batches')).at(-1)!.body;
  const batch = async () => (await ask(practice, 'python/stock/get_stock_batches', { stock_id })).data.batches[0];
  const { batch_id, batch_mrp } = await batch();
  // Sold after the form has read 14 packs, so 10 are left while the form still counts from 14.
  await ask(practice, 'python/sale/add_sale', {
    customer_id: 1,
    sale_with_gst: true,
    sale_invoice_amount: 4 * batch_mrp,
    return_adjustments: [],
    payments: [{}],
    products_sold: [{ batch_id, qty_packs: 4, sale_transaction_rate: batch_mrp }],
  });

  await page.getByLabel('MRP Including GST').fill('195');
  await packs.fill('11');
  await button(page, 'Update').click();
  await expectSeen(page, '4 packs were sold meanwhile. Please count again');
  await button(page, 'Let me check').click();
  // 14 less the 4 sold: the typed 11 is dropped. The price of 195 is not typed again, yet must be
  // saved with the new count.
  await expect(packs).toHaveValue('10');
  await packs.fill('9');
  await button(page, 'Update').click();
  // Waits for the form to close, because the comparison below reads the server once and does not
  // try again.
  await expect(button(page, 'Update')).toBeHidden();
  expect(await batch()).toMatchObject({ number_of_packs: 9, batch_mrp: 195 });
});
