import { useContext, useEffect } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { themeColors } from '@/core/theme';
import type { ScannedCode } from '@/platform/camera';

import { ModalWindow } from './ModalWindow';
import { ScannerView } from './scanner/ScannerView';
import { useScanner } from './scanner/useScanner';

export { BarCodeTypes, type ScannedCode } from '@/platform/camera';

export type AppScanQrProps = {
  isOpen?: boolean;
  /** The overlay asks to be closed. Keep it drawn with `isOpen` off: it may still have a message to show. */
  close?: () => void;
  onScanned: (code: ScannedCode) => void;
  /** A code of 10 or 13 characters, typed by hand. One that did not arrive, says a false answer, is typed no second time. */
  onTypeComplete?: (code: string) => Promise<boolean> | void;
  /** Values of `BarCodeTypes`; without them every kind is accepted. */
  barCodeTypes?: readonly string[];
  /** Closes after the first read or the first typed code. */
  autoClose?: boolean;
  /**
   * A typed code of 10 characters counts only after a pause, since it may become one of 13: always so with `autoClose`.
   * Said for codes that cannot be taken back: the pause is longer, and what is left after deleting never counts.
   */
  waitsAfterTen?: boolean;
  /** Reads are ignored meanwhile. */
  scanOff?: boolean;
  vibrate?: boolean;
  hideManualInput?: boolean;
  /** Milliseconds of scanning after which typing is offered. */
  manualInputTimeout?: number;
  /** The caller's verdict on the last typed code. */
  barcodeValid?: boolean;
  scannerTitle?: string;
  showHeaderLeft?: boolean;
  showDefaultHeader?: boolean;
  customTopStyle?: StyleProp<ViewStyle>;
  /** A tap beside the buttons. */
  onPress?: () => void;
  /** Opens in a window of its own, for owners inside a drawer. */
  inWindow?: boolean;
};

/**
 * The camera that reads barcodes and QR codes. It fills its parent and lies above what was drawn before it, so it
 * belongs beside a screen's frame, not into its content. It only reports codes: the caller searches them.
 */
export function AppScanQr(props: AppScanQrProps) {
  const scanner = useScanner(props);
  useEffect(() => void trackMarketingEvent(MarketingEvent.Stock_ScanBarcode_Landed), []);

  if (!props.isOpen) return null;
  const view = <ScannerView {...props} scanner={scanner} />;
  return props.inWindow ? <ScannerWindow onBackKey={scanner.answerBackKey}>{view}</ScannerWindow> : view;
}

function ScannerWindow({ onBackKey, children }: { onBackKey: () => void; children: React.ReactNode }) {
  const insets = useContext(SafeAreaInsetsContext);
  const { width } = useDrawArea();
  return (
    <ModalWindow aria-label="Scanner" onBackKey={onBackKey}>
      <View style={[styles.window, { paddingTop: insets?.top, paddingBottom: insets?.bottom }]}>
        <View style={[styles.column, { width }]}>{children}</View>
      </View>
    </ModalWindow>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, alignItems: 'center', backgroundColor: themeColors.fullBlack },
  column: { flex: 1 },
});
