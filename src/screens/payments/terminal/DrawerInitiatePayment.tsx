/*
 * Shows a payment request that arrived from elsewhere and lets the user accept or decline it. The
 * request is loaded by its id, with a sound to announce it; a load that fails shows the reason and
 * closes the drawer shortly after. Decline ends the collection at the back end. Accept swaps the
 * drawer for DrawerNewPosPaymentFlow, which follows the payment and either closes everything or,
 * by handing back a message, brings the drawer back.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';

import { getCollectionStatus, terminateCollection } from '@/api/payments';
import { Logo } from '@/components/art/Logo';
import { AtomLoader } from '@/components/AtomLoader';
import { AtomText } from '@/components/AtomText';
import { DrawerAnswers } from '@/components/DrawerAnswers';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { useBusy } from '@/core/hooks/useBusy';
import { useLoaded } from '@/core/hooks/useLoaded';
import { showFailure } from '@/core/messages';
import { themeFontFamily } from '@/core/theme';
import { INR } from '@/core/values';

import { DrawerNewPosPaymentFlow } from './DrawerNewPosPaymentFlow';
import { playOnce } from './useSuccess';

type Props = { isModalVisible: boolean; credit_transaction_id?: string | null; onCloseModal: () => void };

/**
 * Looks at the request without accepting it; useCollectionStatus makes the same call with
 * is_accepted true once the flow is open.
 */
const loadRequest = (id: string) => getCollectionStatus({ credit_transaction_id: id, pos_modal: {}, is_accepted: false });

/** Announces a payment that a card terminal or the desktop wants to have collected on this phone. */
export function DrawerInitiatePayment({ isModalVisible, credit_transaction_id: id, onCloseModal }: Props) {
  const [isCollecting, setIsCollecting] = useState(false);
  const { data, failure } = useLoaded(loadRequest, id ?? '');
  const { pos_modal = {}, transaction_detail = {} } = data ?? {};

  // playOnce returns the clean-up for this effect. That drops the callback and no more, so the
  // sound still plays to its end if the drawer closes. It starts again for another id, not on a
  // redraw.
  useEffect(() => playOnce(require('@/assets/sounds/payment_initial.wav') as number), [id]);

  // An effect event reads the onCloseModal of the latest render, so a new function from the owner
  // does not restart the 400 ms timer.
  const giveUp = useEffectEvent(() => {
    showFailure(failure);
    return setTimeout(onCloseModal, 400);
  });
  useEffect(() => {
    if (failure === undefined) return;
    const timer = giveUp();
    return () => clearTimeout(timer);
  }, [failure]);

  // A status other than 200 leaves the drawer open with the reason shown, so the user can answer
  // again.
  const [isDeclining, decline] = useBusy(async () => {
    const { statusCode, message } = await terminateCollection(id ?? '');
    if (statusCode === 200) onCloseModal();
    else showFailure(message);
  });

  // This return must stay below the hooks, because React needs them in the same order in each
  // render.
  if (isCollecting) {
    return (
      <DrawerNewPosPaymentFlow
        isModalVisible
        credit_transaction_id={transaction_detail.credit_transaction_id ?? id ?? undefined}
        is_deep_link_initiated
        is_quick_pos
        onCloseModal={({ message }) => {
          if (!message) return onCloseModal();
          // How it stands could not be learned once: the request is still there, to be accepted again.
          setIsCollecting(false);
          showFailure(message);
        }}
      />
    );
  }
  // created_on is tested first, because dayjs(undefined) would give the present time instead of
  // nothing.
  const lines = [
    ['Customer : ', pos_modal.customer_name],
    ['Txn Type :', pos_modal.txn_type],
    ['Txn No : ', pos_modal.txn_no],
    ['Created : ', transaction_detail.created_on && dayjs(transaction_detail.created_on).format('YYYY-MM-DD HH:mm')],
  ];
  // Neither answer is offered while this holds, since the footer is left out.
  const isLoading = data === undefined && failure === undefined;
  return (
    <MoleculeBottomDrawer
      isModalVisible={isModalVisible}
      onCloseModal={onCloseModal}
      modalTitle="What would you like to do?"
      headerCenter
      hideCloseButton
      footer={
        isLoading ? undefined : (
          <DrawerAnswers
            left={{ title: 'Decline', isLoading: isDeclining, onPress: decline }}
            right={{ title: 'Accept', onPress: () => setIsCollecting(true) }}
          />
        )
      }
    >
      <View style={styles.content}>
        {isLoading ? (
          <AtomLoader />
        ) : (
          <>
            <Logo />
            <AtomText text="New Payment Request!" theme="headline_3" />
            <AtomText text={INR(pos_modal.transaction_amount ?? null)} theme="headline_1" />
            <View style={styles.lines}>
              {lines.map(([label, value]) => (
                <View key={label} style={styles.line}>
                  <AtomText text={label} fontProperty={{ customStyle: { fontFamily: themeFontFamily.bold } }} />
                  <AtomText text={value} customStyles={styles.value} />
                </View>
              ))}
            </View>
          </>
        )}
      </View>
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({
  content: { minHeight: 320, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 16 },
  lines: { alignSelf: 'stretch', gap: 8 },
  line: { flexDirection: 'row', gap: 8 },
  value: { flex: 1 },
});
