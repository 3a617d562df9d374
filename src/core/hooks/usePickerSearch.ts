import { useEffect, useEffectEvent, useState } from 'react';

import type { APIResponse } from '@/api/fetchAPI';

import { useNewestReply } from './useNewestReply';
import { useOwnFailure } from './useOwnFailure';
import { useSearchField } from './useSearchField';

type Options = {
  /** Searched at once. */
  firstText?: string;
  /** Nothing is asked before the first keystroke. */
  waitsForTyping?: boolean;
  /** What else the search depends on: when it changes, the text in the field is searched again. */
  scope?: string | number | boolean;
  /** How a failed search is told. */
  failuresAre?: 'shown' | 'noted' | 'silent';
};

/** Searches a list of the back end, from the empty text on. What is shown belongs together: a text and its reply. */
export function usePickerSearch<Data extends object>(
  load: (searchText: string) => Promise<APIResponse<Data>>,
  { firstText = '', waitsForTyping = false, scope, failuresAre = 'shown' }: Options = {},
) {
  const field = useSearchField(firstText);
  const [shown, setShown] = useState({ text: '', data: {} as Partial<Data>, hasFailed: false });
  const { isSlow, ask } = useNewestReply();
  const showOwnFailure = useOwnFailure(true);

  const search = (text: string) => {
    field.show(text);
    void ask(load(text), ({ data, statusCode, message }) => {
      const hasFailed = statusCode !== 200;
      // What was found before stays in `data`.
      setShown((old) => ({ text, data: hasFailed ? old.data : data, hasFailed }));
      field.setAnsweredText(hasFailed ? '' : text);
      if (hasFailed && failuresAre !== 'silent') showOwnFailure(message, failuresAre === 'shown');
    });
  };
  const searchAtOpening = useEffectEvent(() => {
    if (!waitsForTyping) search(field.text);
  });
  useEffect(() => searchAtOpening(), [scope]);

  return {
    searchText: field.text,
    search,
    searchAgain: () => search(field.text),
    onChangeText: field.onChangeText,
    shown,
    /** For the very text in the field: only then may the search say that an entry is missing, or offer to create it. */
    isAnswered: field.isAnswered,
    /** The text in the field is no longer the one that was searched. */
    isTyping: field.isTyping,
    isSlow,
    ask,
    waitsForTyping,
  };
}

/** What a list needs to know of its search. */
export type PickerSearch = Pick<
  ReturnType<typeof usePickerSearch>,
  'searchText' | 'search' | 'searchAgain' | 'onChangeText' | 'isAnswered' | 'isSlow'
> & { shown: { hasFailed: boolean }; waitsForTyping?: boolean };
