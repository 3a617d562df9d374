import { useState } from 'react';

import type { FoundProducts } from '@/api/medicines';
import { useSearchField } from '@/core/hooks/useSearchField';

import { readFound } from './productSearch';

type Search = { text: string; isCode: boolean };

/** What a product search has found last, and whether that holds for the text in its field. */
export function useFoundProducts() {
  const { text, isAnswered, show, onChangeText, setAnsweredText } = useSearchField();
  const [reply, setReply] = useState(readFound({}));
  const [failed, setFailed] = useState<Search>();
  return {
    found: { ...reply, text, isAnswered, canCreate: isAnswered && reply.canCreate, failed },
    onChangeText,
    show: (newText: string) => {
      show(newText);
      setFailed(undefined);
    },
    take: (searched: string, data: Partial<FoundProducts>) => {
      setReply(readFound(data));
      setAnsweredText(searched);
    },
    /** What was found before stays. */
    fail: (search: Search) => {
      setAnsweredText('');
      setFailed(search);
    },
  };
}

/** What the screens of the product searches draw. */
export type ProductSearchState = Pick<ReturnType<typeof useFoundProducts>, 'found' | 'onChangeText'> & {
  isSlow: boolean;
  searchTyped: (text: string) => void;
  searchName: (name: string) => void;
  searchCode: (code: string) => void;
  searchAgain: () => void;
};
