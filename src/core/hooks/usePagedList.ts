import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';

import { hideMessage, takeBack, toldBy } from '../messages';
import { useOwnFailure } from './useOwnFailure';
import { useScreenFocus } from './useScreenFocus';
import { notRenewed, RETRY_PAUSE, useSecondTry } from './useSecondTry';

export const PAGE_SIZE = 20;

export type PageReply<Row, Head = undefined> = {
  rows?: Row[];
  /** What else came with the page: counts for the tabs, a total above the rows. */
  head?: Head;
  statusCode: number;
  message: string;
};

/** How far the list was scrolled, and which rows were in view. */
type Place = { offset: number; first: number; last: number };
const TOP: Place = { offset: 0, first: 0, last: 0 };

export type PagedList<Row, Head = undefined> = {
  rows: Row[];
  /** Of each row the number of the request that brought it: of a row on two pages the greater is where it belongs. */
  newness: number[];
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
  /** From which row to which the user looks. Whoever tells it has far pages renewed only when they come into view. */
  lookAt: (first: number, last: number) => void;
  /** A window is gone while another screen is in front; drawn anew it goes on from the last place. */
  lastPlace: () => Place;
  keepPlace: (changes: Partial<Place>) => void;
};

type Shown<Row, Head> = {
  queryText?: string;
  pages: Row[][];
  /** The numbers of the requests that brought them. */
  requests: number[];
  head?: Head;
  hasMore: boolean;
  /** The numbers of the pages that a reload has left as they were: nobody looks at them, or it failed. */
  old: number[];
};
const NOTHING = { pages: [], requests: [], hasMore: false, old: [] };

const range = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, index) => first + index);

/** What has not changed keeps its object, and so is not drawn again. */
function withKnownRows<Row>(rows: Row[], known: Row[] = []) {
  if (known.length === 0) return rows;
  const byContent = new Map(known.map((row) => [JSON.stringify(row), row]));
  return rows.map((row) => byContent.get(JSON.stringify(row)) ?? row);
}

const isSameList = (one: unknown[], other: unknown[]) =>
  one.length === other.length && one.every((entry, at) => entry === other[at]);

/** After a renewal that brought nothing new the old object stays, and with it every row as it was drawn. */
function withNews<Row, Head>(known: Shown<Row, Head>, loaded: Shown<Row, Head>) {
  const isSame =
    known.queryText === loaded.queryText &&
    known.hasMore === loaded.hasMore &&
    isSameList(known.old, loaded.old) &&
    known.pages.length === loaded.pages.length &&
    known.pages.every((rows, page) => isSameList(rows, loaded.pages[page])) &&
    JSON.stringify(known.head) === JSON.stringify(loaded.head);
  return isSame ? known : loaded;
}

/**
 * Asks for the pages `wanted`, and takes them until one is not full. All together: one after the other they would keep
 * old figures on the screen for seconds.
 */
async function loadPages<Row, Head>(
  ask: (pageNo: number) => Promise<PageReply<Row, Head>>,
  shown: Shown<Row, Head>,
  wanted: number[],
  request: number,
): Promise<Shown<Row, Head> & { failure?: string }> {
  const replies = await Promise.all(wanted.map(ask));
  const old = shown.old.filter((pageNo) => !wanted.includes(pageNo));
  const loaded = { ...shown, pages: [...shown.pages], requests: [...shown.requests], old };
  for (const [index, { rows = [], head, statusCode, message }] of replies.entries()) {
    const pageNo = wanted[index];
    if (statusCode !== 200) return { ...shown, failure: message };
    if (pageNo === 1) loaded.head = head;
    loaded.pages[pageNo - 1] = withKnownRows(rows, shown.pages[pageNo - 1]);
    loaded.requests[pageNo - 1] = request;
    if (rows.length < PAGE_SIZE) {
      return {
        ...loaded,
        pages: loaded.pages.slice(0, pageNo),
        old: old.filter((number) => number < pageNo),
        hasMore: false,
      };
    }
    if (pageNo === loaded.pages.length) loaded.hasMore = true;
  }
  return loaded;
}

/**
 * The rows of a paged request. Another `query` (search, filters, sorting) starts it afresh; while that is still to come,
 * as a sorting that must be loaded first, it is null. At a return to the screen or tab the rows and the place stay, and
 * are renewed silently. Whatever asks, only the newest request counts; a hidden list asks for nothing.
 */
