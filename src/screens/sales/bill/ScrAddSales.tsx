/*
 * Shows one sale while it is new, viewed or changed, and leads it through its form and lines to
 * payment and saving. The sale lives in the store; the screen itself keeps little more than the
 * open drawer, the folding of the lines and the chosen kind of buyer. Saving passes through
 * startSaving, which refuses or asks, and then finish, whose checks must pass before the payment
 * drawer opens. Steps that run after a wait read currentSale() afresh, because the sale may have
 * changed since the last draw.
 */
import { useCallback, useEffect, useEffectEvent, useState } from 'react';
import Settings from 'lucide-react-native/icons/settings';

import { getPaymentAccounts } from '@/api/payments';
import { getSaleDetails } from '@/api/sales';
import { BillList } from '@/components/bill/BillList';
import { BillScreen } from '@/components/bill/BillScreen';
import { OpenBill } from '@/components/bill/OpenBill';
import { useLaterPayments } from '@/components/bill/useLaterPayments';
import { useLeaveQuestion } from '@/components/bill/useLeaveQuestion';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { firstBegun } from '@/core/bills/billDeed';
import { isOverpaidLater, NOTHING_ADDED } from '@/core/bills/firstPayment';
import { placeOf } from '@/core/bills/linePlaces';
import { useBusy } from '@/core/hooks/useBusy';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { hideMessage, showFailure, showSuccess } from '@/core/messages';
import { changeSale, changeSaleDetail, currentSale } from '@/core/sales/changeSale';
import { SalesAnalytics, salesBusinessType } from '@/core/sales/SalesAnalytics';
import { billOfUnsent, STILL_SAVING, unsentOf } from '@/core/sales/unsentPrescriptions';
import { ovStrings } from '@/core/strings';
import { tellUser } from '@/core/userQuestion';
import { goBack, navigateToStackThenPage } from '@/navigation/navigation';
import { HomeScreens, MoreScreens, RootStack, SalesScreens, StockScreens, UniversalSearchScreens } from '@/navigation/routes';
import type { ParamsByRoute } from '@/navigation/stackRoutes';
import { SelectPrescription } from '@/screens/doctors';
import { store, useAppSelector, useAppSelectorLater } from '@/store';
import { updateAddBatchState } from '@/store/addBatchModes';
import type { SaleLine, SaleState } from '@/store/addSale';
import { BusinessType } from '@/store/business';
import { Mode } from '@/store/modes';

import { CardAddSaleProduct } from './CardAddSaleProduct';
import { EInvoiceStatus } from './eInvoice';
import { SaleAmounts } from './SaleAmounts';
import { SaleRoundOff, SaleSaveBar, SaleViewBar } from './SaleBar';
import { fromDetails } from './savedSale';
import { settleDiscount } from './SaleBillDiscount';
import { SaleDrawers, type SaleDrawer } from './SaleDrawers';
import { SaleFacts } from './SaleFacts';
import { SaleForm, type Billing } from './SaleForm';
import { currentPayable } from './useSaleAmounts';
import { useSaleCustomer } from './useSaleCustomer';
import { useSaleDraft } from './useSaleDraft';
import { useSaleOffers } from './useSaleOffers';
import { adjustmentProblem, showInvoice, useSaleSaving } from './useSaleSaving';
import { useSaleSettings } from './useSaleSettings';
import { useSavedSale } from './useSavedSale';
import { useIsLookingUp } from '../scan/useScanToBill';

type Props = { route: { params?: ParamsByRoute['ScrAddSales'] } };

/** The sale being billed, looked at or changed. */
export function ScrAddSales(props: Props) {
  // SaleBill is a component of its own so that its hooks run inside OpenBill and not beside it.
  return (
    <OpenBill kind="sale">
      <SaleBill {...props} />
    </OpenBill>
  );
}

/**
 * Looked up whenever the mode changes, so going from viewing to editing counts as another landing.
 */
const landings = {
  [Mode.add]: MarketingEvent.Sale_AddSale_Landed,
  [Mode.edit]: MarketingEvent.Sale_EditSale_Landed,
  [Mode.view]: MarketingEvent.Sale_ViewSale_Landed,
};

