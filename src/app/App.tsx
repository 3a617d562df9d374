import { useEffect, useState } from 'react';

import { GrantNotificationPermissionDrawer } from '@/components/GrantNotificationPermissionDrawer';
import { UserQuestion } from '@/components/UserQuestion';
import { ovStrings } from '@/core/strings';
import type * as PaymentRequests from '@/screens/payments/terminal/DrawerInitiatePayment';
import { store, useAppSelector } from '@/store';

import { AppStackScreen } from './AppStackScreen';
import { OnboardingStackScreen } from './stacks';
import { forgetPaymentRequest, startApplication } from './startApplication';

// Loaded with the first request, not with the application.
function PaymentRequest({ id }: { id: string | null }) {
  const { DrawerInitiatePayment } = require('@/screens/payments/terminal/DrawerInitiatePayment') as typeof PaymentRequests;
  return <DrawerInitiatePayment isModalVisible credit_transaction_id={id} onCloseModal={forgetPaymentRequest} />;
}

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
        <PaymentRequest id={paymentRequest.credit_transaction_id} />
      )}
      <UserQuestion />
    </>
  );
}
