import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { resetBusinessData } from './resetBusinessData';
import type { OpenRecord } from './types';

/** Sections above the quick actions that come with a reply. */
export type HomeSectionName = 'set_up' | 'promotions' | 'first_steps';

/** What the home dashboard shows until its next load. */
type HomeState = {
  promotion_banners: OpenRecord[];
  trivia_banners: OpenRecord[];
  blogs: OpenRecord[];
  popular_companies: OpenRecord[];
  /** From a page's name to the id of its help video. */
  yt_video_ids: OpenRecord;
  /** As last drawn; 0 where nothing came. */
  section_heights?: Partial<Record<HomeSectionName, number>>;
};

const initialState: HomeState = {
  promotion_banners: [],
  trivia_banners: [],
  blogs: [],
  popular_companies: [],
  yt_video_ids: {},
};

const slice = createSlice({
  name: 'template',
  initialState,
  reducers: {
    updatePromotionBanners(state, { payload }: PayloadAction<OpenRecord[]>) {
      state.promotion_banners = payload;
    },
    updateTriviaBanners(state, { payload }: PayloadAction<OpenRecord[]>) {
      state.trivia_banners = payload;
    },
    updateBlogs(state, { payload }: PayloadAction<OpenRecord[]>) {
      state.blogs = payload;
    },
    updatePopularCompanies(state, { payload }: PayloadAction<OpenRecord[]>) {
      state.popular_companies = payload;
    },
    updateYTVideoIds(state, { payload }: PayloadAction<OpenRecord>) {
      state.yt_video_ids = payload;
    },
    keepSectionHeight(state, { payload }: PayloadAction<{ name: HomeSectionName; height: number }>) {
      (state.section_heights ??= {})[payload.name] = payload.height;
    },
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => initialState),
});

export const {
  updatePromotionBanners,
  updateTriviaBanners,
  updateBlogs,
  updatePopularCompanies,
  updateYTVideoIds,
  keepSectionHeight,
} = slice.actions;
export default slice.reducer;
