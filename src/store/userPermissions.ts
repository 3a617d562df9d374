import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { resetBusinessData } from './resetBusinessData';
import type { OpenRecord } from './types';

export type PermissionGroup = OpenRecord & {
  permission_group: string;
  permissions: (OpenRecord & { permission_mapping: string; is_permitted: boolean })[];
};

export type UserPermissionsState = {
  user_permissions: PermissionGroup[];
  /** From permission key to allowed or not: what every permission test reads. */
  user_permissions_object: Record<string, boolean>;
};

const freshState = (): UserPermissionsState => ({ user_permissions: [], user_permissions_object: {} });

const slice = createSlice({
  name: 'UserPermission',
  initialState: freshState,
  reducers: {
    updateUserPermission(state, { payload }: PayloadAction<PermissionGroup[]>) {
      state.user_permissions = payload;
    },
    updateUserPermissionsObject(state, { payload }: PayloadAction<Record<string, boolean>>) {
      state.user_permissions_object = payload;
    },
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, freshState),
});

export const { updateUserPermission, updateUserPermissionsObject } = slice.actions;
export default slice.reducer;
