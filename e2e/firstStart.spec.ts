/*
 * Follows the app's first start, once with the language choice and a one-time password, once for a
 * user who was signed in by a link. The first test also checks which requests were sent, the
 * second which screens return after a restart.
 */
import { expect, oneTimePassword, restart, sampleUsers, signIn, test } from './fixtures';

test('a newcomer chooses a language, sees the walkthrough and signs in with a one-time password', async ({ page, practice }) => {
  await page.goto('/');
  await page.getByRole('radio', { name: 'हिन्दी' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByRole('heading', { name: 'QR/Barcode Enabled Billing' })).toBeVisible();
  await page.getByRole('button', { name: 'Skip' }).click();
  await page.getByRole('button', { name: 'Get Started' }).click();
  await page.getByRole('button', { name: 'Login via Mobile Number' }).click();

  const number = page.getByLabel('Enter Phone Number');
  await number.fill(sampleUsers.pharmacy);
  const password = page.getByLabel('Enter OTP');
  // The complete phone number sends the request without Submit and moves the focus on to the
  // password.
  await expect(password).toBeFocused();
  await page.goBack();
  await expect(number).toHaveValue(sampleUsers.pharmacy);
  expect(await practice.requests('authenticate/otp/send_login_otp')).toHaveLength(1);
  // Back at the number, nothing is typed, so Submit is needed to go on.
  await page.getByRole('button', { name: 'Submit' }).click();

  await expect(password).toBeFocused();
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByRole('alert')).toHaveText('Please enter OTP first');
  // Six digits are sent without a tap on Submit. A wrong password empties the field, so the next
  // one can be entered straight away.
  await password.fill('999999');
  await expect(page.getByRole('alert')).toHaveText('Incorrect OTP. Please try again');
  await expect(password).toHaveValue('');
  await password.fill(oneTimePassword);
  await expect(page.getByLabel('Setup 4-digit Password')).toBeFocused();
  const tries = await practice.requests('authenticate/authenticate_device_user');
  // Two tries and not three: Submit with an empty field was stopped in the app. Both carry 2, the
  // id of the language chosen at the beginning.
  expect(tries.map(({ body }) => [body.mobile_number_otp, body.business_user_language_id])).toEqual([
    ['999999', 2],
    [oneTimePassword, 2],
  ]);
});

test('who came in by a link meets the walkthrough at the next start, once, and then unlocks', async ({ page }) => {
  await signIn(page);
  await restart(page);
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: 'Skip' }).click();
  await page.getByRole('button', { name: 'Get Started' }).click();
  await expect(page.getByText('Unlock orvanta')).toBeVisible();
  // The second restart goes straight to the unlock screen, which shows that the walkthrough is
  // remembered as seen.
  await restart(page);
  await expect(page.getByText('Unlock orvanta')).toBeVisible();
});
