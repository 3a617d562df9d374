/*
 * Lists one tab of sales, returns or payments, either of a customer or of a single day. The screen
 * turns its props into a scope, and `TransactionTab` asks for pages with that scope and the search
 * text through `loadPage`. That function picks one of two endpoints and brings both replies to the
 * same page shape. The tab then decides which card draws a row and where a press leads: to the
 * sale, to the payment screen or to the opener that `TransactionTab` hands in for notes.
 */
import dayjs from 'dayjs';

import {
  getCustomerTransactions,
  getSaleTransactionsByDate,
  TabId,
  type PaymentTransaction,
  type SaleReturnTransaction,
  type SaleTransaction,
} from '@/api/customers';
import { TransactionTab, type TransactionPage, type TransactionTabProps } from '@/components/party/TransactionTab';
import { showFailure } from '@/core/messages';
import { viewSale } from '@/core/sales/openSale';
import { ovStrings } from '@/core/strings';
import { openWhatsAppLink } from '@/core/whatsApp';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, RootStack, SalesScreens } from '@/navigation/routes';
import { store } from '@/store';
import type { Identifier } from '@/store/types';

import { CardCustomerPayment, SaleCustomerReturnItem, SaleCustomerSaleItem } from './cards';
import { reminderText } from './reminder';

/**
 * Claims the fields of all three kinds at once, so the compiler cannot tell which ones a row
 * really has. The tab decides which card reads it.
 */
type Row = SaleTransaction & SaleReturnTransaction & PaymentTransaction;

type Props = TransactionTabProps & {
  tab: TabId;
  /** The customer, or with `isViewByDate` the day. */
  saleDetails: {
    customer_id?: Identifier;
    customer_name?: string;
    customer_mobile_number?: string;
    sale_invoice_date?: string;
  };
  isViewByDate?: boolean;
  /** A credit note was changed or deleted, so that the customer's balance is another. */
  updateCustomerInfo?: () => void;
};

/**
 * The screen fills one of the two, and `loadPage` takes a filled `sale_date` as the sign that a
 * day is meant.
 */
type Scope = { customer_id?: Identifier; sale_date?: string };
type Query = Scope & { search_text: string };
type Page = TransactionPage<Row>;

/**
 * The counts in `head` stand under 1 for sales, 2 for returns and 3 for payments, whichever tab
 * was asked for. Whatever else the reply holds beside `data` is passed on unchanged.
 */
async function loadPage(view_by_id: TabId, { customer_id, sale_date, search_text }: Query, page_no: number): Promise<Page> {
  const request = { page_no, search_text, view_by_id };
  if (sale_date) {
    const { data, ...reply } = await getSaleTransactionsByDate({ ...request, sale_date });
    const { sale_transaction_count, sale_transaction_return_count, sale_transaction_payments_count } = data;
    const head = { 1: sale_transaction_count, 2: sale_transaction_return_count, 3: sale_transaction_payments_count };
    return { ...reply, rows: data.transactions, head };
  }
  // The assertion leans on the screen, which gives a null scope while no customer is known.
  const { data, ...reply } = await getCustomerTransactions({ ...request, customer_id: customer_id! });
  const head = { 1: data.sale_count, 2: data.sale_return_count, 3: data.payment_count };
  // The first list present wins. An empty list counts as present, because `??` passes over null
  // and undefined only.
  return { ...reply, rows: data.sales ?? data.sale_returns ?? data.payments, head };
}

/**
 * A row with none of the three ids gets the constant key, which stays unique only while a list has
 * at most one such row.
 */
const keyOf = ({ sale_id, sale_return_id, payment_in_sales_summary_id }: Row) =>
  sale_id ?? sale_return_id ?? payment_in_sales_summary_id ?? 'opening balance';

/** The sales, returns or payments of a customer or a day. */
export function SaleTransactionTabScreen(props: Props) {
  const { tab, saleDetails, isViewByDate, updateCounts, updateCustomerInfo } = props;
  const { customer_id, sale_invoice_date } = saleDetails;
  // A customer id of 0 counts as known; only undefined and the empty text do not.
  const isKnown = isViewByDate ? Boolean(sale_invoice_date) : customer_id !== undefined && customer_id !== '';
  // Without a date dayjs takes the present moment, so this would ask for today. `isKnown` is false
  // then, and the scope goes out as null.
  const scope: Scope = isViewByDate ? { sale_date: dayjs(sale_invoice_date).format('YYYY-MM-DD') } : { customer_id };

  const remind = (sale: SaleTransaction) => {
    // `||` rather than `??`, so that an empty number on the sale also falls back to the
    // customer's.
    const number = sale.customer_mobile_number || saleDetails.customer_mobile_number;
    if (!number) return showFailure('Mobile Number not present for Customer');
    const { business, businessProfile } = store.getState();
    const text = reminderText(sale, sale.customer_name || saleDetails.customer_name, {
      ...businessProfile.business_profile,
      business_name: business.business.business_name,
    });
    openWhatsAppLink(number, text);
  };
  const openPayment = (transaction: PaymentTransaction) =>
    navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrLaterPaymentViewMode, true, {
      transaction,
      fromScreen: isViewByDate ? SalesScreens.ScrSaleViewDateDetails : SalesScreens.ScrSaleViewCustomer,
    });

  return (
    <TransactionTab<Row, Scope>
      tab={tab}
      scope={isKnown ? scope : null}
      loadPage={(query, page_no) => loadPage(tab, query, page_no)}
      placeholder={ovStrings.parties.invoice_no}
      keyOf={keyOf}
      renderCard={(item, openNote) => {
        const card = { item, isViewByDate };
        // Any tab besides returns and payments ends at the sale card, the only one that can send a
        // reminder.
        if (tab === TabId.returns) return <SaleCustomerReturnItem {...card} onPress={openNote} />;
        if (tab === TabId.payments) return <CardCustomerPayment {...card} onPress={() => openPayment(item)} />;
        return <SaleCustomerSaleItem {...card} onPress={() => viewSale(item)} onRemindNow={() => remind(item)} />;
      }}
      notesOf="customer"
      ownerOf={(note) => (isViewByDate ? note.customer_id : customer_id)}
      desktopText="Please use Desktop to Edit/Delete this Credit / Debit Note"
      updateCounts={updateCounts}
      onNoteChange={updateCustomerInfo}
    />
  );
}
