import { useState } from 'react';

import { BillAmounts } from '@/components/bill/BillAmounts';
import { BillDiscount } from '@/components/bill/BillDiscount';
import { changePurchase } from '@/core/purchases/changePurchase';
import { withTypedDiscount } from '@/core/purchases/billDiscount';
import { ovStrings } from '@/core/strings';
import { INR, readAmount } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { PurchaseScreens } from '@/navigation/routes';
import { BillPayments } from '@/screens/payments';
import { useAppSelector } from '@/store';
import { Mode } from '@/store/modes';

import { PurchaseInvoiceAmounts } from './PurchaseInvoiceAmounts';
import { usePurchaseAmounts } from './usePurchaseAmounts';

type Props = { hasReturns: boolean; openCharge: () => void };

/** All that stands below the lines. */
export function PurchaseAmounts({ hasReturns, openCharge }: Props) {
  const isViewed = useAppSelector(({ addPurchase }) => addPurchase.view_mode === Mode.view);
  const adjustment = useAppSelector(({ addPurchase }) => addPurchase.purchase_detail.purchase_return_adjustment_amount);
  const charge = useAppSelector(({ addPurchase }) => addPurchase.purchase_detail.custom_charge);
  const paid = useAppSelector(({ addPurchase }) => addPurchase.purchase_detail.paid_amount);
  const payments = useAppSelector(({ addPurchase }) => addPurchase.all_payments);
  const { invoice, payable } = usePurchaseAmounts();

  return (
    <>
      {!isViewed && <PurchaseBillDiscount />}
      <BillAmounts
        label={isViewed ? 'Payable Amount' : 'Invoice Amount'}
        amount={INR(isViewed ? payable : invoice)}
        isEmpty={!invoice}
        totals={<PurchaseInvoiceAmounts />}
        returns={
          !isViewed &&
          (hasReturns || readAmount(adjustment) !== 0) && {
            label: ovStrings.parties.purchase_return,
            amount: adjustment,
            onPress: () => openRoute(PurchaseScreens.ScrPurchaseAdjustReturn),
          }
        }
        charge={!isViewed && { amount: charge, onPress: openCharge }}
      >
        {isViewed && <BillPayments payments={payments} paid={paid} fromScreen={PurchaseScreens.ScrAddPurchase} />}
      </BillAmounts>
    </>
  );
}

function PurchaseBillDiscount() {
  const percent = useAppSelector(({ addPurchase }) => addPurchase.purchase_detail.purchase_bill_discount);
  const rupees = useAppSelector(({ addPurchase }) => addPurchase.purchase_detail.purchase_bill_discount_amount);
  const isSaved = useAppSelector(({ addPurchase }) => addPurchase.view_mode === Mode.edit);
  const [isOpen, setIsOpen] = useState(isSaved && readAmount(percent) !== 0);
  const type = (inPercent: boolean) => (text: string) =>
    changePurchase((purchase) => withTypedDiscount(purchase, text, inPercent));
  return (
    <BillDiscount
      isOpen={isOpen}
      onToggle={() => setIsOpen(!isOpen)}
      summary={readAmount(rupees) ? INR(rupees) : undefined}
      percent={{ title: 'In Percent', placeholder: 'Disc in %', value: percent || '', onChange: type(true) }}
      rupees={{ title: 'In Amount', placeholder: 'Disc in ₹', value: rupees || '', onChange: type(false) }}
    />
  );
}
