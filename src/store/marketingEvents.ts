/*
 * Keeps a marketing session id beside a list of events. The id is null until
 * `setMarketingSessionId` is dispatched, which takes a string and so can replace it but not unset
 * it.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

type MarketingEventsState = { all_events: unknown[]; session_id: string | null };

const initialState: MarketingEventsState = { all_events: [], session_id: null };

const slice = createSlice({
  name: 'marketing_events',
  initialState,
  reducers: {
    setMarketingSessionId(state, { payload }: PayloadAction<string>) {
      state.session_id = payload;
    },
  },
});

export const { setMarketingSessionId } = slice.actions;
export default slice.reducer;
