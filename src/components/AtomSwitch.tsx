import { StyleSheet, View } from 'react-native';

import { themeColors } from '@/core/theme';

import { AtomPressable } from './AtomPressable';

type Props = {
  isEnabled?: boolean;
  onPress?: (isEnabled: boolean) => void;
  /** The same colour in both positions: a choice between two things, not on and off. */
  isStaticColor?: boolean;
  /** Its name for screen readers. */
  'aria-label'?: string;
};

/** An on/off switch. It moves when its owner passes the new value back. */
export function AtomSwitch({ isEnabled = false, onPress, isStaticColor, ...props }: Props) {
  const isColored = isEnabled || isStaticColor;
  return (
    <AtomPressable
      role="switch"
      aria-label={props['aria-label']}
      aria-checked={isEnabled}
      isPlain
      onPress={() => onPress?.(!isEnabled)}
      style={[styles.track, { backgroundColor: isColored ? themeColors.secondary : themeColors.primary }, isEnabled && styles.on]}
    >
      <View style={styles.knob} />
    </AtomPressable>
  );
}

const styles = StyleSheet.create({
  track: {
    width: 48,
    height: 28,
    padding: 3,
    borderRadius: 14,
    alignSelf: 'center',
    alignItems: 'flex-start',
    justifyContent: 'center',
  },
  on: { alignItems: 'flex-end' },
  knob: { width: 22, height: 22, borderRadius: 11, backgroundColor: themeColors.gray },
});
