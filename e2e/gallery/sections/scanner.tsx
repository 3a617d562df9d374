/*
 * Opens the code scanner in several configurations and lists each code it reports. `uses` maps a
 * button title to scanner props, and the chosen entry is spread into one scanner shared by those
 * buttons. A second scanner sits inside a bottom drawer and has its own open flag; both add to the
 * same list.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { AppScanQr, BarCodeTypes, type AppScanQrProps } from '@/components/AppScanQr';
import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';

/**
 * `satisfies` checks the entries against the scanner's props yet keeps the exact keys, from which
 * the type of `open` is built. A plain Record annotation would widen them to string.
 */
const uses = {
  'Product barcode': { scannerTitle: 'Scan Barcode', showHeaderLeft: true, autoClose: true },
  'Typed at once': { scannerTitle: 'Scan Barcode', showHeaderLeft: true, manualInputTimeout: 500 },
  'Payment code': {
    scannerTitle: 'Scan Payment QR',
    barCodeTypes: [BarCodeTypes.QR_CODE],
    autoClose: true,
    hideManualInput: true,
  },
  Tapsight: { showDefaultHeader: true, vibrate: true, manualInputTimeout: 7000 },
} satisfies Record<string, Partial<AppScanQrProps>>;

export const isWholeScreen = true;

export function Scanner() {
  const [open, setOpen] = useState<keyof typeof uses | 'drawer' | null>(null);
  // Separate from `open`, which has to remain 'drawer' while the scanner within that drawer is
  // showing.
  const [isScanning, setIsScanning] = useState(false);
  const [codes, setCodes] = useState<string[]>([]);
  const [isValid, setIsValid] = useState(true);
  // Builds on the previous list, so two codes reported before a render are both kept. Repeated
  // codes are listed again.
  const add = (code: string) => setCodes((old) => [...old, code]);
  // Undefined for both null and 'drawer'; spreading it then adds no props, and `isOpen` is false.
  const use = open && open !== 'drawer' ? uses[open] : undefined;
  return (
    <View style={styles.whole}>
      <ScrollView contentContainerStyle={styles.content}>
        {(Object.keys(uses) as (keyof typeof uses)[]).map((name) => (
          <AtomButton key={name} state="outline" title={name} onPress={() => setOpen(name)} />
        ))}
        <AtomButton state="outline" title="From a drawer" onPress={() => setOpen('drawer')} />
        <AtomText text={`Codes: ${codes.join(', ')}`} />
      </ScrollView>
      <MoleculeBottomDrawer isModalVisible={open === 'drawer'} onCloseModal={() => setOpen(null)} modalTitle="UPI ID">
        <View style={styles.content}>
          <AtomButton state="outline" title="QR Scan" onPress={() => setIsScanning(true)} />
        </View>
        <AppScanQr
          {...uses['Payment code']}
          inWindow
          isOpen={isScanning}
          close={() => setIsScanning(false)}
          onScanned={({ type, data }) => add(`${type} ${data}`)}
        />
      </MoleculeBottomDrawer>
      <AppScanQr
        {...use}
        isOpen={use !== undefined}
        close={() => setOpen(null)}
        onScanned={({ type, data }) => add(`${type} ${data}`)}
        barcodeValid={isValid}
        onTypeComplete={(code) => {
          add(`typed ${code}`);
          // A typed code counts as valid at exactly 13 characters, so one of 12 sets this to
          // false. It has already been listed either way.
          setIsValid(code.length === 13);
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ whole: { flex: 1 }, content: { padding: 16, gap: 16 } });
