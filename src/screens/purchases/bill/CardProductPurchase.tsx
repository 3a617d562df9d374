import { memo } from 'react';
import { createSelector } from '@reduxjs/toolkit';

import { BillLineCard, type LineFigure, type LineResult } from '@/components/bill/BillLineCard';
import { billDay } from '@/core/bills/firstPayment';
import { withoutLine } from '@/core/bills/linePlaces';
import { changePurchaseLines } from '@/core/purchases/changePurchase';
import { PurchasesAnalytics } from '@/core/purchases/PurchasesAnalytics';
import { salesBusinessType } from '@/core/sales/SalesAnalytics';
import { themeFontFamily } from '@/core/theme';
import { getNumberOfPacksText, INR, isPermissionAllowed, readAmount, roundOffDecimals } from '@/core/values';
import { useAppSelector, type RootState } from '@/store';
import type { PurchaseLine, PurchaseState } from '@/store/addPurchase';
import { isRetailer } from '@/store/business';
import { Mode } from '@/store/modes';

const amounts = new PurchasesAnalytics();

/** The four figures of a line under its batch. */
export function purchaseLineFigures(line: PurchaseLine, withGst: boolean): LineFigure[] {
  const free = readAmount(line.purchase_transaction_free_quantity);
  const discount = roundOffDecimals(readAmount(line.purchase_transaction_item_discount));
  const scheme = readAmount(line.purchase_transaction_scheme);
  const schemeQuantity = readAmount(line.purchase_transaction_scheme_quantity);
  return [
    {
      label: 'Purchase Qty',
      value: getNumberOfPacksText(readAmount(line.purchase_transaction_quantity)),
      note: free !== 0 && `${free} free`,
    },
    { label: 'Rate', value: INR(line.purchase_transaction_rate), note: discount ? `-${discount}% disc` : '-' },
    {
      label: 'Scheme',
      value: schemeQuantity > 0 ? `${schemeQuantity} + ${readAmount(line.purchase_transaction_scheme_free_quantity)}` : '-',
      note: scheme !== 0 && `-${scheme}%`,
    },
    {
      label: 'Amount',
      value: INR(amounts.productPrice(line)),
      valueStyle: { fontFamily: themeFontFamily.semi_bold },
      note: withGst && `${readAmount(line.batch_gst_rate)}% gst`,
    },
  ];
}

type Bill = Pick<PurchaseState['purchase_detail'], 'purchase_bill_discount' | 'purchase_with_gst'>;

/** What a pack really costs, and what selling it leaves. */
export function purchaseLineMargin(line: PurchaseLine, bill: Bill, business_type_id: number): LineResult {
  const netRate = amounts.productNetRate(line, bill.purchase_bill_discount, bill.purchase_with_gst);
  const margin = amounts.productProfitMargin(line, netRate, { business_type_id });
  return {
    label: `Net Rate: ${INR(netRate)}`,
    value: 'Margin:',
    amount: margin ? `${margin}%` : '-',
    isLoss: margin < 0,
  };
}

/**
 * "Sale rate ₹29.90 → ₹26.58", where the line changes what the shop asks for a pack: of a batch that it has, and no later bill
 * has priced.
 */
export function rateChange(line: PurchaseLine, { businessType, day }: Pick<LineTerms, 'businessType' | 'day'>) {
  const { batch_id, priced_on, as_read } = line;
  const sellsToPatients = isRetailer({ business_type_id: businessType });
  const [before, now] = [as_read, line].map((of) =>
    readAmount(sellsToPatients ? of?.batch_sale_rate : of?.batch_price_to_retailer),
  );
  const isMade = Boolean(batch_id) && before > 0 && now > 0 && before !== now && !(day && priced_on && day < priced_on);
  return isMade && `${sellsToPatients ? 'Sale rate' : 'Price to retailer'} ${INR(before)} → ${INR(now)}`;
}

const deleteLine = (line: PurchaseLine) => changePurchaseLines((lines) => withoutLine(lines, line));

/** What the figures of all lines depend on. */
type LineTerms = Bill & { businessType: number; day?: string; isViewed: boolean; showsMargin: boolean };

const selectTerms = createSelector(
  [
    salesBusinessType,
    ({ addPurchase }: RootState) => addPurchase.view_mode === Mode.view,
    ({ addPurchase }: RootState) => Boolean(addPurchase.purchase_detail.purchase_with_gst),
    ({ addPurchase }: RootState) => addPurchase.purchase_detail.purchase_bill_discount,
    ({ addPurchase }: RootState) =>
      !addPurchase.purchase_detail.purchase_is_challan && isPermissionAllowed('purchase_margin_view'),
    ({ addPurchase }: RootState) => billDay(addPurchase.purchase_detail.purchase_invoice_date),
  ],
  (businessType, isViewed, purchase_with_gst, purchase_bill_discount, showsMargin, day): LineTerms => ({
    businessType,
    isViewed,
    purchase_with_gst,
    purchase_bill_discount,
    showsMargin,
    day,
  }),
);

/** Of the bill's header the lines hear only what their figures need: the rest changes with each key stroke. */
export const useLineTerms = () => useAppSelector(selectTerms);

type Props = {
  line: PurchaseLine;
  terms: LineTerms;
  isLast: boolean;
  /** Must stay the same function, or every change of the bill draws all lines again. */
  onEdit: (line: PurchaseLine) => void;
};

/** One line of the open purchase. */
export const CardProductPurchase = memo(function CardProductPurchase({ line, terms, isLast, onEdit }: Props) {
  return (
    <BillLineCard
      line={line}
      figures={purchaseLineFigures(line, terms.purchase_with_gst === true)}
      note={rateChange(line, terms)}
      result={terms.showsMargin && purchaseLineMargin(line, terms, terms.businessType)}
      isLast={isLast}
      opensPicture
      edits={terms.isViewed ? undefined : { onEdit: () => onEdit(line), onDelete: () => deleteLine(line) }}
    />
  );
});
