/*
 * Draws one notice: a line with source, subtitle and age, then title, text and picture, and below
 * them a row of buttons. The card decides nothing about the notice. Presses go to the callbacks of
 * its owner, which reports, follows or dismisses, and parts that the notice does not bring are
 * left out.
 */
import { Image, StyleSheet, View } from 'react-native';

import type { Notice } from '@/api/notices';
import { Logo } from '@/components/art/Logo';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { themeColors, themeFontFamily } from '@/core/theme';

import { getTimeDiff } from './ageText';

/**
 * The age is counted from readAt and not from the clock at each render, so it stays the same
 * however often the card is drawn.
 */
type Props = {
  notice: Notice;
  /** When the notice was read. */
  readAt: number;
  /**
   * Covers the whole upper part, the picture included.
   */
  onPress: () => void;
  /**
   * Gets the address of the button that was pressed, as one handler serves both.
   */
  onFollow: (address: string) => void;
  /**
   * Can be called only when the notice brings a label for the dismiss button, as no other control
   * leads to it.
   */
  onDismiss: () => void;
};

/** The buttons lie beside the pressable card, not in it: a press on one counts for it alone. */
export function NoticeCard({ notice, readAt, onPress, onFollow, onDismiss }: Props) {
  // A notice created 7200 seconds before readAt gives '2 hour ago'. Without a date the age is '0
  // sec ago', so this text is never empty.
  const age = getTimeDiff(notice.created_on, readAt);
  // A button needs both label and address; with one of them missing or empty it is dropped. The
  // filter does not narrow the type by itself, hence the cast to pairs of strings.
  const buttons = [
    [notice.btn_1_label, notice.btn_1_action_url],
    [notice.btn_2_label, notice.btn_2_action_url],
  ].filter(([label, address]) => label && address) as [string, string][];
  // The source line drops empty parts before numbering them, so a missing subtitle leaves no dot
  // of its own. The footer appears as soon as there is one complete button or a dismiss label;
  // otherwise its space goes too.
  return (
    <View style={styles.card}>
      <AtomPressable onPress={onPress} style={styles.body}>
        <View style={styles.top}>
          <View style={[styles.source, styles.rest]}>
            <Logo size={16} />
            {['Orvanta', notice.subtitle, age].filter(Boolean).map((text, index) => (
              <View key={index} style={styles.source}>
                {index > 0 && <View style={styles.dot} />}
                <AtomText text={text} theme="headline_5" />
              </View>
            ))}
          </View>
          {notice.is_new && (
            // Its light word needs a ground, also when none was sent.
            <View style={[styles.chip, { backgroundColor: notice.new_icon_color || themeColors.secondary }]}>
              <AtomText text="New" fontProperty={chipFont} />
            </View>
          )}
        </View>
        <AtomText text={notice.title} fontProperty={ROW_FONT} />
        <AtomText text={notice.body} theme="headline_4" />
        {notice.banner_image_url ? (
          <Image source={{ uri: notice.banner_image_url }} resizeMode="stretch" alt="" style={styles.banner} />
        ) : null}
      </AtomPressable>
      {(buttons.length > 0 || notice.dismiss_btn_label) && (
        <View style={styles.footer}>
          {buttons.map(([label, address]) => (
            <FooterButton key={label} label={label} onPress={() => onFollow(address)} />
          ))}
          {notice.dismiss_btn_label ? <FooterButton label={notice.dismiss_btn_label} onPress={onDismiss} /> : null}
        </View>
      )}
    </View>
  );
}

/**
 * Used for the notice's own buttons and for dismissing, so they look alike.
 */
const FooterButton = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <AtomPressable onPress={onPress} style={styles.button}>
    <AtomText text={label} fontProperty={buttonFont} />
  </AtomPressable>
);

/**
 * These fonts stand outside the components, so the same objects serve every render. They are read
 * only when a card is drawn, by which time the whole module has run.
 */
const chipFont = { customStyle: { color: themeColors.light, fontFamily: themeFontFamily.semi_bold, fontSize: 12 } };
const buttonFont = {
  fontTheme: 'headline_4' as const,
  customStyle: { color: themeColors.pink, fontFamily: themeFontFamily.semi_bold },
};

/**
 * The row of buttons may wrap, so long labels move to a second line instead of being cut off.
 */
const styles = StyleSheet.create({
  card: { borderBottomWidth: 8, borderBottomColor: themeColors.grayBackground, backgroundColor: themeColors.light },
  body: { gap: 6, paddingHorizontal: 16, paddingVertical: 12 },
  top: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
  rest: { flex: 1 },
  source: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 4 },
  dot: { width: 4, height: 4, borderRadius: 2, backgroundColor: themeColors.fullBlack },
  chip: { minHeight: 20, justifyContent: 'center', paddingHorizontal: 11, borderRadius: 6 },
  banner: { height: 163, marginTop: 4, borderRadius: 12 },
  footer: { flexDirection: 'row', flexWrap: 'wrap', gap: 24, paddingHorizontal: 16, paddingBottom: 8 },
  button: { minHeight: 36, justifyContent: 'center' },
});
