import type { ComponentType } from 'react';

type Screen = ComponentType<any>;

/**
 * The screens by route name. A screen's code is loaded when the screen first opens, so that start-up does not
 * grow with the application. A route without an entry opens the placeholder that names it.
 */
const screens: Record<string, () => Screen> = {
  ScrNoPermission: () => require('@/components/ScrNoPermission').ScrNoPermission,
  ScrPrivacyPolicy: () => require('@/screens/onboarding/legal/ScrPrivacyPolicy').ScrPrivacyPolicy,
  ScrTermsAndServices: () => require('@/screens/onboarding/legal/ScrTermsAndServices').ScrTermsAndServices,
};

export const getScreen = (route: string): Screen =>
  (screens[route] ?? (() => require('@/screens/placeholder/ScrPlaceholder').ScrPlaceholder))();
