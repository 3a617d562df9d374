import { goBack, navigationRef, replaceRoute } from '@/navigation/navigation';
import { LandingScreens } from '@/navigation/routes';

/** One step back; where a link has opened the screen with nothing below it, to the login screen. */
export const stepBack = () => (navigationRef.canGoBack() ? goBack() : replaceRoute(LandingScreens.ScrLogin));
