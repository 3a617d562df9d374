import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getSaleSettings, type SaleSettings } from '@/api/business';
import { getMedicineDetails } from '@/api/medicines';
import type { Product } from '@/api/stock';
import { updateFrontPicture } from '@/api/stockSettings';
import { AtomButton } from '@/components/AtomButton';
import { ButtonPair } from '@/components/ButtonPair';
import { AtomLoader } from '@/components/AtomLoader';
import { CartButton } from '@/components/CartButton';
import { ImageFullScreen } from '@/components/ImageFullScreen';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { MoleculeImageDrawer, type PickedPicture } from '@/components/MoleculeImageDrawer';
import { MoleculeImagePreviewModal } from '@/components/MoleculeImagePreviewModal';
import { useBusy } from '@/core/hooks/useBusy';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOrderCart } from '@/core/hooks/useOrderCart';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import type { RouteName } from '@/navigation/stackRoutes';
import { StockProductSettings } from '@/screens/catalogue';
import { store } from '@/store';
import { selectedMedicine } from '@/store/medicineDetails';

import { MiniFacts } from './MiniFacts';
import { MiniPicture, pictureOf } from './MiniPicture';
import { NOT_IN_STOCK } from './notInStock';
import { StockProductDetail } from './sheet/StockProductDetail';
import { openSubstitutes } from './stockRoutes';

type Props = {
  visible?: boolean;
  /** As it was tapped. Without `refresh_medicine_data` it must be the product's whole record. */
  stockDetail: Product;
  refresh_medicine_data?: boolean;
  /** The route of the screen around: only from the stock list can the item move to another product. */
  fromScreen?: RouteName;
  /** With `true` after the item has moved to another product: what was opened for the old one closes as well. */
  onClose: (isSwitched?: true) => void;
  /** For an owner whose own rows tell what is in the cart. */
  onAddedToCart?: () => void;
  /** A bill is being typed underneath: no other may take its place. */
  isOverSale?: boolean;
};

/** A quick look at a product, and the ways on: its settings, the order cart, substitutes, everything about it. */
export const StockMiniDetails = ({ visible, ...props }: Props) =>
  visible ? <OpenSheet key={props.stockDetail.medicine_id} {...props} /> : null;

/** The tapped record, and over it what the back end knows by now. */
function useProductRecord({ stockDetail, refresh_medicine_data }: Props) {
  const { medicine_id } = stockDetail;
  const { isSlow, ask } = useNewestReply();
  const showOwnFailure = useOwnFailure();
  const [loaded, setLoaded] = useState<Product>();
  const [isLoading, setIsLoading] = useState(Boolean(refresh_medicine_data && medicine_id));

  const load = () =>
    void ask(getMedicineDetails(medicine_id), ({ data, statusCode, message }) => {
      setIsLoading(false);
      if (statusCode !== 200 || !data.product) {
        showOwnFailure(message);
        return;
      }
      setLoaded(data.product);
      store.dispatch(selectedMedicine(data.product));
    });
  const start = useEffectEvent(() => {
    if (isLoading) load();
    else store.dispatch(selectedMedicine(stockDetail));
  });
  useEffect(() => start(), []);

  return {
    product: { ...stockDetail, ...loaded },
    isLoading,
    /** Nothing to look at yet, or too long a wait for what is shown to pass as new. */
    isHidden: isLoading && (isSlow || !loaded),
    reload: () => {
      setIsLoading(true);
      load();
    },
    markInCart: () => setLoaded((last) => ({ ...last, is_in_cart: true })),
  };
}

type OpenDrawer = 'all' | 'picture' | 'new picture' | 'settings' | null;

function OpenSheet(props: Props) {
  const { fromScreen, onClose } = props;
  const isScreenInFront = useScreenFocus();
  const { height } = useDrawArea();
  const { product, isLoading, isHidden, reload, markInCart } = useProductRecord(props);
  const [settings, setSettings] = useState<SaleSettings>({});
  const [drawer, setDrawer] = useState<OpenDrawer>(null);
  const [isPictureHeld, setPictureHeld] = useState(false);

  useEffect(() => {
    void getSaleSettings().then(({ data, statusCode }) => {
      if (statusCode === 200) setSettings(data.sale_settings ?? {});
    });
  }, []);

  const [isAdding, addToCart] = useOrderCart(() => {
    markInCart();
    props.onAddedToCart?.();
  });
  const [isSavingPicture, savePicture] = useBusy(async (picture: PickedPicture) => {
    if (!product.stock_id) return;
    const { statusCode, message } = await updateFrontPicture(product.stock_id, picture);
    if (statusCode === 200) reload();
    else showFailure(message);
  });
  const closeDrawer = () => setDrawer(null);
  const picture = { imageUrl: pictureOf(product), modalTitle: product.medicine_name || 'Product Image' };

  return (
    <>
      <MoleculeBottomDrawer
        // Gives way to the screens that it opens, and is there again at the return.
        isModalVisible={isScreenInFront}
        onCloseModal={onClose}
        modalTitle={product.medicine_name}
        noModalHeader
        childContainerStyles={{ maxHeight: 0.9 * height - FOOTER_HEIGHT }}
        hasOwnScroll={isHidden}
        over={isPictureHeld && <MoleculeImagePreviewModal {...picture} />}
        footer={
          isHidden ? null : (
            <ButtonPair
              left={<CartButton isInCart={product.is_in_cart} isLoading={isAdding} onPress={() => addToCart(product)} />}
              right={<AtomButton state="primary" title={ovStrings.stock.view_detail} onPress={() => setDrawer('all')} />}
            />
          )
        }
      >
        {isHidden ? (
          <View style={styles.waiting}>
            <AtomLoader />
          </View>
        ) : (
          // A change to the record shown would be lost with the one to come.
          <View pointerEvents={isLoading ? 'none' : 'auto'}>
            <MiniPicture
              product={product}
              isSaving={isSavingPicture}
              onOpen={() => setDrawer('picture')}
              onHold={setPictureHeld}
              onAdd={() => {
                // Told before a picture is taken in vain.
                if (product.stock_id) setDrawer('new picture');
                else showFailure(NOT_IN_STOCK);
              }}
            />
            <MiniFacts
              product={product}
              settings={settings}
              onOpenSettings={() => setDrawer('settings')}
              onOpenSubstitutes={() => openSubstitutes(product, fromScreen)}
            />
          </View>
        )}
      </MoleculeBottomDrawer>

      <ImageFullScreen visible={drawer === 'picture' && isScreenInFront} {...picture} onClose={closeDrawer} />
      <MoleculeImageDrawer isModalVisible={drawer === 'new picture'} onCloseModal={closeDrawer} onImagePicked={savePicture} />
      <StockProductDetail
        visible={drawer === 'all'}
        stockDetail={product}
        sale_settings={settings}
        isOverSale={props.isOverSale}
        renderSubstitute={(substitute, close) => (
          <StockMiniDetails
            visible
            refresh_medicine_data
            stockDetail={substitute}
            isOverSale={props.isOverSale}
            onClose={close}
          />
        )}
        onClose={() => {
          closeDrawer();
          reload();
        }}
      />
      <StockProductSettings
        visible={drawer === 'settings'}
        stockDetail={product}
        fromScreen={fromScreen}
        onClose={(isSwitched) => {
          closeDrawer();
          if (isSwitched) onClose(true);
          else reload();
        }}
      />
    </>
  );
}

const FOOTER_HEIGHT = 73;

const styles = StyleSheet.create({
  waiting: { height: 400 },
});
