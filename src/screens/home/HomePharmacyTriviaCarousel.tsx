/*
 * Shows the stored trivia banners in turning form and follows a pressed banner's deep link.
 */
import type { Banner } from '@/api/home';
import { navigateToDeepLink } from '@/navigation/navigation';
import { useAppSelector } from '@/store';

import { TurningBanners } from './TurningBanners';

/**
 * A banner without a deep link ignores the press.
 */
const follow = ({ app_deeplink }: Banner) => {
  if (app_deeplink) navigateToDeepLink(app_deeplink);
};

export function HomePharmacyTriviaCarousel({ isFocused }: { isFocused: boolean }) {
  // A missing list counts as empty.
  const banners = useAppSelector((state) => state.home.trivia_banners);
  return <TurningBanners banners={banners ?? []} isFocused={isFocused} onPress={follow} />;
}
