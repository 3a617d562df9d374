import { useEffect, useEffectEvent, useState } from 'react';

import { getSaleSettingList, syncSaleSettings, type SaleSettingList } from '@/api/settings';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure, useSuccess } from '@/core/messages';

import { withSaved } from './saleSettings';

/** The list of sale settings as the back end has confirmed it: a refused choice is never seen as a stored one. */
export function useSaleSettings() {
  const [settings, setSettings] = useState<SaleSettingList>();
  const [failure, setFailure] = useState<string>();
  const saving = useNewestReply();
  const reading = useNewestReply();
  const showSuccess = useSuccess({ coversFailure: false });

  const load = () =>
    reading.ask(getSaleSettingList(), ({ statusCode, data, message }) => {
      if (statusCode === 200) {
        setSettings({ sale_setting: data.mobile_section?.sale_setting ?? [], doctor: data.doctor ?? {} });
      } else setFailure(message || 'Something went wrong');
    });
  const start = useEffectEvent(() => void load());
  useEffect(() => start(), []);

  const send = async (changes: Partial<SaleSettingList>) => {
    const { statusCode, message } = await syncSaleSettings(changes);
    if (statusCode !== 200) return showFailure(message);
    const { sale_setting = [], doctor } = changes;
    setSettings(
      (latest) => latest && { sale_setting: withSaved(latest.sale_setting, sale_setting), doctor: doctor ?? latest.doctor },
    );
    void trackMarketingEvent(MarketingEvent.Settings_SaleSettings_Updated);
    showSuccess('Updated Successfully');
  };
  /**
   * A choice that is made while another one is being saved waits for its turn. After the last of them the list is read
   * again, unseen: a colleague may have chosen, too, and some settings bring others.
   */
  const save = (changes: Partial<SaleSettingList>) => {
    reading.forget();
    void saving.ask(send(changes), () => void load());
  };
  const tryAgain = () => {
    setFailure(undefined);
    void load();
  };
  return { settings, failure: settings ? undefined : failure, isSaving: saving.isSlow, save, tryAgain };
}
