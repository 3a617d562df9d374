import { useEffect, useEffectEvent, useRef, useState } from 'react';
import dayjs from 'dayjs';

import { getMedicineDetails } from '@/api/medicines';
import { getStockBatches, type Product, type StockBatch } from '@/api/stock';
import { useLatest } from '@/core/hooks/useLatest';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { billAsked, currentSale } from '@/core/sales/changeSale';
import { getExistingBatches } from '@/core/sales/existingBatches';
import { useLineContext } from '@/core/sales/lineContext';
import { areBilledAlike, priced, quantitiesOf, typedOf, withDiscount, withOffer } from '@/core/sales/linePrice';
import { saleBuyer } from '@/core/sales/saleCustomer';
import { readAmount, type Amount } from '@/core/values';
import { SalesScreens } from '@/navigation/routes';
import type { Identifier } from '@/store/types';

import { followedScheme } from './freePacks';
import { DiscountType, isDiscountFixed, withBatchesAgain, withLooseUnits, type LineForm } from './saleLine';
import { renewLines } from './saleOffers';
import { useLineTyping } from './useLineTyping';

export type Opening = {
  /** A found product or batch, or a copy of the line to be changed. */
  product: LineForm;
  /** The route of the opener: only the sale screen has a line changed. */
  fromScreen: string;
  /** The place of that line on the bill. */
  product_index?: number;
};

type Owner = { onFailure: (message: string, isRed?: boolean) => void; onNote: (message: string) => void };

const hasStock = ({ is_in_stock, is_stock_in_out }: Product) => Boolean(is_in_stock && is_stock_in_out);

/** A line carries the figures of its batch where a product has those of the whole item. */
const productOfLine = (line: LineForm): Product => ({
  ...line,
  number_of_packs: undefined,
  loose_units: undefined,
  expired_qty: undefined,
  batch_expiry_date: undefined,
  is_expired: undefined,
});

const invoiceDate = () => {
  const { sale_invoice_date } = currentSale().sale_detail;
  return sale_invoice_date ? dayjs(sale_invoice_date).format('YYYY-MM-DD') : undefined;
};

/** What a request for batches says of the open bill. `line` is the one for which they are meant. */
export function batchesQuery(line: LineForm) {
  const sale = currentSale();
  const { stock_id, is_in_stock } = line;
  return {
    stock_id,
    is_in_stock,
    ...saleBuyer(),
    existing_batches: getExistingBatches({ ...line, batch_id: line.batch_id ?? '' }, sale),
    invoice_date: invoiceDate(),
    ...billAsked(),
  };
}

const areOfOne = (one: LineForm, other: LineForm) => one.batch_id === other.batch_id && areBilledAlike(one, other);

/** A line without its batch has no price: a found product can come with that of its last sale. */
const unpriced = (item: Product): LineForm => ({
  ...item,
  batch_id: undefined,
  typed: {},
  sale_transaction_rate: undefined,
  sale_transaction_item_discount: undefined,
});

