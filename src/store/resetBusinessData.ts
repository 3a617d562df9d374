import { createAction, type Dispatch } from '@reduxjs/toolkit';

import type { Business, BusinessState } from './business';
import { type DeviceState, setLastOpened } from './device';

/**
 * Empties everything that belongs to one business: the sale, purchase and expense being edited, the picked
 * parties, products and accounts, draft counts, permissions, profile, recent searches and home content.
 *
 * The user's own log-out dispatches it beside its other changes. It leaves `business`, `passport` and
 * `device` alone: their own actions clear them. A log-out forced by the back end (409) does not dispatch
 * it, so that the same user finds the open bill again. Where only another user of the same business has come, what knows
 * its user stays, and what is that of all.
 */
export const resetBusinessData = createAction<{ isSameBusiness: boolean } | undefined>('resetBusinessData');

/**
 * Dispatch this whenever access to a business was granted, before its details, permissions or profile are
 * stored: when it is another business than the one opened last, or another of its users, the last one's data is emptied
 * first, so that no line of one business can be billed in another, and nobody has a former user's rights. Opening the
 * same one again keeps everything.
 *
 * Who opened which business last is kept in `device` and outlasts a log-out. The stored `business` record cannot serve
 * for this: after a refused access or a registration it already names the new business.
 */
export const openedBusiness =
  ({ business_id, business_user_id }: Pick<Business, 'business_id' | 'business_user_id'>) =>
  (dispatch: Dispatch, getState: () => { device: DeviceState }) => {
    const { last_business_id, last_user } = getState().device;
    const user = `${business_id}/${business_user_id}`;
    if (last_user === user) return;
    dispatch(resetBusinessData({ isSameBusiness: String(last_business_id) === String(business_id) }));
    dispatch(setLastOpened({ last_business_id: business_id, last_user: user }));
  };

/**
 * After a refused change of business the stored record names the refused one, while the token and the open bill
 * belong to the one before. Nobody may work on like that: another choice has to come first.
 */
export const isStoredBusinessOpen = ({ business, device }: { business: BusinessState; device: DeviceState }) =>
  String(business.business.business_id) === String(device.last_business_id);
