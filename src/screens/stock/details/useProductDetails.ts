import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { getMedicineDetails } from '@/api/medicines';
import type { Product, StockItem } from '@/api/stock';
import { updateStock, type StockChanges } from '@/api/stockDetails';
import { useLatest } from '@/core/hooks/useLatest';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useReturn } from '@/core/hooks/useReturn';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure, useSuccess } from '@/core/messages';
import { store } from '@/store';
import { selectStock } from '@/store/stock';
import type { OpenRecord } from '@/store/types';
import { forgetUnsaved, keepUnsaved } from '@/store/unsavedStock';

import { NOT_IN_STOCK } from '../notInStock';
import { useOwnStock } from '../useOwnStock';

export type ProductDetails = StockItem & Partial<StockChanges>;
type Edits = Record<string, { value: unknown; savedBefore?: number; isRefused?: boolean; before?: unknown }>;

/** What an earlier visit typed and could not save. */
const leftUnsaved = ({ medicine_id }: Product): Edits =>
  Object.fromEntries(
    Object.entries(store.getState().unsavedStock[medicine_id ?? ''] ?? {}).map(([name, edit]) => [
      name,
      { ...edit, isRefused: true },
    ]),
  );

/**
 * The record of the product that the store holds as `stock`, and over it what was changed here. Each change is saved at
 * once. One that a reload cannot know of yet stays over its reply.
 */
export function useProductDetails() {
  const stock = useOwnStock();
  const { medicine_id } = stock;
  const { ask } = useNewestReply();
  const showOwnFailure = useOwnFailure();
  const showSuccess = useSuccess({ coversFailure: false });
  const [loaded, setLoaded] = useState<Product>();
  const [failure, setFailure] = useState<string>();
  const [edits, setEdits] = useState(() => leftUnsaved(stock));
  const loadCount = useRef(0);
  /** How often each field was saved: only its newest save decides what it shows. */
  const saves = useRef<Record<string, number>>({});

  const load = () => {
    if (!medicine_id) return;
    const load = ++loadCount.current;
    void ask(getMedicineDetails(medicine_id), ({ statusCode, data, message }) => {
      if (statusCode !== 200 || !data.product) {
        setFailure(message);
        showOwnFailure(message);
        return;
      }
      setFailure(undefined);
      setLoaded(data.product);
      const saved: OpenRecord = data.product;
      // What somebody has changed since an earlier visit is not set back to what was typed there.
      const isOutdated = (name: string, edit: Edits[string]) => 'before' in edit && (saved[name] ?? '') !== (edit.before ?? '');
      const outdated = Object.keys(edits).filter((name) => isOutdated(name, edits[name]));
      if (outdated.length > 0) store.dispatch(forgetUnsaved({ medicine_id, names: outdated }));
      const isNewer = ([name, edit]: [string, Edits[string]]) =>
        !isOutdated(name, edit) && (!edit.savedBefore || edit.savedBefore > load);
      setEdits((old) => Object.fromEntries(Object.entries(old).filter(isNewer)));
    });
  };
  const start = useEffectEvent(load);
  // Every record stored there counts, also one of the same product: a batch or a picture was added.
  useEffect(() => start(), [stock]);
  // The batches and bills that were opened from here can have changed how much there is.
  useReturn(load);

  const isCurrent = loaded?.medicine_id === medicine_id;
  const values = Object.fromEntries(Object.entries(edits).map(([name, { value }]) => [name, value]));
  const product: ProductDetails = { ...(isCurrent ? loaded : stock), ...values };

  const show = (changes: OpenRecord) =>
    setEdits((old) => ({
      ...old,
      ...Object.fromEntries(Object.entries(changes).map(([name, value]) => [name, { value }])),
    }));
  const forget = (changes: OpenRecord) =>
    setEdits((old) =>
      // Unless it has been changed again meanwhile.
      Object.fromEntries(Object.entries(old).filter(([name, { value }]) => !(name in changes) || changes[name] !== value)),
    );

  const mark = (changes: OpenRecord, note: Omit<Edits[string], 'value'>) =>
    setEdits((old) =>
      Object.fromEntries(
        Object.entries(old).map(([name, edit]) => {
          const isMeant = name in changes && changes[name] === edit.value;
          return [name, isMeant ? { ...edit, ...note } : edit];
        }),
      ),
    );

  /** `shown` goes with the change on the screen and is not sent. What was typed stays after a refusal, unless the user may not change it at all. */
  const save = async (
    changes: Partial<StockChanges>,
    { shown = {}, isTyped = false }: { shown?: ProductDetails; isTyped?: boolean } = {},
  ) => {
    const all: ProductDetails = { ...changes, ...shown };
    if (!product.stock_id) {
      showFailure(NOT_IN_STOCK);
      return;
    }
    show(all);
    for (const name of Object.keys(all)) saves.current[name] = (saves.current[name] ?? 0) + 1;
    const own = { ...saves.current };
    const { statusCode, message } = await updateStock(product.stock_id, changes);
    void trackMarketingEvent(MarketingEvent.Stock_EditStockDetail_Updated);
    const newest = Object.fromEntries(Object.entries(all).filter(([name]) => saves.current[name] === own[name]));
    if (statusCode !== 200 && statusCode !== 201) {
      showFailure(message);
      if (isTyped && statusCode !== 403) return mark(newest, { isRefused: true });
      forget(newest);
      if (medicine_id) store.dispatch(forgetUnsaved({ medicine_id, names: Object.keys(newest) }));
      return;
    }
    showSuccess(statusCode === 200 ? 'Updated Successfully' : message);
    if (medicine_id) store.dispatch(forgetUnsaved({ medicine_id, names: Object.keys(newest) }));
    mark(newest, { savedBefore: loadCount.current + 1 });
    // Another product may be open by now.
    const current = store.getState().stock;
    if (current.medicine_id === medicine_id) store.dispatch(selectStock({ ...current, ...newest }));
  };

  const refused = Object.entries(edits).filter(([, { isRefused }]) => isRefused);
  const keepRefused = useEffectEvent(() => {
    const saved: OpenRecord = isCurrent && loaded ? loaded : stock;
    const changes = Object.fromEntries(
      refused.map(([name, edit]) => [name, { value: edit.value, before: 'before' in edit ? edit.before : saved[name] }]),
    );
    if (medicine_id && refused.length > 0) store.dispatch(keepUnsaved({ medicine_id, changes }));
  });
  useEffect(() => keepRefused(), [edits]);

  /** What was typed without a connection still stands in its field: leaving that or the screen sends it once more. */
  const saveRefused = () => {
    if (!isCurrent) return;
    for (const [name, { value }] of refused) void save({ [name]: value }, { isTyped: true });
  };
  const latestSaveRefused = useLatest(saveRefused);
  const isInFront = useScreenFocus();
  useEffect(() => (isInFront ? () => latestSaveRefused.current() : undefined), [isInFront, latestSaveRefused]);

  return {
    product,
    isLoaded: isCurrent,
    failure: isCurrent ? undefined : failure,
    tryAgain: () => {
      setFailure(undefined);
      store.dispatch(selectStock(stock));
    },
    /** While it is typed. */
    show,
    save: (...change: Parameters<typeof save>) => void save(...change),
    saveRefused,
    reload: () => store.dispatch(selectStock(store.getState().stock)),
  };
}

export type ProductDetailsState = ReturnType<typeof useProductDetails>;
