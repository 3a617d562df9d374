/*
 * Drives the gallery's shared controls with keys, mouse and raw touch events, and checks what the
 * page then shows. Tests go to a section by its address hash and work on the sample values that
 * section starts with, so a changed sample there can break a test here. The last test reads its
 * list of sections from the gallery's contents page, so a new section is covered without being
 * named here. The fixtures add a check to each test: an error that nothing caught on the page
 * fails it.
 */
import type { Locator } from '@playwright/test';

import { expect, test } from '../fixtures';

// Invoice is chosen at the start. Each radio is a tab stop of its own, unlike native radios of one
// group, where Tab leaves the group.
test('choices are made with the keyboard, one stop each', async ({ page }) => {
  await page.goto('/#choices');
  const challan = page.getByRole('radio', { name: 'Challan' });
  await page.getByRole('radio', { name: 'Invoice' }).focus();
  await page.keyboard.press('Tab');
  await expect(challan).toBeFocused();
  await page.keyboard.press('Space');
  await expect(challan).toBeChecked();

  // Enter goes to whatever has the focus, and the test never focuses the checkbox itself. It
  // starts checked, so finding it unchecked proves both that Tab landed on it and that Enter
  // toggles it.
  await page.keyboard.press('Tab');
  const gst = page.getByRole('checkbox', { name: 'With GST' });
  await page.keyboard.press('Enter');
  await expect(gst).not.toBeChecked();

  // Without `exact` the name would also match the switch "No reminders", and a locator with two
  // matches throws.
  const reminders = page.getByRole('switch', { name: 'Reminders', exact: true });
  await reminders.press('Space');
  await expect(reminders).not.toBeChecked();
});

test('a date is typed through its parts, and Backspace walks back without deleting on its way', async ({ page }) => {
  await page.goto('/#dates');
  const month = page.getByLabel('Batch Expiry Date, month');
  const year = page.getByLabel('Batch Expiry Date, year');
  await month.focus();
  // The first two digits fill the month and the next two land in the year, with no key pressed
  // between. The day comes from the section's `default_day`, so 0526 is reported as 2026-05-01.
  await page.keyboard.type('0526');
  await expect(page.getByText(/^reports 20\d\d-05-01$/)).toBeVisible();
  // Two presses delete the 6 and the 2 of the year. The third finds the year empty and only moves
  // the focus, so the month keeps its 05.
  for (let press = 0; press < 3; press++) await year.press('Backspace');
  await expect(month).toBeFocused();
  await expect(month).toHaveValue('05');
});

test('a correction in the middle stays there, whatever the field makes of the text', async ({ page }) => {
  await page.goto('/#inputs');
  // The click gives the focus but puts the caret wherever it hits, so the caret is set after it.
  // Keys go one by one, which lets the field rewrite its text between them.
  const typeAt = async (field: Locator, place: number, keys: string) => {
    await field.click();
    await field.evaluate((input: HTMLInputElement, at) => input.setSelectionRange(at, at), place);
    for (const key of keys) await page.keyboard.press(key);
  };
  const capitals = page.getByLabel('In capitals');
  // The caret stands after "RACK ". Were it thrown to the end once the first letter is made a
  // capital, the result would be "RACK B12C".
  await typeAt(capitals, 5, 'bc');
  await expect(capitals).toHaveValue('RACK BC12');

  const lines = page.getByLabel('Several lines');
  const text = await lines.inputValue();
  await lines.click();
  await page.keyboard.press('!');
  expect((await lines.inputValue()).replace('!', '')).toBe(text);

  const whole = page.getByLabel('Whole numbers');
  // The caret stands between 12 and 34. The point, the minus and the comma are refused and must
  // not move it, so 5 and 6 end up side by side.
  await typeAt(whole, 2, '.-5,6');
  await expect(whole).toHaveValue('125634');

  // `fill` sets the whole text at once, as pasting does, so the currency sign and the grouping
  // commas have to be dropped from it. Typed singly, the third decimal is refused: 12.059 stays
  // 12.05, also after the field loses the focus.
  const rate = page.getByLabel('Kept as a number');
  await rate.fill('₹ 1,24,586.50');
  await expect(rate).toHaveValue('124586.50');
  await rate.fill('');
  await rate.pressSequentially('12.059');
  await expect(rate).toHaveValue('12.05');
  await rate.blur();
  await expect(rate).toHaveValue('12.05');
});

test('a tab comes back as it was left, and is renewed without a word', async ({ page }) => {
  await page.goto('/#tabs');
  const first = page.getByRole('tab', { name: 'Sale', exact: true });
  const second = page.getByRole('tab', { name: 'Returns', exact: true });
  const row = page.getByRole('button', { name: /^Sale-18/ });
  await row.scrollIntoViewIfNeeded();
  await second.click();
  await expect(page.getByRole('button', { name: /^Returns-1\D/ })).toBeVisible();
  await expect(row).toBeHidden();
  // The placeholder also matches fields of tabs that are hidden but still in the document, hence
  // the last one. The typed x becomes part of the row names, which shows later that this tab kept
  // its search.
  await page.getByPlaceholder('Invoice No').last().fill('x');
  await expect(page.getByRole('button', { name: 'Returns-x1' })).toBeVisible();
  await first.click();
  // The row was scrolled into view before the tab was left, so this checks the scroll position and
  // not just that the row exists.
  await expect(row).toBeInViewport();
  await second.click();
  await expect(page.getByRole('button', { name: 'Returns-x1' })).toBeVisible();
});

