import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { resetBusinessData } from './resetBusinessData';

export type Permission = {
  permission_mapping: string;
  permission_mapping_alias?: string;
  is_permitted: boolean;
  is_permission_locked?: boolean;
  /** Stands for its whole group. */
  is_master_permission?: boolean;
};

export type PermissionGroup = {
  permission_group: string;
  permission_group_alias?: string;
  permissions: Permission[];
};

type UserPermissionsState = {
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
