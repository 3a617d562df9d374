/*
 * Asks for promotion banners whenever the screen gains focus and shows the current ones. Replies
 * go into the store and drawing reads from there, so banners stored earlier stand until a new list
 * arrives and stay after a failure.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet } from 'react-native';

import { getBanners } from '@/api/home';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { themeColors } from '@/core/theme';
import { store, useAppSelector } from '@/store';
import { updatePromotionBanners } from '@/store/home';

import { followBanner, isCurrent } from './banners';
import { inTurn } from './inTurn';
import { KeptPlace } from './KeptPlace';
import { bannerHeight, TurningBanners } from './TurningBanners';

/** What the service offers at the moment. */
export function HomeDashboardCarousel({ isFocused }: { isFocused: boolean }) {
  const stored = useAppSelector((state) => state.home.promotion_banners);
  // Banners are judged against this moment, not the time of each drawing, so the passing of time
  // alone removes none from view. Date.now is passed uncalled, so React calls it for the first
  // state only.
  const [loadedAt, setLoadedAt] = useState(Date.now);
  const [statusCode, setStatusCode] = useState<number>();
  const { width } = useDrawArea();
  const { ask } = useNewestReply();
  const load = useEffectEvent(() =>
    ask(inTurn(getBanners), (reply) => {
      // Set before the early return, so that KeptPlace learns of failures too.
      setStatusCode(reply?.statusCode);
      if (reply?.statusCode !== 200) return;
      setLoadedAt(Date.now());
      // A good reply without promotions empties the stored list.
      store.dispatch(updatePromotionBanners(reply.data.promotions ?? []));
    }),
  );
  useEffect(() => {
    if (isFocused) void load();
  }, [isFocused]);
  const banners = stored.filter((banner) => isCurrent(banner, loadedAt));
  return (
    <KeptPlace name="promotions" statusCode={statusCode} firstHeight={bannerHeight(width)} emptyStyle={styles.empty}>
      {banners.length > 0 && <TurningBanners banners={banners} isFocused={isFocused} onPress={followBanner} />}
    </KeptPlace>
  );
}

const styles = StyleSheet.create({
  empty: { marginHorizontal: 16, borderRadius: 12, backgroundColor: themeColors.blueAccentBgSec },
});
