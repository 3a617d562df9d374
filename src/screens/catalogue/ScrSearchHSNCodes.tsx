import { FlatList, StyleSheet } from 'react-native';
import { useRoute } from '@react-navigation/native';

import { getHsnGstRates, type HsnCode } from '@/api/medicines';
import { openRoute } from '@/app/navigation';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useSnackbar } from '@/components/useSnackbar';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { ovStrings } from '@/core/strings';
import { useAppSelector } from '@/store';
import type { OpenRecord } from '@/store/types';

import { PickerRow } from './search/PickerRow';
import { SearchBand } from './search/SearchBand';
import { usePickerSearch } from './search/usePickerSearch';

type Params = {
  /** The route that gets the chosen code. */
  backScreenName: string;
  /** Goes back with the code in it. */
  initialData?: OpenRecord;
};

/** Picks an HSN code, with its GST rate, for the screen that asks. */
export function ScrSearchHSNCodes() {
  const { backScreenName, initialData } = useRoute().params as Params;
  const business_id = useAppSelector((state) => state.business.business.business_id);
  const { height } = useDrawArea();
  const { snackbar, showFailure } = useSnackbar();
  const { searchText, setSearchText, shown, isSlow } = usePickerSearch(
    (search_text) => getHsnGstRates({ search_text, business_id }),
    showFailure,
  );

  const pick = ({ hsn_code_id, hsn_code, hsn_gst_rate }: HsnCode) =>
    openRoute(backScreenName, { initialData: { ...initialData, hsn_code_id, hsn_code, hsn_gst_rate } });

  return (
    <MoleculeScreen title={ovStrings.stock.search_hsn} helpSection={false} snackbar={snackbar}>
      <SearchBand placeholder="eg. 3004" autoFocus onTypeComplete={setSearchText} />
      {isSlow ? (
        <AtomSkeletonLoader type="list" length={height / 100} />
      ) : (
        <FlatList
          data={shown.data.hsn_codes}
          keyExtractor={({ hsn_code_id }) => String(hsn_code_id)}
          renderItem={({ item }) => (
            <PickerRow name={item.hsn_code} matchText={searchText} onPress={() => pick(item)} />
          )}
          ListEmptyComponent={
            shown.text && !shown.hasFailed ? <MoleculeEmptyList text={ovStrings.stock.no_hsn_found} /> : null
          }
          contentContainerStyle={styles.content}
          keyboardShouldPersistTaps="handled"
        />
      )}
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1 },
});
