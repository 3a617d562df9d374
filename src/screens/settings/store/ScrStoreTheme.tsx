/*
 * Shows a preview area and, under a heading, the colours for the store's look. Nothing is loaded
 * or kept here: the colours come from the theme and go straight to `StockChooseColors`.
 */
import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { StockChooseColors } from '@/components/StockChooseColors';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

const texts = ovStrings.more.onlineStoreSettings;
/**
 * Spread twice into `colorList`, so these four make eight entries, the fifth equal to the first.
 */
const colors = [themeColors.gray4, themeColors.green, themeColors.primary, themeColors.dark];

/** The look of the online store. So far it cannot be changed. */
export const ScrStoreTheme = () => (
  <MoleculeScreen title={texts.setup_store_theme} helpSection={false} bottomButton={{ title: texts.btn_save }}>
    <View style={styles.preview} />
    <AtomText text={texts.choose_color} theme="headline_3" customStyles={styles.title} />
    <View>
      <StockChooseColors colorList={[...colors, ...colors]} />
    </View>
  </MoleculeScreen>
);

/**
 * The preview has no content to give it a height, so it needs a fixed one.
 */
const styles = StyleSheet.create({
  preview: { height: 291, backgroundColor: themeColors.gray },
  title: { paddingHorizontal: 16, paddingTop: 16 },
});
