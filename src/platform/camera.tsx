import { useEffect, useEffectEvent, useRef } from 'react';
import { AppState, StyleSheet } from 'react-native';
import { CameraView, useCameraPermissions, type BarcodeType } from 'expo-camera';

import { prepareBarcodeDecoder } from './barcodeDecoder';

/** The code kinds that a caller may ask for. */
export const BarCodeTypes = {
  EAN_13: 'ean13',
  EAN_8: 'ean8',
  QR_CODE: 'qr',
  ITF14: 'itf14',
  CODE128: 'code128',
} as const;

/** `type` is comparable with the values of `BarCodeTypes`. */
export type ScannedCode = { type: string; data: string };

const ALL_KINDS: BarcodeType[] = [
  ...Object.values(BarCodeTypes),
  'upc_a',
  'upc_e',
  'datamatrix',
  'code39',
  'code93',
  'codabar',
  'pdf417',
  'aztec',
];

type Props = {
  /** Kinds to look for; every kind when there are none. */
  kinds?: readonly string[];
  isTorchOn: boolean;
  /** Called many times a second while a code is in view. */
  onRead: (code: ScannedCode) => void;
  onFailure: () => void;
};

/** The camera's picture, filling its parent. It reads all the time: switching that off restarts a phone's camera. */
export function CameraScanner({ kinds, isTorchOn, onRead, onFailure }: Props) {
  // In a browser the camera view keeps the first callback for ever, and reports a last code after it is gone.
  const newest = useRef<typeof onRead | null>(null);
  useEffect(() => {
    newest.current = onRead;
    return () => {
      newest.current = null;
    };
  }, [onRead]);
  useEffect(() => void prepareBarcodeDecoder(), []);

  return (
    <CameraView
      style={StyleSheet.absoluteFill}
      facing="back"
      enableTorch={isTorchOn}
      barcodeScannerSettings={{ barcodeTypes: kinds?.length ? (kinds as BarcodeType[]) : ALL_KINDS }}
      onBarcodeScanned={({ type, data }) => newest.current?.({ type, data })}
      onMountError={onFailure}
    />
  );
}

/** Asks for the camera at once, and looks again when the user comes back from the phone's settings. */
export function useCameraAccess() {
  const [permission, request, read] = useCameraPermissions({ get: false });
  const ask = () => void request().catch(() => {});
  const askFirst = useEffectEvent(ask);
  const readAgain = useEffectEvent(() => {
    // Some browsers forget in this answer what they have allowed.
    if (!permission?.granted) void read().catch(() => {});
  });
  useEffect(() => {
    askFirst();
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') readAgain();
    });
    return () => subscription.remove();
  }, []);
  return {
    isGranted: permission?.granted === true,
    isRefused: permission?.granted === false,
    /** False once the phone shows no dialog any more: only its settings help then. */
    canAsk: permission?.canAskAgain !== false,
    ask,
  };
}
