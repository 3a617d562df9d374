import type { SaleSettings } from '@/api/business';
import { SalesAnalytics, salesBusinessType } from '@/core/sales/SalesAnalytics';
import { isPermissionAllowed } from '@/core/values';
import { store, useAppSelector } from '@/store';
import { BusinessType } from '@/store/business';

import type { LineContext, SchemeContext } from './saleLine';

/** On what free packs depend, at the moment of a press. */
export const schemeContext = (): SchemeContext => {
  const state = store.getState();
  return { isRetail: salesBusinessType(state) !== BusinessType.distributor, settings: state.businessProfile.sale_setting };
};

/** What the figures of a sale's lines depend on, as it is now. */
export function useLineContext(): LineContext {
  const businessType = useAppSelector(salesBusinessType);
  const settings: SaleSettings = useAppSelector((state) => state.businessProfile.sale_setting);
  const isLocked = useAppSelector(() => isPermissionAllowed('is_sale_discount_locked'));
  const isRangeHeld = useAppSelector(() => !isPermissionAllowed('sale_discount_limit_ignore')) || isLocked;
  return { isRetail: businessType !== BusinessType.distributor, amounts: new SalesAnalytics(businessType), settings, isLocked, isRangeHeld };
}
