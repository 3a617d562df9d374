/*
 * Runs the form that creates or edits a stock category, with its picture, texts, discount and
 * online switch. The route params decide the mode: a given category fills the form and is saved
 * directly, while a new one goes through `useDeed`. Edits gather in the state of `useForm`; saving
 * checks them, sends them, marks the form as saved, waits with the success message and then
 * leaves. The picture comes from a drawer that writes into the same form.
 */
import { useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import Pencil from 'lucide-react-native/icons/pencil';

import { timeOuts } from '@/api/apiEndpoints';
import { getStockCategories, type StockCategory } from '@/api/stock';
import { saveStockCategory, type CategoryForm } from '@/api/stockCategories';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { fieldRows } from '@/components/inputs/fieldRows';
import { FormFields } from '@/components/inputs/FormFields';
import { MoleculeImageDrawer } from '@/components/MoleculeImageDrawer';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { readAmong } from '@/core/deeds/saveDeed';
import { useDeed } from '@/core/deeds/useDeed';
import { useBusy } from '@/core/hooks/useBusy';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useForm } from '@/core/hooks/useForm';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { useFieldRight, useRefusal } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { readAmount } from '@/core/values';
import { forgetScreens, goBack, returnOr } from '@/navigation/navigation';
import { RootStack, StockScreens } from '@/navigation/routes';

import { OnlineSwitch } from '../OnlineSwitch';
import { StockUploadImage } from '../StockUploadImage';

const { stock: texts } = ovStrings;

/** Adds a category, or changes the one that it was opened with. */
export function ScrAddCategory() {
  const params = useParams<'ScrAddCategory'>();
  // A changed key makes React mount `CategoryFields` afresh, so the form, the saved mark and the
  // drawer state start over from the category now given. Without it, the old values would survive
  // a change of params, because the initial form is handed over just at the start.
  return <CategoryFields key={useOpening(params)} given={params.initialData} />;
}

/**
 * Starting values when no category is given; a new category is listed online unless the user flips
 * the switch.
 */
const newCategory: CategoryForm = {
  category_name: '',
  category_description: '',
  category_discount: '',
  category_image_url: '',
  stock_category_listed_online: true,
};

