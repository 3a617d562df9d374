import { BillDrawers } from '@/components/bill/BillDrawers';
import { DrawerAddPurchase } from '@/components/DrawerAddPurchase';
import { paymentsOf } from '@/core/bills/firstPayment';
import { placeOf } from '@/core/bills/linePlaces';
import { changePurchaseDetail, currentPurchase } from '@/core/purchases/changePurchase';
import { startPurchase } from '@/core/purchases/openPurchase';
import { ovStrings } from '@/core/strings';
import { INR, readAmount, toNumber } from '@/core/values';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, PurchaseScreens, RootStack } from '@/navigation/routes';
import { AddBatchDrawer } from '@/screens/catalogue';
import { DrawerAddPaymentAmountCb } from '@/screens/payments';
import { store, useAppSelector } from '@/store';
import type { PurchaseLine } from '@/store/addPurchase';
import { selectDistributor } from '@/store/distributor';
import { Mode } from '@/store/modes';

import { DrawerDistributorPayments } from './DrawerDistributorPayments';
import { currentPayable } from './usePurchaseAmounts';
import type { usePurchaseSaving } from './usePurchaseSaving';

/** What is open over the bill: one drawer at a time. */
export type PurchaseDrawer =
  | 'dues'
  | 'challan'
  | 'gst'
  | 'charge'
  | 'payment'
  /** The user comes back from adding an account. */
  | 'payment at accounts'
  | 'delete'
  | 'new'
  | { line: PurchaseLine };

type Props = {
  drawer: PurchaseDrawer | null;
  open: (drawer: PurchaseDrawer | null) => void;
  saving: ReturnType<typeof usePurchaseSaving>;
};

/** A payment to the bill's distributor, which has nothing to do with the bill itself. */
function recordPayment() {
  const { distributor_detail } = currentPurchase();
  store.dispatch(selectDistributor(distributor_detail));
  navigateToStackThenPage(RootStack.MoreStack, MoreScreens.ScrSelectPayMode, true, {
    entity_info: { entity_id: distributor_detail.distributor_id!, entity_type: 'distributor' },
    isCustomer: false,
    initialPayment: false,
  });
}

/** The next bill of the distributor on show. */
const startNext = (way: string) => startPurchase(way, { distributor_detail: currentPurchase().distributor_detail });

export function PurchaseDrawers({ drawer, open, saving }: Props) {
  const { parties, bills } = ovStrings;
  // One by one: a key stroke in the invoice number changes the header, too.
  const isGst = useAppSelector(({ addPurchase }) => Boolean(addPurchase.purchase_detail.purchase_with_gst));
  const custom_charge = useAppSelector(({ addPurchase }) => addPurchase.purchase_detail.custom_charge);
  const custom_charge_id = useAppSelector(({ addPurchase }) => addPurchase.purchase_detail.custom_charge_id);
  const custom_charge_name = useAppSelector(({ addPurchase }) => addPurchase.purchase_detail.custom_charge_name);
  const due = useAppSelector(({ addPurchase }) => addPurchase.distributor_detail.distributor_due_amount);
  const close = () => open(null);
  const line = typeof drawer === 'object' ? drawer?.line : undefined;
  // The form opens a moment after its press, and what is typed must not end up in the line that has moved up.
  const place = useAppSelector(({ addPurchase }) => (line ? placeOf(addPurchase.products_purchased, line) : -1));

  return (
    <>
      <DrawerDistributorPayments
        isModalVisible={drawer === 'dues'}
        onCloseModal={close}
        heading={INR(Math.abs(readAmount(due)))}
        onSave={({ field }) => {
          close();
          if (field === bills.record_payment) recordPayment();
        }}
      />
      <BillDrawers
        drawer={drawer}
        close={close}
        gst={{
          heading: 'Purchase Invoice',
          isGst,
          onChangeGstType: (purchase_with_gst) => changePurchaseDetail({ purchase_with_gst, is_gst_chosen: true }),
        }}
        charge={{
          fromScreen: PurchaseScreens.ScrAddPurchase,
          data: { custom_charge, custom_charge_id, custom_charge_name },
          onSave: (charge) => changePurchaseDetail({ ...charge, custom_charge: toNumber(charge.custom_charge, true) }),
        }}
        deletion={{ question: parties.delete_purchase_confirm_text, onDelete: saving.remove }}
      />
      <DrawerAddPurchase
        isModalVisible={drawer === 'new'}
        onCloseModal={close}
        onSave={({ field }) => {
          startNext(field);
          close();
        }}
      />
      {(drawer === 'payment' || drawer === 'payment at accounts') && (
        <PurchasePayment key={drawer} isAtAccounts={drawer === 'payment at accounts'} onClose={close} onSave={saving.save} />
      )}
      {line && place >= 0 && (
        <AddBatchDrawer
          visible
          batch_data={line}
          baseScreen={PurchaseScreens.ScrAddPurchase}
          secondaryMode={Mode.edit}
          secondaryModeIndex={place}
          onClose={close}
        />
      )}
    </>
  );
}

type PaymentProps = {
  isAtAccounts: boolean;
  onClose: () => void;
  onSave: ReturnType<typeof usePurchaseSaving>['save'];
};

function PurchasePayment({ isAtAccounts, onClose, onSave }: PaymentProps) {
  const mode = useAppSelector(({ addPurchase }) => addPurchase.view_mode);
  const payable = useAppSelector(currentPayable);
  const purchase = currentPurchase();
  const { initial_payment, later_payment_amount, purchase_detail } = purchase;
  return (
    <DrawerAddPaymentAmountCb
      type="purchase"
      isModalVisible
      viewMode={mode}
      fromAccountScreen={isAtAccounts}
      initialData={{
        payable_amount: payable,
        purchase_due_date: purchase_detail.purchase_due_date,
        due_counted_from: purchase_detail.due_counted_from,
        payments: paymentsOf(purchase, purchase_detail.purchase_invoice_date),
        initial_total_amount: initial_payment.payment_total_amount ?? purchase_detail.payable_amount,
        later_payment_amount,
      }}
      onCloseModal={onClose}
      onSave={(form) => {
        onClose();
        onSave(form);
      }}
    />
  );
}
