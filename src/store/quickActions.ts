/*
 * Keeps a list of shortcuts with a count and a time of use for each. It starts from a fixed list;
 * `clickAction` updates the entry with the given key, and `updateActions` goes back to the fixed
 * list. Nothing is sorted here.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

/**
 * Each name equals its value, so `ActionKey`, taken from the names, also types the values.
 */
export const ActionKeys = {
  add_sale: 'add_sale',
  add_stock: 'add_stock',
  add_purchase: 'add_purchase',
  help_support: 'help_support',
  business_reports: 'business_reports',
  users_devices: 'users_devices',
  promote_item: 'promote_item',
  product_category: 'product_category',
  edit_profile: 'edit_profile',
  business_expense: 'business_expense',
  ov_web: 'ov_web',
  tapsight: 'tapsight',
} as const;
export type ActionKey = keyof typeof ActionKeys;

/** One shortcut of the home screen. */
export type QuickAction = {
  title: string;
  key: ActionKey;
  frequency: number;
  last_used: number;
  /** The home screen asks how to add the purchase instead of running the action. */
  is_open_modal?: boolean;
};

/**
 * Read once when the module loads, so the default entries share one time and none looks more
 * recent.
 */
const last_used = Date.now();

/**
 * A restored list replaces this one as a whole, so an entry added here reaches it only through
 * `updateActions`.
 */
const defaultActions: QuickAction[] = [
  { title: 'Add Item to Stock', key: 'add_stock', frequency: 5, last_used },
  { title: 'Import Purchases', key: 'add_purchase', frequency: 5, last_used, is_open_modal: true },
  { title: 'Create Sale Bill', key: 'add_sale', frequency: 5, last_used },
  { title: 'Run App On Desktop', key: 'ov_web', frequency: 0, last_used },
  { title: 'Tapsight Billing', key: 'tapsight', frequency: 0, last_used },
  { title: 'Business Reports', key: 'business_reports', frequency: 0, last_used },
  { title: 'Product Categories', key: 'product_category', frequency: 0, last_used },
  { title: 'Promote Items', key: 'promote_item', frequency: 0, last_used },
  { title: 'Business Profile', key: 'edit_profile', frequency: 0, last_used },
  { title: 'Users & Devices', key: 'users_devices', frequency: 0, last_used },
  { title: 'Help & Support', key: 'help_support', frequency: 0, last_used },
];

const slice = createSlice({
  name: 'quickActions',
  initialState: defaultActions,
  reducers: {
    // The counts are lost. The defaults themselves are still as written above, because
    // `clickAction` changes Immer drafts and not this array.
    updateActions: () => defaultActions,
    /** Counts one use; the list keeps its order. */
    clickAction(state, { payload }: PayloadAction<Pick<QuickAction, 'key'>>) {
      // A key that is not in the list changes nothing.
      for (const action of state) {
        if (action.key !== payload.key) continue;
        // 5 becomes 6; the remainder brings the count back to 0 before it leaves the range of
        // exact integers.
        action.frequency = (action.frequency + 1) % (Number.MAX_SAFE_INTEGER - 100);
        action.last_used = Date.now();
      }
    },
  },
});

export const { updateActions, clickAction } = slice.actions;
export const reducerQuickActions = slice.reducer;
