import { useState } from 'react';

import { AtomButton } from '@/components/AtomButton';
import { BillDiscount } from '@/components/bill/BillDiscount';
import { billDiscountOf, withoutBillDiscount, withSpreadDiscount, withTypedDiscount } from '@/core/sales/billDiscount';
import { showFailure } from '@/core/messages';
import { readRights, refusalOf } from '@/core/refusals';
import { changeSale, currentSale } from '@/core/sales/changeSale';
import { lineContext, useLineContext } from '@/core/sales/lineContext';
import { ovStrings } from '@/core/strings';
import { askUser } from '@/core/userQuestion';
import { INR, readAmount, shownPercent } from '@/core/values';
import { useAppSelector } from '@/store';

/** Brings the typed discount into the lines. Who may give none loses it again, and is told so. */
async function applyDiscount() {
  // Limits that the owner has lifted since would cut it without a word.
  if (lineContext().isRangeHeld) await readRights();
  const refusal = refusalOf('discounts');
  showFailure(refusal);
  changeSale(refusal ? withoutBillDiscount : (sale) => withSpreadDiscount(sale));
  return !refusal;
}

const discountText = ({ percent, rupees }: ReturnType<typeof billDiscountOf>) =>
  `${shownPercent(percent)}% (${INR(readAmount(rupees))})`;

/** Before the payment: a discount that was typed counts only once it is applied. False where the user goes back to it. */
export async function settleDiscount() {
  const discount = billDiscountOf(currentSale());
  if (!readAmount(discount.percent)) return true;
  const answer = await askUser({
    title: 'Apply the discount?',
    text: `${discountText(discount)} off the bill is typed, but not applied to the products yet.`,
    left: 'Save without it',
    right: 'Apply',
  });
  if (answer === 'left') changeSale(withoutBillDiscount);
  return answer === 'right' ? applyDiscount() : answer === 'left';
}

/** Gives the open sale a discount. It is an aid to entry: only what has gone into the lines is saved. */
export function SaleBillDiscount() {
  const { bills } = ovStrings;
  const products_sold = useAppSelector(({ addSale }) => addSale.products_sold);
  const sale_detail = useAppSelector(({ addSale }) => addSale.sale_detail);
  const is_discount_in_percent = useAppSelector(({ addSale }) => addSale.is_discount_in_percent);
  const { amounts } = useLineContext();
  const discount = billDiscountOf({ products_sold, sale_detail, is_discount_in_percent }, amounts);
  const { percent, rupees } = discount;
  const [isOpen, setIsOpen] = useState(readAmount(percent) !== 0);
  const [canApply, setCanApply] = useState(true);

  const type = (inPercent: boolean) => (text: string) => {
    setCanApply(true);
    changeSale((sale) => withTypedDiscount(sale, text, inPercent));
  };

  const apply = () => {
    setCanApply(false);
    void applyDiscount();
  };

  return (
    <BillDiscount
      isOpen={isOpen}
      onToggle={() => setIsOpen(!isOpen)}
      summary={readAmount(percent) ? discountText(discount) : undefined}
      percent={{ title: bills.percentage, placeholder: 'Disc in %', value: percent, onChange: type(true) }}
      rupees={{ title: bills.amount, placeholder: 'Disc in Rs', value: rupees, onChange: type(false) }}
    >
      <AtomButton state={canApply ? 'primary' : 'disabled'} title="Apply to Products" onPress={apply} />
    </BillDiscount>
  );
}
