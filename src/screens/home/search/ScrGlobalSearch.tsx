/*
 * Draws the search screen: a field, a scan button and, once a search has been answered, one tab of
 * results for each kind. Typed, picked and scanned texts all pass through searchFor, which has
 * useGlobalSearch ask for the tab in front. The reply is stored under its type and drawn by the
 * ResultList of that tab. Opening another tab asks again with the same text, so the tabs fill one
 * by one. A pressed product opens in StockMiniDetails over this screen, while the other kinds
 * leave it through openFound.
 */
import { useEffect, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import FileText from 'lucide-react-native/icons/file-text';
import FlaskConical from 'lucide-react-native/icons/flask-conical';
import Package from 'lucide-react-native/icons/package';
import UsersRound from 'lucide-react-native/icons/users-round';

import type { Product } from '@/api/stock';
import { SearchType, type Found, type FoundBill, type FoundComposition, type FoundParty } from '@/api/search';
import { AppScanQr } from '@/components/AppScanQr';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTabPanels } from '@/components/MoleculeTabPanels';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { DrawnLater, RowList } from '@/components/RowList';
import { ScanButton } from '@/components/search/ScanButton';
import { SearchBand } from '@/components/search/SearchBand';
import { SearchHint } from '@/components/search/SearchHint';
import { TextChoices } from '@/components/search/TextChoices';
import { useBackKey } from '@/core/hooks/useBackKey';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useReturn } from '@/core/hooks/useReturn';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute, quickActionBackNavigationSuper } from '@/navigation/navigation';
import { HomeScreens } from '@/navigation/routes';
import { SearchProductItem } from '@/screens/catalogue';
import { StockMiniDetails } from '@/screens/stock';
import { useAppSelector } from '@/store';

import { openBill, openComposition, openParty } from './openFound';
import { CompositionItem, InvoiceItem, PartyItem } from './rows';
import { SearchAnythingComponent } from './SearchAnythingComponent';
import { useGlobalSearch, type Results } from './useGlobalSearch';

const { dashboard } = ovStrings;

/**
 * The ids double as the keys of results, and the order here is the order of the tabs. ResultList
 * looks up its empty text and icon here without a fallback, so a new SearchType needs an entry
 * before a list of it can be drawn.
 */
const tabs = [
  { id: SearchType.product, label: dashboard.product, emptyText: dashboard.no_product_found, emptyIcon: Package },
  { id: SearchType.invoice, label: dashboard.invoice, emptyText: dashboard.no_invoice_found, emptyIcon: FileText },
  { id: SearchType.party, label: dashboard.party, emptyText: dashboard.no_party_found, emptyIcon: UsersRound },
  {
    id: SearchType.composition,
    label: dashboard.composition,
    emptyText: dashboard.no_composition_found,
    emptyIcon: FlaskConical,
  },
];

/**
 * Built once outside the component, so that useBackKey gets the same function on each render.
 * Returning true follows React Native's custom for a back press that has been dealt with.
 */
const leaveForHome = quickActionBackNavigationSuper(() => {
  openRoute(HomeScreens.ScrHome);
  return true;
});

