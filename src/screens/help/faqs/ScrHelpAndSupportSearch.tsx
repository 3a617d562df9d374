/*
 * Searches the questions of all categories and opens the details of the one pressed. The outer
 * component works out the way back and the first text; the inner one runs the search and draws the
 * rows. Texts go through one function that asks the server, remembers the text in the store and
 * reports the search. The remembered texts come back from the store as suggestions while the field
 * is empty. Where the user came from also travels on to the details screen, whose back key depends
 * on it.
 */
import { StyleSheet, View } from 'react-native';

import { searchFaqs, type FaqAnswer } from '@/api/faqs';
import { WhatsAppIcon } from '@/components/art/WhatsAppIcon';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { SearchList } from '@/components/search/SearchList';
import { TextChoices } from '@/components/search/TextChoices';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useKept } from '@/core/hooks/useKept';
import { useOpening } from '@/core/hooks/useOpening';
import { useParams } from '@/core/hooks/useParams';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { removeUnderScoresFromSearchText } from '@/core/values';
import { openSupportChat } from '@/core/whatsApp';
import { forgetScreens, openRoute } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import type { RouteName } from '@/navigation/stackRoutes';
import { store, useAppSelector } from '@/store';
import { setHelpAndSupportRecentSearch } from '@/store/recentSearches';

import { drawOtherColor } from './categoryColor';
import { FaqResult } from './FaqResult';

type Found = { faq_answers: FaqAnswer[] };

const { helpAndSupport } = ovStrings.more;

/**
 * Has the shape of a successful reply, so an empty field passes through the same path as a real
 * search.
 */
const NOTHING_ASKED = { data: { faq_answers: [] }, statusCode: 200, message: '' };

async function find(text: string) {
  // Leaves before the request, so an empty text is neither sent, remembered nor reported.
  if (text === '') return NOTHING_ASKED;
  const reply = await searchFaqs(text);
  // Runs whatever status the reply has: a refused search is remembered too, while the event below
  // needs a 200.
  store.dispatch(setHelpAndSupportRecentSearch(text));
  if (reply.statusCode === 200) void trackMarketingEvent(MarketingEvent.More_HelpAndSupport_Searched);
  return reply;
}

export function ScrHelpAndSupportSearch() {
  const params = useParams<'ScrHelpAndSupportSearch'>();
  // As a key below it starts the search afresh with the new first text when it changes.
  const opening = useOpening(params);
  const { fromScreen, fromTab } = params ?? {};
  const stepBack = useBackStep(() => {
    // An originating screen wins over a tab. Without either, the step returns false and navigates
    // nowhere.
    const target = fromScreen ?? fromTab;
    if (!target) return false;
    openRoute(target);
    // Holds when the step leads back to a tab: the search is then dropped from the More stack
    // after the tab has been opened. Coming from the list of questions there is no tab, so nothing
    // is dropped.
    if (target === fromTab) forgetScreens(RootStack.MoreStack, [MoreScreens.ScrHelpAndSupportSearch]);
    return true;
  });
  return (
    <MoleculeScreen title={helpAndSupport.search_result} helpSection={false} onBackPress={stepBack}>
      <FaqSearch
        key={opening}
        firstText={removeUnderScoresFromSearchText(params.search_text)}
        // The phone's back key leads from an answer to the list of questions, from where no way returns to that tab.
        returnScreen={fromTab && MoreScreens.ScrHelpAndSupportSearch}
      />
    </MoleculeScreen>
  );
}

/**
 * The return screen is set only for a search entered from a tab. It is handed to the details
 * screen, whose back key then leads here instead of to the list.
 */
type SearchProps = { firstText: string; returnScreen?: RouteName };

function FaqSearch({ firstText, returnScreen }: SearchProps) {
  const recent = useAppSelector((state) => state.recentSearches.recent_search_help_and_support);
  const search = usePickerSearch<Found>(find, { firstText });
  // Asked by category id, not by row, so questions of one category ask for their colour with the
  // same key.
  const colorOf = useKept<number | undefined, string>(drawOtherColor);
  const { searchText, shown } = search;
  // What an earlier text has found must not stand under a newer one that failed.
  const found = shown.hasFailed ? [] : (shown.data.faq_answers ?? []);
  // Typing runs ahead of the replies. With "bill" in the field and results for "bil" on screen,
  // this is false and the count is held back. The older rows stay meanwhile, marked with the text
  // they were found by.
  const isAnswered = shown.text === searchText && !shown.hasFailed;

  // A typed text gets the number of matches once it is answered, and nothing before that or after
  // a failure. An empty field gets the recent searches, if there are some.
  const head = () => {
    if (searchText !== '') {
      return isAnswered ? (
        <View style={styles.head}>
          <AtomText text={helpAndSupport.search_result} fontProperty={ROW_FONT} />
          <AtomText text={`${found.length} ${helpAndSupport.matches_found}`} theme="headline_5" />
        </View>
      ) : null;
    }
    return recent?.length ? <TextChoices heading={helpAndSupport.recent_searches} texts={recent} onPick={search.search} /> : null;
  };

  // The chat button depends on the rows alone, so it also stands there after a failed search,
  // which empties them. Rows are keyed by id, then by question text.
  return (
    <>
      <SearchList
        search={search}
        placeholder={helpAndSupport.search_anything}
        hint="Type a word of your question"
        autoFocus
        header={head()}
        rows={found}
        keyOf={({ faq_answer_id, question }) => faq_answer_id ?? question ?? ''}
        renderRow={(faq) => (
          <FaqResult
            faq={faq}
            color={colorOf(faq.ref_faq_category_language_id)}
            searchText={shown.text}
            onPress={() => openRoute(MoreScreens.ScrHelpAndSupportDetails, { faq, from_screen: returnScreen })}
          />
        )}
      />
      {searchText !== '' && found.length === 0 && (
        <AtomPressable onPress={() => openSupportChat()} style={styles.chat}>
          <WhatsAppIcon size={20} color={themeColors.greenDarkAccent} />
          <AtomText text={helpAndSupport.contact_us_via_whatsapp} fontProperty={ROW_FONT} />
        </AtomPressable>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  head: { gap: 2, paddingHorizontal: 16, paddingVertical: 12 },
  chat: {
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    backgroundColor: themeColors.greenLightBackground,
  },
});
