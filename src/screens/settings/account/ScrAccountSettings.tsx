import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Fingerprint from 'lucide-react-native/icons/fingerprint-pattern';
import KeyRound from 'lucide-react-native/icons/key-round';
import Languages from 'lucide-react-native/icons/languages';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { getMasterLanguages } from '@/api/registration';
import { getAccountSettings, resetAccountData } from '@/api/settings';
import { updateUserProfile } from '@/api/userProfile';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomText } from '@/components/AtomText';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeShowHideDrawer } from '@/components/MoleculeShowHideDrawer';
import { MoreRowSection } from '@/components/MoreRowSection';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useBusy } from '@/core/hooks/useBusy';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useParams } from '@/core/hooks/useParams';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { showFailure, useSuccess } from '@/core/messages';
import { ifAllowed } from '@/core/refusals';
import { forgetUnsentOfBusiness } from '@/core/sales/unsentPrescriptions';
import { fetchBusinessAndUserDetails, fetchBusinessUserPermissions } from '@/core/session';
import { watchSignIn } from '@/core/signIn';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { forgetScreens, openRoute } from '@/navigation/navigation';
import { LandingScreens, MoreScreens } from '@/navigation/routes';
import { tabNames, tabRoutes, type RouteName } from '@/navigation/stackRoutes';
import { store, useAppSelector } from '@/store';
import { updateFingerprintStatus } from '@/store/device';
import { resetBusinessData } from '@/store/resetBusinessData';
import { forgetBillsOfBusiness } from '@/store/unsavedBills';

import { SettingAction } from '../SettingRow';
import { DesktopLockRow, lockRow } from './DesktopLockRow';

const texts = ovStrings.more.accountSettings;
const icon = { size: 24, color: themeColors.dark };
const heldByDeletion = {
  awaited: 'The data are still being deleted.',
  question: 'The data may be deleted already, as no answer came. Are you sure you want to go back?',
};
const ownName = { fromScreen: MoreScreens.ScrAccountSettings };

/** Nothing of the deleted records may be billed, or be shown any more. */
async function beginAfresh() {
  store.dispatch(resetBusinessData());
  const { business_id } = store.getState().business.business;
  store.dispatch(forgetBillsOfBusiness(business_id));
  forgetUnsentOfBusiness(business_id);
  for (const tab of tabNames) {
    const [first, ...others] = tabRoutes[tab] as readonly RouteName[];
    forgetScreens(
      tab,
      others.filter((name) => name !== first && name !== MoreScreens.ScrAccountSettings),
    );
  }
  await Promise.all([fetchBusinessAndUserDetails(true), fetchBusinessUserPermissions()]);
}

/** The settings of the user, of this phone and of the business's records as a whole. */
export function ScrAccountSettings() {
  const languages = useLoaded(getMasterLanguages, null, { tellsFailure: true });
  const account = useLoaded(getAccountSettings, null, { tellsFailure: true });
  const language_id = useAppSelector((state) => state.application.languageDetails.language_id);
  const isFingerprintOn = useAppSelector((state) => state.device.fingerprint_enabled);
  const [drawer, setDrawer] = useState<'finger' | 'delete' | null>(null);
  const close = () => setDrawer(null);

  const showSuccess = useSuccess();
  /** Of both, as the bar has the words of the last one only. */
  const tryAgain = () => {
    languages.tryAgain();
    account.tryAgain();
  };

  const language = languages.data?.languages?.find((entry) => entry.language_id === language_id);
  const sentLanguage = useRef(language_id);
  const sendLanguage = useEffectEvent(async () => {
    if (language_id === sentLanguage.current) return;
    sentLanguage.current = language_id;
    const { statusCode, message } = await updateUserProfile({ business_user_language_id: language_id });
    if (statusCode === 200) showSuccess('Updated Successfully');
    else showFailure(message);
  });
  useEffect(() => void sendLanguage(), [language_id]);

  const [isDeleting, deleteData] = useBusy(async () => {
    const isSameBusiness = watchSignIn();
    const { statusCode, message } = await resetAccountData();
    if (statusCode !== 200) return showFailure(message);
    if (!isSameBusiness()) return;
    showSuccess('Account Data Successfully Deleted');
    await beginAfresh();
  });
  // The route keeps its parameters: only the MPIN that was asked for counts, and only once.
  const awaitedMpin = useRef<'newMpin' | 'deletion'>(undefined);
  const askForMpin = (purpose: typeof awaitedMpin.current) => {
    awaitedMpin.current = purpose;
    openRoute(LandingScreens.ScrMpin, ownName);
  };
  useReturnedParams(useParams<'ScrAccountSettings'>(), ({ fromScreen }) => {
    const purpose = awaitedMpin.current;
    if (fromScreen !== LandingScreens.ScrMpin) return;
    awaitedMpin.current = undefined;
    if (purpose === 'newMpin') openRoute(LandingScreens.ScrSetupMpin, ownName);
    else if (purpose === 'deletion') deleteData();
  });

  const stepBack = useBackStep(() => false);

  const setting = account.data?.setting;
  return (
    <MoleculeScreen title={texts.account_settings} held={isDeleting && heldByDeletion} onBackPress={stepBack}>
      {!isDeleting && (
        <>
          <MoreRowSection
            title={texts.language_selection}
            leftIcon={<Languages {...icon} />}
            rightIcon={
              <View style={styles.value}>
                <AtomText text={language?.language_name_in_vernacular} theme="headline_4" />
                <RowArrow />
              </View>
            }
            onPress={() => openRoute(LandingScreens.ScrLanguageSelection, ownName)}
          />
          <MoreRowSection
            title={texts.reset_mpin}
            leftIcon={<KeyRound {...icon} />}
            rightIcon={<RowArrow />}
            onPress={() => askForMpin('newMpin')}
          />
          <MoreRowSection
            title={texts.enable_fingerprint_lock}
            leftIcon={<Fingerprint {...icon} />}
            rightIcon={
              <SettingAction
                title={texts.enable_fingerprint_lock}
                value={isFingerprintOn ? texts.enabled : texts.disabled}
                onPress={() => setDrawer('finger')}
              />
            }
          />
          {setting ? (
            <DesktopLockRow stored={setting} />
          ) : (
            <MoreRowSection
              {...lockRow}
              rightIcon={
                account.failure ? (
                  <AtomText text="Try Again" theme="link" fontProperty={{ fontTheme: 'headline_4' }} onPress={tryAgain} />
                ) : null
              }
            />
          )}
          <MoreRowSection
            title={texts.reset_acc_data}
            leftIcon={<Trash2 {...icon} />}
            rightIcon={<RowArrow />}
            onPress={ifAllowed('owner', () => setDrawer('delete'))}
          />
        </>
      )}
      <MoleculeShowHideDrawer
        heading={texts.enable_fingerprint_lock}
        options={[
          { label: texts.enabled, is_selected: isFingerprintOn === true },
          { label: texts.disabled, is_selected: isFingerprintOn === false },
        ]}
        visible={drawer === 'finger'}
        onClose={close}
        onPress={({ label }) => {
          store.dispatch(updateFingerprintStatus(label === texts.enabled));
          close();
        }}
      />
      <MoleculeConfirmationDrawer
        isModalVisible={drawer === 'delete'}
        modalTitle="!!! Warning !!!"
        confirmationDescription="Are you sure you want to delete your account data?"
        onCloseModal={close}
        onDelete={() => {
          close();
          askForMpin('deletion');
        }}
      />
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({ value: { flexDirection: 'row', alignItems: 'center', gap: 4 } });
