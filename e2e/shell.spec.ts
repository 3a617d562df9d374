import { expect, restartAndUnlock, signIn, test } from './fixtures';

test('every tab opens, and after a restart the MPIN opens them again', async ({ page }) => {
  const openTab = async (name: string) => {
    await page.getByRole('tab', { name }).click();
    await expect(page.getByRole('tab', { name })).toHaveAttribute('aria-selected', 'true');
  };
  await signIn(page);
  for (const name of ['Purchase', 'Stock', 'Sales', 'More', 'Home']) await openTab(name);

  await restartAndUnlock(page);
  await openTab('Sales');
});

test('a link leads nobody past the sign-in, and does not stay in the address', async ({ page }) => {
  await page.goto('/sale/add');
  await expect(page.getByText('Login to Continue')).toBeVisible();
  await expect(page).toHaveURL('/');
});