test('a sideways drag opens the next tab, but not where a text or a strip follows it', async ({ page }) => {
  await page.goto('/#tabs');
  const client = await page.context().newCDPSession(page);
  // Playwright's own touchscreen only taps, so drags go through the DevTools protocol, which
  // Chromium alone offers. A `touchEnd` must carry an empty list of points, which the rest
  // parameter yields when none is given.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    client.send('Input.dispatchTouchEvent', { type, touchPoints });
  const drag = async (from: Locator, distance: number) => {
    const { y, height } = (await from.boundingBox())!;
    // The finger starts at x 195, halfway down the element. For a distance of -150 the five moves
    // reach 165, 135, 105, 75 and 45.
    const at = (moved: number) => ({ x: 195 + moved, y: y + height / 2 });
    await touch('touchStart', at(0));
    for (let part = 1; part <= 5; part += 1) await touch('touchMove', at((distance * part) / 5));
    await touch('touchEnd');
  };
  const rowOf = (name: string) => page.getByRole('button', { name: new RegExp(`^${name}-2\\D`) });
  // These three must change nothing: the text field and the strip keep the drag for themselves,
  // and no tab lies before Sale. After that, a drag to the left opens the next tab and one to the
  // right the previous.
  await drag(page.getByPlaceholder('Invoice No'), -150);
  await drag(page.getByRole('radiogroup'), 150);
  await drag(rowOf('Sale'), 150);
  await expect(rowOf('Sale')).toBeVisible();
  await drag(rowOf('Sale'), -150);
  await drag(rowOf('Returns'), -150);
  await expect(rowOf('Payments')).toBeVisible();
  await drag(rowOf('Payments'), 150);
  await expect(rowOf('Returns')).toBeVisible();
});

test('disabled choices and opened dialogs say what they are', async ({ page }) => {
  await page.goto('/#choices');
  await expect(page.getByRole('radio', { name: 'Disabled, says why' })).toBeDisabled();
  // Section, name of the button that opens the dialog, and name the dialog must have. The button
  // names contain sample values, such as the date that `Picked` starts with.
  for (const [section, opener, name] of [
    ['inputs', 'Rows, 20', 'Rows'],
    ['dates', '2026-03-05', 'Select date'],
    ['pictures', 'Any file', 'Choose an action'],
  ] as const) {
    // Only the hash differs, so the document is not loaded again: the gallery hears the change and
    // puts the new section in place of the old.
    await page.goto(`/#${section}`);
    await page.getByRole('button', { name: opener }).click();
    await expect(page.getByRole('dialog', { name })).toBeVisible();
  }
});

test('keys pass the years of the calendar until they are shown', async ({ page }) => {
  await page.goto('/#dates');
  await page.getByRole('button', { name: '2026-03-05' }).click();
  // The list of years is in the document even while unseen, and `inert` keeps the focus out of it.
  // A count of 1 therefore means hidden, 0 means open to keys.
  const unseenYears = page.locator('[inert]', { has: page.getByLabel('2026', { exact: true }) });
  await expect(unseenYears).toHaveCount(1);
  await page.getByRole('button', { name: /^March/ }).click();
  await expect(unseenYears).toHaveCount(0);
  await page.getByLabel('2026', { exact: true }).click();
  await expect(unseenYears).toHaveCount(1);
});

test('small things can be hit beside them, and a press counts once', async ({ page }) => {
  await page.goto('/#rows');
  const edit = page.getByRole('button', { name: 'Edit', exact: true });
  const { x, y } = (await edit.boundingBox())!;
  // A point 8 pixels above the button's box, which only counts if the area that takes presses is
  // larger than what is drawn.
  await page.mouse.click(x + 20, y - 8);
  await expect(page.getByText('Pressed: edit address')).toBeVisible();

  await page.goto('/#buttons');
  await page.getByRole('button', { name: 'Save' }).first().click();
  await expect(page.getByText('Pressed 1 times')).toBeVisible();
});

test('every control has a name and none lies inside another', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByRole('button').first()).toBeVisible();
  const sections = await page.getByRole('button').allInnerTexts();
  // With an empty list the loop below would check nothing and still pass.
  expect(sections.length).toBeGreaterThan(5);
  for (const section of sections) {
    await page.goto(`/#${section}`);
    await expect(page.getByRole('button').first()).toBeVisible();
    const client = await page.context().newCDPSession(page);
    const { nodes } = await client.send('Accessibility.getFullAXTree');
    const controls = /^(button|checkbox|radio|switch|tab|textbox|searchbox|combobox|link|dialog)$/;
    // Nodes that the browser leaves out of the accessibility tree need no name. What remains here
    // would be announced by its role alone.
    const nameless = nodes.filter((node) => !node.ignored && controls.test(node.role?.value) && !node.name?.value);
    expect(nameless, section).toEqual([]);
    const isControl = ':is(button, input, [role=radio], [role=checkbox], [role=switch], [role=tab])';
    expect(await page.locator(`${isControl} ${isControl}`).count(), section).toBe(0);
  }
});
