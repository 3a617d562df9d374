import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { resetBusinessData } from './resetBusinessData';
import type { Identifier } from './types';

/** The draft of a bill that is saved, until it is removed: a connection that breaks in between must not offer it again. */
export type EndedDraft = { slice: 'addSale' | 'addPurchase'; bill: number; id: Identifier };

const initialState: EndedDraft[] = [];

const slice = createSlice({
  name: 'endedDrafts',
  initialState,
  reducers: {
    endDraft: (state, { payload }: PayloadAction<EndedDraft>) => [
      ...state.filter(({ slice, id }) => slice !== payload.slice || id !== payload.id),
      payload,
    ],
    forgetEndedDraft: (state, { payload }: PayloadAction<EndedDraft>) =>
      state.filter(({ slice, id }) => slice !== payload.slice || id !== payload.id),
  },
  extraReducers: (builder) =>
    builder.addCase(resetBusinessData, (state, { payload }) => (payload?.isSameBusiness ? state : initialState)),
});

export const { endDraft, forgetEndedDraft } = slice.actions;
export default slice.reducer;
