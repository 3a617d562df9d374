/*
 * Takes the picture of the front and hands the product on to the screen for the back. A pick
 * changes only the local copy, both the picture on show and the text to be sent later.
 */
import { useState } from 'react';

import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { ovStrings } from '@/core/strings';
import { toTitleCase } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { StockScreens } from '@/navigation/routes';

import { PhotoScreen, textOf, type PhotoProduct } from './PhotoScreen';

/** The front of a product's pack. Nothing is sent before the back has had its turn. */
export function ScrUploadFrontImage() {
  const params = useParams<'ScrUploadFrontImage'>();
  // The key gives each opening its own Front, as the state below takes `given` only when it
  // mounts.
  return <Front key={useOpening(params)} given={params.product ?? {}} />;
}

function Front({ given }: { given: PhotoProduct }) {
  const [product, setProduct] = useState(given);
  // Title case is for display only; `product` keeps the names as they came.
  return (
    <PhotoScreen
      title={ovStrings.stock.upload_front_image}
      helpSection={false}
      name={toTitleCase(product.medicine_name)}
      company={toTitleCase(product.medicine_company_name)}
      isVerified={product.medicine_is_verified}
      picture={product.front_medicine_image_url}
      onPicked={(picked) =>
        setProduct({ ...product, front_medicine_image_url: picked.imageBase64, front_image_base64: textOf(picked) })
      }
      bottomButton={{
        title: ovStrings.stock.upload_back_image,
        // The picks travel inside the product. Without a pick the product goes on as it was given.
        onPress: () => openRoute(StockScreens.ScrUploadBackImage, { product }),
      }}
    />
  );
}
