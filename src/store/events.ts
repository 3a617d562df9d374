import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import type { OpenRecord } from './types';

/** A marketing event as the back end defines it. */
export type EventDefinition = OpenRecord & { event_id: number; event_name: string };

const slice = createSlice({
  name: 'events',
  initialState: [] as EventDefinition[],
  reducers: {
    setEventsMetaData: (_, { payload }: PayloadAction<EventDefinition[]>) => payload,
  },
});

export const { setEventsMetaData } = slice.actions;
export default slice.reducer;
