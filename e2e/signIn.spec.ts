/*
 * Plays the ways into the application: first sign-in, registration, unlock, change of business,
 * device limit and logout from elsewhere. Besides the page, the tests read the recorded requests,
 * whose status codes and idempotency keys tell whether something was refused, repeated or sent
 * twice. Other devices are imitated by calls made directly to the practice back end, and lost
 * connections by dropped or held answers. Since a login outlives a restart, the order of sign-ins,
 * restarts and planned replies within a test is part of what it checks.
 */
import type { Page } from '@playwright/test';

import {
  answerToNext,
  ask,
  expect,
  followPasswordLink,
  holdAnswer,
  loseAnswer,
  mpin,
  oneTimePassword,
  passTime,
  restart,
  restartAndUnlock,
  sampleUsers,
  signIn,
  test,
  unlock,
  type Practice,
} from './fixtures';

const homeTab = (page: Page) => page.getByRole('tab', { name: 'Home' });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
/**
 * A string matches any button whose name contains it, whatever the case, and two matches make the
 * click fail. Patterns such as /^Add$/ are used where a longer name on the same screen contains
 * the word.
 */
const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click();
const access = 'authenticate/get_business_user_access';

/** Everything that the page keeps, as text. */
const readStorage = (page: Page) =>
  page.evaluate(async () => {
    // This function runs inside the browser and cannot reach the imported helper of the same name.
    // It turns the events of an IndexedDB request into a promise.
    const ask = <Value>(request: IDBRequest<Value>) =>
      new Promise<Value>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result);
        request.onerror = () => reject(request.error);
      });
    const kept: unknown[] = [Object.entries(localStorage), Object.entries(sessionStorage), document.cookie];
    for (const { name } of await indexedDB.databases()) {
      const database = await ask(indexedDB.open(name!));
      for (const store of database.objectStoreNames) {
        kept.push(await ask(database.transaction(store).objectStore(store).getAll()));
      }
      // An open connection could hold up the page when it wants to upgrade or delete the database.
      database.close();
    }
    return JSON.stringify(kept);
  });

const receivedTokens = async (practice: Practice) => {
  // The tokens are taken from what the page sent back, because a token it uses must have been
  // received before. Requests without one give undefined, which the filter drops, and the set
  // removes repetitions.
  const sent = (await practice.requests()).flatMap(({ body }) => [body.access_token, body.auth_token]);
  return [...new Set(sent.filter(Boolean))] as string[];
};

async function expectNoToken(page: Page, practice: Practice) {
  // Time passes before the storage is read, so that a write the page delays by less than a second
  // is included.
  await passTime(page, 1000);
  const storage = await readStorage(page);
  const tokens = await receivedTokens(practice);
  // With no tokens found, the loop below would compare almost nothing and still pass.
  expect(tokens.length).toBeGreaterThan(1);
  // The quote before the MPIN ties it to the start of a stored text; the same four digits in the
  // middle of a longer number, such as a time, do not count. It also matches inside nested JSON,
  // where the quote follows a backslash.
  for (const secret of [`"${mpin}`, ...tokens]) expect(storage).not.toContain(secret);
  return storage;
}

test('a newcomer registers a distributor, and neither MPIN nor token can be read in the storage', async ({ page, practice }) => {
  await page.goto(`/authenticate/${sampleUsers.unknown}/123456`);
  await page.getByLabel('Setup 4-digit Password').fill(mpin);
  // Without the letter these are the four digits 2581, enough to be compared with the first entry.
  // The alert has to come by itself, as there is no "Continue" while the two differ.
  await page.getByLabel('Enter Password Again').pressSequentially('25x81');
  await expect(page.getByRole('alert')).toHaveText('Passwords do not match');
  await expect(page.getByRole('button', { name: 'Continue' })).toHaveCount(0);
  await page.getByLabel('Enter Password Again').fill(mpin);
  await press(page, 'Continue');

  await page.getByRole('radio', { name: 'Distributor' }).click();
  await press(page, 'Next');
  await page.getByLabel('Business name').fill('m.k. pharma');
  await page.getByLabel('Owner’s Full Name').fill('Asha Verma');
  await page.getByLabel('Business Email ID').fill('asha@pharma');
  await page.getByLabel('Business Area Pincode').fill('110001');
  await expect(page.getByLabel('District')).toHaveValue('New Delhi , Delhi');
  await press(page, 'Register');
  await expect(page.getByText('Please Add Email ID Correctly')).toBeVisible();
  await page.getByLabel('Business Email ID').fill('asha@pharma.in');
  // The reply is held for half a second so that the second click and the step back both fall into
  // the time of the running registration.
  await practice.planReply({ path: 'app/business/add_business', delay_ms: 500 });
  await page.getByRole('button', { name: 'Register' }).dblclick();
  await page.goBack();
  await expect(page.getByRole('img', { name: 'Amazing' })).toBeVisible();
  await page.goBack();
  await expect(homeTab(page)).toBeVisible({ timeout: 7000 });

  const added = await practice.requests('app/business/add_business');
  // The list has one entry: neither the double click nor going back may register the business
  // again.
  expect(added.map(({ body }) => [body.business_type, body.business_pin_code])).toEqual([['Distributor', '110001']]);

  // Finding the business name proves that the storage was really filled and read; an empty text
  // would contain no secret either.
  expect(await expectNoToken(page, practice)).toContain('m.k. pharma');
});

