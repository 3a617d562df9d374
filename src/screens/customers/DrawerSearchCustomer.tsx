import { useDeferredValue, useEffect, useRef } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import Plus from 'lucide-react-native/icons/plus';
import UsersRound from 'lucide-react-native/icons/users-round';

import { searchCustomers, type FoundCustomer } from '@/api/customers';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { MoleculeCollapseButton } from '@/components/MoleculeCollapseButton';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { SearchBand } from '@/components/search/SearchBand';
import { TextChoices } from '@/components/search/TextChoices';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { toTitleCase } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens, SalesScreens } from '@/navigation/routes';
import { dragToDismiss } from '@/platform/dragToDismiss';
import { store, useAppSelector } from '@/store';
import type { Customer } from '@/store/customer';
import { setCustomersRecentSearch } from '@/store/recentSearches';

import { ADD_CUSTOMER_TYPES } from './customerForm';
import { CashSaleItem, CustomerItem, PatientItem } from './search/customerRows';
import { useCustomerJoining, type CustomerUse } from './search/useCustomerJoining';

type Props = {
  visible?: boolean;
  /** Hides the drawer. After a merge the host loads its customer again, after a conversion it is to be left. */
  onClose?: (reloads?: boolean, leaves?: boolean) => void;
  /** Gets the picked row whole: a customer, a patient with his customer's fields, or the cash sale with the id 0. */
  onCustomerSelected?: (row: FoundCustomer) => void;
  /** The route of the screen around. */
  baseScreen?: string;
  /** Finds the customer into whom `customer_info` is merged. */
  merge_customer?: boolean;
  /** Finds the customer whose patient `customer_info` becomes. */
  convert_to_patient?: boolean;
  customer_info?: Customer;
};

/**
 * Finds the customer of a bill or a report. The host may keep it hidden: it searches whenever the host comes to the
 * front, so that the first customers are there as soon as it shows.
 */
export function DrawerSearchCustomer(props: Props) {
  const { baseScreen, merge_customer, convert_to_patient } = props;
  const isFocused = useScreenFocus();
  useEffect(() => {
    if (baseScreen === SalesScreens.ScrAddSales) void trackMarketingEvent(MarketingEvent.Sale_SearchCustomer_Landed);
  }, [baseScreen]);
  // A visit starts afresh, and so does another use: rows found for one must not be tapped in the next.
  const use = merge_customer ? 'merge' : convert_to_patient ? 'convert' : 'pick';
  // The host itself comes first.
  const isFollowing = useDeferredValue(isFocused, false);
  return isFocused && isFollowing ? <CustomerSearch key={use} use={use} {...props} /> : null;
}

const isPatient = (row: FoundCustomer) => Boolean(Number(row.patient_id ?? 0));
const isCashSale = (row: FoundCustomer) => Number(row.customer_id) === 0 && !isPatient(row);

function CustomerSearch(props: Props & { use: CustomerUse }) {
  const { use, visible, baseScreen, customer_info = {}, onClose, onCustomerSelected } = props;
  const business = useAppSelector((state) => state.business.business);
  const recentTexts = useAppSelector((state) => state.recentSearches.recent_search_customers) ?? [];
  const { customer_id: ownId } = customer_info;
  // Whoever adds a customer does not wait for the search.
  const typedText = useRef('');
  const { height } = useDrawArea();
  const joining = useCustomerJoining(use, customer_info, onClose);

  const load = (search_text: string) => {
    store.dispatch(setCustomersRecentSearch(search_text));
    return searchCustomers({
      // Numbers are kept without blanks, and whoever is not found would be added a second time.
      search_text: /^[\d\s]+$/.test(search_text) ? search_text.replace(/\s/g, '') : search_text,
      show_patient: use === 'pick',
      merge_customer_id: use === 'pick' ? undefined : ownId,
    });
  };
  const { searchText, search, shown, isAnswered, isSlow, ...field } = usePickerSearch(load, {
    failuresAre: visible ? 'shown' : 'silent',
  });
  // Merged into itself a customer would be gone.
  const customers = shown.data.customers?.filter((row) => use === 'pick' || Number(row.customer_id) !== Number(ownId));
  const searchFor = (text: string) => {
    typedText.current = text;
    search(text);
  };

  const pick = (row: FoundCustomer) => {
    onCustomerSelected?.(row);
    onClose?.();
  };
  const pickCustomer = (row: FoundCustomer) => {
    if (use !== 'pick') return joining.ask(row);
    void trackMarketingEvent(MarketingEvent.Sale_SearchCustomer_Selected);
    pick(row);
  };

  const addCustomer = () => {
    onClose?.();
    openRoute(SalesScreens.ScrAddCustomer, {
      view: ADD_CUSTOMER_TYPES.add,
      // Only from a bill does the new customer go into the bill.
      toScreen: use === 'pick' ? SalesScreens.ScrAddSales : SalesScreens.ScrSaleViewCustomer,
      initiallyFilledInfo: { customer_name: toTitleCase(typedText.current) },
    });
  };

  const renderRow = (row: FoundCustomer) => {
    if (isCashSale(row)) return <CashSaleItem onPress={() => pick(row)} />;
    if (isPatient(row)) return <PatientItem patient={row} business={business} onPress={pick} />;
    return <CustomerItem customer={row} business={business} onPress={pickCustomer} />;
  };
  const whenEmpty = () => {
    if (shown.hasFailed) return <MoleculeTryAgain onTryAgain={field.searchAgain} />;
    if (isAnswered) return <MoleculeEmptyList text={ovStrings.bills.no_customer_found} icon={UsersRound} />;
    if (searchText || recentTexts.length === 0) return null;
    return <TextChoices heading={ovStrings.dashboard.recently_searched} texts={recentTexts} onPick={searchFor} />;
  };

  if (!visible) return null;
  return (
    <>
      <MoleculeBottomDrawer
        isModalVisible
        isFullHeight
        hasOwnScroll
        modalTitle={use === 'merge' ? ovStrings.bills.search_customer_to_merge : 'Search Customer or Patient'}
        // Behind it the profile of a customer who is just going would be usable.
        onCloseModal={() => {
          if (!joining.isBusy) onClose?.();
        }}
      >
        <SearchBand
          placeholder={ovStrings.bills.search_customer_placeholder}
          autoFocus
          value={searchText}
          onChangeText={(text) => {
            typedText.current = text;
            field.onChangeText(text);
          }}
          onTypeComplete={searchFor}
        />
        <View style={styles.found}>
          {use !== 'merge' && baseScreen !== MoreScreens.ScrBusinessReportFilter ? (
            <MoleculeCollapseButton
              ButtonImage={<Plus size={24} color={themeColors.light} />}
              button_text="Add new Customer"
              onPress={addCustomer}
              button_styles={styles.add}
            />
          ) : null}
          {isSlow || joining.isBusy ? (
            <AtomSkeletonLoader type="list" length={height / 100} />
          ) : (
            <FlatList
              data={shown.hasFailed ? [] : customers}
              keyExtractor={(row) => `${row.customer_id} ${row.patient_id ?? ''}`}
              renderItem={({ item }) => renderRow(item)}
              ListEmptyComponent={whenEmpty()}
              contentContainerStyle={styles.rows}
              keyboardShouldPersistTaps="handled"
              {...dragToDismiss}
            />
          )}
        </View>
      </MoleculeBottomDrawer>
      {joining.question}
    </>
  );
}

const styles = StyleSheet.create({
  found: { flex: 1 },
  rows: { flexGrow: 1, paddingBottom: 88 },
  add: { right: 'auto', alignSelf: 'center' },
});
