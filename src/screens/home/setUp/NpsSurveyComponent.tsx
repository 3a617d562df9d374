/*
 * Asks for a score from 0 to 10 and, once there is one, swaps the question for a card of thanks
 * with two buttons. The score comes either from the nps property or from a press, and both end up
 * in the same state, which decides what is drawn. The texts and buttons lie ready in answers, and
 * the score only picks the set.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Frown from 'lucide-react-native/icons/frown';
import Gift from 'lucide-react-native/icons/gift';
import MessageCircle from 'lucide-react-native/icons/message-circle';
import Smile from 'lucide-react-native/icons/smile';
import Star from 'lucide-react-native/icons/star';
import Ticket from 'lucide-react-native/icons/ticket';

import { storePage } from '@/api/config';
import { submitScore } from '@/api/setUp';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, LINK_FONT, ROW_FONT } from '@/components/AtomText';
import { themeColors } from '@/core/theme';
import { openSupportChat } from '@/core/whatsApp';
import { backToHere, navigateToDeepLink, navigateToStackThenPage } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';

/**
 * Scores of 9 and 10 get the happy answer, 8 and below the unhappy one.
 */
const HAPPY_FROM = 9;

/**
 * Returns the press handler instead of navigating, so backToHere() is read at the moment of the
 * press and not when the module loads.
 */
const open = (screen: RouteName) => () => navigateToStackThenPage(RootStack.MoreStack, screen, false, backToHere());
const answers = {
  happy: {
    face: Smile,
    title: 'We’re Super Glad!',
    lines: ['That We Delivered An Amazing User Experience', 'Share Orvanta With Your Friends...'],
    buttons: [
      { title: 'Refer & Earn', icon: Gift, onPress: open(MoreScreens.ScrReferral) },
      { title: 'Review App', icon: Star, onPress: () => navigateToDeepLink(storePage) },
    ],
  },
  unhappy: {
    face: Frown,
    title: 'We’re Sorry!',
    lines: ['For Not Delivering an Amazing Experience', 'Please Tell Us How We Can Improve...'],
    buttons: [
      { title: 'Raise Ticket', icon: Ticket, onPress: open(MoreScreens.ScrTicketType) },
      {
        title: 'Contact Us',
        icon: MessageCircle,
        // The arrow keeps the press event from reaching openSupportChat as its argument.
        onPress: () => openSupportChat(),
      },
    ],
  },
};

/** Asks once for a score, then thanks and offers what fits it. */
export function NpsSurveyComponent({ nps }: { nps?: number }) {
  // Holds the score together with the nps it was set under, so the next lines can tell when the
  // property changes. An nps of 7 goes straight to the thanks, while 0 becomes undefined and the
  // question is asked. Setting state during the render ends after one repeat, because the new nps
  // is stored with it. If nps changes to 0 or undefined, a score already pressed is kept.
  const [given, setGiven] = useState({ nps, score: nps || undefined });
  // A score given before counts as answered, except 0, which no earlier one is.
  if (given.nps !== nps) setGiven({ nps, score: nps || given.score });
  // Compares with undefined instead of testing for a falsy value, because a pressed 0 is an answer
  // and must lead to the thanks.
  if (given.score === undefined) {
    return (
      <View style={styles.card}>
        <AtomText text="How likely are you to recommend Orvanta to a pharmacist friend?" fontProperty={ROW_FONT} />
        <View style={styles.scores}>
          {Array.from({ length: 11 }, (_, score) => (
            <AtomPressable
              key={score}
              onPress={() => {
                // Stores the current nps along with the score, so the next render sees no change
                // and leaves the score alone.
                setGiven({ nps, score });
                // The thanks do not wait for the reply, and its outcome is not looked at here.
                void submitScore(score);
              }}
              style={styles.score}
            >
              <AtomText text={String(score)} fontProperty={ROW_FONT} />
            </AtomPressable>
          ))}
        </View>
        <View style={styles.ends}>
          <AtomText text="0 = Not At All Likely" theme="headline_5" />
          <AtomText text="10 = Extremely Likely" theme="headline_5" />
        </View>
      </View>
    );
  }
  // Renamed with a capital because JSX takes a name in small letters for a built-in element.
  const { face: Face, title, lines, buttons } = given.score >= HAPPY_FROM ? answers.happy : answers.unhappy;
  return (
    <View style={styles.card}>
      <View style={styles.ends}>
        <AtomText text={title} fontProperty={{ fontTheme: 'headline_3' }} />
        <Face size={40} strokeWidth={1.5} color={themeColors.secondary} />
      </View>
      {lines.map((line) => (
        <AtomText key={line} text={line} theme="headline_4" />
      ))}
      <View style={styles.buttons}>
        {buttons.map(({ title: label, icon: Icon, onPress }) => (
          <AtomPressable key={label} onPress={onPress} style={styles.button}>
            <Icon size={18} color={themeColors.secondary} />
            <AtomText text={label} fontProperty={LINK_FONT} />
          </AtomPressable>
        ))}
      </View>
    </View>
  );
}

/**
 * The eleven scores wrap onto further lines where the card is too narrow: at 44 wide with gaps of
 * 8 they need 11 * 44 + 10 * 8 = 564.
 */
const styles = StyleSheet.create({
  card: { gap: 8, padding: 16, borderRadius: 12, backgroundColor: themeColors.light },
  scores: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  score: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: themeColors.gray5,
    borderRadius: 22,
  },
  ends: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  buttons: { flexDirection: 'row', gap: 12, marginTop: 4 },
  button: {
    flex: 1,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: 10,
    backgroundColor: themeColors.blueAccentBgSec,
  },
});
