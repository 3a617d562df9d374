import { useRef, useState } from 'react';

import { getIfscCodes, type BankBranch } from '@/api/geography';

export const IFSC_LENGTH = 11;

/**
 * The bank branch of the IFSC code in a form. A change of the code empties it at once: money must not go to the branch
 * of the code before. A save awaits `settled`.
 */
export function useBankBranch(onFailure: (message: string) => void, given?: BankBranch) {
  const [shown, setShown] = useState<{ branch?: BankBranch; isKnown: boolean }>({ branch: given, isKnown: true });
  const newest = useRef({ code: '', answer: Promise.resolve(given) });

  const ask = async (code: string): Promise<BankBranch | undefined> => {
    const { data, statusCode, message } = await getIfscCodes(code);
    if (newest.current.code !== code) return undefined;
    if (statusCode !== 200) onFailure(message);
    const branch = data.ifsccodes?.[0];
    setShown({ branch, isKnown: statusCode !== 200 || branch !== undefined });
    return branch;
  };

  return {
    ...shown,
    /** For each change of the code. Gives the branch, unless the code has changed again by then. */
    find: (code: string) => {
      setShown({ isKnown: true });
      newest.current = { code, answer: Promise.resolve(undefined) };
      if (code.length === IFSC_LENGTH) newest.current.answer = ask(code);
      return newest.current.answer;
    },
    /** The branch of the code as it stands, once that is known. */
    settled: () => newest.current.answer,
  };
}
