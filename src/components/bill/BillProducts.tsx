/*
 * Shows the heading of the products and two buttons beside each other, one to search and one to
 * scan; what a press does is left to the caller. A single flag for a narrow draw area switches
 * icons, font, gap, padding and the share of each button together, so that the words still fit.
 */
import { StyleSheet, View } from 'react-native';
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';
import Search from 'lucide-react-native/icons/search';

import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';

/**
 * A function, because the two buttons differ in colour: light words on the filled one, the primary
 * colour on the outlined one. Each icon is given the same colour as its words.
 */
const label = (color: string, isNarrow: boolean) => ({
  fontTheme: isNarrow ? ('headline_7' as const) : ('headline_4' as const),
  customStyle: { color, fontFamily: themeFontFamily.semi_bold },
});

/** The two ways to bring a product onto a bill. */
export function BillProducts({ onSearch, onScan }: { onSearch: () => void; onScan: () => void }) {
  const { bills } = ovStrings;
  const { isNarrow } = useDrawArea();
  // Shrinks along with the font of the labels, which leaves more of a narrow button to its words.
  const iconSize = isNarrow ? 20 : 24;
  return (
    <View style={styles.section}>
      <AtomText role="heading" text={bills.products} theme="headline_3" />
      <View style={[styles.buttons, isNarrow && styles.close]}>
        <View style={isNarrow ? styles.longer : styles.half}>
          <AtomButton
            state="primary"
            title={bills.search_to_add}
            iconName={<Search size={iconSize} color={themeColors.light} />}
            fontProperty={label(themeColors.light, isNarrow)}
            customStyle={isNarrow && styles.narrow}
            onPress={onSearch}
          />
        </View>
        <View style={styles.half}>
          <AtomButton
            state="outline"
            title={bills.scan_to_add}
            iconName={<ScanBarcode size={iconSize} color={themeColors.primary} />}
            fontProperty={label(themeColors.primary, isNarrow)}
            customStyle={isNarrow && styles.narrow}
            onPress={onScan}
          />
        </View>
      </View>
    </View>
  );
}

/**
 * On a narrow area the search button gets 1.08 parts against 1 for the scan button. Of 292 units
 * left beside the gap it takes about 152 and the other 140. Elsewhere both have one part and are
 * equally wide.
 */
const styles = StyleSheet.create({
  section: { gap: 8, paddingHorizontal: 16, paddingBottom: 16 },
  buttons: { flexDirection: 'row', gap: 12 },
  half: { flex: 1 },
  // On a small phone its words would touch the edge.
  close: { gap: 8 },
  longer: { flex: 1.08 },
  narrow: { paddingHorizontal: 0 },
});
