import { useState, type ReactNode } from 'react';
import Plus from 'lucide-react-native/icons/plus';

import { RowArrow } from '@/components/art/RowArrow';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { INR, isPermissionAllowed, roundOffDecimals } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import { Mode } from '@/store/modes';

import { SaleBillDiscount } from './SaleBillDiscount';
import { SaleInvoiceAmounts } from './SaleInvoiceAmounts';
import { SalePayments } from './SalePayments';
import { useSaleAmounts } from './useSaleAmounts';

const amountFont = (color: string = themeColors.black) => ({
  fontTheme: 'headline_3' as const,
  customStyle: { color, fontFamily: themeFontFamily.semi_bold },
});

const link = themeColors.secondary;

type Props = { hasReturns: boolean; openCharge: () => void; showFailure: (text: string) => void };

/** All that stands below the lines. */
export function SaleAmounts({ hasReturns, openCharge, showFailure }: Props) {
  const { bills } = ovStrings;
  const mode = useAppSelector(({ addSale }) => addSale.view_mode);
  const detail = useAppSelector(({ addSale }) => addSale.sale_detail);
  const seesProfit = useAppSelector(() => isPermissionAllowed('sale_profit_view'));
  const [isOpen, setIsOpen] = useState(false);
  const { invoice, payable, profit } = useSaleAmounts();
  const isViewed = mode === Mode.view;
  const { sale_return_adjustment_amount: adjustment, custom_charge } = detail;

  return (
    <>
      {!isViewed && <SaleBillDiscount showFailure={showFailure} />}
      <MoleculeAccordion
        label={isViewed ? 'Payable Amount' : 'Invoice Amount'}
        valueText={isViewed ? INR(payable, 0) : INR(invoice)}
        rhsTextStyle={amountFont()}
        isExpanded={isOpen}
        onExpand={() => setIsOpen(!isOpen)}
      />
      {isOpen && <SaleInvoiceAmounts mode={mode} />}
      {isViewed && <SalePayments />}
      {!isViewed && !detail.sale_is_challan && seesProfit && (
        <MoleculeAccordion
          label="Sale Profit"
          valueText={INR(roundOffDecimals(profit))}
          rhsTextStyle={amountFont(profit < 0 ? themeColors.red : undefined)}
          removeChevron
        />
      )}
      {!isViewed && (hasReturns || Boolean(Number(adjustment ?? 0))) && (
        <LinkRow
          label={bills.sale_return}
          value={Number(adjustment ?? 0) ? INR(adjustment) : ovStrings.adjust}
          mark={<RowArrow color={link} />}
          onPress={() => openRoute(SalesScreens.ScrAdjustSaleReturn)}
        />
      )}
      {!isViewed && (
        <LinkRow
          label={bills.custom_charge}
          value={Number(custom_charge ?? 0) ? INR(custom_charge) : ovStrings.add}
          mark={<Plus size={20} color={link} />}
          onPress={openCharge}
        />
      )}
    </>
  );
}

const LinkRow = ({ label, value, mark, onPress }: { label: string; value?: string; mark: ReactNode; onPress: () => void }) => (
  <MoleculeAccordion label={label} valueText={value} mark={mark} onExpand={onPress} />
);
