import type { SaleSettings } from '@/api/business';
import { isPermissionAllowed } from '@/core/values';
import { store, useAppSelector, type RootState } from '@/store';
import { BusinessType } from '@/store/business';

import { coversGst, SalesAnalytics, salesBusinessType } from './SalesAnalytics';

/** Everything besides the line on which its figures depend. */
export type LineContext = {
  isRetail: boolean;
  amounts: SalesAnalytics;
  settings: SaleSettings;
  /** The user sells each batch for what it is offered, and the back end refuses any other price. */
  isLocked?: boolean;
  /** The user keeps to the limits of each product's discount. */
  isRangeHeld?: boolean;
};

let last: { of: unknown[]; context: LineContext } | undefined;

function contextOf(state: RootState): LineContext {
  const businessType = salesBusinessType(state);
  const settings = state.businessProfile.sale_setting;
  const isLocked = isPermissionAllowed('is_sale_discount_locked');
  const isRangeHeld = isLocked || !isPermissionAllowed('sale_discount_limit_ignore');
  const isGstCovered = coversGst(state);
  const of = [businessType, isGstCovered, settings, isLocked, isRangeHeld];
  if (!last || of.some((value, index) => value !== last?.of[index])) {
    const isRetail = businessType !== BusinessType.distributor;
    last = {
      of,
      context: { isRetail, amounts: new SalesAnalytics(businessType, isGstCovered), settings, isLocked, isRangeHeld },
    };
  }
  return last.context;
}

export const lineContext = () => contextOf(store.getState());
export const useLineContext = () => useAppSelector(contextOf);
