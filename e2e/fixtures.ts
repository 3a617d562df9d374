import { expect, test as base, type Page, type Route } from '@playwright/test';

import type { BuildName } from '../scripts/lib/build';
import { startPractice } from '../scripts/lib/practice';

export { expect };

export type Options = { build: BuildName };

type PlannedReply = {
  /** As in the table of request paths, without a leading slash. */
  path: string;
  statuscode?: number;
  message?: string;
  data?: unknown;
  delay_ms?: number;
  /** The connection breaks instead of an answer. */
  is_broken?: boolean;
  /** The same, but the request has been carried out. */
  is_answer_lost?: boolean;
  /** Replies to answer so, one by default. */
  times?: number;
};
type ReceivedRequest = {
  back_end: string;
  path: string;
  body: Record<string, any>;
  idempotency_key: string;
  statuscode?: number;
  message?: string;
};

/** The practice back end behind the page, with fresh records for each test. */
export class Practice {
  constructor(readonly url: string) {}

  async #ask(path: string, body: object = {}) {
    const response = await fetch(`${this.url}/practice/${path}`, { method: 'POST', body: JSON.stringify(body) });
    const { statuscode, message, data } = (await response.json()) as Record<string, any>;
    if (statuscode !== 200) throw new Error(`/practice/${path}: ${message}`);
    return data;
  }

  startAfresh = () => this.#ask('reset');

  /** Plans one of the next replies; without a plan a request gets its real answer. */
  planReply = (reply: PlannedReply) => this.#ask('next_reply', reply);

  /** The requests received so far, of one path or all. */
  async requests(path?: string): Promise<ReceivedRequest[]> {
    const { requests } = (await this.#ask('requests')) as { requests: ReceivedRequest[] };
    return path ? requests.filter((request) => request.path === path) : requests;
  }

  forgetRequests = () => this.#ask('clear_requests');
}

/** The practice back end names a path that it does not know, and a field that is missing or malformed. */
const MISUNDERSTOOD = / does not know |belongs to the back end| must be /;

export const test = base.extend<{ practice: Practice }, Options & { server: string }>({
  build: ['web', { option: true, scope: 'worker' }],

  server: [
    async ({ build }, use) => {
      const { url, stop } = await startPractice(build);
      await use(url);
      stop();
    },
    { scope: 'worker' },
  ],

  baseURL: ({ server }, use) => use(server),

  practice: [
    async ({ server }, use) => {
      const practice = new Practice(server);
      await practice.startAfresh();
      await use(practice);
      const misunderstood = (await practice.requests()).filter(
        ({ statuscode, message = '' }) => statuscode === 500 && MISUNDERSTOOD.test(message),
      );
      expect(misunderstood, 'Requests that the back ends did not understand').toEqual([]);
    },
    { auto: true },
  ],

  page: async ({ page }, use) => {
    const crashes: Error[] = [];
    page.on('pageerror', (error) => crashes.push(error));
    await use(page);
    expect(crashes, 'Errors that nothing caught').toEqual([]);
  },
});

export const sampleUsers = {
  pharmacy: '9000000001',
  pharmacyAndDistributor: '9000000002',
  atDeviceLimit: '9000000003',
  /** May see no purchases. */
  employee: '9000000101',
  /** Of the distributor. May not edit its stock. */
  salesman: '9000000103',
  unknown: '9812345670',
};
export const oneTimePassword = '123456';

export const mpin = '2580';

/** In which goods expire that are bought now. */
export const expiryYear = new Date().getFullYear() + 2;

/**
 * The next request of a path is carried out, and its answer lost. Not by a plan: where a server breaks the connection,
 * the browser itself repeats the request.
 */
export const loseAnswer = (page: Page, path: string) =>
  page.route(
    `**/${path}`,
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );

/** The next request of a path does not reach the back end. */
export const loseRequest = (page: Page, path: string) => page.route(`**/${path}`, (route) => route.abort(), { times: 1 });

