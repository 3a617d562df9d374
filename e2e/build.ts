/*
 * Runs ensureBuilt on the build fixture and passes if it resolves to undefined.
 */
import { expect } from '@playwright/test';

import { ensureBuilt } from '../scripts/lib/build';
import { test } from './fixtures';

test('the application is built', async ({ build }) => {
  test.setTimeout(180_000);
  expect(await ensureBuilt(build)).toBeUndefined();
});
