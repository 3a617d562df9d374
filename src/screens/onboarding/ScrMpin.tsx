/*
 * Takes the digits of an MPIN, tests them as soon as the last one is typed, and then either signs
 * the device in or returns to the account settings as a confirmation. The test is asynchronous, so
 * its result counts only if the same digits still stand in the field and the screen still has
 * focus. A wrong MPIN or a failed login empties the field and mounts it anew. The way out for a
 * forgotten MPIN changes the stored state and leads to the login screen.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useNavigation } from '@react-navigation/native';

import { Logo } from '@/components/art/Logo';
import { AtomLoader } from '@/components/AtomLoader';
import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useBusy } from '@/core/hooks/useBusy';
import { useParams } from '@/core/hooks/useParams';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showSuccess } from '@/core/messages';
import { verifyPasscode } from '@/core/passcode';
import { deviceMpinandFingerPrintLoginFlow, forgetMpin, logOut } from '@/core/session';
import { themeColors } from '@/core/theme';
import { openRoute, tabsAreDue } from '@/navigation/navigation';
import { LandingScreens, MoreScreens } from '@/navigation/routes';
import { store } from '@/store';
import { updateFingerprintStatus } from '@/store/device';

import { MPIN_LENGTH, MpinField } from './MpinField';

const forgetPassword = () => {
  // The store is dealt with before the route opens, because the login screen reads the device's
  // state on arrival to decide whether it sends the user on to unlock.
  store.dispatch(updateFingerprintStatus(false));
  if (tabsAreDue()) logOut();
  else forgetMpin();
  openRoute(LandingScreens.ScrLogin);
};

/** Asks for the MPIN: to unlock the application, or to confirm that the account's data shall be deleted. */
export function ScrMpin() {
  const navigation = useNavigation();
  const params = useParams<'ScrMpin'>();
  const [digits, setDigits] = useState('');
  const [isWrong, setIsWrong] = useState(false);
  const [attempt, setAttempt] = useState(1);
  // The count is the key of the field, so raising it replaces the field with a fresh one; emptying
  // the digits alone would leave the old one in place.
  const startAgain = () => {
    setDigits('');
    setAttempt((count) => count + 1);
  };
  // Only the failure is handled here. It clears the field without the message about a wrong
  // password, since the MPIN itself was right.
  const [isSigningIn, signIn] = useBusy(async () => {
    if (!(await deviceMpinandFingerPrintLoginFlow())) startAgain();
  });
  /** The test of an MPIN takes a moment, in which other digits may be typed. */
  const newest = useRef('');

  useEffect(() => void trackMarketingEvent(MarketingEvent.Login_EnterMPIN_Landed), []);
  // Digits do not outlast a visit: whoever comes back to the screen finds the field empty.
  useEffect(() => navigation.addListener('blur', () => setDigits('')), [navigation]);

  const showNotice = useEffectEvent(() => params.notice && showSuccess(params.notice));
  // Depends on the whole params object, so opening the mounted screen with new params shows their
  // notice again, even if its text is the same.
  useEffect(() => void showNotice(), [params]);

  const takeDigits = async (typed: string) => {
    // A ref changes at once and is shared by the calls, whereas the state seen by a waiting call
    // stays as it was when that call began.
    newest.current = typed;
    setDigits(typed);
    // An empty field keeps the message, because a wrong MPIN empties it. After a wrong entry the
    // message therefore stays until the first new digit is typed.
    if (typed.length > 0 && typed.length < MPIN_LENGTH) setIsWrong(false);
    if (typed.length < MPIN_LENGTH) return;

    void trackMarketingEvent(MarketingEvent.Login_EnterMPIN_Entered_Successful);
    const isRight = await verifyPasscode(typed, store.getState().device.passcode);
    // Whoever went back meanwhile has changed their mind, about deleting the account for instance.
    if (newest.current !== typed || !navigation.isFocused()) return;
    setIsWrong(!isRight);
    if (!isRight) startAgain();
    else if (params.fromScreen === MoreScreens.ScrAccountSettings) {
      // The origin is handed over so that the settings can tell this return from an ordinary
      // visit. No sign-in runs on this path.
      openRoute(MoreScreens.ScrAccountSettings, { fromScreen: LandingScreens.ScrMpin });
    } else signIn();
  };

  return (
    <MoleculeScreen noHeader>
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="always">
        <View style={styles.band}>
          <Logo size={56} />
        </View>
        <AtomText role="heading" text="Unlock orvanta" theme="headline_2" marginTop={24} />
        <AtomText
          text="Provide your screen lock pattern, PIN or password"
          textAlign="center"
          fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.gray4 } }}
          customStyles={styles.hint}
        />
        <MpinField
          // Opened anew it takes the focus, which it gave up with the fourth digit.
          key={attempt}
          aria-label="Password"
          cellCount={MPIN_LENGTH}
          value={digits}
          onChangeText={takeDigits}
        />
        {isSigningIn && (
          <View style={styles.below}>
            <AtomLoader notFullScreen />
          </View>
        )}
        {isWrong && (
          <View role="alert" style={styles.below}>
            <AtomText text="Invalid Password. Try again" theme="invalid" fontProperty={{ fontTheme: 'headline_4' }} />
            <AtomText text="Forgot Password" theme="link" onPress={forgetPassword} />
          </View>
        )}
      </ScrollView>
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  content: { alignItems: 'center', paddingBottom: 24 },
  band: { alignSelf: 'stretch', alignItems: 'center', paddingVertical: 24, backgroundColor: themeColors.grayBackground },
  hint: { marginTop: 4, marginBottom: 24, marginHorizontal: 16 },
  below: { alignItems: 'center', gap: 12, marginTop: 16 },
});
