/*
 * Draws the button that starts and stops scanning, with an icon and a caption that follow
 * isScanning. It keeps no scanning state: a press calls onPress, and the look changes when new
 * props arrive. The moving picture is mounted only while scanning, so its animation ends with it.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';
import Barcode from 'lucide-react-native/icons/barcode';
import QrCode from 'lucide-react-native/icons/qr-code';
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';
import ScanQrCode from 'lucide-react-native/icons/scan-qr-code';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { useReducedMotion } from '@/core/hooks/useReducedMotion';
import { offThread } from '@/core/offThread';
import { themeColors, themeFontFamily } from '@/core/theme';

/**
 * Shared by the resting icon and the moving square, so the caption below keeps its place when one
 * replaces the other.
 */
const SIZE = 60;
/**
 * Distance from the centre each way. The line is 3 high, so its edge reaches 17 + 1.5 = 18.5,
 * inside the 22 that half of the 44 icon takes.
 */
const TRAVEL = 17;

type Props = { isForQrCodes: boolean; isScanning: boolean; onPress: () => void };

export function ScanSwitch({ isForQrCodes, isScanning, onPress }: Props) {
  const Resting = isForQrCodes ? ScanQrCode : ScanBarcode;
  return (
    <AtomPressable onDark onPress={onPress} style={styles.switch}>
      {isScanning ? (
        <MovingScan Code={isForQrCodes ? QrCode : Barcode} />
      ) : (
        <Resting size={SIZE} strokeWidth={1.5} color={themeColors.light} />
      )}
      <AtomText
        text={isScanning ? 'Scanning ...' : 'Tap to Scan'}
        fontProperty={{
          fontTheme: 'headline_4',
          customStyle: { fontFamily: themeFontFamily.medium, color: themeColors.light },
        }}
      />
    </AtomPressable>
  );
}

/** A line that runs over a code; it stands still when the phone asks for less motion. */
function MovingScan({ Code }: { Code: LucideIcon }) {
  const isStill = useReducedMotion();
  // The initializer runs once, so the same value survives every redraw and the effect does not
  // restart.
  const [offset] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (isStill) return;
    const move = (toValue: number) =>
      Animated.timing(offset, {
        toValue,
        duration: 700,
        easing: Easing.inOut(Easing.quad),
        ...offThread,
      });
    const loop = Animated.loop(Animated.sequence([move(TRAVEL), move(-TRAVEL)]));
    loop.start();
    // Runs on unmount and when the motion setting changes; the reset puts the line back in the
    // middle, where it then rests.
    return () => {
      loop.stop();
      offset.setValue(0);
    };
  }, [isStill, offset]);
  return (
    <View style={styles.square}>
      <Code size={44} strokeWidth={1.5} color={themeColors.dark} />
      <Animated.View style={[styles.line, { transform: [{ translateY: offset }] }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  switch: { alignItems: 'center', gap: 4, borderRadius: 12, paddingHorizontal: 8 },
  square: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: themeColors.light,
  },
  line: {
    position: 'absolute',
    width: 50,
    height: 3,
    borderRadius: 2,
    backgroundColor: themeColors.secondary,
  },
});
