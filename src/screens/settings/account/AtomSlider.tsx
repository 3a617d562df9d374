import { Platform, StyleSheet, View } from 'react-native';
import Slider from '@react-native-community/slider';

import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

const [LEAST, MOST] = [1, 60];

/** What the keys of a browser's own slider do. */
const STEPS: Record<string, number> = {
  ArrowRight: 1,
  ArrowUp: 1,
  PageUp: 10,
  End: MOST,
  ArrowLeft: -1,
  ArrowDown: -1,
  PageDown: -10,
  Home: -MOST,
};

type KeyEvent = { key: string; preventDefault(): void };
type Props = { value: number; onValueChange: (minutes: number) => void };

/** Minutes, from one to an hour. A value from elsewhere may lie beyond or between them: only a move changes it. */
export function AtomSlider({ value, onValueChange }: Props) {
  const within = (minutes: number) => Math.min(MOST, Math.max(LEAST, Math.round(minutes)));
  const position = within(value);
  // A phone's slider does the same by itself.
  const inBrowser = {
    'aria-valuemin': LEAST,
    'aria-valuemax': MOST,
    'aria-valuenow': position,
    tabIndex: 0 as const,
    onKeyDown: (event: KeyEvent) => {
      const step = STEPS[event.key];
      if (!step) return;
      event.preventDefault();
      onValueChange(within(position + step));
    },
  };
  return (
    <View style={styles.slider}>
      <Slider
        {...(Platform.OS === 'web' && inBrowser)}
        aria-label="Minutes of inactivity"
        aria-valuetext={`${value} mins`}
        minimumValue={LEAST}
        maximumValue={MOST}
        step={1}
        value={position}
        minimumTrackTintColor={themeColors.secondary}
        maximumTrackTintColor={themeColors.gray5}
        thumbTintColor={themeColors.secondary}
        style={styles.track}
        onValueChange={(minutes) => {
          if (minutes !== position) onValueChange(minutes);
        }}
      />
      <View style={styles.ends}>
        <AtomText text={`${LEAST} mins`} theme="headline_5" />
        <AtomText text={`${MOST} mins`} theme="headline_5" />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  slider: { padding: 16 },
  track: { height: 44 },
  ends: { flexDirection: 'row', justifyContent: 'space-between' },
});
