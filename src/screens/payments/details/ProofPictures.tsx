import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Camera from 'lucide-react-native/icons/camera';

import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { MoleculeImageDrawer } from '@/components/MoleculeImageDrawer';
import { PictureStrip } from '@/components/PictureStrip';
import { themeColors, themeFontFamily } from '@/core/theme';
import type { ProofPicture } from '@/store/billPayment';

type Props = { pictures?: ProofPicture[]; buttonTitle: string; onAdd: (picture: ProofPicture) => void; onRemove: (index: number) => void };

/** The slips that prove a payment, and the way to add one. */
export function ProofPictures({ pictures = [], buttonTitle, onAdd, onRemove }: Props) {
  const [isAdding, setIsAdding] = useState(false);
  return (
    <View style={styles.block}>
      <AtomText text="Transaction Proof Images" theme="headline_3" />
      <AtomButton
        title={buttonTitle}
        state="dotted"
        borderColor={themeColors.secondary}
        fontProperty={{ customStyle: { color: themeColors.secondary, fontFamily: themeFontFamily.semi_bold } }}
        iconName={<Camera size={20} color={themeColors.secondary} />}
        onPress={() => setIsAdding(true)}
      />
      {pictures.length > 0 && (
        <PictureStrip
          pictures={pictures.map(({ transaction_record_image_url }) => transaction_record_image_url)}
          onRemove={onRemove}
        />
      )}
      <MoleculeImageDrawer
        isModalVisible={isAdding}
        showGoogleSearch={false}
        onCloseModal={() => setIsAdding(false)}
        onImagePicked={({ imageBase64 }) => onAdd({ transaction_record_image_url: imageBase64 })}
      />
    </View>
  );
}

const styles = StyleSheet.create({ block: { gap: 12, marginBottom: 16 } });
