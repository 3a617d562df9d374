import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { resetBusinessData } from './resetBusinessData';

/** All that a user can be allowed. Screens ask for a right by this name. */
export type UserRight =
  | 'dashboard_view'
  | 'sale_view'
  | 'sale_by_date_view'
  | 'sale_margin_view'
  | 'sale_profit_view'
  | 'sale_discount_limit_ignore'
  /** The one that takes away instead of giving. */
  | 'is_sale_discount_locked'
  | 'stock_view'
  | 'stock_edit'
  | 'stock_margin_view'
  | 'margin_view'
  | 'purchase_view'
  | 'purchase_by_date_view'
  | 'purchase_margin_view'
  | 'expense_view'
  | 'business_reports_view'
  | 'cash_and_bank_view';

type RightsGiven = { [right in UserRight]?: boolean };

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
  /** What every permission test reads. */
  user_permissions_object: RightsGiven;
};

const freshState = (): UserPermissionsState => ({ user_permissions: [], user_permissions_object: {} });

const slice = createSlice({
  name: 'UserPermission',
  initialState: freshState,
  reducers: {
    updateUserPermission(state, { payload }: PayloadAction<PermissionGroup[]>) {
      state.user_permissions = payload;
    },
    updateUserPermissionsObject(state, { payload }: PayloadAction<RightsGiven>) {
      state.user_permissions_object = payload;
    },
  },
  extraReducers: (builder) => builder.addCase(resetBusinessData, freshState),
});

export const { updateUserPermission, updateUserPermissionsObject } = slice.actions;
export default slice.reducer;