/** One field that finds any product, bill, party or composition of the business. */
export function ScrGlobalSearch() {
  // Sets how many skeleton rows stand in before the first reply: a height of 750 gives 750 / 30 =
  // 25.
  const { height } = useDrawArea();
  const recent = useAppSelector((state) => state.recentSearches.recent_search_global) ?? [];
  // The last completed text, not each keystroke: onChangeText only updates hasTyped, and searchFor
  // sets this. Changing tabs and trying again search for this text.
  const [text, setText] = useState('');
  // Starts true, so the field is drawn with focus as soon as the screen opens. Losing focus with
  // nothing typed swaps the field for the bar, and pressing the bar brings it back.
  const [isWriting, setIsWriting] = useState(true);
  // Follows each change in the field, so that SearchBand stays mounted after it loses focus while
  // there is text in it.
  const [hasTyped, setHasTyped] = useState(false);
  const [tab, setTab] = useState<SearchType>(SearchType.product);
  const [isScanning, setIsScanning] = useState(false);
  // The product whose details are open; undefined means that none are shown.
  const [openProduct, setOpenProduct] = useState<Product>();
  const { results, search, renew, hasSearched, isSlow } = useGlobalSearch();
  // The void makes the effect return undefined. React would otherwise take the returned value for
  // a cleanup function.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Dashboard_SearchAnything_Landed), []);
  useBackKey(leaveForHome);
  // Only the tab in front is renewed. The others are asked again anyway when openTab brings them
  // forward.
  useReturn(() => void renew(tab));

  // The wanted text goes to search as an argument, because the state set here is not readable
  // until the next render. A blank text empties the field but starts no search, so the results
  // found before stay on the screen.
  const searchFor = (wanted: string) => {
    setText(wanted);
    setHasTyped(wanted !== '');
    search(wanted, tab);
  };
  // Uses the id it was given, since tab still holds the old one in this call. Each opening asks
  // anew, even for a tab that has rows already; those stay until the reply comes or the request
  // counts as slow.
  const openTab = (id: SearchType) => {
    setTab(id);
    search(text, id);
  };
  // Clearing isWriting lets an untouched field fall back to the bar behind the scanner, so the
  // field does not ask for focus and raise the keyboard again.
  const openScanner = () => {
    Keyboard.dismiss();
    setIsWriting(false);
    setIsScanning(true);
  };

  // Below the field one of three things is drawn. Once any kind has a stored reply, the tabs stay
  // for good; a failed reply counts too, so a first search that fails shows the tabs with the
  // offer to try again. Before that comes the skeleton while the request is slow, and otherwise
  // the hint with the recent searches.
  return (
    <>
      <MoleculeScreen title={dashboard.search_anything} helpSection={false}>
        {isWriting || hasTyped ? (
          <SearchBand
            placeholder={dashboard.search}
            autoFocus={isWriting}
            value={text}
            onChangeText={(typed) => setHasTyped(typed !== '')}
            onTypeComplete={searchFor}
            onFocus={() => setIsWriting(true)}
            onBlur={() => setIsWriting(false)}
          />
        ) : (
          <View style={styles.bar}>
            <SearchAnythingComponent isFocused is_input onPress={() => setIsWriting(true)} />
          </View>
        )}
        <ScanButton onPress={openScanner} />
        <DrawnLater>
          {hasSearched ? (
            <>
              <MoleculeTabs tabs={tabs} selected={tab} onSelect={openTab} />
              <MoleculeTabPanels ids={tabs.map(({ id }) => id)} selected={tab} onSelect={openTab}>
                {(id) => (
                  <ResultList
                    type={id}
                    result={results[id]}
                    isSlow={isSlow(id)}
                    onTryAgain={() => search(text, id)}
                    onPick={searchFor}
                    onOpenProduct={setOpenProduct}
                  />
                )}
              </MoleculeTabPanels>
            </>
          ) : isSlow(tab) ? (
            <AtomSkeletonLoader length={height / 30} />
          ) : (
            <>
              <SearchHint text="Type a product, invoice, party or composition" />
              {recent.length > 0 && <TextChoices heading={dashboard.recently_searched} texts={recent} onPick={searchFor} />}
            </>
          )}
        </DrawnLater>
      </MoleculeScreen>
      <AppScanQr
        inWindow
        isOpen={isScanning}
        close={() => setIsScanning(false)}
        scannerTitle={dashboard.scan_barcode}
        showHeaderLeft
        autoClose
        onScanned={({ data }) => searchFor(data)}
        onTypeComplete={searchFor}
      />
      {openProduct && (
        <StockMiniDetails
          visible
          refresh_medicine_data
          stockDetail={openProduct}
          fromScreen={HomeScreens.ScrGlobalSearch}
          onClose={() => setOpenProduct(undefined)}
        />
      )}
    </>
  );
}

