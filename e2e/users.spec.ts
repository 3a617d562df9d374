/*
 * Follows a user's rights from both ends: an owner's page adds, limits, promotes or removes him,
 * and a phone in a browser context of its own has to follow. Other tests need one page and have
 * the practice server refuse, delay or lose an answer, which is arranged before the press that it
 * concerns. The helpers build on each other: sign in first, then open the list of users, then add
 * one or choose from his menu. Where the screen cannot prove that something was sent once or not
 * at all, the requests are counted.
 */
import type { Page } from '@playwright/test';

import {
  button,
  expect,
  loseAnswer,
  oneTimePassword,
  openBatches,
  restartAndUnlock,
  sampleUsers,
  signIn,
  test,
} from './fixtures';

const NEW_NUMBER = '9812345671';
/**
 * Serves both to plan the server's replies and to count the requests, so the two cannot drift
 * apart.
 */
const change = 'app/business_user/update_user_permissions';
/**
 * Playwright heeds exact only for a string. With a pattern such as /Employees/ it is ignored, so
 * the count in the tab's name does not matter.
 */
const tab = (page: Page, name: string | RegExp) => page.getByRole('tab', { name, exact: true });
const refusal = (page: Page) => page.getByText('You Do Not Have Permission to Access this Section');

/**
 * Needs a signed-in page. It returns once the tab with the single owner is there, so that callers
 * do not press on a list still loading.
 */
async function openUsers(page: Page) {
  await tab(page, 'More').click();
  await button(page, /^Manage User/).click();
  await expect(tab(page, 'Owner (1)')).toBeVisible();
}

/**
 * Stops where the code is asked for, since one test enters a wrong code first and another loses
 * the answer to the right one.
 */
async function typeNewUser(page: Page) {
  await button(page, 'Add new user').click();
  await page.getByLabel('Name of User').fill('Ravi Patil');
  await page.getByLabel('Mobile number').fill(NEW_NUMBER);
  await page.getByLabel('Email address').fill('ravi+shop@example.in');
  await page.getByRole('radio', { name: 'Employee' }).click();
  await button(page, 'Verify with OTP').click();
}

/**
 * The menu is opened inside the group of the named user, but its dialog is looked up on the whole
 * page, as it need not lie within that group.
 */
const choose = async (page: Page, name: string, action: string) => {
  await page.getByRole('group', { name }).getByText('Role & Access').click();
  await page.getByRole('dialog').getByText(action).click();
};

