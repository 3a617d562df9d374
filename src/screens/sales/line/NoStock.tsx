/*
 * Fills the space of a product that has no batch, and offers the ways on: add a batch or look at
 * substitutes. The link and the primary button each call the onAddBatch they are given, so the
 * owner decides what opens.
 */
import { StyleSheet, View } from 'react-native';
import Package from 'lucide-react-native/icons/package';

import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { ButtonPair } from '@/components/ButtonPair';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { themeColors } from '@/core/theme';

/** In the place of the batch: there is none to sell from. */
export const NoStock = ({ onAddBatch }: { onAddBatch: () => void }) => (
  <View style={styles.space}>
    <View style={styles.picture}>
      <MoleculeEmptyList text="A little empty here" icon={Package} />
    </View>
    <AtomText text="+ Click to add batch " theme="link" textAlign="center" onPress={onAddBatch} />
  </View>
);

type ButtonsProps = { onAddBatch: () => void; onSeeSubstitutes: () => void };

/**
 * Kept apart from NoStock, which takes up the free height, so the owner can place the buttons
 * outside of it.
 */
export const NoStockButtons = ({ onAddBatch, onSeeSubstitutes }: ButtonsProps) => (
  <ButtonPair
    left={<AtomButton state="outline" title="See Substitutes" onPress={onSeeSubstitutes} />}
    right={<AtomButton state="primary" title="Add New Batch" onPress={onAddBatch} />}
  />
);

/**
 * The fixed height of the picture keeps the link close below it; the pair is then centred in what
 * space is left.
 */
const styles = StyleSheet.create({
  space: { flex: 1, alignItems: 'center', justifyContent: 'center', borderTopWidth: 8, borderTopColor: themeColors.gray2 },
  picture: { height: 176 },
});
