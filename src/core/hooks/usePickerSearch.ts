import { useEffect, useEffectEvent, useState } from 'react';

import type { APIResponse } from '@/api/fetchAPI';

import { useNewestReply } from './useNewestReply';

/** Searches a list of the back end, from the empty text on. What is shown belongs together: a text and its reply. */
export function usePickerSearch<Data extends object>(
  load: (searchText: string) => Promise<APIResponse<Data>>,
  onFailure: (message: string) => void,
) {
  const [searchText, setSearchText] = useState('');
  const [shown, setShown] = useState({ text: '', data: {} as Partial<Data>, hasFailed: false });
  const { isSlow, ask } = useNewestReply();

  /** What was found before stays in `data`. */
  const fail = (message: string) => {
    if (!message) return;
    setShown((old) => ({ ...old, text: searchText, hasFailed: true }));
    onFailure(message);
  };
  const search = useEffectEvent(() => {
    void ask(load(searchText), ({ data, statusCode, message }) => {
      if (statusCode === 200) setShown({ text: searchText, data, hasFailed: false });
      else fail(message);
    });
  });
  useEffect(() => search(), [searchText]);

  return {
    searchText,
    setSearchText,
    shown,
    /** Only an answered search for a text can say that there is no such entry. */
    isAnswered: shown.text !== '' && !shown.hasFailed,
    isSlow,
    ask,
    fail,
  };
}
