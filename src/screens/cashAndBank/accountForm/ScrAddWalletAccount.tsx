/*
 * Shows one wallet account for adding, viewing or editing, with a UPI address as the starting
 * point. AccountRecord is given the form together with withApplication, which adds the name and
 * picture of the wallet to an account. In the form, a typed and a scanned address take the same
 * path: enterAddress stores it, findApplication looks it up, and the answer reveals the remaining
 * fields and the save button. Saving runs through useSending and useAccountSave, and
 * useAccountReturn then decides where the user goes.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import dayjs from 'dayjs';
import QrCode from 'lucide-react-native/icons/qr-code';

import { findWallet, type AccountDetail } from '@/api/accounts';
import { AccountType } from '@/api/payments';
import { AppScanQr, BarCodeTypes } from '@/components/AppScanQr';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { useGivenForm } from '@/core/hooks/useGivenForm';
import { useSending } from '@/core/hooks/useSending';
import { useStay } from '@/core/hooks/useStay';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { getUpiIdFromScannedData } from '@/core/values';
import { MoreScreens } from '@/navigation/routes';
import { Mode } from '@/store/modes';

import { AccountFormScreen } from './AccountFormScreen';
import { AccountRecord, type AccountFormProps } from './AccountRecord';
import { IssuerBox } from './IssuerBox';
import { OpeningBalanceFields } from './OpeningBalanceFields';
import { useAccountReturn } from './useAccountReturn';
import { useAccountSave } from './useAccountSave';

/**
 * Used both by AccountRecord and by the form's own screen, so that the heading is the same in
 * both.
 */
const TITLE = 'Add a Wallet Account';

/**
 * Looks up the wallet by the account's UPI address and returns a copy; the given account is not
 * changed. A name missing from the answer leaves the account's own one in place, whereas the
 * picture is taken from the answer alone. Nothing is caught here, so a rejected lookup reaches
 * whoever awaits this function.
 */
async function withApplication(account: AccountDetail): Promise<AccountDetail> {
  const { upi_app_name, upi_app_image_url } = (await findWallet(account.upi_address ?? '')).data;
  return { ...account, wallet_name: upi_app_name ?? account.wallet_name, wallet_image_url: upi_app_image_url };
}

export const ScrAddWalletAccount = () => <AccountRecord title={TITLE} form={WalletAccountForm} complete={withApplication} />;

