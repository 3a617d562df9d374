/*
 * Draws the top of a product's details, from its pictures down to its composition, out of the
 * `details` object it is given. The pictures and the rate are components of their own, which read
 * the store or load settings for themselves. Company and composition can be changed through two
 * search drawers that share one state, so one at most is open; a choice closes the drawer and goes
 * to `save`. Opening either drawer needs the `stock_edit` right, and the pencils are left out for
 * a verified product.
 */
import { useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import ArrowRight from 'lucide-react-native/icons/arrow-right';
import Pencil from 'lucide-react-native/icons/pencil';

import { getSaleSettings } from '@/api/business';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, FACT_FONT, ROW_FONT } from '@/components/AtomText';
import { TagInStock } from '@/components/TagInStock';
import { TagMedicineRX } from '@/components/TagMedicineRX';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { TransactionPacksUnits } from '@/components/TransactionPacksUnits';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useLoaded } from '@/core/hooks/useLoaded';
import { ifAllowed } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { INR, readAmount, toTitleCase } from '@/core/values';
import { navigateToStackThenPage, openRoute } from '@/navigation/navigation';
import { RootStack, StockScreens } from '@/navigation/routes';
import { SearchCompositionsDrawer, SearchMedicineCompaniesDrawer } from '@/screens/catalogue';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';
import { Mode } from '@/store/modes';

import { ExpiredStrip } from '../cards/ExpiredStrip';
import { PictureGuide } from '../photos/PictureGuide';
import { StockUploadImage } from '../StockUploadImage';
import type { ProductDetails, ProductDetailsState } from './useProductDetails';

const { stock: texts } = ovStrings;

/** The pictures side by side, as wide as the screen; a press leads to new ones. */
function Pictures({ product }: { product: ProductDetails }) {
  // Paging moves by the width of the scroll view, so each page gets the full width; a narrower one
  // would stop between two pictures.
  const { width } = useDrawArea();
  const hasPassed = useAppSelector((state) => state.application.productImageGuidePassed);
  const [isGuideOpen, setIsGuideOpen] = useState(false);
  // Drops missing and empty addresses, which leaves none, one or two pages. With a back picture
  // alone, that one becomes "Picture 1".
  const pictures = [product.front_medicine_image_url, product.back_medicine_image_url].filter(Boolean);
  // Leads to the front image first, whichever picture was pressed.
  const upload = () => openRoute(StockScreens.ScrUploadFrontImage, { product });
  // Without pictures a placeholder takes the press. Until the store says that the guide has been
  // passed, the press opens the guide, and the upload follows from its continue button; later
  // presses go to the upload directly.
  if (pictures.length === 0) {
    return (
      <>
        <AtomPressable onPress={hasPassed ? upload : () => setIsGuideOpen(true)}>
          <StockUploadImage />
        </AtomPressable>
        <PictureGuide isOpen={isGuideOpen} onClose={() => setIsGuideOpen(false)} onContinue={upload} />
      </>
    );
  }
  return (
    <ScrollView horizontal pagingEnabled showsHorizontalScrollIndicator={false} style={styles.pager}>
      {pictures.map((uri, index) => (
        <AtomPressable key={uri} aria-label={`Picture ${index + 1}`} onPress={upload} style={[styles.page, { width }]}>
          <Image source={{ uri }} resizeMode="contain" alt="" style={styles.picture} />
        </AtomPressable>
      ))}
    </ScrollView>
  );
}

function Rate({ product }: { product: ProductDetails }) {
  const business = useAppSelector((state) => state.business.business);
  // A hook must run on every render, so the settings are loaded for other businesses too, though
  // only the retailer's branch below reads them.
  const { data } = useLoaded(getSaleSettings, undefined);
  // A retailer sees the sale rate of the batch, and only if the setting allows it. While the
  // settings are loading or could not be loaded, `data` is `undefined` and so is the rate, so it
  // stays hidden until permission is known. Others see `price_to_retailer`, which needs no
  // setting.
  const [caption, rate] = isRetailer(business)
    ? [texts.sale_rate, data?.sale_settings?.show_sale_rate && product.batch_sale_rate]
    : [texts.ptr, product.price_to_retailer];
  // A text such as "0.00" is truthy, so the amount read from it is tested as well. Without a
  // usable amount the caption is left out too. The explicit `null` keeps a bare 0 or empty text
  // from being returned, which React Native can't draw outside a text element.
  return rate && readAmount(rate) ? (
    <AtomText text={`${caption} ${INR(rate)}`} fontProperty={ROW_FONT} customStyles={styles.rate} />
  ) : null;
}

/**
 * A plain function that returns an element, not a component, so it must not use hooks. The label
 * is what a screen reader says, as the pencil has no text.
 */
const edit = (label: string, onPress: () => void) => (
  <AtomPressable aria-label={label} onPress={onPress} style={styles.edit}>
    <Pencil size={16} color={themeColors.secondary} />
  </AtomPressable>
);

