/*
 * Drives the sale screen in a browser, from putting a product on the bill to choosing how it is
 * paid. Small helpers open a new sale, pick a product and reopen a line; the tests then work in
 * the batch dialog and read the result off the bill. The `practice` fixture delays or fails chosen
 * answers, counts requests and changes sample data, so a planned reply has to be set up before the
 * click that causes its request. Amounts that depend on stock are read from the screen rather than
 * written down here.
 */
import type { Page } from '@playwright/test';

import { ask, button, editBatch, expect, holdAnswer, sampleUsers, signIn, test } from './fixtures';

/** Has two batches in the sample pharmacy. */
const product = 'Bravevance 50g Cream';

async function openNewSale(page: Page, user?: string) {
  await signIn(page, user);
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await button(page, 'Create New Sale').click();
}

/**
 * A pattern cannot be typed, so for a RegExp the search text is 'bra' and the pattern then chooses
 * among the results. The click is not followed by a wait: callers get control back while the
 * batches may still be loading, which some tests rely on.
 */
async function findProduct(page: Page, name: string | RegExp) {
  await button(page, 'Search to Add').click();
  await page.getByPlaceholder('Ex. Dolo Tab 650mg').fill(typeof name === 'string' ? name : 'bra');
  await page.getByRole('button', { name }).filter({ hasText: 'In Stock' }).first().click();
}

/**
 * Locators are looked up anew at each use, so this may be called before the dialog is open and
 * stays valid after it is redrawn.
 */
const editor = (page: Page) => page.getByRole('dialog', { name: 'Select Batch' });
/**
 * The rate text keeps other buttons of the dialog out, so that counting and `nth` go by batches.
 */
const batchCards = (page: Page) => page.getByRole('dialog', { name: 'Change Batch' }).getByRole('button', { name: /Mrp Rate/ });

/**
 * `place` counts from 0 among the matching buttons in page order. The `^` belongs to the first
 * alternative alone: "Batch Options" may stand anywhere in the name.
 */
async function editLine(page: Page, place = 0) {
  await page
    .getByRole('button', { name: /^Edit .*(Batch|line|Cream)|Batch Options/i })
    .nth(place)
    .click();
  await button(page, 'Edit Batch').click();
}

test('keys reach a new sale before the customers, and are where they were after each product', async ({ page }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  // Focus is set by hand on the last stop before the button, so a single Tab shows what comes
  // next.
  await page.getByRole('tab', { name: 'Sales by Date' }).focus();
  await page.keyboard.press('Tab');
  await expect(button(page, 'Create New Sale')).toBeFocused();
  await page.keyboard.press('Enter');
  await button(page, 'Search to Add').press('Enter');
  // Typed at the page, not at a field: the text arrives only if opening the search has moved the
  // focus into its box. The quantity below depends on focus in the same way.
  await page.keyboard.type(product);
  await page.getByRole('button', { name: product }).filter({ hasText: 'In Stock' }).press('Enter');
  await expect(page.getByLabel('Sale Qty in Packs')).toBeFocused();
  await page.keyboard.type('2');
  await editor(page).getByRole('button', { name: 'Add', exact: true }).press('Enter');
  await expect(page.getByText('1 Products')).toBeVisible();
  await expect(button(page, 'Search to Add')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(button(page, 'Create New Sale')).toBeFocused();
});

test('a line is added, repriced, moved to another batch and spread over two', async ({ page, practice }) => {
  await openNewSale(page);
  // What is typed and pressed before the batch is known counts once it is.
  await practice.planReply({ path: 'stock/get_stock_batches', delay_ms: 1000 });
  await findProduct(page, product);
  // The answer is still a second away, so this goes to whatever has the focus. The double click
  // that follows must give one line of 2 packs, not two lines or 4 packs.
  await page.keyboard.type('2');
  await button(page, 'Add').dblclick();
  await expect(page.getByText('1 Products')).toBeVisible();
  await expect(page.getByText('2 packs').filter({ visible: true }).first()).toBeVisible();
  // Whoever means "one more" is told first, also where he presses before the batch is known again.
  const release = await holdAnswer(page, 'stock/get_stock_batches');
  await findProduct(page, product);
  await page.keyboard.type('1');
  await button(page, 'Add').click();
  // Add was pressed while the answer was held back. Once it is released, that press must lead to
  // the notice instead of changing the bill; the second press replaces 2 packs by 1.
  await release();
  await expect(page.getByText('On this bill: 2 packs. What you add takes their place.')).toBeVisible();
  await button(page, 'Add').click();
  await expect(page.getByText('1 pack', { exact: true }).filter({ visible: true }).first()).toBeVisible();

  await editLine(page);
  // Typed before the batch is changed, to show that the discount survives the move.
  await page.getByLabel('Sale Discount (%)').fill('10');
  await button(page, 'See All').click();
  await expect(batchCards(page)).toHaveCount(2);
  const second = await batchCards(page).nth(1).textContent();
  // Without a match the empty array leaves both values undefined, so the expectations fail instead
  // of the destructuring. Both are tested just for being there; the stock used further down is
  // read from the editor.
  const [, batchNo, packs] = /In Stock([A-Z]+\d+?)(\d+) Packs/.exec(second ?? '') ?? [];
  expect(batchNo).toBeTruthy();
  await batchCards(page).nth(1).click();
  await expect(page.getByLabel('Sale Discount (%)')).toHaveValue('10');
  await editor(page).getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('-10% off')).toBeVisible();

  // One pack more than the second batch has.
  await editLine(page);
  const all = Number(
    /(\d+) Packs/.exec(
      (await editor(page)
        .getByText(/^\d+ Packs/)
        .last()
        .textContent()) ?? '',
    )?.[1],
  );
  expect(packs).toBeTruthy();
  // With a stock of 12 this asks for 13, which one batch cannot give. The bill then has two lines,
  // counted as 2 products, and the discount must be on both.
  await page.getByLabel('Sale Qty in Packs').fill(String(all + 1));
  await editor(page).getByRole('button', { name: 'Save' }).click();
  // It costs something else than out of one.
  await expect(page.getByText(/^Billed from 2 batches: .*, for ₹[\d,]+\.\d\d$/)).toBeVisible();
  await expect(page.getByText('2 Products')).toBeVisible();
  await expect(
    page
      .getByText(`${all + 1} packs`)
      .filter({ visible: true })
      .first(),
  ).toBeVisible();
  await expect(page.getByText('-10% off')).toHaveCount(2);
  // Billed again, the product has this many packs, on however many lines.
  await findProduct(page, product);
  await expect(page.getByText(`On this bill: ${all + 1} packs, 10 % off. What you add takes their place.`)).toBeVisible();
  // With 12 in stock, 12 packs take the place of the 13 that were spread over two lines.
  await page.getByLabel('Sale Qty in Packs').fill(String(all));
  await button(page, 'Add').click();
  await expect(page.getByText(`${all} packs`, { exact: true }).filter({ visible: true }).first()).toBeVisible();
});

