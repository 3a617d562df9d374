/*
 * Shows how a collection stands, going by the status in its payment: picture, title, amount,
 * details, a closing line and, where the user has to act, buttons. The status picks its entries
 * from two lookup tables, and one without a look of its own is shown as a payment in progress.
 * isRequest separates a payment asked for from elsewhere, which waits for Dismiss, from one
 * started here, which moves on by itself after success. Nothing is kept between renders.
 */
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import CircleX from 'lucide-react-native/icons/circle-x';
import Clock from 'lucide-react-native/icons/clock';

import { EOvPosTrxnStatus, type PosPayment } from '@/api/payments';
import { Logo } from '@/components/art/Logo';
import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { DrawerAnswers } from '@/components/DrawerAnswers';
import { themeColors, themeFontFamily } from '@/core/theme';
import { INR } from '@/core/values';

/**
 * key is tied to the fields of PosPayment, so a misspelt one fails to compile.
 */
type Row = { header: string; key: keyof PosPayment };

const startedRows: Row[] = [
  { header: 'Customer', key: 'customer_name' },
  { header: 'TXN ID', key: 'partner_transaction_id' },
  { header: 'TXN NO', key: 'txn_no' },
  { header: 'INITIATED', key: 'transaction_created_on' },
];

/** The details shown for each status. */
const txn_details_key_val_pair: Record<string, Row[] | undefined> = {
  progress: startedRows,
  status_awaited: startedRows,
  success: [
    { header: 'TXN RRN', key: 'transaction_rrn' },
    { header: 'TXN ID', key: 'partner_transaction_id' },
    { header: 'TXN NO', key: 'txn_no' },
    { header: 'APPROVED', key: 'transaction_approved_on' },
  ],
  failed: [
    { header: 'TXN ID', key: 'partner_transaction_id' },
    { header: 'TXN NO', key: 'txn_no' },
    { header: 'INITIATED', key: 'transaction_created_on' },
    { header: 'FAILED', key: 'transaction_failed_on' },
  ],
};

const picture = { size: 72, strokeWidth: 1.5 };

/**
 * The keys are the status strings themselves. progress is also the fallback: a card collection
 * that is still unattempted, and has no code to show, appears as Payment in Progress.
 */
const looks = {
  status_awaited: {
    title: 'Payment Status Awaited',
    message: 'Kindly wait for status or try another mode',
    ground: themeColors.yellowLight,
    picture: <Clock {...picture} color={themeColors.brown} />,
  },
  failed: {
    title: 'Payment Failed',
    message: 'Payment Failed because you cancelled the UPI Request before getting approved',
    ground: themeColors.pinkLightBg,
    picture: <CircleX {...picture} color={themeColors.red} />,
  },
  success: {
    title: 'Payment Successful',
    message: 'The Amt is now in your Cashfree Wallet',
    ground: themeColors.greenLightBackground,
    picture: <CircleCheck {...picture} color={themeColors.greenDarkAccent} />,
  },
  progress: {
    title: 'Payment in Progress',
    message: 'Please check your device for pending requests',
    ground: themeColors.grayBackground,
    picture: <ActivityIndicator aria-label="In progress" size="large" color={themeColors.pink} />,
  },
};

type Props = { payment: PosPayment; isRequest: boolean; counter: number; onClose: () => void };

/**
 * A failed payment gets no line, as buttons follow instead. For a request the counter does not
 * run, so success shows no redirect either. The last line serves the remaining statuses,
 * unattempted included.
 */
function bottomLine(status: string, { isRequest, counter }: Props) {
  if (status === EOvPosTrxnStatus.failed) return null;
  // useSuccess counts from 5 to 0 and leaves a second after 0, unless the spoken message and its
  // sounds end first.
  if (status === EOvPosTrxnStatus.success) return isRequest ? null : `Redirecting to Invoice Page in ${counter} seconds...`;
  if (status === EOvPosTrxnStatus.status_awaited) return 'It is taking longer than usual to receive Payment Status...';
  return 'Please Do Not Close This Window or Press Back Button';
}

/** How a collection stands, or how it has ended. */
export function StatusView(props: Props) {
  const { payment, isRequest, onClose } = props;
  const { transaction_status: status = '', transaction_amount: amount } = payment;
  // The cast is there for the compiler alone: status can be a string without an entry, and ??
  // catches that at run time.
  const look = looks[status as keyof typeof looks] ?? looks.progress;
  // Without rows the tinted details box is left out as well.
  const rows = txn_details_key_val_pair[status] ?? [];
  // Success of a payment started here needs no button, since it leaves by itself; isOver therefore
  // matters for requests alone.
  const isOver = status === EOvPosTrxnStatus.failed || status === EOvPosTrxnStatus.success;
  // Empty fields show as a dash, and an amount of 0 or none stays blank. Dismiss and Try Again
  // call the same onClose, through which the flow reports a failed collection as over.
  return (
    <View style={styles.window}>
      <ScrollView contentContainerStyle={styles.content}>
        <Logo />
        {look.picture}
        <AtomText role="heading" text={look.title} textAlign="center" theme="headline_3" />
        <AtomText text={amount ? INR(amount) : null} theme="headline_1" />
        <AtomText text={look.message} textAlign="center" />
        {rows.length > 0 && (
          <View style={[styles.details, { backgroundColor: look.ground }]}>
            {rows.map(({ header, key }) => (
              <View key={header}>
                <AtomText text={header} theme="headline_5" />
                <AtomText text={payment[key] || '-'} fontProperty={{ customStyle: { fontFamily: themeFontFamily.bold } }} />
              </View>
            ))}
          </View>
        )}
      </ScrollView>
      <View style={styles.line}>
        <AtomText text={bottomLine(status, props)} textAlign="center" theme="headline_4" />
      </View>
      {isOver && isRequest && (
        <View style={styles.action}>
          <AtomButton state="primary" title="Dismiss" onPress={onClose} />
        </View>
      )}
      {status === EOvPosTrxnStatus.failed && !isRequest && (
        <DrawerAnswers left={{ title: 'Dismiss', onPress: onClose }} right={{ title: 'Try Again', onPress: onClose }} />
      )}
    </View>
  );
}

/**
 * flexGrow lets short content fill the height and sit in the middle, while longer content scrolls.
 */
const styles = StyleSheet.create({
  window: { flex: 1, backgroundColor: themeColors.light },
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 16 },
  details: { alignSelf: 'stretch', gap: 12, padding: 16, borderRadius: 12 },
  line: { paddingHorizontal: 16, paddingBottom: 16 },
  action: { padding: 16, paddingTop: 0 },
});