function SaleBill({ route }: Props) {
  const { bills } = ovStrings;
  const mode = useAppSelector(({ addSale }) => addSale.view_mode);
  // Selects a boolean and not the lines, so the screen is drawn anew for this only when the first
  // line comes or the last one goes.
  const hasLines = useAppSelector(({ addSale }) => addSale.products_sold.length > 0);
  const customerId = useAppSelector(({ addSale }) => addSale.customer_detail.customer_id);
  const isDistributor = useAppSelector(salesBusinessType) === BusinessType.distributor;
  const [drawer, setDrawer] = useState<SaleDrawer | null>(null);
  const [areLinesOpen, setAreLinesOpen] = useState(true);
  const isViewed = mode === Mode.view;

  const { hasCustomer, details, due, refusal, hasReturns } = useSaleCustomer();
  // Undefined until the user has chosen: a distributor's bill is for a customer unless it says otherwise.
  const [choice, setChoice] = useState<boolean>();
  // A customer on the sale settles it, then the user's choice, then the usual case. The choice is
  // joined with ?? because a chosen false must hold: a distributor who picks cash sale gets false,
  // and without a choice he gets true as long as no customer id is set.
  const isForCustomer = hasCustomer || (choice ?? (isDistributor && customerId === undefined));
  const billing: Billing = { isForCustomer, choose: setChoice, hasCustomer, details, due };

  const { changeKind, reloadNumber, reloadSaleSettings } = useSaleSettings(isDistributor);
  const saved = useSavedSale(isViewed);
  const saving = useSaleSaving();
  useSaleDraft();

  // void drops what dispatch returns, since React would take a returned value for the effect's
  // clean-up.
  useEffect(() => void store.dispatch(updateAddBatchState({ currentStack: RootStack.SalesStack })), []);
  useEffect(() => void trackMarketingEvent(landings[mode]), [mode]);
  const showOwnFailure = useOwnFailure();
  // An effect event, so that the effect below can run once and still use the current
  // showOwnFailure. It speaks only if the request succeeded, the list of accounts is empty or
  // missing, and the server sent a message.
  const warnOfMissingAccounts = useEffectEvent(async () => {
    const { statusCode, data, message } = await getPaymentAccounts({ is_initial_payment: true, is_customer: true });
    if (statusCode === 200 && !data.payment_accounts?.length && message) showOwnFailure(message);
  });
  useEffect(() => void warnOfMissingAccounts(), []);

  // Handles what another screen brings back. Notices and messages are shown whichever screen that
  // was; then fromScreen picks one entry of the table, and a screen that is not listed does
  // nothing more.
  useReturnedParams(route.params, ({ fromScreen, customChargeData, allocation_response, notices }) => {
    if (notices?.length) void tellUser('Changed since this draft', notices);
    if (allocation_response) showSuccess(allocation_response);
    const returns: Partial<Record<string, () => void>> = {
      [UniversalSearchScreens.ScrSearchCustomCharge]: () => {
        // The charge goes onto the sale before its drawer opens, so the drawer finds it there. If
        // none was picked, the drawer opens again with the sale as it was.
        if (customChargeData) changeSaleDetail(customChargeData);
        setDrawer('charge');
      },
      [MoreScreens.ScrPrefixNumber]: reloadNumber,
      [HomeScreens.ScrHome]: reloadNumber,
      [MoreScreens.ScrSaleSettings]: reloadSaleSettings,
      [MoreScreens.ScrAddBankAccount]: () => setDrawer('payment at accounts'),
      [MoreScreens.ScrAddWalletAccount]: () => setDrawer('payment at accounts'),
    };
    if (fromScreen) returns[fromScreen]?.();
  });

  // A viewed sale is left without a question. Otherwise the arrow asks as soon as there are lines,
  // while the key asks only if there is also a customer or a saved sale that awaits its payment.
  const leaving = useLeaveQuestion({
    kind: 'sale',
    begun_at: useAppSelector(({ addSale }) => firstBegun(addSale)),
    arrowAsks: !isViewed && hasLines,
    keyAsks: !isViewed && hasLines && (hasCustomer || saving.awaitsPayment),
    isCorrection: mode === Mode.edit,
    isUnanswered: saving.isPerhapsDone,
    question: saving.awaitsPayment ? 'This sale is saved, but it is not paid yet. Are you sure you want to go back?' : undefined,
    isViewed,
    listScreen: SalesScreens.ScrViewSales,
    // A user who came from the stock list is taken back to it in its own stack, where goBack would
    // only go one step back.
    leave: () =>
      route.params?.fromScreen === StockScreens.ScrViewStocks
        ? navigateToStackThenPage(RootStack.StockStack, StockScreens.ScrViewStocks)
        : goBack(),
  });

  // Has three states: undefined means nothing to ask, a bill alone brings up the question about
  // its prescription, and isShown replaces the question with the prescription itself.
  const [unsent, setUnsent] = useState<{ bill: SaleState; isShown?: boolean }>();
  // Joined with || so that an empty patient name gives way to the customer's name too.
  const patientOfUnsent = unsent?.bill.patient_detail.patient_name || unsent?.bill.customer_detail.customer_name;
  const readLaterPayments = useLaterPayments({
    kind: 'sale',
    isPerhapsSaved: saving.isPerhapsDone,
    current: currentSale,
    // Works for a sale that has its id. It is taken at the time of the call, not from the last
    // draw.
    read: () => getSaleDetails(currentSale().sale_detail.sale_id!),
    toBill: fromDetails,
    change: changeSale,
  });
  const arePricesSure = useSaleOffers();
  // The order matters. The typed discount is settled first because applying it changes the rates,
  // on which the payable amount rests: 5% turns a rate of 100 into 95. The adjustment and the
  // prices are checked next. Later payments are read last, so that they are compared with the
  // final amount. A step that refuses ends the run before anything is saved.
  const [isPreparing, finish] = useBusy(async () => {
    if (!(await settleDiscount())) return;
    const problem = adjustmentProblem();
    if (problem) return showFailure(problem);
    if (!(await arePricesSure())) return;
    // A delivery challan ends here: it is saved without a payment, so later payments need not be
    // read.
    if (currentSale().sale_detail.sale_is_challan) return saving.save({});
    const failure = await readLaterPayments();
    // Three ways to end: the reading failed and the user is told; more was paid than the bill now
    // comes to, say ₹120 of ₹100, and it is saved with nothing added; or the payment drawer opens.
    if (failure) showFailure(failure);
    else if (isOverpaidLater(currentSale().later_payment_amount, currentPayable())) saving.save(NOTHING_ADDED);
    else setDrawer('payment');
  });
  // isAgreed means that the user will save without the prescription. It skips that question but
  // not the checks of the customer. The save bar calls this through a function without arguments,
  // since a press event passed on would land in isAgreed and count as a yes.
  const startSaving = (isAgreed = false) => {
    if (isForCustomer && !hasCustomer) return showFailure('Please Select a Customer ');
    if (refusal) return showFailure(refusal);
    const bill = isAgreed ? undefined : billOfUnsent(currentSale());
    if (bill) setUnsent({ bill });
    else finish();
  };

  // Mode and discount amount go in with one change, so the form does not open with an amount that
  // is missing or old. It is handed to saved.edit instead of being called by the button, because a
  // sale that is only partly loaded has to be loaded again first.
  const startEditing = () =>
    changeSale(({ products_sold, sale_detail }) => ({
      view_mode: Mode.edit,
      sale_detail: {
        ...sale_detail,
        sale_bill_discount_amount: new SalesAnalytics().calculateBillDiscountAmount(
          products_sold,
          sale_detail.sale_bill_discount,
        ),
      },
    }));

  // By hand: the compiler makes a new one whenever anything beside it changes, and each would draw all lines again.
  const editLine = useCallback((shown: SaleLine) => {
    // The callback is made once, so the lines must be read when it runs, or it would work on those
    // of the first draw. placeOf says where the shown line stands by now; below 0 it is gone, and
    // the press does nothing. The drawer gets the line from the store, not the one that was drawn.
    const { products_sold } = currentSale();
    const index = placeOf(products_sold, shown);
    if (index < 0) return;
    // What was refused of the bill is put right here.
    hideMessage();
    setDrawer({ line: products_sold[index], index });
  }, []);

  // In hasLines the hook stands before the ||, so it is called at every draw. The other way round
  // it would be skipped once there are lines, and React needs the same hooks in the same order
  // each time.
  return (
    <BillScreen
      mode={mode}
      titles={{ add: bills.add_sales, edit: bills.edit_sale, view: bills.view_sale }}
      hasLines={useIsLookingUp() || hasLines}
      leaving={leaving}
      saved={saved}
      isBusy={saving.isBusy}
      help={{ icon: Settings, text: ovStrings.setting_and_help, onPress: () => setDrawer('help') }}
      onDelete={() => setDrawer('delete')}
      roundOff={<SaleRoundOff />}
      saveBar={<SaleSaveBar onSave={() => startSaving()} isBusy={saving.isBusy || isPreparing} />}
      viewBar={
        <SaleViewBar
          onEdit={() => saved.edit(startEditing)}
          isLoading={saved.isLoading}
          onShowInvoice={() => showInvoice(currentSale().sale_detail.sale_id)}
        />
      }
      bill={
        <SaleLines
          isOpen={areLinesOpen}
          onEdit={editLine}
          form={
            <>
              {isViewed ? (
                <SaleFacts isRetailer={!isDistributor} isForCustomer={isForCustomer} />
              ) : (
                <SaleForm
                  billing={billing}
                  isRetailer={!isDistributor}
                  isEdit={mode === Mode.edit}
                  onChangeKind={changeKind}
                  open={setDrawer}
                />
              )}
              <EInvoiceRow isViewed={isViewed} onPress={() => setDrawer('e-invoice')} />
              <LinesRow isOpen={areLinesOpen} onPress={() => setAreLinesOpen(!areLinesOpen)} />
            </>
          }
          amounts={<SaleAmounts hasReturns={hasReturns} openCharge={() => setDrawer('charge')} />}
        />
      }
    >
      <MoleculeConfirmationDrawer
        isModalVisible={unsent !== undefined && !unsent.isShown}
        onCloseModal={() => setUnsent(undefined)}
        confirmationDescription={`The prescription of ${patientOfUnsent} is not saved yet. Do you want to save the bill without it?`}
        cancelText="View Rx"
        onCancel={() => {
          // A prescription that is just being sent is not opened: the question closes and a
          // message says that saving is under way. Otherwise the same bill is kept and marked as
          // shown.
          const isSending = unsent && unsentOf(unsent.bill)?.isSending;
          setUnsent(unsent && !isSending ? { ...unsent, isShown: true } : undefined);
          if (isSending) showFailure(STILL_SAVING);
        }}
        confirmationText="Yes, save"
        onDelete={() => {
          // The question is closed first, and then saving starts over with the user's consent, so
          // it is not asked again while the customer is checked once more.
          setUnsent(undefined);
          startSaving(true);
        }}
      />
      {unsent?.isShown && (
        <SelectPrescription show_prescription={false} formerBill={unsent.bill} onClose={() => setUnsent(undefined)} />
      )}
      <SaleDrawers drawer={drawer} open={setDrawer} billing={billing} saving={saving} onChangeKind={changeKind} />
    </BillScreen>
  );
}

