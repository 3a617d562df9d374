/*
 * Shows a bottom drawer with two sets of colours and hands the chosen pair to its caller. The
 * outer component mounts the inner one only while the drawer is visible, so a choice that wasn't
 * confirmed is gone on closing. A press on a colour changes local state alone; the confirm button
 * passes both colours on.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { StockChooseColors } from '@/components/StockChooseColors';
import { ovStrings } from '@/core/strings';

import { primaryColorRawList, secondaryColorRawList } from './posterPage';

/**
 * `onUpdate` gets both colours even if just one was changed. Confirming doesn't call `onClose`, so
 * the caller has to set `visible` to false itself.
 */
type Props = { visible: boolean; onClose: () => void; onUpdate?: (primary: string, secondary: string) => void };

/** Picks the two colours of a poster. It always starts with the same pair. */
export const DrawerChangeColor = ({ visible, ...props }: Props) => (visible ? <Colors {...props} /> : null);

function Colors({ onClose, onUpdate }: Omit<Props, 'visible'>) {
  // Initial values count on mounting only, which is why the drawer is unmounted when hidden. A
  // press that brings no colour is ignored, so both stay filled.
  const [primary, setPrimary] = useState(primaryColorRawList[0]);
  const [secondary, setSecondary] = useState(secondaryColorRawList[1]);
  return (
    <MoleculeBottomDrawer
      isModalVisible
      modalTitle={ovStrings.stock.change_colors}
      closeButtonText={ovStrings.dismiss}
      onCloseModal={onClose}
      footer={
        <View style={styles.button}>
          <AtomButton state="primary" title={ovStrings.btn_confirm} onPress={() => onUpdate?.(primary, secondary)} />
        </View>
      }
    >
      <AtomText text={ovStrings.stock.choose_primary_color} customStyles={styles.title} />
      <StockChooseColors
        colorList={primaryColorRawList}
        selectedColor={primary}
        onPress={(color) => color && setPrimary(color)}
      />
      <AtomText text={ovStrings.stock.choose_secondary_color} customStyles={styles.title} />
      <StockChooseColors
        colorList={secondaryColorRawList}
        selectedColor={secondary}
        onPress={(color) => color && setSecondary(color)}
      />
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({
  title: { paddingHorizontal: 16, paddingTop: 16 },
  button: { padding: 16 },
});
