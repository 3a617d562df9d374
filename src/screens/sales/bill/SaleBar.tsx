import { StyleSheet, View } from 'react-native';

import { AtomButton } from '@/components/AtomButton';
import { FigureStrip } from '@/components/FigureStrip';
import { MoleculeActionBar } from '@/components/MoleculeActionBar';
import { RoundOffStrip } from '@/components/bill/RoundOffStrip';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { INR, isPermissionAllowed } from '@/core/values';
import { useAppSelector } from '@/store';

import { useSaleAmounts } from './useSaleAmounts';

export const SaleRoundOff = () => <RoundOffStrip amount={useSaleAmounts().roundOff} />;

/** What the open bill comes to, and its "Save". */
export function SaleSaveBar({ onSave, isBusy }: { onSave: () => void; isBusy: boolean }) {
  const { payable } = useSaleAmounts();
  const isChallan = useAppSelector(({ addSale }) => addSale.sale_detail.sale_is_challan);
  return (
    <MoleculeActionBar
      caption={`${isChallan ? 'Net' : 'Payable'} amount`}
      amount={INR(payable, 0) ?? ''}
      button={{ title: ovStrings.btn_save, onPress: onSave, isLoading: isBusy }}
    />
  );
}

type ViewBarProps = { onEdit: () => void; onShowInvoice: () => void; isLoading: boolean };

/** What a saved sale came to, what is left of it, and what can be done with it. */
export function SaleViewBar({ onEdit, onShowInvoice, isLoading }: ViewBarProps) {
  const { bills } = ovStrings;
  const { payable } = useSaleAmounts();
  const { payable_due, sale_profit } = useAppSelector(({ addSale }) => addSale.sale_detail);
  const seesProfit = useAppSelector(() => isPermissionAllowed('sale_profit_view'));
  const figures = [
    { caption: 'Payable', amount: INR(payable) },
    { caption: 'Balance', amount: Number(payable_due ?? 0) === 0 ? '-' : INR(payable_due) },
    ...(seesProfit ? [{ caption: 'Your Profit', amount: INR(sale_profit) }] : []),
  ];
  return (
    <View>
      <FigureStrip figures={figures} ground={themeColors.yellowLight} />
      <View style={styles.buttons}>
        <View style={styles.half}>
          <AtomButton state="outline" title={bills.edit_sale} onPress={onEdit} isLoading={isLoading} />
        </View>
        <View style={styles.half}>
          <AtomButton state="primary" title={bills.view_invoice} onPress={onShowInvoice} />
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingVertical: 8, backgroundColor: themeColors.light },
  half: { flex: 1 },
});
