/*
 * Unlocks the application by asking the system for a fingerprint as soon as the screen opens, then
 * running the device login flow of the session module. One state value drives the colours, the
 * outcome text and the bottom button. It goes from unlock to success or error, and a success can
 * still turn into an error when the login flow fails. A device that cannot scan a finger is sent
 * to the MPIN screen instead of the prompt.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import FingerprintPattern from 'lucide-react-native/icons/fingerprint-pattern';

import { Logo } from '@/components/art/Logo';
import { AtomText } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useBusy } from '@/core/hooks/useBusy';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { deviceMpinandFingerPrintLoginFlow } from '@/core/session';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { LandingScreens } from '@/navigation/routes';
import { authenticate } from '@/platform/biometrics';

import { canScanFinger } from './canScanFinger';

/**
 * The keys double as the type of the screen's state, so a new state needs its two colours here
 * before it can be set.
 */
const looks = {
  unlock: { color: themeColors.secondary, ground: themeColors.blueAccentBgSec },
  error: { color: themeColors.red, ground: themeColors.pinkLightBg },
  success: { color: themeColors.greenDarkAccent, ground: themeColors.greenLightBackground },
};

const openMpin = () => openRoute(LandingScreens.ScrMpin);

/** Unlocks the application with the system's own fingerprint prompt. */
export function ScrFingerPrint() {
  const [state, setState] = useState<keyof typeof looks>('unlock');
  const { color, ground } = looks[state];

  const [, askForFinger] = useBusy(async () => {
    // A prompt that cannot be shown must leave the way to the MPIN open too.
    const isRecognised = await authenticate().catch(() => false);
    // The outcome shows before the login flow has run, so a recognised finger whose login then
    // fails goes from unlock over success to error.
    setState(isRecognised ? 'success' : 'error');
    if (!isRecognised) return;
    void trackMarketingEvent(MarketingEvent.Login_ScanFingerprint_Successful);
    if (!(await deviceMpinandFingerPrintLoginFlow())) setState('error');
  });

  // The scanner is checked anew with each press of Try Again, so a device whose answer has changed
  // since then goes to the MPIN. The failure text skips this check and asks for the finger
  // directly.
  const unlock = async () => {
    if (await canScanFinger()) askForFinger();
    else openMpin();
  };

  // A new unlock is made with each render. The effect event lets the effect below call it without
  // naming it as a dependency; as a dependency it would start another prompt after each change of
  // state.
  const start = useEffectEvent(unlock);
  useEffect(() => {
    void trackMarketingEvent(MarketingEvent.Login_ScanFingerprint_Landed);
    void start();
  }, []);

  return (
    <MoleculeScreen noHeader bottomButton={state === 'error' ? { title: 'Try Again', onPress: unlock } : undefined}>
      <ScrollView contentContainerStyle={styles.content}>
        <Logo size={56} />
        <AtomText role="heading" text="Unlock orvanta" theme="headline_2" marginTop={24} />
        <AtomText
          text="Place your finger on the Scanner to Unlock"
          textAlign="center"
          fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.gray4 } }}
          marginTop={4}
        />
        <View style={[styles.picture, { backgroundColor: ground }]}>
          <FingerprintPattern size={72} strokeWidth={1.5} color={color} />
        </View>
        <View role="alert" style={styles.outcome}>
          {state === 'error' && (
            <AtomText text="Authentication Failed" fontProperty={{ customStyle: { color } }} onPress={askForFinger} />
          )}
          {state === 'success' && <AtomText text="Authentication Success" fontProperty={{ customStyle: { color } }} />}
        </View>
        {/* From the start: a prompt whose application was left may never answer. */}
        {state !== 'success' && <AtomText text="Use Password instead" theme="link" onPress={openMpin} />}
      </ScrollView>
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  content: { alignItems: 'center', paddingHorizontal: 16, paddingVertical: 32 },
  picture: {
    width: 136,
    height: 136,
    borderRadius: 68,
    alignItems: 'center',
    justifyContent: 'center',
    marginVertical: 32,
  },
  // What comes up above it does not move the link away from under a finger.
  outcome: { minHeight: 44 },
});
