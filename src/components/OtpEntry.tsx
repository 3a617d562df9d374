/*
 * Puts the number, the code cells and the ways to get another code one below the other.
 * `secondsLeft` picks the lower part: a countdown while it is a number, the choices once it is
 * undefined. The code is kept inside `Otp`, which stays mounted through that change, so digits
 * already typed survive it.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Pencil from 'lucide-react-native/icons/pencil';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';

import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import type { Identifier } from '@/store/types';

import { AtomPressable } from './AtomPressable';
import { AtomText } from './AtomText';
import { Otp } from './Otp';

type Props = {
  mobile?: Identifier;
  onChangeNumber: () => void;
  /** As `Otp` calls it: with every change. */
  isOtpFilled: (code: string) => void;
  /**
   * Reached from the countdown as well as from the choices, so the owner must be ready for it
   * while seconds are still left.
   */
  onResend: () => void;
  /** Until the ways to ask for another password are offered; nothing once they are. */
  secondsLeft?: number;
  /** Further ways besides the SMS. */
  children?: ReactNode;
};

/** Where the one-time password was sent, the cells for it, and what to do when none arrives. */
export function OtpEntry({ mobile, onChangeNumber, isOtpFilled, onResend, secondsLeft, children }: Props) {
  // There is no timer here; the owner counts down and passes each new number. 0 still shows "0
  // Sec", and only undefined brings up the choices with `children`.
  return (
    <>
      <AtomText text={ovStrings.enter_the_otp} textAlign="center" />
      <AtomPressable aria-label={`${ovStrings.edit} ${mobile}`} onPress={onChangeNumber} style={styles.number}>
        <AtomText text={mobile} fontProperty={{ fontTheme: 'headline_2', customStyle: { color: themeColors.primary } }} />
        <Pencil size={20} color={themeColors.secondary} />
      </AtomPressable>
      <View style={styles.cells}>
        <Otp isOtpFilled={isOtpFilled} />
      </View>
      {secondsLeft === undefined ? (
        <View style={styles.choices}>
          <AtomText text={ovStrings.send_sms} theme="link" fontProperty={small} onPress={onResend} />
          {children}
        </View>
      ) : (
        <View style={styles.count}>
          <RefreshCw size={16} color={themeColors.secondary} style={styles.icon} />
          <AtomText text={ovStrings.resend_otp} theme="link" fontProperty={small} onPress={onResend} />
          <AtomText text={`${secondsLeft} Sec`} theme="headline_4" />
        </View>
      )}
    </>
  );
}

/**
 * Declared below its use, which works because it is read only on rendering, after the whole module
 * has run.
 */
const small = { fontTheme: 'headline_4' } as const;

const styles = StyleSheet.create({
  number: { flexDirection: 'row', alignItems: 'center', alignSelf: 'center', gap: 12, marginTop: 4 },
  cells: { marginTop: 32, marginBottom: 40 },
  choices: { alignItems: 'center', gap: 16 },
  count: { flexDirection: 'row', alignItems: 'center', alignSelf: 'center' },
  icon: { marginRight: 8 },
});
