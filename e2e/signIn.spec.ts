import { expect, oneTimePassword, sampleUsers, signIn, test } from './fixtures';

test('a user signs in, looks at each tab, and has to unlock after a restart', async ({ page, practice }) => {
  await signIn(page);
  for (const tab of ['Sales', 'Home']) {
    await page.getByRole('tab', { name: tab }).click();
    await expect(page.getByRole('tab', { name: tab })).toHaveAttribute('aria-selected', 'true');
  }
  const [sent] = await practice.requests('authenticate/authenticate_device_user');
  expect(sent).toMatchObject({ back_end: 'node', statuscode: 200, body: { mobile_number_otp: oneTimePassword } });
  expect(String(sent.body.mobile_number)).toBe(sampleUsers.pharmacy);

  await page.reload();
  await expect(page.getByRole('tab')).toHaveCount(0);
});
