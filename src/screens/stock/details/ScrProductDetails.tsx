/*
 * Puts the head and the fields of one product on a screen, with an online switch in the title bar
 * and two buttons at the bottom. `useProductDetails` supplies the product, its loading state and
 * `save`, and the same object goes to both parts, so they work on one state. Whether the product
 * is in stock decides on the switch, the promotion banner and which buttons are offered. The cart
 * and the batch drawers are given `details.reload`, so that the product can be read again after
 * they change something.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';

import { AtomButton } from '@/components/AtomButton';
import { ButtonPair } from '@/components/ButtonPair';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { MoleculeNavigationCard } from '@/components/MoleculeNavigationCard';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { RevealingScroll } from '@/components/RevealingScroll';
import { useBackKey } from '@/core/hooks/useBackKey';
import { useOrderCart } from '@/core/hooks/useOrderCart';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ifAllowed } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute, quickActionBackNavigationSuper, rootNavigate } from '@/navigation/navigation';
import { StockScreens } from '@/navigation/routes';
import { store } from '@/store';
import { selectPromoTemplateMedicine } from '@/store/template';

import { BatchDrawers, useBatchDrawer } from '../BatchDrawers';
import { OnlineSwitch } from '../OnlineSwitch';
import { DetailFields } from './DetailFields';
import { DetailHead } from './DetailHead';
import type { DetailsWay } from '../stockRoutes';
import { useProductDetails } from './useProductDetails';

const { stock: texts } = ovStrings;

/**
 * Used for the arrow in the title bar and, wrapped, for the back key. In React Native, `true` from
 * a back key handler means that the press has been dealt with, so the default step back does not
 * follow.
 */
const back = () => {
  rootNavigate(StockScreens.ScrViewStocks);
  return true;
};

/** Everything that the business can change about an item, saved field by field. */
export function ScrProductDetails({ route }: { route: { params?: DetailsWay } }) {
  const isOverSale = route.params?.isOverSale;
  useEffect(() => void trackMarketingEvent(MarketingEvent.Stock_EditStockDetail_Landed), []);
  const details = useProductDetails();
  const { product, isLoaded, failure, save } = details;
  const [drawer, setDrawer] = useBatchDrawer();
  const [isAdding, addToCart] = useOrderCart(details.reload);
  useBackKey(quickActionBackNavigationSuper(back));

  // A missing value counts as offline, so the first flip saves `true`.
  const isOnline = Boolean(product.stock_listed_online);
  const online = isLoaded && product.is_in_stock && (
    <OnlineSwitch isOnline={isOnline} onFlip={ifAllowed('stock_edit', () => save({ stock_listed_online: !isOnline }))} />
  );
  // The route carries only the screen to return to. The product travels through the store, so it
  // must be put there before the page opens.
  const promote = () => {
    store.dispatch(selectPromoTemplateMedicine(product));
    openRoute(StockScreens.ScrPromoteOnSocialMedia, { toScreen: StockScreens.ScrProductDetails });
  };
  // Both cases must give exactly two entries, because the bottom bar takes the first as the
  // outlined left button and the second as the primary right one.
  const buttons = product.is_in_stock
    ? [
        {
          title: texts.statement,
          onPress: () => openRoute(StockScreens.ScrViewStatement, { isOverSale }),
        },
        { title: texts.view_batches, onPress: () => openRoute(StockScreens.ScrViewStockBatches) },
      ]
    : [
        { title: texts.btn_add_to_order, isLoading: isAdding, onPress: () => addToCart(product) },
        { title: texts.btn_add_to_stock, onPress: () => setDrawer({ name: 'add' }) },
      ];
  // `isLoaded` is tested first, so a failure takes the place of the content only while there is
  // none to show. Neither loaded nor failed means that loading goes on, which draws the skeleton.
  return (
    <>
      <MoleculeScreen
        title={texts.product_details}
        helpSection={false}
        onBackPress={back}
        rightComponent={online}
        bottomBar={
          isLoaded && (
            <ButtonPair
              left={<AtomButton state="outline" {...buttons[0]} />}
              right={<AtomButton state="primary" {...buttons[1]} />}
            />
          )
        }
      >
        {isLoaded ? (
          <RevealingScroll>
            <DetailHead details={details} />
            {product.is_in_stock && (
              <AtomPressable onPress={promote} style={styles.banner}>
                <MoleculeNavigationCard header={texts.promote_on_social_media} bannerColor={themeColors.primary} />
              </AtomPressable>
            )}
            <DetailFields details={details} />
          </RevealingScroll>
        ) : failure === undefined ? (
          <AtomSkeletonLoader type="list" />
        ) : (
          <MoleculeTryAgain message={failure} onTryAgain={details.tryAgain} />
        )}
      </MoleculeScreen>
      <BatchDrawers
        baseScreen={StockScreens.ScrProductDetails}
        product={product}
        open={drawer}
        onOpen={setDrawer}
        onChanged={details.reload}
      />
    </>
  );
}

const styles = StyleSheet.create({
  banner: { marginTop: 16 },
});
