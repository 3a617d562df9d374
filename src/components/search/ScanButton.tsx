import ScanBarcode from 'lucide-react-native/icons/scan-barcode';

import { RoundButton } from '@/components/RoundButton';
import { ovStrings } from '@/core/strings';

/** Floats over the lower middle of a search's content, and stands before that. */
export const ScanButton = ({ onPress }: { onPress: () => void }) => (
  <RoundButton label={ovStrings.dashboard.scan_barcode} icon={ScanBarcode} onPress={onPress} />
);
