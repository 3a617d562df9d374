/*
 * Builds the poster's page from the template, the product and the business, shows it and reports
 * it to its parent. On mounting it also loads the invoice settings into the store. The logo is
 * read from there, so when it arrives the page is built and reported once more.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';

import { getInvoiceSettings } from '@/api/sales';
import type { Product } from '@/api/stock';
import type { PosterTemplate } from '@/api/promotion';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { HtmlView } from '@/platform/HtmlView';
import { store, useAppSelector } from '@/store';
import { updateBusinessProfile } from '@/store/businessProfile';

import { posterPage } from './posterPage';

type Props = {
  template: PosterTemplate;
  template_medicine: Product;
  /** With the page as it is shown, and again after each change. */
  on_html_update: (html: string) => void;
};

/** The poster as it will look, small. */
export function StockPromotionalTemplate({ template, template_medicine, on_html_update }: Props) {
  const business = useAppSelector((state) => state.business.business);
  const logo = useAppSelector((state) => state.businessProfile.invoice_setting?.invoice_header_logo_url);
  // Any other status, or an answer without an invoice, leaves the store as it is, and the poster
  // does with the logo it has or none.
  useEffect(() => {
    void getInvoiceSettings(store.getState().business.business).then(({ statusCode, data }) => {
      if (statusCode === 200 && data.invoice) store.dispatch(updateBusinessProfile({ invoice_setting: data.invoice }));
    });
  }, []);

  const { height } = useDrawArea();
  const html = posterPage(template, template_medicine, { business, logo });
  // Parents may pass a new function on each render. The effect event calls the latest one, while
  // the effect runs only when the page's text changes.
  const handOver = useEffectEvent(on_html_update);
  useEffect(() => handOver(html), [html]);
  return (
    <View style={[styles.page, { height: height / 1.4 }]}>
      <View style={styles.poster}>
        <HtmlView html={html} />
      </View>
    </View>
  );
}

/**
 * The preview is 1920 × 0.22 = 422.4 high, just under the 424.
 */
const styles = StyleSheet.create({
  page: { justifyContent: 'center', paddingVertical: 8 },
  // As high as its own page, which is drawn at a fixed size.
  poster: { flex: 1, maxHeight: 424 },
});
