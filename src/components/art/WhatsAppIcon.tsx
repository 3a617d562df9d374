/*
 * Draws a speech bubble with a telephone receiver in it, as outlines in one colour. The receiver
 * is scaled by .45 to 10.8 units and shifted by 6.6, which centres it in 24; its stroke of 3.6
 * shrinks to 1.62, a little finer than the bubble's 2. It is hidden from screen readers, so the
 * control around it must carry the words.
 */
import { StyleSheet } from 'react-native';
import Svg, { G, Path } from 'react-native-svg';

import { themeColors } from '@/core/theme';

type Props = { size?: number; color?: string };

export const WhatsAppIcon = ({ size = 32, color = themeColors.light }: Props) => (
  <Svg width={size} height={size} viewBox="0 0 24 24" style={styles.icon} aria-hidden>
    <G fill="none" stroke={color} strokeWidth={2} strokeLinecap="round" strokeLinejoin="round">
      <Path d="M2.992 16.342a2 2 0 0 1 .094 1.167l-1.065 3.290a1 1 0 0 0 1.236 1.168l3.413-.998a2 2 0 0 1 1.099.092 10 10 0 1 0-4.777-4.719" />
      <G transform="translate(6.6 6.6) scale(.45)" strokeWidth={3.6}>
        <Path d="M13.832 16.568a1 1 0 0 0 1.213-.303l.355-.465A2 2 0 0 1 17 15h3a2 2 0 0 1 2 2v3a2 2 0 0 1-2 2A18 18 0 0 1 2 4a2 2 0 0 1 2-2h3a2 2 0 0 1 2 2v3a2 2 0 0 1-.8 1.600l-.468.351a1 1 0 0 0-.292 1.233 14 14 0 0 0 6.392 6.384" />
      </G>
    </G>
  </Svg>
);

// In a browser it would shrink to the button's place for icons, which is smaller.
const styles = StyleSheet.create({ icon: { flexShrink: 0 } });