test('who restarts before registering is led on to the registration', async ({ page }) => {
  await followPasswordLink(page, sampleUsers.unknown);
  await expect(heading(page, 'Business Type')).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('alert')).toHaveText('No Business Found');
  // The exact label is needed, because "Password" is also part of longer labels.
  await page.getByLabel('Password', { exact: true }).fill(mpin);
  await expect(heading(page, 'Business Type')).toBeVisible();
});

test('a user with two businesses changes between them; a refused change leads nowhere but to another choice', async ({
  page,
  practice,
}) => {
  await followPasswordLink(page, sampleUsers.pharmacyAndDistributor);
  // The second tap must not press "Next", which takes the button's place.
  await page.getByRole('button', { name: 'Add New Firm or Branch' }).dblclick();
  await expect(heading(page, 'Business Type')).toBeVisible();
  await page.goBack();
  await press(page, /Chowk Dawa Ghar/);
  await press(page, 'Switch business');
  // The ways to leave are functions, so each is carried out in its own round, after the refusal is
  // on the screen. The refusal is planned anew in each round because a plan serves one request.
  for (const leave of [() => press(page, 'Back'), () => page.goBack(), () => press(page, 'Switch business')]) {
    await practice.planReply({ path: access, statuscode: 401, data: {} });
    await press(page, /Gomti Bridge/);
    await expect(heading(page, 'Maximum Logins Reached')).toBeVisible();
    await leave();
    await expect(heading(page, 'Switch Business')).toBeVisible();
  }
  await page.goBack();
  await press(page, /Gomti Bridge/);
  await expect(homeTab(page)).toBeVisible();
  const asked = await practice.requests(access);
  // The first business opened, three attempts at the second were refused, and the last one
  // succeeded. An extra entry would mean that leaving the refusal asked for access again.
  expect(asked.map(({ statuscode }) => statuscode)).toEqual([200, 401, 401, 401, 200]);
});

test('a branch whose answer is lost or whose access fails is not added twice, and one given up leaves the open business as it was', async ({
  page,
  practice,
}) => {
  await signIn(page);
  await press(page, 'Add Business');
  await page.getByRole('radio', { name: 'Distributor' }).click();
  await press(page, 'Next');
  await press(page, 'Back');
  await press(page, 'Back');
  await expect(homeTab(page)).toBeVisible();
  await passTime(page, 1000);
  // \W+ skips the quotes, colons and backslashes between name and value, however deeply the JSON
  // is nested, and \b keeps 1 from matching 12. The open business keeps its 1, and the 2 of the
  // distributor that was given up must not have been stored.
  expect(await readStorage(page)).toMatch(/business_type_id\W+1\b/);
  expect(await readStorage(page)).not.toMatch(/business_type_id\W+2\b/);

  await press(page, 'Add Business');
  await page.getByRole('radio', { name: 'Distributor' }).click();
  await press(page, 'Next');
  // The open business, which is a pharmacy, is read again.
  const reread = answerToNext(page, 'app/business/get_user_and_business_details');
  // The event makes the page read its business again, as if the user came back to it. The wait for
  // the answer was set up before and is awaited after, so a quick answer is not missed. The
  // pharmacy read here must not replace the type chosen for the new branch.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await reread;
  await page.getByLabel('Business name').fill('Second Counter');
  await page.getByLabel('Business Area Pincode').fill('560001');
  // The back end receives the branch, but the page does not learn of it and cannot tell this from
  // a request that was never delivered.
  await loseAnswer(page, 'app/business/add_business');
  await press(page, 'Add Branch');
  await expect(page.getByRole('alert')).toHaveText(/No Internet Connection/);
  // What was sent waits in the storage.
  expect(await expectNoToken(page, practice)).toContain('Second Counter');
  await page.getByLabel('Business name').fill('Third Counter');
  // Now the adding is answered and the step after it, the access to the branch, fails. The branch
  // exists by then, so it has to be in the list after "Back".
  await practice.planReply({ path: access, statuscode: 500, message: 'Please try later', data: {} });
  await press(page, 'Add Branch');
  await expect(page.getByRole('alert').filter({ hasText: 'Please try later' })).toBeVisible();
  await press(page, 'Back');
  await expect(page.getByRole('button', { name: /Second Counter/ })).toBeVisible();
  await press(page, /Second Counter/);
  await expect(homeTab(page)).toBeVisible();
  const added = await practice.requests('app/business/add_business');
  expect(added.map(({ body }) => body.business_type)).toEqual(['Distributor', 'Distributor']);
  // Both requests carry one key, by which the back end can recognise the second as a repetition.
  // That is why "Second Counter" is found in the list although "Third Counter" was typed before
  // the second attempt.
  expect(new Set(added.map((request) => request.idempotency_key)).size).toBe(1);
});

