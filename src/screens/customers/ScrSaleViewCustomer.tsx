/*
 * Shows the profile of the customer whose id is in the store and starts the actions on him: sale,
 * payment, edit, statement, merge, conversion and removal. The loaded details are written to the
 * store, and the store's record is then laid over them for display, so both sources feed the head
 * and the drawers. The id 0 stands for nobody in particular and gets a reduced profile, with the
 * sales tab alone and no options. Removal and statement keep their own drawers in their hooks,
 * while the others share one state here.
 */
import { useEffect, useState } from 'react';
import UsersRound from 'lucide-react-native/icons/users-round';

import { deleteCustomer, getCustomerDetails, getCustomerStatement, TabId } from '@/api/customers';
import { DrawerPartyAction } from '@/components/party/DrawerPartyAction';
import { PartyHead, PartyProfile } from '@/components/party/PartyProfile';
import type { TransactionCounts } from '@/components/party/TransactionTab';
import { usePartyDetails } from '@/components/party/usePartyDetails';
import { usePartyRemoval } from '@/components/party/usePartyRemoval';
import { useStatementDownload } from '@/components/party/useStatementDownload';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { changeSale } from '@/core/sales/changeSale';
import { ovStrings } from '@/core/strings';
import { goBack, navigateToStackThenPage, openRoute } from '@/navigation/navigation';
import { MoreScreens, RootStack, SalesScreens } from '@/navigation/routes';
import { DrawerSelectPatient } from '@/screens/doctors';
import { store, useAppSelector } from '@/store';
import { addNewSale } from '@/store/addSale';
import { isRetailer } from '@/store/business';
import { selectCustomer, type Customer } from '@/store/customer';

import { ADD_CUSTOMER_TYPES } from './customerForm';
import { DrawerSearchCustomer } from './DrawerSearchCustomer';
import { balanceOf, contactLine } from './profile/customerHead';
import { SaleTransactionTabScreen } from './transactions/SaleTransactionTabScreen';

/**
 * One value instead of a flag for each, so at most one of these drawers is open, and going from
 * 'actions' to 'merge' takes a single update.
 */
type Drawer = 'actions' | 'merge' | 'convert' | 'patients' | null;

/** One customer with his bills, returns and payments, and what can be done with him. */
export function ScrSaleViewCustomer() {
  // Without a selected customer the id falls back to 0, which the profile treats as nobody in
  // particular.
  const customer_id = useAppSelector((state) => state.customer.customer_id) ?? 0;
  // The screen is used again for the next customer: nothing of the last one stays.
  return <CustomerProfile key={customer_id} customer_id={customer_id} />;
}

