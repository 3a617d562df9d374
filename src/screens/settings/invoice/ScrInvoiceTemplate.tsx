/*
 * Lets the user choose the invoice's logo and a theme colour taken from that logo. Profile and
 * invoice settings are loaded together; the profile is only displayed, while logo and colour are
 * copied into a local draft. A new logo changes the draft, the changed address makes the palette
 * be computed again, and the palette feeds the colour strip. Picked logos and colours wait for the
 * Done button, whereas deleting the logo is saved at once.
 */
import { useEffect, useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import ImageUp from 'lucide-react-native/icons/image-up';
import MapPin from 'lucide-react-native/icons/map-pin';

import type { InvoiceSetting } from '@/api/settings';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { NO_COLOR, StockChooseColors } from '@/components/StockChooseColors';
import { checkPermission, getColorPalette, getImageFromGallery } from '@/core/deviceServices';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { LoadedSettings } from '../LoadedSettings';
import { getProfileAndInvoice, type ProfileAndInvoice } from './profileAndInvoice';
import { useInvoiceSave } from './useInvoiceForm';

const texts = ovStrings.more.invoiceInfo;

type Look = Pick<InvoiceSetting, 'invoice_header_logo_url' | 'invoice_theme_color'>;

/** The head of the invoice: its logo, and a colour that goes with it. */
export const ScrInvoiceTemplate = () => (
  <LoadedSettings title={texts.business_logo_and_theme} load={getProfileAndInvoice} recordOf={({ record }) => record}>
    {(record) => <LookForm {...record} />}
  </LoadedSettings>
);

/** The colours of a picture, once they are found. Those of another picture never show. */
function usePalette(address?: string | null) {
  // The colours are kept with the address they were found for, so that a render can tell whether
  // they still belong to the picture it was asked about.
  const [palette, setPalette] = useState<{ address?: string | null; colors: string[] }>({ colors: [] });
  useEffect(() => {
    // Each run of the effect has its own flag. If the logo changes from A to B while A is still
    // being worked on, the cleanup clears A's flag, and a late answer for A can't overwrite the
    // colours of B.
    let isCurrent = true;
    void getColorPalette(address).then((colors) => {
      if (isCurrent) setPalette({ address, colors });
    });
    return () => {
      isCurrent = false;
    };
  }, [address]);
  // Right after a change of address the state still holds the former picture's colours. The
  // comparison yields an empty list until the new ones arrive, which also takes the colour strip
  // off the screen for that time.
  return palette.address === address ? palette.colors : [];
}

/**
 * Holds the draft and draws either the logo with its two links or the upload box. The box takes
 * its height from the draw area less the two side margins of 16: at a width of 360 that is 0.945 *
 * 328, about 310.
 */
function LookForm({ profile, invoice }: ProfileAndInvoice) {
  const { width } = useDrawArea();
  const { invoice_header_logo_url, invoice_theme_color } = invoice;
  // Only the two members edited here are copied, so a save from this screen passes just these and
  // not the whole invoice record. The copy is made at mounting; a later change of the invoice prop
  // would not reach it.
  const [look, setLook] = useState<Look>({ invoice_header_logo_url, invoice_theme_color });
  const logo = look.invoice_header_logo_url;
  const palette = usePalette(logo);
  const [isSaving, save] = useInvoiceSave(invoice);

  const pickLogo = async () => {
    // Without the permission the press ends here, and the draft stays as it was.
    if ((await checkPermission()).status !== 'granted') return;
    await getImageFromGallery((image) => {
      // The picture arrives long after the press, so the update starts from the draft as it is
      // then and keeps a colour chosen in the meantime. A call without an image changes nothing.
      if (image) setLook((old) => ({ ...old, invoice_header_logo_url: `data:image/png;base64,${image.data}` }));
    });
  };
  // Ignored while a save is running, so a deletion is not sent on top of another save.
  const deleteLogo = () => {
    if (isSaving) return;
    const changed = { ...look, invoice_header_logo_url: null };
    setLook(changed);
    // The changed draft is passed directly, because the look of this render still has the logo. On
    // refusal only the logo is put back, from the value this render captured, so that a colour
    // picked while the request ran survives.
    save(changed, { stays: true, onRefused: () => setLook((old) => ({ ...old, invoice_header_logo_url: logo })) });
  };

  return (
    <MoleculeScreen
      title={texts.business_logo_and_theme}
      helpSection={false}
      bottomStrip={
        palette.length > 0 ? (
          <View>
            <AtomText
              text={ovStrings.more.onlineStoreSettings.choose_color}
              theme="headline_3"
              customStyles={styles.colorTitle}
            />
            <StockChooseColors
              colorList={[NO_COLOR, ...palette]}
              selectedColor={look.invoice_theme_color || NO_COLOR}
              onPress={(color) => setLook({ ...look, invoice_theme_color: color })}
            />
          </View>
        ) : null
      }
      bottomButton={{ title: ovStrings.btn_done, isLoading: isSaving, onPress: () => save(look) }}
    >
      <View style={styles.head}>
        <AtomText text={profile.business_name} theme="headline_3" />
        {profile.district_name ? (
          <View style={styles.place}>
            <MapPin size={16} color={themeColors.gray4} />
            <AtomText text={profile.district_name} theme="headline_4" />
          </View>
        ) : null}
      </View>
      <ScrollView>
        {logo ? (
          <View style={styles.band}>
            <View style={styles.frame}>
              <Image source={{ uri: logo }} alt="Logo" resizeMode="contain" style={styles.logo} />
            </View>
            <View style={styles.actions}>
              <AtomText text={texts.reupload} theme="link" onPress={() => void pickLogo()} />
              <View style={styles.rule} />
              <AtomText text={texts.delete} theme="link" onPress={deleteLogo} />
            </View>
          </View>
        ) : (
          <AtomPressable
            aria-label={texts.upload_business_logo}
            onPress={() => void pickLogo()}
            style={[styles.upload, { height: 0.945 * (width - 32) }]}
          >
            <ImageUp size={72} strokeWidth={1.2} color={themeColors.secondary} />
            <AtomText text={texts.upload_business_logo} theme="link" />
          </AtomPressable>
        )}
      </ScrollView>
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  head: { gap: 4, padding: 16 },
  place: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  band: { padding: 16, backgroundColor: themeColors.gray },
  frame: {
    height: 216,
    borderWidth: 1,
    borderStyle: 'dotted',
    borderColor: themeColors.gray4,
    borderRadius: 8,
    backgroundColor: themeColors.light,
  },
  logo: { width: '100%', height: '100%' },
  actions: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 24, minHeight: 56 },
  rule: { width: 1, height: 20, backgroundColor: themeColors.gray3 },
  upload: {
    marginHorizontal: 16,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 16,
    borderRadius: 12,
    backgroundColor: themeColors.blueAccentBgSec,
  },
  colorTitle: { paddingHorizontal: 16, paddingTop: 12 },
});
