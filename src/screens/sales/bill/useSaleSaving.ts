import { useState } from 'react';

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
import { firstBegun } from '@/core/bills/billDeed';
import { useBillSaving, type SavedKind } from '@/core/bills/useBillSaving';
import { deedParty } from '@/core/deeds/openDeeds';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure, useSuccess } from '@/core/messages';
import { changeSale, currentSale } from '@/core/sales/changeSale';
import { lineContext } from '@/core/sales/lineContext';
import { takeSavedSale } from '@/core/sales/openSale';
import { salesBusinessType } from '@/core/sales/SalesAnalytics';
import { forgetUnsent } from '@/core/sales/unsentPrescriptions';
import { INR, toTitleCase } from '@/core/values';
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

import { isEInvoiced } from './eInvoice';
import { linesText, saleDrafts } from './saleDrafts';
import { withOffersOfNow } from '../line/saleOffers';
import { goodsText, isAdjustmentTooHigh, salePayload, withPayment } from './salePayload';
import { terminalPayment } from './terminalPayment';

const isDistributor = () => salesBusinessType(store.getState()) === BusinessType.distributor;

const openInvoice = (sale_id: Identifier | undefined, way: { from_screen: RouteName } | { toScreen: RouteName }) =>
  openRoute(SalesScreens.ScrSaleViewSaleInvoice, { sale_id, is_business_distributor: isDistributor(), ...way });

/** The invoice of a sale that stays open beneath it. */
export const showInvoice = (sale_id: Identifier | undefined) => openInvoice(sale_id, { toScreen: SalesScreens.ScrAddSales });

/** What tells a bill from the others of its day, beside who buys. */
function lineOf({ products_sold, sale_invoice_amount }: SaleRequest) {
  const [{ medicine_id, medicine_name = '' }] = products_sold;
  const quantity = lineContext().amounts.addSaleQuantityString(products_sold.filter((line) => line.medicine_id === medicine_id));
  const others = new Set(products_sold.map((line) => line.medicine_id)).size - 1;
  const goods = [toTitleCase(medicine_name), quantity && `(${quantity})`, others > 0 && `and ${others} more`];
  return `${goods.filter(Boolean).join(' ')}, ${INR(sale_invoice_amount)}`;
}

/** What is chosen at the save comes last. */
const isByTerminal = ({ payments }: SaleRequest) => payments.at(-1)?.payment_account_type_id === AccountType.cardTerminal;

const saleKind: SavedKind<SaleState> = {
  kind: 'sale',
  current: currentSale,
  change: changeSale,
  beginAfresh: () => store.dispatch(addNewSale()),
  openSaved: takeSavedSale,
  endDraft: (sale, isOpen) => {
    // The user has agreed to save it without them.
    forgetUnsent(sale);
    return saleDrafts.end(firstBegun(sale), isOpen ? currentSale().sale_draft_id : undefined);
  },
  endLeft: (begun_at) => {
    forgetUnsent({ begun_at });
    void saleDrafts.end(begun_at, undefined);
  },
};

/** What was typed of it, in whatever pack sizes and at whatever moment. */
const typedOf = ({ products_sold, payments, ...bill }: SaleRequest) => {
  const paid = payments.map(({ payment_date, ...payment }) => ({ ...payment, day: localDay(payment_date as number) }));
  return { ...bill, lines: linesText({ products_sold }), paid };
};

function payloadOf(sale: SaleState) {
  const type = salesBusinessType(store.getState());
  const schemeFollowsQuantity =
    type === BusinessType.distributor && Boolean(store.getState().businessProfile.sale_setting.add_scheme_wrt_sale_qty);
  return salePayload(sale, { type, schemeFollowsQuantity });
}

/** What keeps the sale from being saved however it is paid. */
export const adjustmentProblem = (payload = payloadOf(currentSale())) =>
  isAdjustmentTooHigh(payload) ? 'Adjustment cannot be more than Invoice Amount' : undefined;

