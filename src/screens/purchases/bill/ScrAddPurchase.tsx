/*
 * Holds one purchase on the screen while it is entered, viewed or corrected. The record itself
 * lives in the addPurchase slice: the form, lines and amounts read it there, and handlers read it
 * through currentPurchase, so that after a wait they see its newest state. PurchaseBill keeps just
 * what belongs to the screen, such as the open drawer, and ties together loading, drafts, leaving
 * and saving. Saving first passes a chain of checks and then either sends the purchase or opens
 * the payment drawer. The lines are drawn in a component of their own, later than what is typed.
 */
import {
  startTransition,
  useCallback,
  useDeferredValue,
  useEffect,
  useEffectEvent,
  useState,
  useTransition,
  type ReactElement,
} from 'react';
import Headset from 'lucide-react-native/icons/headset';

import { getPurchaseDetails } from '@/api/purchases';
import { BillList } from '@/components/bill/BillList';
import { BillScreen } from '@/components/bill/BillScreen';
import { OpenBill } from '@/components/bill/OpenBill';
import { useBillDraft } from '@/components/bill/useBillDraft';
import { useLaterPayments } from '@/components/bill/useLaterPayments';
import { useLeaveQuestion } from '@/components/bill/useLeaveQuestion';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import { firstBegun } from '@/core/bills/billDeed';
import { isOverpaidLater, NOTHING_ADDED } from '@/core/bills/firstPayment';
import { useBusy } from '@/core/hooks/useBusy';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { changePurchase, changePurchaseDetail, currentPurchase } from '@/core/purchases/changePurchase';
import { changePurchaseDistributor } from '@/core/purchases/purchaseDistributor';
import { ovStrings } from '@/core/strings';
import { tellUser } from '@/core/userQuestion';
import { getNumberOfPacksText, toNumber } from '@/core/values';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, PurchaseScreens, RootStack, UniversalSearchScreens } from '@/navigation/routes';
import type { ParamsByRoute } from '@/navigation/stackRoutes';
import { store, useAppSelector, useAppSelectorLater } from '@/store';
import { updateAddBatchState } from '@/store/addBatchModes';
import type { PurchaseLine } from '@/store/addPurchase';
import { Mode } from '@/store/modes';

import { CardProductPurchase, useLineTerms } from './CardProductPurchase';
import { gapsIn } from './lineGaps';
import { PurchaseAmounts } from './PurchaseAmounts';
import { PurchaseRoundOff, PurchaseSaveBar, PurchaseViewBar } from './PurchaseBar';
import { PurchaseDrawers, type PurchaseDrawer } from './PurchaseDrawers';
import { purchaseDrafts } from './purchaseDrafts';
import { PurchaseFacts } from './PurchaseFacts';
import { PurchaseForm, searchDistributor } from './PurchaseForm';
import { problemOf } from './purchasePayload';
import { completeReturns } from './settledReturns';
import { currentPayable } from './usePurchaseAmounts';
import { usePurchaseDistributor } from './usePurchaseDistributor';
import { usePurchaseSaving } from './usePurchaseSaving';
import { useLineKeys } from './useLineKeys';
import { fromDetails, useSavedPurchase } from './useSavedPurchase';

type Props = { route: { params?: ParamsByRoute['ScrAddPurchase'] } };

/** The purchase being entered, looked at or changed. */
export function ScrAddPurchase(props: Props) {
  return (
    <OpenBill kind="purchase">
      <PurchaseBill {...props} />
    </OpenBill>
  );
}

const landings = {
  [Mode.add]: MarketingEvent.Purchase_AddPurchase_Landed,
  [Mode.edit]: MarketingEvent.Purchase_EditPurchase_Landed,
  [Mode.view]: MarketingEvent.Purchase_ViewPurchase_Landed,
};

const askForHelp = () =>
  navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrHelpAndSupportList, true, {
    toScreen: PurchaseScreens.ScrAddPurchase,
  });

/**
 * A bill of 40 lines still has its draft written at once; from 41 on the writing waits for a pause
 * of 500 ms.
 */
const LONG_BILL = 40;

