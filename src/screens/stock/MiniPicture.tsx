/*
 * Shows a product's picture, or a field for adding one when there is no address. The caller keeps
 * the state: it hears of a press, of the start and end of a hold, and of the wish to add, and
 * tells through `isSaving` that a picture is on its way.
 */
import { Image, StyleSheet, View } from 'react-native';
import ImagePlus from 'lucide-react-native/icons/image-plus';
import Maximize2 from 'lucide-react-native/icons/maximize-2';

import type { Product } from '@/api/stock';
import { AtomLoader } from '@/components/AtomLoader';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

/**
 * The front comes first, the back stands in. `||` also passes over an empty address, so the result
 * may be falsy and has to be tested.
 */
export const pictureOf = ({ front_medicine_image_url, back_medicine_image_url }: Product) =>
  front_medicine_image_url || back_medicine_image_url;

type Props = {
  product: Product;
  /**
   * Matters only while there is no picture: it swaps the icon for a loader and takes the press
   * away, so a second one cannot start meanwhile.
   */
  isSaving: boolean;
  onOpen: () => void;
  /** A finger rests on it, or has left it again. */
  onHold: (isHeld: boolean) => void;
  onAdd: () => void;
};

/** The product's picture: a press opens it whole, a finger resting on it shows it for as long. */
export function MiniPicture({ product, isSaving, onOpen, onHold, onAdd }: Props) {
  const address = pictureOf(product);
  if (!address) {
    return (
      <AtomPressable onPress={isSaving ? undefined : onAdd} style={styles.missing}>
        {isSaving ? <AtomLoader notFullScreen /> : <ImagePlus size={40} strokeWidth={1.5} color={themeColors.secondary} />}
        <AtomText text={ovStrings.stock.add_image} theme="link" fontProperty={{ fontTheme: 'headline_4' }} />
      </AtomPressable>
    );
  }
  // A finger lifted before 1.5 seconds opens the picture; one that rests longer calls
  // `onHold(true)`. `onPressOut` follows a short press too, so `onHold(false)` can come without a
  // `true` before it.
  return (
    <AtomPressable
      aria-label="Open picture"
      onPress={onOpen}
      delayLongPress={1500}
      onLongPress={() => onHold(true)}
      onPressOut={() => onHold(false)}
      style={styles.area}
    >
      <Image source={{ uri: address }} resizeMode="contain" alt="" style={styles.picture} />
      <View style={styles.expand}>
        <Maximize2 size={20} color={themeColors.gray4} />
      </View>
    </AtomPressable>
  );
}

/**
 * `expand` is absolute and takes no room from the picture, which gets 168 - 32 padding - 1 border
 * = 135 in height.
 */
const styles = StyleSheet.create({
  area: { height: 168, padding: 16, borderBottomWidth: 1, borderBottomColor: themeColors.gray2 },
  picture: { flex: 1 },
  expand: { position: 'absolute', right: 16, bottom: 12 },
  missing: {
    height: 120,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    backgroundColor: themeColors.blueAccentBgSec,
  },
});
