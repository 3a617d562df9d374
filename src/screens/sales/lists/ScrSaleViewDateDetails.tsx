/*
 * Shows the sales of one day in three tabs for bills, returns and payments. The counts on the tab
 * labels are state held here, and the content of the tabs fills them through updateCounts.
 */
import { useState } from 'react';

import { TabId } from '@/api/customers';
import { DayTransactions } from '@/components/lists/DayTransactions';
import type { TransactionCounts } from '@/components/party/TransactionTab';
import { useHeldParams } from '@/core/hooks/useHeldParams';
import { ovStrings } from '@/core/strings';
import type { ParamsByRoute } from '@/navigation/stackRoutes';
import { SaleTransactionTabScreen } from '@/screens/customers';

type Params = ParamsByRoute['ScrSaleViewDateDetails'];

/**
 * Parameters without a date, or with an empty one, do not count as a day.
 */
const hasDay = ({ initialData }: Params) => Boolean(initialData?.sale_invoice_date);

/** One day of selling: its bills, what came back, and what was paid. */
export function ScrSaleViewDateDetails() {
  const params = useHeldParams<'ScrSaleViewDateDetails'>(hasDay);
  // Another day starts without the last one's counts.
  return <DayOfSales key={params.initialData?.sale_invoice_date} {...params} />;
}

function DayOfSales({ initialData, openReturns }: Params) {
  const { parties } = ovStrings;
  // Starts empty, so a label has no count until one is reported for its tab. The state lives as
  // long as the key above stays the same.
  const [counts, setCounts] = useState<TransactionCounts>({});
  return (
    <DayTransactions<TabId>
      day={initialData?.sale_invoice_date}
      tabs={[
        { id: TabId.sales, label: parties.sale, count: counts[TabId.sales] },
        { id: TabId.returns, label: parties.returns, count: counts[TabId.returns] },
        { id: TabId.payments, label: parties.payments, count: counts[TabId.payments] },
      ]}
      firstTab={openReturns ? TabId.returns : TabId.sales}
      renderTab={(tab) => (
        <SaleTransactionTabScreen isViewByDate tab={tab} saleDetails={initialData ?? {}} updateCounts={setCounts} />
      )}
    />
  );
}
