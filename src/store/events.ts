import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

/** A marketing event as the back end defines it. */
export type EventDefinition = { event_id: number; event_name: string };

const slice = createSlice({
  name: 'events',
  initialState: [] as EventDefinition[],
  reducers: {
    setEventsMetaData: (_, { payload }: PayloadAction<EventDefinition[]>) => payload,
  },
});

export const { setEventsMetaData } = slice.actions;
export default slice.reducer;
