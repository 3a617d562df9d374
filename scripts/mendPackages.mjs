/**
 * Mends what ends the application on a phone and has no release that mends it. npm runs this after each installation, which
 * fails where a package is no longer as it was: then look whether its authors have mended it.
 */
import { readFileSync, writeFileSync } from 'node:fs';

const scanner = new URL(
  '../node_modules/react-native-document-scanner-plugin/android/src/main/java/com/documentscanner/DocumentScannerModule.kt',
  import.meta.url,
);
const opening = `
        scannerLauncher.launch(
          IntentSenderRequest.Builder(
            intentSender
          ).build()
        )
`;
/** A phone can refuse to open the scanner's window. Nothing else would catch that error. */
const caught = `
        try {${opening}        } catch (error: RuntimeException) {
          promise.reject("document scan error", "The scanner does not open. Try again, or choose a picture of the gallery")
        }
`;

const source = readFileSync(scanner, 'utf8');
if (!source.includes(caught)) {
  if (!source.includes(opening)) throw new Error(`${scanner.pathname} has changed: see scripts/mendPackages.mjs`);
  writeFileSync(scanner, source.replace(opening, caught));
}
