/*
 * Shows the articles from the store as a carousel with one card to a page and a row of dots over
 * its lower edge. It requests nothing itself and draws nothing while the store has no articles.
 * Scrolling turns the offset into a page number for the dots, and a press on a card follows the
 * article's deep link.
 */
import { useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';
import relativeTime from 'dayjs/plugin/relativeTime';
import Newspaper from 'lucide-react-native/icons/newspaper';

import type { Article } from '@/api/home';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { navigateToDeepLink } from '@/navigation/navigation';
import { useAppSelector } from '@/store';

import { HomeSection } from './HomeSection';

// fromNow exists only after the plugin has been added, so this runs at load, before a card can ask
// for an age.
dayjs.extend(relativeTime);

/**
 * dayjs takes undefined for the present moment, so an article without a date would pass for one
 * just written. NaN makes the date invalid instead, and the age becomes an empty text.
 */
const ageOf = ({ created_on }: Article) => {
  const written = dayjs(created_on ?? NaN);
  return written.isValid() ? written.fromNow() : '';
};

export function NewsArticlesComponent() {
  const { width } = useDrawArea();
  const articles = useAppSelector((state) => state.home.blogs);
  // Page whose dot is drawn wide, counted from 0. At a width of 400 an offset of 610 gives 1.525,
  // rounded to 2, the third dot. The fallback to 0 catches the NaN of 0 / 0 while there is no
  // width.
  const [inView, setInView] = useState(0);
  if (!articles?.length) return null;
  return (
    <HomeSection title={ovStrings.dashboard.news_and_articles}>
      <View>
        <ScrollView
          horizontal
          pagingEnabled
          showsHorizontalScrollIndicator={false}
          scrollEventThrottle={100}
          onScroll={({ nativeEvent }) => setInView(Math.round(nativeEvent.contentOffset.x / width) || 0)}
        >
          {articles.map((article, index) => (
            <ArticleCard key={index} article={article} width={width - 32} />
          ))}
        </ScrollView>
        {articles.length > 1 && (
          <View style={styles.dots} pointerEvents="none">
            {articles.map((_, index) => (
              <View key={index} style={[styles.dot, index === inView && styles.dotInView]} />
            ))}
          </View>
        )}
      </View>
    </HomeSection>
  );
}

/**
 * Expects the page width less 32, which the side margins of 16 add again: at 400 the card is 368
 * wide and 16 + 368 + 16 fills one page. If one of the two changes alone, cards and pages drift
 * apart.
 */
function ArticleCard({ article, width }: { article: Article; width: number }) {
  const { read_time, source, deep_link } = article;
  // Empty parts are dropped before joining, so an article without a date or reading time shows no
  // stray separator.
  const facts = [ageOf(article), read_time && `${read_time} ${ovStrings.dashboard.mins_read}`].filter(Boolean);
  return (
    <AtomPressable
      onPress={() => {
        if (deep_link) navigateToDeepLink(deep_link);
      }}
      onDark
      style={[styles.card, { width }]}
    >
      <Image source={{ uri: article.image_url }} resizeMode="cover" alt="" style={styles.picture} />
      <View style={styles.badge}>
        <Newspaper size={16} color={themeColors.secondary} />
      </View>
      <View style={styles.texts}>
        <AtomText text={article.title} numberOfLines={3} fontProperty={titleFont} />
        <AtomText text={facts.join(' | ')} fontProperty={lineFont} />
        <AtomText text={`${ovStrings.dashboard.source}: ${source ?? ''}`} ellipsis fontProperty={lineFont} />
      </View>
    </AtomPressable>
  );
}

const titleFont = {
  fontTheme: 'headline_3' as const,
  customStyle: { color: themeColors.light, fontFamily: themeFontFamily.semi_bold },
};
const lineFont = { fontTheme: 'headline_5' as const, customStyle: { color: themeColors.light } };

/**
 * The picture lies behind the whole card and the texts sit at its bottom. Their lower padding of
 * 28 leaves room for the dots, which take the space from 12 to 18 above the edge.
 */
const styles = StyleSheet.create({
  card: { height: 300, justifyContent: 'flex-end', marginHorizontal: 16, borderRadius: 12, overflow: 'hidden' },
  picture: { position: 'absolute', top: 0, left: 0, width: '100%', height: '100%' },
  badge: { position: 'absolute', top: 12, left: 12, padding: 8, borderRadius: 16, backgroundColor: themeColors.light },
  texts: {
    gap: 2,
    paddingHorizontal: 16,
    paddingTop: 12,
    paddingBottom: 28,
    backgroundColor: themeColors.overlayNeutral,
  },
  dots: { position: 'absolute', bottom: 12, width: '100%', flexDirection: 'row', justifyContent: 'center', gap: 4 },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: themeColors.light, opacity: 0.6 },
  dotInView: { width: 18, opacity: 1 },
});