type LinesProps = {
  isOpen: boolean;
  /**
   * Has to be the same function from draw to draw, since a new one would make every line draw
   * again.
   */
  onEdit: (line: SaleLine) => void;
  /**
   * Comes as a finished element, like amounts. When only the lines change, SaleLines draws again
   * with the same elements, and React can pass over the form.
   */
  form: React.ReactElement;
  amounts: React.ReactElement;
};

/** Apart from the screen, so that a changed line draws only itself and the amounts anew. */
function SaleLines({ onEdit, ...list }: LinesProps) {
  const lines = useAppSelectorLater(({ addSale }) => addSale.products_sold);
  return (
    <BillList
      {...list}
      lines={lines}
      renderLine={(line, index) => (
        <CardAddSaleProduct item={line} row_index={index} isLastItem={index === lines.length - 1} onEditBatchClicked={onEdit} />
      )}
    />
  );
}

/**
 * Reads the lines itself, so that a changed quantity redraws this row without the whole screen
 * having to follow the lines. A bill without lines has no row.
 */
function LinesRow({ isOpen, onPress }: { isOpen: boolean; onPress: () => void }) {
  const businessType = useAppSelector(salesBusinessType);
  const lines = useAppSelectorLater(({ addSale }) => addSale.products_sold);
  if (lines.length === 0) return null;
  return (
    <MoleculeAccordion
      label={`${lines.length} ${ovStrings.bills.products}`}
      valueText={new SalesAnalytics(businessType).addSaleQuantityString(lines)}
      rhsTextStyle={{}}
      isExpanded={isOpen}
      onExpand={onPress}
    />
  );
}

/**
 * A missing code counts as 0, and Number also lets a code that came as text be compared. While the
 * sale is viewed, 0 hides the row and other codes show it; while it is new or being changed, only
 * success does.
 */
function EInvoiceRow({ isViewed, onPress }: { isViewed: boolean; onPress: () => void }) {
  const { e_invoice_status, e_invoice_status_code } = useAppSelector(({ addSale }) => addSale.e_invoice);
  const code = Number(e_invoice_status_code ?? 0);
  if (isViewed ? !code : code !== EInvoiceStatus.success) return null;
  return <MoleculeAccordion label="E-Invoicing" valueText={e_invoice_status} onExpand={onPress} />;
}
