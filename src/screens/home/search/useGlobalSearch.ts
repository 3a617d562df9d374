import { useState } from 'react';

import { searchAnything, type Found, type SearchType } from '@/api/search';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { store } from '@/store';
import { setGlobalRecentSearch } from '@/store/recentSearches';

export type Results = { text: string; found: Found; hasFailed: boolean };

/** What each kind of search has found last. A reply fills the list that asked for it, whichever is in front by then. */
export function useGlobalSearch() {
  const [results, setResults] = useState<Partial<Record<SearchType, Results>>>({});
  const showOwnFailure = useOwnFailure(true);
  const requests = { 1: useNewestReply(), 2: useNewestReply(), 3: useNewestReply(), 4: useNewestReply() };

  const search = (text: string, type: SearchType) => {
    if (text.trim() === '') return;
    store.dispatch(setGlobalRecentSearch(text));
    void requests[type].ask(searchAnything(text, type), ({ data, statusCode, message }) => {
      const hasFailed = statusCode !== 200;
      // After a failure the rows found before stay.
      setResults((old) => ({
        ...old,
        [type]: { text, found: hasFailed ? (old[type]?.found ?? {}) : data, hasFailed },
      }));
      void trackMarketingEvent(MarketingEvent.Dashboard_SearchAnything_Searched);
      if (hasFailed) showOwnFailure(message);
    });
  };
  /** What was found can have been changed or deleted since. The rows stay until the reply. */
  const renew = async (type: SearchType) => {
    const text = results[type]?.text;
    if (text === undefined) return;
    const { data, statusCode } = await searchAnything(text, type);
    if (statusCode !== 200) return;
    setResults((old) => (old[type]?.text === text ? { ...old, [type]: { text, found: data, hasFailed: false } } : old));
  };
  return {
    results,
    search,
    renew,
    hasSearched: Object.keys(results).length > 0,
    isSlow: (type: SearchType) => requests[type].isSlow,
  };
}
