/*
 * Shows the upload button for payment proofs and, once there is at least one, the strip of
 * pictures. The list belongs to the owner, which does the adding and removing.
 */
import { StyleSheet, View } from 'react-native';

import { PictureStrip } from '@/components/PictureStrip';
import { ProofUpload } from '@/components/ProofUpload';
import type { ProofPicture } from '@/store/billPayment';

type Props = {
  pictures?: ProofPicture[];
  buttonTitle: string;
  onAdd: (picture: ProofPicture) => void;
  /**
   * The index is a place in pictures, as the addresses are handed to the strip in the same order.
   */
  onRemove: (index: number) => void;
};

/** The slips that prove a payment, and the way to add one. */
export const ProofPictures = ({ pictures = [], buttonTitle, onAdd, onRemove }: Props) => (
  <View style={styles.block}>
    <ProofUpload heading="Transaction Proof Images" buttonTitle={buttonTitle} onAdd={onAdd} />
    {pictures.length > 0 && (
      <PictureStrip
        pictures={pictures.map(({ transaction_record_image_url }) => transaction_record_image_url)}
        onRemove={onRemove}
      />
    )}
  </View>
);

const styles = StyleSheet.create({ block: { gap: 12, marginBottom: 16 } });
