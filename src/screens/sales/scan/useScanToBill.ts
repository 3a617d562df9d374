import { useEffect, useReducer, useRef, useState, useSyncExternalStore } from 'react';
import dayjs from 'dayjs';

import { searchMedicinesForSale } from '@/api/medicines';
import { firstBegun } from '@/core/bills/billDeed';
import { useLatest } from '@/core/hooks/useLatest';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { useTypingPause } from '@/core/hooks/useTypingPause';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure, takeBack, toldBy } from '@/core/messages';
import { changeLines } from '@/core/sales/changeLines';
import { billAsked, currentSale } from '@/core/sales/changeSale';
import { takenBatches } from '@/core/sales/existingBatches';
import { useLineContext } from '@/core/sales/lineContext';
import { saleBuyer } from '@/core/sales/saleCustomer';
import { toTitleCase } from '@/core/values';
import { createWatched } from '@/core/watched';
import type { ScannedCode } from '@/platform/camera';
import { store, useAppSelector } from '@/store';
import { addUpdateProduct } from '@/store/addSale';

import { withFreePacks } from '../line/freePacks';
import { buyerOf, renewLines } from '../line/saleOffers';
import { toScannedLine } from './scannedLine';

/** After so long without a read the user may have a pack that the camera cannot read. */
const PANEL_DELAY = 25_000;
const TYPING_PAUSE = 1000;
const FLASH_TIME = 1000;
/** EAN-8, ISBN-10, EAN-13 and ITF-14. */
const CODE_LENGTHS = [8, 10, 13, 14];

/** A reply belongs to the bill for which its code was read, also when the user is back on that by then. */
const billAtHand = () => {
  const sale = currentSale();
  return JSON.stringify([firstBegun(sale), sale.sale_detail.sale_id, sale.view_mode]);
};

/** Codes that are being looked up, each for its bill: the user can have left the camera since. */
const lookUps = createWatched<{ bill: string }[]>([]);
/** Whether the open bill still gets something that was scanned for it. */
export const useIsLookingUp = () =>
  useSyncExternalStore(lookUps.subscribe, () => lookUps.get().some(({ bill }) => bill === billAtHand()));

/** Codes that become lines of the bill, from the camera or typed. `isResting` while something covers the camera. */
export function useScanToBill(isResting: boolean) {
  const context = useLineContext();
  const isFocused = useScreenFocus();
  const lines = useAppSelector((state) => state.addSale.products_sold);
  const isSearching = useIsLookingUp();
  const [isPanelShown, setIsPanelShown] = useState(false);
  const [code, setCode] = useState('');
  const [isValid, setIsValid] = useState(true);
  const [flash, setFlash] = useState('');
  const flashTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(flashTimer.current), []);

  const [round, restartTimer] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    if (!isFocused || isResting || isPanelShown || isSearching) return;
    const timer = setTimeout(() => setIsPanelShown(true), PANEL_DELAY);
    return () => clearTimeout(timer);
  }, [isFocused, isResting, isPanelShown, isSearching, lines, round]);

  const hidePanel = () => {
    setIsPanelShown(false);
    setCode('');
    restartTimer();
  };
  const latestCode = useLatest(code);
  const failure = useRef<ReturnType<typeof toldBy>>(undefined);
  const fail = (text: string) => (failure.current = toldBy(() => showFailure(text)));
  const search = async (searched: string) => {
    const lookUp = { bill: billAtHand() };
    lookUps.set([...lookUps.get(), lookUp]);
    const buyer = buyerOf(currentSale());
    const {
      products_sold: billed,
      sale_detail: { sale_invoice_date },
    } = currentSale();
    const { statusCode, data, message } = await searchMedicinesForSale({
      search_text: searched,
      barcode: searched,
      is_in_stock: true,
      existing_batches: takenBatches(billed),
      ...saleBuyer(),
      ...billAsked(),
      ...(sale_invoice_date ? { invoice_date: dayjs(sale_invoice_date).format('YYYY-MM-DD') } : {}),
    });
    lookUps.set(lookUps.get().filter((other) => other !== lookUp));
    const isSameBill = billAtHand() === lookUp.bill;
    // A customer who was chosen meanwhile can have another price.
    if (isSameBill && buyerOf(currentSale()) !== buyer) return search(searched);
    void trackMarketingEvent(MarketingEvent.Sale_ScanBarcode_Scanned);
    if (statusCode !== 200) {
      if (!message) return;
      fail(message);
      setIsValid(false);
      return;
    }
    // The message of an earlier code would speak of this one.
    takeBack(failure.current);
    clearTimeout(flashTimer.current);
    setFlash(data.allocation_status ?? '');
    flashTimer.current = setTimeout(() => setFlash(''), FLASH_TIME);
    setIsValid(true);
    const batch = data.batches?.[0];
    if (batch && !isSameBill) fail(`${toTitleCase(batch.medicine_name ?? '')} was scanned for another bill, and is not on it`);
    if (batch && isSameBill) {
      renewLines([batch], context);
      const { business } = store.getState().business;
      const batchDetail = toScannedLine(batch, context, currentSale().products_sold);
      store.dispatch(addUpdateProduct({ business, batchDetail }));
      const { products_sold } = currentSale();
      const grown = products_sold.find(({ batch_id }) => batch_id === batchDetail.batch_id);
      const followed = grown ? withFreePacks(products_sold, grown, context) : products_sold;
      if (followed !== products_sold) changeLines(() => followed);
    }
    // Another code may be in the field by now.
    if (latestCode.current === searched || latestCode.current === '') hidePanel();
  };

  const pause = useTypingPause(
    (text) => {
      if (CODE_LENGTHS.includes(text.length)) void search(text);
      else setIsValid(true);
    },
    TYPING_PAUSE,
    false,
  );
  const closePanel = () => {
    pause.cancel();
    hidePanel();
  };

  return {
    context,
    lines,
    isSearching,
    isPanelShown: isPanelShown && !isResting,
    code,
    isValid,
    flash,
    closePanel,
    type: (text: string) => {
      setCode(text);
      pause.typed(text);
    },
    read: ({ type, data }: ScannedCode) => {
      closePanel();
      if (type) void search(data);
      else fail('Invalid Barcode/QR Code Type Found');
    },
  };
}
