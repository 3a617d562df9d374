/*
 * Draws a labelled spinner with optional content below it, either in a small box in the flow or on
 * an opaque layer over its parent.
 */
import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { themeColors } from '@/core/theme';

type Props = {
  notFullScreen?: boolean;
  size?: 'small' | 'large' | number;
  /** Below the spinner. */
  children?: ReactNode;
};

/** The busy spinner: over the whole screen below its header, or in a line. */
export function AtomLoader(props: Props) {
  // The default of `size` reads `notFullScreen`, which must therefore stand before it in this
  // pattern. A given `size` wins in both forms.
  const { notFullScreen, size = notFullScreen ? 'small' : 'large', children } = props;
  return (
    <View style={notFullScreen ? styles.inLine : styles.overScreen}>
      <ActivityIndicator aria-label="Loading" size={size} color={themeColors.secondary} />
      {children}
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
    backgroundColor: themeColors.light,
  },
});
