import { useState } from 'react';

import { AtomButton } from '@/components/AtomButton';
import { BillDiscount } from '@/components/bill/BillDiscount';
import { billDiscountOf, withoutBillDiscount, withSpreadDiscount, withTypedDiscount } from '@/core/sales/billDiscount';
import { changeSale } from '@/core/sales/changeSale';
import { SalesAnalytics, salesBusinessType } from '@/core/sales/SalesAnalytics';
import { ifAllowed } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { INR, isPermissionAllowed, readAmount } from '@/core/values';
import { useAppSelector } from '@/store';

/** Gives the open sale a discount. It is an aid to entry: only what has gone into the lines is saved. */
export function SaleBillDiscount() {
  const { bills } = ovStrings;
  const products_sold = useAppSelector(({ addSale }) => addSale.products_sold);
  const sale_detail = useAppSelector(({ addSale }) => addSale.sale_detail);
  const is_discount_in_percent = useAppSelector(({ addSale }) => addSale.is_discount_in_percent);
  const amounts = new SalesAnalytics(useAppSelector(salesBusinessType));
  const { percent, rupees } = billDiscountOf({ products_sold, sale_detail, is_discount_in_percent }, amounts);
  const [isOpen, setIsOpen] = useState(readAmount(percent) !== 0);
  const [canApply, setCanApply] = useState(true);

  const type = (inPercent: boolean) => (text: string) => {
    setCanApply(true);
    changeSale((sale) => withTypedDiscount(sale, text, inPercent));
  };

  const spread = ifAllowed('discounts', () =>
    changeSale((sale) => withSpreadDiscount(sale)),
  );
  const apply = () => {
    setCanApply(false);
    if (isPermissionAllowed('is_sale_discount_locked')) changeSale(withoutBillDiscount);
    spread();
  };

  return (
    <BillDiscount
      isOpen={isOpen}
      onToggle={() => setIsOpen(!isOpen)}
      summary={readAmount(percent) ? `${percent}% (${INR(readAmount(rupees))})` : undefined}
      percent={{ title: bills.percentage, placeholder: 'Disc in %', value: percent, onChange: type(true) }}
      rupees={{ title: bills.amount, placeholder: 'Disc in Rs', value: rupees, onChange: type(false) }}
    >
      <AtomButton state={canApply ? 'primary' : 'disabled'} title="Apply to Products" onPress={apply} />
    </BillDiscount>
  );
}