function PurchaseBill({ route }: Props) {
  const { bills, parties } = ovStrings;
  const mode = useAppSelector(({ addPurchase }) => addPurchase.view_mode);
  // These selectors yield plain booleans, so the whole screen is drawn again when an answer flips,
  // not whenever a quantity changes. Selecting the lines themselves here would undo that.
  const hasLines = useAppSelector(({ addPurchase }) => addPurchase.products_purchased.length > 0);
  const isLong = useAppSelector(({ addPurchase }) => addPurchase.products_purchased.length > LONG_BILL);
  const hasDistributor = useAppSelector(({ addPurchase }) => Boolean(addPurchase.distributor_detail.distributor_id));
  // Null means that no drawer is open, a string names one, and an object with a line opens that
  // line for editing.
  const [drawer, setDrawer] = useState<PurchaseDrawer | null>(null);
  const [areLinesOpen, setAreLinesOpen] = useState(true);
  const isViewed = mode === Mode.view;

  const { hasReturns, refusal } = usePurchaseDistributor();
  const saved = useSavedPurchase(isViewed);
  const saving = usePurchaseSaving();
  useBillDraft({
    current: currentPurchase,
    linesOf: (purchase) => purchase.products_purchased,
    keep: (purchase) => purchaseDrafts.keep(firstBegun(purchase)),
    // Written at once; of a long bill the writing takes longer than a key stroke, so that one waits for a pause.
    quietTime: isLong ? 500 : 0,
    alsoWhileCovered: true,
  });

  // At each return, too: after a look at the stock the batch form would offer rates with GST on a bill without it.
  const isFocused = useScreenFocus();
  useEffect(() => {
    if (isFocused) store.dispatch(updateAddBatchState({ currentStack: RootStack.PurchaseStack }));
  }, [isFocused]);
  // Each purchase begins as a new one, also where a saved one takes its place at once.
  useEffect(() => void trackMarketingEvent(landings[Mode.add]), []);
  // The add landing is left out because the effect above has told it already; otherwise a new
  // purchase would be counted twice.
  useEffect(() => {
    if (mode !== Mode.add) void trackMarketingEvent(landings[mode]);
  }, [mode]);

  // Handles what other screens hand back. The distributor goes into the record before any drawer
  // opens, so a drawer already sees the new one.
  useReturnedParams(route.params, ({ selectedDistributor, fromScreen, customChargeData, notices }) => {
    if (notices?.length) void tellUser('Changed since this draft', notices);
    if (selectedDistributor) {
      void trackMarketingEvent(MarketingEvent.Purchase_AddPurchase_Distributor_Added);
      changePurchaseDistributor(selectedDistributor);
    }
    // The charge drawer opens again even if the search was left without a choice; the charge in
    // the record then stays as it was.
    if (fromScreen === UniversalSearchScreens.ScrSearchCustomCharge) {
      if (customChargeData) {
        const { custom_charge_id, custom_charge_name } = customChargeData;
        changePurchaseDetail({ custom_charge_id, custom_charge_name });
      }
      setDrawer('charge');
    } else if (fromScreen === MoreScreens.ScrAddBankAccount || fromScreen === MoreScreens.ScrAddWalletAccount) {
      setDrawer('payment at accounts');
    }
  });

  // As an effect event it reads the record when it runs and need not be a dependency. With the
  // empty list below it asks once, on opening: coming back from the search without a distributor
  // does not send the user there again. A viewed or corrected purchase is not asked about.
  const askForDistributor = useEffectEvent(() => {
    if (currentPurchase().view_mode === Mode.add && !currentPurchase().distributor_detail.distributor_id) searchDistributor();
  });
  useEffect(() => askForDistributor(), []);

  // The two ways of leaving differ in the distributor: with lines but no distributor, arrowAsks is
  // true and keyAsks is false. A viewed purchase has both false.
  const leaving = useLeaveQuestion({
    kind: 'purchase',
    begun_at: useAppSelector(({ addPurchase }) => firstBegun(addPurchase)),
    arrowAsks: !isViewed && hasLines,
    keyAsks: !isViewed && hasLines && hasDistributor,
    isCorrection: mode === Mode.edit,
    isUnanswered: saving.isPerhapsDone,
    isViewed,
    listScreen: PurchaseScreens.ScrViewPurchases,
  });

  const readLaterPayments = useLaterPayments({
    kind: 'purchase',
    isPerhapsSaved: saving.isPerhapsDone,
    current: currentPurchase,
    // The exclamation mark is not checked at run time, so this may run only for a purchase that
    // has an id.
    read: () => getPurchaseDetails(currentPurchase().purchase_detail.purchase_id!),
    toBill: fromDetails,
    change: changePurchase,
  });
  const [isOpening, startOpening] = useTransition();
  const [isPreparing, startSaving] = useBusy(async () => {
    // The chain stops at the first failure, and the later steps do not run. A bill with a problem
    // of its own thus costs no request for later payments. The order also matters because
    // completeReturns is awaited first, and problemOf then judges the record as it stands after
    // that.
    const failure = refusal ?? (await completeReturns()) ?? problemOf(currentPurchase()) ?? (await readLaterPayments());
    // Read after all the waiting, so that lines changed meanwhile are judged as they are now.
    const gaps = gapsIn(currentPurchase());
    // One failure comes before the list of gaps, and both before any payment. A challan is saved
    // directly with its whole payable, and a bill that later payments already exceed is saved with
    // nothing added. Any other bill waits for the payment drawer, which opens in a transition so
    // that the save bar can show as busy until then.
    if (failure) showFailure(failure);
    else if (gaps.length > 0) void tellUser(bills.purchase_warnings, gaps);
    else if (currentPurchase().purchase_detail.purchase_is_challan)
      saving.save({ payment_mode_id: 1, payment_total_amount: currentPayable() });
    else if (isOverpaidLater(currentPurchase().later_payment_amount, currentPayable())) saving.save(NOTHING_ADDED);
    else startOpening(() => setDrawer('payment'));
  });

  // The change of mode is handed over as a callback instead of being made here: a purchase that
  // could not be wholly loaded must stay in view mode.
  const startEditing = () => saved.edit(() => changePurchase({ view_mode: Mode.edit }));

  // By hand: the compiler makes a new one whenever anything beside it changes, and each would draw all lines again.
  const editLine = useCallback((line: PurchaseLine) => startTransition(() => setDrawer({ line })), []);

  return (
    <BillScreen
      mode={mode}
      titles={{ add: parties.add_purchase, edit: bills.edit_purchase, view: parties.view_purchase }}
      hasLines={hasLines}
      leaving={leaving}
      saved={saved}
      isBusy={saving.isBusy}
      help={{ icon: Headset, text: 'Need help?', onPress: askForHelp }}
      onDelete={() => setDrawer('delete')}
      roundOff={<PurchaseRoundOff />}
      saveBar={<PurchaseSaveBar onSave={startSaving} isBusy={saving.isBusy || isPreparing || isOpening} />}
      viewBar={<PurchaseViewBar onEdit={startEditing} isLoading={saved.isLoading} onStartNew={() => setDrawer('new')} />}
      bill={
        <PurchaseLines
          isOpen={areLinesOpen}
          onEdit={editLine}
          form={
            <>
              {isViewed ? <PurchaseFacts /> : <PurchaseForm open={setDrawer} />}
              <LinesRow isOpen={areLinesOpen} onPress={() => startTransition(() => setAreLinesOpen(!areLinesOpen))} />
            </>
          }
          amounts={<PurchaseAmounts hasReturns={hasReturns} openCharge={() => setDrawer('charge')} />}
        />
      }
    >
      <PurchaseDrawers drawer={drawer} open={setDrawer} saving={saving} />
    </BillScreen>
  );
}

