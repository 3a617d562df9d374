/*
 * Draws a small square with a product's picture, or with its initials when there is no address or
 * the picture failed to load. The chosen address, compared with the one that last failed, decides
 * between the two, and also whether a press can open the preview. The prescription mark does not
 * depend on the picture.
 */
import { useState } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';

import { themeColors, themeFontFamily } from '@/core/theme';
import { getInitialLetters } from '@/core/values/text';

import { AtomPressable } from './AtomPressable';
import { AtomText } from './AtomText';
import { PicturePreview } from './PicturePreview';

type Props = {
  product: {
    medicine_name?: string;
    front_medicine_image_url?: string | null;
    back_medicine_image_url?: string | null;
    /**
     * Any value but 'OTC' brings the mark; a missing one does not.
     */
    prescription_type?: string | null;
  };
  /** A press shows the picture large. */
  opensPicture?: boolean;
};

/** A product's picture, or its initials, with a mark on what may only be sold on prescription. */
export function ProductTile({ product, opensPicture }: Props) {
  const { medicine_name, prescription_type } = product;
  // `||` and not `??`, so that an empty front address also gives way to the back one.
  const address = product.front_medicine_image_url || product.back_medicine_image_url;
  // Not every picture loads, nor can a phone draw every kind.
  const [failed, setFailed] = useState<string>();
  // The failed address is kept instead of a flag, so a new one gets its own try: after 'a' fails,
  // 'a' draws initials but 'b' is loaded. Without any address this is falsy too.
  const picture = address !== failed && address;
  const [isOpen, setIsOpen] = useState(false);
  // The pressable lies over the tile instead of around it: the tile is hidden from screen readers,
  // so the label has to stand outside it.
  return (
    <View>
      <View aria-hidden style={[styles.tile, picture ? styles.framed : styles.plain]}>
        {picture ? (
          <Image
            source={{ uri: picture }}
            onError={() => setFailed(picture)}
            resizeMode="contain"
            style={styles.picture}
            alt=""
          />
        ) : (
          <AtomText
            text={getInitialLetters(medicine_name)}
            fontProperty={{ fontTheme: 'headline_3', customStyle: { color: themeColors.secondary } }}
          />
        )}
      </View>
      {prescription_type && prescription_type !== 'OTC' ? (
        <View style={styles.mark} role="img" aria-label="On prescription">
          <Text style={styles.markText} allowFontScaling={false}>
            Rx
          </Text>
        </View>
      ) : null}
      {picture && opensPicture ? (
        <AtomPressable
          aria-label={`Picture of ${medicine_name ?? ''}`}
          onPress={() => setIsOpen(true)}
          style={StyleSheet.absoluteFill}
        />
      ) : null}
      {picture && isOpen ? <PicturePreview address={picture} onClose={() => setIsOpen(false)} /> : null}
    </View>
  );
}

/**
 * The mark spans 32 to 52 and so sticks out 4 past the tile of 48. Inside the tile, which hides
 * its overflow, it would be cut.
 */
const styles = StyleSheet.create({
  tile: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center', borderRadius: 8, overflow: 'hidden' },
  framed: { borderWidth: 1, borderColor: themeColors.gray2, backgroundColor: themeColors.light },
  plain: { backgroundColor: themeColors.blueAccentBgSec },
  picture: { width: '100%', height: '100%' },
  mark: {
    position: 'absolute',
    top: 32,
    left: 32,
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: themeColors.light,
    borderRadius: 10,
    backgroundColor: themeColors.red,
  },
  markText: { color: themeColors.light, fontFamily: themeFontFamily.semi_bold, fontSize: 9, lineHeight: 12 },
});
