/*
 * Holds the rules of the registration form apart from its screen. `startForm` reads the store for
 * the first values, `findProblem` names the first rule that the typed values break, and
 * `newBusiness` joins the values with the store's mobile number and language into the request. The
 * functions change neither the form nor the state.
 */
import { PINCODE_LENGTH } from '@/api/geography';
import type { NewBusiness } from '@/api/registration';
import { firstFailure, type Checks } from '@/core/hooks/useForm';
import { checkValidField } from '@/core/values';
import type { RootState } from '@/store';

export type RegisterForm = {
  business_name: string;
  business_owners_name: string;
  business_user_email: string;
  business_pin_code: string;
  business_referral_code: string;
};

export const isEmail = (text: string) => /^[\w.-]+@([\w-]+\.)+[\w-]{2,4}$/.test(text);

/**
 * The order decides which message is seen when several fields are wrong. An empty pin code has to
 * come before the length check, or it would get the message about 6 digits.
 */
const checks: Checks<RegisterForm> = [
  [(form) => checkValidField(form.business_name), 'Please enter your Full Business Name'],
  [(form) => checkValidField(form.business_owners_name), 'Please enter Business Owners Name'],
  [(form) => isEmail(form.business_user_email.trim()), 'Please Add Email ID Correctly'],
  [(form) => checkValidField(form.business_pin_code), 'Please add Business Pin Code'],
  [(form) => form.business_pin_code.length === PINCODE_LENGTH, 'Please add Valid Pin Code having 6 digits'],
];

/** What keeps the form from being sent, if anything. */
export const findProblem = (form: RegisterForm) => firstFailure(form, checks);

/** With a business chosen, a further branch of the same owner is added, who is known already. */
export function startForm({ business, device }: RootState): { isBranch: boolean; initial: RegisterForm } {
  const isBranch = Boolean(business.business.business_id);
  // Left undefined without a chosen business, so the owner's fields start empty even if the store
  // holds a user.
  const owner = isBranch ? business.business_user : undefined;
  const initial = {
    business_name: '',
    business_owners_name: owner?.business_user_name ?? '',
    business_user_email: owner?.business_user_email ?? '',
    business_pin_code: '',
    business_referral_code: device.referred_id ?? '',
  };
  return { isBranch, initial };
}

export const newBusiness = (
  form: RegisterForm,
  business_type: NewBusiness['business_type'],
  { business, application }: RootState,
): NewBusiness => ({
  mobile_number: String(business.business_user.business_user_mobile_number),
  business_name: form.business_name.trim(),
  is_gst_registered: false,
  business_type,
  business_owners_name: form.business_owners_name.trim(),
  business_user_email: form.business_user_email.trim(),
  business_pin_code: form.business_pin_code,
  source: 'Play Store App',
  business_referral_code: form.business_referral_code,
  business_user_language_id: application.languageDetails.language_id ?? 1,
});
