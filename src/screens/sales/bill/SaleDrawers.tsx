/*
 * Draws the drawer that is open over the sale, going by a single value that the parent holds:
 * null, a name, or a line with its index. What the user answers becomes a change of the sale in
 * the store, a navigation, or a call to billing or saving. The drawers for help, dues and customer
 * stay mounted and are told whether they are visible. Those for payment, e-invoice, batch and
 * patient are mounted only while open, so their own state starts afresh each time.
 */
import { BillDrawers } from '@/components/bill/BillDrawers';
import { paymentsOf } from '@/core/bills/firstPayment';
import { changeSale, changeSaleDetail, currentSale } from '@/core/sales/changeSale';
import { changeSaleCustomer } from '@/core/sales/saleCustomer';
import { ovStrings } from '@/core/strings';
import { toNumber } from '@/core/values';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, RootStack, SalesScreens } from '@/navigation/routes';
import { DrawerSearchCustomer } from '@/screens/customers';
import { DrawerSelectPatient } from '@/screens/doctors';
import { DrawerAddPaymentAmountCb } from '@/screens/payments';
import { store, useAppSelector } from '@/store';
import type { SaleLine } from '@/store/addSale';
import { selectCustomer } from '@/store/customer';

import { DrawerCustomerPendingAmount } from './DrawerCustomerPendingAmount';
import { DrawerEInvoicing } from './DrawerEInvoicing';
import { DrawerSaleHelpAndSettings } from './DrawerSaleHelpAndSettings';
import { EInvoiceStatus } from './eInvoice';
import type { Billing } from './SaleForm';
import type { SaleKind } from './saleNumber';
import { SelectBatchDrawer } from '../line/SelectBatchDrawer';
import { useSaleAmounts } from './useSaleAmounts';
import { showInvoice, type useSaleSaving } from './useSaleSaving';

/** What is open over the bill: one drawer at a time. */
export type SaleDrawer =
  | 'customer'
  | 'patient'
  | 'dues'
  | 'challan'
  | 'gst'
  | 'charge'
  | 'help'
  | 'payment'
  /** The user comes back from adding an account. */
  | 'payment at accounts'
  | 'e-invoice'
  | 'delete'
  | { line: SaleLine; index: number };

type Props = {
  drawer: SaleDrawer | null;
  open: (drawer: SaleDrawer | null) => void;
  billing: Billing;
  /**
   * Comes from the parent, so a save that was begun in a drawer does not depend on that drawer
   * staying mounted.
   */
  saving: ReturnType<typeof useSaleSaving>;
  onChangeKind: (kind: SaleKind) => void;
};

/** A payment of the bill's customer, which has nothing to do with the bill itself. */
function recordPayment({ details }: Billing) {
  // The sale must have a customer by now, as the payment screen is given this id as its entity.
  const { customer_id } = currentSale().customer_detail;
  // Details hold the customer as an object beside his totals, and may be missing altogether. The
  // spread below flattens the two: a total wins over a customer field of the same name, and the
  // sale's own customer_id, which comes last, wins over both.
  const { customer, ...totals } = details ?? {};
  // Selected before the navigation, so that the store already holds this customer when the payment
  // screen opens.
  store.dispatch(selectCustomer({ ...customer, ...totals, customer_id }));
  navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrSelectPayMode, true, {
    entity_info: { entity_id: customer_id!, entity_type: 'customer' },
    isCustomer: true,
    initialPayment: false,
  });
}

