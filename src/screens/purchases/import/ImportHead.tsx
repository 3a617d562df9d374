/*
 * Draws the head of an import step: its title, the step count, a progress bar and, if asked for, a
 * legend of the marks used on the products. It is drawn from props alone. The bar is exported too,
 * for progress that is not counted in steps.
 */
import { StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';
import BadgeCheck from 'lucide-react-native/icons/badge-check';
import PackageCheck from 'lucide-react-native/icons/package-check';

import { AtomText } from '@/components/AtomText';
import { themeColors } from '@/core/theme';

/**
 * `step` counts from 1, so the last step equals `steps` and fills the bar.
 */
type Props = { text: string; step: number; steps: number; hasLegend?: boolean };

/** How far an import has come, and what its marks mean. */
export const ImportHead = ({ text, step, steps, hasLegend }: Props) => (
  <View style={styles.head}>
    <View style={styles.line}>
      <AtomText role="heading" text={text} fontProperty={{ fontTheme: 'headline_3' }} customStyles={styles.title} />
      <AtomText text={`Step ${step}/${steps}`} fontProperty={muted} customStyles={styles.step} />
    </View>
    <ProgressBar name={text} percent={Math.min(100, Math.ceil(100 / steps) * step)} />
    {hasLegend && (
      <View style={styles.legend}>
        <Mark icon={BadgeCheck} color={themeColors.green} text="Verified Product" />
        <Mark icon={PackageCheck} color={themeColors.secondary} text="Product In Stock" />
      </View>
    )}
  </View>
);

/**
 * Expects 0 to 100 and does not clamp. The width takes the exact figure, while the spoken value is
 * rounded. `ImportHead` rounds a step's share up before multiplying, hence its `Math.min`: with 3
 * steps the share is 34, giving 34, 68 and then 102, cut to 100.
 */
export const ProgressBar = ({ name, percent }: { name: string; percent: number }) => (
  <View
    role="progressbar"
    aria-label={name}
    aria-valuenow={Math.round(percent)}
    aria-valuemin={0}
    aria-valuemax={100}
    style={styles.track}
  >
    <View style={[styles.filled, { width: `${percent}%` }]} />
  </View>
);

/**
 * Renamed to `Icon` because JSX takes a lower-case tag for a built-in element and not for a
 * variable.
 */
const Mark = ({ icon: Icon, color, text }: { icon: LucideIcon; color: string; text: string }) => (
  <View style={styles.mark}>
    <Icon size={16} color={color} />
    <AtomText text={text} theme="headline_5" customStyles={{ color: themeColors.gray4 }} />
  </View>
);

/**
 * `as const` keeps the theme name a literal type; as a plain string it could not stand for one
 * particular theme.
 */
const muted = { fontTheme: 'headline_4', customStyle: { color: themeColors.gray4 } } as const;

const styles = StyleSheet.create({
  head: { gap: 8, paddingHorizontal: 16, paddingVertical: 12 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 16 },
  title: { flexShrink: 1 },
  step: { flexShrink: 0 },
  track: { height: 6, overflow: 'hidden', borderRadius: 3, backgroundColor: themeColors.gray2 },
  filled: { height: '100%', borderRadius: 3, backgroundColor: themeColors.secondary },
  legend: { flexDirection: 'row', flexWrap: 'wrap', gap: 16, marginTop: 2 },
  mark: { flexDirection: 'row', alignItems: 'center', gap: 4 },
});
