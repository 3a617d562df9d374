/*
 * Shows the online state as a word and a switch, both calling the same `onFlip`. The word is
 * hidden from assistive technology, so that a screen reader does not meet two controls for one
 * thing.
 */
import { StyleSheet, View } from 'react-native';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomSwitch } from '@/components/AtomSwitch';
import { AtomText } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

/**
 * No state is kept here: the display turns only when the caller passes a new `isOnline`.
 */
type Props = { isOnline: boolean; onFlip: () => void };

/** In the header of what can be listed in the online store. */
export const OnlineSwitch = ({ isOnline, onFlip }: Props) => (
  <View style={styles.row}>
    <AtomPressable accessible={false} focusable={false} aria-hidden onPress={onFlip}>
      <AtomText
        text={isOnline ? ovStrings.stock.Online : ovStrings.stock.Offline}
        fontProperty={{ fontTheme: 'headline_4' }}
        customStyles={{ color: isOnline ? themeColors.secondary : themeColors.primary }}
      />
    </AtomPressable>
    <AtomSwitch aria-label={ovStrings.stock.Online} isEnabled={isOnline} onPress={onFlip} />
  </View>
);

const styles = StyleSheet.create({ row: { flexDirection: 'row', alignItems: 'center', gap: 8 } });
