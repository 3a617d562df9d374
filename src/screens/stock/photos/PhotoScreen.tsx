/*
 * Lays out the screen that the front and the back of a pack have in common: the product's name,
 * the picture or a placeholder, and a way to the picture guide. A press on the picture area opens
 * the picker, and what is picked goes up through onPicked. The caller keeps it and hands it back
 * as `picture`, so the new photo appears only when the caller has stored it. The only state here
 * is which of the two drawers is open.
 */
import { useState, type ComponentProps } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import CircleQuestionMark from 'lucide-react-native/icons/circle-question-mark';

import type { Product } from '@/api/stock';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { MoleculeImageDrawer, type PickedPicture } from '@/components/MoleculeImageDrawer';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { StockUploadImage } from '../StockUploadImage';
import { PictureGuide } from './PictureGuide';

/** Base64 text of what was picked on the two screens; what was not picked stays as it is saved. */
type Picks = { front_image_base64?: string; back_image_base64?: string };
/**
 * The product as it travels from the front screen to the back one, with the picks not saved yet.
 */
export type PhotoProduct = Product & Picks;

/**
 * Takes `data` where there is any and falls back to raw_base64 only on null or undefined; an empty
 * `data` is returned as it is.
 */
export const textOf = ({ data, raw_base64 }: PickedPicture) => data ?? raw_base64;

type Props = ComponentProps<typeof MoleculeScreen> & {
  /** As it is shown. */
  name?: string;
  company?: string;
  isVerified?: boolean;
  /**
   * Goes to the image as its uri, so it can be a saved address or a picture just picked. Undefined
   * or empty text shows the placeholder.
   */
  picture?: string;
  onPicked: (picture: PickedPicture) => void;
};

/** One side of a product's pack, to be photographed. */
export function PhotoScreen({ name, company, isVerified, picture, onPicked, ...screen }: Props) {
  // One value for both drawers, so the picker and the guide cannot be open at the same time. Null
  // means that neither is.
  const [open, setOpen] = useState<'picture' | 'guide' | null>(null);
  const close = () => setOpen(null);
  // The drawers stand beside the screen rather than in it. Title, buttons and the other screen
  // props pass through untouched, which lets each side bring its own bottom bar.
  return (
    <>
      <MoleculeScreen {...screen}>
        <View style={styles.head}>
          <View style={styles.line}>
            <AtomText role="heading" text={name} numberOfLines={2} theme="headline_3" customStyles={styles.shrinking} />
            <TagMedicineVerified isVerified={isVerified} />
          </View>
          <AtomText text={company} ellipsis theme="headline_5" />
        </View>
        <AtomPressable aria-label={ovStrings.stock.add_image} onPress={() => setOpen('picture')} style={styles.area}>
          {picture ? (
            <Image source={{ uri: picture }} resizeMode="contain" alt="" style={styles.picture} />
          ) : (
            <StockUploadImage />
          )}
        </AtomPressable>
        <AtomPressable onPress={() => setOpen('guide')} style={styles.guide}>
          <CircleQuestionMark size={20} color={themeColors.secondary} />
          <AtomText
            text={ovStrings.stock.see_image_upload_guide}
            theme="link"
            fontProperty={ROW_FONT}
            customStyles={styles.rest}
          />
          <RowArrow color={themeColors.secondary} size={20} />
        </AtomPressable>
      </MoleculeScreen>
      <MoleculeImageDrawer isModalVisible={open === 'picture'} onCloseModal={close} onImagePicked={onPicked} />
      <PictureGuide isOpen={open === 'guide'} onClose={close} />
    </>
  );
}

/**
 * The picture area takes the height that the head and the guide row leave over, and the picture
 * fills it without being cropped.
 */
const styles = StyleSheet.create({
  head: { padding: 16 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  shrinking: { flexShrink: 1 },
  area: { flex: 1, justifyContent: 'center' },
  picture: { flex: 1, marginHorizontal: 16 },
  guide: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16 },
  rest: { flex: 1 },
});
