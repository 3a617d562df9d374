/*
 * Loads the invoice settings, takes the signature out of them and edits it in a form of its own. A
 * drawing, a scan and a gallery picture all end in `change`, which alters just the form and so the
 * preview; the back end hears of it when the bottom button calls `save`. The drawer and the
 * drawing pad share one state, so they can't be up together.
 */
import { useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import Award from 'lucide-react-native/icons/award';
import Camera from 'lucide-react-native/icons/camera';
import ImageIcon from 'lucide-react-native/icons/image';
import PenLine from 'lucide-react-native/icons/pen-line';

import { getInvoiceSetting, type InvoiceSetting } from '@/api/settings';
import { RowArrow } from '@/components/art/RowArrow';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeShowHideDrawer } from '@/components/MoleculeShowHideDrawer';
import { MoreRowSection } from '@/components/MoreRowSection';
import { checkPermission, getImageFromDocScanner, getImageFromGallery } from '@/core/deviceServices';
import { errorText } from '@/core/errorText';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { LoadedSettings } from '../../LoadedSettings';
import { SettingAction } from '../../SettingRow';
import { useInvoiceForm } from '../useInvoiceForm';
import { InvoiceSettingsCreateSignature } from './InvoiceSettingsCreateSignature';

const texts = ovStrings.more.invoiceInfo;
/**
 * The drawer hands back the option that was pressed, and its label is compared with these texts,
 * so they are keys as well as words on the screen.
 */
const [FILLED, UNFILLED] = ['Filled', 'Unfilled'];

/** What stands in the box at the end of the invoice. */
export const ScrSignature = () => (
  <LoadedSettings title={texts.signature} load={getInvoiceSetting} recordOf={({ invoice }) => invoice}>
    {({ invoice_signature_url }) => <SignatureForm stored={{ invoice_signature_url }} />}
  </LoadedSettings>
);

/**
 * `stored` holds one member, and `useInvoiceForm` compares the form with it on saving, so no other
 * invoice setting can go along in the request.
 */
function SignatureForm({ stored }: { stored: InvoiceSetting }) {
  const { form, change, isSaving, save } = useInvoiceForm(stored);
  // Decides whether the sources are listed. It isn't saved itself: what reaches the form is the
  // null that "Unfilled" puts there.
  const [isFilled, setIsFilled] = useState(true);
  const [open, setOpen] = useState<'pad' | 'choice' | null>(null);
  const signature = form.invoice_signature_url;
  // As a data URI the new picture fits the same field as a stored address, and the preview can
  // show it before it is saved.
  const take = (base64: string) => change({ invoice_signature_url: `data:image/jpeg;base64,${base64}` });

  const scan = () => {
    // Just the first page is used. With no pages the form keeps what it had, and a rejected scan
    // is shown as a failure.
    getImageFromDocScanner((pages) => {
      if (pages?.[0]) take(pages[0]);
    }, 1).catch((error: unknown) => showFailure(errorText(error)));
  };
  const pick = async () => {
    // Without the permission the gallery isn't opened and the form stays as it is.
    if ((await checkPermission()).status !== 'granted') return;
    await getImageFromGallery((image) => {
      if (image) take(image.data);
    });
  };
  // On rendering, the icon is taken out and the rest is spread into the row. The title is also the
  // React key, so two sources must not share one.
  const sources = [
    {
      title: texts.signature_by_hand,
      icon: PenLine,
      suffixIcon: <Award aria-label="Recommended" size={20} color={themeColors.green} />,
      onPress: () => setOpen('pad'),
    },
    { title: texts.import_from_camera, icon: Camera, onPress: scan },
    { title: texts.import_from_gallery, icon: ImageIcon, onPress: () => void pick() },
  ];

  return (
    <MoleculeScreen
      title={texts.signature}
      helpSection={false}
      bottomButton={{ title: ovStrings.btn_save, isLoading: isSaving, onPress: save }}
    >
      <ScrollView>
        <View style={styles.band}>
          <View style={styles.frame}>
            {signature ? (
              <Image source={{ uri: signature }} alt={texts.signature} resizeMode="contain" style={styles.picture} />
            ) : null}
          </View>
        </View>
        <MoreRowSection
          title={texts.stock_empty_signature}
          rightIcon={
            <SettingAction
              title={texts.stock_empty_signature}
              value={isFilled ? FILLED : UNFILLED}
              onPress={() => setOpen('choice')}
            />
          }
        />
        {isFilled &&
          sources.map(({ icon: Icon, ...row }) => (
            <MoreRowSection
              key={row.title}
              {...row}
              leftIcon={<Icon size={24} color={themeColors.dark} />}
              rightIcon={<RowArrow />}
            />
          ))}
      </ScrollView>
      <MoleculeShowHideDrawer
        heading={texts.stock_empty_signature}
        options={[
          { label: FILLED, is_selected: isFilled },
          { label: UNFILLED, is_selected: !isFilled },
        ]}
        visible={open === 'choice'}
        onClose={() => setOpen(null)}
        onPress={({ label }) => {
          setOpen(null);
          setIsFilled(label === FILLED);
          // Going back to "Filled" lists the sources again but doesn't bring the picture back: the
          // form holds null until a new one is taken.
          if (label === UNFILLED) change({ invoice_signature_url: null });
        }}
      />
      {open === 'pad' && (
        <InvoiceSettingsCreateSignature
          close={() => setOpen(null)}
          confirm={(invoice_signature_url) => {
            // Unlike in `take`, no prefix is added, so the pad must hand over an address that
            // `Image` can load.
            change({ invoice_signature_url });
            setOpen(null);
          }}
        />
      )}
    </MoleculeScreen>
  );
}

/**
 * The frame is 328 by 164 at most. On a screen 320 wide, 92% leaves about 294, while the height
 * stays; "contain" keeps the whole picture visible.
 */
const styles = StyleSheet.create({
  band: { height: 300, alignItems: 'center', justifyContent: 'center', backgroundColor: themeColors.grayBackground },
  frame: {
    width: 328,
    maxWidth: '92%',
    height: 164,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: themeColors.gray4,
    borderRadius: 4,
    backgroundColor: themeColors.light,
  },
  picture: { width: '100%', height: '100%' },
});
