/*
 * Draws the dark band at the top of the overlay in one of two forms: the app header with a torch
 * switch, or a plain title with a Back button. The choice comes from showDefaultHeader, and the
 * title and alignment props matter only to the second form. Both go back through scanner.leave,
 * which resets the scanner before it calls the owner's close.
 */
import { StyleSheet, View } from 'react-native';
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import Flashlight from 'lucide-react-native/icons/flashlight';
import FlashlightOff from 'lucide-react-native/icons/flashlight-off';

import { AppHeader } from '@/components/AppHeader';
import type { AppScanQrProps } from '@/components/AppScanQr';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { themeColors, themeFontFamily } from '@/core/theme';

import type { Scanner } from './useScanner';

export function ScannerTopBand(props: AppScanQrProps & { scanner: Scanner }) {
  const { scanner, scannerTitle } = props;
  if (props.showDefaultHeader) {
    // The icon shows the present state, not what a press would do.
    const Torch = scanner.isTorchOn ? Flashlight : FlashlightOff;
    return (
      <View style={styles.band}>
        <AppHeader
          title="Billing via Tapsight"
          theme="PrimaryBgScan"
          helpSection={false}
          customStyle={{ color: themeColors.light }}
          onBackPress={scanner.leave}
          rightComponent={
            <AtomPressable role="switch" aria-label="Torch" aria-checked={scanner.isTorchOn} onDark onPress={scanner.toggleTorch}>
              <Torch size={24} color={themeColors.light} />
            </AtomPressable>
          }
        />
      </View>
    );
  }
  // Chosen by the exact title text, so rewording or translating 'Scan Barcode' also changes the
  // arrow.
  const Back = scannerTitle === 'Scan Barcode' ? ArrowLeft : ChevronLeft;
  return (
    <View style={styles.band}>
      <View style={styles.row}>
        <AtomText
          role="heading"
          text={scannerTitle}
          ellipsis
          textAlign={props.showHeaderLeft ? 'left' : 'center'}
          fontProperty={{
            fontTheme: 'headline_3',
            customStyle: { fontFamily: themeFontFamily.medium, color: themeColors.light },
          }}
        />
        <AtomPressable aria-label="Back" onDark onPress={scanner.leave} style={styles.back}>
          <Back size={24} color={themeColors.light} />
        </AtomPressable>
      </View>
    </View>
  );
}

/**
 * Back lies outside the flow, so the title centres on the whole row. Its 24 icon starts at 16 and
 * ends at 40, within the 56 that the row keeps free on each side; top 16 centres it in the height
 * of 56.
 */
const styles = StyleSheet.create({
  band: { height: '22%', backgroundColor: themeColors.cameraOverlay, pointerEvents: 'box-none' },
  row: { height: 56, justifyContent: 'center', paddingHorizontal: 56, pointerEvents: 'box-none' },
  back: { position: 'absolute', left: 16, top: 16 },
});
