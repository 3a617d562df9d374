/*
 * Takes the login code for one mobile number, typed by hand or carried by a link, and has
 * `authenticateUser` check it. Typed digits, the submit button and a followed link all end in
 * `submitLoginOTP`, which goes on to the MPIN screen when the code is accepted. Sending and
 * resending share one busy flag, and the entry cells are unmounted while it is set. The number
 * comes from the route parameters alone; without it no request leaves this screen.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useNavigation } from '@react-navigation/native';

import { sendLoginOtp } from '@/api/session';
import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { OTP_LENGTH } from '@/components/Otp';
import { OtpEntry } from '@/components/OtpEntry';
import { useBusy } from '@/core/hooks/useBusy';
import { useParams } from '@/core/hooks/useParams';
import { useResendCountdown } from '@/core/hooks/useResendCountdown';
import { sync_device_node, trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { authenticateUser } from '@/core/session';
import { ovStrings } from '@/core/strings';
import { navigateToDeepLink, openRoute, replaceRoute } from '@/navigation/navigation';
import { LandingScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import type { Identifier } from '@/store/types';

import { OrLine } from './OrLine';
import { stepBack } from './stepBack';
import { WHATSAPP_LOGIN } from './whatsAppLogin';

/**
 * A new pair of number and code changes the key, so React mounts a fresh `OtpOfNumber`: typed
 * digits, countdown and busy flag begin anew. The same pair arriving again keeps the mounted one.
 */
export function ScrOtp() {
  const { mobile, otp } = useParams<'ScrOtp'>();
  // The next link does not wait for what the last one gets no answer to.
  return <OtpOfNumber key={`${mobile} ${otp}`} />;
}

function OtpOfNumber() {
  const navigation = useNavigation();
  // Nowhere but here until the back end has accepted it: anybody can type a number or follow a link.
  const params = useParams<'ScrOtp'>();
  const mobile = params.mobile;
  // Selecting the comparison and not the name itself renders again only when the answer flips. The
  // link effect below waits for it to become true.
  const isInstallationNamed = useAppSelector((state) => state.device.installation_fingerprint !== '');
  const [code, setCode] = useState('');
  const countdown = useResendCountdown();
  // The wrapped function merely runs the action it is given, so that one flag covers both kinds of
  // request.
  const [isBusy, run] = useBusy((action: () => Promise<void>) => action());

  useEffect(() => void trackMarketingEvent(MarketingEvent.Login_EnterOTP_Landed), []);

  const submitLoginOTP = (mobile_number: Identifier, mobile_number_otp: string) =>
    run(async () => {
      void trackMarketingEvent(MarketingEvent.Login_EnterOTP_Triggered);
      const { statusCode, message } = await authenticateUser({ mobile_number, mobile_number_otp });
      // The answer may come after the user has left. A late one must neither replace the screen
      // now in front nor show its failure there.
      if (!navigation.isFocused()) return;
      // Both codes mean accepted, but they are not the same further on: after a 202 the MPIN
      // screen also opens the choice of business type, which is why the status travels along.
      if (statusCode === 200 || statusCode === 202) {
        // Not on top of this screen: its cells would take the keyboard from the MPIN's.
        replaceRoute(LandingScreens.ScrSetupMpin, { authStatusCode: statusCode });
      } else if (statusCode === 500) {
        showFailure(message);
      }
    });

  // The wait starts again once `sendLoginOtp` has resolved, not at the press.
  const resendOTP = () => {
    if (!mobile) return;
    run(async () => {
      await sendLoginOtp({ mobile_number: mobile });
      countdown.restart();
    });
  };

  // Hands on `typed` and not `code`, which holds the previous digits until the next render. The
  // last digit submits without a press of the button.
  const takeCode = (typed: string) => {
    setCode(typed);
    if (typed.length === OTP_LENGTH && mobile) submitLoginOTP(mobile, typed);
  };

  const submit = () => {
    if (code.length !== OTP_LENGTH) showFailure('Please enter OTP first');
    else if (mobile) submitLoginOTP(mobile, code);
  };

  const changeNumber = () => {
    // Entered through a link, this screen may have no number screen in the stack. It is then
    // replaced by one, and does not stay underneath.
    const isBelow = navigation.getState()?.routes.some(({ name }) => name === LandingScreens.ScrVerifyNumber);
    (isBelow ? openRoute : replaceRoute)(LandingScreens.ScrVerifyNumber);
  };

  // As an effect event it reads the current parameters and the current `submitLoginOTP`. That
  // function is new on every render, and as a dependency of the effect it would submit the same
  // code again and again.
  const followLink = useEffectEvent(() => {
    // The number screen passes only the number, so after the ordinary way in nothing is submitted
    // by itself.
    if (!mobile || !params.otp) return;
    // The login screen, which does this otherwise, has not been seen.
    void sync_device_node();
    // A code of another length is not tried; the user can still type one for the same number.
    if (params.otp.length === OTP_LENGTH) submitLoginOTP(mobile, params.otp);
  });
  // When the link started the application, the installation gets its name only after the first drawing.
  useEffect(() => {
    if (isInstallationNamed) followLink();
  }, [params, isInstallationNamed]);

  return (
    <MoleculeScreen
      title={ovStrings.enter_otp}
      helpText="Hello%20Orvanta!%20Problem%20Logging%20In"
      onBackPress={stepBack}
      isLoading={isBusy}
      scrolls
      contentStyle={styles.content}
      bottomButton={isBusy ? undefined : { title: ovStrings.btn_submit, onPress: submit }}
    >
      {/* Not only covered: after a refusal the cells start empty. */}
      {!isBusy && (
        <OtpEntry
          mobile={mobile}
          onChangeNumber={changeNumber}
          isOtpFilled={takeCode}
          onResend={resendOTP}
          secondsLeft={countdown.isOver ? undefined : countdown.seconds}
        >
          <OrLine />
          <AtomText
            text={ovStrings.login_via_whatsapp}
            theme="link"
            fontProperty={{ fontTheme: 'headline_4' }}
            onPress={() => navigateToDeepLink(WHATSAPP_LOGIN)}
          />
        </OtpEntry>
      )}
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  content: { alignItems: 'center', padding: 16, paddingTop: 24 },
});
