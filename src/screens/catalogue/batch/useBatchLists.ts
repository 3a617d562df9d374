import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { getSaleSettings, type SaleSettings } from '@/api/business';
import { getHsnGstRates, type HsnCode } from '@/api/medicines';
import { store } from '@/store';

import type { BatchFlow } from './batchForm';

/**
 * The settings that the last form got. Over a slow connection the next one would otherwise grow a field while it is
 * being filled, and the finger would hit another one.
 */
let lastSettings: { business_id?: number | string; saleSettings?: SaleSettings } = {};

/** What the form needs from the back end. Until that has come, or when it fails, the form does without. */
export function useBatchLists(baseScreen: BatchFlow | undefined) {
  const [saleSettings, setSaleSettings] = useState(() => {
    const { business_id } = store.getState().business.business;
    return business_id && business_id === lastSettings.business_id ? lastSettings.saleSettings : undefined;
  });
  const [hsnCodes, setHsnCodes] = useState<HsnCode[]>([]);
  const [gstRates, setGstRates] = useState<number[]>([]);

  const isAsking = useRef(false);

  const loadHsnCodes = () => {
    if (isAsking.current) return;
    isAsking.current = true;
    void getHsnGstRates().then(({ statusCode, data }) => {
      isAsking.current = false;
      if (statusCode !== 200) return;
      setHsnCodes(data.hsn_codes ?? []);
      setGstRates((data.hsn_gst_rates ?? []).map(({ hsn_gst_rate }) => Number(hsn_gst_rate)));
    });
  };
  const loadAtOpening = useEffectEvent(loadHsnCodes);
  useEffect(() => loadAtOpening(), [baseScreen]);
  useEffect(() => {
    const { business_id } = store.getState().business.business;
    void getSaleSettings().then(({ statusCode, data }) => {
      if (statusCode !== 200) return;
      lastSettings = { business_id, saleSettings: data.sale_settings ?? {} };
      setSaleSettings(lastSettings.saleSettings);
    });
  }, []);

  return { saleSettings, hsnCodes, gstRates, loadHsnCodes };
}

export type BatchLists = ReturnType<typeof useBatchLists>;
