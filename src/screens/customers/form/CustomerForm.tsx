/*
 * Shows the screen for adding or editing a customer and saves him. One form record collects what
 * is typed in the fields, edited in the drawers and handed over by pickers. Saving checks that
 * record, sends it, puts the result into the store and the id back into the form, and only then
 * moves on to the next screen. A failed check or request ends the save early and leaves the input
 * in place.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import BookUser from 'lucide-react-native/icons/book-user';
import ChevronRight from 'lucide-react-native/icons/chevron-right';

import { timeOuts } from '@/api/apiEndpoints';
import { syncCustomer } from '@/api/customers';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { TransactionAdditionalInfo } from '@/components/TransactionAdditionalInfo';
import { useBusy } from '@/core/hooks/useBusy';
import { useForm } from '@/core/hooks/useForm';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { useRefusal } from '@/core/refusals';
import { changeSaleCustomer } from '@/core/sales/saleCustomer';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { leaveFor, openRoute } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { store, useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';
import { takeSavedCustomer } from '@/store/customer';

import {
  detailSections,
  findProblem,
  takeOver,
  type CustomerFormParams,
  type CustomerRecord,
  type DetailDrawer,
} from '../customerForm';
import { CustomerDrawers } from './CustomerDrawers';
import { DetailIcon, FormBand } from './formParts';
import { useMobileRequired } from './useMobileRequired';
import { useNewCustomer } from '../useNewCustomer';

type Props = {
  /**
   * The record the form starts from. Without a customer_id the screen presents itself as one for a
   * new customer.
   */
  given: CustomerRecord;
  /** What a picker opened from the form has handed over. */
  taken?: CustomerFormParams;
  /** The route that follows a save. */
  toScreen: RouteName;
};

