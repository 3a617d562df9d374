/*
 * Walks through the report screens in a browser: changing the days of a report, starring one,
 * exporting one and fetching the monthly return. The tests sign in through openCatalogue and open
 * a report with openReport, by its category tab and the start of its name. What the page then
 * shows is held against the requests that `practice` has received, or against figures asked from
 * it directly. A refusal, a delay or a lost answer is arranged before the tap that sends the
 * request, since it could come too late afterwards.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';

import { ask, expect, loseAnswer, sampleUsers, signIn, test } from './fixtures';

/** Screens below the one in front stay drawn. */
const inFront = (page: Page) => ({
  // A string has to match the whole name, a pattern may match a part of it. Of the visible matches
  // the last in document order is taken. The locator is looked up anew on each use, so one kept in
  // a variable follows the page from screen to screen.
  button: (name: string | RegExp) =>
    page
      .getByRole('button', { name, exact: typeof name === 'string' })
      .filter({ visible: true })
      .last(),
  // Unlike the button above, a string matches here as a part of the text and regardless of case.
  text: (text: string | RegExp) => page.getByText(text).filter({ visible: true }).last(),
});

async function openCatalogue(page: Page, mobileNumber = sampleUsers.pharmacy) {
  await signIn(page, mobileNumber);
  await page.getByRole('tab', { name: 'More' }).click();
  await inFront(page).text('Business Reports').click();
  await expect(page.getByRole('tab', { name: 'Starred' })).toBeVisible();
}
async function openReport(page: Page, category: string, name: string) {
  await page.getByRole('tab', { name: category, exact: true }).click();
  // The name is anchored at its start, because a button may go on after it, and because a star is
  // named "Favourite: " and then the report. It goes into the pattern unescaped, so brackets or a
  // plus sign in it would be read as pattern signs.
  await inFront(page)
    .button(new RegExp(`^${name}`))
    .click();
}

/** Types both days into the dialog that is open. */
async function pickDays(page: Page, from: string, to: string) {
  await inFront(page).button('Type in date').click();
  // The dialog takes the day first: 2031-02-09 is typed as 09/02/2031.
  const typed = (date: string) => date.replace(/(\d+)-(\d+)-(\d+)/, '$3/$2/$1');
  await page.getByRole('textbox', { name: 'From', exact: true }).fill(typed(from));
  await page.getByRole('textbox', { name: 'To', exact: true }).fill(typed(to));
  await inFront(page).button('Save').click();
}

/** As "YYYY-MM-DD" in India. */
const daysAgo = (count: number) =>
  new Date(Date.now() - count * 24 * 60 * 60 * 1000).toLocaleDateString('en-CA', { timeZone: 'Asia/Kolkata' });

