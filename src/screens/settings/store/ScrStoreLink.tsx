/*
 * Shows the store's address with suggested names below it, as fixed texts inside the usual screen
 * frame. Each suggestion becomes an `OnlineStoreTag`, and the tags wrap onto further lines when
 * the row is full.
 */
import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { HintBand } from '@/components/HintBand';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { ovStrings } from '@/core/strings';

import { OnlineStoreTag } from './OnlineStoreTag';

/**
 * The bottom button gets a title from here and no `onPress`.
 */
const texts = ovStrings.more.onlineStoreSettings;
/**
 * Both entries are equal, so the list is keyed by index; keys taken from the value would clash.
 */
const suggestions = [ovStrings.amazing, ovStrings.amazing];

/** The address of the online store. So far it cannot be changed. */
export const ScrStoreLink = () => (
  <MoleculeScreen title={texts.customize_store_link} helpSection={false} bottomButton={{ title: texts.btn_save }}>
    <HintBand text={texts.customize_store_link_text} />
    <View style={styles.content}>
      <AtomText text={texts.personalize_url_store} theme="headline_3" />
      <AtomText text={ovStrings.more.invoiceInfo.orvanta_online} theme="link" />
      <AtomText text={ovStrings.more.invoiceInfo.suggestions} theme="headline_4" />
      <View style={styles.tags}>
        {suggestions.map((value, index) => (
          <OnlineStoreTag key={index} value={value} />
        ))}
      </View>
    </View>
  </MoleculeScreen>
);

const styles = StyleSheet.create({
  content: { gap: 16, padding: 16 },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
