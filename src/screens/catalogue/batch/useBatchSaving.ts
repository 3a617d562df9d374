import { useEffect, useRef, useState } from 'react';

import { timeOuts } from '@/api/apiEndpoints';
import { addNewBatch, getStockBatches, updateBatch, type Batch } from '@/api/stock';
import { deedParty } from '@/core/deeds/openDeeds';
import { refuseChange } from '@/core/deeds/saveDeed';
import { useDeed } from '@/core/deeds/useDeed';
import { useBusy } from '@/core/hooks/useBusy';
import { useLatest } from '@/core/hooks/useLatest';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure, useSuccess } from '@/core/messages';
import { nextTurn } from '@/core/nextTurn';
import { changePurchaseLines, currentPurchase } from '@/core/purchases/changePurchase';
import { readAmount, toTitleCase } from '@/core/values';
import { rootNavigate } from '@/navigation/navigation';
import { PurchaseScreens, StockScreens } from '@/navigation/routes';
import { store } from '@/store';
import { Mode } from '@/store/modes';
import { selectStock } from '@/store/stock';

import { hasLocationField, isQuantityTyped, type BatchForm } from './batchForm';
import { convertForSaving } from './batchRates';
import type { BatchFormState, Opening } from './useBatchForm';
import { validateAddBatch } from './validateAddBatch';

/** "6 packs and 4 units of GF85277" */
function quantityLine({ number_of_packs, loose_units, batch_no }: Batch) {
  const units = readAmount(loose_units) ? ` and ${readAmount(loose_units)} units` : '';
  return `${readAmount(number_of_packs)} packs${units} of ${batch_no}`;
}

export type Owner = {
  /** With true after a save in the stock flow. */
  onClose?: (isSaved?: true) => void;
  /** In the sale flow: the batch to be billed. */
  onBatchAdded?: (batch: Batch) => void;
  /** The form lies over a sheet that stays: nothing opens after a save. */
  isOverSheet?: boolean;
  /** The line of the purchase that is being corrected. */
  secondaryModeIndex?: number;
};

// The form that is open now. A save can outlive its form, and must not close the next one with what is typed there.
let openForm: object | undefined;

