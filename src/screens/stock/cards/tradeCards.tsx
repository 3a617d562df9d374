/*
 * Turns purchases, sales, stock movements and distributors into `DetailCard` entries. Each
 * component maps the fields of its record to the card's head, texts and columns, with the small
 * formatters at the top giving dates and percentages one form. Purchases and sales end in a
 * `GainBand`, shown under separate permissions. Where a card can be opened, its "View Now" link
 * hands the whole record back through `onItemClicked`.
 */
import type { StockDistributor, StockEvent, StockPurchase, StockSale } from '@/api/stockDetails';
import { AtomPill } from '@/components/AtomPill';
import { themeColors } from '@/core/theme';
import { customMoment, INR, isPermissionAllowed, rateOrDash, readAmount, shownPercent } from '@/core/values';
import { useAppSelector } from '@/store';
import { isRetailer, UserRole } from '@/store/business';

import { CardParty, DetailCard } from './DetailCard';
import { GainBand } from './GainBand';

/**
 * Generic over the record, so the callback receives the same type as `data`. Leaving out
 * `onItemClicked` removes the "View Now" link.
 */
type Props<Row> = { data: Row; onItemClicked?: (row: Row) => void };

/**
 * Gives 5 March 2024 as "05-Mar-24", and an empty text when `customMoment` yields nothing.
 */
const day = (date?: string | null) => customMoment(date)?.format('DD-MMM-YY') ?? '';
/**
 * Month and year only, as in "Expiry Date: 03/24". The label stays even when there is no date to
 * follow it.
 */
const expiry = (date?: string) => `Expiry Date: ${customMoment(date)?.format('MM/YY') ?? ''}`;
/**
 * Zero is treated like a missing value and gives an empty text.
 */
const percent = (value?: number | null) => (value ? `${value}% ` : '');

/** A batch of the product as it was bought. */
export function CardStockPurchase({ data, onItemClicked }: Props<StockPurchase>) {
  // Hides the purchase rate, the net rate and the margin band together.
  const seesMargin = useAppSelector(() => isPermissionAllowed('stock_margin_view'));
  // `free` is tested against `undefined` and `null`, not for truth, so a known zero is still
  // shown: 10 with 2 free reads "10 :: 2", 10 with 0 free reads "10 :: 0", and 10 with no free
  // quantity reads "10 packs".
  const { purchase_transaction_quantity: quantity, purchase_transaction_free_quantity: free, margin } = data;
  return (
    <DetailCard
      head={
        <CardParty
          name={data.distributor_name}
          isDistributor
          isVerified={data.is_verified}
          captions={[data.distributor_gstin && `GSTIN: ${data.distributor_gstin}`]}
        />
      }
      action={`Date: ${day(data.purchase_invoice_date)}`}
      onView={onItemClicked && (() => onItemClicked(data))}
      viewed={data.purchase_invoice_no}
      left={[data.purchase_invoice_no, data.purchase_type || '-']}
      right={[data.batch_no, expiry(data.batch_expiry_date)]}
      columns={[
        { caption: 'Mrp Rate', value: INR(data.batch_mrp ?? null) },
        ...(seesMargin
          ? [
              { caption: 'Purc Rate', value: rateOrDash(data.batch_purchase_rate) },
              { caption: 'Net Rate', value: INR(data.batch_net_rate ?? null) },
            ]
          : []),
        { caption: 'Quantity', value: free === undefined || free === null ? `${quantity} packs` : `${quantity} :: ${free}` },
      ]}
    >
      {seesMargin && <GainBand caption="Margin" gain={margin} text={percent(margin)} />}
    </DetailCard>
  );
}

/** The packs and the loose units beside them; a distributor sells packs only. */
function soldText({ number_of_packs, loose_units }: StockSale, isRetail: boolean) {
  // Here zero packs give an empty text, not "0 packs".
  if (!isRetail) return number_of_packs ? `${number_of_packs} packs` : '';
  // Three packs and 5 loose units read "3 :: 5"; without a loose figure just "3" is left, the trim
  // removing the trailing space. A loose count of 0 is a number and is kept, as "3 :: 0".
  return `${number_of_packs ?? ''} ${typeof loose_units === 'number' ? `:: ${loose_units}` : ''}`.trim();
}

