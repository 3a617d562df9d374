/*
 * Shows the product fields of one stock item and turns what is typed, scanned or ticked into
 * changes of the form. Fields with a fixed set of choices do not edit in place: they name a drawer
 * in `drawer`, and ProductTabDrawers opens it and writes the choice back through the same form.
 * Typed and scanned barcodes meet in one function, so both obey the same check. Nothing is sent
 * from the fields themselves; each change raises a flag that the form keeps until it is saved.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';

import { AppScanQr } from '@/components/AppScanQr';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { linkFont } from '@/components/inputs/FieldChoice';
import { fieldRows } from '@/components/inputs/fieldRows';
import { RackField } from '@/components/inputs/RackField';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { showFailure } from '@/core/messages';
import { ifAllowed } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { isPermissionAllowed } from '@/core/values';
import { StockScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';

import { MoleculeCheckboxInputType } from './MoleculeCheckboxInputType';
import { ProductTabDrawers, type ProductTabDrawer } from './ProductTabDrawers';
import type { SettingsForm } from './useSettingsForm';
import { readWholeNumber } from './wholeNumber';

type Props = { form: SettingsForm; fromScreen?: string };

const arrow = <ChevronRight size={24} color={themeColors.dark} />;

/** The product as this business holds it. */
export function ProductTab({ form, fromScreen }: Props) {
  const { stock } = ovStrings;
  // `settings` is the record with this tab's changes laid over it, so a field shows a new value at
  // once, before it is saved.
  const { settings, change } = form;
  const business = useAppSelector((state) => state.business.business);
  const isPmbjay = useAppSelector((state) => state.business.business_settings.is_pmbjay_business);
  // One state for all five drawers, so two of them can't be open together.
  const [drawer, setDrawer] = useState<ProductTabDrawer>(null);
  const [isScanning, setIsScanning] = useState(false);

  // With `??` an explicit `false` stands even if there is a `stock_id`. Only a missing
  // `is_in_stock` falls back on the id: 4 gives true, no id gives false. Composition, rack and
  // category are shown for items in stock alone.
  const isInStock = settings.is_in_stock ?? Boolean(settings.stock_id);
  // The selector ignores the state it is given and asks the permission function instead. Running
  // it through the store hook has it asked again when the store changes, so the field opens or
  // locks without a reload.
  const mayEdit = useAppSelector(() => isPermissionAllowed('stock_edit'));
  // Both must hold: the settings were opened from the stock list, and the user may edit stock.
  // Otherwise the product name is disabled and shows the verified tag in place of the arrow.
  const canSwitch = fromScreen === StockScreens.ScrViewStocks && mayEdit;
  /** What the catalogue has checked stays as it is. */
  const isFixed = (value?: string) => Boolean(value && settings.medicine_is_verified);
  // The props shared by fields that open a drawer. They are spread into the input, so a prop
  // written after the spread wins; the product name relies on this to set its own `rightIcon`. A
  // disabled field gets no arrow.
  const picker = (name: ProductTabDrawer, isDisabled = false) => ({
    isKeyboardOpenOnClick: true,
    isDisabled,
    rightIcon: isDisabled ? undefined : arrow,
    // The name set here must be one that ProductTabDrawers compares with, and `null` closes
    // whatever is open.
    onPress: () => setDrawer(name),
  });

  // Called with the text of the input and with the data of a scan.
  const takeBarcode = (text: string) => {
    // Leading zeros go, as the barcode is kept as a number: "0891" becomes 891. A text of 16
    // digits gives `undefined`, since at most 15 are accepted.
    const barcode = readWholeNumber(text);
    // The comparison is with `undefined` and not with any falsy value, because an emptied field
    // gives '' and that is a real change: it clears the barcode. A refused text raises no flag and
    // leaves the former barcode in the form.
    if (barcode === undefined) showFailure('Invalid Code');
    else change({ barcode }, 'update_barcode');
  };

  // The company can be picked only while its id is exactly 0 and its name is not a verified one; a
  // missing id locks the field too. The rack is put in capitals before it is stored, so "c2"
  // becomes "C2". The loose billing box shows the reverse of the stored value, which says that
  // loose billing is disabled: ticked means `false` or not set.
  return (
    <View style={fieldRows.block}>
      <AtomTextGroupInput
        componentTitle={stock.product_name}
        isRequired
        inpValue={settings.medicine_name}
        {...picker('product', !canSwitch)}
        rightIcon={canSwitch ? arrow : <TagMedicineVerified isVerified={settings.medicine_is_verified} />}
      />
      <AtomTextGroupInput
        componentTitle={stock.company_name}
        isRequired
        inpValue={settings.medicine_company_name}
        {...picker('company', settings.medicine_company_id !== 0 || isFixed(settings.medicine_company_name))}
      />
      {isPmbjay && (
        <AtomTextGroupInput
          componentTitle="JAN AUSHADHI DRUG CODE"
          inpPlaceholder="Enter PMBI DRUG CODE here"
          inpKeyboardType="default"
          inpValue={settings.pmbjay_drug_code}
          onChangeText={(text) => change({ pmbjay_drug_code: text }, 'update_pmbjay_drug_code')}
        />
      )}
      {isInStock && (
        <AtomTextGroupInput
          componentTitle={stock.composition}
          inpPlaceholder="Select Composition"
          isRequired
          inpValue={settings.composition_name}
          {...picker('composition', isFixed(settings.composition_name))}
        />
      )}
      <View style={fieldRows.row}>
        <View style={fieldRows.half}>
          <AtomTextGroupInput
            componentTitle={stock.product_form}
            inpPlaceholder={stock.product_form_example}
            inpValue={settings.medicine_form}
            {...picker('form', isFixed(settings.medicine_form))}
          />
        </View>
        {isInStock && (
          <View style={fieldRows.half}>
            <RackField
              inpValue={settings.stock_location}
              onChangeText={(text) => change({ stock_location: text.toUpperCase() }, 'update_stock_location')}
            />
          </View>
        )}
      </View>
      <AtomTextGroupInput
        componentTitle={stock.item_barcode}
        inpPlaceholder={stock.item_barcode}
        decimals={0}
        inpValue={settings.barcode}
        onChangeText={takeBarcode}
        isRHSComponentPresent
        componentRHS={
          <AtomPressable onPress={ifAllowed('stock_edit', () => setIsScanning(true))} style={styles.link}>
            <ScanBarcode size={18} color={themeColors.secondary} />
            <AtomText text={settings.barcode ? stock.edit_barcode : stock.scan_barcode} fontProperty={linkFont} />
          </AtomPressable>
        }
      />
      {isInStock && (
        <AtomTextGroupInput
          componentTitle={stock.category}
          inpPlaceholder={stock.select_category}
          isRequired
          inpValue={settings.category_name}
          {...picker('category')}
        />
      )}
      {isRetailer(business) && (
        <MoleculeCheckboxInputType
          inpLabel="Sale Quantity"
          inpValue="Enable Billing in Loose"
          isChecked={!settings.is_loose_billing_disabled}
          onPress={() =>
            change({ is_loose_billing_disabled: !settings.is_loose_billing_disabled }, 'update_is_loose_billing_disabled')
          }
        />
      )}

      <ProductTabDrawers form={form} open={drawer} onOpen={setDrawer} />
      <AppScanQr
        inWindow
        isOpen={isScanning}
        close={() => setIsScanning(false)}
        autoClose
        hideManualInput
        onScanned={({ data }) => takeBarcode(data)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  link: { height: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
});
