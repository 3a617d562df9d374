/*
 * Keeps the content of the home dashboard so that it can be drawn before new replies arrive. Each
 * part of the content has its own action, which replaces that part whole, so replies may come in
 * any order and an empty list clears its part. Section heights are the exception: they are
 * gathered one by one under the section's name.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { Article, Banner, Brand, VideoIds } from '@/api/home';

import { resetBusinessData } from './resetBusinessData';

/** Sections above the quick actions that come with a reply. */
export type HomeSectionName = 'set_up' | 'promotions' | 'first_steps';

/** What the home dashboard shows until its next load. */
type HomeState = {
  promotion_banners: Banner[];
  trivia_banners: Banner[];
  blogs: Article[];
  popular_companies: Brand[];
  yt_video_ids: VideoIds;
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
    updatePromotionBanners(state, { payload }: PayloadAction<Banner[]>) {
      state.promotion_banners = payload;
    },
    updateTriviaBanners(state, { payload }: PayloadAction<Banner[]>) {
      state.trivia_banners = payload;
    },
    updateBlogs(state, { payload }: PayloadAction<Article[]>) {
      state.blogs = payload;
    },
    updatePopularCompanies(state, { payload }: PayloadAction<Brand[]>) {
      state.popular_companies = payload;
    },
    updateYTVideoIds(state, { payload }: PayloadAction<VideoIds>) {
      state.yt_video_ids = payload;
    },
    keepSectionHeight(state, { payload }: PayloadAction<{ name: HomeSectionName; height: number }>) {
      // The initial state has no heights, so the first call makes the record. 'promotions' with
      // 120 gives {promotions: 120}, and 'set_up' with 0 then adds to it. The 0 is stored, which
      // tells an empty section from one not yet measured.
      (state.section_heights ??= {})[payload.name] = payload.height;
    },
  },
  // Heights go as well, since the initial state lacks them.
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
