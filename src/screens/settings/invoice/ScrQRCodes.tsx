/*
 * Sets the UPI address behind the invoice's payment code and whether that code is shown. Typing
 * and scanning both write to one address state, from which the code on screen is drawn, so the
 * preview follows each change before anything is stored. The show or hide choice goes out through
 * useInvoiceSaves as soon as it is made, while the address waits for the Save button. That button
 * then writes the address and the current choice to the business profile together.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';
import QrCodeIcon from 'lucide-react-native/icons/qr-code';
import ShieldCheck from 'lucide-react-native/icons/shield-check';

import { updateBusinessProfileRecord, type ProfileChanges } from '@/api/settings';
import { AppScanQr, BarCodeTypes } from '@/components/AppScanQr';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { takeSavedProfile } from '@/core/businessProfile';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { showFailure } from '@/core/messages';
import { ifAllowed, useRefusal } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { getUpiIdFromScannedData } from '@/core/values';
import { useAppSelector } from '@/store';

import { LoadedSettings } from '../LoadedSettings';
import { useFormSave } from '../useFormSave';
import { getProfileAndInvoice, type ProfileAndInvoice } from './profileAndInvoice';
import { ShownOnInvoice } from './ShownOnInvoice';
import { useInvoiceSaves } from './useInvoiceSaves';

const texts = ovStrings.more.invoiceInfo;

/** The code on the invoice with which customers pay. */
export const ScrQRCodes = () => (
  <LoadedSettings title={texts.qr_codes} load={getProfileAndInvoice} recordOf={({ record }) => record}>
    {(record) => <QrForm {...record} />}
  </LoadedSettings>
);

/**
 * Keeps the address draft and the scanner's open state, and joins two separate ways of saving. The
 * Save button exists only while the address is not empty, so save never runs with an empty one.
 */
function QrForm({ profile, invoice }: ProfileAndInvoice) {
  const business_name = useAppSelector((state) => state.business.business.business_name);
  const { width } = useDrawArea();
  // A profile without an address starts as an empty string, which keeps the input controlled and
  // selects the placeholder icon in place of a code.
  const [address, setAddress] = useState(profile.business_bank_detail_upi ?? '');
  const [isScanning, setIsScanning] = useState(false);
  // The flag is read from shown and not from the loaded invoice, since the row and the profile
  // save must both follow the latest choice. While a choice is underway the Save button shows as
  // loading too.
  const { shown, isSaving: isChoiceUnderway, choose } = useInvoiceSaves(invoice);
  const refusal = useRefusal('manager');
  const [isSaving, run] = useFormSave();
  // One handler for both the large code and the edit link in the input, so that the two ways into
  // the scanner ask for the same role.
  const scan = ifAllowed('manager', () => setIsScanning(true));
  // The code is a square sized by the draw area: at a width of 400 it measures 184, and the
  // placeholder icon, at 0.7 of that, about 129. The pressable around it has the same size, so the
  // layout doesn't jump when an address appears.
  const size = 0.46 * width;

  // Builds the changes once and uses the same object for the request and for takeSavedProfile, so
  // what the app takes over is exactly what was sent. Comparing the flag with true turns a missing
  // one into false.
  const save = () => {
    // One flag for invoice and profile: what the screen shows.
    const changes: ProfileChanges = {
      business_bank_detail_upi: address,
      invoice_show_payment_qr: shown.invoice_show_payment_qr === true,
    };
    run({ send: () => updateBusinessProfileRecord(profile, changes), onSaved: () => takeSavedProfile(changes) });
  };

  return (
    <>
      <MoleculeScreen
        title={texts.qr_codes}
        helpSection={false}
        refusal={refusal}
        scrolls
        bottomStrip={<SecurityNote />}
        bottomButton={address ? { title: ovStrings.btn_save, isLoading: isSaving || isChoiceUnderway, onPress: save } : undefined}
      >
        <ShownOnInvoice
          title={texts.qr_detail_in_invoice}
          isShown={shown.invoice_show_payment_qr}
          onChoose={(invoice_show_payment_qr) => choose({ invoice_show_payment_qr })}
        />
        <View style={styles.form}>
          <AtomText text={business_name} textAlign="center" theme="headline_3" />
          <AtomPressable aria-label={texts.scan_qr} onPress={scan} style={[styles.code, { width: size, height: size }]}>
            {address ? (
              <QRCode value={address} size={size} />
            ) : (
              <QrCodeIcon size={0.7 * size} strokeWidth={1} color={themeColors.secondary} />
            )}
          </AtomPressable>
          <AtomText text={ovStrings.or} textAlign="center" theme="headline_4" />
          <AtomTextGroupInput
            componentTitle={texts.Enter_UPI_ID}
            inpPlaceholder={texts.at_ybl}
            inpKeyboardType="default"
            componentDescription={texts.correct_info}
            inpValue={address}
            onChangeText={setAddress}
            isRHSComponentPresent
            componentRHS={
              address ? (
                <AtomPressable aria-label={`${ovStrings.edit}, ${texts.scan_qr}`} onPress={scan} style={styles.edit}>
                  <QrCodeIcon size={20} color={themeColors.secondary} />
                  <AtomText text={ovStrings.edit} theme="link" fontProperty={{ fontTheme: 'headline_4' }} />
                </AtomPressable>
              ) : undefined
            }
          />
        </View>
      </MoleculeScreen>
      <AppScanQr
        isOpen={isScanning}
        close={() => setIsScanning(false)}
        autoClose
        hideManualInput
        showHeaderLeft
        scannerTitle={texts.scan_qr}
        barCodeTypes={[BarCodeTypes.QR_CODE]}
        onScanned={(code) => {
          // A scan only fills the draft; storing it still takes the Save button. When no address
          // is found in the code, the failure is shown and the draft is emptied, which brings back
          // the placeholder icon and removes the Save button until an address is typed or scanned.
          const found = getUpiIdFromScannedData(code);
          if (!found) showFailure('Invalid QR Code');
          setAddress(found ?? '');
        }}
      />
    </>
  );
}

const SecurityNote = () => (
  <View style={styles.note}>
    <ShieldCheck size={24} color={themeColors.green} />
    <View style={styles.promise}>
      <AtomText text="100% Secure Guarantee" fontProperty={ROW_FONT} />
      <AtomText text="Orvanta doesn’t store the above Information" theme="headline_5" />
    </View>
  </View>
);

const styles = StyleSheet.create({
  form: { gap: 16, padding: 16 },
  code: { alignSelf: 'center', alignItems: 'center', justifyContent: 'center' },
  edit: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  note: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 12, padding: 12 },
  promise: { flexShrink: 1 },
});