test('a line is refused until it is right, and a batch list that does not come can be asked for again', async ({
  page,
  practice,
}) => {
  await openNewSale(page, sampleUsers.employee);
  // The planned error is used up by the first request, so Try Again gets a real answer.
  await practice.planReply({ path: 'stock/get_stock_batches', statuscode: 500, message: 'Please try later' });
  await findProduct(page, product);
  await expect(page.getByText('Please try later')).toBeVisible();
  await button(page, 'Try Again').click();
  // An employee sells at the price that is set.
  await button(page, /^Sale Rate \(Incl GST\), \d/).click();
  // For this user the rate is a button, not a field, and pressing it gives the reason.
  await expect(page.getByRole('alert')).toHaveText('Discount Locked, Contact Owner');
  for (const [packs, refusal] of [
    ['', 'Number of Qty/Free cannot be less than 0'],
    ['1.5', 'Qty + Free should be a Whole Number'],
  ]) {
    // A refusal has to leave the dialog open, since the next round fills the same field.
    await page.getByLabel('Sale Qty in Packs').fill(packs);
    await button(page, 'Add').click();
    await expect(page.getByText(refusal)).toBeVisible();
  }
  await page.getByLabel('Sale Qty in Packs').fill('1');
  // Going back closes the editor alone; the search beneath it keeps its text.
  await page.goBack();
  await expect(editor(page)).toBeHidden();
  await expect(page.getByPlaceholder('Ex. Dolo Tab 650mg')).toHaveValue(product);
});

test('whose discounts are locked sells to a customer with a discount, from two batches and into the bank', async ({
  page,
  browser,
  practice,
}) => {
  const customer = 'Zaheer Gokhale';
  // A browser context of its own keeps the owner's session away from `page`, which signs in as an
  // employee afterwards.
  const owner = await (await browser.newContext()).newPage();
  await signIn(owner);
  const { customers } = (
    await ask(practice, 'node/app/customers/search_customers', { search_text: customer, show_patient: false })
  ).data;
  // The whole record is sent back with one field changed. This comes before the customer is picked
  // on the sale, so that the discount is there to be found.
  await ask(practice, 'node/app/customers/sync_customer', { ...customers[0], customer_discount: 10 });
  await owner.context().close();
  await openNewSale(page, sampleUsers.employee);
  await page.getByRole('radio', { name: 'Customer' }).click();
  await page.getByPlaceholder('Search Using Name or Mobile No.').fill(customer);
  await page
    .getByRole('button', { name: new RegExp(customer) })
    .first()
    .click();

  await findProduct(page, product);
  // The locked discount is shown as a button with its value in the name, where others get a field
  // to fill.
  await expect(button(page, 'Sale Discount (%), 10')).toBeVisible();
  const all = Number(
    /(\d+) Packs/.exec(
      (await editor(page)
        .getByText(/^\d+ Packs/)
        .last()
        .textContent()) ?? '',
    )?.[1],
  );
  await page.getByLabel('Sale Qty in Packs').fill(String(all + 1));
  await button(page, 'Add').click();
  await expect(page.getByText('-10% off')).toHaveCount(2);
  await button(page, 'Save').click();
  await button(page, 'Select Payment Mode').click();
  await page.getByRole('button', { name: /Navdhara Bank/ }).click();
  // The bill has a Save too; the last one in the page belongs to the payment.
  await button(page, 'Save').last().click();
  await expect(button(page, 'New Sale')).toBeVisible();
});