type ListProps = {
  type: SearchType;
  /**
   * Undefined until this kind has had its first reply, even when other tabs have theirs.
   */
  result?: Results;
  isSlow: boolean;
  onTryAgain: () => void;
  /**
   * Gets a suggested text and runs it as a new search, just as if it had been typed.
   */
  onPick: (text: string) => void;
  onOpenProduct: (product: Product) => void;
};

/**
 * The order of the checks matters: a slow request hides even rows that are there, a kind without a
 * reply draws nothing, and only then do the rows or their empty state come.
 */
function ResultList({ type, result, isSlow, onTryAgain, onPick, onOpenProduct }: ListProps) {
  if (isSlow) return <AtomSkeletonLoader type={type === SearchType.invoice ? 'list' : undefined} length={10} />;
  // Nothing was answered yet and the wait is still short. Drawing the empty state here would claim
  // that nothing was found.
  if (!result) return null;
  // This is the text the rows were found with, not the one in the field, so the highlighting fits
  // the rows while a newer search is still on its way.
  const { text: searchText, found } = result;
  const suggestions = type === SearchType.product ? (found.did_you_mean_suggestions ?? []) : [];
  const { emptyText, emptyIcon } = tabs.find(({ id }) => id === type)!;
  // The keys join text and index, such as "para 0" and "para 1", so another text mounts new rows
  // while a renewal of the same text reuses them. The empty state appears only without rows: after
  // a failure that kept older rows, those show instead of the offer to try again.
  return (
    <RowList
      data={rowsOf(type, found)}
      keyExtractor={(_, index) => `${searchText} ${index}`}
      renderItem={({ item }) => <Row type={type} entry={item} searchText={searchText} onOpenProduct={onOpenProduct} />}
      ListEmptyComponent={
        result.hasFailed ? (
          <MoleculeTryAgain onTryAgain={onTryAgain} />
        ) : suggestions.length > 0 ? (
          <TextChoices
            heading={dashboard.did_you_mean}
            texts={suggestions.map(({ medicine_name }) => medicine_name)}
            onPick={onPick}
          />
        ) : (
          <MoleculeEmptyList text={emptyText} icon={emptyIcon} />
        )
      }
      contentContainerStyle={styles.rows}
    />
  );
}

type Entry = Product | FoundBill | FoundParty | FoundComposition;

/**
 * The number keys are the values of SearchType, the same ones that useGlobalSearch uses for its
 * requests. A first search that fails stores an empty object as found, so the missing list has to
 * become an empty array here.
 */
const rowsOf = (type: SearchType, { medicines, invoices, parties, compositions }: Found): Entry[] =>
  ({ 1: medicines, 2: invoices, 3: parties, 4: compositions })[type] ?? [];

type RowProps = Pick<ListProps, 'type' | 'onOpenProduct'> & { entry: Entry; searchText: string };

/**
 * The type of entry does not tell which kind it is, so the casts rely on type and entry coming
 * from the same ResultList. Passing a type that does not belong to the entry would compile and
 * then draw the wrong row.
 */
function Row({ type, entry, searchText, onOpenProduct }: RowProps) {
  if (type === SearchType.invoice) {
    const bill = entry as FoundBill;
    return <InvoiceItem item={bill} searchText={searchText} onPress={() => openBill(bill)} />;
  }
  if (type === SearchType.party) {
    const party = entry as FoundParty;
    return <PartyItem item={party} searchText={searchText} onPress={() => openParty(party)} />;
  }
  if (type === SearchType.composition) {
    const composition = entry as FoundComposition;
    return <CompositionItem item={composition} searchText={searchText} onPress={() => openComposition(composition)} />;
  }
  // What is left after the three checks is a product. It is handed up to the screen instead of
  // being opened here, because the details are drawn there.
  const product = entry as Product;
  return <SearchProductItem item={product} textToHighlight={searchText} onPress={() => onOpenProduct(product)} />;
}

/**
 * The flexGrow lets the content fill the list's height when there are few rows or none.
 */
const styles = StyleSheet.create({
  bar: { paddingVertical: 12, backgroundColor: themeColors.grayBackground },
  rows: { flexGrow: 1, paddingBottom: 88 },
});
