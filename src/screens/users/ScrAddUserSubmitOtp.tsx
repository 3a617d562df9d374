/*
 * Takes the one-time code for a new colleague and adds him to the business with it. A full code is
 * sent by itself as soon as its last digit is in; the button sends the same code again, for
 * instance after a failure. On success the new id goes into the store, the permissions screen
 * opens for him, and the two screens of adding him leave the history.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { getUserDevices, sendLoginOtp } from '@/api/session';
import { verifyAddUserOtp, type NewUser } from '@/api/users';
import { heldBySave } from '@/components/HeldScreen';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { OTP_LENGTH } from '@/components/Otp';
import { OtpEntry } from '@/components/OtpEntry';
import { personDeed, readAmong } from '@/core/deeds/saveDeed';
import { useDeed } from '@/core/deeds/useDeed';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useBusy } from '@/core/hooks/useBusy';
import { useParams } from '@/core/hooks/useParams';
import { useResendCountdown } from '@/core/hooks/useResendCountdown';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { forgetScreens, openRoute } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import { store } from '@/store';
import { addBusinessUserId } from '@/store/addBusinessUser';

const SECONDS_TO_RESEND = 10;
const ADDED = { statusCode: 200, message: '', data: {} };

/** The code that the new user reads out from his phone adds him. */
export function ScrAddUserSubmitOtp() {
  const stay = useStay();
  const { newUser } = useParams<'ScrAddUserSubmitOtp'>();
  const mobile = newUser.business_user_mobile_number;
  const [code, setCode] = useState('');
  const { seconds } = useResendCountdown(SECONDS_TO_RESEND);

  // The person is described by name and mobile number alone. The typed code goes along in the
  // request but is no part of that description.
  const addOnce = useDeed({
    kind: 'user',
    ...personDeed('User', (request: { newUser: NewUser; typed: string }) => ({
      name: request.newUser.business_user_name,
      mobile: request.newUser.business_user_mobile_number,
    })),
    add: (request, sent) => verifyAddUserOtp(request.newUser, request.typed, sent),
    // Looks for the person by id in the list of users and their devices, the same list the users
    // screen shows.
    read: ({ business_user_id }) => readAmong(getUserDevices(), { business_user_id }),
    change: async () => {
      showFailure('Saved before your last change. Please check his name and role');
      return ADDED;
    },
  });
  const [isVerifying, submitLoginOTP] = useBusy(async (typed: string) => {
    const { data, statusCode, message } = await addOnce({ newUser, typed });
    // A refused code leaves the user here with the message, and neither the store nor the history
    // is touched.
    if (statusCode !== 200) return showFailure(message);
    void trackMarketingEvent(MarketingEvent.UsersAndDevices_AddUser_Added);
    const { business_user_id } = data;
    store.dispatch(addBusinessUserId({ business_user_id }));
    // The answer has three cases. A true one opens the permissions; false skips that but still
    // clears the history; undefined does neither.
    const isHere = await stay(0);
    // The id from the reply is added to the details typed earlier, because the permissions screen
    // cannot load anything without it.
    if (isHere) openRoute(MoreScreens.ScrPermission, { selectedUser: { ...newUser, business_user_id } });
    // Back from the permissions would lead to a code that is used up.
    if (isHere !== undefined) forgetScreens(RootStack.MoreStack, [MoreScreens.ScrAddUserSubmitOtp, MoreScreens.ScrAddNewUser]);
  });
  const stepBack = useBackStep(() => false);

  // The code is handed on as typed rather than read from the state, which still holds the previous
  // value until the next render. Read from there, a full code would go out without its last
  // character.
  const takeCode = (typed: string) => {
    setCode(typed);
    if (typed.length === OTP_LENGTH) submitLoginOTP(typed);
  };

  return (
    <MoleculeScreen
      title={ovStrings.enter_otp}
      onBackPress={stepBack}
      held={isVerifying && heldBySave('user')}
      scrolls
      contentStyle={styles.content}
      bottomButton={{
        title: ovStrings.btn_submit,
        // By the time of a press the state is up to date and can be used. A code that is too short
        // brings a message and no request.
        onPress: () => (code.length === OTP_LENGTH ? submitLoginOTP(code) : showFailure('Please enter OTP first')),
      }}
    >
      <OtpEntry
        mobile={mobile}
        onChangeNumber={() => openRoute(MoreScreens.ScrAddNewUser)}
        isOtpFilled={takeCode}
        onResend={() => void sendLoginOtp({ mobile_number: mobile })}
        secondsLeft={seconds > 0 ? seconds : undefined}
      />
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({ content: { alignItems: 'center', padding: 16, paddingTop: 24 } });
