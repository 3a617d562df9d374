/**
 * Mends what ends the application on a phone and has no release that mends it. npm runs this after an installation, but not with
 * `--ignore-scripts`, nor when it adds a package: so `plugins/withMendedPackages.js` runs it again for each Android project.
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

const decoding = `
      currentActivity.contentResolver.openInputStream(croppedImageUri)
    )`;
/** There is no picture of a page that can't be decoded. Whoever asks for one catches only this kind of error. */
const decoded = `${decoding} ?: throw FileNotFoundException("A scanned page can't be read. Scan it again")`;

const source = readFileSync(scanner, 'utf8');
let mended = source;
for (const [faulty, sound] of [
  [opening, caught],
  [decoding, decoded],
]) {
  if (mended.includes(sound)) continue;
  if (!mended.includes(faulty)) {
    throw new Error(
      `This file is no longer the one that scripts/mendPackages.mjs mends: ${scanner.pathname}
See whether its authors have mended it. If so, delete the mend in that script; otherwise fit it to the new file.`,
    );
  }
  mended = mended.replace(faulty, () => sound);
}
if (mended !== source) writeFileSync(scanner, mended);
