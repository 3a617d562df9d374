import { createAction, type Dispatch } from '@reduxjs/toolkit';

import type { BusinessState } from './business';
import { type DeviceState, setLastBusinessId } from './device';

/**
 * Empties everything that belongs to one business: the sale, purchase and expense being edited, the picked
 * parties, products and accounts, draft counts, permissions, profile, recent searches and home content.
 *
 * The user's own log-out dispatches it beside its other changes. It leaves `business`, `passport` and
 * `device` alone: their own actions clear them. A log-out forced by the back end (409) does not dispatch
 * it, so that the same user finds the open bill again.
 */
export const resetBusinessData = createAction('resetBusinessData');

/**
 * Dispatch this whenever access to a business was granted, before its details, permissions or profile are
 * stored: when it is another business than the one opened last, the last one's data is emptied first, so
 * that no line of one business can be billed in another. Opening the same one again keeps everything.
 *
 * The id opened last is kept in `device` and outlasts a log-out. The stored `business` record cannot serve
 * for this: after a refused access or a registration it already names the new business.
 */
export const openedBusiness = (business_id: number | string) => (dispatch: Dispatch, getState: () => { device: DeviceState }) => {
  const last = getState().device.last_business_id;
  if (String(last) === String(business_id)) return;
  dispatch(resetBusinessData());
  dispatch(setLastBusinessId(business_id));
};

/**
 * After a refused change of business the stored record names the refused one, while the token and the open bill
 * belong to the one before. Nobody may work on like that: another choice has to come first.
 */
export const isStoredBusinessOpen = ({ business, device }: { business: BusinessState; device: DeviceState }) =>
  String(business.business.business_id) === String(device.last_business_id);
