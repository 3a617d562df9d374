/*
 * Checks the frame around the screens: the tabs, links that open the application, and which
 * browser tab may run it. Most tests sign in through the fixtures and then restart, open a link or
 * add browser tabs, because what survives such a step is the point. Where something must be
 * hidden, a visible sign of the finished page is awaited first if one is at hand.
 */
import type { Page } from '@playwright/test';

import {
  expect,
  followPasswordLink,
  mpin,
  openSecondTab,
  restart,
  restartAndUnlock,
  sampleUsers,
  signIn,
  test,
} from './fixtures';

test('every tab opens, and after a restart the MPIN opens them again', async ({ page }) => {
  const openTab = async (name: string) => {
    const tab = page.getByRole('tab', { name, exact: true });
    await tab.click();
    await expect(tab).toHaveAttribute('aria-selected', 'true');
  };
  await signIn(page);
  for (const name of ['Purchase', 'Stock', 'Sales', 'More', 'Home']) await openTab(name);

  await restartAndUnlock(page);
  await openTab('Sales');
});

test('tabs that could not be read can be tried again', async ({ page }) => {
  // The star covers the changing part of the built file's name. The route is set before the
  // sign-in, as the file is fetched once the tabs are needed.
  const file = '**/AppStackScreen-*.js';
  await page.route(file, (route) => route.abort());
  await followPasswordLink(page, sampleUsers.pharmacy);
  await expect(page.getByText('No Internet Connection')).toBeVisible();
  await page.unroute(file);
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
});

test('a link leads nobody past the sign-in, and does not stay in the address', async ({ page }) => {
  await page.goto('/sale/add');
  await expect(page.getByText('Login to Continue')).toBeVisible();
  await expect(page).toHaveURL('/');
});

test('a link that opens the application waits for the unlock, and opens once', async ({ page }) => {
  await signIn(page);
  await restartAndUnlock(page, '/cash-and-bank/bank/add');
  const target = page.getByText(/Add.* Bank|ScrAddBankAccount/).first();
  await expect(target).toBeVisible();
  // This restart has no link. If the first one were still kept, the bank screen would open again
  // after the unlock.
  await restart(page);
  await page.getByLabel('Password').fill(mpin);
  // The home tab is awaited first, since the target is also hidden while the page is still locked.
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  await expect(target).toBeHidden();
});

test('of several browser tabs the one opened last is the application, until another one is used again', async ({ page }) => {
  await signIn(page);
  const second = await openSecondTab(page);
  const third = await page.context().newPage();
  await third.goto('/');
  const text = (tab: Page) => tab.locator('body').innerText();
  // The whole text of the body is compared, so nothing of the application may remain beside the
  // notice.
  const notice = 'Orvanta is open in another tab\nUse This Tab';
  for (const left of [page, second]) await expect.poll(() => text(left)).toBe(notice);
  await page.getByText('Use This Tab').click();
  await page.getByLabel('Password').fill(mpin);
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  expect([await text(second), await text(third)]).toEqual([notice, notice]);
});

test('a tab that the user may not see refuses and says so', async ({ page, practice }) => {
  await signIn(page, sampleUsers.employee);
  // The refusal rests on the permissions, so the tab is tapped only after they were asked for.
  await expect.poll(() => practice.requests('app/business_user/get_user_permissions')).not.toHaveLength(0);
  await page.getByRole('tab', { name: 'Purchase' }).click();
  const refusal = page.getByText('You Do Not Have Permission to Access this Section');
  await expect(refusal).toBeVisible();
  await expect(page.getByRole('tab', { name: 'Home' })).toHaveAttribute('aria-selected', 'true');
  await page.getByRole('tab', { name: 'Stock' }).click();
  // Opening a permitted tab has to take the message away within 1.5 seconds.
  await expect(refusal).toBeHidden({ timeout: 1500 });
});
