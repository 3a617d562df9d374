import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { ovLanguages } from '@/core/strings';

import { logoutDevice } from './device';
import { resetBusinessData } from './resetBusinessData';

type DeepLinkDetails = { deepLinkPresent: boolean; deepLinkUrl: string };

export type DraftCountName = 'sale_draft_count' | 'purchase_draft_count';

type ApplicationState = {
  /** The language picked on the language screen; the texts themselves stay in `language`. */
  languageDetails: { language?: string; language_id?: number };
  language: keyof typeof ovLanguages;
  onBoardingVisted: boolean;
  productImageGuidePassed: boolean;
  showGrantPermissionDrawer: boolean;
  /** A link that waits for the unlock. The tabs open it when they appear. */
  deepLinkDetails: DeepLinkDetails;
  /** The path of a link that opens no screen: a payment request of a card terminal. */
  deepLinkNavigationState: { path: string };
  contactDrawerOpenedOnce: boolean;
  quickTutorialVisited: boolean;
  draft_counts?: Partial<Record<DraftCountName, number>>;
};

const initialState: ApplicationState = {
  languageDetails: {},
  language: ovLanguages.english,
  onBoardingVisted: false,
  productImageGuidePassed: false,
  showGrantPermissionDrawer: false,
  deepLinkDetails: { deepLinkPresent: false, deepLinkUrl: '' },
  deepLinkNavigationState: { path: '' },
  contactDrawerOpenedOnce: false,
  quickTutorialVisited: false,
};

/** A link that waits belongs to the session, and to the business, in which it came. */
const forgetLinks = (state: ApplicationState) => {
  state.deepLinkDetails = initialState.deepLinkDetails;
  state.deepLinkNavigationState = initialState.deepLinkNavigationState;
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
    /** One draft more or less, where the count is known. */
    countDraft({ draft_counts }, { payload }: PayloadAction<{ name: DraftCountName; by: 1 | -1 }>) {
      const count = draft_counts?.[payload.name];
      if (draft_counts && count !== undefined) draft_counts[payload.name] = Math.max(0, count + payload.by);
    },
  },
  extraReducers: (builder) =>
    builder
      .addCase(resetBusinessData, (state) => {
        delete state.draft_counts;
        forgetLinks(state);
      })
      .addCase(logoutDevice, forgetLinks),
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
  countDraft,
} = slice.actions;
export default slice.reducer;
