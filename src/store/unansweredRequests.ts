import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { forgetSentRequests } from './resetBusinessData';

/** The `Idempotency-Key` of each request that was sent and never answered, by a digest of what it said. */
type UnansweredRequest = { key: string; sent_at: number; subject?: string };
type UnansweredRequestsState = Record<string, UnansweredRequest>;

const initialState: UnansweredRequestsState = {};

const KEPT_REQUESTS = 200;
/** By then what looks like a repetition is a new record with the same content. */
export const LONGEST_REPETITION_MS = 24 * 60 * 60 * 1000;

const slice = createSlice({
  name: 'unansweredRequests',
  initialState,
  reducers: {
    keepUnanswered(state, { payload }: PayloadAction<UnansweredRequest & { name: string }>) {
      const { name, ...request } = payload;
      const others = Object.entries(state).filter(
        ([other, { sent_at }]) => other !== name && request.sent_at - sent_at < LONGEST_REPETITION_MS,
      );
      return Object.fromEntries([...others.slice(1 - KEPT_REQUESTS), [name, request]]);
    },
    forgetUnanswered(state, { payload: name }: PayloadAction<string>) {
      delete state[name];
    },
  },
  extraReducers: (builder) => builder.addCase(forgetSentRequests, () => initialState),
});

export const { keepUnanswered, forgetUnanswered } = slice.actions;
export default slice.reducer;
