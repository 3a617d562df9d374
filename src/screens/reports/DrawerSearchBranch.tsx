/*
 * Lets the user search for a business and pick one in a drawer. The exported wrapper mounts the
 * search only while visible, so each opening starts with fresh state.
 */
import Store from 'lucide-react-native/icons/store';

import { searchBranches, type Branch } from '@/api/reports';
import { SearchDrawer } from '@/components/search/SearchDrawer';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { ovStrings } from '@/core/strings';

import { PickRow } from './PickRow';

type Props = {
  visible?: boolean;
  onClose: () => void;
  /**
   * Runs before onClose, which the drawer calls by itself after a pick.
   */
  onCustomerSelected: (branch: Branch) => void;
};

/** Finds one of the businesses whose reports the user may see. */
export const DrawerSearchBranch = ({ visible, ...props }: Props) => (visible ? <BranchSearch {...props} /> : null);

function BranchSearch({ onClose, onCustomerSelected }: Props) {
  const search = usePickerSearch(searchBranches);
  // A failed search yields no rows here; the drawer receives the whole search object as well.
  const { shown } = search;
  return (
    <SearchDrawer
      isFullHeight
      modalTitle="Branch Businesses"
      onCloseModal={onClose}
      placeholder={ovStrings.bills.search_customer_placeholder}
      autoFocus
      search={search}
      emptyText="No Business Found"
      emptyIcon={Store}
      rows={shown.hasFailed ? [] : shown.data.customers}
      keyOf={({ business_id }) => business_id}
      renderRow={(branch) => (
        <PickRow
          name={branch.business_name}
          detail={branch.business_address}
          onPress={() => {
            // The pick is handed over first, while the drawer is still open; the owner need not
            // close it in this callback.
            onCustomerSelected(branch);
            onClose();
          }}
        />
      )}
    />
  );
}
