/*
 * Shows the form for a new catalogue product and keeps what is typed in one form state, which the
 * pickers for company, form and composition also write to. Pressing create hands that state to the
 * saving hook, which compares names first and may bring up suggestions. The answer to them either
 * takes an existing product or creates the new one. After that the user is led to the waiting
 * screen, or a batch form for the product opens on top of this sheet.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import X from 'lucide-react-native/icons/x';

import { AtomButton } from '@/components/AtomButton';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { FieldPair } from '@/components/inputs/FieldPair';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { useForm } from '@/core/hooks/useForm';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { useAppSelector } from '@/store';

import { AddBatchDrawer } from './AddBatchDrawer';
import { DrawerCheckProductSuggestions } from './DrawerCheckProductSuggestions';
import { FormModal } from './FormModal';
import { openingForm, readUnits, type ProductForm, type Requested } from './product/productForm';
import { useProductSaving, type ProductOwner } from './product/useProductSaving';
import { SearchCompositionsDrawer } from './SearchCompositionsDrawer';
import { SearchMedicineCompaniesDrawer } from './SearchMedicineCompaniesDrawer';

/**
 * ProductOwner covers what the surroundings give, such as the screen to return to and onClose; the
 * saving hook receives it as a whole.
 */
type Props = ProductOwner & {
  visible?: boolean;
  /** What is known of the product. */
  selectedProduct?: ProductForm & Requested;
};

/**
 * One element, made once and shared by the fields that open a picker.
 */
const arrow = <ChevronRight size={20} color={themeColors.gray4} />;

/** Creates a product that the catalogue lacks, and leads on with it. */
export const AddProductDrawer = ({ visible, ...props }: Props) => (visible ? <OpenForm {...props} /> : null);

/**
 * Mounted only while the drawer is visible, so closing it drops what was typed and any open
 * picker. Everything except the product goes on to the saving hook as owner.
 */