type LinesProps = {
  isOpen: boolean;
  onEdit: (line: PurchaseLine) => void;
  /**
   * Form and amounts come in as finished elements. When the lines change, this component is drawn
   * again but the elements are the same objects, so React need not draw them again for that.
   */
  form: ReactElement;
  amounts: ReactElement;
};

/**
 * Apart from the screen, so that a changed line draws only itself and the amounts anew. That follows in slices, which
 * leave room for what is typed meanwhile.
 */
function PurchaseLines({ onEdit, ...list }: LinesProps) {
  const lines = useAppSelectorLater(({ addPurchase }) => addPurchase.products_purchased);
  // New terms concern every line at once, so they too are taken over at low priority.
  const terms = useDeferredValue(useLineTerms());
  const keyOf = useLineKeys(lines);
  // Since isLast is passed to each card, adding a third line also draws the second again, which
  // has stopped being the last.
  return (
    <BillList
      {...list}
      lines={lines}
      keyOf={keyOf}
      renderLine={(line, index) => (
        <CardProductPurchase line={line} terms={terms} isLast={index === lines.length - 1} onEdit={onEdit} />
      )}
    />
  );
}

function LinesRow({ isOpen, onPress }: { isOpen: boolean; onPress: () => void }) {
  const lines = useAppSelectorLater(({ addPurchase }) => addPurchase.products_purchased);
  // Must stay below the hook above, as hooks have to run in the same order at every drawing.
  if (lines.length === 0) return null;
  // Packs are summed over all lines: quantities of 4 and 1 give "2  Products" and the text for 5
  // packs.
  const packs = lines.reduce((sum, line) => sum + toNumber(line.purchase_transaction_quantity, false, true), 0);
  return (
    <MoleculeAccordion
      label={`${lines.length}  ${lines.length === 1 ? 'Product' : 'Products'}`}
      valueText={getNumberOfPacksText(packs)}
      rhsTextStyle={{}}
      isExpanded={isOpen}
      onExpand={onPress}
    />
  );
}
