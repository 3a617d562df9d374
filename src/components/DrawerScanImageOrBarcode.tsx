/*
 * Opens a drawer with one of two pictures, for a barcode or for an image, and leaves opening and
 * closing to the props it passes on.
 */
import { View } from 'react-native';

import { ScanBarcodePicture } from '@/components/art/ScanBarcodePicture';
import { ScanImagePicture } from '@/components/art/ScanImagePicture';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { themeColors } from '@/core/theme';

import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';

/**
 * The header is set after the passed props, so it wins over a modalTitle among them.
 */
type Props = DrawerProps & { header?: string; is_scan_barcode?: boolean };

/** Shows in one picture what to hold before the camera. */
export function DrawerScanImageOrBarcode({ header, is_scan_barcode, ...drawer }: Props) {
  // With 1000 of height the content gets 470 and the coloured ground about 476.
  const { width, height } = useDrawArea();
  return (
    <MoleculeBottomDrawer {...drawer} modalTitle={header} childContainerStyles={{ height: 0.47 * height }}>
      <View style={{ width, height: height / 2.1, backgroundColor: themeColors.blueAccentBgSec }}>
        {is_scan_barcode ? <ScanBarcodePicture /> : <ScanImagePicture />}
      </View>
    </MoleculeBottomDrawer>
  );
}
