/*
 * Has the user type a code twice and stores what `createPasscodeCheck` makes of it. The second
 * field exists only while the first is full, and the continue button appears only when both agree,
 * so `save` starts from a complete and repeated `entry`. After saving, the route parameters decide
 * the way: back to the account settings, or on to the choice of business. The typed digits are
 * held in this component's state and are cleared when the screen loses focus.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useNavigation } from '@react-navigation/native';
import ShieldCheck from 'lucide-react-native/icons/shield-check';

import { Logo } from '@/components/art/Logo';
import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useBackKey } from '@/core/hooks/useBackKey';
import { useBusy } from '@/core/hooks/useBusy';
import { useKeyboardShown } from '@/core/hooks/useKeyboardShown';
import { useParams } from '@/core/hooks/useParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { createPasscodeCheck } from '@/core/passcode';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { goBack, openRoute, tabsAreDue } from '@/navigation/navigation';
import { LandingScreens, MoreScreens } from '@/navigation/routes';
import { store, useAppSelector } from '@/store';
import { updateFingerprintStatus, updatePasscode } from '@/store/device';

import { canScanFinger } from './canScanFinger';
import { FingerprintSwitch } from './FingerprintSwitch';
import { MPIN_LENGTH, MpinField } from './MpinField';

/** Here the user chooses the four digits that unlock the application from now on. */
export function ScrSetupMpin() {
  const navigation = useNavigation();
  const params = useParams<'ScrSetupMpin'>();
  const isFingerprintOn = useAppSelector((state) => state.device.fingerprint_enabled);
  const isKeyboardShown = useKeyboardShown();
  // False until the device has answered, so the switch does not show up briefly where no finger
  // can be scanned.
  const [canScan, setCanScan] = useState(false);
  const [entry, setEntry] = useState('');
  const [repetition, setRepetition] = useState('');

  // The three flags build on each other. With 1234 and 12 only the first is true; with 1234 and
  // 1243 the second is too, and the mismatch is shown; with 1234 twice all three are, and the
  // button appears.
  const isEntered = entry.length === MPIN_LENGTH;
  const isRepeated = isEntered && repetition.length === MPIN_LENGTH;
  const isMatching = isRepeated && entry === repetition;

  useEffect(() => {
    void trackMarketingEvent(MarketingEvent.Onboarding_SetupMPIN_Landed);
    // Each mount sets the fingerprint to on, whatever was stored before. The switch that changes
    // it is drawn only when a finger can be scanned and both entries match.
    store.dispatch(updateFingerprintStatus(true));
    void canScanFinger().then(setCanScan);
  }, []);

  useBackKey(() => {
    // Before the tabs are due, back leads to the login screen and not to whatever lies below in
    // the stack.
    if (tabsAreDue()) goBack();
    else openRoute(LandingScreens.ScrLogin);
    return true;
  });

  const changeEntry = (digits: string) => {
    setEntry(digits);
    // Taking a digit from the first entry drops the repetition, whose field disappears at the same
    // moment. Otherwise its old digits would return, and be compared, as soon as the first entry
    // was full again.
    if (digits.length < MPIN_LENGTH) setRepetition('');
  };

  // No covered screen keeps the digits.
  const clear = useEffectEvent(() => changeEntry(''));
  // `addListener` returns the function that unsubscribes, and the effect passes it on as its
  // clean-up.
  useEffect(() => navigation.addListener('blur', () => clear()), [navigation]);

  const [isSaving, save] = useBusy(async () => {
    const { business_user_mobile_number } = store.getState().business.business_user;
    // The check is made from the digits together with the mobile number as text. A missing number
    // becomes an empty text, where `String` alone would give the word "undefined".
    const check = await createPasscodeCheck(entry, String(business_user_mobile_number ?? ''));
    // Whoever went back meanwhile has set no MPIN.
    if (!navigation.isFocused()) return;
    store.dispatch(updatePasscode(check));
    // Coming from the settings, the user only changes the MPIN: neither the event of a finished
    // setup nor the choice of business follows.
    if (params.fromScreen === MoreScreens.ScrAccountSettings) return openRoute(MoreScreens.ScrAccountSettings);
    void trackMarketingEvent(MarketingEvent.Onboarding_SetupMPIN_Successful);
    openRoute(LandingScreens.ScrChooseBusiness);
    // Opened in addition to the list of businesses and after it, so that the list lies underneath.
    // The 202 is the status that the OTP screen passed on.
    if (params.authStatusCode === 202) openRoute(LandingScreens.ScrBusinessType);
  });

  return (
    <MoleculeScreen
      title={ovStrings.set_app_password}
      noBackIcon
      helpSection={false}
      scrolls
      contentStyle={styles.content}
      bottomBar={
        !isKeyboardShown && (
          <View style={styles.bottom}>
            {isMatching ? (
              <AtomButton title={ovStrings.btn_continue} state="primary" isLoading={isSaving} onPress={save} />
            ) : (
              <Guarantee />
            )}
          </View>
        )
      }
    >
      <Logo size={56} />
      <AtomText text="Setup 4-digit Password" theme="headline_3" marginTop={24} marginBottom={12} />
      <MpinField aria-label="Setup 4-digit Password" cellCount={MPIN_LENGTH} value={entry} onChangeText={changeEntry} />
      {isEntered && (
        <>
          <AtomText text="Enter Password Again" theme="headline_3" marginTop={32} marginBottom={12} />
          <MpinField aria-label="Enter Password Again" cellCount={MPIN_LENGTH} value={repetition} onChangeText={setRepetition} />
        </>
      )}
      {isRepeated && !isMatching && (
        <View role="alert" style={styles.mismatch}>
          <AtomText text="Passwords do not match" theme="invalid" fontProperty={{ fontTheme: 'headline_4' }} />
        </View>
      )}
      {canScan && isMatching && (
        <FingerprintSwitch isOn={isFingerprintOn} onChange={(isOn) => store.dispatch(updateFingerprintStatus(isOn))} />
      )}
    </MoleculeScreen>
  );
}

/**
 * Fills the bottom bar until both entries match, then gives its place to the continue button. Like
 * the button, it is gone while the keyboard is up.
 */
const Guarantee = () => (
  <View style={styles.guarantee}>
    <ShieldCheck size={40} strokeWidth={1.5} color={themeColors.secondary} fill={themeColors.blueAccentBgSec} />
    <AtomText
      text="100% Secure Guarantee"
      marginTop={4}
      fontProperty={{ fontTheme: 'headline_4', customStyle: { fontFamily: themeFontFamily.semi_bold } }}
    />
    <AtomText text="Orvanta doesn’t store the above Information" textAlign="center" theme="headline_5" />
  </View>
);

const styles = StyleSheet.create({
  content: { alignItems: 'center', paddingHorizontal: 16, paddingVertical: 24 },
  mismatch: { marginTop: 16 },
  bottom: { padding: 16 },
  guarantee: { alignItems: 'center', gap: 2 },
});
