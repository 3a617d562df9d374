/*
 * Draws one centred column: an icon in a tinted circle, then the text with the note beneath it. It
 * holds no state and checks no rows, so the caller decides when it is shown. Without an `icon` the
 * file picture is used.
 */
import { StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';
import FileText from 'lucide-react-native/icons/file-text';

import { themeColors, themeFontFamily } from '@/core/theme';

import { AtomText, type FontProperty } from './AtomText';

type Props = {
  text: string;
  /** A picture of the missing thing. */
  icon?: LucideIcon;
  /** What to do about it. */
  note?: string;
};

/** Says in the middle of the free space that there are no rows. */
export function MoleculeEmptyList({ text, note, icon: Icon = FileText }: Props) {
  return (
    <View style={styles.space}>
      <View style={styles.circle}>
        <Icon size={40} strokeWidth={1.5} color={themeColors.secondary} />
      </View>
      <View style={styles.words}>
        <AtomText text={text} textAlign="center" theme="headline_3" />
        <AtomText text={note} textAlign="center" fontProperty={noteFont} />
      </View>
    </View>
  );
}

const noteFont: FontProperty = { fontTheme: 'headline_4', customStyle: { fontFamily: themeFontFamily.semi_bold } };

/**
 * The radius of 48 is half of the 96 by 96 box, which makes it a circle: change the three
 * together. `flex: 1` can centre the column only in a parent that has height to give.
 */
const styles = StyleSheet.create({
  space: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 16 },
  words: { gap: 4 },
  circle: {
    width: 96,
    height: 96,
    borderRadius: 48,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: themeColors.blueAccentBgSec,
  },
});
