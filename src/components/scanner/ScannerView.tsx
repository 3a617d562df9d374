/*
 * Puts the open scanner together from the camera, the bands and the typed-code sheet. The scanner
 * object from useScanner holds the scanning state and receives reads, presses and typed text; this
 * view adds camera access, camera failure and the tip. A list with QR as its single kind gives the
 * QR icon and no tip, while any other list, or none, is treated as barcodes.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Lightbulb from 'lucide-react-native/icons/lightbulb';

import type { AppScanQrProps } from '@/components/AppScanQr';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSnackbar } from '@/components/AtomSnackbar';
import { AtomText } from '@/components/AtomText';
import { DrawerScanImageOrBarcode } from '@/components/DrawerScanImageOrBarcode';
import { themeColors } from '@/core/theme';
import { BarCodeTypes, CameraScanner, useCameraAccess } from '@/platform/camera';

import { CameraRefused } from './CameraRefused';
import { ScannerFrame } from './ScannerFrame';
import { ScannerTopBand } from './ScannerTopBand';
import { ScanSwitch } from './ScanSwitch';
import { TypedBarcode } from './TypedBarcode';
import type { Scanner } from './useScanner';

/** Above the code. Messages stand here: the switch for the next one lies below it. */
export const UNDER_HEADER = 64;

/** The open overlay: camera, bands around the framing window, scan switch, tip and typed code. */
export function ScannerView(props: AppScanQrProps & { scanner: Scanner }) {
  const { scanner } = props;
  const access = useCameraAccess();
  // Kept apart from access, since a camera can fail although permission was granted.
  const [hasCameraFailed, setHasCameraFailed] = useState(false);
  // Opening the tip touches no scanner state, so a running scan goes on and a typed code stays.
  const [isTipOpen, setIsTipOpen] = useState(false);
  // A failed camera gets the same panel as a refusal. It is passed canAsk as true, so the button
  // offers another try instead of the settings.
  const isRefused = access.isRefused || hasCameraFailed;
  // Of payments: no product has one.
  const isForQrCodes = props.barCodeTypes?.length === 1 && props.barCodeTypes[0] === BarCodeTypes.QR_CODE;

  // Later children lie above earlier ones: the camera, the press area, the bands, then the sheet.
  // The bands let touches through, so a press beside the controls reaches tapBeside. The camera is
  // mounted only with access, in front and without a failure, but it stays on between scans;
  // scanner.read drops codes while isScanning is false.
  return (
    <View style={[StyleSheet.absoluteFill, styles.overlay]}>
      <AtomSnackbar top={UNDER_HEADER} />
      {access.isGranted && scanner.isInFront && !hasCameraFailed && (
        <CameraScanner
          kinds={props.barCodeTypes}
          isTorchOn={scanner.isTorchOn}
          onRead={scanner.read}
          onFailure={() => setHasCameraFailed(true)}
        />
      )}
      <View style={[StyleSheet.absoluteFill, styles.layer, props.customTopStyle]}>
        <AtomPressable
          testID="scanner-beside"
          accessible={false}
          focusable={false}
          aria-hidden
          role="none"
          isPlain
          style={StyleSheet.absoluteFill}
          onPress={scanner.tapBeside}
        />
        <ScannerTopBand {...props} />
        <ScannerFrame isScanning={scanner.isScanning} isEmpty={isRefused}>
          {isRefused && (
            <CameraRefused
              canAsk={access.canAsk || hasCameraFailed}
              onAsk={() => {
                // With access already granted, clearing the failure is what mounts the camera
                // again; asking alone would leave it off.
                setHasCameraFailed(false);
                access.ask();
              }}
            />
          )}
        </ScannerFrame>
        <View style={styles.bottomBand}>
          <View style={styles.space} />
          <ScanSwitch isForQrCodes={isForQrCodes} isScanning={scanner.isScanning} onPress={scanner.toggleScanning} />
          {!isForQrCodes && (
            <AtomPressable onPress={() => setIsTipOpen(true)} style={styles.tip}>
              <Lightbulb size={20} color={themeColors.dark} />
              <AtomText
                text="Tip: Where can I find item barcode?"
                numberOfLines={2}
                fontProperty={{ fontTheme: 'headline_4', customStyle: { flexShrink: 1 } }}
              />
            </AtomPressable>
          )}
        </View>
      </View>
      {scanner.hasField && (
        <TypedBarcode code={scanner.typedCode} isValid={scanner.isValid} onChange={scanner.type} onSubmit={scanner.submit} />
      )}
      <DrawerScanImageOrBarcode
        isModalVisible={isTipOpen}
        onCloseModal={() => setIsTipOpen(false)}
        header="Where to find item barcode?"
        is_scan_barcode
      />
    </View>
  );
}

/**
 * The top band takes 22% of the height and the frame 40%, which leaves 38% here: on a layer 800
 * high, 176, 320 and 304. The auto margin pushes the tip to the bottom edge.
 */
const styles = StyleSheet.create({
  overlay: { backgroundColor: themeColors.fullBlack },
  layer: { pointerEvents: 'box-none' },
  bottomBand: {
    flex: 1,
    minHeight: '22%',
    alignItems: 'center',
    gap: 8,
    paddingBottom: 24,
    backgroundColor: themeColors.cameraOverlay,
    pointerEvents: 'box-none',
  },
  // A low window has less.
  space: { height: 40, flexShrink: 1 },
  tip: {
    minHeight: 56,
    marginTop: 'auto',
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    marginHorizontal: 16,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: themeColors.gray2,
  },
});
