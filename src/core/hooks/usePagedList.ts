import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useScreenFocus } from './useScreenFocus';

const PAGE_SIZE = 20;
const RETRY_PAUSE = 2000;

export type PageReply<Row, Head = undefined> = {
  rows?: Row[];
  /** What else came with the page: counts for the tabs, a total above the rows. */
  head?: Head;
  statusCode: number;
  message: string;
};

export type PagedList<Row, Head = undefined> = {
  rows: Row[];
  /** Of the newest first page. */
  head?: Head;
  /** What the list waits for; a reload at a return is silent. */
  loading: 'first' | 'refresh' | 'next' | null;
  hasMore: boolean;
  /** What could not be loaded. Without the first page nobody knows whether there are rows. */
  failed: 'first' | 'next' | null;
  refresh: () => void;
  /** After a change made on the screen: silent, and the place in the list stays. */
  reload: () => void;
  /** May be called at any time: it asks once, and not after the last page. */
  loadNext: () => void;
  /** For the button in place of what has failed. */
  tryAgain: () => void;
};

type Shown<Row, Head> = { queryText?: string; pages: Row[][]; head?: Head; hasMore: boolean };

/**
 * Asks for the pages after `pages` up to `last`, and takes them until one is not full. All together: one after the
 * other they would keep old figures on the screen for seconds.
 */
async function loadPages<Row, Head>(
  ask: (pageNo: number) => Promise<PageReply<Row, Head>>,
  { pages, head }: Shown<Row, Head>,
  last: number,
): Promise<Shown<Row, Head> & { failure?: string }> {
  const missing = Array.from({ length: last - pages.length }, (_, index) => pages.length + index + 1);
  const replies = await Promise.all(missing.map(ask));
  const newHead = pages.length === 0 ? replies[0]?.head : head;
  const all = [...pages];
  for (const { rows = [], statusCode, message } of replies) {
    if (statusCode !== 200) return { pages, head, hasMore: false, failure: message };
    all.push(rows);
    if (rows.length < PAGE_SIZE) return { pages: all, head: newHead, hasMore: false };
  }
  return { pages: all, head: newHead, hasMore: true };
}

/**
 * The rows of a paged request. Another `query` (search, filters, sorting) starts it afresh; while that is still to come,
 * as a sorting that must be loaded first, it is null. At a return to the screen or tab the rows and the place stay, and
 * are renewed silently. Whatever asks, only the newest request counts; a hidden list asks for nothing.
 */
export function usePagedList<Query, Row, Head = undefined>(
  loadPage: (query: NonNullable<Query>, pageNo: number) => Promise<PageReply<Row, Head>>,
  query: Query,
  onFailure: (message: string) => void,
  { reloadsOnFocus = true } = {},
): PagedList<Row, Head> {
  const queryText = JSON.stringify(query);
  const isInFront = useScreenFocus();
  const [shown, setShown] = useState<Shown<Row, Head>>({ pages: [], hasMore: false });
  const [pending, setPending] = useState<'refresh' | 'next' | null>(null);
  const [hasNextFailed, setNextFailed] = useState(false);
  const newest = useRef(0);
  // The end of a list is reported several times before the redraw that shows the loading, and not again after a reload.
  const isLoading = useRef(false);
  const isNextWanted = useRef(false);
  const retryAt = useRef(0);

  const isCurrent = shown.queryText === queryText;

  /** Puts fresh pages up to `last` behind those of `kept`, all at once or not at all. */
  const load = (kept: Shown<Row, Head>, last: number) => {
    if (query === null || query === undefined) return;
    const request = ++newest.current;
    isLoading.current = true;
    void loadPages((pageNo) => loadPage(query, pageNo), kept, last).then(({ failure, ...loaded }) => {
      // A newer search or refresh has taken over.
      if (request !== newest.current) return;
      isLoading.current = false;
      setPending(null);
      const isNextPage = kept.pages.length > 0;
      setNextFailed(isNextPage && failure !== undefined);
      if (failure === undefined) {
        setShown({ queryText, ...loaded });
        if (isNextWanted.current && loaded.hasMore) loadBehind(loaded);
        isNextWanted.current = false;
        return;
      }
      // What is shown stays, and a failed page is not the end of the list: its end asks again, after a pause.
      isNextWanted.current = false;
      retryAt.current = Date.now() + RETRY_PAUSE;
      if (!isCurrent) setShown({ queryText, pages: [], hasMore: false });
      onFailure(failure);
    });
  };
  const loadBehind = (kept: Shown<Row, Head>) => {
    setPending('next');
    setNextFailed(false);
    load(kept, kept.pages.length + 1);
  };
  const NOTHING: Shown<Row, Head> = { pages: [], hasMore: false };

  const refresh = () => {
    isNextWanted.current = false;
    setPending('refresh');
    load(NOTHING, 1);
  };
  const reload = () => {
    // It takes over from a page that is on its way, which then comes after it.
    if (pending === 'next') isNextWanted.current = true;
    // As many pages as are shown, or the list would jump back to its top under the user's eyes.
    load(NOTHING, isCurrent ? Math.max(shown.pages.length, 1) : 1);
  };

  const start = useEffectEvent(() => {
    if (!isCurrent || reloadsOnFocus) reload();
  });
  useEffect(() => {
    if (isInFront) start();
  }, [queryText, isInFront]);
  useEffect(
    () => () => {
      newest.current += 1;
      isLoading.current = false;
      isNextWanted.current = false;
    },
    [queryText],
  );

  return {
    rows: isCurrent ? shown.pages.flat() : [],
    head: isCurrent ? shown.head : undefined,
    loading: isCurrent ? pending : 'first',
    hasMore: isCurrent && shown.hasMore,
    failed: !isCurrent ? null : shown.pages.length === 0 ? 'first' : hasNextFailed ? 'next' : null,
    refresh,
    reload,
    loadNext: () => {
      if (!isCurrent || !shown.hasMore || !isInFront || Date.now() < retryAt.current) return;
      if (isLoading.current) isNextWanted.current = pending !== 'next';
      else loadBehind(shown);
    },
    tryAgain: () => (isCurrent && shown.pages.length > 0 ? loadBehind(shown) : refresh()),
  };
}