function CategoryFields({ given }: { given?: StockCategory }) {
  const { width } = useDrawArea();
  // The discount field is named to `useForm` only when `useRefusal` reports a refusal for
  // discounts. The hook stands inside the argument list but still runs on every render, as React
  // requires.
  const { form, change, field } = useForm<CategoryForm>(
    given ?? newCategory,
    useRefusal('discounts') ? 'category_discount' : undefined,
  );
  // Opens the image drawer. A picked image is written to both `category_image_url`, which feeds
  // the preview, and `category_image`; as long as none is picked, this screen leaves both fields
  // as they were.
  const [isPicking, setIsPicking] = useState(false);
  // Set after a successful save and not reset here; a fresh mount clears it.
  const [isSaved, setIsSaved] = useState(false);
  const stay = useStay();
  // Spread last into the discount field's settings, so whatever it holds overrides the entries
  // written before it.
  const discountRight = useFieldRight('discounts');
  useEffect(() => void trackMarketingEvent(MarketingEvent.Stock_AddCategory_Landed), []);

  // Used for new categories only. `saveStockCategory` serves as both `add` and `change`, the
  // latter with the id filled in.
  const addOnce = useDeed({
    kind: 'category',
    lineOf: ({ category_name }) => `Category ${category_name}`,
    add: saveStockCategory,
    // Finds the category by its id in a newly requested list. In `change`, the id is written after
    // the spread, so it wins over an id the category may carry.
    read: ({ business_stock_category_id }) => readAmong(getStockCategories(), { business_stock_category_id }),
    change: ({ business_stock_category_id }, category) => saveStockCategory({ ...category, business_stock_category_id }),
  });

  // The checks run in order and the first that fails shows its message and ends the attempt before
  // anything is sent.
  const [isSaving, save] = useBusy(async () => {
    // The screen stays open for a while after a save, and another press in that time would send
    // the category again.
    if (isSaved) return;
    if (!form.category_name) return showFailure('Please enter category name');
    // Exactly 100 passes; 100.5 is refused.
    if (readAmount(form.category_discount) > 100) return showFailure(ovStrings.discount_too_high);
    const { statusCode, message } = await (given ? saveStockCategory : addOnce)(form);
    void trackMarketingEvent(MarketingEvent.Stock_AddCategory_Added);
    // The form keeps its values and `isSaved` stays false, so the user can try again.
    if (statusCode !== 200) return showFailure(message);
    // Must come before the wait below, or the guard at the top would not hold during it.
    setIsSaved(true);
    // The result has more than two outcomes: true goes back, exactly `false` removes this screen
    // from the stock stack, and anything else does neither. That is why the second test compares
    // with `false` instead of using a plain `else`.
    const isHere = await stay(timeOuts.successNavigationTimeout, texts.saved_successfully);
    if (isHere) returnOr(goBack);
    else if (isHere === false) forgetScreens(RootStack.StockStack, [StockScreens.ScrAddCategory]);
  });

  // A missing flag counts as offline, so the first flip then sets it to true.
  const isOnline = Boolean(form.stock_category_listed_online);
  // The 32 is the `picture` padding of 16 on both sides. On a draw area 400 wide the image becomes
  // 368 wide and about 206 high.
  const pictureWidth = width - 32;
  return (
    <>
      <MoleculeScreen
        title={given ? texts.edit_category : texts.add_category}
        helpSection={false}
        rightComponent={<OnlineSwitch isOnline={isOnline} onFlip={() => change({ stock_category_listed_online: !isOnline })} />}
        scrolls
        bottomButton={{ title: given ? ovStrings.btn_update : ovStrings.btn_save, isLoading: isSaving, onPress: save }}
      >
        <AtomPressable aria-label={texts.add_image} onPress={() => setIsPicking(true)}>
          {form.category_image_url ? (
            <View style={styles.picture}>
              <Image
                source={{ uri: form.category_image_url }}
                resizeMode="contain"
                alt=""
                style={{ width: pictureWidth, height: 0.56 * pictureWidth }}
              />
              <View style={styles.edit}>
                <Pencil size={16} color={themeColors.secondary} />
                <AtomText text={ovStrings.edit} theme="link" fontProperty={ROW_FONT} />
              </View>
            </View>
          ) : (
            <StockUploadImage />
          )}
        </AtomPressable>
        <View style={fieldRows.block}>
          <FormFields
            field={field}
            fields={[
              {
                name: 'category_name',
                componentTitle: texts.categories_star,
                inpPlaceholder: texts.category_name,
                isRequired: true,
              },
              {
                name: 'category_description',
                componentTitle: texts.description,
                inpPlaceholder: texts.description,
                isMultilineInput: true,
              },
              {
                name: 'category_discount',
                componentTitle: texts.category_discount,
                inpPlaceholder: texts.category_discount,
                inpKeyboardType: 'numeric',
                ...discountRight,
              },
            ]}
          />
          <AtomText text={texts.add_category_note} theme="headline_5" customStyles={styles.note} />
        </View>
      </MoleculeScreen>
      <MoleculeImageDrawer
        isModalVisible={isPicking}
        onCloseModal={() => setIsPicking(false)}
        onImagePicked={({ imageBase64 }) => change({ category_image_url: imageBase64, category_image: imageBase64 })}
      />
    </>
  );
}

/**
 * `edit` is measured from the outer edge of `picture`, so 24 puts it 8 inside the image, past the
 * padding of 16.
 */
const styles = StyleSheet.create({
  picture: { padding: 16 },
  edit: {
    position: 'absolute',
    top: 24,
    right: 24,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: 6,
    backgroundColor: themeColors.light,
  },
  note: { marginTop: -16, marginBottom: 16 },
});
