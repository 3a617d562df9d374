/*
 * Shows the customers of the business as a list that can be searched and filtered, with the open
 * balance on each row. PartyList gets the functions that load pages and filters, and hands each
 * customer back to be drawn as a row. Whether the business is a retailer decides both the kind and
 * the identity on that row. A press puts the customer in the store and then opens the customer
 * screen, while the banner on top leads to the drafts.
 */
import Building2 from 'lucide-react-native/icons/building-2';
import Phone from 'lucide-react-native/icons/phone';
import UserRound from 'lucide-react-native/icons/user-round';
import UsersRound from 'lucide-react-native/icons/users-round';

import { getCustomerFilters, getCustomersPage, type ListedCustomer } from '@/api/customerList';
import { DraftsBanner } from '@/components/lists/DraftsBanner';
import { PartyBalanceRow } from '@/components/lists/PartyBalanceRow';
import { PartyList } from '@/components/lists/PartyList';
import type { PartyTab } from '@/components/lists/TradeHome';
import { ovStrings } from '@/core/strings';
import { readAmount } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';
import { store, useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';
import { selectCustomer } from '@/store/customer';

/** What kind of customer it is, for a pharmacy by the person, for a distributor by the GST registration. */
const kindOf = (customer: ListedCustomer, isRetail: boolean) => {
  const { parties } = ovStrings;
  if (isRetail) {
    if (customer.customer_is_business) return { icon: Building2, text: parties.business };
    // Without a customer_id the row keeps the person icon but has no text beside it.
    return { icon: UserRound, text: customer.customer_id ? parties.individual : undefined };
  }
  // A distributor's customer without a GSTIN gives an empty fact, with neither icon nor text.
  if (!customer.customer_gstin) return {};
  return { icon: Building2, text: customer.is_composition_dealer ? parties.composition_dealer : parties.gst_registered };
};

const identityOf = (customer: ListedCustomer, isRetail: boolean) => {
  const { customer_gstin, customer_gender, customer_age_txt } = customer;
  if (!isRetail) return customer_gstin ?? '';
  const who = (customer.customer_is_business ? customer_gstin : customer_gender) ?? '';
  // The age is added only if a gender is known as well: "Male" and "34 Y" give "Male | 34 Y", but
  // an age alone is dropped.
  return customer_gender && customer_age_txt ? `${who} | ${customer_age_txt}` : who;
};

const openCustomer = (customer: ListedCustomer) => {
  // The route is opened without parameters, so the choice has to be in the store first.
  store.dispatch(selectCustomer(customer));
  openRoute(SalesScreens.ScrSaleViewCustomer);
};

/** The customers of the business, each with what is open. */
export function CustomerTab({ drafts, ...tab }: PartyTab) {
  const isRetail = useAppSelector((state) => isRetailer(state.business.business));
  return (
    <PartyList
      {...tab}
      header={<DraftsBanner count={drafts} onPress={() => openRoute(SalesScreens.ScrSaleViewDrafts)} />}
      placeholder={ovStrings.parties.search_customers}
      loadPage={getCustomersPage}
      loadFilters={getCustomerFilters}
      keyOf={({ customer_id }) => customer_id ?? 0}
      emptyIcon={UsersRound}
      renderRow={(customer) => (
        <PartyBalanceRow
          name={customer.customer_name}
          balance={customer.total_net}
          facts={[
            { icon: Phone, text: customer.customer_mobile_number },
            kindOf(customer, isRetail),
            { text: customer.last_transaction && `${ovStrings.parties.last_txn}: ${customer.last_transaction}` },
          ]}
          // Here it only tells whose balance it is.
          identity={readAmount(customer.total_net ?? 0) === 0 ? undefined : identityOf(customer, isRetail)}
          onPress={() => openCustomer(customer)}
        />
      )}
    />
  );
}
