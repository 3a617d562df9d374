/*
 * Lays out one settings tab: a skeleton while the record is being read, then the fields that
 * belong to `tabId`, with the update button below the scrolling part. A refusal of `stock_edit`
 * shapes the whole layout: it makes the ReadOnly context true, puts its text where the fill-in
 * note would be, and takes the button away except on the product tab. What is typed lives in the
 * `form` handed in, so this component holds no changes of its own.
 */
import { StyleSheet, View } from 'react-native';

import { AtomButton } from '@/components/AtomButton';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText } from '@/components/AtomText';
import { ReadOnly } from '@/components/inputs/readOnly';
import { RefusalNote } from '@/components/RefusalNote';
import { RevealingScroll } from '@/components/RevealingScroll';
import { useRefusal } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { DiscountTab } from './DiscountTab';
import { OrderbookTab } from './OrderbookTab';
import { ProductTab } from './ProductTab';
import type { SettingsForm } from './useSettingsForm';

/**
 * The numbers serve as tab ids and as the keys under which StockProductSettings keeps one form for
 * each tab. `as const` keeps them literal, so the type of the same name is 1 | 2 | 3 and not just
 * any number.
 */
export const SettingsTab = { product: 1, discount: 2, orderbook: 3 } as const;
export type SettingsTab = (typeof SettingsTab)[keyof typeof SettingsTab];

type Props = {
  form: SettingsForm;
  tabId: SettingsTab;
  /** The record is being read. */
  is_loading: boolean;
  /**
   * Handed on to the product tab, which compares it with the route of the stock list.
   */
  fromScreen?: string;
};

/** One tab of a product's settings, which saves only what was changed in it. */
export function ProductSettingsTabs({ form, tabId, is_loading, fromScreen }: Props) {
  // `undefined` means that editing is allowed; otherwise this is the text shown to the user.
  const refusal = useRefusal('stock_edit');
  return (
    <ReadOnly.Provider value={refusal !== undefined}>
      {is_loading ? (
        <View style={styles.fields}>
          <AtomSkeletonLoader type="list" />
        </View>
      ) : (
        <RevealingScroll style={styles.fields}>
          {refusal ? (
            <View style={styles.refusal}>
              <RefusalNote text={refusal} />
            </View>
          ) : (
            <AtomText text={ovStrings.stock.fill_details_note} theme="headline_4" customStyles={styles.note} />
          )}
          {tabId === SettingsTab.product && <ProductTab form={form} fromScreen={fromScreen} />}
          {tabId === SettingsTab.discount && <DiscountTab form={form} />}
          {tabId === SettingsTab.orderbook && <OrderbookTab form={form} />}
        </RevealingScroll>
      )}
      {/* The rack is everybody's to set right. */}
      {(!refusal || tabId === SettingsTab.product) && (
        <View style={styles.action}>
          <AtomButton
            state={is_loading ? 'disabled' : 'primary'}
            title={ovStrings.btn_update}
            isLoading={form.isSaving}
            onPress={form.save}
          />
        </View>
      )}
    </ReadOnly.Provider>
  );
}

const styles = StyleSheet.create({
  fields: { flex: 1 },
  note: { padding: 16 },
  refusal: { marginBottom: 16 },
  action: { paddingHorizontal: 16, paddingVertical: 8, borderTopWidth: 1, borderTopColor: themeColors.gray2 },
});
