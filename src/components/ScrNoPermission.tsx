import { StyleSheet, View } from 'react-native';

import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomText } from './AtomText';

/** Stands in the place of a tab's screens that the user may not see. */
export function ScrNoPermission() {
  return (
    <View style={styles.screen}>
      <AtomText text="You don't have Permission to View" textAlign="center" />
      <AtomText
        text="Contact Owner"
        textAlign="center"
        fontProperty={{ customStyle: { fontFamily: themeFontFamily.semi_bold } }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 32,
    backgroundColor: themeColors.light,
  },
});
