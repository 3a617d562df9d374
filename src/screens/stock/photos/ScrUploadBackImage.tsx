/*
 * Takes the picture of the back and saves both sides in one request. The product arrives through
 * the route with what was picked for the front, and a pick here is laid over it in local state.
 * After a successful save the stored record is replaced, if it is still the same product, and then
 * the user is led to the product's details while the two photo screens are forgotten.
 */
import { useState } from 'react';

import { timeOuts } from '@/api/apiEndpoints';
import { updateStock } from '@/api/stockDetails';
import { AtomButton } from '@/components/AtomButton';
import { ButtonPair } from '@/components/ButtonPair';
import { useBusy } from '@/core/hooks/useBusy';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { useStay } from '@/core/hooks/useStay';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { forgetScreens, openRoute } from '@/navigation/navigation';
import { RootStack, StockScreens } from '@/navigation/routes';
import { store } from '@/store';
import { selectStock } from '@/store/stock';

import { NOT_IN_STOCK } from '../notInStock';
import { PhotoScreen, textOf, type PhotoProduct } from './PhotoScreen';

/** The back of a product's pack. Both ways on save what was picked of either side. */
export function ScrUploadBackImage() {
  const params = useParams<'ScrUploadBackImage'>();
  // A new key mounts Back afresh. Its state reads `given` only once, so without the key a later
  // opening would still show the previous product and its picks.
  return <Back key={useOpening(params)} given={params.product ?? {}} />;
}

/**
 * Undefined stays undefined, so a side that was not picked is sent without a picture instead of as
 * a prefix with nothing behind it.
 */
const asPng = (base64?: string) => base64 && `data:image/png;base64,${base64}`;

/** Two photos would fill the stored state, which is written anew after every change. */
const withoutPictures = ({
  front_medicine_image_url: _front,
  back_medicine_image_url: _back,
  front_image_base64: _frontText,
  back_image_base64: _backText,
  ...product
}: PhotoProduct) => product;

function Back({ given }: { given: PhotoProduct }) {
  const [product, setProduct] = useState(given);
  const stay = useStay();
  // Both buttons share this one action and its busy state, so each shows that a save is running
  // whichever was pressed.
  const [isSaving, save] = useBusy(async () => {
    // The request is addressed by stock_id; without one the user gets a message and nothing is
    // sent.
    if (!product.stock_id) return showFailure(NOT_IN_STOCK);
    const { statusCode, message } = await updateStock(product.stock_id, {
      front_image: asPng(product.front_image_base64),
      back_image: asPng(product.back_image_base64),
    });
    // Leaves before the store and the navigation are touched. The picks are still in state, so
    // another press sends them again.
    if (statusCode !== 200) return showFailure(message);
    // Another product may be open by now.
    if (store.getState().stock.medicine_id === product.medicine_id) store.dispatch(selectStock(withoutPictures(product)));
    // Three outcomes: true opens the details and forgets the photo screens, false only forgets
    // them, and undefined does neither.
    const isHere = await stay(timeOuts.successNavigationTimeout, 'Product Updated');
    if (isHere) openRoute(StockScreens.ScrProductDetails);
    if (isHere !== undefined)
      forgetScreens(RootStack.StockStack, [StockScreens.ScrUploadFrontImage, StockScreens.ScrUploadBackImage]);
  });
  return (
    <PhotoScreen
      title={ovStrings.stock.upload_picture}
      name={product.medicine_name}
      company={product.medicine_company_name}
      isVerified={product.medicine_is_verified}
      picture={product.back_medicine_image_url}
      onPicked={(picked) =>
        setProduct({ ...product, back_medicine_image_url: picked.imageBase64, back_image_base64: textOf(picked) })
      }
      bottomBar={
        <ButtonPair
          left={<AtomButton state="outline" title={ovStrings.btn_skip} isLoading={isSaving} onPress={save} />}
          right={<AtomButton state="primary" title={ovStrings.btn_save} isLoading={isSaving} onPress={save} />}
        />
      }
    />
  );
}
