/*
 * Lays a coloured area over the whole of its parent, with a card in the middle for the title and
 * the picture. It has no state and no way to close itself, so the owner must take it away again.
 */
import { Image, StyleSheet, View } from 'react-native';

import { themeColors } from '@/core/theme';

import { AtomText } from './AtomText';

/**
 * A null, missing or empty `imageUrl` leaves the card with its title alone.
 */
type Props = { imageUrl?: string | null; modalTitle?: string };

/** A look at a picture for as long as a finger rests on its thumbnail, which keeps all touches. */
export function MoleculeImagePreviewModal({ imageUrl, modalTitle }: Props) {
  return (
    <View style={[StyleSheet.absoluteFill, styles.area]}>
      <View style={styles.card}>
        <AtomText text={modalTitle} textAlign="center" numberOfLines={2} theme="headline_4" />
        {imageUrl ? (
          <Image source={{ uri: imageUrl }} resizeMode="contain" aria-label={modalTitle} style={styles.picture} />
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  area: {
    zIndex: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: themeColors.overlayNeutral,
    pointerEvents: 'none',
  },
  card: { width: '90%', height: '60%', padding: 16, borderRadius: 16, backgroundColor: themeColors.light },
  picture: { flex: 1, marginTop: 12 },
});
