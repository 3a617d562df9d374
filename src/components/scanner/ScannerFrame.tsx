/*
 * Lays out the middle row of the overlay: a clear window between two dark sides, with corner marks
 * and whatever the caller puts inside. It handles no presses; touches on the row, window and marks
 * fall through to what lies beneath, while a button among the children still gets its own.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { themeColors } from '@/core/theme';

type Props = { isScanning: boolean; /** Without corner marks. */ isEmpty: boolean; children?: ReactNode };

/** The clear window in which the code shall lie, between two darkened bands. */
export function ScannerFrame({ isScanning, isEmpty, children }: Props) {
  // The marks stay mounted in both states; only their size and colour change, from 28 and light to
  // 48 and green.
  const mark = isScanning ? styles.scanningMark : styles.restingMark;
  return (
    <View style={styles.row}>
      <View style={styles.side} />
      <View style={styles.window}>
        {!isEmpty && (
          <>
            <View style={[styles.mark, mark, styles.topLeft]} />
            <View style={[styles.mark, mark, styles.topRight]} />
            <View style={[styles.mark, mark, styles.bottomLeft]} />
            <View style={[styles.mark, mark, styles.bottomRight]} />
          </>
        )}
        {children}
      </View>
      <View style={styles.side} />
    </View>
  );
}

/**
 * The window takes 80% of the width and the sides share the rest, 10% each. A mark is built from
 * three styles: the shared one, the size and colour of the state, and a corner that sets its place
 * and the two borders drawn.
 */
const styles = StyleSheet.create({
  row: { height: '40%', flexDirection: 'row', pointerEvents: 'box-none' },
  side: { flex: 1, backgroundColor: themeColors.cameraOverlay, pointerEvents: 'none' },
  window: { width: '80%', justifyContent: 'center', pointerEvents: 'box-none' },
  mark: { position: 'absolute', pointerEvents: 'none' },
  restingMark: { width: 28, height: 28, borderColor: themeColors.light },
  scanningMark: { width: 48, height: 48, borderColor: themeColors.greenLight },
  topLeft: { top: 0, left: 0, borderTopWidth: 4, borderLeftWidth: 4, borderTopLeftRadius: 12 },
  topRight: { top: 0, right: 0, borderTopWidth: 4, borderRightWidth: 4, borderTopRightRadius: 12 },
  bottomLeft: { bottom: 0, left: 0, borderBottomWidth: 4, borderLeftWidth: 4, borderBottomLeftRadius: 12 },
  bottomRight: { bottom: 0, right: 0, borderBottomWidth: 4, borderRightWidth: 4, borderBottomRightRadius: 12 },
});