async function logOut(practice: Practice, number: string, name: string) {
  // The answer lists users under the name "devices", and each of them has his own "devices". The
  // outer list is renamed here to keep the two apart.
  const { devices: users } = (await ask(practice, 'node/authenticate/get_users_devices', {})).data as {
    devices: Record<string, any>[];
  };
  const { devices } = users.find(({ business_user_mobile_number }) => business_user_mobile_number === number)!;
  const { user_device_id } = devices.find(({ device_name }: Record<string, string>) => device_name === name);
  // A null for is_delete is also what the page sends when the owner frees an employee's device, as
  // the device limit test shows. A number or device name that is not in the list makes the
  // function throw before this call.
  await ask(practice, 'node/authenticate/logout', { logout_device_id: user_device_id, is_delete: null });
}

test('who is logged out from elsewhere while he takes the money for a bill goes on there', async ({ page, practice }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'Sales', exact: true }).click();
  await press(page, 'Create New Sale');
  await press(page, 'Search to Add');
  await page.getByPlaceholder('Ex. Dolo Tab 650mg').fill('Bravevance 50g Cream');
  await page.getByRole('button', { name: 'Bravevance 50g Cream' }).click();
  await page.getByLabel('Sale Qty in Packs').fill('1');
  await press(page, /^Add$/);
  await press(page, /^Save$/);
  await expect(page.getByRole('dialog')).toBeVisible();
  // The dialog is open and the bill not yet saved. The page learns of the logout from its next
  // request, which the choice of a payment mode sends.
  await logOut(practice, sampleUsers.pharmacy, 'web');
  await press(page, 'Select Payment Mode');
  await expect(page.getByRole('alert')).toHaveText('Another device logged this one out');
  await expect(page.getByRole('dialog')).toBeHidden();
  await press(page, 'Try Again');
  // The dialog is back with its bill after "Try Again"; the payment goes on without the item being
  // entered a second time.
  await page.getByRole('dialog').getByRole('button', { name: /Cash/ }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('button', { name: 'New Sale' })).toBeVisible();
});