/** All that changes what the back end holds of a sale. */
export function useSaleSaving() {
  const bill = useBillSaving(saleKind);
  const showSuccess = useSuccess();
  const [awaitsPayment, setAwaitsPayment] = useState(false);
  const openInvoiceOf = ({ sale_detail: { sale_id } }: SaleState) =>
    openInvoice(sale_id, { from_screen: SalesScreens.ScrAddSales });
  const collection = useTerminalCollection({
    onCollected: () => {
      bill.settle();
      openInvoiceOf(currentSale());
      saleKind.beginAfresh();
    },
    isCounted: ({ payment_in_sales_summary_id: id }) =>
      currentSale().all_payments.some((payment) => String(payment.payment_in_sales_summary_id) === String(id)),
    showFailure: (message) => showFailure(`The sale is saved, but it is not paid yet. ${message}`),
  });

  /** Collects what the card terminal has to take for a sale that is saved by now. */
  function collect(form: BillPaymentForm, saved: Partial<SavedSaleReply>) {
    const { sale_detail, customer_detail } = currentSale();
    const { sale_id } = sale_detail;
    return collection.collect({ sale_id }, terminalPayment(form, { ...saved, sale_id }, customer_detail.customer_id));
  }

  function save(form: BillPaymentForm) {
    const before = currentSale();
    const sale = withPayment(before, form);
    // Its draft keeps how a new one was to be paid. A saved one was paid as it was, until its change is saved.
    if (sale.view_mode === Mode.add) changeSale(sale);
    const payload = payloadOf(sale);
    const problem = adjustmentProblem(payload);
    if (problem) return showFailure(problem);

    const {
      view_mode,
      customer_detail: { customer_id, customer_name },
    } = sale;
    const isTerminal = isByTerminal(payload);
    const isRegistered = view_mode === Mode.edit && isEInvoiced(sale);
    const change = (request: SaleRequest) => {
      const { sale_id, as_read } = request;
      return withOffersOfNow(
        isRegistered
          ? updateEInvoicedSale({ sale_id, as_read, mode: 'edit', edit_sale_payload: request, overwrite_warning: false })
          : saveSale(isDistributor(), 'edit', request),
      );
    };
    bill.save<SaleRequest, SavedSaleReply>(sale, {
      request: payload,
      lineOf,
      party: customer_id ? deedParty('customer', customer_id, `for ${customer_name}`) : deedParty('customer', 0, 'as Cash Sale'),
      add: (request, sent) => withOffersOfNow(saveSale(isDistributor(), 'add', request, sent)),
      // A terminal may still collect for it, which would be paid on top.
      edit: async (request) => {
        const refusal = isTerminal ? undefined : await collection.end({ sale_id: request.sale_id });
        if (!refusal) return change(request);
        // The invoice opens now. What was typed since the customer paid is saved too, without other money.
        if (refusal.isPaid) {
          const payments = [...payloadOf(before).payments, { payment_account_type_id: AccountType.cardTerminal }];
          await change({ ...request, payments });
        }
        return refusal;
      },
      read: getSaleDetails,
      typedOf,
      isSame: (sent, typed) => goodsText(sent) === goodsText(typed),
      isUnpaid: isByTerminal,
      finish: async ({ data, asSent }) => {
        const { Sale_AddSale_Added, Sale_AddSale_Edited } = MarketingEvent;
        if (!isRegistered) void trackMarketingEvent(view_mode === Mode.add ? Sale_AddSale_Added : Sale_AddSale_Edited);
        const isToBeCollected = isTerminal && !asSent;
        if (isToBeCollected) changeSale({ view_mode: Mode.edit });
        if (isToBeCollected && bill.isShown()) {
          // Without the word of success: why the terminal did not start would take its place, and go with it.
          setAwaitsPayment(true);
          return collect(form, data);
        }
        const saved = currentSale();
        if (!isRegistered) await bill.leave('Sale Synced Successfully', () => openInvoiceOf(saved));
        else if (bill.isShown()) {
          showInvoice(saved.sale_detail.sale_id);
          // Its invoice leads back here.
          takeSavedSale(saved.sale_detail.sale_id);
        }
      },
      finishWithNote: isRegistered ? noteAndLeave : undefined,
    });
  }

  const leaveForList = async (message: string) => {
    await bill.leave(message, () => openRoute(SalesScreens.ScrViewSales));
  };
  const noteAndLeave = ({ message }: { message: string }) => leaveForList(message);

  function remove() {
    const sale = currentSale();
    const { sale_id } = sale.sale_detail;
    const isRegistered = isEInvoiced(sale);
    bill.act<SavedSaleReply>(
      async (read) => {
        const request = { sale_id, ...read, overwrite_warning: false };
        return (
          (await collection.end({ sale_id })) ??
          (isRegistered ? updateEInvoicedSale({ ...request, mode: 'delete' }) : deleteSale(isDistributor(), request))
        );
      },
      {
        finish: () => leaveForList(isRegistered ? 'Successfully Sale Deleted' : 'Sale Deleted Successfully'),
        finishWithNote: isRegistered ? noteAndLeave : undefined,
      },
    );
  }

  function generateIrn() {
    const { sale_id } = currentSale().sale_detail;
    if (sale_id === undefined) return;
    bill.act(() => generateSaleEInvoice({ sale_id, overwrite_warning: false }), {
      finish: () => {
        showSuccess('Successfully Generated IRN');
        if (bill.isShown()) showInvoice(sale_id);
      },
      finishWithNote: ({ message }) => showSuccess(message),
    });
  }

  return {
    isBusy: bill.isBusy,
    isPerhapsDone: bill.isPerhapsDone,
    /** The sale is saved, and its money still has to come from a card terminal. */
    awaitsPayment,
    save,
    remove,
    generateIrn,
    /** What a card terminal is collecting. */
    collectionWindow: collection.window,
  };
}