test('a user is added, allowed, limited, promoted and removed, and his phone follows', async ({ page, browser }) => {
  await signIn(page);
  await openUsers(page);
  await typeNewUser(page);
  await page.getByLabel('Enter OTP').fill('123400');
  await expect(page.getByRole('alert')).toContainText('Incorrect OTP');
  await page.getByLabel('Enter OTP').fill(oneTimePassword);

  await button(page, 'Purchase').click();
  await page.getByRole('checkbox', { name: 'View Purchases by Date' }).click();
  // Ticking the narrower right has ticked the wider one as well. Without exact the name would fit
  // both boxes, and Playwright refuses a locator that finds two.
  await expect(page.getByRole('checkbox', { name: 'View Purchases', exact: true })).toBeChecked();
  await button(page, 'Confirm Update').click();
  await tab(page, 'Employees (2)').click();
  await expect(page.getByRole('group', { name: 'Ravi Patil' })).toContainText(NEW_NUMBER);

  const phone = await (await browser.newContext()).newPage();
  await signIn(phone, NEW_NUMBER);
  await tab(phone, 'Purchase').click();
  await expect(tab(phone, 'Purchase')).toHaveAttribute('aria-selected', 'true');

  await choose(page, 'Ravi Patil', 'Edit Permissions');
  await button(page, 'Purchase').click();
  // The box was ticked above, so this press takes the right away again.
  await page.getByRole('checkbox', { name: 'View Purchases', exact: true }).click();
  await button(page, 'Confirm Update').click();
  await expect(tab(page, 'Employees (2)')).toBeVisible();
  await tab(phone, 'More').click();
  // The phone learns of the change at a moment of its own, so the press is repeated until it is
  // refused. The short timeout keeps one try from using up the 15 seconds that an expectation may
  // otherwise take.
  await expect(async () => {
    await tab(phone, 'Purchase').click();
    await expect(refusal(phone)).toBeVisible({ timeout: 500 });
  }).toPass();

  await choose(page, 'Ravi Patil', 'Change Role to Admin');
  await expect(page.getByRole('alert')).toHaveText('User Updated Successfully');
  await tab(page, 'Admins (1)').click();
  await expect(page.getByRole('group', { name: 'Ravi Patil' })).toBeVisible();
  await tab(phone, 'Stock').click();
  await tab(phone, 'More').click();
  await button(phone, 'Business Profile').click();
  await expect(button(phone, 'Save')).toBeVisible();
  await button(phone, 'Back').click();
  await tab(phone, 'Home').click();
  // The same wait the other way round: as an admin he gets in again, although his right to view
  // purchases was taken away before.
  await expect(async () => {
    await tab(phone, 'Purchase').click();
    await expect(tab(phone, 'Purchase')).toHaveAttribute('aria-selected', 'true', { timeout: 500 });
  }).toPass();

  await choose(page, 'Ravi Patil', 'Delete User');
  await button(page, 'Yes, Delete').click();
  await expect(page.getByText('No Admins')).toBeVisible();
  // The phone is told nothing directly: moving to another tab is what brings it back to the login.
  await tab(phone, 'Home').click();
  await expect(phone.getByText('Login to Continue')).toBeVisible();
  await phone.context().close();
});

test('who loses a right while his phone lies in his pocket is refused as he takes it out', async ({ page, browser }) => {
  const phone = await (await browser.newContext()).newPage();
  await signIn(phone, sampleUsers.employee);
  await tab(phone, 'Sales').click();
  // Proves that he could see sales before, so the refusal at the end comes from the change and not
  // from the start.
  await expect(button(phone, 'Create New Sale')).toBeVisible();
  await signIn(page);
  await openUsers(page);
  await tab(page, /Employees/).click();
  await choose(page, 'Nilesh Gaikwad', 'Edit Permissions');
  await button(page, 'Sale').click();
  await page.getByRole('checkbox', { name: 'View Sales', exact: true }).click();
  await button(page, 'Confirm Update').click();
  await expect(tab(page, /Employees/)).toBeVisible();
  // A page in an automated browser is not really hidden and shown again, so the event is sent by
  // hand. Nothing is pressed on the phone afterwards: this alone must make it ask for its rights.
  await phone.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(phone.getByText("You don't have Permission to View")).toBeVisible();
  await phone.context().close();
});

test('an answer lost on the way adds nobody twice, and no way back leads to the used code', async ({ page, practice }) => {
  await signIn(page);
  await openUsers(page);
  await typeNewUser(page);
  await loseAnswer(page, 'app/business_user/verify_add_user_otp');
  await page.getByLabel('Enter OTP').fill(oneTimePassword);
  await expect(page.getByRole('alert')).toContainText('No Internet Connection');

  // Planned before Submit is pressed again, as a successful answer leads straight on to the
  // permissions. While these cannot be read there must be nothing to confirm.
  await practice.planReply({ path: 'app/business_user/get_user_permissions', statuscode: 500, message: 'Please try later' });
  await button(page, 'Submit').click();
  await expect(page.getByText('Please try later')).toBeVisible();
  await expect(button(page, 'Confirm Update')).toHaveCount(0);
  await button(page, 'Try Again').click();
  await expect(button(page, 'Confirm Update')).toBeVisible();
  await button(page, 'Back').click();
  // One employee was there before, so 2 means that both submissions together added one user. Added
  // twice, he would make it 3.
  await expect(tab(page, 'Employees (2)')).toBeVisible();
  // From the list the next step back is the menu. The form with the used code must not lie in
  // between.
  await button(page, 'Back').click();
  await expect(button(page, /^Manage User/)).toBeVisible();
});

