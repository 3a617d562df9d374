import { useEffect } from 'react';

import { getTotalCustomerCount } from '@/api/customerList';
import { EHeaderPageName } from '@/components/AppHeader';
import { TradeHome } from '@/components/lists/TradeHome';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { openRoute } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';
import { store, useAppSelector } from '@/store';
import { addNewSale } from '@/store/addSale';

import { CustomerTab } from './CustomerTab';

const balanceSort = { sort_alias: 'Balance - High to Low', sort_by: 'total_net', sort_order: 'desc', is_selected: true };

const createSale = () => {
  store.dispatch(addNewSale());
  openRoute(SalesScreens.ScrAddSales);
};

const loadCount = async () => {
  const { data, statusCode } = await getTotalCustomerCount();
  return statusCode === 200 ? (data.customer_total_count ?? 0) : undefined;
};

/** Where selling begins: the customers with their balances, the days, and a new bill. */
export function ScrViewSales() {
  const drafts = useAppSelector((state) => state.application.draft_counts?.sale_draft_count);
  useEffect(() => {
    void trackMarketingEvent(MarketingEvent.Sale_ViewSales_Landed);
  }, []);
  return (
    <TradeHome
      type="Sale"
      title={ovStrings.bills.view_sales}
      page_name={EHeaderPageName.view_sales}
      watch_video_title="Sales"
      partyLabel={ovStrings.parties.by_customer}
      byDateLabel={ovStrings.bills.by_date}
      loadCount={loadCount}
      balanceSort={balanceSort}
      dayScreen={SalesScreens.ScrSaleViewDateDetails}
      drafts={drafts}
      buttonText="Create New Sale"
      onButtonPress={createSale}
      renderParties={(tab) => <CustomerTab {...tab} drafts={drafts} />}
    />
  );
}
