/*
 * Draws a yellow band with a text and a link, and a drawer that the link opens. Whether the drawer
 * shows is state of this component, so whoever places the band passes nothing and hears nothing of
 * it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { DrawerWhatsThis } from '@/components/DrawerWhatsThis';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

/** Says of a firm that it pays GST at a flat rate, and explains what that means. */
export function CompositionNote() {
  const { parties } = ovStrings;
  // Starts closed; the link sets it and the drawer's own closing clears it. The drawer stays in
  // the tree meanwhile and follows `isModalVisible`.
  const [isExplained, setIsExplained] = useState(false);
  return (
    <>
      <View style={styles.row}>
        <AtomText text={parties.composition_dealer} theme="headline_4" />
        <AtomText
          text={parties.what_is_this}
          theme="link"
          fontProperty={{ fontTheme: 'headline_4' }}
          onPress={() => setIsExplained(true)}
        />
      </View>
      <DrawerWhatsThis
        isModalVisible={isExplained}
        onCloseModal={() => setIsExplained(false)}
        headContent={parties.edit_distributor_whats_this_header}
        bodyContent={parties.edit_distributor_whats_this_body}
      />
    </>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
    paddingVertical: 12,
    marginBottom: 16,
    backgroundColor: themeColors.yellowBg,
  },
});
