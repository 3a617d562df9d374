import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { resetBusinessData } from './resetBusinessData';
import type { OpenRecord } from './types';

/** What the home dashboard shows until its next load. */
type HomeState = {
  promotion_banners: OpenRecord[];
  trivia_banners: OpenRecord[];
  blogs: OpenRecord[];
  popular_companies: OpenRecord[];
  /** From a page's name to the id of its help video. */
  yt_video_ids: OpenRecord;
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
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => initialState),
});

export const {
  updatePromotionBanners,
  updateTriviaBanners,
  updateBlogs,
  updatePopularCompanies,
  updateYTVideoIds,
} = slice.actions;
export default slice.reducer;
