/*
 * Offers the ways to sign in, by WhatsApp or by a code to the mobile number, unless the device
 * already has a token and an MPIN. In that case it draws an empty view and opens the fingerprint
 * or the MPIN screen. The decision is taken from the store each time the screen gains focus, and
 * the effects that register the device and open the unlock screen run after it. Leaving the screen
 * cancels an unlock route that is still being chosen.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { LoginPicture } from '@/components/art/LoginPicture';
import { LogoWithName } from '@/components/art/Logo';
import { WhatsAppIcon } from '@/components/art/WhatsAppIcon';
import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { sync_device_node, trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { navigateToDeepLink, openRoute } from '@/navigation/navigation';
import { LandingScreens } from '@/navigation/routes';
import { store, useAppSelector } from '@/store';

import { canScanFinger } from './canScanFinger';
import { LegalLink } from './LegalLink';
import { OrLine } from './OrLine';
import { WHATSAPP_LOGIN } from './whatsAppLogin';

/** Whether this device unlocks, with its MPIN or a finger, or has to sign in. */
const hasLock = () => {
  // Empty strings count as missing, so a token without an MPIN, or the reverse, leaves the user on
  // the sign-in form.
  const { device_token, passcode } = store.getState().device;
  return Boolean(device_token && passcode);
};

/**
 * The finger needs both a device that can scan it and the user's own setting; if either fails, the
 * MPIN screen opens.
 */
const chooseUnlock = async () =>
  (await canScanFinger()) && store.getState().device.fingerprint_enabled ? LandingScreens.ScrFingerPrint : LandingScreens.ScrMpin;

const loginViaWhatsApp = () => {
  void trackMarketingEvent(MarketingEvent.Login_Main_Triggered_Authentication_WhatsApp);
  navigateToDeepLink(WHATSAPP_LOGIN);
};

const loginViaOTP = () => {
  void trackMarketingEvent(MarketingEvent.Login_Main_Triggered_Authentication_OTP);
  openRoute(LandingScreens.ScrVerifyNumber);
};

/** The door of the signed-out flow. Whoever has an MPIN only passes through. */
export function ScrLogin() {
  const { width, height } = useDrawArea();
  // Both ends belong to the range: 600 and 1024 hide the header and put the title under the logo,
  // 599 and 1025 keep the header.
  const isTablet = width >= 600 && width <= 1024;
  // On the smallest phones everything still fits without scrolling.
  const gap = height < 640 ? 8 : 12;
  const installation = useAppSelector((state) => state.device.installation_fingerprint);
  const isFocused = useScreenFocus();
  // Decided with each focus, before the registration: a token that it brings counts from the next focus on.
  const [arrival, setArrival] = useState({ isFocused: false, isPassing: false });
  // Setting state while rendering makes React render again before it shows anything, so a device
  // with a lock does not flash the form. The comparison stops this from looping: after the first
  // focused render arrival.isFocused is true and the condition fails. On losing focus the old
  // isPassing is kept, so the form does not appear while the screen is being left.
  if (arrival.isFocused !== isFocused) {
    setArrival({ isFocused, isPassing: isFocused ? hasLock() : arrival.isPassing });
  }
  const { isPassing } = arrival;

  useEffect(() => void trackMarketingEvent(MarketingEvent.Login_Main_Landed), []);

  // Runs on each focus, and again when the installation fingerprint changes while the screen has
  // focus.
  useEffect(() => {
    if (isFocused) void sync_device_node();
  }, [isFocused, installation]);

  useEffect(() => {
    if (!isFocused || !isPassing) return;
    // Choosing the unlock takes time, for the scanner has to be asked. If focus goes away
    // meanwhile, the cleanup sets this flag and the late answer no longer opens a route over the
    // screen the user went to.
    let isLeft = false;
    void chooseUnlock().then((unlock) => isLeft || openRoute(unlock));
    return () => {
      isLeft = true;
    };
  }, [isFocused, isPassing]);

  // Has to stay below the hooks, which React needs to run in the same order with each render.
  if (isPassing) return <View style={styles.screen} />;
  return (
    <MoleculeScreen title={ovStrings.login_sign_up} noHeader={isTablet} noBackIcon helpSection={false}>
      <ScrollView contentContainerStyle={[styles.content, { gap, paddingBottom: gap * 2 }]}>
        <View style={{ gap: gap * 2 }}>
          <LoginPicture width={width} height={width * 0.66} />
          <LogoWithName />
          {isTablet && <AtomText role="heading" text={ovStrings.login_sign_up} textAlign="center" theme="headline_3" />}
        </View>
        <View style={[styles.ways, { gap }]}>
          <AtomText
            text={ovStrings.login_to_continue}
            textAlign="center"
            fontProperty={{ fontTheme: 'headline_3', customStyle: { color: themeColors.primary } }}
          />
          <AtomButton
            title={ovStrings.continue_via_whatsapp}
            state="primary"
            iconName={<WhatsAppIcon />}
            onPress={loginViaWhatsApp}
          />
          <OrLine />
          <AtomText text={ovStrings.login_via_phone_number} theme="link" customStyles={styles.link} onPress={loginViaOTP} />
        </View>
        <View style={styles.legal}>
          <AtomText text={ovStrings.login_you_agree} theme="headline_5" />
          <View style={styles.legalLinks}>
            <LegalLink text={ovStrings.terms_services} route={LandingScreens.ScrTermsAndServices} />
            <AtomText text="&" theme="headline_5" />
            <LegalLink text={ovStrings.privacy_policy} route={LandingScreens.ScrPrivacyPolicy} />
          </View>
        </View>
      </ScrollView>
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: themeColors.light },
  content: { flexGrow: 1, justifyContent: 'space-between' },
  ways: { alignItems: 'center', paddingHorizontal: 16 },
  link: { paddingVertical: 4 },
  legal: { alignItems: 'center', gap: 8 },
  legalLinks: { flexDirection: 'row', gap: 8 },
});
