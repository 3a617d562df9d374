/*
 * Adds products to a sale by scanning, with a camera that is made to see one fixed barcode. A tap
 * on the scan button leads to a product search on the server, and the tests count those requests
 * to know how far scanning has got before they go on to the bill.
 */
import { cameraSeeing } from './barcodeFilm';
import { ask, button, expect, signIn, test } from './fixtures';

/** Paracetamol 650mg Tablet in the sample catalogue. */
test.use(cameraSeeing('2900000048881'));

test('ten packs are scanned one after the other, and one is put back', async ({ page, practice }) => {
  // Triples the time limit, as ten scans run one after the other.
  test.slow();
  await signIn(page);
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await page.getByRole('button', { name: 'Create New Sale' }).click();
  await page.getByRole('button', { name: 'Scan to Add' }).click();
  for (let packs = 1; packs <= 10; packs++) {
    await page.getByRole('button', { name: 'Tap to Scan' }).click();
    // The count covers the whole test: after the third tap it must settle at 3. Waiting here keeps
    // a tap from overtaking the one before, and a scan sent twice would fail.
    await expect.poll(async () => (await practice.requests('medicine/search_medicines_for_sale')).length).toBe(packs);
  }
  await page.getByRole('button', { name: 'Edit Qty' }).click();
  await expect(page.getByRole('dialog').getByText('10 packs')).toBeVisible();
  await page.getByRole('button', { name: 'Sale Qty in Packs, less' }).click();
  await page.getByRole('button', { name: 'Update' }).click();
  await expect(page.getByText('Quantity Succesfully Added')).toBeVisible();
  await page.getByRole('button', { name: 'Go to Sale Bill' }).click();
  await expect(page.getByText('9 packs').filter({ visible: true }).first()).toBeVisible();
});

test('Save waits for a pack that is still looked up, which has the price of the customer chosen meanwhile', async ({
  page,
  practice,
}) => {
  const [search, customer] = ['medicine/search_medicines_for_sale', 'Zaheer Gokhale'];
  await signIn(page);
  const { customers } = (
    await ask(practice, 'node/app/customers/search_customers', { search_text: customer, show_patient: false })
  ).data;
  await ask(practice, 'node/app/customers/sync_customer', { ...customers[0], customer_discount: 10 });
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await button(page, 'Create New Sale').click();
  await button(page, 'Scan to Add').click();
  await practice.planReply({ path: search, delay_ms: 5000 });
  await button(page, 'Tap to Scan').click();
  // The request must be under way before the scanner is left; its answer takes five seconds, which
  // leaves time to see Save busy and to choose the customer.
  await expect.poll(() => practice.requests(search)).toHaveLength(1);
  await page.goBack();
  await expect(button(page, 'Save')).toHaveAttribute('aria-busy', 'true');
  await page.getByRole('radio', { name: 'Customer' }).click();
  await page.getByPlaceholder('Search Using Name or Mobile No.').fill(customer);
  await page
    .getByRole('button', { name: new RegExp(customer) })
    .first()
    .click();
  // The pack was asked for before there was a customer, yet must arrive with the 10 % discount.
  await expect(page.getByText('-10% off')).toBeVisible();
  await button(page, 'Save').click();
  await expect(page.getByText('Step 1 of 3: Add Payment')).toBeVisible();
});
