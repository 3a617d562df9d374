import type { APIResponse } from '@/api/fetchAPI';
import { findDeed, readDeeds } from '@/core/deeds/openDeeds';
import { INR } from '@/core/values';

import { billDeed } from './billDeed';
import { settledSum, takeAgain, type OpenReturn } from './returnAdjustment';

type Kept = {
  kind: 'sale' | 'purchase';
  begun_at?: number;
  returns?: OpenReturn[];
  load: () => Promise<APIResponse<{ return_adjustments: OpenReturn[] }>>;
};

/**
 * What a draft sets off, as far as it is still open: another bill can have used the returns since. After a save without
 * an answer they stay as they are, as that save may have used them itself. Nothing if there is nothing to renew.
 */
export async function renewReturns({ kind, begun_at = 0, returns = [], load }: Kept) {
  await readDeeds();
  if (findDeed(billDeed(kind, begun_at)) || returns.length === 0) return undefined;
  const { statusCode, data, message } = await load();
  if (statusCode !== 200) return { failure: message };
  const unpaid_settlements = takeAgain(data.return_adjustments ?? [], returns);
  const amount = settledSum(unpaid_settlements);
  const before = settledSum(returns);
  // The bill comes to more than its draft did.
  const notice =
    amount < before ? `Returns were used meanwhile: ${INR(amount)} is set off here, no longer ${INR(before)}` : undefined;
  return { unpaid_settlements, amount, notice };
}
