import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { resetBusinessData } from './resetBusinessData';

/** Texts searched for, newest first. */
type RecentSearchesState = {
  recent_search_global?: string[];
  recent_search_customers?: string[];
  recent_search_products?: string[];
  recent_search_help_and_support?: string[];
};

const initialState: RecentSearchesState = {
  recent_search_global: [],
  recent_search_customers: [],
  recent_search_products: [],
  recent_search_help_and_support: [],
};

/** Puts the text first in a list of at most four; searches of one or two letters are not worth keeping. */
const remember =
  (list: keyof RecentSearchesState) =>
  (state: RecentSearchesState, { payload: text }: PayloadAction<string>) => {
    if (!text || text.length < 3) return;
    state[list] = [text, ...(state[list] ?? []).filter((other) => other !== text)].slice(0, 4);
  };

const slice = createSlice({
  name: 'stock',
  initialState,
  reducers: {
    /** Unlike the others: at most five texts of any length, and a text already listed keeps its place. */
    setGlobalRecentSearch(state, { payload: text }: PayloadAction<string>) {
      const list = state.recent_search_global ?? [];
      if (text && !list.includes(text)) state.recent_search_global = [text, ...list].slice(0, 5);
    },
    setCustomersRecentSearch: remember('recent_search_customers'),
    setRecentProductSearch: remember('recent_search_products'),
    setHelpAndSupportRecentSearch: remember('recent_search_help_and_support'),
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => initialState),
});

export const { setGlobalRecentSearch, setCustomersRecentSearch, setRecentProductSearch, setHelpAndSupportRecentSearch } =
  slice.actions;
export default slice.reducer;
