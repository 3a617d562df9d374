import { getTotalCustomerCount } from '@/api/customerList';
import { EHeaderPageName } from '@/components/AppHeader';
import { TradeHome } from '@/components/lists/TradeHome';
import { ovStrings } from '@/core/strings';
import { openRoute } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';
import { store } from '@/store';
import { addNewSale } from '@/store/addSale';

import { CustomerTab } from './CustomerTab';

const createSale = () => {
  store.dispatch(addNewSale());
  openRoute(SalesScreens.ScrAddSales);
};

const loadCount = async () => {
  const { data, statusCode, message } = await getTotalCustomerCount();
  return statusCode === 200 ? { count: data.customer_total_count ?? 0 } : { failure: message };
};

/** Where selling begins: the customers with their balances, the days, and a new bill. */
export const ScrViewSales = () => (
  <TradeHome
    type="Sale"
    title={ovStrings.bills.view_sales}
    page_name={EHeaderPageName.view_sales}
    watch_video_title="Sales"
    partyLabel={ovStrings.parties.by_customer}
    byDateLabel={ovStrings.bills.by_date}
    loadCount={loadCount}
    dayScreen={SalesScreens.ScrSaleViewDateDetails}
    buttonText="Create New Sale"
    onButtonPress={createSale}
    renderParties={(tab) => <CustomerTab {...tab} />}
  />
);
