import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { isUnanswered } from '@/api/fetchAPI';
import type { SaleRequest } from '@/api/sales';
import { allocateBatches } from '@/api/stock';
import { billDeed, firstBegun } from '@/core/bills/billDeed';
import { findDeeds } from '@/core/deeds/openDeeds';
import { useBusy } from '@/core/hooks/useBusy';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { nextTurn } from '@/core/nextTurn';
import { askAgain } from '@/core/refusals';
import { changeLines } from '@/core/sales/changeLines';
import { billAsked, currentSale } from '@/core/sales/changeSale';
import { getExistingBatches } from '@/core/sales/existingBatches';
import { lineContext } from '@/core/sales/lineContext';
import { withDiscount } from '@/core/sales/linePrice';
import { INR } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';
import type { SaleLine } from '@/store/addSale';

import { addAllocated, addLine, allocatedTo, replacedText, replaceLine, toSpread } from './billLines';
import { fits, inPercent, refusalOf, withNumbers, type LineForm } from './saleLine';
import type { SaleLineState } from './useSaleLine';

type Owner = { product_index?: number; onClose: () => void; onFailure: (message: string) => void };

const addToBill = (add: (lines: SaleLine[]) => SaleLine[]) => {
  changeLines(add);
  if (currentSale().products_sold.length === 1) void trackMarketingEvent(MarketingEvent.Sale_AddSale_Products_Added);
};

/** Typed again after a lost answer, its goods are missing from the shelf. */
function lostBillWith({ batch_id }: LineForm) {
  const own = billDeed('sale', firstBegun(currentSale()));
  return findDeeds('sale').find(({ id, shown_at, request }) => {
    const { products_sold } = request as SaleRequest;
    return id !== own && !shown_at && products_sold.some((sold) => String(sold.batch_id) === String(batch_id));
  });
}

/** The press that brings the line onto the bill, spread over several batches where one does not have enough. */
export function useLineSaving(sale: SaleLineState, { product_index, onClose, onFailure }: Owner) {
  const { context, isEditing } = sale;
  const { ask } = useNewestReply();
  // A second tap can come before the drawer is gone.
  const wasSaved = useRef(false);
  /** It waits for the batch, or for what the owner has allowed. */
  const [isPressed, setIsPressed] = useState<false | 'early' | 'allowed'>(false);

  const leave = async (allocation_response?: string) => {
    wasSaved.current = true;
    // The long bill beneath is drawn first, then the way back to it.
    await nextTurn();
    onClose();
    // This drawer is gone: the bill says what became of the quantity.
    openRoute(SalesScreens.ScrAddSales, allocation_response ? { allocation_response } : undefined);
  };

  const amountOf = (lines: SaleLine[]) => lines.reduce((sum, line) => sum + context.amounts.addSaleProductAmount(line), 0);

  /** Whose place the line takes, and what to ask for if it has to be spread beside the others. */
  const findPlace = (line: LineForm) => {
    const { products_sold } = currentSale();
    const at = isEditing ? product_index : undefined;
    const { line: asked, others } = toSpread(products_sold, line, at, context);
    return { at, asked, others: others.filter((other) => other !== undefined) };
  };

  /** Says why it cannot be billed. A limit that the owner has lifted since does not count. */
  const isRefused = (line: LineForm) => {
    const refusal = refusalOf(line, context, sale.discountType);
    if (!refusal) return false;
    const refuse = () => onFailure(refusal);
    const isLimit = refusal !== refusalOf(line, { ...context, isRangeHeld: false }, sale.discountType);
    if (isLimit) {
      void askAgain(
        () => !lineContext().isRangeHeld,
        () => setIsPressed('allowed'),
        refuse,
      );
    } else refuse();
    return true;
  };

  const [isSaving, allocate] = useBusy(async (typed: LineForm, { at, asked, others }: ReturnType<typeof findPlace>) => {
    const line = inPercent(typed, sale.discountType, context);
    const request = allocateBatches({
      batch_order: sale.isLifo ? 'LIFO' : 'FIFO',
      req_product: {
        batch_id: line.batch_id,
        qty_packs: line.qty_packs,
        qty_units: line.qty_units,
        stock_batches: line.batches,
        batch_price_to_retailer: line.batch_price_to_retailer,
        transfer_suggested_retail_price: line.transfer_suggested_retail_price,
        sale_transaction_item_discount: line.sale_transaction_item_discount,
        sale_transaction_quantity: asked.sale_transaction_quantity,
        sale_transaction_rate: line.sale_transaction_rate,
        sale_transaction_free_quantity: asked.sale_transaction_free_quantity,
      },
      existing_batches: getExistingBatches({ stock_id: line.stock_id, batch_id: '' }, { products_sold: others }),
      ...billAsked(),
    });
    await ask(request, ({ statusCode, data, message }) => {
      if (statusCode !== 200) {
        const lost = isUnanswered({ statusCode, message }) ? undefined : lostBillWith(line);
        return onFailure(
          lost ? `${message}. The rest may be sold already: please look for "${lost.line}" among the sales` : message,
        );
      }
      const { batches = [], allocation_response: notice } = data;
      const own = allocatedTo(currentSale().products_sold, batches, line, at, context);
      const billed = inPercent(typed, sale.discountType, context, own);
      if (isRefused(billed)) return undefined;
      addToBill((lines) => addAllocated(lines, batches, billed, at, context));
      // The drawer has told what it costs from one batch.
      const [now, beside] = [currentSale().products_sold, others].map(amountOf);
      return leave(notice && `${notice}, for ${INR(now - beside)}`);
    });
  });

  const save = () => {
    if (wasSaved.current) return;
    const typed = withNumbers(sale.applyScheme(), context);
    const place = findPlace(typed);
    if (!fits(typed, place.others, context)) {
      // How many percent some rupees are, and whether they may be given, is known once the batches are.
      if (!isRefused(withDiscount(typed, undefined, context))) allocate(typed, place);
      return;
    }
    const line = inPercent(typed, sale.discountType, context);
    if (isRefused(line)) return;
    const { at } = place;
    if (at === undefined) addToBill((lines) => addLine(lines, line, context));
    else changeLines((lines) => replaceLine(lines, at, line, context));
    if (isEditing) {
      void trackMarketingEvent(MarketingEvent.Sale_SelectBatch_Selected);
      void trackMarketingEvent(MarketingEvent.Sale_AddSale_Products_Edited);
    }
    void leave();
  };

  // On a slow line the quantity is typed before the batch has come: the press waits for it. What gives way to the line is told
  // only then, and the user presses again.
  const isAwaited = !isEditing && sale.line.batches === undefined && sale.loadFailure === undefined;
  const saveAwaited = useEffectEvent(() => {
    setIsPressed(false);
    const isTold = isPressed === 'early' && replacedText(currentSale().products_sold, sale.line, context);
    if (sale.loadFailure === undefined && !isTold) save();
  });
  useEffect(() => {
    if (isPressed && !isAwaited) void nextTurn().then(saveAwaited);
  }, [isPressed, isAwaited]);

  /** Saving takes time only where the batch is still to come or the quantity has to be spread. */
  return { isSaving: isSaving || isPressed !== false, save: isAwaited ? () => setIsPressed('early') : save };
}
