/*
 * Shows one picture in a bottom drawer. It keeps no state: the drawer is open as long as an
 * address is given, so the owner has to take the address away in `onClose`.
 */
import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { ovStrings } from '@/core/strings';

import { MoleculeBottomDrawer } from './MoleculeBottomDrawer';

type Props = {
  /** Of the picture; the drawer is closed without one. */
  address?: string;
  onClose: () => void;
  /** On the picture. */
  children?: ReactNode;
};

/** One picture, large. */
export const PicturePreview = ({ address, onClose, children }: Props) => (
  <MoleculeBottomDrawer
    isModalVisible={address !== undefined}
    onCloseModal={onClose}
    modalTitle="Image Preview"
    closeButtonText={ovStrings.dismiss}
  >
    <View style={styles.preview}>
      <Image source={{ uri: address }} resizeMode="contain" style={styles.large} alt="" />
      {children}
    </View>
  </MoleculeBottomDrawer>
);

/**
 * Centring shrinks this box to the picture's size, so children with an absolute position hang on
 * the picture's corners.
 */
const styles = StyleSheet.create({
  preview: { alignSelf: 'center', margin: 16 },
  large: { width: 300, height: 500 },
});
