import { store } from '@/store';
import { updateBusiness } from '@/store/business';

/** Keeps the number that is being signed in where the authentication, the registration and the next unlock find it. */
export function keepSigningIn(mobile_number: number | string) {
  const { business } = store.getState();
  store.dispatch(
    updateBusiness({
      ...business,
      business_user: { ...business.business_user, business_user_mobile_number: mobile_number },
    }),
  );
}
