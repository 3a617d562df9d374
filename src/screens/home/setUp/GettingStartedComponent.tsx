/*
 * Draws the card for the next task of a checklist: its heading, a bar with one segment for each
 * task, the text of the step and a button that follows its link. A single number, completion,
 * gives the percentage, the filled segments and the count of orvits beside the coin, so the three
 * cannot disagree.
 */
import { StyleSheet, View } from 'react-native';
import ClipboardCheck from 'lucide-react-native/icons/clipboard-check';
import Svg, { Circle } from 'react-native-svg';

import type { Checklist } from '@/api/setUp';
import { AtomButton } from '@/components/AtomButton';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { LoopingView } from '@/platform/LoopingView';
import { useAppSelector } from '@/store';
import { UserRole } from '@/store/business';

import { followBanner } from '../banners';

/**
 * The focus matters only to the coin, which stands still while the screen is not in front.
 */
type Props = { checklist: Checklist; task_count: number; isFocused: boolean };

/** The next step of a new business, and how far it has come. */
export function GettingStartedComponent({ checklist, task_count, isFocused }: Props) {
  // Number() makes a role id that comes as text comparable with the number in UserRole.
  const isEmployee = useAppSelector((state) => Number(state.business.business.business_user_role_id) === UserRole.employee);
  // FirstSteps also lets a completion of null through, which is shown here as 0%.
  const completion = checklist.completion ?? 0;
  // A segment is filled when completion * task_count / 100 is greater than its index. With 5
  // tasks, 40% gives 2 and fills the first two; 50% gives 2.5 and fills three, so a task begun
  // counts as a full segment. An employee's segments have a fixed width of 32%, while for others
  // they share the bar evenly. A task_count of 0 leaves the bar without segments.
  return (
    <View style={styles.card}>
      <View style={styles.line}>
        <ClipboardCheck size={20} color={themeColors.secondary} />
        <AtomText text={checklist.header} fontProperty={ROW_FONT} customStyles={styles.rest} />
        <AtomText text={`${completion}% ${ovStrings.dashboard.complete}`} theme="headline_5" />
      </View>
      <View style={styles.bar}>
        {Array.from({ length: task_count }, (_, index) => (
          <View
            key={index}
            style={[
              isEmployee ? styles.third : styles.rest,
              styles.segment,
              (completion * task_count) / 100 > index && styles.filled,
            ]}
          />
        ))}
      </View>
      <View>
        <AtomText text={checklist.body_header} fontProperty={{ fontTheme: 'headline_3' }} />
        <AtomText text={checklist.body} theme="headline_4" />
      </View>
      <View style={styles.line}>
        <Coin isRunning={isFocused} />
        <AtomText text={`${completion} ${ovStrings.dashboard.orvits}`} fontProperty={ROW_FONT} customStyles={styles.coins} />
        {checklist.button_text ? (
          <View style={styles.button}>
            <AtomButton
              title={checklist.button_text}
              state="outline"
              onPress={() => followBanner({ image_url: '', app_deeplink: checklist.app_deeplink })}
            />
          </View>
        ) : null}
      </View>
    </View>
  );
}

/** Turns about its own axis. */
function Coin({ isRunning }: { isRunning: boolean }) {
  // Narrowing to a tenth and widening again looks like half a turn, so one loop of 2400 ms shows a
  // full one, edge-on at 600 and 1800 ms. The range stops at 0.1 so that a thin edge stays
  // visible, and it ends at 1, where it began, so the loop has no jump.
  return (
    <LoopingView
      duration={2400}
      isRunning={isRunning}
      moves="scaleX"
      inputRange={[0, 0.25, 0.5, 0.75, 1]}
      outputRange={[1, 0.1, 1, 0.1, 1]}
    >
      <Svg width={28} height={28} viewBox="0 0 28 28" fill="none" aria-hidden>
        <Circle cx={14} cy={14} r={12} fill={themeColors.yellowLight} stroke={themeColors.yellowDark} strokeWidth={2} />
        <Circle cx={14} cy={14} r={5} stroke={themeColors.yellowDark} strokeWidth={3} />
      </Svg>
    </LoopingView>
  );
}

/**
 * Three segments of 32% take 96% of the bar, which leaves the rest for the gaps between them.
 */
const styles = StyleSheet.create({
  card: { gap: 12, padding: 16, borderRadius: 12, backgroundColor: themeColors.light },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  rest: { flex: 1 },
  button: { width: 150, flexShrink: 1 },
  coins: { flexGrow: 1, flexShrink: 0 },
  bar: { flexDirection: 'row', gap: 4 },
  third: { width: '32%' },
  segment: { height: 6, borderRadius: 3, backgroundColor: themeColors.blueAccentBgSec },
  filled: { backgroundColor: themeColors.secondary },
});