export function useBatchSaving(opening: Opening, owner: Owner, batch: BatchFormState) {
  const { baseScreen, primaryMode, secondaryMode } = opening;
  const { form, context, batch_id } = batch;
  const latestOwner = useLatest(owner);
  const [isSaved, setIsSaved] = useState(false);
  // A second tap can come before the redraw.
  const wasSaved = useRef(false);
  const rest = () => {
    wasSaved.current = true;
    setIsSaved(true);
  };

  const finishRef = useRef<() => void>(undefined);
  const isLeaving = useRef(false);

  const [thisForm] = useState({});
  useEffect(() => {
    openForm = thisForm;
    return () => {
      if (openForm === thisForm) openForm = undefined;
    };
  }, [thisForm]);

  const writePurchaseLine = async (line: BatchForm) => {
    const { onClose, secondaryModeIndex } = owner;
    const isCorrected = secondaryMode === Mode.edit;
    changePurchaseLines((lines) =>
      isCorrected ? lines.map((old, index) => (index === secondaryModeIndex ? line : old)) : [...lines, line],
    );

    void trackMarketingEvent(MarketingEvent.Purchase_AddNewBatch_Added);
    if (isCorrected) void trackMarketingEvent(MarketingEvent.Purchase_AddPurchase_Products_Edited);
    else if (currentPurchase().products_purchased.length === 1) {
      void trackMarketingEvent(MarketingEvent.Purchase_AddPurchase_Products_Added);
    }
    rest();
    // The long bill beneath is drawn first, then the way back to it.
    await nextTurn();
    onClose?.();
    if (!isCorrected) rootNavigate(PurchaseScreens.ScrAddPurchase);
  };

  const handOn = (batch_detail: Batch) => {
    if (openForm && openForm !== thisForm) return;
    const { onClose, onBatchAdded } = latestOwner.current;
    const { batch_id, stock_id } = batch_detail;
    if (primaryMode === Mode.edit) {
      onClose?.(true);
    } else if (baseScreen === 'ScrSelectBatch' && onClose && onBatchAdded) {
      onClose();
      if (batch_detail.is_expired) return;
      onBatchAdded({ ...form, ...batch_detail, batch_id, stock_id, is_in_stock: true, is_stock_in_out: true });
    } else {
      const isStillOpen = openForm === thisForm;
      const { isOverSheet } = latestOwner.current;
      if (isOverSheet || baseScreen === StockScreens.ScrViewStocks) store.dispatch(selectStock({ ...form, stock_id }));
      onClose?.(true);
      // Whoever has left the form already may be busy elsewhere.
      const isForLine = baseScreen === 'ScrSelectBatch' || baseScreen === 'ScrChangeBatch';
      if (isStillOpen && !isOverSheet && baseScreen && !isForLine) rootNavigate(baseScreen);
    }
  };

  const addOnce = useDeed({
    kind: 'batch',
    lineOf: quantityLine,
    // Many products have a batch without a number.
    party: deedParty('product', form.medicine_id, `(${toTitleCase(form.medicine_name ?? '')})`),
    add: addNewBatch,
    read: ({ batch_detail, addition_id }) => getStockBatches({ stock_id: batch_detail?.stock_id, addition_id }),
    // Without its name it would be added once more.
    change: async ({ addition_id }, record) => (addition_id ? addNewBatch({ ...record, addition_id }) : refuseChange()),
  });

  /** Only one that was typed: the rack in the given record can be older than the last change in the product settings. */
  const rackOf = ({ stock_location }: BatchForm) => {
    // A product that was never in stock comes with null, which is no rack that was emptied.
    const isTyped = hasLocationField(baseScreen) && (stock_location ?? '') !== (opening.batch_data.stock_location ?? '');
    return { stock_location: isTyped ? stock_location : undefined, update_stock_location: isTyped || undefined };
  };

  const showSuccess = useSuccess();
  const [isSaving, run] = useBusy(async () => {
    if (wasSaved.current) return;
    const typed = context.isPurchase ? { ...form, batch_primary_pack: readAmount(form.batch_primary_pack) } : form;
    // A batch that was sold before it was booked in stands below 0 until somebody counts it.
    const isCounted = primaryMode !== Mode.edit || isQuantityTyped(typed, opening.batch_data);
    const quantity = !isCounted && { number_of_packs: undefined, loose_units: undefined };
    const { is_valid, message = '' } = validateAddBatch({ ...typed, ...quantity }, baseScreen);
    if (!is_valid) return showFailure(message);

    const { business, business_user } = store.getState().business;
    const record = {
      ...convertForSaving(typed, context),
      batch_id,
      business_id: business.business_id,
      business_user_id: business_user.business_user_id,
      ...(!context.isPurchase && rackOf(typed)),
    };
    if (context.isPurchase) return writePurchaseLine(record);

    isLeaving.current = false;
    const reply = await (primaryMode === Mode.edit ? updateBatch(record) : addOnce(record));
    void trackMarketingEvent(MarketingEvent.Stock_AddNewBatch_Added);
    const { as_read } = reply.data;
    if (reply.answer === 'check' && as_read && isQuantityTyped(as_read, form.as_read ?? {})) {
      // Some came or went since: he counts from what there is now.
      batch.change({ number_of_packs: as_read.number_of_packs, loose_units: as_read.loose_units, as_read });
    }
    if (reply.statusCode !== 200) return showFailure(reply.message);
    rest();
    showSuccess('Batch Synced Successfully');
    const finish = () => {
      clearTimeout(wait);
      finishRef.current = undefined;
      handOn(reply.data.batch_detail ?? {});
    };
    const wait = setTimeout(finish, isLeaving.current ? 0 : timeOuts.successNavigationTimeout);
    finishRef.current = finish;
  });

  const leave = () => {
    // The list behind still has the old figures.
    if (finishRef.current) finishRef.current();
    // Whoever presses "Add" and goes still has to hear of a refusal. Pressed again, back waits for nothing.
    else if (isSaving && !isLeaving.current) isLeaving.current = true;
    else owner.onClose?.();
  };

  return {
    isSaving,
    isSaved,
    save: run,
    leave,
  };
}