export function CustomerForm({ given, taken, toScreen }: Props) {
  const { parties } = ovStrings;
  const isOfRetailer = useAppSelector((state) => isRetailer(state.business.business));
  // The useRefusal call sits inside an argument but still runs on every render, as React requires
  // of hooks. Its answer only decides whether 'customer_discount' is passed on.
  const {
    form: customer,
    change,
    field,
  } = useForm<CustomerRecord>(given, useRefusal('discounts') ? 'customer_discount' : undefined);
  // Which drawer is open, or null. The sections below and CustomerDrawers use the same names, so
  // the name of a pressed section can be stored as it is.
  const [drawer, setDrawer] = useState<DetailDrawer | null>(null);
  // Counts only saves answered with a status other than 200. An input stopped by findProblem does
  // not count, so it leaves the route drawer mounted.
  const [failures, setFailures] = useState(0);
  const isMobileRequired = useMobileRequired();
  const stay = useStay();
  // Taken from the given record, not from the form: after a first save the form has an id, but
  // title and button keep the wording for a new customer.
  const isNew = given.customer_id === undefined;

  // The handover adopted last. It starts undefined, so a form opened without one changes nothing
  // in its first render.
  const [lastTaken, setLastTaken] = useState<CustomerFormParams>();
  // Setting state while rendering is React's way to follow a changed prop: it renders again at
  // once, before the children see stale values. Remembering taken first is what ends the
  // repetition. The comparison is by identity, so an equal handover in a new object is adopted
  // again, and takeOver must accept undefined for when the handover goes away.
  if (taken !== lastTaken) {
    setLastTaken(taken);
    change(takeOver(taken));
  }
  // The empty list makes this run once per mount. The void matters because an effect may return
  // nothing but a cleanup function, and a promise is none.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Sale_AddCustomer_Landed), []);

  // Called here because a hook may not be called inside the save callback.
  const addOnce = useNewCustomer();

  // Each early return below skips all later steps, so their order decides what has happened when a
  // save stops halfway.
  const [isSaving, save] = useBusy(async () => {
    const problem = findProblem(customer, isMobileRequired);
    if (problem) return showFailure(problem);
    // The id in the form chooses the call. On a first save it is undefined and addOnce runs; once
    // an answer has put, say, 42 into the form, the next press runs syncCustomer and no second
    // customer is created.
    const { data, statusCode, message } = await (customer.customer_id === undefined ? addOnce : syncCustomer)(customer);
    if (statusCode !== 200) {
      setFailures(failures + 1);
      return showFailure(message);
    }
    void trackMarketingEvent(MarketingEvent.Sale_AddCustomer_Added);
    // The GSTIN can have moved him into another state, and somebody else can have changed him, too.
    const saved = { ...customer, customer_id: data.customer_id ?? customer.customer_id, ...data.existing_customer };
    // In saved, later parts win: the typed record, then the id, then existing_customer with the
    // server's values. If the answer has no id, the form's is kept, and an undefined
    // existing_customer adds nothing. The store is updated before the wait below, so leaving early
    // does not lose the saved customer.
    store.dispatch(takeSavedCustomer(saved));
    // Whoever comes back to the form goes on with the same customer.
    change({ customer_id: saved.customer_id, as_read: data.as_read });
    // If stay resolves to something falsy, the navigation is dropped; the store and the form have
    // their new values by then.
    if (!(await stay(timeOuts.successNavigationTimeout, 'Customer Synced Successfully'))) return;
    // Only a save that leads to the sale puts this customer into it, and it does so before the
    // route changes.
    if (toScreen === SalesScreens.ScrAddSales) changeSaleCustomer(saved);
    leaveFor(toScreen);
  });

  // The drawers stand beside the screen and share its customer and change, so their edits land in
  // the record that save reads. The mobile number is marked as required for every non-retailer,
  // but for a retailer only when isMobileRequired says so. The contact button loses its text once
  // a name is there and keeps its icon.
  return (
    <>
      <MoleculeScreen
        title={isNew ? parties.add_customer : parties.edit_customer}
        scrolls
        bottomButton={{
          title: isNew ? ovStrings.btn_save : ovStrings.btn_update,
          isLoading: isSaving,
          onPress: save,
        }}
      >
        {isOfRetailer && (
          <AtomPressable onPress={() => setDrawer('type')} style={styles.type}>
            <AtomText text={parties.customer_type} customStyles={styles.typeTitle} />
            <AtomText
              text={customer.customer_is_business ? parties.business : parties.individual}
              theme="link"
              fontProperty={{ fontTheme: 'headline_3' }}
            />
            <ChevronRight size={20} color={themeColors.secondary} />
          </AtomPressable>
        )}
        <FormBand text={ovStrings.stock.fill_details_note} />
        <View style={styles.fields}>
          <AtomTextGroupInput
            componentTitle={parties.customer_name}
            inpPlaceholder={parties.enter_name}
            inpKeyboardType="default"
            isTitleCaseInput
            isRequired
            isRHSComponentPresent
            componentRHS={
              <AtomPressable
                aria-label={parties.add_contact}
                onPress={() => openRoute(SalesScreens.ScrSearchContact, { customerName: customer.customer_name })}
                style={styles.contact}
              >
                {customer.customer_name ? null : (
                  <AtomText text={parties.add_contact} theme="link" fontProperty={{ fontTheme: 'headline_4' }} />
                )}
                <BookUser size={20} color={themeColors.secondary} />
              </AtomPressable>
            }
            {...field('customer_name')}
          />
          <AtomTextGroupInput
            componentTitle={parties.mobile_number}
            inpPlaceholder={parties.enter_mobile_number}
            maxCharacterCount={10}
            isRequired={!isOfRetailer || isMobileRequired}
            {...field('customer_mobile_number')}
          />
          {!isOfRetailer && (
            <AtomTextGroupInput
              componentTitle={parties.drug_license}
              inpPlaceholder={parties.drug_license_placeholder}
              inpKeyboardType="default"
              isCapitalizedInput
              {...field('customer_drug_license_no')}
            />
          )}
        </View>
        <FormBand text={parties.addition_info} />
        <View style={styles.sections}>
          {detailSections(customer, isOfRetailer).map(({ drawer: name, title, entries }) => (
            <TransactionAdditionalInfo
              key={name}
              leftIcon={<DetailIcon of={name} />}
              infoTitle={title}
              addedInformation={entries}
              onPressTitleRow={() => setDrawer(name)}
            />
          ))}
        </View>
      </MoleculeScreen>
      <CustomerDrawers
        customer={customer}
        isOfRetailer={isOfRetailer}
        opened={drawer}
        onClose={() => setDrawer(null)}
        failures={failures}
        onChange={change}
      />
    </>
  );
}

/**
 * The flex on typeTitle pushes the chosen type and the arrow to the far end of the row.
 */
const styles = StyleSheet.create({
  type: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16 },
  typeTitle: { flex: 1 },
  fields: { paddingHorizontal: 16, paddingTop: 16 },
  contact: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 4 },
  sections: { paddingBottom: 16 },
});
