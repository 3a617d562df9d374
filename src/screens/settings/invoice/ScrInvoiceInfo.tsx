/*
 * Entry to the invoice settings: page size and number of copies are chosen here, and each row
 * opens a further screen. The two choices need the loaded setting, so a skeleton or a retry
 * message stands in their place until it is there. The rows depend on nothing loaded and work
 * meanwhile, even after a failure. When the screen was opened with a `toScreen` parameter, going
 * back leads there instead of one step back.
 */
import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Columns3 from 'lucide-react-native/icons/columns-3';
import Landmark from 'lucide-react-native/icons/landmark';
import MessageSquareText from 'lucide-react-native/icons/message-square-text';
import Palette from 'lucide-react-native/icons/palette';
import Phone from 'lucide-react-native/icons/phone';
import QrCode from 'lucide-react-native/icons/qr-code';
import Signature from 'lucide-react-native/icons/signature';

import type { PageSize } from '@/api/saleInvoices';
import { getInvoiceSetting, type InvoiceSetting } from '@/api/settings';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { HintBand } from '@/components/HintBand';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { MoreRowSection } from '@/components/MoreRowSection';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useHeldParams } from '@/core/hooks/useHeldParams';
import { useLoaded } from '@/core/hooks/useLoaded';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { forgetScreens, openRoute } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';

import { countLabel, COUNTS, SettingChoice, SettingRow } from '../SettingRow';
import { useInvoiceSaves } from './useInvoiceSaves';

/**
 * Read once when the module loads, as are the titles in `rows` below.
 */
const texts = ovStrings.more.invoiceInfo;

/** So that the rows below keep their place as the choices come. */
const CHOICES_HEIGHT = 168;

/**
 * The order here is the order on the screen. The title also serves as the React key, so no two
 * rows may share one.
 */
const rows = [
  { title: texts.business_logo_and_theme, icon: Palette, screen: MoreScreens.ScrInvoiceTemplate },
  { title: texts.phone_number_on_invoice, icon: Phone, screen: MoreScreens.ScrContactInvoiceInfo },
  { title: texts.add_remove_columns, icon: Columns3, screen: MoreScreens.ScrAddRemoveInvoiceColumns },
  { title: texts.bank_details, icon: Landmark, screen: MoreScreens.ScrBankDetails },
  { title: texts.qr_codes, icon: QrCode, screen: MoreScreens.ScrQRCodes },
  { title: texts.signature, icon: Signature, screen: MoreScreens.ScrSignature },
  { title: texts.invoice_remarks, icon: MessageSquareText, screen: MoreScreens.ScrInvoiceRemarks },
];

/** What a printed invoice shows: its size and copies here, all else behind the rows. */
export function ScrInvoiceInfo() {
  const { data, failure, tryAgain } = useLoaded(getInvoiceSetting, null);
  // The test tells which parameters are worth holding: those that name a screen to go to.
  const { toScreen } = useHeldParams<'ScrInvoiceInfo'>((params) => params.toScreen !== undefined);
  // Returns true when it has gone to `toScreen` itself and false when there is none, which leaves
  // the step back to the usual handling.
  const stepBack = useBackStep(() => {
    if (!toScreen) return false;
    openRoute(toScreen);
    // The screen is also taken out of its own stack. Otherwise it would still lie there when the
    // user next opens that stack, though he has already left it.
    forgetScreens(RootStack.MoreStack, [MoreScreens.ScrInvoiceInfo]);
    return true;
  });
  // The empty list reports the visit once per mount, not again when the data arrives or a choice
  // changes.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Settings_InvoiceSettings_Landed), []);

  return (
    <MoleculeScreen title={texts.invoice_info} onBackPress={stepBack}>
      <HintBand text={texts.invoice_info_text} />
      <ScrollView>
        {data ? (
          <PaperChoices stored={data.invoice ?? {}} sizes={data.options_for_page_size ?? []} />
        ) : (
          <View style={styles.choices}>
            {failure ? (
              <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
            ) : (
              <AtomSkeletonLoader type="list" length={2} fixedHeight={CHOICES_HEIGHT} />
            )}
          </View>
        )}
        {rows.map(({ title, icon: Icon, screen }) => (
          <MoreRowSection
            key={title}
            title={title}
            leftIcon={<Icon size={24} color={themeColors.dark} />}
            rightIcon={<RowArrow />}
            onPress={() => openRoute(screen)}
          />
        ))}
      </ScrollView>
    </MoleculeScreen>
  );
}

/**
 * Both values are filled in by the caller: a reply without a setting gives an empty object, and
 * one without sizes an empty list, so no null has to be handled further down.
 */
type ChoicesProps = {
  stored: InvoiceSetting;
  /**
   * The sizes on offer come from the server with the setting and are not fixed in the app.
   */
  sizes: { page_size?: string }[];
};

/**
 * Mounted only once the data is there, so `useInvoiceSaves` starts from the loaded setting and not
 * from an empty one. Each selection is handed to `choose` right away; there is no save button.
 */
function PaperChoices({ stored, sizes }: ChoicesProps) {
  const { salesSettings } = ovStrings.more;
  const { shown, choose } = useInvoiceSaves(stored);
  // Sizes are shown in capitals and stored in small letters: a stored 'a5' appears as 'A5', and
  // choosing 'A5' sends 'a5' again. The selected label must be put in capitals too, or it would
  // match none of the options. Copies travel as text in the same way: the label '2' is stored as
  // the number 2, so the labels in `COUNTS` have to be plain numbers.
  const { invoice_page_size, invoice_print_copies } = shown;
  return (
    <View style={styles.choices}>
      <SettingRow title="Invoice Print Size" description="Select the size of the invoice you want to print.">
        <SettingChoice
          title="Invoice Print Size"
          options={sizes.map(({ page_size }) => ({ label: String(page_size).toUpperCase() }))}
          label={invoice_page_size?.toUpperCase()}
          onSelect={({ label }) => choose({ invoice_page_size: label.toLowerCase() as PageSize })}
        />
      </SettingRow>
      <SettingRow title={salesSettings.invoice_print_copies} description={salesSettings.invoice_print_copies_subtext}>
        <SettingChoice
          title={salesSettings.invoice_print_copies}
          options={COUNTS}
          label={countLabel(invoice_print_copies)}
          onSelect={({ label }) => choose({ invoice_print_copies: Number(label) })}
        />
      </SettingRow>
    </View>
  );
}

/**
 * The thick lower border sets the choices apart from the rows. It belongs to the wrapper that
 * loading, failure and choices all use, so it stays in view through all three.
 */
const styles = StyleSheet.create({ choices: { borderBottomWidth: 8, borderBottomColor: themeColors.gray2 } });