function WalletAccountForm({ account, openedIn, fromScreen }: AccountFormProps) {
  // Built in a state initializer, so one object serves the form for as long as it is mounted. A
  // literal in the render would be a new object each time, and the date could change if the form
  // stayed open past midnight.
  const [blank] = useState(() => ({
    business_payment_account_id: '',
    payment_account_display_name: '',
    wallet_name: '',
    wallet_image_url: '',
    opening_balance_date: dayjs().format('YYYY-MM-DD'),
  }));
  const { form, change, field, latestForm } = useGivenForm<AccountDetail>(account ?? blank);
  // Starts as the mode the screen was opened in and is then kept here: the edit button turns a
  // viewed account into an edited one in place, without opening another route.
  const [mode, setMode] = useState(openedIn);
  // An existing account starts as found, so its fields show without a lookup by this form. In add
  // mode it starts false and turns true when findApplication accepts an answer.
  const [isFound, setIsFound] = useState(openedIn !== Mode.add);
  /** null until first used: the scanner reports its opening as soon as it is drawn. */
  const [isScanning, setIsScanning] = useState<boolean | null>(null);
  const { stepBack, finish } = useAccountReturn(fromScreen, MoreScreens.ScrAddWalletAccount);
  const stay = useStay();
  const saveAccount = useAccountSave();
  const { isBusy, send } = useSending();

  // Edit is neither of these two: its fields can be changed as in add mode, but its texts are
  // those of an update.
  const isNew = mode === Mode.add;
  const isViewed = mode === Mode.view;

  // Fills in the wallet's name and picture for an address. The display name is proposed only for a
  // new account, because an existing one may have been named by the user; spreading false adds no
  // key, so that name stays untouched.
  const findApplication = async (upi_address: string) => {
    const { statusCode, data } = await findWallet(upi_address);
    // Each change of the text starts its own lookup, and answers can come back in another order.
    // With "a@x" typed and then "a@xy", a late answer for "a@x" no longer equals the address in
    // latestForm and is dropped. The form variable would not do here, since it still holds the
    // values of the render that began the lookup.
    if (statusCode !== 200 || latestForm.current.upi_address !== upi_address) return;
    setIsFound(true);
    change({
      wallet_name: data.upi_app_name,
      wallet_image_url: data.upi_app_image_url,
      ...(isNew && { payment_account_display_name: data.upi_app_name }),
    });
  };
  // Both the keyboard and the scanner end here. The address has to be put into the form, because
  // findApplication accepts an answer only while the form holds that very address. Clearing the
  // field starts no lookup, and an answer still under way for the former text is then ignored.
  const enterAddress = (upi_address: string) => {
    change({ upi_address });
    if (upi_address) void findApplication(upi_address);
  };
  // Sends a chosen set of fields rather than the whole form; wallet_image_url is only for display
  // and stays behind. useAccountSave looks at business_payment_account_id: with an id the account
  // is changed, without one it goes through the deed that adds it once.
  const saveWallet = () =>
    saveAccount({
      business_payment_account_id: form.business_payment_account_id,
      // The back end tells a new wallet by its type as a text, and by the empty id.
      payment_account_type_id: form.payment_account_type_id ?? String(AccountType.wallet),
      payment_account_display_name: form.payment_account_display_name,
      upi_address: form.upi_address,
      opening_balance: form.opening_balance,
      opening_balance_date: form.opening_balance_date,
      wallet_name: form.wallet_name,
      as_read: form.as_read,
    });
  const save = () =>
    send({
      send: saveWallet,
      // The answer of stay goes straight into finish: true leads on to the next screen, false only
      // forgets the forms because the user is already elsewhere. The message depends on isNew, so
      // an edited account is reported as updated.
      finish: async () => finish(await stay(300, isNew ? 'Wallet Account Added Successfully' : 'Account Updated Successfully')),
    });

  // Until isFound is true the screen gets no save action and draws only the address field, so a
  // new wallet cannot be sent before a lookup has succeeded.
  return (
    <AccountFormScreen
      title={TITLE}
      mode={mode}
      onEdit={() => setMode(Mode.edit)}
      onBackPress={stepBack}
      save={isFound ? { title: isNew ? 'Add Wallet' : 'Update Wallet', isLoading: isBusy, onPress: save } : undefined}
    >
      <AtomTextGroupInput
        componentTitle="Wallet UPI address"
        inpPlaceholder="Scan Qr code to Add"
        componentDescription={ovStrings.more.invoiceInfo.correct_info}
        isRequired
        inpKeyboardType="default"
        isDisabled={isViewed}
        inpValue={form.upi_address}
        onChangeText={enterAddress}
        isRHSComponentPresent
        componentRHS={
          isViewed ? undefined : (
            <AtomPressable onPress={() => setIsScanning(true)} style={styles.scan}>
              <QrCode size={20} color={themeColors.secondary} />
              <AtomText text="Scan UPI" theme="link" fontProperty={{ fontTheme: 'headline_4' }} />
            </AtomPressable>
          )
        }
      />
      {isFound && (
        <>
          <IssuerBox title="Wallet Name" name={form.wallet_name} footer="All in One QR Code" picture={form.wallet_image_url} />
          <AtomTextGroupInput
            componentTitle="Wallet Display Name"
            inpPlaceholder="Enter Wallet Display Name "
            isRequired
            inpKeyboardType="default"
            isTitleCaseInput
            isDisabled={isViewed}
            {...field('payment_account_display_name')}
          />
          <OpeningBalanceFields account={form} onChange={change} />
        </>
      )}
      {isScanning === null ? null : (
        <AppScanQr
          isOpen={isScanning}
          inWindow
          scannerTitle={ovStrings.more.invoiceInfo.scan_qr}
          showHeaderLeft
          hideManualInput
          autoClose
          barCodeTypes={[BarCodeTypes.QR_CODE]}
          close={() => setIsScanning(false)}
          onScanned={(code) => {
            // A code without a UPI address leaves the form as it was and only shows the message. A
            // usable one goes through enterAddress, so it is looked up just like typed text.
            const address = getUpiIdFromScannedData(code);
            if (address) enterAddress(address);
            else showFailure('Invalid QR Code');
          }}
        />
      )}
    </AccountFormScreen>
  );
}

const styles = StyleSheet.create({ scan: { flexDirection: 'row', alignItems: 'center', gap: 8 } });