/** The line being edited, where its batches come from, and what each field does to it. */
export function useSaleLine({ product: given, fromScreen, product_index }: Opening, { onFailure, onNote }: Owner) {
  const isFromBill = fromScreen === SalesScreens.ScrAddSales;
  const context = useLineContext();
  const [isEditing, setIsEditing] = useState(isFromBill);
  const [product, setProduct] = useState<Product>(isFromBill ? productOfLine(given) : given);
  // Whose batches are offered for a new line.
  const [stock, setStock] = useState(!isFromBill && hasStock(given) ? given : undefined);
  const [line, setLine] = useState<LineForm>(() => (isFromBill ? given : unpriced(given)));
  const [isLifo, setIsLifo] = useState(false);
  const [discountType, setDiscountType] = useState<DiscountType>(DiscountType.percent);
  const [isDiscountOpen, setIsDiscountOpen] = useState(isFromBill && readAmount(given.sale_transaction_item_discount) !== 0);
  const [loadFailure, setLoadFailure] = useState<string>();
  const batches = useNewestReply();
  const details = useNewestReply();

  const typing = useLineTyping(line, setLine, isEditing ? product_index : undefined, context);
  const anew = (item: Product, old: LineForm) => ({ ...unpriced(item), ...quantitiesOf(old) });

  const follow = (offered: StockBatch[]) => {
    const notice = renewLines(offered, context);
    if (notice) onNote(notice);
  };
  /** A new line starts with the first batch, or with the one that is asked for. What was typed before stays. */
  const takeBatches = (offered: StockBatch[], item: Product, batch_id?: Identifier) => {
    follow(offered);
    const wanted = offered.find((batch) => batch.batch_id === batch_id);
    const chosen = wanted ?? offered[0];
    // It was sold out or deleted meanwhile, and this one can have another price.
    if (batch_id !== undefined && chosen && !wanted) onNote(`Billed from another batch: ${chosen.batch_no}`);
    if (readAmount(chosen?.sale_transaction_item_discount)) setIsDiscountOpen(true);
    setLine((old) => ({ ...(chosen ? withOffer(old, chosen, context) : anew(item, old)), batches: offered }));
  };
  const latestTake = useLatest(takeBatches);

  const loadBatches = (item: Product, order = isLifo, batch_id?: Identifier) => {
    const request = getStockBatches({
      stock_id: item.stock_id,
      is_in_stock: item.is_in_stock,
      batch_order: order ? 'LIFO' : 'FIFO',
      is_stock_transfer: false,
      ...saleBuyer(),
      invoice_date: invoiceDate(),
      ...billAsked(),
    });
    void batches.ask(request, ({ statusCode, data, message }) => {
      setLoadFailure(statusCode === 200 ? undefined : message);
      if (statusCode === 200) latestTake.current(data.batches ?? [], item, batch_id);
    });
  };

  const takeBatchesAgain = (offered: StockBatch[]) => {
    follow(offered);
    setLine((old) => withBatchesAgain(old, offered, context));
  };

  const loadForEdited = () => {
    const request = getStockBatches({
      ...batchesQuery(given),
      batch_order: isLifo ? 'LIFO' : 'FIFO',
      is_stock_transfer: false,
    });
    void batches.ask(request, ({ statusCode, data, message }) => {
      if (statusCode === 200) takeBatchesAgain(data.batches ?? []);
      else onFailure(message);
    });
  };

  const refreshProduct = (known = product) => {
    void details.ask(getMedicineDetails(known.medicine_id, billAsked()), ({ statusCode, data, message }) => {
      if (statusCode !== 200) return onFailure(message, false);
      // The record of a product without batches has no expiry, and the one known may be of a batch that is gone.
      const fresh = { ...known, batch_expiry_date: undefined, ...data.product };
      const { min_sale_discount, max_sale_discount } = fresh;
      setProduct(fresh);
      setLine((old) => (old.batch_id === undefined ? old : priced({ ...old, min_sale_discount, max_sale_discount }, context)));
    });
  };

  const start = useEffectEvent(() => {
    if (isFromBill) {
      loadForEdited();
      refreshProduct();
    } else if (stock) {
      loadBatches(stock);
      // A product out of the customer's last sales comes without its stock.
      if (given.number_of_packs == null) refreshProduct();
    }
  });
  useEffect(() => start(), []);

  /** The other order begins anew, what was typed included. */
  const toggleOrder = () => {
    if (!stock) return;
    setIsLifo(!isLifo);
    setLine(unpriced(stock));
    loadBatches(stock, !isLifo);
  };
  /** How the line was when it left its batch on the bill, as which it comes back, and the discount that it took along. */
  const left = useRef<{ line: LineForm; discount?: Amount }>({ line: given });
  /** The line keeps its discount, and has the price of the other batch otherwise. */
  const changeBatch = (batch: StockBatch, offered: StockBatch[]) => {
    // A list still under way would put its own first batch in the place of this one.
    batches.forget();
    setLoadFailure(undefined);
    if (areOfOne(line, batch)) return takeBatchesAgain(offered);
    const isBack = isEditing && areOfOne(given, batch);
    const { discount } = typedOf(line);
    let next = isBack
      ? withBatchesAgain({ ...left.current.line, ...quantitiesOf(line) }, offered, context)
      : withOffer(line, batch, context, isEditing);
    // A rate that was typed there belongs to that batch.
    if (isBack && discount !== undefined && discount !== left.current.discount) next = withDiscount(next, discount, context);
    if (areOfOne(line, given)) left.current = { line, discount: typedOf(next).discount };
    setLine({ ...next, batches: offered });
  };
  /** After a correction of the batches themselves, which is one of the product's rack and stock, too. */
  const correctBatches = (offered: StockBatch[]) => {
    refreshProduct();
    takeBatchesAgain(offered);
  };
  /** A product with stock comes in the place of one without, or a first batch of that product. */
  const takeStock = (item: Product, batch_id?: Identifier) => {
    setStock(item);
    // At once: its details can be late or fail, and the bill gets this product.
    setProduct(item);
    setLine((old) => anew(item, old));
    loadBatches(item, isLifo, batch_id);
    refreshProduct(item);
  };
  const takeNewBatch = (batch: LineForm) => {
    takeStock({ ...product, expired_qty: undefined, ...batch }, batch.batch_id);
    setIsEditing(false);
  };
  const reload = () => {
    refreshProduct();
    if (isEditing) loadForEdited();
    else if (stock) loadBatches(stock, isLifo, line.batch_id);
  };

  return {
    /** As the bill will take it. */
    line: isEditing ? withLooseUnits(line, given) : line,
    product,
    scheme: followedScheme(line, context) ?? {},
    context,
    discountType,
    isEditing,
    isLifo,
    isDiscountFixed: isDiscountFixed(line, context),
    isDiscountOpen,
    /** There is nothing to bill: no batch, no fields. */
    isWithoutStock: !isEditing && !stock,
    /** A new line has no price before its batch is known. */
    isPriced: line.batch_id !== undefined,
    isLoading: batches.isSlow,
    loadFailure,
    loadAgain: () => {
      setLoadFailure(undefined);
      if (stock) loadBatches(stock, isLifo, line.batch_id);
    },
    ...typing,
    chooseDiscountType: setDiscountType,
    toggleDiscount: () => setIsDiscountOpen(!isDiscountOpen),
    toggleOrder,
    changeBatch,
    correctBatches,
    takeStock,
    takeNewBatch,
    reload,
  };
}

export type SaleLineState = ReturnType<typeof useSaleLine>;
