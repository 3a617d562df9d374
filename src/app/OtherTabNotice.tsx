import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';
import { startTabAgain } from '@/platform/otherTabs';
import { rnPersistor } from '@/store';

/** Stays above the screens as long as the tab is open: whoever types in it can still finish, and save. */
export function OtherTabNotice() {
  const isStopped = useSyncExternalStore(rnPersistor.subscribe, rnPersistor.isStopped);
  if (!isStopped) return null;
  return (
    <View role="alert" style={styles.strip}>
      <View style={styles.text}>
        <AtomText text="Orvanta is open in another tab. This one no longer keeps an open bill." theme="headline_5" />
      </View>
      <AtomText text="Use This Tab" theme="link" onPress={startTabAgain} />
    </View>
  );
}

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 8,
    backgroundColor: themeColors.yellowLight,
  },
  text: { flex: 1 },
});