test('fast fingers change a role once, and a refusal changes nothing', async ({ page, practice }) => {
  await signIn(page);
  await openUsers(page);
  await tab(page, /Employees/).click();
  await practice.planReply({ path: change, statuscode: 500, message: 'Please try later' });
  await choose(page, 'Nilesh Gaikwad', 'Change Role to Admin');
  await expect(page.getByRole('alert')).toHaveText('Please try later');
  await expect(tab(page, 'Employees (1)')).toBeVisible();

  // The delay keeps the first request under way while the second press of the double click
  // arrives.
  await practice.planReply({ path: change, delay_ms: 800 });
  await page.getByText('Role & Access').click();
  await page.getByText('Change Role to Admin').dblclick();
  await expect(tab(page, 'Admins (1)')).toBeVisible();
  await expect(tab(page, 'Employees (0)')).toBeVisible();
  // One request was refused and one came from the double click. If both presses had gone through,
  // there would be 3.
  expect(await practice.requests(change)).toHaveLength(2);
});

test('a salesman adds no batch to a sale, and only reads where the money goes', async ({ page, practice }) => {
  await signIn(page, sampleUsers.salesman);
  await tab(page, 'Sales').click();
  await button(page, 'Create New Sale').click();
  await button(page, 'Search to Add').click();
  await page.getByPlaceholder('Ex. Dolo Tab 650mg').fill('para');
  await page.getByRole('button').filter({ hasText: 'Not In Stock' }).first().click();
  await button(page, 'Add New Batch').click();
  await expect(page.getByRole('alert')).toHaveText('You may not edit stocks. The Owner can allow it');
  // The refusal has to come before anything is loaded for the new batch, which only the list of
  // requests can show.
  expect(await practice.requests('app/medicines/get_medicine_details')).toEqual([]);
  await button(page, 'See Substitutes').click();
  await expect(tab(page, 'Substitutes')).toBeVisible();

  await restartAndUnlock(page, '/more/invoice');
  await button(page, 'QR Code').click();
  await expect(page.getByLabel('Enter UPI ID')).toHaveValue('gomtibridge@practice');
  // He may read the address but not change it: the field is filled and closed, and there is no
  // Save.
  await expect(page.getByLabel('Enter UPI ID')).not.toBeEditable();
  await expect(page.getByText('Only Owner and Admin may change this')).toBeVisible();
  await expect(button(page, 'Save')).toHaveCount(0);
});

test('whose discounts are locked makes a category without one', async ({ page }) => {
  await signIn(page, sampleUsers.employee);
  await tab(page, 'Stock').click();
  await page.getByText('Allocate').click();
  await button(page, 'Add Category').click();
  await page.getByLabel('Category Name').fill('Evening Rush');
  // A locked discount is a button that explains itself when pressed. An open one is a field to
  // type into, as the next test does.
  await button(page, /^Category Discount/).click();
  await expect(page.getByText('Discount Locked, Contact Owner')).toBeVisible();
  await button(page, 'Save').click();
  await expect(page.getByText('Saved Successfully')).toBeVisible();
});

