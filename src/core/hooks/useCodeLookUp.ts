import { useRef, useState } from 'react';

import { useNewestReply } from './useNewestReply';

/** Without `found` nobody knows the code, unless the look-up itself has failed. */
export type LookedUp<Found> = { found?: Found; failure?: string };

/**
 * What a code in a form stands for: a place, the branch of a bank. With each change of the code the last answer is gone,
 * and only the answer for the code in the field counts. A save asks `settle`, which waits for that answer.
 */
export function useCodeLookUp<Found>(
  lookUp: (code: string) => Promise<LookedUp<Found>>,
  given: { code: string; found?: Found },
  onAnswer: (answer: LookedUp<Found>, code: string) => void,
) {
  const [shown, setShown] = useState<{ code: string; isAnswered?: true } & LookedUp<Found>>(given);
  const newest = useRef({ code: given.code, answer: Promise.resolve<LookedUp<Found>>({ found: given.found }) });
  const { ask: hear } = useNewestReply();

  const ask = (code: string) => {
    const answer = lookUp(code);
    newest.current = { code, answer };
    void hear(answer, (found) => {
      setShown({ code, isAnswered: true, ...found });
      onAnswer(found, code);
    });
    return answer;
  };
  const settle = async (): Promise<LookedUp<Found> & { code: string }> => {
    const entry = newest.current;
    let answer = await entry.answer;
    if (entry !== newest.current) return settle();
    // The connection may be back by now.
    if (answer.failure !== undefined) answer = await ask(entry.code);
    return { code: entry.code, ...answer };
  };
  const enter = (code: string) => {
    setShown({ code });
    void ask(code);
  };
  return { ...shown, ask, enter, settle };
}
