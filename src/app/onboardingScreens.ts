/*
 * Maps each route of the sign-in and first setup to a function that fetches its component. A
 * module loads only when its function is called, and `require` returns a loaded module again
 * without running it twice. `screens.ts` spreads this map into its own, from which `getScreen`
 * takes a route.
 */
import type { ComponentType } from 'react';

import type { onboardingRoutes } from '@/navigation/stackRoutes';

/**
 * A union of the names in `onboardingRoutes`, so a name added there without a loader here fails
 * the type check.
 */
export type OnboardingRoute = (typeof onboardingRoutes)[number];

/** The screens that come before the tabs. Some of them open from the tabs, too. */
export const onboardingScreens: Record<OnboardingRoute, () => ComponentType<any>> = {
  ScrSplash: () => require('@/screens/onboarding/ScrSplash').ScrSplash,
  ScrLanguageSelection: () => require('@/screens/onboarding/ScrLanguageSelection').ScrLanguageSelection,
  // One capital differs: the route is `ScrOnboarding`, the module and its export are
  // `ScrOnBoarding`.
  ScrOnboarding: () => require('@/screens/onboarding/ScrOnBoarding').ScrOnBoarding,
  ScrLogin: () => require('@/screens/onboarding/ScrLogin').ScrLogin,
  ScrRegister: () => require('@/screens/onboarding/ScrRegister').ScrRegister,
  ScrBusinessType: () => require('@/screens/onboarding/ScrBusinessType').ScrBusinessType,
  ScrOtp: () => require('@/screens/onboarding/ScrOtp').ScrOtp,
  ScrVerifyNumber: () => require('@/screens/onboarding/ScrVerifyNumber').ScrVerifyNumber,
  ScrChooseBusiness: () => require('@/screens/onboarding/ScrChooseBusiness').ScrChooseBusiness,
  ScrMaxLogins: () => require('@/screens/onboarding/ScrMaxLogins').ScrMaxLogins,
  ScrSuccessfulRegistration: () => require('@/screens/onboarding/ScrSuccessfulRegistration').ScrSuccessfulRegistration,
  ScrTermsAndServices: () => require('@/screens/onboarding/legal/ScrTermsAndServices').ScrTermsAndServices,
  ScrPrivacyPolicy: () => require('@/screens/onboarding/legal/ScrPrivacyPolicy').ScrPrivacyPolicy,
  ScrMpin: () => require('@/screens/onboarding/ScrMpin').ScrMpin,
  ScrFingerPrint: () => require('@/screens/onboarding/ScrFingerPrint').ScrFingerPrint,
  ScrSetupMpin: () => require('@/screens/onboarding/ScrSetupMpin').ScrSetupMpin,

  // Nothing opens this one.
  ScrSearchPincode: () => require('@/screens/onboarding/ScrSearchPincode').ScrSearchPincode,
};