test('a discount typed before the owner locked them gives way to the saved one, and holds up nothing else', async ({
  page,
  browser,
  practice,
}) => {
  const owner = await (await browser.newContext()).newPage();
  await signIn(owner);
  await openUsers(owner);
  // Each call turns the lock round, so the calls depend on their order. The employee starts
  // locked: the first opens, the second locks, the third opens and the fourth locks again.
  const flipLock = async () => {
    await tab(owner, /Employees/).click();
    await choose(owner, 'Nilesh Gaikwad', 'Edit Permissions');
    await button(owner, 'Discounts').click();
    await owner.getByRole('checkbox', { name: 'Lock Discounts' }).click();
    await button(owner, 'Confirm Update').click();
    await expect(tab(owner, /Employees/)).toBeVisible();
  };
  await flipLock();
  await signIn(page, sampleUsers.employee);
  await tab(page, 'Stock').click();
  await page.getByText('Allocate').click();
  await button(page, 'Add Category').click();
  await page.getByLabel('Category Name').fill('Evening Rush');
  await page.getByLabel(/^Category Discount/).fill('12');
  // Locked while the form still holds the typed 12. The first Save is then refused and the field
  // gives way, and the second goes through.
  await flipLock();
  await button(page, 'Save').click();
  await expect(page.getByText('Discount Locked, Contact Owner')).toBeVisible();
  await expect(button(page, /^Category Discount/)).not.toContainText('12');
  await button(page, 'Save').click();
  await expect(page.getByText('Saved Successfully')).toBeVisible();
  // Somebody else can have changed it since the form was opened.
  const [typed, saved] = await practice.requests('stock/add_stock_category');
  expect([typed.body.category_discount, saved.body.category_discount]).toEqual(['12', undefined]);

  await flipLock();
  await restartAndUnlock(page);
  await openBatches(page, 'Bravevance 50g Cream');
  await button(page, 'Edit Detail').click();
  await button(page, /^Discount settings/i).click();
  await flipLock();
  // No Save is needed this time: typing is enough to bring up the refusal, and the field goes back
  // to 0.
  await page.getByLabel('Sale Discount', { exact: true }).fill('44');
  await expect(page.getByText('Discount Locked, Contact Owner')).toBeVisible();
  await expect(button(page, /^Sale Discount/)).toContainText('0');
  await owner.context().close();
});

test('a link to the new user is for owners only', async ({ page }) => {
  await signIn(page, sampleUsers.employee);
  // Opens the address directly, so the screen itself must refuse him, not just the menu that leads
  // there.
  await restartAndUnlock(page, '/users/add');
  await expect(page.getByText("You don't have Permission to View")).toBeVisible();
});

test("one's own profile: a photo is saved at once but for the first, and nothing over a profile that did not load", async ({
  page,
  practice,
}) => {
  await signIn(page);
  await tab(page, 'More').click();
  // The menu asks for it, too.
  await expect.poll(() => practice.requests('business/get_user_profile')).toHaveLength(1);
  // Planned only after the menu's own request has been counted, or that one would take the failure
  // meant for the form.
  await practice.planReply({ path: 'business/get_user_profile', statuscode: 500, message: 'Please try later' });
  await button(page, 'Edit Profile').last().click();
  await expect(page.getByText('Please try later')).toBeVisible();
  await expect(button(page, 'Update')).toHaveCount(0);
  await button(page, 'Try Again').click();

  const update = 'business/update_user_profile';
  const pickPhoto = async () => {
    await button(page, 'Change Photo').click();
    // The wait starts before the press and is awaited after it. Begun later, it could miss the
    // chooser.
    const chooser = page.waitForEvent('filechooser');
    await button(page, 'Gallery').click();
    await (await chooser).setFiles('src/assets/app/favicon.png');
  };
  await pickPhoto();
  await page.getByLabel('Your Name').fill('Asha Rao');
  // The first photo only waits in the form. The second is saved without a press on Update, as the
  // alert below shows.
  expect(await practice.requests(update)).toHaveLength(0);
  await pickPhoto();
  await expect(page.getByRole('alert')).toHaveText('Updated Successfully');
  await expect(button(page, 'Update')).toBeVisible();
  await page.getByLabel('Your Name').fill('');
  await button(page, 'Update').click();
  await expect(page.getByText('Please enter your name')).toBeVisible();
  await page.getByLabel('Your Name').fill('Asha R');
  await button(page, 'Update').click();
  await expect(page.getByRole('heading', { name: 'Asha R', exact: true })).toBeVisible();
});
