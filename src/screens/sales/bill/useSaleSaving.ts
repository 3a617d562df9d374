import { useState } from 'react';

import { timeOuts } from '@/api/apiEndpoints';
import type { APIResponse } from '@/api/fetchAPI';
import { AccountType } from '@/api/payments';
import {
  deleteSale,
  generateSaleEInvoice,
  getSaleDetails,
  saveSale,
  updateEInvoicedSale,
  type SaleRequest,
  type SavedSaleReply,
} from '@/api/sales';
import { useBillRequest, type BillRequest } from '@/components/bill/useBillRequest';
import { begunOf, billDeed, firstBegun } from '@/core/bills/billDeed';
import { deedParty, findDeeds, settleDeed } from '@/core/deeds/openDeeds';
import { saveDeed } from '@/core/deeds/saveDeed';
import { useIsShown } from '@/core/hooks/useIsShown';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { quietly, type Messages } from '@/core/messages';
import { changeSale, currentSale } from '@/core/sales/changeSale';
import { takeSavedSale } from '@/core/sales/openSale';
import { salesBusinessType } from '@/core/sales/SalesAnalytics';
import { forgetUnsent, moveUnsent } from '@/core/sales/unsentPrescriptions';
import { INR } from '@/core/values';
import { localDay } from '@/core/values/dates';
import { openRoute } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { useTerminalCollection } from '@/screens/payments';
import { store } from '@/store';
import { addNewSale, type SaleState } from '@/store/addSale';
import type { BillPaymentForm } from '@/store/billPayment';
import { BusinessType } from '@/store/business';
import { Mode } from '@/store/modes';
import type { Identifier } from '@/store/types';

import { EInvoiceStatus } from './eInvoice';
import { linesText, saleDrafts } from './saleDrafts';
import { isAdjustmentTooHigh, salePayload, withPayment } from './salePayload';
import { terminalPayment } from './terminalPayment';

const isDistributor = () => salesBusinessType(store.getState()) === BusinessType.distributor;

const openInvoice = (sale_id: Identifier | undefined, way: { from_screen: RouteName } | { toScreen: RouteName }) =>
  openRoute(SalesScreens.ScrSaleViewSaleInvoice, { sale_id, is_business_distributor: isDistributor(), ...way });

/** The invoice of a sale that stays open beneath it. */
export const showInvoice = (sale_id: Identifier | undefined) =>
  openInvoice(sale_id, { toScreen: SalesScreens.ScrAddSales });

/** What tells a bill from the others of its day, beside who buys. */
const lineOf = ({ products_sold }: SaleState, amount: number) =>
  `${products_sold.length} product${products_sold.length === 1 ? '' : 's'}, ${INR(amount)}`;

const buyerOf = ({ customer_detail: { customer_id, customer_name } }: SaleState) =>
  customer_id ? deedParty('customer', customer_id, `for ${customer_name}`) : deedParty('customer', 0, 'as Cash Sale');

const isStillOpen = (bill: number | undefined) => currentSale().begun_at === bill;

/** A saved bill must not come back as a new one: the next way to the sale screen finds a fresh sale. */
const beginAfresh = (bill: number | undefined) => {
  if (isStillOpen(bill)) store.dispatch(addNewSale());
};

/** Also where the saved sale was opened again from its list. */
function settleSale(sale: SaleState, sale_id = sale.sale_detail.sale_id) {
  const name = billDeed('sale', firstBegun(sale));
  for (const { id, saved } of findDeeds('sale')) {
    if (id === name || (sale_id && (saved as Partial<SavedSaleReply> | undefined)?.sale_id === sale_id)) settleDeed(id);
  }
}

const leaveForInvoice = () => {
  const { begun_at, sale_detail } = currentSale();
  openInvoice(sale_detail.sale_id, { from_screen: SalesScreens.ScrAddSales });
  beginAfresh(begun_at);
};

function currentPayload() {
  const type = salesBusinessType(store.getState());
  const schemeFollowsQuantity =
    type === BusinessType.distributor && Boolean(store.getState().businessProfile.sale_setting.add_scheme_wrt_sale_qty);
  return salePayload(currentSale(), { type, schemeFollowsQuantity });
}

/** What keeps the sale from being saved however it is paid. */
export const adjustmentProblem = (payload = currentPayload()) =>
  isAdjustmentTooHigh(payload) ? 'Adjustment cannot be more than Invoice Amount' : undefined;

