/*
 * Lays out the amounts of the open sale in one of two forms, which the view mode decides. A viewed
 * sale shows what is payable and its payments. Any other mode shows the invoice amount, with entry
 * of the bill discount, returns, a charge and, where allowed, the profit. The calculated figures
 * come from useSaleAmounts, the stored ones from the sale in the store.
 */
import { BillAmounts, billAmountFont } from '@/components/bill/BillAmounts';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { INR, isPermissionAllowed, readAmount, roundOffDecimals } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';
import { BillPayments } from '@/screens/payments';
import { useAppSelector } from '@/store';
import { Mode } from '@/store/modes';

import { SaleBillDiscount } from './SaleBillDiscount';
import { SaleInvoiceAmounts } from './SaleInvoiceAmounts';
import { useSaleAmounts } from './useSaleAmounts';

type Props = { hasReturns: boolean; openCharge: () => void };

/** All that stands below the lines. */
export function SaleAmounts({ hasReturns, openCharge }: Props) {
  const { bills } = ovStrings;
  const mode = useAppSelector(({ addSale }) => addSale.view_mode);
  const detail = useAppSelector(({ addSale }) => addSale.sale_detail);
  const payments = useAppSelector(({ addSale }) => addSale.all_payments);
  // The selector ignores the state that it is given. It asks for the permission anew as the store
  // changes, and the answer causes a new drawing only when it differs.
  const seesProfit = useAppSelector(() => isPermissionAllowed('sale_profit_view'));
  // The profit may be negative: -12 is drawn in red, while 0 and above keep the usual colour.
  const { invoice, payable, profit } = useSaleAmounts();
  const isViewed = mode === Mode.view;
  // An adjustment keeps the row for returns in place even where hasReturns is false, so that it
  // can still be opened and changed. With hasReturns false, an adjustment of 50 shows the row and
  // one of 0 hides it.
  const { sale_return_adjustment_amount: adjustment, custom_charge } = detail;

  return (
    <>
      {!isViewed && <SaleBillDiscount />}
      <BillAmounts
        label={isViewed ? 'Payable Amount' : 'Invoice Amount'}
        amount={isViewed ? INR(payable, 0) : INR(invoice)}
        totals={<SaleInvoiceAmounts mode={mode} />}
        returns={
          !isViewed &&
          (hasReturns || readAmount(adjustment) !== 0) && {
            label: bills.sale_return,
            amount: adjustment,
            onPress: () => openRoute(SalesScreens.ScrAdjustSaleReturn),
          }
        }
        charge={!isViewed && { amount: custom_charge, onPress: openCharge }}
      >
        {isViewed && <BillPayments payments={payments} paid={detail.paid_amount} fromScreen={SalesScreens.ScrAddSales} />}
        {!isViewed && !detail.sale_is_challan && seesProfit && (
          <MoleculeAccordion
            label="Sale Profit"
            valueText={INR(roundOffDecimals(profit))}
            rhsTextStyle={billAmountFont(profit < 0 ? themeColors.red : undefined)}
            removeChevron
          />
        )}
      </BillAmounts>
    </>
  );
}
