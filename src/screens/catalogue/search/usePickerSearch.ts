import { useEffect, useEffectEvent, useState } from 'react';

import type { APIResponse } from '@/api/fetchAPI';
import { useNewestReply } from '@/core/hooks/useNewestReply';

/** Searches one of the catalogue's lists, from the empty text on. What is shown belongs together: a text and its reply. */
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

  return { searchText, setSearchText, shown, isSlow, ask, fail };
}
