import { useState } from 'react';

import { openRoute } from '@/app/navigation';
import { LandingScreens } from '@/app/routes';
import { getBusinessUserAccess, getUserBusinesses } from '@/api/session';
import { AtomButton } from '@/components/AtomButton';
import { AtomSnackbar } from '@/components/AtomSnackbar';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { useSnackbar } from '@/components/useSnackbar';
import { useBusy } from '@/core/hooks/useBusy';
import { createPasscodeCheck } from '@/core/passcode';
import { authenticateUser, openBusiness } from '@/core/session';
import { sync_device_node } from '@/core/marketing';
import { store } from '@/store';
import { updatePasscode } from '@/store/device';

/** Signs in with number, one-time password and a new MPIN, and opens the first business. */
export function SignInForm() {
  const [mobile_number, setMobileNumber] = useState('');
  const [mobile_number_otp, setPassword] = useState('');
  const [mpin, setMpin] = useState('');
  const { snackbar, showFailure } = useSnackbar();

  const [isBusy, signIn] = useBusy(async () => {
    if (mpin.length !== 4) return showFailure('Enter a new MPIN of four digits');
    await sync_device_node();
    const user = await authenticateUser({ mobile_number, mobile_number_otp });
    if (user.statusCode !== 200 && user.statusCode !== 202) return showFailure(user.message);
    store.dispatch(updatePasscode(await createPasscodeCheck(mpin)));

    const { auth_token } = store.getState().passport;
    const { data, statusCode, message } = await getUserBusinesses(auth_token);
    const entry = data.businesses?.[0];
    if (statusCode !== 200) return showFailure(message);
    if (!entry) return openRoute(LandingScreens.ScrBusinessType);
    const access = await getBusinessUserAccess({ auth_token, business_id: entry.business_id });
    if (access.statusCode !== 200) return showFailure(access.message);
    openBusiness(access.data, { entry });
  });

  return (
    <>
      <AtomTextGroupInput componentTitle="Mobile number" inpValue={mobile_number} onChangeText={setMobileNumber} />
      <AtomTextGroupInput
        componentTitle="One-time password"
        inpValue={mobile_number_otp}
        onChangeText={setPassword}
      />
      <AtomTextGroupInput componentTitle="New MPIN" inpValue={mpin} onChangeText={setMpin} />
      <AtomButton title="Sign in" state="primary" isLoading={isBusy} onPress={signIn} />
      <AtomSnackbar {...snackbar} />
    </>
  );
}
