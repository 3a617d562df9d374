/*
 * Shows the full answer to one question and takes a vote on it. The outer component finds the id
 * in the route parameters and sets where the back key leads; the inner one loads the answer and
 * holds the state of the vote. A vote runs from the feedback card to the server, and only an
 * accepted one changes the bottom bar and loads the answer again. The lists pass a whole question
 * here, but just its id is used, so the text shown comes from the load.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import CircleQuestionMark from 'lucide-react-native/icons/circle-question-mark';
import Eye from 'lucide-react-native/icons/eye';
import ThumbsUp from 'lucide-react-native/icons/thumbs-up';

import { getFaqAnswer, voteOnFaq } from '@/api/faqs';
import { AtomButton } from '@/components/AtomButton';
import { AtomPill } from '@/components/AtomPill';
import { AtomText } from '@/components/AtomText';
import { ButtonPair } from '@/components/ButtonPair';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useBackKey } from '@/core/hooks/useBackKey';
import { useBusy } from '@/core/hooks/useBusy';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { showFailure, useSuccess } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { customMoment } from '@/core/values';
import { videoAddress } from '@/core/videoAddress';
import { openSupportChat } from '@/core/whatsApp';
import { openRoute, quickActionBackNavigationSuper } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import { HtmlView } from '@/platform/HtmlView';

import { drawCategoryColor } from './categoryColor';
import { MoleculeFeedback } from './MoleculeFeedback';

const { more } = ovStrings;

export function ScrHelpAndSupportDetails() {
  const params = useParams<'ScrHelpAndSupportDetails'>();
  // Used as the key of the answer below: when it changes, React builds that component anew, and an
  // earlier question's vote and colour do not carry over.
  const opening = useOpening(params);
  // A question object takes precedence even if it has no id; the separate id is read only without
  // such an object. No usable id leads to the empty notice, without any load.
  const id = params.faq ? params.faq.faq_answer_id : params.faq_id;
  // The arrow goes back one screen, to a search for instance; the key goes on to the other questions.
  useBackKey(
    quickActionBackNavigationSuper(() => {
      // The search names itself here when it was entered from a tab. Otherwise the key leads to
      // the list of questions.
      openRoute(params.from_screen || MoreScreens.ScrHelpAndSupportList);
      return true;
    }),
  );
  return id ? (
    <Answer key={opening} id={id} />
  ) : (
    <MoleculeScreen title={more.help_and_support_view_answer} helpSection={false}>
      <MoleculeEmptyList text={more.helpAndSupport.no_questions_found} icon={CircleQuestionMark} />
    </MoleculeScreen>
  );
}

function Answer({ id }: { id: number | string }) {
  // Coming back to this page mounts the video again, and it then starts by itself.
  const isFocused = useScreenFocus();
  const { data, failure, isSlow, reload, tryAgain } = useLoaded(getFaqAnswer, id);
  // The function is passed, not called, so React runs it for the first render and keeps the
  // result. Calling it here would draw a colour on each render.
  const [color] = useState(drawCategoryColor);
  // Set once the server has accepted a vote. Undefined keeps the thumbs on screen, 'helpful'
  // removes the bar and turns the count green, and 'notHelpful' puts the two contact buttons in
  // its place.
  const [given, setGiven] = useState<'helpful' | 'notHelpful'>();
  // The vote between press and reply, kept apart from the accepted one so that nothing is marked
  // too early.
  const [onItsWay, setOnItsWay] = useState<'helpful' | 'notHelpful' | null>(null);
  // Undefined both before the load and when the reply has no answer in it; the page checks data as
  // well to tell these apart and shows the empty notice only for the second.
  const answer = data?.faq_answer;

  const showSuccess = useSuccess();
  const [, vote] = useBusy(async (choice: 'helpful' | 'notHelpful') => {
    if (!answer?.faq_answer_id) return;
    setOnItsWay(choice);
    const isHelpful = choice === 'helpful';
    const { statusCode, message } = await voteOnFaq(answer.faq_answer_id, isHelpful);
    // Cleared before the status is looked at, so the thumbs can be pressed again after a refusal.
    setOnItsWay(null);
    // The accepted vote stays unset here, which leaves the card in place for another try.
    if (statusCode !== 200) return showFailure(message);
    showSuccess(`Marked ${isHelpful ? 'Helpful' : 'Not Helpful'}`);
    setGiven(choice);
    // Not awaited. The helpful count is not raised locally: if it reads 12, it stays 12 until this
    // reload brings another figure.
    void reload();
  });

  return (
    <MoleculeScreen
      title={more.help_and_support_view_answer}
      helpSection={false}
      isLoading={isSlow && !data}
      bottomBar={
        answer && given === undefined ? (
          <MoleculeFeedback loadingButton={onItsWay} confirmed={() => vote('helpful')} denied={() => vote('notHelpful')} />
        ) : given === 'notHelpful' ? (
          <ButtonPair
            left={<AtomButton title="Raise an Issue" state="outline" onPress={() => openRoute(MoreScreens.ScrTicketType)} />}
            right={<AtomButton title="WhatsApp Us" state="primary" onPress={() => openSupportChat()} />}
          />
        ) : undefined
      }
    >
      {failure !== undefined && !data && <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />}
      {data && !answer && <MoleculeEmptyList text={more.helpAndSupport.no_questions_found} icon={CircleQuestionMark} />}
      {answer && (
        <ScrollView contentContainerStyle={styles.page}>
          <View style={styles.facts}>
            {answer.faq_category_name_in_vernacular ? (
              <AtomPill text={answer.faq_category_name_in_vernacular} color={color} />
            ) : null}
            <View style={[styles.count, styles.atEnd]}>
              <Eye size={16} color={themeColors.gray4} />
              <AtomText text={`${more.helpAndSupport.views} ${answer.view_count ?? 0}`} theme="headline_5" />
            </View>
          </View>
          {answer.youtube_video_id ? (
            <View style={styles.video}>
              {/* Taken away when another screen covers the page: nothing else would stop it. */}
              {isFocused && <HtmlView address={videoAddress(answer.youtube_video_id, { startsItself: true })} />}
            </View>
          ) : null}
          <AtomText
            role="heading"
            text={answer.question}
            fontProperty={{ fontTheme: 'headline_2', customStyle: { fontFamily: themeFontFamily.semi_bold } }}
          />
          <View style={[styles.facts, styles.band]}>
            <AtomText text={`Answered: ${customMoment(answer.answered_on)?.format('DD-MMM-YY') ?? '-'}`} theme="headline_5" />
            <View style={[styles.count, styles.atEnd]}>
              <ThumbsUp size={16} color={given === 'helpful' ? themeColors.systemGreen : themeColors.gray4} />
              <AtomText
                text={`${more.helpAndSupport.helpful} ${answer.helpful_count ?? 0}`}
                theme="headline_5"
                customStyles={given === 'helpful' ? styles.marked : styles.muted}
              />
            </View>
          </View>
          <AtomText text={answer.answer_part_1} theme="headline_4" />
          <AtomText text={answer.answer_part_2} theme="headline_4" customStyles={styles.muted} />
        </ScrollView>
      )}
    </MoleculeScreen>
  );
}

/**
 * The negative side margins of video and band cancel the page's padding of 16, so both reach the
 * edges. The automatic left margin in atEnd pushes a count to the right even when no pill stands
 * before it.
 */
const styles = StyleSheet.create({
  page: { gap: 16, padding: 16 },
  facts: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  count: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  atEnd: { marginLeft: 'auto' },
  video: { height: 200, marginHorizontal: -16, backgroundColor: themeColors.fullBlack },
  band: {
    marginHorizontal: -16,
    paddingHorizontal: 16,
    paddingVertical: 8,
    backgroundColor: themeColors.grayBackground,
  },
  muted: { color: themeColors.gray4 },
  marked: { color: themeColors.systemGreen, fontFamily: themeFontFamily.semi_bold },
});
