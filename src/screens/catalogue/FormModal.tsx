import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { getMedicineForms, type MedicineForm } from '@/api/medicines';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { useSnackbar } from '@/components/useSnackbar';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import type { Identifier } from '@/store/types';

import { SearchDrawer } from './search/SearchDrawer';
import { usePickerSearch } from './search/usePickerSearch';

type Props = {
  visible?: boolean;
  /** The form to show as chosen. */
  form?: { medicine_form_id?: Identifier; medicine_form?: string };
  /** Gets the picked form whole. The drawer stays until its owner closes it. */
  onPress: (form: MedicineForm) => void;
  onClose: () => void;
};

/** Picks a product's dosage form. */
export const FormModal = ({ visible, ...props }: Props) => (visible ? <FormSearch {...props} /> : null);

const HEADER_HEIGHT = 56;

function FormSearch({ form, onPress, onClose }: Props) {
  const { height } = useDrawArea();
  const { snackbar, showSuccess } = useSnackbar();
  const { setSearchText, shown, isSlow } = usePickerSearch(getMedicineForms, showSuccess);
  const given = form?.medicine_form_id;
  const [chosen, setChosen] = useState({ given, id: given });
  if (chosen.given !== given) setChosen({ given, id: given });

  return (
    <SearchDrawer
      modalTitle={ovStrings.stock.product_form_search}
      closeButtonText={ovStrings.stock.dismiss}
      onCloseModal={onClose}
      childContainerStyles={{ height: 0.9 * height - HEADER_HEIGHT }}
      placeholder={ovStrings.stock.product_form_search}
      onSearch={setSearchText}
      isLoading={isSlow}
      snackbar={snackbar}
      rows={shown.data.medicine_forms}
      keyOf={(row) => row.medicine_form_id}
      renderRow={(row) => (
        <MoleculeCheckboxGroup
          isRadio
          isChecked={row.medicine_form_id === chosen.id}
          inpLabel={row.medicine_form}
          containerStyles={styles.row}
          onPress={() => {
            setChosen({ given, id: row.medicine_form_id });
            onPress(row);
          }}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({
  row: { padding: 16, borderRadius: 0, borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
});
