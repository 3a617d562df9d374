/*
 * Draws the full-window view with the UPI code, the merchant, the amount and the transaction
 * details over a gradient. It keeps no state: DrawerNewPosPaymentFlow hands in the payment, the
 * code, the remaining time and the cancel action, and replaces this view once the status is no
 * longer unattempted. The remaining time is shown as given and triggers nothing here when it
 * reaches 0:00.
 */
import { ActivityIndicator, Image, ScrollView, StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';

import type { PosPayment } from '@/api/payments';
import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { Logo } from '@/components/art/Logo';
import { themeColors, themeFontFamily } from '@/core/theme';
import { INR } from '@/core/values';

/**
 * qrCode is missing until a status reply has brought one. timeLeft reads 5:00 until then, as the
 * countdown waits for the code.
 */
type Props = { payment: PosPayment; qrCode?: string; timeLeft: string; isCancelling: boolean; onCancel: () => void };

const light = { color: themeColors.light };

/** What the customer scans with a UPI application. */
export function QrView({ payment, qrCode, timeLeft, isCancelling, onCancel }: Props) {
  const { transaction_amount: amount } = payment;
  // A missing value leaves the bare label. The text is also the React key, which stays unique
  // because the labels differ.
  const lines = [
    `Customer : ${payment.customer_name ?? ''}`,
    `Txn No : ${payment.txn_no ?? ''}`,
    `Created : ${payment.transaction_created_on ?? ''}`,
  ];
  // The gradient comes first so that the rest is painted over it. The cancel button stands outside
  // the ScrollView and stays in reach however long the content is. An amount of 0 or none leaves
  // its text blank.
  return (
    <View style={styles.window}>
      <Svg style={StyleSheet.absoluteFill} width="100%" height="100%">
        <Defs>
          <LinearGradient id="ground" x1="0" y1="0" x2="0" y2="1">
            <Stop offset="0" stopColor={themeColors.secondary} />
            <Stop offset="1" stopColor="#2B0430" />
          </LinearGradient>
        </Defs>
        <Rect width="100%" height="100%" fill="url(#ground)" />
      </Svg>
      <ScrollView contentContainerStyle={styles.content}>
        <Logo />
        <AtomText text={payment.merchant_name} textAlign="center" theme="headline_3" customStyles={light} />
        <AtomText text={`Merchant ID : ${payment.merchant_id ?? ''}`} theme="headline_4" customStyles={light} />
        <View style={styles.code}>
          {qrCode ? <Image source={{ uri: qrCode }} style={styles.picture} aria-label="UPI QR code" /> : null}
        </View>
        <AtomText text="Scan to pay" customStyles={light} />
        <View style={styles.amount}>
          <AtomText text={amount ? INR(amount) : null} theme="headline_2" customStyles={light} />
          <ActivityIndicator aria-label="Waiting for the payment" size="small" color={themeColors.light} />
        </View>
        <View>
          {lines.map((line) => (
            <AtomText key={line} text={line} textAlign="center" theme="headline_4" customStyles={light} />
          ))}
        </View>
        <View style={styles.time}>
          <AtomText
            text={timeLeft}
            fontProperty={{
              fontTheme: 'headline_4',
              customStyle: { color: themeColors.light, fontFamily: themeFontFamily.semi_bold },
            }}
          />
        </View>
      </ScrollView>
      <View style={styles.action}>
        <AtomButton state="secondary" title="Cancel Request" isLoading={isCancelling} onPress={onCancel} />
      </View>
    </View>
  );
}

/**
 * The code frame has a fixed size, so nothing moves when the picture arrives. 252 less 220 leaves
 * a light rim of 16 on each side.
 */
const styles = StyleSheet.create({
  window: { flex: 1 },
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 16 },
  code: {
    width: 252,
    height: 252,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 16,
    backgroundColor: themeColors.light,
  },
  picture: { width: 220, height: 220, borderRadius: 8 },
  amount: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  time: { paddingHorizontal: 16, paddingVertical: 4, borderRadius: 16, backgroundColor: themeColors.greenDarkAccent },
  action: { padding: 16 },
});
