import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useLongWait } from '@/core/hooks/useLongWait';
import { themeColors } from '@/core/theme';

import { AtomText } from './AtomText';

type Props = {
  notFullScreen?: boolean;
  size?: 'small' | 'large' | number;
  /** Below the spinner that covers the screen, in place of the note on a long wait. */
  children?: ReactNode;
};

/** Pictures can be on their way for minutes, and nothing else would say that they still are. */
export const LongWaitNote = () =>
  useLongWait() ? <AtomText text="No answer has come yet. On a slow line this can take some minutes." textAlign="center" /> : null;

/** The busy spinner: over the whole screen below its header, or in a line. */
export function AtomLoader(props: Props) {
  const { notFullScreen, size = notFullScreen ? 'small' : 'large', children } = props;
  return (
    <View style={notFullScreen ? styles.inLine : styles.overScreen}>
      <ActivityIndicator aria-label="Loading" size={size} color={themeColors.secondary} />
      {children ?? (notFullScreen ? null : <LongWaitNote />)}
    </View>
  );
}

const styles = StyleSheet.create({
  inLine: { width: 20, height: 32, justifyContent: 'center' },
  overScreen: {
    position: 'absolute',
    top: 56,
    bottom: 0,
    left: 0,
    right: 0,
    zIndex: 5,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 24,
    paddingHorizontal: 32,
    backgroundColor: themeColors.light,
  },
});
