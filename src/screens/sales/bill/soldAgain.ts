import { lineContext } from '@/core/sales/lineContext';
import { priced, typedOf, withDiscount, withRate, withTyped } from '@/core/sales/linePrice';
import { readAmount, roundOffDecimals } from '@/core/values/money';
import type { SaleLine, SaleState } from '@/store/addSale';
import type { BillPaymentForm } from '@/store/billPayment';

import { ownPacksOf, withFree, withoutEmpty } from '../line/freePacks';
import { asSavedLine } from './savedSale';

// A sale is typed again, as the answer to its save was lost. The first try can have taken the last packs of a batch: then the
// same goods are offered from the next one, at another price, though the customer has paid the first.

/** How much they sell of each product, from whatever batches. What comes free depends on those. */
function goodsOf(lines: SaleLine[]) {
  const { isRetail, amounts } = lineContext();
  const sold: Record<string, number> = {};
  for (const line of lines) {
    const quantity = isRetail ? amounts.productQuantity(line) : ownPacksOf(line);
    sold[line.medicine_id!] = roundOffDecimals((sold[line.medicine_id!] ?? 0) + quantity, 6);
  }
  return sold;
}

/** Ids, which are numbers, stand in their order. */
export const goodsText = ({ products_sold }: Pick<SaleState, 'products_sold'>) => JSON.stringify(goodsOf(products_sold));

/** The line as it was sent, but for the price that was typed since. */
function asSent(sent: SaleLine, again: SaleLine): SaleLine {
  const context = lineContext();
  const { rate, discount, scheme } = typedOf(again);
  let line = asSavedLine(sent);
  // Without the former bill discount.
  if (again.bill_discount) line = withDiscount(line, sent.product_discount, context);
  if (rate !== undefined) line = withRate(line, rate, context);
  if (discount !== undefined) line = withDiscount(line, discount, context);
  if (scheme) line = withTyped(line, { scheme }, context);
  return again.bill_discount ? priced(line, context, again.bill_discount) : line;
}

const freeOf = (lines: SaleLine[]) => lines.reduce((sum, line) => sum + readAmount(line.sale_transaction_free_quantity), 0);

/** The lines with the free packs that were typed since. Their batches can be empty by now: what is more comes from that of today. */
function withFreeAgain(sent: SaleLine[], typed: SaleLine[]) {
  let left = freeOf(typed);
  if (!typed.some((line) => line.typed?.free) || left === freeOf(sent)) return sent;
  const lines = sent.map((line) => {
    const free = Math.min(left, freeOf([line]));
    left -= free;
    return withFree(line, free);
  });
  const rest = { ...typed.at(-1)!, sale_transaction_quantity: 0, sale_transaction_free_quantity: 0 };
  return withoutEmpty(left > 0 ? [...lines, withFree(rest, left)] : lines, lineContext());
}

/** Lines that say the same goods are as they were sent, but for what was typed in them. */
export function linesAgain({ products_sold: typed, is_discount_in_percent }: SaleState, sent: SaleLine[]): SaleLine[] {
  const [goods, goodsBefore] = [goodsOf(typed), goodsOf(sent)];
  const lines = typed.flatMap((line) => {
    if (goods[line.medicine_id!] !== goodsBefore[line.medicine_id!]) return line;
    const [own, before] = [typed, sent].map((all) => all.filter(({ medicine_id }) => medicine_id === line.medicine_id));
    return line === own[0]
      ? withFreeAgain(
          before.map((former, place) => asSent(former, own[place] ?? line)),
          own,
        )
      : [];
  });
  if (is_discount_in_percent) return lines;
  // So many rupees are another part of another sum.
  const context = lineContext();
  const [sum, sumNow] = [typed, lines].map((all) => context.amounts.calculateSumOverallDiscount(all));
  return lines.map((line) =>
    line.bill_discount ? priced(line, context, roundOffDecimals((line.bill_discount * sum) / sumNow)) : line,
  );
}

/** What was paid for the bill as it was typed: all of it, or an amount. */
export function paidAgain(form: BillPaymentForm, payable: number): BillPaymentForm {
  const { payment_total_amount: total, payment_amount = 0, sale_due_date } = form;
  if (!total || total === payable) return form;
  const amount = payment_amount >= total ? payable : Math.min(payment_amount, payable);
  return {
    ...form,
    payment_total_amount: payable,
    payment_amount: amount,
    sale_due_date: amount < payable ? sale_due_date : undefined,
  };
}
