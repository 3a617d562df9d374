/*
 * Offers the ways on when a one-time password is awaited, switching on `countdown.isOver`. While
 * the count runs it shows the resend text with the seconds left; afterwards it shows a choice
 * between SMS and WhatsApp. The countdown lives in the caller and is only read here.
 */
import { StyleSheet, View } from 'react-native';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';

import { AtomText } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { navigateToDeepLink } from '@/navigation/navigation';

import { OrLine } from './OrLine';
import type { useResendCountdown } from './useResendCountdown';
import { WHATSAPP_LOGIN } from './whatsAppLogin';

/**
 * `onResend` is attached to the resend text in both states and is called without a look at the
 * seconds left.
 */
type Props = { countdown: ReturnType<typeof useResendCountdown>; onResend: () => void };

/**
 * `as const` keeps the theme name a literal type instead of widening it to `string`.
 */
const small = { fontTheme: 'headline_4' } as const;

/** What to do when no password arrives: while the count runs, and after it. */
export function ResendArea({ countdown, onResend }: Props) {
  if (countdown.isOver) {
    return (
      <View style={styles.choices}>
        <AtomText text={ovStrings.send_sms} theme="link" fontProperty={small} onPress={onResend} />
        <OrLine />
        <AtomText
          text={ovStrings.login_via_whatsapp}
          theme="link"
          fontProperty={small}
          onPress={() => navigateToDeepLink(WHATSAPP_LOGIN)}
        />
      </View>
    );
  }
  return (
    <View style={styles.count}>
      <RefreshCw size={16} color={themeColors.secondary} style={styles.icon} />
      <AtomText text={ovStrings.resend_otp} theme="link" fontProperty={small} onPress={onResend} />
      <AtomText text={`${countdown.seconds} Sec`} theme="headline_4" />
    </View>
  );
}

const styles = StyleSheet.create({
  choices: { alignItems: 'center', gap: 16 },
  count: { flexDirection: 'row', alignItems: 'center' },
  icon: { marginRight: 8 },
});
