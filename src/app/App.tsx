import { useEffect, useState } from 'react';

import { GrantNotificationPermissionDrawer } from '@/components/GrantNotificationPermissionDrawer';
import { UserQuestion } from '@/components/UserQuestion';
import { ovStrings } from '@/core/strings';
import { onboardingRoutes } from '@/navigation/stackRoutes';
import { store, useAppSelector } from '@/store';

import { onboardingScreens } from './onboardingScreens';
import { ScreenStack } from './ScreenStack';
import { startApplication } from './startApplication';
import { AppStackScreen, PaymentRequest, readTabs } from './tabs';

export function App() {
  const { logged_in, isAuthenticated } = useAppSelector((state) => state.device);
  const showPermissionDrawer = useAppSelector((state) => state.notificationPermission.showPermissionDrawer);
  const paymentRequest = useAppSelector((state) => state.initiatePaymentPermission);
  const [isReady, setIsReady] = useState(false);

  ovStrings.setLanguage(store.getState().application.language);

  useEffect(() => startApplication(() => setIsReady(true)), []);
  useEffect(readTabs, []);

  const showsTabs = Boolean(logged_in && isAuthenticated && isReady);

  return (
    <>
      {showsTabs ? (
        <AppStackScreen />
      ) : (
        <ScreenStack routes={onboardingRoutes} getScreen={(route) => onboardingScreens[route]()} />
      )}
      {showPermissionDrawer && <GrantNotificationPermissionDrawer isModalVisible onCloseModal={() => {}} />}
      {paymentRequest.showInitiatePaymentDrawer && <PaymentRequest id={paymentRequest.credit_transaction_id} />}
      <UserQuestion />
    </>
  );
}
