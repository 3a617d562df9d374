import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useScreenFocus } from './useScreenFocus';

const PAGE_SIZE = 20;
const RETRY_PAUSE = 2000;

export type PageReply<Row> = { rows?: Row[]; statusCode: number; message: string };

export type PagedList<Row> = {
  rows: Row[];
  /** What the list waits for; a reload on focus is silent. */
  loading: 'first' | 'refresh' | 'next' | null;
  hasMore: boolean;
  /** Not even the first page came: nobody knows whether there are rows. */
  hasFailed: boolean;
  refresh: () => void;
  /** After a change made on the screen: silent, and the place in the list stays. */
  reload: () => void;
  /** May be called at any time: it does nothing while something is loading or after the last page. */
  loadNext: () => void;
};

/**
 * Asks for the pages after `pages` up to `last`, and takes them until one is not full. All together: one after the
 * other they would keep old figures on the screen for seconds.
 */
async function loadPages<Row>(
  ask: (pageNo: number) => Promise<PageReply<Row>>,
  pages: Row[][],
  last: number,
): Promise<{ pages: Row[][]; hasMore: boolean; failure?: string }> {
  const missing = Array.from({ length: last - pages.length }, (_, index) => pages.length + index + 1);
  const all = [...pages];
  for (const { rows = [], statusCode, message } of await Promise.all(missing.map(ask))) {
    if (statusCode !== 200) return { pages, hasMore: false, failure: message };
    all.push(rows);
    if (rows.length < PAGE_SIZE) return { pages: all, hasMore: false };
  }
  return { pages: all, hasMore: true };
}

/** The rows of a paged request; starts again at page 1 whenever `query` changes. */
export function usePagedList<Query, Row>(
  loadPage: (query: Query, pageNo: number) => Promise<PageReply<Row>>,
  query: Query,
  onFailure: (message: string) => void,
  { reloadsOnFocus = false } = {},
): PagedList<Row> {
  const queryText = JSON.stringify(query);
  const [shown, setShown] = useState({ queryText: '', pages: [] as Row[][], hasMore: false });
  const [pending, setPending] = useState<'refresh' | 'next' | null>(null);
  const newest = useRef(0);
  // The end of a list is reported several times before the redraw that shows the loading.
  const isLoading = useRef(false);
  const retryAt = useRef(0);

  const isCurrent = shown.queryText === queryText;

  /** Replaces the shown pages from `first` on by fresh ones up to `last`, all at once or not at all. */
  const load = (first: number, last: number) => {
    const request = ++newest.current;
    isLoading.current = true;
    const kept = isCurrent ? shown.pages.slice(0, first - 1) : [];
    void loadPages((pageNo) => loadPage(query, pageNo), kept, last).then(({ failure, ...loaded }) => {
      // A newer search or refresh has taken over.
      if (request !== newest.current) return;
      isLoading.current = false;
      setPending(null);
      if (failure === undefined) {
        setShown({ queryText, ...loaded });
        return;
      }
      // What is shown stays, and a failed page is not the end of the list: its end asks again, after a pause.
      retryAt.current = Date.now() + RETRY_PAUSE;
      if (!isCurrent) setShown({ queryText, pages: [], hasMore: false });
      onFailure(failure);
    });
  };

  const restart = useEffectEvent(() => load(1, 1));
  useEffect(() => {
    restart();
    return () => {
      newest.current += 1;
    };
  }, [queryText]);

  // As many pages as are shown, or the list would jump back to its top under the user's eyes.
  const reload = () => load(1, Math.max(shown.pages.length, 1));
  const reloadOnFocus = useEffectEvent(reload);
  const isFocused = useScreenFocus();
  const hasLeft = useRef(false);
  useEffect(() => {
    if (!isFocused) hasLeft.current = true;
    // The first focus comes with the first load.
    else if (hasLeft.current && reloadsOnFocus) reloadOnFocus();
  }, [isFocused, reloadsOnFocus]);

  return {
    rows: isCurrent ? shown.pages.flat() : [],
    loading: isCurrent ? pending : 'first',
    hasMore: isCurrent && shown.hasMore,
    hasFailed: isCurrent && shown.pages.length === 0,
    refresh: () => {
      setPending('refresh');
      load(1, 1);
    },
    reload,
    loadNext: () => {
      if (!isCurrent || !shown.hasMore || isLoading.current || Date.now() < retryAt.current) return;
      setPending('next');
      load(shown.pages.length + 1, shown.pages.length + 1);
    },
  };
}
