/*
 * Draws pictures in a scrolling row and the pressed one large in a `PicturePreview`. The only
 * state is the index of the opened picture; the address for the preview is looked up from it at
 * each render. The same cross is drawn on the thumbnails and on the large picture, and it closes
 * the preview before it hands the index to the owner, who keeps the list.
 */
import { useState } from 'react';
import { Image, ScrollView, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import X from 'lucide-react-native/icons/x';

import { themeColors } from '@/core/theme';

import { AtomPressable } from './AtomPressable';
import { PicturePreview } from './PicturePreview';

type Props = {
  /** Their addresses. */
  pictures: string[];
  /** Without it the pictures can only be looked at. */
  onRemove?: (index: number) => void;
  style?: StyleProp<ViewStyle>;
};

/** A row of thumbnails; a press shows one large. */
export function PictureStrip({ pictures, onRemove, style }: Props) {
  // An index and not an address, as an address can occur twice. Compare it with null: 0 is the
  // first picture.
  const [opened, setOpened] = useState<number | null>(null);
  // An index past the end of a shortened list gives undefined, which closes the preview.
  const shown = opened === null ? undefined : pictures[opened];
  const cross = (index: number) =>
    onRemove && (
      <AtomPressable
        aria-label={`Remove picture ${index + 1}`}
        onPress={() => {
          // Otherwise the index would slide on to the next picture: with b open in [a, b, c],
          // removing b would leave 1 pointing at c.
          setOpened(null);
          onRemove(index);
        }}
        style={styles.cross}
      >
        <X size={16} color={themeColors.light} />
      </AtomPressable>
    );

  return (
    <View style={style}>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
        {pictures.map((address, index) => (
          // The same picture can be there twice.
          <View key={index}>
            <AtomPressable aria-label={`Picture ${index + 1}`} onPress={() => setOpened(index)} style={styles.card}>
              <Image source={{ uri: address }} resizeMode="contain" style={styles.picture} alt="" />
            </AtomPressable>
            {cross(index)}
          </View>
        ))}
      </ScrollView>
      <PicturePreview address={shown} onClose={() => setOpened(null)}>
        {opened === null ? null : cross(opened)}
      </PicturePreview>
    </View>
  );
}

/**
 * The padding at the top and right matches the 8 by which a cross sticks out, which the scroll
 * view would cut off. The cross is a sibling of the card because the card hides its overflow.
 */
const styles = StyleSheet.create({
  row: { gap: 12, paddingTop: 8, paddingRight: 8 },
  card: {
    width: 108,
    height: 72,
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: themeColors.gray2,
    borderRadius: 8,
    backgroundColor: themeColors.gray7,
  },
  picture: { width: '100%', height: '100%' },
  cross: {
    position: 'absolute',
    top: -8,
    right: -8,
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: themeColors.primary,
  },
});
