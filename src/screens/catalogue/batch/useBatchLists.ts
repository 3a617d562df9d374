import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { getSaleSettings, type SaleSettings } from '@/api/business';
import { getHsnGstRates, type HsnCode } from '@/api/medicines';

/** What the form needs from the back end. Until that has come, or when it fails, the form does without. */
export function useBatchLists(baseScreen: string) {
  const [saleSettings, setSaleSettings] = useState<SaleSettings>();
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
    void getSaleSettings().then(({ statusCode, data }) => {
      if (statusCode === 200) setSaleSettings(data.sale_settings ?? {});
    });
  }, []);

  return { saleSettings, hsnCodes, gstRates, loadHsnCodes };
}