export function SaleDrawers({ drawer, open, billing, saving, onChangeKind }: Props) {
  const { parties } = ovStrings;
  const detail = useAppSelector(({ addSale }) => addSale.sale_detail);
  const close = () => open(null);
  // typeof null is 'object' as well, so a closed drawer passes the test and still gives null, just
  // as a name does. Past this point `line` is either null or an entry with both the line and its
  // index.
  const line = typeof drawer === 'object' ? drawer : null;

  return (
    <>
      <DrawerSaleHelpAndSettings isModalVisible={drawer === 'help'} onCloseModal={close} />
      <BillDrawers
        drawer={drawer}
        close={close}
        gst={{
          heading: 'Sale Invoice',
          isGst: Boolean(detail.sale_with_gst),
          // Only the wish is passed on. What else a change between the two kinds brings with it is
          // up to the parent.
          onChangeGstType: (sale_with_gst) => onChangeKind({ sale_with_gst }),
        }}
        charge={{
          fromScreen: SalesScreens.ScrAddSales,
          data: detail,
          // Name and amount go into the sale in one change, the amount through toNumber, so that
          // the sale never holds the name of one charge with the amount of another.
          onSave: ({ custom_charge_name, custom_charge }) =>
            changeSaleDetail({ custom_charge_name, custom_charge: toNumber(custom_charge, true) }),
        }}
        deletion={{ question: parties.delete_sale_confirm_text, onDelete: saving.remove }}
      />
      <DrawerCustomerPendingAmount
        isModalVisible={drawer === 'dues'}
        onCloseModal={close}
        due={billing.due}
        onSave={() => {
          // Closed before leaving for the payment screen, or this drawer would still be open on
          // the way back.
          close();
          recordPayment(billing);
        }}
      />
      <DrawerSearchCustomer
        visible={drawer === 'customer'}
        onClose={close}
        baseScreen={SalesScreens.ScrAddSales}
        onCustomerSelected={(customer) => {
          // Tells billing whether a real customer was chosen: an id of '25' gives true, while '0'
          // or a missing id gives false.
          billing.choose(Boolean(Number(customer.customer_id)));
          changeSaleCustomer(customer);
        }}
      />
      {(drawer === 'payment' || drawer === 'payment at accounts') && (
        <SalePayment
          key={drawer}
          isAtAccounts={drawer === 'payment at accounts'}
          isForCustomer={billing.isForCustomer}
          onClose={close}
          onSave={saving.save}
        />
      )}
      {drawer === 'e-invoice' && <EInvoicing onClose={close} onGenerate={saving.generateIrn} />}
      {line && (
        <SelectBatchDrawer
          visible
          product={line.line}
          product_index={line.index}
          fromScreen={SalesScreens.ScrAddSales}
          onClose={close}
        />
      )}
      {drawer === 'patient' && <Patients billing={billing} onClose={close} />}
      {saving.collectionWindow}
    </>
  );
}

type PaymentProps = {
  isAtAccounts: boolean;
  isForCustomer: boolean;
  onClose: () => void;
  onSave: ReturnType<typeof useSaleSaving>['save'];
};

/**
 * The caller keys this by the drawer's name. A switch from 'payment' to 'payment at accounts'
 * therefore mounts a new one, and nothing entered in the former is carried over by the component
 * itself.
 */
function SalePayment({ isAtAccounts, isForCustomer, onClose, onSave }: PaymentProps) {
  const mode = useAppSelector(({ addSale }) => addSale.view_mode);
  const { payable } = useSaleAmounts();
  // Read at each drawing and not subscribed to: of the sale's changes, only those of the mode or
  // of the amounts above cause a new drawing from here.
  const sale = currentSale();
  // The first payment's amount is used even when it is 0, as ?? gives way only to null and
  // undefined. With 0 stored and 500 payable, the drawer starts at 0. With nothing stored, it
  // starts at 500.
  const { initial_payment, later_payment_amount, sale_detail } = sale;
  // Both the plain save and the choice of a POS come through here, so either of them closes the
  // drawer before the form is handed on.
  const save: typeof onSave = (form) => {
    onClose();
    onSave(form);
  };
  return (
    <DrawerAddPaymentAmountCb
      type="sale"
      isModalVisible
      viewMode={mode}
      isCustomer={isForCustomer}
      fromAccountScreen={isAtAccounts}
      initialData={{
        payable_amount: payable,
        sale_due_date: sale_detail.sale_due_date,
        due_counted_from: sale_detail.due_counted_from,
        payments: paymentsOf(sale, sale_detail.sale_invoice_date),
        initial_total_amount: initial_payment.payment_in_sales_amount ?? sale_detail.payable_amount,
        later_payment_amount,
      }}
      onCloseModal={onClose}
      onSave={save}
      onPosSelected={save}
    />
  );
}

function EInvoicing({ onClose, onGenerate }: { onClose: () => void; onGenerate: () => void }) {
  const info = useAppSelector(({ addSale }) => addSale.e_invoice);
  return (
    <DrawerEInvoicing
      isModalVisible
      onCloseModal={onClose}
      e_invoice_info={info}
      onUpdate={(status) => {
        // Closed first in both cases. After that a registered invoice is shown, and any other
        // status starts an attempt to register it.
        onClose();
        if (status === EInvoiceStatus.success) showInvoice(currentSale().sale_detail.sale_id);
        else onGenerate();
      }}
    />
  );
}

function Patients({ billing, onClose }: { billing: Billing; onClose: () => void }) {
  // Serves only while billing has no details of the customer.
  const customer = useAppSelector(({ addSale }) => addSale.customer_detail);
  return (
    <DrawerSelectPatient
      visible
      selected_customer={billing.details ?? customer}
      onClose={onClose}
      onPatientSelected={({ patient_id, patient_name, patient_gender, patient_age, relationship_name }) => {
        // The chosen fields are laid over the patient detail, so its other fields stay as they
        // were. The record_id is cleared in the same change, and the sale does not keep one that
        // was set before this choice.
        changeSale(({ patient_detail }) => ({
          patient_detail: { ...patient_detail, patient_id, patient_name, patient_gender, patient_age, relationship_name },
          record_id: undefined,
        }));
        onClose();
      }}
    />
  );
}