function CustomerProfile({ customer_id }: { customer_id: NonNullable<Customer['customer_id']> }) {
  const { parties } = ovStrings;
  const isOfRetailer = useAppSelector((state) => isRetailer(state.business.business));
  // The callback receives the answer split in two: the customer himself and the totals that stand
  // beside him.
  const { data, failure, reload, tryAgain } = usePartyDetails(
    getCustomerDetails,
    customer_id,
    'customer',
    ({ customer, ...totals }) => {
      // An answer can arrive after another customer was selected. If 7 was asked for and the store
      // now holds 9, writing the answer would select 7 again, so it is dropped.
      if (customer && (store.getState().customer.customer_id ?? 0) === customer_id) {
        // Later spreads win: the customer's own fields go over the id, and the totals over both.
        store.dispatch(selectCustomer({ customer_id, ...customer, ...totals }));
      }
    },
  );
  const [tab, setTab] = useState<TabId>(TabId.sales);
  // Filled by the tab screen through `updateCounts`; until then a tab's count is undefined.
  const [counts, setCounts] = useState<TransactionCounts>({});
  const [drawer, setDrawer] = useState<Drawer>(null);
  const closeDrawer = () => setDrawer(null);
  // `Number` makes the text '0' count as nobody too, just like the number 0.
  const isSomebody = Number(customer_id) !== 0;
  const known = useAppSelector((state) => state.customer);
  // Undefined until the details have arrived, which holds back the head, the options and the sale
  // button. After that the store's fields win, so a change made there shows without another
  // request.
  const customer = data?.customer && { ...data.customer, ...known };

  // `void` keeps the call's result from being returned to React, which would take it for a
  // cleanup. Since the key remounts the profile, the event is sent again for the next customer.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Sale_ViewCustomer_Landed), []);

  const statement = useStatementDownload(customer?.customer_name, (request) => getCustomerStatement({ customer_id, ...request }));

  const removal = usePartyRemoval({
    word: 'customer',
    // `as_read` comes from the loaded answer and not from `customer`, where a value in the store
    // would take its place.
    remove: () => deleteCustomer({ customer_id, as_read: data?.customer?.as_read }),
    onMerge: () => setDrawer('merge'),
  });

  // `addNewSale` is dispatched before the customer is handed to `changeSale`, and the screen opens
  // last, when both are done. The customer goes in as a copy.
  const addSale = () => {
    store.dispatch(addNewSale());
    changeSale({ customer_detail: { ...customer }, record_id: undefined });
    openRoute(SalesScreens.ScrAddSales);
  };
  const addPayment = () =>
    navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrSelectPayMode, true, {
      entity_info: { entity_id: customer_id, entity_type: 'customer' },
      isCustomer: true,
      initialPayment: false,
    });
  // The form takes the customer's id from the store, so the route carries only the mode and the
  // screen to go to afterwards.
  const edit = () => {
    closeDrawer();
    openRoute(SalesScreens.ScrAddCustomer, {
      view: ADD_CUSTOMER_TYPES.edit,
      toScreen: SalesScreens.ScrSaleViewCustomer,
    });
  };

  // A missing count is read as 0 and gives the plain 'View Patients'; with 3 the link says 'View 3
  // Patients'.
  const patientCount = data?.patient_count ?? 0;
  const head = customer ? (
    <PartyHead
      name={customer.customer_name}
      caption={contactLine(customer)}
      balance={isSomebody ? balanceOf(data?.customer?.customer_total_net) : undefined}
      link={
        isSomebody && isOfRetailer
          ? {
              icon: UsersRound,
              text: patientCount > 0 ? `View ${patientCount} Patients` : 'View Patients',
              onPress: () => setDrawer('patients'),
            }
          : undefined
      }
    />
  ) : undefined;

  // Returns and payments are added only for a real customer; for the id 0 the list ends after
  // sales.
  const tabs = [{ id: TabId.sales as TabId, label: parties.sale, count: counts[TabId.sales] }];
  if (isSomebody) {
    tabs.push(
      { id: TabId.returns, label: parties.returns, count: counts[TabId.returns] },
      { id: TabId.payments, label: parties.payments, count: counts[TabId.payments] },
    );
  }
  // The due may be text: '0.00' becomes 0 and hides the payment button, '150.50' shows it, and so
  // does a negative amount. A missing due counts as 0.
  const hasDue = isSomebody && Number(data?.customer_sale_due ?? 0) !== 0;

  // While a removal runs, the options are withdrawn and the sale button shows as loading, so no
  // other action starts from them.
  return (
    <>
      <PartyProfile
        title={parties.view_customer}
        onOptions={isSomebody && customer && !removal.isDeleting ? () => setDrawer('actions') : undefined}
        isLoading={removal.isDeleting}
        head={statement.isWorking ? undefined : head}
        failure={failure}
        onTryAgain={tryAgain}
        tabs={tabs}
        selected={tab}
        onSelect={setTab}
        renderTab={(id) => (
          <SaleTransactionTabScreen
            tab={id}
            saleDetails={{ ...customer, customer_id }}
            updateCounts={setCounts}
            updateCustomerInfo={() => void reload()}
          />
        )}
        buttons={[
          ...(hasDue ? [{ title: parties.btn_add_payment, state: 'outline' as const, onPress: addPayment }] : []),
          {
            title: parties.btn_add_sale,
            state: customer ? 'primary' : 'disabled',
            isLoading: removal.isDeleting,
            onPress: addSale,
          },
        ]}
      />
      <DrawerPartyAction
        party="customer"
        isModalVisible={drawer === 'actions'}
        onCloseModal={closeDrawer}
        heading="Select an Action"
        onDownloadStatement={() => {
          closeDrawer();
          statement.open();
        }}
        onEdit={edit}
        onConvert={isOfRetailer ? () => setDrawer('convert') : undefined}
        onUpdate={(isMerged) => {
          // Both ways leave 'actions'. With `isMerged` the merge drawer takes its place; otherwise
          // the drawers here close before the removal brings up its own.
          setDrawer(isMerged ? 'merge' : null);
          if (!isMerged) removal.start();
        }}
      />
      {drawer === 'merge' || drawer === 'convert' ? (
        <DrawerSearchCustomer
          visible
          baseScreen={SalesScreens.ScrSaleViewCustomer}
          merge_customer={drawer === 'merge'}
          convert_to_patient={drawer === 'convert'}
          customer_info={{ ...customer, customer_id }}
          onClose={(_isMerged, isConverted) => {
            closeDrawer();
            // Only a conversion leaves the profile; a merge or a plain close returns to it.
            if (isConverted) goBack();
          }}
        />
      ) : null}
      {drawer === 'patients' && customer ? (
        <DrawerSelectPatient
          visible
          selected_customer={customer}
          baseScreen={SalesScreens.ScrSaleViewCustomer}
          onCountChanged={() => void reload()}
          onClose={closeDrawer}
        />
      ) : null}
      {removal.drawers}
      {statement.drawers}
    </>
  );
}
