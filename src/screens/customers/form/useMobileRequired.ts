import { useEffect, useEffectEvent, useState } from 'react';

import { getSaleSettings } from '@/api/business';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';

/** Whether the business takes no new customer without a mobile number. A failed request changes nothing. */
export function useMobileRequired() {
  const [isRequired, setIsRequired] = useState(false);
  const isFocused = useScreenFocus();
  const { ask } = useNewestReply();
  const askOnFocus = useEffectEvent(() =>
    ask(getSaleSettings(), ({ data, statusCode }) => {
      if (statusCode === 200) setIsRequired(data.sale_settings?.is_cust_mob_req_for_creation === true);
    }),
  );
  useEffect(() => {
    if (isFocused) void askOnFocus();
  }, [isFocused]);
  return isRequired;
}
