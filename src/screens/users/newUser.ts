import type { NewUser } from '@/api/users';
import type { Checks } from '@/core/hooks/useForm';
import { UserRole } from '@/store/business';

export const MOBILE_LENGTH = 10;

export const emptyUser: NewUser = {
  business_user_name: '',
  business_user_mobile_number: '',
  business_user_email: '',
  business_user_role_id: UserRole.admin,
};

/** Keyboards put a blank behind a completed word, which nobody sees. */
export const trimmed = <User extends Partial<Pick<NewUser, 'business_user_name' | 'business_user_email'>>>(user: User): User => ({
  ...user,
  business_user_name: user.business_user_name?.trim(),
  business_user_email: user.business_user_email?.trim(),
});

export const newUserChecks: Checks<NewUser> = [
  [({ business_user_name }) => business_user_name !== '', 'Please enter user name'],
  [({ business_user_email }) => business_user_email !== '', 'Please enter user email address'],
  [
    ({ business_user_email }) => /^[a-z\d._%+-]+@[a-z\d.-]+\.[a-z]{2,4}$/i.test(business_user_email),
    'Please enter valid email address',
  ],
];
