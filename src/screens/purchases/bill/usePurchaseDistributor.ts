import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { getDistributorDetails } from '@/api/distributors';
import { getPurchaseColumnSettings, getUnpaidPurchaseReturnsSummary } from '@/api/purchases';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { changePurchase, currentPurchase } from '@/core/purchases/changePurchase';
import { useAppSelector } from '@/store';
import { Mode } from '@/store/modes';
import type { Identifier } from '@/store/types';

const SETTINGS_DELAY = 500;

/** Whether the open bill is still the one, and still of the same distributor, for which something was asked. */
function sameBillCheck(distributor_id: Identifier) {
  const { begun_at } = currentPurchase();
  return () => {
    const open = currentPurchase();
    return open.begun_at === begun_at && open.distributor_detail.distributor_id === distributor_id;
  };
}

/** Tells why the bill cannot be his. */
async function loadDues(distributor_id: Identifier): Promise<string | undefined> {
  const isWanted = sameBillCheck(distributor_id);
  const { statusCode, data, message } = await getDistributorDetails(distributor_id);
  if (!isWanted()) return undefined;
  if (statusCode !== 200) return data.is_deleted ? message : undefined;
  // He can have been merged into another one since the bill was begun, or have got another name or GSTIN.
  changePurchase(({ distributor_detail: known }) => ({
    distributor_detail: {
      ...(data.distributor?.distributor_id ? data.distributor : known),
      unpaid_settlements: known.unpaid_settlements,
      distributor_due_amount: data.distributor_total_net,
    },
  }));
  return undefined;
}

/** What the bill's distributor has agreed on, still gets and still owes for returned goods. */
export function usePurchaseDistributor() {
  const isFocused = useScreenFocus();
  const distributor_id = useAppSelector(({ addPurchase }) => addPurchase.distributor_detail.distributor_id);
  const summary = useNewestReply();
  const showOwnFailure = useOwnFailure();
  const [returns, setReturns] = useState<{ distributor_id: Identifier; count: number }>();

  const [refused, setRefused] = useState<{ distributor_id: Identifier; message: string }>();

  async function loadSettings(id: Identifier) {
    const isWanted = sameBillCheck(id);
    const { statusCode, data, message } = await getPurchaseColumnSettings(id);
    if (!isWanted()) return;
    if (statusCode !== 200) showOwnFailure(message);
    else changePurchase({ column_settings: (data.is_settings_found && data.column_settings) || {} });
  }

  const startLoading = useEffectEvent(() => {
    if (!distributor_id) return undefined;
    const { purchase_id } = currentPurchase().purchase_detail;
    void summary.ask(getUnpaidPurchaseReturnsSummary({ distributor_id, purchase_id }), ({ statusCode, data }) => {
      if (statusCode === 200) setReturns({ distributor_id, count: Number(data.purchase_return_count) });
    });
    return setTimeout(() => void loadSettings(distributor_id), SETTINGS_DELAY);
  });
  useEffect(() => {
    const timer = startLoading();
    return () => clearTimeout(timer);
  }, [distributor_id]);

  // At each visit: the user may come from paying him. In the balance of whom a saved bill is of it is counted already.
  const savedFor = useRef<Identifier>(undefined);
  const refreshDues = useEffectEvent(() => {
    const { view_mode, purchase_detail } = currentPurchase();
    if (purchase_detail.purchase_id) savedFor.current ??= distributor_id;
    if (!distributor_id || view_mode === Mode.view || distributor_id === savedFor.current) return;
    void loadDues(distributor_id).then((message) => {
      if (!message) return;
      setRefused({ distributor_id, message });
      showOwnFailure(message);
    });
  });
  useEffect(() => {
    if (isFocused) refreshDues();
  }, [isFocused, distributor_id]);

  return {
    hasReturns: returns?.distributor_id === distributor_id && Number(returns?.count) > 0,
    /** Why the bill cannot be his. */
    refusal: refused?.distributor_id === distributor_id ? refused?.message : undefined,
  };
}
