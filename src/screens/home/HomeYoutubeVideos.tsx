/*
 * Shows a sideways strip of video cards and plays the pressed one in a drawer. The list is asked
 * for while the screen has focus and no successful reply has come yet; once it is there, later
 * visits use it as it is. The heading stands from the first render, with an empty strip until the
 * videos arrive.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';

import { getVideos, type Video } from '@/api/dashboard';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, NOTE_FONT } from '@/components/AtomText';
import { DrawerVideo } from '@/components/DrawerVideo';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useToday } from '@/core/hooks/useToday';
import { themeColors } from '@/core/theme';

import { HomeSection } from './HomeSection';
import { inTurn } from './inTurn';

const NEW_FOR_DAYS = 30;

export function HomeYoutubeVideos({ isFocused }: { isFocused: boolean }) {
  // Undefined means that no reply has succeeded yet, an empty list that there are no videos. Only
  // the first of these leads to another request.
  const [videos, setVideos] = useState<Video[]>();
  // Kept apart from isOpen and not cleared on closing, so the drawer still has its header and
  // video while it goes away.
  const [played, setPlayed] = useState<Video>();
  const [isOpen, setIsOpen] = useState(false);
  const { ask } = useNewestReply();
  // After a failure this stays true, so the effect below does not run again by itself. It has to
  // turn false with the loss of focus and true with the next visit before a new request starts.
  const isNeeded = isFocused && videos === undefined;
  const load = useEffectEvent(() => {
    void ask(inTurn(getVideos), (reply) => {
      // A 200 without yt_videos is stored as an empty list; left undefined it would count as
      // unanswered and be asked for at each visit.
      if (reply?.statusCode === 200) setVideos(reply.data.yt_videos ?? []);
    });
  });
  // Asked once for each visit without videos.
  useEffect(() => {
    if (isNeeded) load();
  }, [isNeeded]);
  return (
    <HomeSection title="Know Your Product" subtitle="Top 100 Most Popular Products sold at Pharmacies">
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
        {videos?.map((video) => (
          <YoutubeVideoCard
            key={video.id}
            videoDetails={video}
            onPress={() => {
              setPlayed(video);
              setIsOpen(true);
            }}
          />
        ))}
      </ScrollView>
      <DrawerVideo
        isModalVisible={isOpen}
        onCloseModal={() => setIsOpen(false)}
        header={played?.description}
        youtube_video_id={played?.id}
      />
    </HomeSection>
  );
}

function YoutubeVideoCard({ videoDetails, onPress }: { videoDetails: Video; onPress: () => void }) {
  const { description, thumbnail, views, publish_date, time_passed } = videoDetails;
  // The difference is cut to whole days: a video released 29 days before today gets the badge, one
  // of 30 days does not. A date still ahead gives zero or less and is marked as new too.
  const isNew = dayjs(useToday()).diff(publish_date, 'day') < NEW_FOR_DAYS;
  return (
    <AtomPressable onPress={onPress} style={styles.card}>
      <Image source={{ uri: thumbnail }} resizeMode="cover" alt="" style={styles.picture} />
      {isNew && (
        <View style={styles.badge}>
          <AtomText text="New" fontProperty={badgeFont} />
        </View>
      )}
      <AtomText text={description} numberOfLines={2} fontProperty={{ fontTheme: 'headline_4' }} />
      <AtomText text={views} fontProperty={NOTE_FONT} />
      <AtomText text={`Released ${time_passed}`} fontProperty={NOTE_FONT} />
    </AtomPressable>
  );
}
const badgeFont = { fontTheme: 'headline_5' as const, customStyle: { color: themeColors.greenDark } };

const styles = StyleSheet.create({
  strip: { gap: 12, paddingHorizontal: 16 },
  card: { width: 214, gap: 2 },
  picture: { width: 214, height: 120, marginBottom: 6, borderRadius: 12 },
  badge: {
    position: 'absolute',
    top: 8,
    left: 8,
    paddingHorizontal: 8,
    borderRadius: 6,
    backgroundColor: themeColors.greenBg,
  },
});
