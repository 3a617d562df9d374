/*
 * Collects bank details in a drawer and hands the whole form to the owner, then closes. Two fields
 * can be filled from outside: a complete IFSC code fetches the bank and branch names, and a
 * scanned QR code supplies the UPI id. The lookup runs while typing goes on, so its answer is
 * checked against the latest form before it is used.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import QrCode from 'lucide-react-native/icons/qr-code';

import { getIfscCodes, IFSC_LENGTH } from '@/api/geography';
import { useGivenForm } from '@/core/hooks/useGivenForm';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { getUpiIdFromScannedData } from '@/core/values';

import { AppScanQr, BarCodeTypes } from './AppScanQr';
import { AtomPressable } from './AtomPressable';
import { AtomText } from './AtomText';
import { AtomTextGroupInput } from './AtomTextGroupInput';
import { DrawerForm } from './inputs/DrawerForm';
import { LABEL_FONT } from './inputs/FieldLabel';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';
import { MoleculeCheckboxGroup } from './MoleculeCheckboxGroup';

export type BankDetails = {
  confirm_business_acc_no?: string | null;
  business_acc_no?: string | null;
  business_current_acc?: boolean | null;
  business_acc_holder?: string | null;
  business_branch_id?: number | null;
  bank_name?: string | null;
  bank_branch_name?: string | null;
  bank_branch_ifsc_code?: string | null;
  business_bank_detail_upi?: string | null;
};

type Props = DrawerProps & {
  bankDetails?: BankDetails | null;
  onSaveCustomer: (details: BankDetails) => void;
};

/**
 * Used when no details are given; a new account starts as a current one.
 */
const NO_DETAILS: BankDetails = {
  confirm_business_acc_no: '',
  business_acc_no: '',
  business_current_acc: true,
  business_acc_holder: '',
  bank_branch_ifsc_code: '',
};

export function DrawerAddBankDetails({ bankDetails, onSaveCustomer, ...drawer }: Props) {
  return (
    <MoleculeBottomDrawer {...drawer} hasOwnScroll modalTitle={ovStrings.parties.add_bank_details}>
      <Body
        given={bankDetails ?? NO_DETAILS}
        onSave={(details) => {
          // The owner gets the details before the drawer closes; closing it any other way saves
          // nothing.
          onSaveCustomer(details);
          drawer.onCloseModal?.();
        }}
      />
    </MoleculeBottomDrawer>
  );
}

