import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';

import { MOBILE_LENGTH } from './newUser';

type Field = { label: string; placeholder: string };
type Name = 'business_user_name' | 'business_user_mobile_number' | 'business_user_email';

type Props = {
  /** Of `useForm`. */
  field: (name: Name) => { inpValue: string; onChangeText: (text: string) => void };
  texts: { name: Field; mobile: Field; email: Field };
  isNumberFixed?: boolean;
};

/** Who a user is and how to reach him. */
export const UserFields = ({ field, texts: { name, mobile, email }, isNumberFixed }: Props) => (
  <>
    <AtomTextGroupInput
      componentTitle={name.label}
      inpPlaceholder={name.placeholder}
      inpKeyboardType="default"
      isTitleCaseInput
      isRequired
      {...field('business_user_name')}
    />
    <AtomTextGroupInput
      componentTitle={mobile.label}
      inpPlaceholder={mobile.placeholder}
      maxCharacterCount={MOBILE_LENGTH}
      isRequired
      isDisabled={isNumberFixed}
      {...field('business_user_mobile_number')}
    />
    <AtomTextGroupInput
      componentTitle={email.label}
      inpPlaceholder={email.placeholder}
      inpKeyboardType="default"
      isRequired
      {...field('business_user_email')}
    />
  </>
);
