import type { FieldEvents, FieldLook } from '@/components/inputs/fieldProps';
import { FormFields } from '@/components/inputs/FormFields';

import { MOBILE_LENGTH } from './newUser';

type Field = { label: string; placeholder: string };
type Name = 'business_user_name' | 'business_user_mobile_number' | 'business_user_email';

type Props = {
  /** Of `useForm`. */
  field: (name: Name) => FieldLook & FieldEvents;
  texts: { name: Field; mobile: Field; email: Field };
  isNumberFixed?: boolean;
};

/** Who a user is and how to reach him. */
export const UserFields = ({ field, texts: { name, mobile, email }, isNumberFixed }: Props) => {
  const saying = ({ label, placeholder }: Field) => ({ componentTitle: label, inpPlaceholder: placeholder, isRequired: true });
  return (
    <FormFields
      field={field}
      fields={[
        { name: 'business_user_name', ...saying(name), isTitleCaseInput: true },
        {
          name: 'business_user_mobile_number',
          ...saying(mobile),
          inpKeyboardType: 'numeric',
          maxCharacterCount: MOBILE_LENGTH,
          isDisabled: isNumberFixed,
        },
        { name: 'business_user_email', ...saying(email) },
      ]}
    />
  );
};