test('at the device limit the owner frees a login, and an employee can only log out, or try again', async ({
  page,
  practice,
  browser,
}) => {
  await followPasswordLink(page, sampleUsers.atDeviceLimit);
  await press(page, 'Back');
  await press(page, /Backwater Medicals/);
  await press(page, /Old phone/);
  await expect(page.getByRole('button', { name: /Old phone/ })).toHaveCount(0);
  await page.getByRole('tab', { name: 'Employee' }).click();
  await press(page, /Counter tablet/);
  await expect(homeTab(page)).toBeVisible();
  const freed = await practice.requests('authenticate/logout');
  // The owner's old phone is sent with true, the employee's tablet with null.
  expect(freed.map(({ body }) => body.is_delete)).toEqual([true, null]);

  await page.getByRole('tab', { name: 'More' }).click();
  await press(page, 'Logout');
  await restart(page);
  // After this the limit is reached again, although two logins were freed above. The employee's
  // attempt needs that.
  await practice.startAfresh();
  await followPasswordLink(page, '9000000105');
  await expect(page.getByRole('button', { name: 'Contact Owner' })).toBeVisible();
  await press(page, 'Try Again');
  await expect(page.getByRole('alert')).toHaveText('Only 3 devices can be logged in to this business');
  // A page from the browser gets a context of its own, so the owner's login does not share storage
  // with the employee's page.
  const owner = await browser.newPage();
  await followPasswordLink(owner, sampleUsers.atDeviceLimit);
  await owner.getByRole('tab', { name: 'Employee' }).click();
  await press(owner, /Counter tablet/);
  await expect(homeTab(owner)).toBeVisible();
  // The owner took the place of the tablet himself: of 3 logins one went and one came. Another
  // device has to go before the employee can get in.
  await logOut(practice, sampleUsers.atDeviceLimit, 'Billing computer');
  await press(page, 'Try Again');
  await expect(homeTab(page)).toBeVisible();
  await logOut(practice, '9000000105', 'web');
  // The page is idle and would not notice the logout; coming back into view makes it ask.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(page.getByRole('alert')).toHaveText('Another device logged this one out');
  await press(page, 'Logout Device');
  await expect(page.getByText('Login to Continue')).toBeVisible();
});

test('a forgotten MPIN costs a new one-time password, whatever link is opened', async ({ page }) => {
  await signIn(page);
  await page.getByRole('tab', { name: 'More' }).click();
  await press(page, 'Account settings');
  await press(page, /^Reset MPIN/);
  await page.getByLabel('Password').fill('1111');
  await expect(page.getByRole('alert')).toContainText('Invalid Password. Try again');
  await expect(page.getByLabel('Password')).toBeFocused();
  await press(page, 'Forgot Password');
  await expect(page.getByText('Login to Continue')).toBeVisible();
  // None of these links may lead past the sign-in, neither to a new MPIN nor to a business. Each
  // is opened by a restart, so the forgotten MPIN has to be remembered in the storage and not just
  // in the running page.
  for (const link of ['/authenticate/setup-mpin', '/business/select', '/sale/add']) {
    await restart(page, link);
    await expect(page.getByText('Login to Continue')).toBeVisible();
  }
});

test('a refused unlock can be tried again; a phone whose login was deleted unlocks no more, and its owner learns why', async ({
  page,
  practice,
}) => {
  await signIn(page);
  const users = (await ask(practice, 'node/authenticate/get_users_devices', {})).data.devices as {
    devices: Record<string, unknown>[];
  }[];
  // The device is looked up while its login still exists; after the deletion below it could no
  // longer be found this way.
  const own = users.flatMap(({ devices }) => devices).find(({ is_current_device }) => is_current_device)!;
  // The phone lies switched off meanwhile.
  await restart(page, 'about:blank');
  // The login is first ended and then deleted, both while the page is blank and cannot react.
  for (const is_delete of [false, true]) {
    await ask(practice, 'node/authenticate/logout', { logout_device_id: own.user_device_id, is_delete });
  }
  // The planned refusal answers the first unlock only. The second attempt meets the real state,
  // the deleted login, and leads to the sign-in with the reason in the last alert.
  await practice.planReply({ path: 'authenticate/authenticate_device_user', statuscode: 403, message: 'Not now' });
  await restartAndUnlock(page);
  await expect(page.getByRole('alert')).toHaveText('Not now');
  await expect(page.getByLabel('Password')).toBeFocused();
  await expect(page.getByLabel('Password')).toHaveValue('');
  await page.getByLabel('Password').fill(mpin);
  await expect(page.getByText('Login to Continue')).toBeVisible();
  await expect(page.getByRole('alert').last()).toHaveText(/^Your login on this phone was deleted/);
});