/** The next request of a path is carried out, and its answer comes once the returned function is called. */
export async function holdAnswer(page: Page, path: string) {
  let release = () => {};
  const released = new Promise<void>((resolve) => (release = resolve));
  const hold = async (route: Route) => {
    const response = await route.fetch();
    await released;
    await route.fulfill({ response });
  };
  await page.route(`**/${path}`, hold, { times: 1 });
  return async () => {
    const answered = page.waitForResponse(`**/${path}`);
    release();
    await (await answered).finished();
  };
}

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

/** Screens below the one in front stay drawn. */
export const expectSeen = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text).filter({ visible: true }).first()).toBeVisible();

/** Time on the page's own clock: where a busy machine makes the application's timers late, this comes later still. */
export const passTime = (page: Page, time: number) =>
  page.evaluate((ms) => new Promise<void>((done) => setTimeout(done, ms)), time);

/** Call it before the next request of a path: resolves when the page has dealt with the answer to that one. */
export async function answerToNext(page: Page, path: string) {
  const request = await page.waitForRequest(`**/${path}`);
  await (await request.response())?.finished();
  await passTime(page, 100);
}

/** Asks the back end as the signed-in user does, for what no screen can do yet. */
export async function ask(practice: Practice, path: string, body: object) {
  const findSignedIn = async () => (await practice.requests()).findLast((request) => request.body.access_token);
  // The home screen's first request may still be on its way.
  await expect.poll(findSignedIn).toBeDefined();
  const { access_token, auth_token } = (await findSignedIn())!.body;
  const response = await fetch(`${practice.url}/backend/${path}`, {
    method: 'POST',
    body: JSON.stringify({ access_token, auth_token, ...body }),
  });
  return (await response.json()) as Record<string, any>;
}

/** Opens the link that a one-time password comes with, and sets the MPIN that it asks for. */
export async function followPasswordLink(page: Page, mobileNumber: string) {
  await page.goto(`/authenticate/${mobileNumber}/${oneTimePassword}`);
  await page.getByLabel('Setup 4-digit Password').fill(mpin);
  await page.getByLabel('Enter Password Again').fill(mpin);
  await page.getByRole('button', { name: 'Continue' }).click();
}

/** Signs in as a user with one business does, and waits for the home screen. */
export async function signIn(page: Page, mobileNumber = sampleUsers.pharmacy) {
  await followPasswordLink(page, mobileNumber);
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
}

/** Starts the application anew, as from a link or the phone's home screen. Its state is stored after a short quiet. */
export async function restart(page: Page, path = '/') {
  await passTime(page, 1000);
  await page.goto(path);
}

/** Whoever signed in by a link meets the walkthrough at his next start. */
export async function unlock(page: Page) {
  for (const step of ['Continue', 'Skip', 'Get Started']) await page.getByRole('button', { name: step }).click();
  await page.getByLabel('Password').fill(mpin);
}

/** Whatever was only kept on a screen or in the application's memory is gone by then. */
export async function restartAndUnlock(page: Page, path = '/') {
  await restart(page, path);
  await unlock(page);
}

export async function openSecondTab(page: Page, path = '/') {
  const second = await page.context().newPage();
  await second.goto(path);
  await unlock(second);
  return second;
}

/** The quick look at a product of the stock. */
export async function openProduct(page: Page, product: string) {
  await page.getByRole('tab', { name: 'Stock' }).click();
  await page.getByPlaceholder('Search Product').fill(product);
  await page.getByRole('button', { name: product }).click();
  await expect(page.getByRole('dialog').getByText('Mrp Rate')).toBeVisible();
}

export async function openBatches(page: Page, product: string) {
  await openProduct(page, product);
  await page.getByRole('button', { name: 'View Detail' }).click();
}

export async function editBatch(page: Page, batch: string) {
  await page.getByRole('button', { name: `Edit Batch ${batch}` }).click();
  await page.getByRole('button', { name: 'Edit Batch', exact: true }).click();
}
