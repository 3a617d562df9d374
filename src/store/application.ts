import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { ovLanguages } from '@/core/strings';

import { resetBusinessData } from './resetBusinessData';

export type DeepLinkDetails = { deepLinkPresent: boolean; deepLinkUrl: string };

export type ApplicationState = {
  /** The language picked on the language screen; the texts themselves stay in `language`. */
  languageDetails: { language?: string; language_id?: number };
  version: number;
  language: keyof typeof ovLanguages;
  onBoardingVisted: boolean;
  productImageGuidePassed: boolean;
  prescriptionImageGuidePassed: boolean;
  showGrantPermissionDrawer: boolean;
  deepLinkDetails: DeepLinkDetails;
  deepLinkNavigationState: { path: string };
  contactDrawerOpenedOnce: boolean;
  quickTutorialVisited: boolean;
  draft_counts?: { sale_draft_count?: number; purchase_draft_count?: number };
};

const initialState: ApplicationState = {
  languageDetails: {},
  version: 4,
  language: ovLanguages.english,
  onBoardingVisted: false,
  productImageGuidePassed: false,
  prescriptionImageGuidePassed: false,
  showGrantPermissionDrawer: false,
  deepLinkDetails: { deepLinkPresent: false, deepLinkUrl: '' },
  deepLinkNavigationState: { path: '' },
  contactDrawerOpenedOnce: false,
  quickTutorialVisited: false,
};

const slice = createSlice({
  name: 'counter',
  initialState,
  reducers: {
    setApplicationLanguage(state, { payload }: PayloadAction<ApplicationState['languageDetails']>) {
      state.languageDetails = payload;
    },
    setApplicationOnboardingVisited(state, { payload }: PayloadAction<boolean>) {
      state.onBoardingVisted = payload;
    },
    setApplicationState: (state, { payload }: PayloadAction<Partial<ApplicationState>>) => ({
      ...state,
      ...payload,
    }),
    setApplicationDeepLink(state, { payload }: PayloadAction<DeepLinkDetails>) {
      state.deepLinkDetails = payload;
    },
    setDeepLinkNavigationState(state, { payload }: PayloadAction<{ path: string }>) {
      state.deepLinkNavigationState = payload;
    },
    setPermissionDrawerState(state, { payload }: PayloadAction<boolean>) {
      state.showGrantPermissionDrawer = payload;
    },
    setContactDrawerOpenedOnce(state, { payload }: PayloadAction<boolean>) {
      state.contactDrawerOpenedOnce = payload;
    },
    setApplicationTapsightTutorialVisited(state, { payload }: PayloadAction<boolean>) {
      state.quickTutorialVisited = payload;
    },
    setDraftCount(state, { payload }: PayloadAction<ApplicationState['draft_counts']>) {
      state.draft_counts = payload;
    },
  },
  extraReducers: (builder) =>
    builder.addCase(resetBusinessData, (state) => {
      delete state.draft_counts;
    }),
});

export const {
  setApplicationLanguage,
  setApplicationOnboardingVisited,
  setApplicationState,
  setApplicationDeepLink,
  setDeepLinkNavigationState,
  setPermissionDrawerState,
  setContactDrawerOpenedOnce,
  setApplicationTapsightTutorialVisited,
  setDraftCount,
} = slice.actions;
export default slice.reducer;
