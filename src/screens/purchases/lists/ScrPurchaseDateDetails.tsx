/*
 * Shows one day of purchases in three tabs: bills, returns and payments. The route's params go
 * through useHeldParams, which gets a test that asks for a day, and on to an inner component keyed
 * by that day. There the tab labels read their counts from local state, and each tab's content
 * receives the setter that fills it.
 */
import { useState } from 'react';

import { PurTabId } from '@/api/distributors';
import { DayTransactions } from '@/components/lists/DayTransactions';
import type { TransactionCounts } from '@/components/party/TransactionTab';
import { useHeldParams } from '@/core/hooks/useHeldParams';
import { ovStrings } from '@/core/strings';
import { PurchaseScreens } from '@/navigation/routes';
import type { ParamsByRoute } from '@/navigation/stackRoutes';
import { PurchaseTransactionsTabScreen } from '@/screens/distributors';

type Params = ParamsByRoute['ScrPurchaseDateDetails'];

/**
 * An empty date counts as no day, just like a missing one.
 */
const hasDay = ({ initialData }: Params) => Boolean(initialData?.purchase_invoice_date);

/** One day of buying: its bills, what went back, and what was paid. */
export function ScrPurchaseDateDetails() {
  const params = useHeldParams<'ScrPurchaseDateDetails'>(hasDay);
  // Another day starts without the last one's counts.
  return <DayOfPurchases key={params.initialData?.purchase_invoice_date} {...params} />;
}

/**
 * openReturns chooses just the tab shown first. Without fromScreen no back target is handed over.
 */
function DayOfPurchases({ initialData, openReturns, fromScreen }: Params) {
  const { parties } = ovStrings;
  // Starts empty, so a label's count is undefined until updateCounts brings one.
  const [counts, setCounts] = useState<TransactionCounts>({});
  return (
    <DayTransactions<PurTabId>
      day={initialData?.purchase_invoice_date}
      tabs={[
        { id: PurTabId.purchase, label: parties.purchase, count: counts[PurTabId.purchase] },
        { id: PurTabId.returns, label: parties.returns, count: counts[PurTabId.returns] },
        { id: PurTabId.payments, label: parties.payments, count: counts[PurTabId.payments] },
      ]}
      firstTab={openReturns ? PurTabId.returns : PurTabId.purchase}
      back={fromScreen ? { toScreen: fromScreen, fromScreen: PurchaseScreens.ScrPurchaseDateDetails } : undefined}
      renderTab={(tab) => (
        <PurchaseTransactionsTabScreen isViewByDate tab={tab} purchaseDetails={initialData ?? {}} updateCounts={setCounts} />
      )}
    />
  );
}
