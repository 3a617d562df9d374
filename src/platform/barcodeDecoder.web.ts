import { Asset } from 'expo-asset';
import decoder from 'zxing-wasm/reader/zxing_reader.wasm';

/**
 * Loads the decoder that the camera view uses in browsers without one of their own. By itself it would come from a
 * public server: a shop's poor connection, or none, must not decide whether a code can be read.
 */
export async function prepareBarcodeDecoder() {
  if ('BarcodeDetector' in globalThis) return;
  const { prepareZXingModule } = await import('barcode-detector/ponyfill');
  const { uri } = Asset.fromModule(decoder as unknown as number);
  void prepareZXingModule({ overrides: { locateFile: () => uri }, fireImmediately: true });
}