/** All that changes what the back end holds of a sale. */
export function useSaleSaving({ showSuccess, showFailure }: Messages) {
  const { isBusy, send, warningsDrawer } = useBillRequest(showFailure);
  const stay = useStay();
  const isShown = useIsShown();
  const [awaitsPayment, setAwaitsPayment] = useState(false);
  const collection = useTerminalCollection({
    onCollected: () => {
      settleSale(currentSale());
      leaveForInvoice();
    },
    isCounted: ({ payment_in_sales_summary_id: id }) =>
      currentSale().all_payments.some((payment) => String(payment.payment_in_sales_summary_id) === String(id)),
    showFailure: (message) => showFailure(`The sale is saved, but it is not paid yet. ${message}`),
  });
  /** What a terminal still collects for this sale would be paid on top, or for a sale that is gone. */
  const endCollection = (sale_id = currentSale().sale_detail.sale_id) => collection.end({ sale_id });

  /** Collects what the card terminal has to take for a sale that is saved by now. */
  function collect(form: BillPaymentForm, saved: Partial<SavedSaleReply>) {
    const { sale_detail, customer_detail } = currentSale();
    const { sale_id } = sale_detail;
    return collection.collect({ sale_id }, terminalPayment(form, { ...saved, sale_id }, customer_detail.customer_id));
  }

  function finishSave(sent: SaleState, form: BillPaymentForm): BillRequest<SavedSaleReply>['finish'] {
    const { begun_at: bill } = sent;
    return async ({ data }) => {
      const { view_mode, sale_detail, sale_draft_id } = currentSale();
      const isOpen = isStillOpen(bill);
      const isTerminal = form.payment_account_type_id === AccountType.cardTerminal;
      const sale_id = data.sale_id ?? sale_detail.sale_id;
      const draft = isOpen ? sale_draft_id : undefined;
      // Until a terminal has its money, whoever types the same bill again is asked.
      if (isShown() && !isTerminal) settleSale(sent, sale_id);
      void saleDrafts.end(firstBegun(sent), draft, linesText(sent)).then((failure) => failure && quietly(() => showFailure(failure)));
      if (isTerminal && !isShown()) showFailure('The sale is saved, but it is not paid yet');
      if (!isOpen) return;
      // The user has agreed to save it without them.
      forgetUnsent(currentSale());
      // At once: whatever is saved from here on changes this sale.
      changeSale({ sale_detail: { ...sale_detail, sale_id }, ...(isTerminal && { view_mode: Mode.edit }) });
      const { Sale_AddSale_Added, Sale_AddSale_Edited } = MarketingEvent;
      void trackMarketingEvent(view_mode === Mode.add ? Sale_AddSale_Added : Sale_AddSale_Edited);
      if (isTerminal && isShown()) {
        // Without the word of success: why the terminal did not start would take its place, and go with it.
        setAwaitsPayment(true);
        return collect(form, data);
      }
      showSuccess('Sale Synced Successfully');
      if (await stay(timeOuts.successNavigationTimeout)) leaveForInvoice();
      else beginAfresh(bill);
    };
  }

  function save(form: BillPaymentForm) {
    changeSale((saved) => withPayment(saved, form));
    let sale = currentSale();
    const { sale_id } = sale.sale_detail;
    const payload = currentPayload();
    const problem = adjustmentProblem(payload);
    if (problem) return showFailure(problem);

    const isTerminal = form.payment_account_type_id === AccountType.cardTerminal;
    /** Changes a saved sale, which may be one that a terminal still collects for. */
    const payOnce = async (change: () => Promise<APIResponse<SavedSaleReply>>, id = sale_id) => {
      const refusal = isTerminal ? undefined : await endCollection(id);
      if (!refusal) return change();
      // The invoice opens now. What was typed since the customer paid is saved too, without other money.
      if (refusal.isPaid) {
        payload.payments = [{ payment_account_type_id: AccountType.cardTerminal }];
        await change();
      }
      return refusal;
    };
    const submit = (request: BillRequest<SavedSaleReply>) =>
      send<SavedSaleReply>({ ...request, send: (overwrite_warning) => payOnce(() => request.send(overwrite_warning)) });

    const isEdit = sale.view_mode === Mode.edit;
    if (isEdit && Number(sale.e_invoice.e_invoice_status_code) === EInvoiceStatus.success) {
      return submit({
        send: (overwrite_warning) =>
          updateEInvoicedSale({
            sale_id,
            mode: 'edit',
            edit_sale_payload: { ...payload, overwrite_warning },
            overwrite_warning,
          }),
        finish: async ({ data }) => {
          const saved = { ...data, sale_id: data.sale_id ?? sale_id };
          if (isTerminal) return collect(form, saved);
          if (!isShown()) return;
          showInvoice(saved.sale_id);
          // Its invoice leads back here.
          takeSavedSale(saved.sale_id);
        },
        finishWithNote: noteAndLeave,
      });
    }
    const change = (request: SaleRequest) => saveSale(isDistributor(), 'edit', request);
    submit({
      send: (overwrite_warning) => {
        const request = { ...payload, overwrite_warning };
        const addition = () => ({ ...request, draft_begun_at: firstBegun(sale) });
        return isEdit
          ? change(request)
          : saveDeed<SaleRequest, SavedSaleReply>(
              billDeed('sale', firstBegun(sale)),
              {
                kind: 'sale',
                lineOf: () => lineOf(sale, payload.sale_invoice_amount),
                party: buyerOf(sale),
                add: (bill, sent) => saveSale(isDistributor(), 'add', bill, sent),
                read: (saved) => getSaleDetails(saved.sale_id ?? 0),
                change: ({ sale_id }) => {
                  if (isStillOpen(sale.begun_at)) {
                    changeSale(({ sale_detail }) => ({ view_mode: Mode.edit, sale_detail: { ...sale_detail, sale_id } }));
                  }
                  return payOnce(() => change({ ...payload, overwrite_warning, sale_id }), sale_id);
                },
                typedOf: ({ products_sold, payments, ...bill }) => {
                  const paid = payments.map(({ payment_date, ...payment }) => ({ ...payment, day: localDay(payment_date as number) }));
                  return { ...bill, lines: linesText({ products_sold }), paid };
                },
                become: (deed) => {
                  void saleDrafts.end(firstBegun(sale), sale.sale_draft_id, linesText(sale));
                  const name = { first_begun_at: begunOf(deed), sale_draft_id: undefined };
                  moveUnsent(sale, name.first_begun_at);
                  if (isStillOpen(sale.begun_at)) changeSale(name);
                  sale = { ...sale, ...name };
                  return addition();
                },
              },
              addition(),
              () => isShown() && !isTerminal,
            );
      },
      finish: (reply) => finishSave(sale, form)(reply),
    });
  }

  /** The message needs a moment: it goes with this screen. */
  async function leaveForList(message: string) {
    const { begun_at } = currentSale();
    settleSale(currentSale());
    showSuccess(message);
    if (await stay(timeOuts.successNavigationTimeout)) openRoute(SalesScreens.ScrViewSales);
    beginAfresh(begun_at);
  }
  const noteAndLeave: BillRequest<SavedSaleReply>['finish'] = ({ message }) => leaveForList(message);

  function remove() {
    const { sale_detail, e_invoice } = currentSale();
    const { sale_id } = sale_detail;
    if (Number(e_invoice.e_invoice_status_code) === EInvoiceStatus.success) {
      return send<SavedSaleReply>({
        send: async (overwrite_warning) =>
          (await endCollection()) ?? updateEInvoicedSale({ sale_id, mode: 'delete', overwrite_warning }),
        finish: () => leaveForList('Successfully Sale Deleted'),
        finishWithNote: noteAndLeave,
      });
    }
    send<SavedSaleReply>({
      send: async (overwrite_warning) =>
        (await endCollection()) ?? deleteSale(isDistributor(), { sale_id, overwrite_warning }),
      finish: () => leaveForList('Sale Deleted Successfully'),
    });
  }

  function generateIrn() {
    const { sale_id } = currentSale().sale_detail;
    if (sale_id === undefined) return;
    send<SavedSaleReply>({
      send: (overwrite_warning) => generateSaleEInvoice({ sale_id, overwrite_warning }),
      finish: () => {
        showSuccess('Successfully Generated IRN');
        if (isShown()) showInvoice(sale_id);
      },
      finishWithNote: ({ message }) => showSuccess(message),
    });
  }

  return {
    isBusy,
    warningsDrawer,
    /** The sale is saved, and its money still has to come from a card terminal. */
    awaitsPayment,
    save,
    remove,
    generateIrn,
    /** What a card terminal is collecting. */
    collectionWindow: collection.window,
  };
}
