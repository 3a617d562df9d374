import { store } from '@/store';
import { initialBusinessState, updateBusiness } from '@/store/business';
import { updatePassport } from '@/store/passport';
import { openedBusiness } from '@/store/resetBusinessData';

/** The user works in the business, which is open in the store. */
export function openAs(business_user_id: number, business_id = 1) {
  const business = { ...initialBusinessState.business, business_id, business_user_id };
  store.dispatch(openedBusiness(business));
  store.dispatch(updatePassport({ access_token: `${business_id} ${business_user_id}` }));
  store.dispatch(updateBusiness({ ...initialBusinessState, business }));
}
