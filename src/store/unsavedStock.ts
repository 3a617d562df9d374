import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { resetBusinessData } from './resetBusinessData';
import type { Identifier } from './types';

/** `before`: what was saved when it was typed. */
type Changes = Record<string, { value: unknown; before: unknown }>;
type OfProduct = { medicine_id: Identifier; changes: Changes };

const initialState: Record<string, Changes> = {};

/** What was typed into a product's details and could not be saved, by product. */
const slice = createSlice({
  name: 'unsavedStock',
  initialState,
  reducers: {
    keepUnsaved: (state, { payload: { medicine_id, changes } }: PayloadAction<OfProduct>) => ({
      ...state,
      [medicine_id]: { ...state[medicine_id], ...changes },
    }),
    forgetUnsaved: (state, { payload: { medicine_id, names } }: PayloadAction<{ medicine_id: Identifier; names: string[] }>) => {
      const { [medicine_id]: unsaved = {}, ...others } = state;
      const left = Object.entries(unsaved).filter(([name]) => !names.includes(name));
      return left.length > 0 ? { ...others, [medicine_id]: Object.fromEntries(left) } : others;
    },
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => initialState),
});

export const { keepUnsaved, forgetUnsaved } = slice.actions;
export default slice.reducer;
