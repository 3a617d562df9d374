import { StyleSheet, View } from 'react-native';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';

import { navigateToDeepLink } from '@/app/navigation';
import { AtomText, type FontProperty } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';

import { OrLine } from './OrLine';
import type { useResendCountdown } from './useResendCountdown';
import { WHATSAPP_LOGIN } from './whatsAppLogin';

type Props = { countdown: ReturnType<typeof useResendCountdown>; onResend: () => void };

const link: FontProperty = {
  fontTheme: 'headline_4',
  customStyle: { color: themeColors.secondary, fontFamily: themeFontFamily.semi_bold },
};

/** What to do when no password arrives: while the count runs, and after it. */
export function ResendArea({ countdown, onResend }: Props) {
  if (countdown.isOver) {
    return (
      <View style={styles.choices}>
        <AtomText text={ovStrings.send_sms} fontProperty={link} onPress={onResend} />
        <OrLine />
        <AtomText
          text={ovStrings.login_via_whatsapp}
          fontProperty={link}
          onPress={() => navigateToDeepLink(WHATSAPP_LOGIN)}
        />
      </View>
    );
  }
  return (
    <View style={styles.count}>
      <RefreshCw size={16} color={themeColors.secondary} style={styles.icon} />
      <AtomText text={ovStrings.resend_otp} fontProperty={link} onPress={onResend} />
      <AtomText text={`${countdown.seconds} Sec`} fontProperty={{ fontTheme: 'headline_4' }} />
    </View>
  );
}

const styles = StyleSheet.create({
  choices: { alignItems: 'center', gap: 16 },
  count: { flexDirection: 'row', alignItems: 'center' },
  icon: { marginRight: 8 },
});