/** Which product it is, what there is of it, and what it is made of. */
export function DetailHead({ details }: { details: ProductDetailsState }) {
  const { product, save } = details;
  const [drawer, setDrawer] = useState<'company' | 'composition' | null>(null);
  const close = () => setDrawer(null);
  // Returns a handler and opens nothing by itself, so it can be called while drawing. The right is
  // checked here once for the pencils and for the link that adds a composition.
  const change = (what: 'company' | 'composition') => ifAllowed('stock_edit', () => setDrawer(what));
  const { medicine_is_verified, medicine_company_name, composition_name, prescription_type } = product;
  // The company's pencil needs an unverified product that has a company name. A missing
  // composition can be added even to a verified product, but an existing one can be edited only on
  // an unverified product. An `mrp` of 0 or an empty one is formatted as `null`, not as a price of
  // zero. The row for substitutes needs a composition, and its tag gets `null` for "OTC" in any
  // letter case.
  return (
    <>
      <Pictures product={product} />
      <View style={styles.facts}>
        <View style={styles.tag}>
          <TagInStock is_in_stock={product.is_in_stock} is_stock_in_out={product.is_stock_in_out} />
        </View>
        <View style={styles.line}>
          <View style={styles.name}>
            <AtomText
              role="heading"
              text={toTitleCase(product.medicine_name)}
              numberOfLines={2}
              theme="headline_3"
              customStyles={styles.shrinking}
            />
            <TagMedicineVerified isVerified={medicine_is_verified} />
          </View>
          <Rate product={product} />
        </View>
        <View style={styles.line}>
          <View style={styles.name}>
            <AtomText text={toTitleCase(medicine_company_name)} ellipsis theme="headline_4" customStyles={styles.shrinking} />
            {!medicine_is_verified && medicine_company_name ? edit('Edit company', change('company')) : null}
          </View>
        </View>
        <AtomText text={`${texts.mrp} ${INR(product.mrp || null) ?? ''}`} fontProperty={FACT_FONT} />
        <View style={styles.line}>
          <AtomText text={`${product.medicine_primary_pack ?? '-'} ${texts.units_per_pack}`} theme="headline_5" />
          <TransactionPacksUnits
            stock_qty_packs={product.stock_qty_packs}
            stock_qty_units={product.stock_qty_units}
            fontTheme="headline_4"
            isSemiBold
          />
        </View>
        <ExpiredStrip stock={product} />
        <View style={styles.composition}>
          <AtomText text={texts.composition} theme="headline_5" />
          {composition_name ? (
            <View style={styles.name}>
              <AtomText text={composition_name} fontProperty={FACT_FONT} customStyles={styles.shrinking} />
              {medicine_is_verified ? null : edit('Edit composition', change('composition'))}
            </View>
          ) : (
            <AtomText text={texts.add_composition} theme="link" fontProperty={ROW_FONT} onPress={change('composition')} />
          )}
        </View>
      </View>
      {composition_name ? (
        <AtomPressable
          onPress={() => navigateToStackThenPage(RootStack.StockStack, StockScreens.ScrStockViewProductSubstitutes)}
          style={styles.substitutes}
        >
          <TagMedicineRX tag={prescription_type?.toUpperCase() === 'OTC' ? null : prescription_type} />
          <AtomText text={texts.check_substitutes} theme="link" fontProperty={ROW_FONT} />
          <View style={styles.arrow}>
            <ArrowRight size={20} color={themeColors.secondary} />
          </View>
        </AtomPressable>
      ) : null}

      <SearchMedicineCompaniesDrawer
        visible={drawer === 'company'}
        mode={Mode.edit}
        initialData={{}}
        baseScreen={StockScreens.ScrProductDetails}
        onClose={close}
        onItemSelected={({ selectedMedicineCompany: { medicine_company_id, medicine_company_name: name } }) => {
          close();
          // The name is renamed while unpacking because `medicine_company_name` already stands for
          // the product's present company in this component. Id and name are saved together, so
          // the line above shows the company that the id belongs to.
          save({ medicine_company_id, medicine_company_name: name });
        }}
      />
      <SearchCompositionsDrawer
        visible={drawer === 'composition'}
        onClose={close}
        onItemSelected={({ initialData }) => {
          close();
          // Unlike the company, only the id is among the saved fields. The name is passed apart
          // under `shown`, since the head draws `composition_name` and not the id.
          save({ composition_id: initialData.composition_id }, { shown: { composition_name: initialData.composition_name } });
        }}
      />
    </>
  );
}

/**
 * The pager is 200 high including its bottom border of 1, which leaves 199 for a page. In a line
 * the names may shrink while the rate may not, so a long product name is cut before the price is.
 */
const styles = StyleSheet.create({
  pager: { height: 200, flexGrow: 0, borderBottomWidth: 1, borderBottomColor: themeColors.gray2 },
  page: { height: 199, padding: 16 },
  picture: { flex: 1 },
  facts: { gap: 4, padding: 16 },
  tag: { flexDirection: 'row', marginBottom: 4 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  name: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  shrinking: { flexShrink: 1 },
  rate: { flexShrink: 0 },
  edit: { width: 24, height: 24, alignItems: 'center', justifyContent: 'center' },
  composition: { alignItems: 'flex-start', gap: 2, marginTop: 8 },
  substitutes: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    backgroundColor: themeColors.gray7,
  },
  arrow: { marginLeft: 'auto' },
});