test('figures stand under their own days: a failed change goes back, here and on the filter screen', async ({
  page,
  practice,
}) => {
  const { button, text } = inFront(page);
  await openCatalogue(page);
  await openReport(page, 'Sales', 'Sales Register');
  await text('Customer Wise').click();
  await button('View Report').click();
  // From six days ago to today is seven days, both ends counted. The test never picks these days:
  // the report has to open with them, or the total asked for here would not be found on the page.
  const week = { from_date: daysAgo(6), to_date: daysAgo(0) };
  const { data } = await ask(practice, 'report/reports/sales_register', { ...week, view_by_name: 'customer_wise' });
  const total = (data.stats as { l: string; v: string }[]).find(({ l }) => l === 'Total Amount')!.v;
  await expect(text(total)).toBeAttached();
  const shownDays = (await button(/^Dates/).getAttribute('aria-label'))!;
  // However far the rows are scrolled, down and aside, the summary and the titles stay over them.
  await page.getByRole('rowgroup', { name: 'Rows of the report' }).hover();
  await page.mouse.wheel(0, 400);
  await expect(page.getByRole('cell', { name: 'Cash Sale' })).not.toBeInViewport();
  await expect(page.getByRole('columnheader', { name: 'Customer' })).toBeInViewport();
  // Far more than the table is wide, so that it stops at its right edge and the last title has to
  // be in view.
  await page.mouse.wheel(9999, 0);
  await expect(page.getByRole('columnheader').last()).toBeInViewport();
  await expect(text(total)).toBeInViewport();

  // Planned for the next request of this path. The same days picked again further down go through.
  await practice.planReply({ path: 'reports/sales_register', statuscode: 500, message: 'Not today' });
  await button(/^Dates/).click();
  await pickDays(page, daysAgo(40), daysAgo(20));
  await expect(text('Not today')).toBeVisible();
  await expect(button(/^Dates/)).toHaveAttribute('aria-label', shownDays);
  await expect(text(total)).toBeAttached();
  await button('Export').click();
  await page.getByRole('menuitem', { name: 'Send Mail' }).click();
  await expect(text('Email has been sent')).toBeVisible();
  // Going back must reach the days that are sent as well as those on the button: the mail is for
  // the week whose figures are shown. It carries the label 'Customer Wise', where the report
  // request carries 'customer_wise'.
  expect((await practice.requests('app/reports/send_email')).at(-1)!.body).toMatchObject({
    ...week,
    view_by_name: 'Customer Wise',
  });

  await button(/^Dates/).click();
  await pickDays(page, daysAgo(40), daysAgo(20));
  await expect(button(/^Dates/)).not.toHaveAttribute('aria-label', shownDays);
  await button(/^Type:/).click();
  // The filter screen is as it was left, but for the days.
  await expect(page.getByRole('radio', { name: 'Customer Wise' })).toBeChecked();
  await button('View Report').click();
  await expect(text('Type:')).toBeVisible();
  expect((await practice.requests('reports/sales_register')).at(-1)!.body).toMatchObject({
    from_date: daysAgo(40),
    to_date: daysAgo(20),
    view_by_name: 'customer_wise',
  });
});

test('a star that was not stored goes back everywhere, and a stored one leads the list', async ({ page, practice }) => {
  const { button, text } = inFront(page);
  await openCatalogue(page);
  // The list opens on Sales, so finding Stock selected on the way back shows that the tab was
  // remembered.
  await expect(page.getByRole('tab', { name: 'Sales', exact: true })).toHaveAttribute('aria-selected', 'true');
  await openReport(page, 'Stock', 'Old Stock');
  const star = button('Favourite');
  await practice.planReply({ path: 'app/reports/add_starred_report', statuscode: 403, message: 'No more stars' });
  await star.click();
  await expect(text('No more stars')).toBeVisible();
  await expect(star).toHaveAttribute('aria-pressed', 'false');
  await star.dblclick();
  await expect(text('Report added to favourites')).toBeVisible();
  await expect(star).toHaveAttribute('aria-pressed', 'true');
  // The refused request and one for the double tap; a second tap that was sent as well would make
  // three.
  expect(await practice.requests('app/reports/add_starred_report')).toHaveLength(2);

  await page.getByLabel('Product Age in Days').fill('90');
  await button('View Report').click();
  await expect(button('Favourite')).toHaveAttribute('aria-pressed', 'true');
  await page.goBack();
  await expect(page.getByLabel('Product Age in Days')).toHaveValue('90');
  await page.goBack();
  await expect(page.getByRole('tab', { name: 'Stock', exact: true })).toHaveAttribute('aria-selected', 'true');
  await page.getByRole('tab', { name: 'Starred' }).click();
  await button(/^Favourite: Old Stock/).click();
  await expect(text('Report removed from favourites')).toBeVisible();
  await expect(button(/^Favourite: Old Stock/)).toBeHidden();
});