test('the MPIN of one user never opens the business of another, whatever number was typed or linked', async ({
  page,
  practice,
}) => {
  await signIn(page, sampleUsers.pharmacy);
  await restartAndUnlock(page);
  await expect(homeTab(page)).toBeVisible();
  await restart(page);
  await page.getByLabel('Password').fill('1111');
  await press(page, 'Forgot Password');
  await expect(page.getByText('Login to Continue')).toBeVisible();
  // The back end knows that this phone may no longer unlock.
  await expect
    .poll(async () => (await practice.requests('authenticate/logout_device')).map(({ statuscode }) => statuscode))
    .toEqual([200]);

  await restart(page, `/authenticate/${sampleUsers.unknown}/123456`);
  await page.getByLabel('Setup 4-digit Password').fill('1357');
  await page.getByLabel('Enter Password Again').fill('1357');
  await press(page, 'Continue');
  await expect(heading(page, 'Business Type')).toBeVisible();
  // The link names the first user, but its one-time password is wrong. A failed attempt must not
  // change whose phone this is.
  await restart(page, `/authenticate/${sampleUsers.pharmacy}/000000`);
  await expect(page.getByRole('alert')).toContainText('Incorrect OTP');

  await restart(page);
  await page.getByLabel('Password').fill('1357');
  await expect(heading(page, 'Business Type')).toBeVisible();
  const last = (await practice.requests('authenticate/authenticate_device_user')).at(-1)!;
  // The unlock was asked for the user who signed in last, not for the number in the failed link.
  // That user has no business yet, which is why the registration opens.
  expect([last.body.mobile_number, last.statuscode]).toEqual([sampleUsers.unknown, 202]);
});

test('who signs in while the last one still waits for his answer stays in his own business, whenever that comes', async ({
  page,
  practice,
}) => {
  const path = 'authenticate/authenticate_device_user';
  // The request reaches the back end, and its answer is kept until the returned function is
  // called.
  const answer = await holdAnswer(page, path);
  await page.goto(`/authenticate/${sampleUsers.pharmacy}/${oneTimePassword}`);
  await expect.poll(() => practice.requests(path)).toHaveLength(1);
  await press(page, 'Back');
  await press(page, 'Login via Mobile Number');
  await page.getByLabel('Enter Phone Number').fill(sampleUsers.pharmacyAndDistributor);
  await page.getByLabel('Enter OTP').fill(oneTimePassword);
  await page.getByLabel('Setup 4-digit Password').fill(mpin);
  // The first user's answer arrives in the middle of the second one's set-up, between the two
  // entries of the MPIN. It must neither move the page on nor store its login.
  await answer();
  await page.getByLabel('Enter Password Again').fill(mpin);
  await press(page, 'Continue');
  await press(page, /Chowk Dawa Ghar/);
  await expect(homeTab(page)).toBeVisible();
  // The restart shows whose login was stored: the list has to offer the second user's business
  // again.
  await restartAndUnlock(page);
  await expect(page.getByRole('button', { name: /Chowk Dawa Ghar/ })).toBeVisible();
});

test('a registration begins with a sign-in, also when a link leads to it', async ({ page }) => {
  await page.goto('/authenticate/register');
  await expect(page.getByText('Login to Continue')).toBeVisible();
});

test('without a connection no step is a dead end', async ({ page, practice, context }) => {
  await page.goto(`/authenticate/${sampleUsers.pharmacyAndDistributor}/123456`);
  await page.getByLabel('Setup 4-digit Password').fill(mpin);
  // The connection goes before the last digits are typed, so the first request of the sign-in
  // cannot leave the browser.
  await context.setOffline(true);
  await page.getByLabel('Enter Password Again').fill(mpin);
  await press(page, 'Continue');
  await expect(page.getByRole('alert')).toContainText('No Internet Connection');
  await context.setOffline(false);
  await press(page, 'Try Again');
  await expect(page.getByRole('button', { name: /Chowk Dawa Ghar/ })).toBeVisible();
  await context.setOffline(true);
  await press(page, /Chowk Dawa Ghar/);
  // The list has to stay usable after the failed opening, because the same button is pressed again
  // once the connection is back.
  await expect(page.getByRole('button', { name: /Chowk Dawa Ghar/ })).toBeVisible();
  await context.setOffline(false);
  await press(page, /Chowk Dawa Ghar/);
  await expect(homeTab(page)).toBeVisible();

  await restart(page);
  // Unlike the offline steps above, this request arrives and only its answer is lost.
  await loseAnswer(page, 'authenticate/authenticate_device_user');
  await unlock(page);
  await expect(page.getByRole('alert')).toContainText('No Internet Connection');
  await page.getByLabel('Password').fill(mpin);
  await press(page, /Chowk Dawa Ghar/);
  await expect(homeTab(page)).toBeVisible();
  // The attempt made offline never arrived, so the first entry is the sign-in after "Try Again",
  // and the other two are the unlocks. The repeated unlock uses the key of the lost one, so the
  // back end can treat both as one.
  const [, lost, last] = await practice.requests('authenticate/authenticate_device_user');
  expect(last.idempotency_key).toBe(lost.idempotency_key);
});