export function usePagedList<Query, Row, Head = undefined>(
  loadPage: (query: NonNullable<Query>, pageNo: number) => Promise<PageReply<Row, Head>>,
  query: Query,
  { reloadsOnFocus = true } = {},
): PagedList<Row, Head> {
  const showOwnFailure = useOwnFailure(true);
  const queryText = JSON.stringify(query);
  const isInFront = useScreenFocus();
  const [shown, setShown] = useState<Shown<Row, Head>>(NOTHING);
  const [pending, setPending] = useState<'refresh' | 'next' | null>(null);
  const [hasNextFailed, setNextFailed] = useState(false);
  const newest = useRef(0);
  const message = useRef<ReturnType<typeof toldBy>>(undefined);
  // The end of a list is reported several times before the redraw that shows the loading, and not again after a reload.
  const isLoading = useRef(false);
  const isNextWanted = useRef(false);
  const [hasRenewalFailed, setRenewalFailed] = useState(false);
  const retryAt = useRef(0);
  const lookedAt = useRef<number[] | null>(null);
  const place = useRef(TOP);

  const isCurrent = shown.queryText === queryText;

  /** Puts the fresh pages `wanted` into `kept` or behind it, all at once or not at all. */
  const load = (kept: Shown<Row, Head>, wanted: number[]) => {
    if (query === null || query === undefined) return;
    const request = ++newest.current;
    isLoading.current = true;
    takeBack(message.current);
    void loadPages((pageNo) => loadPage(query, pageNo), kept, wanted, request).then(({ failure, ...loaded }) => {
      // A newer search or refresh has taken over.
      if (request !== newest.current) return;
      isLoading.current = false;
      setPending(null);
      const isNextPage = kept.pages.length > 0 && wanted[0] > kept.pages.length;
      setNextFailed(isNextPage && failure !== undefined);
      if (failure === undefined) {
        setRenewalFailed(false);
        setShown((known) => withNews(known, { ...loaded, queryText }));
        if (isNextWanted.current && loaded.hasMore) loadBehind(loaded);
        else renewInView(loaded);
        isNextWanted.current = false;
        return;
      }
      // What is shown stays, and a failed page is not the end of the list: its end asks again, after a pause.
      isNextWanted.current = false;
      retryAt.current = Date.now() + RETRY_PAUSE;
      if (!isCurrent) setShown({ ...NOTHING, queryText });
      const isRenewal = isCurrent && kept.pages.length > 0 && !isNextPage;
      if (isRenewal) {
        setShown(kept);
        setRenewalFailed(true);
      }
      if (isRenewal && !hasRenewalFailed) return;
      message.current = toldBy(() => showOwnFailure(isRenewal ? notRenewed(failure) : failure));
    });
  };
  const loadBehind = (kept: Shown<Row, Head>) => {
    setPending('next');
    setNextFailed(false);
    load(kept, [kept.pages.length + 1]);
  };
  const renewInView = (kept: Shown<Row, Head>) => {
    const wanted = kept.old.filter((pageNo) => lookedAt.current?.includes(pageNo) ?? true);
    if (wanted.length > 0 && !isLoading.current) load(kept, wanted);
  };

  const refresh = () => {
    isNextWanted.current = false;
    lookedAt.current = null;
    setPending('refresh');
    load(NOTHING, [1]);
  };
  const reload = () => {
    // It takes over from a page that is on its way, which then comes after it.
    if (pending === 'next') isNextWanted.current = true;
    if (!isCurrent || shown.pages.length === 0) {
      load(NOTHING, [1]);
      return;
    }
    // All pages stay, or the list would jump back to its top under the user's eyes. Far down in a long one it would
    // take dozens of requests to renew them all.
    const all = range(1, shown.pages.length);
    const isWanted = (pageNo: number) =>
      !lookedAt.current || lookedAt.current.includes(pageNo) || (pageNo === 1 && shown.head !== undefined);
    const wanted = all.filter(isWanted);
    load({ ...shown, old: all }, wanted.length > 0 ? wanted : all);
  };

  const start = useEffectEvent(() => {
    if (!isCurrent || reloadsOnFocus) reload();
  });
  useEffect(() => {
    if (isInFront) start();
  }, [queryText, isInFront]);
  useSecondTry(hasRenewalFailed && isCurrent, () => renewInView(shown));
  useEffect(
    () => () => {
      newest.current += 1;
      isLoading.current = false;
      isNextWanted.current = false;
      lookedAt.current = null;
      place.current = TOP;
    },
    [queryText],
  );

  const acts = {
    refresh,
    reload,
    loadNext: () => {
      if (!isCurrent || !shown.hasMore || !isInFront || Date.now() < retryAt.current) return;
      if (isLoading.current) isNextWanted.current = pending !== 'next';
      else loadBehind(shown);
    },
    tryAgain: () => {
      hideMessage();
      if (isCurrent && shown.pages.length > 0) loadBehind(shown);
      else refresh();
    },
    lookAt: (first: number, last: number) => {
      lookedAt.current = range(Math.floor(Math.max(first, 0) / PAGE_SIZE) + 1, Math.floor(last / PAGE_SIZE) + 1);
      if (isCurrent && isInFront && Date.now() >= retryAt.current) renewInView(shown);
    },
  };
  // The functions stay the same ones, or each change of whatever they look at would draw all rows anew.
  const newestActs = useRef(acts);
  useLayoutEffect(() => {
    newestActs.current = acts;
  });
  const [lastingActs] = useState(() => ({
    refresh: () => newestActs.current.refresh(),
    reload: () => newestActs.current.reload(),
    loadNext: () => newestActs.current.loadNext(),
    tryAgain: () => newestActs.current.tryAgain(),
    lookAt: (first: number, last: number) => newestActs.current.lookAt(first, last),
    keepPlace: (changes: Partial<Place>) => {
      place.current = { ...place.current, ...changes };
    },
  }));

  return {
    ...lastingActs,
    rows: isCurrent ? shown.pages.flat() : [],
    newness: isCurrent ? shown.pages.flatMap((rows, index) => rows.map(() => shown.requests[index])) : [],
    head: isCurrent ? shown.head : undefined,
    loading: isCurrent ? pending : 'first',
    hasMore: isCurrent && shown.hasMore,
    failed: !isCurrent ? null : shown.pages.length === 0 ? 'first' : hasNextFailed ? 'next' : null,
    lastPlace: () => (isCurrent ? place.current : TOP),
  };
}
