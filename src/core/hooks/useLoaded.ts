import { useEffect, useEffectEvent, useState } from 'react';

import type { APIResponse } from '@/api/fetchAPI';

import { useNewestReply } from './useNewestReply';
import { useOwnFailure } from './useOwnFailure';
import { useReturn } from './useReturn';
import { notRenewed, useSecondTry } from './useSecondTry';

type Options = {
  reloadsOnFocus?: boolean;
  /** Tells in the bar why there is nothing to show: for a screen that does not say it in its place. */
  tellsFailure?: boolean;
  /** Tells that what is shown could not be renewed, at the second try either. */
  tellsFailedReload?: boolean;
};

/**
 * A record or an unpaged list of the back end. Another `query` starts afresh; nothing of the last one stays. Until
 * `data` is there nothing may be shown as if it were empty: there is either `failure`, for `MoleculeTryAgain`, or
 * placeholders.
 */
export function useLoaded<Query, Data extends object>(
  load: (query: Query) => Promise<APIResponse<Data>>,
  query: Query,
  { reloadsOnFocus = false, tellsFailure = false, tellsFailedReload = false }: Options = {},
) {
  // In a list: "no query" has no text of its own, and "nothing shown yet" would pass for its reply.
  const key = JSON.stringify([query]);
  const [shown, setShown] = useState<{ key: string; data?: Partial<Data>; failure?: string }>();
  const { isSlow, ask } = useNewestReply();
  const showOwnFailure = useOwnFailure(true);

  /** Silent: what is shown stays until the reply comes, and beside a failure. */
  const reload = () => {
    const isRenewal = shown?.key === key && shown.data !== undefined;
    return ask(load(query), ({ data, statusCode, message }) => {
      const hasFailedAgain = statusCode !== 200 && isRenewal && shown.failure !== undefined;
      if (hasFailedAgain && tellsFailedReload) showOwnFailure(notRenewed(message));
      if (statusCode !== 200 && !isRenewal && tellsFailure) showOwnFailure(message);
      setShown((last) =>
        statusCode === 200
          ? { key, data }
          : { key, data: last?.key === key ? last.data : undefined, failure: message || 'Something went wrong' },
      );
    });
  };
  const start = useEffectEvent(() => void reload());
  useEffect(() => start(), [key]);

  useReturn(() => {
    if (reloadsOnFocus) void reload();
  });

  const current = shown?.key === key ? shown : undefined;
  useSecondTry(current?.data !== undefined && current.failure !== undefined, () => void reload());
  return {
    data: current?.data,
    failure: current?.failure,
    isSlow,
    reload,
    tryAgain: () => {
      setShown(undefined);
      void reload();
    },
  };
}
