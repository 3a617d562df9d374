import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { resetBusinessData } from './resetBusinessData';
import type { Identifier } from './types';

/** The business user added last. */
type AddBusinessUserState = { business_user_id?: Identifier };

const initialState: AddBusinessUserState = {};

const slice = createSlice({
  name: 'AddBusinessUser',
  initialState,
  reducers: {
    addBusinessUserId: (_, { payload }: PayloadAction<AddBusinessUserState>) => ({ ...payload }),
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, () => initialState),
});

export const { addBusinessUserId } = slice.actions;
export default slice.reducer;
