import { BillViewBar } from '@/components/bill/BillViewBar';
import { RoundOffStrip } from '@/components/bill/RoundOffStrip';
import { MoleculeActionBar } from '@/components/MoleculeActionBar';
import { ovStrings } from '@/core/strings';
import { INR, readAmount } from '@/core/values';
import { useAppSelector } from '@/store';

import { usePurchaseAmounts } from './usePurchaseAmounts';

export const PurchaseRoundOff = () => <RoundOffStrip amount={usePurchaseAmounts().roundOff} />;

/** What the open bill comes to, and its "Save". */
export const PurchaseSaveBar = ({ onSave, isBusy }: { onSave: () => void; isBusy: boolean }) => (
  <MoleculeActionBar
    caption={ovStrings.bills.payable_amount}
    amount={INR(usePurchaseAmounts().payable, 0) ?? ''}
    button={{ title: ovStrings.btn_save, onPress: onSave, isLoading: isBusy }}
  />
);

type ViewBarProps = { onEdit: () => void; onStartNew: () => void; isLoading: boolean };

export function PurchaseViewBar({ onEdit, onStartNew, isLoading }: ViewBarProps) {
  const { bills } = ovStrings;
  const { payable } = usePurchaseAmounts();
  const { paid_amount, payable_due } = useAppSelector(({ addPurchase }) => addPurchase.purchase_detail);
  return (
    <BillViewBar
      figures={[
        { caption: 'Payable', amount: INR(payable) },
        { caption: 'Amount Paid', amount: readAmount(paid_amount) ? INR(paid_amount) : '-' },
        { caption: 'Balance', amount: INR(payable_due) },
      ]}
      left={{ title: bills.edit_purchase, onPress: onEdit, isLoading }}
      right={{ title: bills.new_purchase, onPress: onStartNew }}
    />
  );
}
