import { useEffect, useState } from 'react';

import { GrantNotificationPermissionDrawer } from '@/components/GrantNotificationPermissionDrawer';
import { ovStrings } from '@/core/strings';
import { DrawerInitiatePayment } from '@/screens/placeholder/DrawerInitiatePayment';
import { store, useAppSelector } from '@/store';

import { AppStackScreen } from './AppStackScreen';
import { OnboardingStackScreen } from './stacks';
import { forgetPaymentRequest, startApplication } from './startApplication';

export function App() {
  const { logged_in, isAuthenticated } = useAppSelector((state) => state.device);
  const showPermissionDrawer = useAppSelector((state) => state.notificationPermission.showPermissionDrawer);
  const paymentRequest = useAppSelector((state) => state.initiatePaymentPermission);
  const [isReady, setIsReady] = useState(false);

  ovStrings.setLanguage(store.getState().application.language);

  useEffect(() => startApplication(() => setIsReady(true)), []);

  const showsTabs = Boolean(logged_in && isAuthenticated && isReady);

  return (
    <>
      {showsTabs ? <AppStackScreen /> : <OnboardingStackScreen />}
      {showPermissionDrawer && <GrantNotificationPermissionDrawer isModalVisible onCloseModal={() => {}} />}
      {paymentRequest.showInitiatePaymentDrawer && (
        <DrawerInitiatePayment
          isModalVisible
          credit_transaction_id={paymentRequest.credit_transaction_id}
          onCloseModal={forgetPaymentRequest}
        />
      )}
    </>
  );
}
