import { useEffect, useEffectEvent, useState } from 'react';

import { getBanners } from '@/api/home';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { store, useAppSelector } from '@/store';
import { updatePromotionBanners } from '@/store/home';

import { followBanner, isCurrent, type Banner } from './banners';
import { inTurn } from './inTurn';
import { TurningBanners } from './TurningBanners';

/** What the service offers at the moment. */
export function HomeDashboardCarousel({ isFocused }: { isFocused: boolean }) {
  const stored = useAppSelector((state) => state.home.promotion_banners) as Banner[];
  const [loadedAt, setLoadedAt] = useState(Date.now);
  const { ask } = useNewestReply();
  const load = useEffectEvent(() =>
    ask(inTurn(getBanners), (reply) => {
      if (reply?.statusCode !== 200) return;
      setLoadedAt(Date.now());
      store.dispatch(updatePromotionBanners(reply.data.promotions ?? []));
    }),
  );
  useEffect(() => {
    if (isFocused) void load();
  }, [isFocused]);
  const banners = stored.filter((banner) => isCurrent(banner, loadedAt));
  return <TurningBanners banners={banners} isFocused={isFocused} onPress={followBanner} />;
}
