/*
 * Plays a video in a drawer under a header of its own, as the drawer's usual one is switched off.
 * Drawer and player work out their heights from the same draw area and the same limit, and the
 * player leaves out the height of the header. Without a video id only the header is drawn.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useDrawArea } from '@/core/hooks/useDrawArea';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { videoAddress } from '@/core/videoAddress';
import { HtmlView } from '@/platform/HtmlView';

import { AtomText } from './AtomText';
import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';

type Props = DrawerProps & { header?: string; youtube_video_id?: string };

/**
 * The limit takes over from a draw area of 800: at 700 the content is 560 high and the player 504,
 * at 900 they are 640 and 584.
 */
const MAX_HEIGHT = 640;
/**
 * Used for the header's style as well as for the player's height; the two must agree, or the
 * player would leave a gap or run past the end of the content.
 */
const HEADER_HEIGHT = 56;

/** A help video, played inside the application. */
export function DrawerVideo({ header, youtube_video_id, ...drawer }: Props) {
  const { height } = useDrawArea();
  return (
    <MoleculeBottomDrawer
      {...drawer}
      modalTitle={header}
      noModalHeader
      childContainerStyles={{ height: Math.min(0.8 * height, MAX_HEIGHT) }}
    >
      <View style={styles.header}>
        <AtomText
          role="heading"
          text={header}
          ellipsis
          fontProperty={{ fontTheme: 'headline_3', customStyle: { color: themeColors.primary, flexShrink: 1 } }}
        />
        <AtomText
          text={ovStrings.dismiss}
          onPress={drawer.onCloseModal}
          theme="link"
          fontProperty={{ fontTheme: 'headline_4', customStyle: { marginLeft: 'auto' } }}
        />
      </View>
      {youtube_video_id ? <Player id={youtube_video_id} /> : null}
    </MoleculeBottomDrawer>
  );
}

function Player({ id }: { id: string }) {
  const { height } = useDrawArea();
  // Fixed when first drawn: a new size would start the video again on some phones.
  const [playerHeight] = useState(() => Math.min(0.8 * height, MAX_HEIGHT) - HEADER_HEIGHT);
  // The result is not awaited, so a touch on the player does not wait for the event to be sent.
  const recordView = () => void trackMarketingEvent(MarketingEvent.Dashboard_KnowYourProduct_Viewed, { video_id: id });
  return (
    <View style={{ width: '100%', height: playerHeight }}>
      <HtmlView address={videoAddress(id)} onTouch={recordView} />
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    height: HEADER_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 16,
    backgroundColor: themeColors.blueBg,
  },
});