/**
 * A sale of the product with its customer, rates and profit. The role and the permission act
 * apart: an employee loses the Discount column, while the profit band depends on
 * `sale_profit_view`.
 */
export function CardStockSales({ data, onItemClicked }: Props<StockSale>) {
  const business = useAppSelector((state) => state.business.business);
  const seesProfit = useAppSelector(() => isPermissionAllowed('sale_profit_view'));
  // The profit text joins whichever parts are present: 40 with 20 percent gives the rupee amount
  // followed by "(20%)". Zero or missing parts are filtered out, so no stray space or empty
  // bracket is left, while the band still takes its colour from `profit`.
  const { profit, profit_percentage, sale_transaction_item_discount: discount } = data;
  return (
    <DetailCard
      head={
        <CardParty
          name={data.customer_name}
          captions={[data.customer_mobile_number && `Mobile: ${data.customer_mobile_number}`]}
        />
      }
      action={`Date: ${day(data.sale_invoice_date)}`}
      onView={onItemClicked && (() => onItemClicked(data))}
      viewed={data.sale_invoice_no}
      left={[data.sale_invoice_no, data.sale_type || '-']}
      right={[data.batch_no, expiry(data.batch_expiry_date)]}
      columns={[
        { caption: 'Mrp Rate', value: INR(data.batch_mrp ?? null) },
        { caption: 'Sale Rate', value: INR(data.net_sale_rate ?? null) },
        ...(business.business_user_role_id === UserRole.employee
          ? []
          : [{ caption: 'Discount', value: readAmount(discount) ? String(shownPercent(discount)) : '-' }]),
        { caption: 'Quantity', value: soldText(data, isRetailer(business)) },
      ]}
    >
      {seesProfit && (
        <GainBand
          caption="Profit"
          gain={profit}
          text={[profit && INR(profit), profit_percentage && `(${profit_percentage}%)`].filter(Boolean).join(' ')}
        />
      )}
    </DetailCard>
  );
}

/** One movement of the stock. */
export function CardStockTimeline({ data, onItemClicked }: Props<StockEvent>) {
  // A party name that is empty or "-" drops the head entirely. A credit other than zero wins over
  // the debit: 5 reads "5 Cr" in green; otherwise the debit is shown in red, falling back to "0
  // Dr".
  const { party_name, party_type, credit, debit } = data;
  // A movement with none of these four ids has nothing to open, so its link is left out even when
  // the caller passes `onItemClicked`.
  const hasDocument = data.sale_id || data.purchase_id || data.sale_return_id || data.purchase_return_id;
  return (
    <DetailCard
      head={
        !party_name || party_name === '-' ? null : (
          <CardParty
            name={party_name}
            isDistributor={party_type === 'Distributor'}
            captions={[data.party_mobile_number && `Mobile: ${data.party_mobile_number}`]}
          />
        )
      }
      action={
        <AtomPill
          text={data.txn_type}
          color={data.txn_type_color}
          fontProperty={{ fontTheme: 'headline_5', customStyle: { color: themeColors.light } }}
        />
      }
      onView={hasDocument && onItemClicked ? () => onItemClicked(data) : undefined}
      viewed={data.invoice_no}
      left={[data.invoice_no ?? '-', 'Txn Number']}
      right={[data.batch_no, expiry(data.batch_expiry_date)]}
      columns={[
        { caption: 'Txn Date', value: data.txn_date },
        {
          caption: 'Credit/Debit',
          value: credit ? `${credit} Cr` : `${debit ?? 0} Dr`,
          color: credit ? themeColors.green : themeColors.red,
        },
        { caption: 'Balance', value: String(data.balance ?? '') },
      ]}
    />
  );
}

/** Who delivers the product. */
export const CardStockDistributor = ({ data }: { data: StockDistributor }) => (
  <DetailCard
    head={
      <CardParty
        name={data.distributor_name}
        isDistributor
        isVerified={data.is_verified}
        captions={[
          data.distributor_address,
          data.distributor_mobile_number && `Contact: ${data.distributor_mobile_number}`,
          data.distributor_gstin && `GSTIN: ${data.distributor_gstin}`,
        ]}
      />
    }
    columns={[
      { caption: 'Credit Days', value: data.credit_days ? `${data.credit_days} days` : '-' },
      { caption: 'Last Update', value: day(data.last_updated) },
    ]}
  />
);
