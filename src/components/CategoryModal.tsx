/*
 * Shows a bottom drawer with the stock categories as radio rows, above buttons that lead to
 * managing and adding categories. The inner component exists only while the drawer is visible, so
 * each opening starts from the product's own category. A press on a row marks it and reports it
 * but leaves the drawer open, whereas the buttons ask for closing and then navigate.
 */
import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';

import { getStockCategories, type StockCategory } from '@/api/stock';
import { AtomButton } from '@/components/AtomButton';
import { AtomLoader } from '@/components/AtomLoader';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { RadioRow } from '@/components/RadioRow';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useLoaded } from '@/core/hooks/useLoaded';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { backToHere, navigateToStackThenPage, openRoute } from '@/navigation/navigation';
import { RootStack, StockScreens } from '@/navigation/routes';
import type { Identifier } from '@/store/types';

type Props = {
  visible?: boolean;
  /** Its category is shown as chosen. */
  product: { business_stock_category_id?: Identifier | null };
  /** The picker stays until its owner removes it. */
  onPress: (category: StockCategory) => void;
  onClose?: () => void;
  /**
   * Takes away only the button for managing; a category can still be added.
   */
  hide_manage_category?: boolean;
};

/**
 * Taken off the 80% of the draw height that the content would get: at a height of 800 it is 640 -
 * 56 = 584.
 */
const HEADER_HEIGHT = 56;

/** Picks the stock category of one product. */
export const CategoryModal = ({ visible, ...props }: Props) => (visible ? <Categories {...props} /> : null);

function Categories({ product, onPress, onClose, hide_manage_category }: Props) {
  const { height } = useDrawArea();
  // Data is looked at first, then the failure: with neither the loader shows, and a failure takes
  // the list's place only while there is no data.
  const { data, failure, tryAgain } = useLoaded(getStockCategories, undefined);
  const given = product.business_stock_category_id;
  // Keeps the choice together with the product's category at that time. With 4 given and 7 pressed
  // it holds `{ given: 4, id: 7 }`, and row 7 stays marked until the owner passes something other
  // than 4.
  const [chosen, setChosen] = useState({ given, id: given });
  // React allows a component to set its own state while it draws and then draws it again at once,
  // so the old mark isn't seen. The condition is needed: without it the drawing would never end.
  if (chosen.given !== given) setChosen({ given, id: given });

  // Makes a press handler that asks the owner to close the drawer before the other screen opens.
  // Without an `onClose` it just navigates.
  const leaveFor = (open: () => void) => () => {
    onClose?.();
    open();
  };
  return (
    <MoleculeBottomDrawer
      isModalVisible
      hasOwnScroll
      disableTouchOutsideToClose
      modalTitle={ovStrings.stock.category_header}
      closeButtonText={ovStrings.stock.dismiss}
      onCloseModal={onClose}
      childContainerStyles={{ height: 0.8 * height - HEADER_HEIGHT }}
    >
      <View style={styles.rest}>
        {data ? (
          <FlatList
            data={data.categories ?? []}
            keyExtractor={(category) => String(category.business_stock_category_id)}
            renderItem={({ item: category }) => (
              <RadioRow
                name={category.category_name}
                isChecked={category.business_stock_category_id === chosen.id}
                onPress={() => {
                  // Marks the row without waiting for the owner. `given` has to stay as it is, or
                  // the comparison above would undo the choice at the next drawing.
                  setChosen({ given, id: category.business_stock_category_id });
                  onPress(category);
                }}
              />
            )}
          />
        ) : failure === undefined ? (
          <AtomLoader />
        ) : (
          <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
        )}
      </View>
      <View style={styles.buttons}>
        {hide_manage_category ? null : (
          <AtomButton
            state="dotted"
            title={ovStrings.stock.manage_categories}
            onPress={leaveFor(() => openRoute(StockScreens.ScrManageCategories))}
          />
        )}
        <AtomButton
          state="primary"
          title={ovStrings.stock.add_category}
          onPress={leaveFor(() =>
            navigateToStackThenPage(RootStack.StockStack, StockScreens.ScrAddCategory, false, backToHere()),
          )}
        />
      </View>
    </MoleculeBottomDrawer>
  );
}

/**
 * `rest` takes what the buttons leave of the fixed height, so the list scrolls inside it and the
 * buttons stay in view.
 */
const styles = StyleSheet.create({
  rest: { flex: 1 },
  buttons: { gap: 12, padding: 16, borderTopWidth: 1, borderTopColor: themeColors.gray2 },
});
