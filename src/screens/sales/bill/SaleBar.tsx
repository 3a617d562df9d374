/*
 * Shows what the open sale comes to: as a strip for the round-off, as a bar with the save button,
 * and as a bar of figures with buttons for editing and for the invoice. Round-off and payable
 * amount come from useSaleAmounts, while balance and profit are read as they are stored in the
 * sale.
 */
import { BillViewBar } from '@/components/bill/BillViewBar';
import { RoundOffStrip } from '@/components/bill/RoundOffStrip';
import { MoleculeActionBar } from '@/components/MoleculeActionBar';
import { ovStrings } from '@/core/strings';
import { INR, isPermissionAllowed } from '@/core/values';
import { useAppSelector } from '@/store';

import { useSaleAmounts } from './useSaleAmounts';
import { useIsLookingUp } from '../scan/useScanToBill';

export const SaleRoundOff = () => <RoundOffStrip amount={useSaleAmounts().roundOff} />;

/** What the open bill comes to, and its "Save", which waits for what is scanned. */
export function SaleSaveBar({ onSave, isBusy }: { onSave: () => void; isBusy: boolean }) {
  const { payable } = useSaleAmounts();
  // A scan still being looked up puts the button into its loading state, just as a running save
  // does, and its caption takes the place of the one for the amount.
  const isLookingUp = useIsLookingUp();
  const isChallan = useAppSelector(({ addSale }) => addSale.sale_detail.sale_is_challan);
  return (
    <MoleculeActionBar
      caption={isLookingUp ? 'Looking up a scan' : `${isChallan ? 'Net' : 'Payable'} amount`}
      amount={INR(payable, 0) ?? ''}
      button={{ title: ovStrings.btn_save, onPress: onSave, isLoading: isBusy || isLookingUp }}
    />
  );
}

type ViewBarProps = { onEdit: () => void; onShowInvoice: () => void; isLoading: boolean };

/**
 * isLoading concerns the edit button alone, so the invoice stays within reach meanwhile.
 */
export function SaleViewBar({ onEdit, onShowInvoice, isLoading }: ViewBarProps) {
  const { bills } = ovStrings;
  const { payable } = useSaleAmounts();
  // A missing due counts as 0, and both are shown as a dash. A due of 40 is shown as an amount.
  const { payable_due, sale_profit } = useAppSelector(({ addSale }) => addSale.sale_detail);
  // Without this right the third figure is left out altogether, not shown empty.
  const seesProfit = useAppSelector(() => isPermissionAllowed('sale_profit_view'));
  return (
    <BillViewBar
      figures={[
        { caption: 'Payable', amount: INR(payable) },
        { caption: 'Balance', amount: Number(payable_due ?? 0) === 0 ? '-' : INR(payable_due) },
        ...(seesProfit ? [{ caption: 'Your Profit', amount: INR(sale_profit) }] : []),
      ]}
      left={{ title: bills.edit_sale, onPress: onEdit, isLoading }}
      right={{ title: bills.view_invoice, onPress: onShowInvoice }}
    />
  );
}
