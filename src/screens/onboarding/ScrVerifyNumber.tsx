/*
 * Takes a mobile number, asks for a code to be sent to it and opens the code screen with that
 * number. The request starts by itself at the tenth digit, or at a press of the button. `newest`
 * ties each reply to the state of the field: a change of the number or another sending raises it,
 * and a reply from before is then ignored. A failure shows its message and, if the answer says so,
 * leads to the login screen shortly after.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useNavigation } from '@react-navigation/native';

import { sendLoginOtp } from '@/api/session';
import { AtomButton } from '@/components/AtomButton';
import { AtomCheckbox } from '@/components/AtomCheckbox';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { hideMessage, showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { LandingScreens } from '@/navigation/routes';

import { LegalLink } from './LegalLink';
import { readLocalCache } from './localCache';
import { stepBack } from './stepBack';

const LENGTH = 10;
const BACK_TO_LOGIN_TIME = 1000;

export function ScrVerifyNumber() {
  const navigation = useNavigation();
  const [number, setNumber] = useState<number>();
  const [isOptedIn, setIsOptedIn] = useState(true);
  const [isSending, setIsSending] = useState(false);
  /** Counts the numbers and the sendings: the reply to an older one opens nothing. */
  const newest = useRef(0);

  useEffect(() => void trackMarketingEvent(MarketingEvent.Login_EnterMobileNumber_Landed), []);

  const sendOTP = async (mobile_number: number) => {
    // Raised before the first wait. Typing 9000000001 digit by digit brings the counter to 10 and
    // the sending takes 11; deleting a digit makes it 12, and the reply to 11 no longer counts.
    const request = ++newest.current;
    // A function and not a value, because it is asked once after the answer and again when the
    // timer fires.
    const isCurrent = () => request === newest.current && navigation.isFocused();
    setIsSending(true);
    hideMessage();
    void trackMarketingEvent(MarketingEvent.Login_EnterMobileNumber_Triggered);
    // The local cache is read before the request goes out. The number can change during either
    // wait, and the check below covers both.
    const { data, statusCode, message } = await sendLoginOtp({
      mobile_number,
      is_whatsapp_opted: isOptedIn,
      device_type: 'mobile',
      mobile_user_auth: { local_cache: await readLocalCache() },
    });
    // The focus plays no part here: the loading state has to end for a user who has left, too. A
    // newer sending keeps its own.
    if (request === newest.current) setIsSending(false);
    if (!isCurrent()) return;
    if (statusCode === 200) return openRoute(LandingScreens.ScrOtp, { mobile: mobile_number });
    showFailure(message);
    if (data.back_to_login_screen) {
      // The pause leaves the message readable. A new digit, another sending or leaving the screen
      // in that time cancels the move.
      setTimeout(() => isCurrent() && openRoute(LandingScreens.ScrLogin), BACK_TO_LOGIN_TIME);
    }
  };

  const changeNumber = (text: string) => {
    // Takes the digits at the start of the text it receives, and none when it starts with
    // something else. `Number` then drops leading zeros, so 0098 becomes 98; an emptied field
    // becomes undefined.
    const [digits] = /^\d+/.exec(text) ?? [];
    const changed = digits ? Number(digits) : undefined;
    // Without this, a second report of the same ten digits would send a second code.
    if (changed === number) return;
    setNumber(changed);
    // Outdates a running request even when the new number is incomplete and sends nothing. Its
    // reply will then no longer end the loading state, so that is done right below.
    newest.current += 1;
    setIsSending(false);
    // Tests `changed`, as `number` is still the old value in this render. An emptied field does
    // not send: `String(undefined)` has nine characters, not ten.
    if (String(changed).length === LENGTH) void sendOTP(changed!);
  };

  return (
    <MoleculeScreen
      title={ovStrings.login_sign_up}
      helpSection={false}
      onBackPress={stepBack}
      scrolls
      contentStyle={styles.content}
      bottomBar={
        <View style={styles.bottom}>
          <View style={styles.legal}>
            <AtomText text={ovStrings.by_continue_agree} theme="headline_5" />
            <LegalLink text={ovStrings.t_and_c} route={LandingScreens.ScrTermsAndServices} />
            <AtomText text={ovStrings.and} theme="headline_5" />
            <LegalLink text={ovStrings.privacy} route={LandingScreens.ScrPrivacyPolicy} />
          </View>
          <AtomButton
            title={ovStrings.btn_submit}
            state="primary"
            isLoading={isSending}
            onPress={() => number !== undefined && void sendOTP(number)}
          />
        </View>
      }
    >
      <AtomText text={ovStrings.start_with_number} theme="headline_3" marginBottom={24} />
      <AtomTextGroupInput
        componentTitle={ovStrings.enter_phone_number}
        inpValue={number}
        onChangeText={changeNumber}
        maxCharacterCount={LENGTH}
        isAutoFocus
        autoComplete="tel-national"
      />
      <View style={styles.consent}>
        <AtomCheckbox
          aria-label={ovStrings.receive_stock_alerts}
          isChecked={isOptedIn}
          onPress={() => setIsOptedIn(!isOptedIn)}
          checkBoxCustomStyles={styles.box}
        />
        <View style={styles.consentText}>
          <AtomText
            text={ovStrings.receive_stock_alerts}
            fontProperty={{ fontTheme: 'headline_4', customStyle: { color: themeColors.gray4 } }}
          />
        </View>
      </View>
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  content: { padding: 16, paddingTop: 24 },
  consent: { flexDirection: 'row' },
  box: { marginRight: 12 },
  consentText: { flex: 1 },
  bottom: {
    gap: 8,
    paddingHorizontal: 16,
    paddingTop: 12,
    paddingBottom: 8,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray2,
  },
  // A little wider than the button: it just fits the smallest phones in one line.
  legal: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 4, marginHorizontal: -12 },
});