function Body({ given, onSave }: { given: BankDetails; onSave: (details: BankDetails) => void }) {
  const { parties, more } = ovStrings;
  // `form` is what this render shows, while `latestForm` can be read after an await to see what
  // has been typed since.
  const { form, change, field, latestForm } = useGivenForm<BankDetails>(given);
  const [isIfscCorrect, setIsIfscCorrect] = useState(true);
  /** null until first used: the scanner reports its opening as soon as it is drawn. */
  const [isScanning, setIsScanning] = useState<boolean | null>(null);

  // Runs on each change of the code: the text and the emptied names go into the form at once, and
  // the names return only when a lookup for exactly this code succeeds.
  const changeIfsc = async (code: string) => {
    // The bank shown belongs to the code before; its names are emptied, not left out, as the owner merges them.
    change({ bank_branch_ifsc_code: code, bank_name: '', bank_branch_name: '' });
    // A new code is not wrong until a lookup has said so, which also clears the mark left by the
    // code before it.
    setIsIfscCorrect(true);
    // Only a code of full length is looked up, so typing one from start to end makes a single
    // request.
    if (code.length !== IFSC_LENGTH) return;

    const { statusCode, data, message } = await getIfscCodes(code);
    // The code may have been changed during the request. If A was sent and the field now holds B,
    // the answer for A is dropped; otherwise it would put A and its bank back over what was typed.
    if (latestForm.current.bank_branch_ifsc_code !== code) return;
    // Only the first branch is used; a missing or empty list gives undefined and leads to the last
    // case below.
    const branch = data.ifsccodes?.[0];
    if (statusCode !== 200) {
      // A failed request says nothing about the code, so the message is shown and the field is not
      // marked as wrong.
      showFailure(message);
    } else if (branch) {
      // The code is taken from the answer too, so the field ends up with the spelling that belongs
      // to the names.
      const { bank_branch_ifsc_code, bank_name, bank_branch_name } = branch;
      change({ bank_branch_ifsc_code, bank_name, bank_branch_name });
    } else {
      // The request succeeded but knows no such branch: this is the one case that marks the field.
      setIsIfscCorrect(false);
    }
  };

  // Draws one of the two account types. `Boolean` makes a missing type count as false, so details
  // given without one show savings as chosen, and exactly one of the two is checked at any time.
  const typeChoice = (label: string, isCurrent: boolean) => (
    <View style={styles.choice}>
      <MoleculeCheckboxGroup
        isRadio
        inpLabel={label}
        isChecked={Boolean(form.business_current_acc) === isCurrent}
        onPress={() => change({ business_current_acc: isCurrent })}
      />
    </View>
  );

  return (
    <DrawerForm action={ovStrings.btn_save} onPress={() => onSave(form)}>
      <AtomTextGroupInput
        componentTitle={more.invoiceInfo.account_holder_name}
        isRequired
        inpKeyboardType="default"
        {...field('business_acc_holder')}
      />
      <AtomText text={more.invoiceInfo.account_type} fontProperty={LABEL_FONT} marginBottom={12} />
      <View role="radiogroup" style={styles.choices}>
        {typeChoice(more.invoiceInfo.current, true)}
        {typeChoice(more.invoiceInfo.savings, false)}
      </View>
      <AtomTextGroupInput componentTitle={parties.account_number} isRequired {...field('business_acc_no')} />
      <AtomTextGroupInput
        componentTitle={more.invoiceInfo.ifsc_code}
        isRequired
        inpKeyboardType="default"
        maxCharacterCount={IFSC_LENGTH}
        isCorrect={isIfscCorrect}
        marginBottom={form.bank_name ? 8 : undefined}
        inpValue={form.bank_branch_ifsc_code}
        onChangeText={(code) => void changeIfsc(code)}
      />
      {form.bank_name ? (
        <View style={styles.bank}>
          <AtomText text={form.bank_name} theme="headline_4" />
          <AtomText text={form.bank_branch_name} theme="headline_5" />
        </View>
      ) : null}
      <AtomTextGroupInput
        componentTitle={parties.upi_id}
        inpKeyboardType="default"
        {...field('business_bank_detail_upi')}
        isRHSComponentPresent
        componentRHS={
          <AtomPressable onPress={() => setIsScanning(true)} style={styles.scan}>
            <QrCode size={20} color={themeColors.secondary} />
            <AtomText text={parties.qr_scan} theme="link" fontProperty={{ fontTheme: 'headline_4' }} />
          </AtomPressable>
        }
      />
      {isScanning === null ? null : (
        <AppScanQr
          inWindow
          scannerTitle={parties.qr_scan}
          showHeaderLeft
          isOpen={isScanning}
          autoClose
          hideManualInput
          barCodeTypes={[BarCodeTypes.QR_CODE]}
          close={() => setIsScanning(false)}
          onScanned={(code) => {
            // A QR code may hold something other than a payment address. Then nothing is changed,
            // so an id typed earlier survives a wrong scan.
            const address = getUpiIdFromScannedData(code);
            if (address) change({ business_bank_detail_upi: address });
            else showFailure('Couldn`t find UPI in QR');
          }}
        />
      )}
    </DrawerForm>
  );
}

const styles = StyleSheet.create({
  choices: { flexDirection: 'row', gap: 16, marginBottom: 24 },
  choice: { flex: 1 },
  bank: { marginBottom: 24, padding: 12, borderRadius: 8, backgroundColor: themeColors.gray7 },
  scan: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});
