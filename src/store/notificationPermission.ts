/*
 * Stores what a decision to show the permission drawer needs: a flag, a date text and a number of
 * days. Nothing is reckoned here, and each reducer replaces one field only, so showing the drawer
 * does not record the date.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

/** When to ask again for the permission to show notifications. */
export type NotificationPermissionState = {
  showPermissionDrawer: boolean;
  lastShownDate: string | null;
  /** Days to wait, from `lastShownDate`. */
  nextNotificationDay: number | null;
};

const initialState: NotificationPermissionState = {
  showPermissionDrawer: false,
  lastShownDate: null,
  nextNotificationDay: null,
};

const slice = createSlice({
  name: 'NotificationPermissions',
  initialState,
  reducers: {
    setShowNotificationPermissionDrawer(state, { payload }: PayloadAction<boolean>) {
      state.showPermissionDrawer = payload;
    },
    // The text is stored as given, without a check that it is a date.
    setNotificationPermissionLastShownDate(state, { payload }: PayloadAction<string>) {
      state.lastShownDate = payload;
    },
    setNotificationPermissionNextNotificationDay(state, { payload }: PayloadAction<number>) {
      state.nextNotificationDay = payload;
    },
  },
});

export const {
  setShowNotificationPermissionDrawer,
  setNotificationPermissionLastShownDate,
  setNotificationPermissionNextNotificationDay,
} = slice.actions;
export default slice.reducer;
