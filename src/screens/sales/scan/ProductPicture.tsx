import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import Package from 'lucide-react-native/icons/package';

import { themeColors } from '@/core/theme';

type Props = { product: { front_medicine_image_url?: string; back_medicine_image_url?: string }; height: number };

/** The pack that was scanned, to be compared with the one in the hand. */
export function ProductPicture({ product, height }: Props) {
  const address = product.front_medicine_image_url || product.back_medicine_image_url;
  const [failed, setFailed] = useState<string>();
  const isShown = address && address !== failed;
  return (
    <View aria-hidden style={[styles.box, { height }, isShown && styles.framed]}>
      {isShown ? (
        <Image source={{ uri: address }} resizeMode="contain" onError={() => setFailed(address)} style={styles.picture} alt="" />
      ) : (
        <Package size={height / 2} strokeWidth={1.5} color={themeColors.secondary} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: themeColors.blueAccentBgSec,
  },
  // Pictures of packs are white around them.
  framed: { borderWidth: 1, borderColor: themeColors.gray2, backgroundColor: themeColors.light },
  picture: { width: '100%', height: '100%' },
});
