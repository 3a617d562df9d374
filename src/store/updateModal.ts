import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

const slice = createSlice({
  name: 'UpdateAppModal',
  initialState: { show_hard_refresh_modal: false, show_soft_refresh_modal: false },
  reducers: {
    set_hard_refresh_banner_flag(state, { payload }: PayloadAction<boolean>) {
      state.show_hard_refresh_modal = payload;
    },
    set_soft_refresh_banner_flag(state, { payload }: PayloadAction<boolean>) {
      state.show_soft_refresh_modal = payload;
    },
  },
});

export const { set_hard_refresh_banner_flag, set_soft_refresh_banner_flag } = slice.actions;
export default slice.reducer;
