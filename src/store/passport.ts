import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

/** The session's tokens, kept in protected storage. */
type PassportState = {
  /** The business's session; empty while a user is signed in but has chosen no business. */
  access_token?: string;
  auth_token?: string;
};

const initialState: PassportState = {};

const slice = createSlice({
  name: 'Passport',
  initialState,
  reducers: {
    /** Replaces only the tokens that the payload names; one named as undefined is unset. */
    updatePassport: (state, { payload }: PayloadAction<PassportState>) => ({ ...state, ...payload }),
  },
});

export const { updatePassport } = slice.actions;
export default slice.reducer;
