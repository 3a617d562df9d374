import { useEffect, useEffectEvent, useState, type Dispatch, type SetStateAction } from 'react';
import dayjs from 'dayjs';

import {
  getCustomerTransactions, getSaleTransactionsByDate, TabId, type PaymentTransaction, type SaleReturnTransaction,
  type SaleTransaction,
} from '@/api/customers';
import { NoteDrawers } from '@/components/party/NoteDrawers';
import { TransactionList } from '@/components/party/TransactionList';
import { useSnackbar } from '@/components/useSnackbar';
import { usePagedList, type PageReply } from '@/core/hooks/usePagedList';
import { viewSale } from '@/core/sales/openSale';
import { ovStrings } from '@/core/strings';
import { openWhatsAppLink } from '@/core/whatsApp';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, RootStack, SalesScreens } from '@/navigation/routes';
import { store } from '@/store';
import type { Identifier } from '@/store/types';

import { CardCustomerPayment, SaleCustomerReturnItem, SaleCustomerSaleItem } from './cards';
import { reminderText } from './reminder';

type Row = SaleTransaction & SaleReturnTransaction & PaymentTransaction;
export type TransactionCounts = Partial<Record<TabId, number>>;

type Props = {
  tab: TabId;
  /** The customer, or with `isViewByDate` the day. */
  saleDetails: {
    customer_id?: Identifier;
    customer_name?: string;
    customer_mobile_number?: string;
    sale_invoice_date?: string;
  };
  isViewByDate?: boolean;
  /** Gets the counts of all three tabs from that of the sales. */
  updateCounts: Dispatch<SetStateAction<TransactionCounts>>;
  /** A credit note was changed or deleted, so that the customer's balance is another. */
  updateCustomerInfo?: () => void;
};

type Query = { search_text: string; customer_id?: Identifier; sale_date?: string };
type Page = PageReply<Row, TransactionCounts>;

async function loadPage(view_by_id: TabId, { customer_id, sale_date, search_text }: Query, page_no: number): Promise<Page> {
  const request = { page_no, search_text, view_by_id };
  if (sale_date) {
    const { data, ...reply } = await getSaleTransactionsByDate({ ...request, sale_date });
    const { sale_transaction_count, sale_transaction_return_count, sale_transaction_payments_count } = data;
    const head = { 1: sale_transaction_count, 2: sale_transaction_return_count, 3: sale_transaction_payments_count };
    return { ...reply, rows: data.transactions, head };
  }
  const { data, ...reply } = await getCustomerTransactions({ ...request, customer_id: customer_id! });
  const head = { 1: data.sale_count, 2: data.sale_return_count, 3: data.payment_count };
  return { ...reply, rows: data.sales ?? data.sale_returns ?? data.payments, head };
}

const keyOf = ({ sale_id, sale_return_id, payment_in_sales_summary_id }: Row) =>
  sale_id ?? sale_return_id ?? payment_in_sales_summary_id ?? 'opening balance';

/** The sales, returns or payments of a customer or a day. */
export function SaleTransactionTabScreen(props: Props) {
  const { tab, saleDetails, isViewByDate, updateCounts, updateCustomerInfo } = props;
  const { snackbar, showFailure } = useSnackbar();
  const [search_text, setSearchText] = useState('');
  const [note, setNote] = useState<SaleReturnTransaction>();

  const { customer_id, sale_invoice_date } = saleDetails;
  const isKnown = isViewByDate ? Boolean(sale_invoice_date) : customer_id !== undefined && customer_id !== '';
  const query: Query = isViewByDate
    ? { search_text, sale_date: dayjs(sale_invoice_date).format('YYYY-MM-DD') }
    : { search_text, customer_id };
  const list = usePagedList((asked: Query, pageNo) => loadPage(tab, asked, pageNo), isKnown ? query : null, showFailure);

  const { head } = list;
  const report = useEffectEvent(updateCounts);
  useEffect(() => {
    if (head && tab === TabId.sales) report(head);
  }, [head, tab]);

  const remind = (sale: SaleTransaction) => {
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
  const openNote = (row: SaleReturnTransaction) => {
    if (row.is_external_entry) setNote(row);
    else showFailure('Please use Desktop to Edit/Delete this Credit / Debit Note');
  };

  const renderCard = (item: Row) => {
    const card = { item, isViewByDate };
    if (tab === TabId.returns) return <SaleCustomerReturnItem {...card} onPress={() => openNote(item)} />;
    if (tab === TabId.payments) return <CardCustomerPayment {...card} onPress={() => openPayment(item)} />;
    return <SaleCustomerSaleItem {...card} onPress={() => viewSale(item)} onRemindNow={() => remind(item)} />;
  };

  return (
    <TransactionList
      placeholder={ovStrings.parties.invoice_no}
      searchText={search_text}
      onSearch={setSearchText}
      list={list}
      keyOf={keyOf}
      renderCard={renderCard}
      snackbar={snackbar}
    >
      {note ? (
        <NoteDrawers
          entity_type="customer"
          entity_id={(isViewByDate ? note.customer_id : customer_id) ?? 0}
          note={note}
          onChange={(isDeleted) => {
            if (isDeleted) updateCounts((old) => ({ ...old, [tab]: Math.max((old[tab] ?? 1) - 1, 0) }));
            updateCustomerInfo?.();
            list.reload();
          }}
          onClose={() => setNote(undefined)}
        />
      ) : null}
    </TransactionList>
  );
}
