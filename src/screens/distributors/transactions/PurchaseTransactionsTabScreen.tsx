/*
 * Shows one tab of purchases, returns or payments, either of one distributor or of one day. The
 * props become a scope, which `TransactionTab` receives together with a page loader, a row key and
 * a card for each row. The loader asks one of two endpoints and brings both answers into the same
 * shape of rows and counts. Settling a purchase leads to the choice of a pay mode.
 */
import dayjs from 'dayjs';

import {
  getDistributorTransactions,
  getPurchaseTransactionsByDate,
  PurTabId,
  type PaymentOutTransaction,
  type PurchaseReturnTransaction,
  type PurchaseTransaction,
} from '@/api/distributors';
import { TransactionTab, type TransactionPage, type TransactionTabProps } from '@/components/party/TransactionTab';
import { viewPurchase } from '@/core/purchases/openPurchase';
import { ovStrings } from '@/core/strings';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, PurchaseScreens, RootStack } from '@/navigation/routes';
import { store } from '@/store';
import { selectDistributor } from '@/store/distributor';
import type { Identifier } from '@/store/types';

import { CardDistributorPayment, CardDistributorPurchase, CardPurchaseReturn } from './cards';

/**
 * Typed as all three kinds at once, so that one list can serve each tab. The type does not promise
 * that the fields of another kind are filled.
 */
type Row = PurchaseTransaction & PurchaseReturnTransaction & PaymentOutTransaction;
/**
 * Which key is present decides in `loadPage` which endpoint is asked.
 */
type Scope = { distributor_id: Identifier } | { purchase_date: string };

type Props = TransactionTabProps & {
  tab: PurTabId;
  /** The distributor, or with `isViewByDate` the day. */
  purchaseDetails: { distributor_id?: Identifier; purchase_invoice_date?: string };
  isViewByDate?: boolean;
  /** A debit note was changed or deleted, so that the distributor's balance is another. */
  updateDistributorInfo?: () => void;
};

/**
 * Only `data` is reshaped; the rest of the reply goes on as it came.
 */
async function loadPage(tab: PurTabId, query: Scope & { search_text: string }, page_no: number): Promise<TransactionPage<Row>> {
  if ('purchase_date' in query) {
    const { data, ...reply } = await getPurchaseTransactionsByDate({ ...query, page_no, view_by_id: tab });
    const { purchase_transaction_count, purchase_return_transaction_count, payments_transaction_count } = data;
    // A count missing from the day's reply becomes 0.
    const head = {
      [PurTabId.purchase]: purchase_transaction_count ?? 0,
      [PurTabId.returns]: purchase_return_transaction_count ?? 0,
      [PurTabId.payments]: payments_transaction_count ?? 0,
    };
    return { ...reply, rows: data.transactions, head };
  }
  const { data, ...reply } = await getDistributorTransactions({ ...query, page_no, tab });
  const head = {
    [PurTabId.purchase]: data.purchase_count,
    [PurTabId.returns]: data.purchase_return_count,
    [PurTabId.payments]: data.payments_count,
  };
  // The first list present is taken. An empty list counts as present, since `??` passes over null
  // and undefined only.
  return { ...reply, rows: data.purchases ?? data.purchase_returns ?? data.payments, head };
}

/**
 * A row without any of the three ids is keyed as an opening balance. The distributor's id keeps
 * several of them apart in the list of a day: for distributor 5 the key is `opening balance 5`.
 */
const keyOf = ({ purchase_id, purchase_return_id, payment_out_purchase_summary_id, distributor_id }: Row) =>
  purchase_id ?? purchase_return_id ?? payment_out_purchase_summary_id ?? `opening balance ${distributor_id}`;

/** The first step of a payment to a distributor, whose profile it leads back to. */
export const payDistributor = (entity_id: Identifier | undefined) =>
  navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrSelectPayMode, true, {
    entity_info: { entity_id: entity_id!, entity_type: 'distributor' },
    isCustomer: false,
    initialPayment: false,
  });

/** The purchases, returns or payments of a distributor or a day. */
export function PurchaseTransactionsTabScreen(props: Props) {
  const { tab, purchaseDetails, isViewByDate, updateCounts, updateDistributorInfo } = props;
  const { distributor_id, purchase_invoice_date } = purchaseDetails;
  // Without a day or a distributor the tab gets `null` as its scope. The check matters for the
  // day, because `dayjs(undefined)` is the present moment and the scope built below would name
  // today.
  const isKnown = isViewByDate ? Boolean(purchase_invoice_date) : Boolean(distributor_id);
  const scope: Scope = isViewByDate
    ? { purchase_date: dayjs(purchase_invoice_date).format('YYYY-MM-DD') }
    : { distributor_id: distributor_id! };

  // In the list of a day each purchase may have another distributor, so he is taken from the row
  // and put in the store before the payment opens.
  const settle = (purchase: PurchaseTransaction) => {
    if (isViewByDate) {
      const { distributor_id: payee, distributor_name } = purchase;
      store.dispatch(selectDistributor({ distributor_id: payee, distributor_name }));
    }
    payDistributor(isViewByDate ? purchase.distributor_id : distributor_id);
  };
  const openPayment = (transaction: PaymentOutTransaction) =>
    navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrLaterPaymentViewMode, true, {
      transaction,
      fromScreen: isViewByDate ? PurchaseScreens.ScrPurchaseDateDetails : PurchaseScreens.ScrDistributorProfile,
    });

  return (
    <TransactionTab<Row, Scope>
      tab={tab}
      scope={isKnown ? scope : null}
      loadPage={(query, page_no) => loadPage(tab, query, page_no)}
      placeholder={ovStrings.parties.search_transactions}
      keyOf={keyOf}
      renderCard={(item, openNote) => {
        // The tab chooses the card, not the fields of the item. A return is opened by `openNote`,
        // which the list provides; purchases and payments are opened from here.
        const card = { item, isViewByDate };
        if (tab === PurTabId.returns) return <CardPurchaseReturn {...card} onPress={openNote} />;
        if (tab === PurTabId.payments) return <CardDistributorPayment {...card} onPress={() => openPayment(item)} />;
        return <CardDistributorPurchase {...card} onPress={() => viewPurchase(item)} onSettle={() => settle(item)} />;
      }}
      notesOf="distributor"
      ownerOf={(note) => (isViewByDate ? note.distributor_id : distributor_id)}
      desktopText="Please use Desktop to Edit or Delete this Credit / Debit Note"
      updateCounts={updateCounts}
      onNoteChange={updateDistributorInfo}
    />
  );
}
