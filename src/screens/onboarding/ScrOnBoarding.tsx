/*
 * Shows a walkthrough of slides, each with an animated picture, and leads to the login screen when
 * the last one is done. The pictures share one scene size, which is scaled here to the window, and
 * a stripe across the full width continues the counter of the scene.
 */
import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';

import { PICTURE_SHARE, Walkthrough, type Slide } from '@/components/Walkthrough';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { LandingScreens } from '@/navigation/routes';
import { store } from '@/store';
import { setApplicationOnboardingVisited } from '@/store/application';

import { BillingPicture } from './walkthrough/BillingPicture';
import { CalmPicture } from './walkthrough/CalmPicture';
import { DevicesPicture } from './walkthrough/DevicesPicture';
import { LibraryPicture } from './walkthrough/LibraryPicture';
import { SCENE, type PictureProps } from './walkthrough/Scene';

/**
 * Picture and texts stand in one entry, so reordering the slides cannot separate them. As a
 * function it reads the strings with each call, not once when the module loads.
 */
const slides = (): (Slide & { Picture: ComponentType<PictureProps> })[] => [
  { Picture: LibraryPicture, header: ovStrings.on_boarding_header, text: ovStrings.on_boarding_content_1 },
  { Picture: BillingPicture, header: ovStrings.on_boarding_header_1, text: ovStrings.on_boarding_content_2 },
  { Picture: DevicesPicture, header: ovStrings.on_boarding_header_2, text: ovStrings.on_boarding_content_3 },
  { Picture: CalmPicture, header: ovStrings.on_boarding_header_3, text: ovStrings.on_boarding_content_4 },
];

const getStarted = () => {
  // Recorded before leaving, since the splash leads back to the language selection for as long as
  // the walkthrough counts as unseen.
  store.dispatch(setApplicationOnboardingVisited(true));
  openRoute(LandingScreens.ScrLogin);
};

/** The walkthrough: four slides about what the application does. */
export function ScrOnBoarding() {
  const { width, height } = useDrawArea();
  const isFocused = useScreenFocus();
  // The smaller ratio wins, so the scene fits both ways. If it measured 300 by 200 and had 390 by
  // 300 to fill, the ratios would be 1.3 and 1.5, and 1.3 would be used.
  const scale = Math.min(width / SCENE.width, (height * PICTURE_SHARE) / SCENE.height);
  const counter = { height: (SCENE.height - SCENE.counter) * scale, borderTopWidth: 3 * scale };
  return (
    <Walkthrough
      slides={slides()}
      lastButton={ovStrings.getting_started}
      onDone={getStarted}
      renderPicture={(page, isCurrent) => {
        const { Picture } = slides()[page];
        // The stripe comes first and so lies behind the picture. A picture runs only on the
        // current slide and while the screen has focus.
        return (
          <>
            <View style={[styles.counter, counter]} />
            <Picture scale={scale} isRunning={isFocused && isCurrent} />
          </>
        );
      }}
    />
  );
}

const styles = StyleSheet.create({
  counter: {
    position: 'absolute',
    bottom: 0,
    left: 0,
    right: 0,
    borderTopColor: themeColors.secondary,
    backgroundColor: themeColors.blueBg,
  },
});
