/*
 * Lets the user pick a custom charge for a sale or purchase bill, create one or remove one. The
 * outer component works out the side and the party from the route params and the bill in the
 * store, and the inner one searches with both. Creating and removing go through the same request,
 * after which the search is repeated. A pick travels back to the asking screen as a route param.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';
import Tag from 'lucide-react-native/icons/tag';

import { getCustomCharges, syncCustomCharge, type ChargeChange, type ChargeSide, type CustomCharge } from '@/api/customCharges';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { CreateRow } from '@/components/search/CreateRow';
import { PickerRow } from '@/components/search/PickerRow';
import { SearchHeading } from '@/components/search/SearchHeading';
import { SearchList } from '@/components/search/SearchList';
import { useBusy } from '@/core/hooks/useBusy';
import { useLatest } from '@/core/hooks/useLatest';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useParams } from '@/core/hooks/useParams';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { PurchaseScreens, SalesScreens, UniversalSearchScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { useAppSelector } from '@/store';
import type { Identifier } from '@/store/types';

/** What differs between the two bills that can carry a charge. Any other asker gets the charges of sales. */
const SIDES = {
  sale: {
    landed: MarketingEvent.Sale_SearchCustomCharge_Landed,
    selected: MarketingEvent.Sale_SearchCustomCharge_Selected,
    added: MarketingEvent.Sale_SearchCustomCharge_Added,
    billScreen: SalesScreens.ScrAddSales,
  },
  purchase: {
    landed: MarketingEvent.Purchase_SearchCustomCharge_Landed,
    selected: MarketingEvent.Purchase_SearchCustomCharge_Selected,
    added: MarketingEvent.Purchase_SearchCustomCharge_Added,
    billScreen: PurchaseScreens.ScrAddPurchase,
  },
};

/** A shorter text is hardly a whole name yet. */
const SHORTEST_NAME = 4;

/** Picks what a bill charges besides its goods, creates it or removes it. */
export function ScrSearchCustomCharge() {
  const params = useParams<'ScrSearchCustomCharge'>();
  const fromScreen = params.fromScreen ?? SalesScreens.ScrAddSales;
  const side = fromScreen === PurchaseScreens.ScrAddPurchase ? 'purchase' : 'sale';
  // Undefined while the bill has no party yet. The search then runs without one, and naming a
  // party later changes the key and starts the search anew.
  const partyId = useAppSelector(({ addPurchase, addSale }) =>
    side === 'purchase' ? addPurchase.distributor_detail?.distributor_id : addSale.customer_detail?.customer_id,
  );
  // Left standing, the screen is used again for the next bill, whose usual charges are others.
  return <ChargeSearch key={`${side} ${partyId}`} {...{ fromScreen, side, partyId }} />;
}

type Props = { fromScreen: RouteName; side: ChargeSide; partyId?: Identifier };

function ChargeSearch({ fromScreen, side, partyId }: Props) {
  const isFocused = useScreenFocus();
  const search = usePickerSearch((text) => getCustomCharges(side, text, partyId));
  // The reply to a change comes some renders after the press. Through this it reaches the search
  // as it is by then, not as it was when the button was pressed.
  const latestSearch = useLatest(search);
  const change = useNewestReply();

  // Counts only visits from the bill screen of the side. Any other asker sees the charges of sales
  // but reports nothing.
  const report = (event: 'landed' | 'selected' | 'added') => {
    if (fromScreen === SIDES[side].billScreen) void trackMarketingEvent(SIDES[side][event]);
  };
  // As an effect event it may read the props without being a dependency, so the effect below runs
  // once per mount.
  const reportOpening = useEffectEvent(() => report('landed'));
  useEffect(() => reportOpening(), []);

  // The `fromScreen` in the params names this screen, so the receiver can tell where the charge
  // came from.
  const pick = (customChargeData: CustomCharge) => {
    report('selected');
    openRoute(fromScreen, { fromScreen: UniversalSearchScreens.ScrSearchCustomCharge, customChargeData });
  };
  // Answers whether the change went through. The failure message is shown here, so the caller has
  // nothing more to say about it.
  const send = async (request: ChargeChange) => {
    const { statusCode, message } = await syncCustomCharge(side, request);
    if (statusCode !== 200) showFailure(message);
    return statusCode === 200;
  };
  // Serves both creating and removing, told apart by `is_active`. `isChanging` hides the create
  // row meanwhile, so a second press cannot add the same charge twice.
  const [isChanging, sync] = useBusy((request: ChargeChange) =>
    change.ask(send(request), (isDone) => {
      // A refused change leaves the list as it stands.
      if (!isDone) return;
      report('added');
      // The list is not altered by hand: only a new search brings in the created charge or drops
      // the removed one.
      latestSearch.current.searchAgain();
    }),
  );

  const { searchText, shown } = search;
  const { custom_charges: found = [], frequent_custom_charges: frequent = [] } = shown.data;
  // Both lists must be empty. If the text finds nothing but the reply still holds three frequent
  // charges, no note is given.
  const hasNone = found.length === 0 && frequent.length === 0;
  const noteOfNone = hasNone ? ovStrings.bills.no_charge_found : undefined;
  // Without a search text the frequent charges are the rows. They are passed without the default
  // of an empty list, so undefined stays distinct from a list with nothing in it. Removing sends
  // the whole row back with `is_active` false, an update rather than a deletion. The create row
  // needs four characters: "Toll" is offered, "Tax" is not. The text is not trimmed here, so
  // spaces count.
  return (
    <MoleculeScreen title={ovStrings.bills.search_charge_type} helpSection={false}>
      <SearchList
        search={{ ...search, isSlow: search.isSlow || change.isSlow }}
        placeholder="Search Custom Charge"
        autoFocus={isFocused}
        header={
          searchText === '' && frequent.length > 0 ? <SearchHeading text={ovStrings.bills.frequently_added_charge} /> : null
        }
        rows={searchText ? found : shown.data.frequent_custom_charges}
        keyOf={(row) => row.custom_charge_id}
        renderRow={(row) => (
          <PickerRow
            name={row.custom_charge_name}
            matchText={shown.text}
            action={
              <AtomPressable
                aria-label={`${ovStrings.remove} ${row.custom_charge_name}`}
                onPress={() => sync({ ...row, is_active: false })}
                style={styles.remove}
              >
                <AtomText text={ovStrings.remove} fontProperty={removeFont} />
              </AtomPressable>
            }
            onPress={() => pick(row)}
          />
        )}
        emptyText={noteOfNone}
        textWithoutEntries={noteOfNone}
        emptyIcon={Tag}
        createRow={
          searchText.length >= SHORTEST_NAME && !isChanging ? (
            <CreateRow
              isActionFirst
              action={ovStrings.stock.create_charge}
              name={searchText}
              onPress={() => sync({ custom_charge_name: searchText, is_active: true })}
            />
          ) : null
        }
      />
    </MoleculeScreen>
  );
}

/**
 * `as const` keeps the theme name a literal type instead of widening it to string. Like the
 * styles, it may stand below the component, which reads it only when it renders.
 */
const removeFont = {
  fontTheme: 'headline_4',
  customStyle: { color: themeColors.red, fontFamily: themeFontFamily.semi_bold },
} as const;

const styles = StyleSheet.create({
  remove: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 16 },
});
