/*
 * Lets the user search for a district and pick one from the rows found. The search hook supplies
 * the rows, and a tap marks the row and hands the whole district to the parent at once, without a
 * step to confirm. Closing is up to the parent, which controls `visible`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import MapPin from 'lucide-react-native/icons/map-pin';

import { getDistricts, type District } from '@/api/geography';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { SearchDrawer } from '@/components/search/SearchDrawer';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

type Props = { visible?: boolean; onClose: () => void; onPress: (district: District) => void };

/** Picks the district whose distributors are listed. */
export const SelectDistrictDrawer = ({ visible, ...props }: Props) => (visible ? <Districts {...props} /> : null);

/**
 * Mounted only while the drawer is visible, so `chosen` is empty again at each opening. Moving
 * this state up into the wrapper would keep the old mark.
 */
function Districts({ onClose, onPress }: Omit<Props, 'visible'>) {
  const { height } = useDrawArea();
  const search = usePickerSearch(getDistricts);
  const [chosen, setChosen] = useState<District>();
  // After a failed search no rows are listed, whatever `data` holds at that moment.
  const { data, hasFailed } = search.shown;
  return (
    <SearchDrawer
      modalTitle="Search Districts"
      closeButtonText={ovStrings.stock.dismiss}
      onCloseModal={onClose}
      childContainerStyles={{ height: 0.9 * height - 56 }}
      search={search}
      placeholder="eg.Agra"
      rows={hasFailed ? [] : data.districts}
      keyOf={(row) => row.district_id}
      renderRow={(row) => (
        <View style={styles.row}>
          <MoleculeCheckboxGroup
            isRadio
            isChecked={row.district_id === chosen?.district_id}
            inpLabel={`${row.district_name}, ${row.state_name}`}
            onPress={() => {
              // The mark is seen only if the parent leaves the drawer open after `onPress`.
              setChosen(row);
              onPress(row);
            }}
          />
        </View>
      )}
      emptyText={ovStrings.bills.no_district_found}
      emptyIcon={MapPin}
    />
  );
}

const styles = StyleSheet.create({
  row: { paddingVertical: 4, paddingHorizontal: 8, borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
});
