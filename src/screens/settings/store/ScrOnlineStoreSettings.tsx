/*
 * Loads the invoice settings and lays out the online store form once they are there.
 * `LoadedSettings` fetches the record, picks `invoice` out of the answer and hands it as `stored`
 * to `StoreSettings`. The save button sends that same record back through `useFormSave`, which
 * reports a failure or, after success, leaves the screen. The controls between hold no state in
 * this component, so what is sent does not depend on them.
 */
import { StyleSheet, View } from 'react-native';
import CirclePlay from 'lucide-react-native/icons/circle-play';
import Store from 'lucide-react-native/icons/store';

import { getInvoiceSetting, updateInvoiceSetting, type InvoiceSetting } from '@/api/settings';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomSwitch } from '@/components/AtomSwitch';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { MoleculeNavigationCard } from '@/components/MoleculeNavigationCard';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoreRowSection } from '@/components/MoreRowSection';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { LoadedSettings } from '../LoadedSettings';
import { useFormSave } from '../useFormSave';

/**
 * Shared by both components below, so that the title reads the same during loading and after it.
 */
const texts = ovStrings.more.onlineStoreSettings;

/**
 * The titles serve as React keys as well, so they have to differ from one another.
 */
const rows = [texts.setup_store_theme, texts.customize_store_link, texts.stock_out_items_order, texts.custom_store_banners];

/** What the online store is going to be set up with. So far nothing here can be chosen. */
export const ScrOnlineStoreSettings = () => (
  <LoadedSettings title={texts.settings_online_store} load={getInvoiceSetting} recordOf={({ invoice }) => invoice}>
    {(stored) => <StoreSettings stored={stored} />}
  </LoadedSettings>
);

/**
 * Takes the record as a plain prop and needs no empty state of its own, since it is rendered only
 * with what was loaded.
 */
function StoreSettings({ stored }: { stored: InvoiceSetting }) {
  // `isSaving` puts the button into its loading state while `run` is at work.
  const [isSaving, run] = useFormSave();
  const save = () =>
    run({
      // The whole record goes out as it was loaded, without a change merged in.
      send: () => updateInvoiceSetting(stored),
      // Runs only after status 200 and while the same business is open. `void` drops the promise,
      // so the way back does not wait for the tracking.
      onSaved: () => void trackMarketingEvent(MarketingEvent.Settings_InvoiceSettings_Updated),
    });
  // Called as a function and not used as a component: a component type created anew at each render
  // would make React remount the inputs and lose what they hold.
  const field = (title: string) => <AtomTextGroupInput componentTitle={title} />;
  return (
    <MoleculeScreen
      title={texts.settings_online_store}
      helpSection={false}
      scrolls
      bottomButton={{ title: texts.btn_save, isLoading: isSaving, onPress: save }}
    >
      <MoleculeNavigationCard
        header={texts.why_online_store}
        details={texts.video_tutorial}
        icon={<CirclePlay size={32} color={themeColors.light} />}
        customStyle={styles.banner}
      />
      {rows.map((title) => (
        <MoreRowSection
          key={title}
          title={title}
          leftIcon={<Store size={24} color={themeColors.dark} />}
          rightIcon={<RowArrow />}
        />
      ))}
      <View style={styles.band}>
        <AtomText role="heading" text={texts.delivery_setting} theme="headline_3" />
      </View>
      <View style={styles.form}>
        <AtomText text={texts.free_delivery_on_all_orders} marginBottom={16} />
        <View style={styles.choices}>
          <View style={styles.half}>
            <MoleculeCheckboxGroup isRadio isChecked inpLabel={texts.free_delivery} />
          </View>
          <View style={styles.half}>
            <MoleculeCheckboxGroup isRadio isChecked inpLabel={texts.charge_for_the_delivery} />
          </View>
        </View>
        {field(texts.set_delivery_fee)}
        <View style={styles.conditions}>
          <AtomText text={texts.set_conditions} theme="headline_3" />
          <AtomSwitch aria-label={texts.set_conditions} />
        </View>
        {field(texts.free_delivery_on_order_more_than)}
        {field(texts.minimum_order_value)}
      </View>
    </MoleculeScreen>
  );
}

/**
 * The two `half` boxes share what padding and gap leave: in a form 360 wide, 360 - 32 - 16 = 312,
 * so each gets 156.
 */
const styles = StyleSheet.create({
  banner: { height: 72 },
  band: { padding: 16, backgroundColor: themeColors.gray },
  form: { padding: 16 },
  choices: { flexDirection: 'row', gap: 16, marginBottom: 24 },
  half: { flex: 1 },
  conditions: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', marginBottom: 24 },
});