test('every way out of a report brings what the screen says', async ({ page, practice }) => {
  const { button, text } = inFront(page);
  await openCatalogue(page, '9000000102');
  await openReport(page, 'Stock', 'Stock On Hand');
  await expect(text('Stock Value')).toBeVisible();
  const exportAs = async (name: string) => {
    await button('Export').click();
    await page.getByRole('menuitem', { name }).click();
  };
  const fileOf = async (name: string) => {
    // Waiting starts before the tap, as a download that began earlier would be missed.
    const download = page.waitForEvent('download');
    await exportAs(name);
    const file = await download;
    // Read as latin1, a byte is one character, so the patterns below can be tried on a binary
    // file.
    return { name: file.suggestedFilename(), content: await readFile(await file.path(), 'latin1') };
  };
  const pdf = await fileOf('Download Pdf');
  expect(pdf.name).toMatch(/^Stock_On_Hand_\d\d_\d\d_\d{4}_\d\d_\d\d_\d{4}\.pdf$/);
  // The s flag lets the dot cross line ends, so the file is there from its header to its end mark.
  // An Excel file is a zip archive, hence the PK below.
  expect(pdf.content).toMatch(/^%PDF.*%%EOF\s*$/s);
  expect((await fileOf('Download Pdf')).name).toBe(pdf.name.replace('.pdf', ' (1).pdf'));
  expect((await fileOf('Download Excel')).content).toMatch(/^PK/);

  // A reply that reports success but brings no file has to end in a message, not in silence.
  await practice.planReply({ path: 'app/reports/download_pdf', statuscode: 200, data: {} });
  await exportAs('Download Pdf');
  await expect(text('The file could not be saved. Please try again')).toBeVisible();

  // The page that goes to the printer has its rupee signs.
  await page.evaluate(() => {
    // The page to print is put into the body as a frame. Its "Stock Value" is copied into the
    // title, where the test can wait for it, before the real append, bound beforehand, adds the
    // frame.
    const add = document.body.append.bind(document.body);
    document.body.append = (frame) => {
      document.title = (frame as HTMLIFrameElement).srcdoc.match(/Stock Value: [^ <]*/)![0];
      add(frame);
    };
  });
  await exportAs('Print');
  await expect(page).toHaveTitle(/Stock Value: ₹[\d,.]+/);

  // A report that was opened directly goes back to its filters, from there to the list.
  await page.goBack();
  await button('View Report').click();
  await expect(text('Stock Value')).toBeVisible();
  await button('Back').click();
  await button('Back').click();
  await expect(page.getByRole('tab', { name: 'Stock', exact: true })).toHaveAttribute('aria-selected', 'true');
});

test('the monthly return is saved once for several taps; a cut line can be tried again', async ({ page, practice }) => {
  const { button, text } = inFront(page);
  await openCatalogue(page);
  await openReport(page, 'GST', 'GSTR-3B');
  // The delay keeps the first request open while the second tap of the double click arrives.
  await practice.planReply({ path: 'report/get_gstr3b_excel', delay_ms: 800 });
  const download = page.waitForEvent('download');
  await button('View Report').dblclick();
  expect((await download).suggestedFilename()).toMatch(/^Gstr-3b_.*\.xlsx$/);
  await expect(text('GSTR-3B has been downloaded')).toBeVisible();
  expect(await practice.requests('report/get_gstr3b_excel')).toHaveLength(1);
  await button('Back').click();

  await openReport(page, 'GST', 'HSN Summary');
  await loseAnswer(page, 'reports/hsn_summary');
  await button('View Report').click();
  await expect(text(/No Internet Connection/)).toBeVisible();
  await expect(button('Export')).toBeHidden();
  await button('Try Again').click();
  await expect(text('Taxable Value')).toBeVisible();
  await button('Export').click();
  // Given a list, toHaveText checks the number and the order of the entries, too.
  await expect(page.getByRole('menuitem')).toHaveText(['Download Pdf', 'Download CSV', 'Download Excel', 'Send Mail', 'Print']);
});
