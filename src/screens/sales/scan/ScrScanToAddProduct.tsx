import { useContext, useEffect, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import ReceiptIndianRupee from 'lucide-react-native/icons/receipt-indian-rupee';

import { AppScanQr } from '@/components/AppScanQr';
import { AtomButton } from '@/components/AtomButton';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSnackbar } from '@/components/AtomSnackbar';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { UNDER_HEADER } from '@/components/scanner/ScannerView';
import { TypedBarcode } from '@/components/scanner/TypedBarcode';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { toTitleCase } from '@/core/values';
import { goBack, openRoute } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';

import { DrawerEditQuantityLastItem } from './DrawerEditQuantityLastItem';
import { ScanToAddProductTemplate } from './ScanToAddProductTemplate';
import { useScanToBill } from './useScanToBill';

const openBill = () => openRoute(SalesScreens.ScrAddSales);

/** Bills the packs on the counter one after the other by their barcodes. */
export function ScrScanToAddProduct() {
  const { bills } = ovStrings;
  const insets = useContext(SafeAreaInsetsContext);
  const [wantsList, setWantsList] = useState(false);
  const [edited, setEdited] = useState<number>();
  const [hasLines, setHasLines] = useState(false);
  const isListOpen = wantsList && hasLines;
  const scan = useScanToBill(isListOpen || edited !== undefined);
  const { lines, context } = scan;
  // An emptied bill closes its list, and the next scan does not open it again.
  if (hasLines !== lines.length > 0) {
    setHasLines(lines.length > 0);
    setWantsList(false);
  }
  useEffect(() => void trackMarketingEvent(MarketingEvent.Sale_ScanBarcode_Landed), []);

  const last = lines.at(-1);
  const editedLine = edited === undefined ? undefined : lines[edited];
  const Chevron = isListOpen ? ChevronDown : ChevronUp;
  const bottom = { paddingBottom: insets?.bottom };
  return (
    <View style={styles.screen}>
      <AppScanQr
        isOpen
        close={goBack}
        onScanned={scan.read}
        onPress={scan.closePanel}
        scanOff={isListOpen || scan.isSearching || edited !== undefined}
        vibrate
        hideManualInput
        scannerTitle={ovStrings.dashboard.scan_barcode}
        showHeaderLeft
        customTopStyle={last && { bottom: BARS_HEIGHT }}
      />
      {last && (
        <>
          <AtomPressable aria-label={bills.go_to_sale_bill} onDark onPress={openBill} style={styles.toBill}>
            <ReceiptIndianRupee size={24} color={themeColors.light} />
          </AtomPressable>
          {isListOpen && (
            <AtomPressable
              accessible={false}
              focusable={false}
              aria-hidden
              role="none"
              isPlain
              onPress={() => setWantsList(false)}
              style={styles.dimmed}
            />
          )}
          <View style={[styles.bars, bottom]}>
            <View style={styles.last}>
              <AtomText
                text={`Last: ${toTitleCase(last.medicine_name)}`}
                ellipsis
                fontProperty={{ fontTheme: 'headline_4' }}
                customStyles={styles.name}
              />
              <AtomText text="Edit Qty" theme="link" fontProperty={ROW_FONT} onPress={() => setEdited(lines.length - 1)} />
            </View>
            <AtomPressable aria-expanded={isListOpen} onPress={() => setWantsList(!wantsList)} style={styles.count}>
              <AtomText
                text={`${lines.length} ${lines.length > 1 ? bills.products_added : bills.product_added}`}
                theme="headline_3"
              />
              <View style={styles.toggle}>
                <AtomText text={isListOpen ? ovStrings.hide_all : ovStrings.show_all} theme="link" fontProperty={ROW_FONT} />
                <Chevron size={20} color={themeColors.secondary} />
              </View>
            </AtomPressable>
            {isListOpen && (
              <>
                <FlatList
                  horizontal
                  data={lines}
                  keyExtractor={(_, index) => String(index)}
                  renderItem={({ item, index }) => (
                    <ScanToAddProductTemplate product={item} context={context} editProduct={() => setEdited(index)} />
                  )}
                  contentContainerStyle={styles.cards}
                />
                <View style={styles.button}>
                  <AtomButton state="primary" title={bills.go_to_sale_bill} onPress={openBill} />
                </View>
              </>
            )}
          </View>
        </>
      )}
      {scan.flash ? (
        <View role="status" style={styles.flash}>
          <AtomText text={scan.flash} fontProperty={ROW_FONT} textAlign="center" customStyles={styles.flashText} />
        </View>
      ) : null}
      {scan.isPanelShown && (
        <TypedBarcode code={scan.code} isValid={scan.isValid} onChange={scan.type} length={14} isSearching={scan.isSearching} />
      )}
      <AtomSnackbar top={UNDER_HEADER} />
      {edited !== undefined && editedLine ? (
        <DrawerEditQuantityLastItem
          isModalVisible
          product={editedLine}
          index={edited}
          onCloseModal={() => setEdited(undefined)}
        />
      ) : null}
    </View>
  );
}

const BARS_HEIGHT = 44 + 56;

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: themeColors.fullBlack },
  toBill: {
    position: 'absolute',
    top: 6,
    right: 16,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: themeColors.secondary,
  },
  dimmed: { position: 'absolute', inset: 0, backgroundColor: themeColors.overlayNeutral },
  bars: { position: 'absolute', left: 0, right: 0, bottom: 0, backgroundColor: themeColors.light },
  last: {
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 16,
    backgroundColor: themeColors.blueAccentBgSec,
  },
  name: { flex: 1 },
  count: {
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 16,
    paddingHorizontal: 16,
  },
  toggle: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  cards: { gap: 8, paddingHorizontal: 16, paddingBottom: 12 },
  button: { paddingHorizontal: 16, paddingBottom: 8 },
  flash: {
    position: 'absolute',
    // Above the code. Below it is the switch for the next one, and the open list.
    top: 72,
    alignSelf: 'center',
    maxWidth: '88%',
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderWidth: 2,
    borderColor: themeColors.green,
    borderRadius: 22,
    backgroundColor: themeColors.light,
  },
  flashText: { color: themeColors.greenDark },
});