test('a customer who is chosen last has his price before he pays, also when it could not be asked for at first', async ({
  page,
  practice,
}) => {
  const customer = 'Zaheer Gokhale';
  await openNewSale(page);
  const { customers } = (
    await ask(practice, 'node/app/customers/search_customers', { search_text: customer, show_patient: false })
  ).data;
  await ask(practice, 'node/app/customers/sync_customer', { ...customers[0], customer_discount: 10 });
  // One line has no discount and one has 4 typed in. The customer's 10 may change the first but
  // must leave the second, hence "1 product" below.
  for (const [name, discount] of [
    [product, ''],
    ['Bravanox 40iu/ml Injection', '4'],
  ]) {
    await findProduct(page, name);
    await page.getByLabel('Sale Qty in Packs').fill('1');
    if (discount) await page.getByLabel('Sale Discount (%)').fill(discount);
    await button(page, 'Add').click();
  }
  await expect(page.getByText('-4% off')).toBeVisible();
  await practice.planReply({ path: 'sale/get_sale_offers', statuscode: 500, message: 'Please try later' });
  await page.getByRole('radio', { name: 'Customer' }).click();
  await page.getByPlaceholder('Search Using Name or Mobile No.').fill(customer);
  await page
    .getByRole('button', { name: new RegExp(customer) })
    .first()
    .click();
  // Waits until the failing request has gone out; otherwise Save could use up the planned error
  // itself.
  await expect.poll(() => practice.requests('sale/get_sale_offers')).toHaveLength(1);

  // This press fetches the prices that failed before and shows the change instead of going on to
  // payment. The next press goes on.
  await button(page, 'Save').click();
  await expect(page.getByText(`1 product has another price for ${customer}`)).toBeVisible();
  await expect(page.getByText('-10% off')).toBeVisible();
  await expect(page.getByText('-4% off')).toBeVisible();
  await button(page, 'Save').click();
  await expect(button(page, 'Select Payment Mode')).toBeVisible();
});

test('returned goods come off the bill by what their credit notes still give', async ({ page }) => {
  await openNewSale(page);
  await findProduct(page, product);
  await page.getByLabel('Sale Qty in Packs').fill('1');
  await button(page, 'Add').click();
  await page.getByRole('radio', { name: 'Customer' }).click();
  await page.getByPlaceholder('Search Using Name or Mobile No.').fill('Zaheer Gokhale');
  await page
    .getByRole('button', { name: /Zaheer Gokhale/ })
    .first()
    .click();

  await page.getByRole('button', { name: /^Sale Return/ }).click();
  const notes = page.getByRole('checkbox');
  const amount = page.getByLabel('Amount to Adjust');
  await expect(notes).toHaveCount(2);
  await notes.nth(1).click();
  // Any digit other than 0 will do, so "0.00" fails.
  await expect(amount).toHaveValue(/[1-9]/);
  // More than the notes give is no more than all of them.
  await amount.fill('100000');
  await expect(notes.nth(0)).toBeChecked();
  await expect(amount).not.toHaveValue('100000');
  await amount.fill('');
  // Key by key, the field passes through "0", "0." and "0.0", none of which may be rewritten while
  // typing; `fill` would skip them.
  await amount.pressSequentially('0.05');
  await expect(amount).toHaveValue('0.05');
  // A smaller amount needs fewer notes, so the second is unticked again.
  await amount.fill('20.5');
  await expect(notes.nth(1)).not.toBeChecked();
  await button(page, 'Add').click();
  await expect(page.getByRole('button', { name: 'Sale Return ₹20.50' })).toBeVisible();
});

test('a line opened again follows its batch, corrected from the sheet of its product', async ({ page }) => {
  await openNewSale(page);
  await findProduct(page, product);
  await page.getByLabel('Sale Qty in Packs').fill('2');
  await button(page, 'Add').click();
  await editLine(page);
  // Capitals followed by at least four digits as the whole text, such as "AB1234", which leaves
  // out labels and prices.
  const batchNo = (await editor(page)
    .getByText(/^[A-Z]+\d{4,}$/)
    .first()
    .textContent())!;
  await button(page, 'Detail').click();
  await button(page, 'View Detail').click();
  await editBatch(page, batchNo);
  await page.getByLabel('MRP').first().fill('999');
  await button(page, 'Update').click();
  await expect(button(page, 'Update')).toBeHidden();
  await button(page, 'Back').last().click();
  await page.keyboard.press('Escape');
  // The editor stayed open under the sheets, so it must take over the new price by itself and keep
  // the quantity.
  await expect(editor(page).getByText('₹999.00')).toBeVisible();
  await expect(page.getByLabel('Sale Qty in Packs')).toHaveValue('2');
});
