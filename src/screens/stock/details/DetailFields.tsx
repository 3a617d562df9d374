/*
 * Draws the fields of a product that the business can change, and hands each change to the
 * `details` object it is given. Typed fields call `show` while the text changes and `save` when
 * typing is complete; picked and scanned values go straight to `save`. A single `drawer` state
 * decides which dialog is open, so two can't be open together. A refusal of `stock_edit` is shown
 * as a note and passed down through the `ReadOnly` context, while discounts follow a right of
 * their own.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';

import { AppScanQr } from '@/components/AppScanQr';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { CategoryModal } from '@/components/CategoryModal';
import { fieldRows } from '@/components/inputs/fieldRows';
import { RackField } from '@/components/inputs/RackField';
import { ReadOnly } from '@/components/inputs/readOnly';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { RefusalNote } from '@/components/RefusalNote';
import { Section } from '@/components/Section';
import { showFailure } from '@/core/messages';
import { ifAllowed, useFieldRight, useRefusal } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { FormModal } from '@/screens/catalogue';

import type { ProductDetailsState } from './useProductDetails';

const { stock: texts } = ovStrings;
const arrow = <ChevronDown size={24} color={themeColors.dark} />;

/** The digits with which a scanned code begins, as long as a number holds them exactly. */
function readBarcode(text: string): number | undefined {
  // The match is anchored at the start: "12345 AB" gives "12345", and "AB12345" gives an empty
  // text and so `undefined` below.
  const digits = /^\d+/.exec(text)?.[0] ?? '';
  // The largest integer that a number holds exactly, 9007199254740991, has 16 digits, so 15 digits
  // always fit and a longer code is turned down instead of being rounded.
  return digits && digits.length <= 15 ? Number(digits) : undefined;
}

/** What the business keeps of an item for itself, each field saved as soon as it is changed. */
export function DetailFields({ details }: { details: ProductDetailsState }) {
  const { product, show, save } = details;
  const [drawer, setDrawer] = useState<'category' | 'form' | 'scanner' | null>(null);
  const close = () => setDrawer(null);
  const refusal = useRefusal('stock_edit');
  const discountRight = useFieldRight('discounts');

  // Gives both discount fields the same behaviour. The computed key sends the text to the right
  // one: "5" typed for `stock_item_discount` calls `show({ stock_item_discount: '5' })`. The props
  // of the right are spread last, so they win over those of the same name above.
  const discount = (name: 'stock_item_discount' | 'stock_item_online_discount') => ({
    inpValue: product[name],
    onChangeText: (text: string) => show({ [name]: text }),
    // An emptied text is passed to `save` as well, unlike that of the rack field below.
    onTypeComplete: (text: string) => save({ [name]: text }, { isTyped: true }),
    onBlur: details.saveRefused,
    ...discountRight,
  });
  const scan = (text: string) => {
    const barcode = readBarcode(text);
    // Compared with `undefined` because 0, read from the code "0", is a valid result that a plain
    // truth test would turn down.
    if (barcode === undefined) showFailure('Invalid Code');
    else save({ barcode });
  };
  // Category, rack and discounts appear only for a product in stock; barcode and form appear for
  // others too. The barcode field is disabled for typing, so its value changes through the
  // scanner, whose button checks `stock_edit` itself.
  return (
    <ReadOnly.Provider value={refusal !== undefined}>
      {refusal && <RefusalNote text={refusal} />}
      <View style={[fieldRows.block, fieldRows.first]}>
        {product.is_in_stock && (
          <AtomTextGroupInput
            componentTitle={texts.product_category}
            inpPlaceholder={texts.select_category}
            isRequired
            isKeyboardOpenOnClick
            rightIcon={arrow}
            inpValue={product.category_name ?? undefined}
            onPress={() => setDrawer('category')}
          />
        )}
        <AtomTextGroupInput
          componentTitle={texts.item_barcode}
          inpPlaceholder={texts.item_barcode}
          isDisabled
          inpValue={product.barcode}
          isRHSComponentPresent
          componentRHS={
            <AtomPressable onPress={ifAllowed('stock_edit', () => setDrawer('scanner'))} style={styles.scan}>
              <ScanBarcode size={18} color={themeColors.secondary} />
              <AtomText text={product.barcode ? texts.edit_barcode : texts.scan_barcode} theme="link" fontProperty={ROW_FONT} />
            </AtomPressable>
          }
        />
        <View style={fieldRows.row}>
          {product.is_in_stock && (
            <View style={fieldRows.half}>
              <RackField
                inpValue={product.stock_location}
                onChangeText={(text) => show({ stock_location: text.toUpperCase() })}
                onTypeComplete={(text) => {
                  // An emptied field sends nothing. The text is put in capitals both here and in
                  // `show`, so that what is saved equals what is seen: "a12" becomes "A12" in
                  // both.
                  if (text) save({ stock_location: text.toUpperCase() }, { isTyped: true });
                }}
                onBlur={details.saveRefused}
              />
            </View>
          )}
          <View style={fieldRows.half}>
            <AtomTextGroupInput
              componentTitle={texts.product_form}
              inpPlaceholder={texts.product_form_example}
              isKeyboardOpenOnClick
              rightIcon={arrow}
              inpValue={product.medicine_form}
              onPress={() => setDrawer('form')}
            />
          </View>
        </View>
      </View>
      {product.is_in_stock && (
        <Section label={texts.discount_settings}>
          <View style={fieldRows.row}>
            <View style={fieldRows.half}>
              <AtomTextGroupInput
                componentTitle={texts.sale_discount}
                inpPlaceholder={texts.item_dis}
                {...discount('stock_item_discount')}
              />
            </View>
            <View style={fieldRows.half}>
              <AtomTextGroupInput
                componentTitle={texts.online_store_discount}
                inpPlaceholder={texts.store_dis}
                {...discount('stock_item_online_discount')}
              />
            </View>
          </View>
          <MoleculeCheckboxGroup
            isChecked={product.is_item_discount_locked === true}
            inpLabel={texts.lock_sale_discount}
            onPress={ifAllowed('discounts', () => save({ is_item_discount_locked: !product.is_item_discount_locked }))}
            containerStyles={styles.lock}
          />
        </Section>
      )}

      <CategoryModal
        visible={drawer === 'category'}
        product={product}
        onClose={close}
        onPress={({ category_name, business_stock_category_id }) => {
          // Closing comes first, so the dialog does not stay open while the change is being saved.
          close();
          // The name goes with the id, because the field above shows `category_name`: with the id
          // alone it could still show the old category.
          save({ category_name, business_stock_category_id });
        }}
      />
      <FormModal
        visible={drawer === 'form'}
        form={product}
        onClose={close}
        onPress={({ medicine_form_id, medicine_form }) => {
          close();
          // Id and name are saved as a pair here too, as the form field shows the name.
          save({ medicine_form_id, medicine_form });
        }}
      />
      <AppScanQr
        isOpen={drawer === 'scanner'}
        close={close}
        inWindow
        autoClose
        hideManualInput
        onScanned={({ data }) => scan(data)}
      />
    </ReadOnly.Provider>
  );
}

/**
 * Both give their press area a height of at least 44, though icon and text are smaller.
 */
const styles = StyleSheet.create({
  scan: { height: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
  lock: { minHeight: 44, alignItems: 'center' },
});
