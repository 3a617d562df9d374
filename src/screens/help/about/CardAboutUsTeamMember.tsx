/*
 * Draws a card for one team member, with a photo, four lines of text and a button to the LinkedIn
 * profile. Everything shown comes from props and there is no state; a press hands the link to
 * `navigateToDeepLink`.
 */
import { Image, StyleSheet, View } from 'react-native';
import Svg, { Circle, Path, Rect } from 'react-native-svg';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { listLine } from '@/components/lists/listRow';
import { themeColors } from '@/core/theme';
import { navigateToDeepLink } from '@/navigation/navigation';

type Props = {
  name?: string;
  designation?: string;
  college?: string;
  domain?: string;
  /**
   * A press needs this flag and a link that is not empty. If either is missing, `onPress` is
   * undefined and the button is announced as disabled.
   */
  isLinkedlnPresent?: boolean;
  linkLinkedln?: string;
  imageUrl?: string;
};

export const CardAboutUsTeamMember = ({ name, isLinkedlnPresent, linkLinkedln, ...props }: Props) => (
  <View style={styles.card}>
    <Image source={{ uri: props.imageUrl }} resizeMode="contain" alt="" style={styles.photo} />
    <View style={styles.texts}>
      <AtomText text={name} theme="headline_3" />
      <AtomText text={props.designation} theme="headline_4" />
      <AtomText text={props.college} fontProperty={ROW_FONT} />
      <AtomText text={props.domain} theme="headline_5" customStyles={styles.muted} />
    </View>
    <AtomPressable
      role="link"
      aria-label={`LinkedIn, ${name ?? ''}`}
      aria-disabled={!isLinkedlnPresent || !linkLinkedln}
      onPress={isLinkedlnPresent && linkLinkedln ? () => navigateToDeepLink(linkLinkedln) : undefined}
      style={styles.profile}
    >
      <LinkedInIcon color={isLinkedlnPresent ? themeColors.secondary : themeColors.gray5} />
    </AtomPressable>
  </View>
);

/**
 * Hidden from screen readers because the button around it has a label of its own. The view box is
 * as large as the icon, so one unit is one point: the frame runs from 2 to 22, and its stroke of 2
 * reaches from 1 to 23, which still fits into 24.
 */
const LinkedInIcon = ({ color }: { color: string }) => (
  <Svg width={24} height={24} viewBox="0 0 24 24" aria-hidden>
    <Rect x={2} y={2} width={20} height={20} rx={4} fill="none" stroke={color} strokeWidth={2} />
    <Circle cx={7.5} cy={7.5} r={1.3} fill={color} />
    <Path
      d="M7.500 11v6M11.500 17v-6M11.500 13.500a2.500 2.500 0 0 1 5 0V17"
      fill="none"
      stroke={color}
      strokeWidth={2}
      strokeLinecap="round"
    />
  </Svg>
);

/**
 * The photo's radius of 32 is half its side of 64, which makes it round, and its background shows
 * where no image is drawn. The button is 44 wide around an icon of 24, leaving 10 on each side
 * that can also be pressed.
 */
const styles = StyleSheet.create({
  card: listLine,
  photo: { width: 64, height: 64, borderRadius: 32, backgroundColor: themeColors.blueAccentBgSec },
  texts: { flex: 1 },
  muted: { color: themeColors.gray4 },
  profile: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: 8 },
});
