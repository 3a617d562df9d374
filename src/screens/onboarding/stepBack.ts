import { goBack, navigationRef, replaceRoute } from '@/app/navigation';
import { LandingScreens } from '@/app/routes';

/** One step back; where a link has opened the screen with nothing below it, to the login screen. */
export const stepBack = () => (navigationRef.canGoBack() ? goBack() : replaceRoute(LandingScreens.ScrLogin));