function OpenForm({ selectedProduct, ...owner }: Props) {
  // While the settings are absent this is undefined, and the drug code field stays out.
  const hasDrugCode = useAppSelector((state) => state.business.business_settings?.is_pmbjay_business);
  const { form, change, field } = useForm(openingForm(selectedProduct));
  // Gets the form as it stands in this render, so create works with the latest values. It also
  // owns the busy state, the suggestions and the product that is to get a batch, all of which are
  // drawn below.
  const saving = useProductSaving(form, owner);
  // A single value for three pickers, so two of them can never be open together; null closes
  // whichever is open.
  const [picker, setPicker] = useState<'form' | 'company' | 'composition' | null>(null);
  const closePicker = () => setPicker(null);

  return (
    <MoleculeBottomDrawer
      isModalVisible
      isFullHeight
      disableTouchOutsideToClose
      modalTitle={ovStrings.stock.create_new_product}
      onCloseModal={owner.onClose}
      footer={
        <View style={styles.footer}>
          <AtomButton state="primary" title={ovStrings.stock.create_product} isLoading={saving.isBusy} onPress={saving.create} />
        </View>
      }
    >
      <View style={styles.band}>
        <AtomText text={ovStrings.stock.fill_details_note} theme="headline_4" />
      </View>
      <View style={styles.fields}>
        <AtomTextGroupInput
          componentTitle={ovStrings.stock.product_name}
          inpPlaceholder={ovStrings.stock.product_name}
          componentDescription={ovStrings.stock.product_name_example}
          inpKeyboardType="default"
          isRequired
          isAutoFocus
          isCapitalizedInput
          {...field('medicine_name')}
        />
        <AtomTextGroupInput
          componentTitle={ovStrings.stock.company_name}
          inpPlaceholder={ovStrings.stock.enter_company}
          componentDescription={ovStrings.stock.company_name_example}
          inpValue={form.medicine_company_name}
          isRequired
          isKeyboardOpenOnClick
          rightIcon={arrow}
          onPress={() => setPicker('company')}
        />
        <FieldPair>
          <AtomTextGroupInput
            componentTitle={ovStrings.stock.product_form}
            inpPlaceholder="Select a Form"
            componentDescription="(Ex. Tablet, Capsule, Syrup)"
            inpValue={form.medicine_form}
            isRequired
            isKeyboardOpenOnClick
            rightIcon={arrow}
            onPress={() => setPicker('form')}
          />
          {hasDrugCode && (
            <AtomTextGroupInput
              componentTitle="PMBI Drug code"
              inpPlaceholder="Drug code here"
              inpKeyboardType="default"
              {...field('pmbjay_drug_code')}
            />
          )}
        </FieldPair>
        <FieldPair>
          <AtomTextGroupInput
            componentTitle={ovStrings.stock.product_mrp}
            inpPlaceholder={ovStrings.stock.product_mrp}
            inpValue={form.mrp}
            isRequired
            onChangeText={(mrp) => change({ mrp })}
          />
          <AtomTextGroupInput
            componentTitle="Unit(s) per pack"
            inpPlaceholder="Unit(s) per pack"
            decimals={0}
            inpValue={form.medicine_primary_pack}
            isRequired
            onChangeText={(text) => change({ medicine_primary_pack: readUnits(text) })}
          />
        </FieldPair>
        <AtomTextGroupInput
          componentTitle={ovStrings.stock.composition}
          inpPlaceholder={ovStrings.stock.enter_composition}
          componentDescription={ovStrings.stock.composition_example}
          inpValue={form.composition_name}
          isOptional
          isKeyboardOpenOnClick
          rightIcon={
            form.composition_name ? (
              <AtomPressable
                aria-label="Remove the composition"
                onPress={() => change({ composition_name: '', composition_id: undefined })}
              >
                <X size={20} color={themeColors.gray4} />
              </AtomPressable>
            ) : (
              arrow
            )
          }
          onPress={() => setPicker('composition')}
        />
      </View>

      <SearchMedicineCompaniesDrawer
        visible={picker === 'company'}
        initialData={form}
        baseScreen="AddProductDrawer"
        onClose={closePicker}
        onItemSelected={({ selectedMedicineCompany: { medicine_company_id, medicine_company_name } }) => {
          // Id and name are set in one change, so the name on screen always belongs to the id that
          // is sent. The name is put in capitals: 'Asha Labs' becomes 'ASHA LABS'.
          change({ medicine_company_id, medicine_company_name: medicine_company_name.toUpperCase() });
          // The picker does not close itself on a choice; its visibility hangs on the state here.
          closePicker();
        }}
      />
      <FormModal
        visible={picker === 'form'}
        onClose={closePicker}
        onPress={({ medicine_form, medicine_form_id, form_primary_pack }) => {
          // The units of the chosen form replace those typed before, even when the form has none.
          // With form_primary_pack 10 the field shows 10; with null it becomes empty and, being
          // required, has to be filled by hand. Choosing the form after typing the units therefore
          // overwrites them.
          change({ medicine_form, medicine_form_id, medicine_primary_pack: readUnits(form_primary_pack) });
          closePicker();
        }}
      />
      <SearchCompositionsDrawer
        visible={picker === 'composition'}
        onClose={closePicker}
        onItemSelected={({ initialData }) => {
          // The picked fields are merged into the form as they come. The cross in the composition
          // field undoes this by clearing name and id together, since an id left behind would
          // still be saved with a composition that no longer shows. Further down, the suggestions
          // are visible exactly as long as the hook's list has entries. The batch form is given no
          // mode, so it opens for adding, and closing it closes this product form as well.
          change(initialData);
          closePicker();
        }}
      />
      <DrawerCheckProductSuggestions
        modalTitle="Product Suggestions"
        isModalVisible={saving.suggestions.length > 0}
        onCloseModal={saving.hideSuggestions}
        medicineSuggestions={saving.suggestions}
        onPress={saving.answerSuggestions}
      />
      {saving.batchProduct ? (
        <AddBatchDrawer
          visible
          batch_data={saving.batchProduct}
          baseScreen={owner.primaryScreen}
          onClose={() => owner.onClose?.()}
        />
      ) : null}
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({
  band: { paddingHorizontal: 16, paddingVertical: 12, backgroundColor: themeColors.grayBackground },
  fields: { padding: 16 },
  footer: { padding: 16, borderTopWidth: 1, borderTopColor: themeColors.gray2 },
});
