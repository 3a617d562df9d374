import { useContext, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { EOvPosTrxnStatus, terminateCollection } from '@/api/payments';
import { AtomLoader } from '@/components/AtomLoader';
import { AtomSnackbar } from '@/components/AtomSnackbar';
import { ModalWindow } from '@/components/ModalWindow';
import { useBusy } from '@/core/hooks/useBusy';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { showFailure } from '@/core/messages';
import { themeColors } from '@/core/theme';
import { keepAwake } from '@/platform/keepAwake';
import type { Identifier } from '@/store/types';

import { QrView } from './QrView';
import { StatusView } from './StatusView';
import { useCollectionStatus } from './useCollectionStatus';
import { useCountdown } from './useCountdown';
import { useSuccess } from './useSuccess';

type CollectionEnd = {
  /** It has failed or was cancelled: the next try is a new collection. */
  isOver: boolean;
  /** Why the window closed by itself; the screen below shows it. */
  message?: string;
};

type Props = {
  /** Its owner draws the window only while it is open. */
  isModalVisible: boolean;
  onCloseModal: (end: CollectionEnd) => void;
  credit_transaction_id?: Identifier;
  /** It came as a request from elsewhere: nothing follows it here. */
  is_deep_link_initiated: boolean;
  /** The customer can scan a code. */
  is_quick_pos: boolean;
  /** On to the bill or receipt, once the money is there. */
  navigateToInvoice?: () => void;
};

/** Follows what a card terminal or a QR code collects, until the money is there or the collection is given up. */
export function DrawerNewPosPaymentFlow(props: Props) {
  const { credit_transaction_id, is_deep_link_initiated, is_quick_pos, onCloseModal, navigateToInvoice } = props;
  const insets = useContext(SafeAreaInsetsContext);
  const { width } = useDrawArea();
  useEffect(() => keepAwake('collection'), []);

  // The speech, the counter and the user may all want to leave.
  const hasLeft = useRef(false);
  const leave = (way: () => void) => {
    if (hasLeft.current) return;
    hasLeft.current = true;
    way();
  };
  const { payment, status, qrCode } = useCollectionStatus(credit_transaction_id, (message) =>
    leave(() => onCloseModal({ isOver: false, message })),
  );
  const isSuccess = status === EOvPosTrxnStatus.success;
  const close = () =>
    leave(() => {
      if (isSuccess && navigateToInvoice) navigateToInvoice();
      else onCloseModal({ isOver: isSuccess || status === EOvPosTrxnStatus.failed });
    });

  const timeLeft = useCountdown(qrCode !== undefined);
  const counter = useSuccess({
    isSuccess,
    amount: payment?.transaction_amount,
    countsDown: !is_deep_link_initiated,
    leave: () => navigateToInvoice && leave(navigateToInvoice),
  });
  const [isCancelling, cancel] = useBusy(async () => {
    if (credit_transaction_id === undefined) return;
    const { statusCode, message } = await terminateCollection(credit_transaction_id);
    if (statusCode === 200) leave(() => onCloseModal({ isOver: true }));
    else showFailure(message);
  });

  const showsCode = status === EOvPosTrxnStatus.unattempted && (is_quick_pos || is_deep_link_initiated);
  return (
    <ModalWindow aria-label="Payment" onBackKey={close}>
      <View style={[styles.window, { paddingTop: insets?.top, paddingBottom: insets?.bottom }]}>
        <AtomSnackbar />
        <View style={[styles.column, { width }]}>
          {!payment || !status ? (
            <AtomLoader />
          ) : showsCode ? (
            <QrView payment={payment} qrCode={qrCode} timeLeft={timeLeft} isCancelling={isCancelling} onCancel={cancel} />
          ) : (
            <StatusView payment={payment} isRequest={is_deep_link_initiated} counter={counter} onClose={close} />
          )}
        </View>
      </View>
    </ModalWindow>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, alignItems: 'center', backgroundColor: themeColors.light },
  column: { flex: 1 },
});
