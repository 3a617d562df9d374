import type { StyleProp, ViewStyle } from 'react-native';

import { Mode } from '@/store/modes';

import { PictureStrip } from './PictureStrip';

type Props<Row extends object> = {
  images?: Row[] | null;
  /** The member that holds a picture's address. */
  image_key: keyof Row;
  outer_style?: StyleProp<ViewStyle>;
  /** What is left after a picture was removed, which needs a `mode` other than "view". */
  onImagesUpdated?: (images: Row[]) => void;
  mode?: Mode;
};

/** The proof pictures of an entry. Its owner holds them, and adds new ones. */
export function MoleculeImageCarouselUpload<Row extends object>(props: Props<Row>) {
  const { images, image_key, mode, onImagesUpdated } = props;
  if (!images) return null;
  const remove = (index: number) => onImagesUpdated?.(images.filter((image) => image[image_key] !== images[index]?.[image_key]));
  return (
    <PictureStrip
      pictures={images.map((image) => String(image[image_key]))}
      onRemove={mode && mode !== Mode.view ? remove : undefined}
      style={props.outer_style}
    />
  );
}
