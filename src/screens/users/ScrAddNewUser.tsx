/*
 * Collects name, number, email and role of a new colleague and asks the server to send him a
 * one-time code. Nobody is added here: the checked details travel as a route parameter to the
 * screen that takes the code, and that one adds him. Only an owner gets the form; everybody else
 * sees the screen that says permission is missing.
 */
import { StyleSheet, View } from 'react-native';

import { sendAddUserOtp } from '@/api/users';
import { AtomText } from '@/components/AtomText';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { ScrNoPermission } from '@/components/ScrNoPermission';
import { useBusy } from '@/core/hooks/useBusy';
import { firstFailure, useForm } from '@/core/hooks/useForm';
import { useIsShown } from '@/core/hooks/useIsShown';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import { isRetailer, UserRole } from '@/store/business';

import { emptyUser, MOBILE_LENGTH, newUserChecks, trimmed } from './newUser';
import { UserFields } from './UserFields';

const { addNewUser, manageUsers } = ovStrings.more;

/**
 * The words for the shared UserFields, which the profile screen fills with its own.
 */
const texts = {
  name: { label: addNewUser.user_name, placeholder: addNewUser.user_name_placeholder },
  mobile: { label: addNewUser.mobile_number, placeholder: addNewUser.mobile_number_placeholder },
  email: { label: addNewUser.email_address, placeholder: addNewUser.email_address_placeholder },
};

/**
 * Owner is not among the choices, so this form cannot make a second one.
 */
const roles = [
  { id: UserRole.admin, label: manageUsers.admin },
  { id: UserRole.employee, label: manageUsers.employee },
  { id: UserRole.salesman, label: 'Salesman' },
];

/** Who joins the business. A link leads here, too, whoever follows it. */
export function ScrAddNewUser() {
  // The role id may be text, so it becomes a number before the strict comparison. Without that, an
  // owner whose id came as text would be turned away.
  const isOwner = useAppSelector(({ business }) => Number(business.business.business_user_role_id) === UserRole.owner);
  if (isOwner) return <NewUserForm />;
  return (
    <MoleculeScreen title={addNewUser.add_new_user}>
      <ScrNoPermission />
    </MoleculeScreen>
  );
}

/**
 * Kept apart from the check above, so that its hooks and form state exist only for an owner.
 */
function NewUserForm() {
  const isShown = useIsShown();
  // Salesmen belong to businesses that are not retailers; a retailer is offered admin and employee
  // only.
  const hasSalesmen = useAppSelector(({ business }) => !isRetailer(business.business));
  const { form, change, field } = useForm(emptyUser);

  const [isSending, verifyWithOTP] = useBusy(async () => {
    // The checks and the request use the same trimmed copy, so what was checked is what is sent.
    // The fields keep what was typed.
    const newUser = trimmed(form);
    // The first fault is shown and ends the attempt before any request, so no code goes out for a
    // faulty form.
    const fault = firstFailure(newUser, newUserChecks);
    if (fault) return showFailure(fault);
    const { statusCode, message } = await sendAddUserOtp(newUser);
    // The reply can come after the user has left. The next screen then stays closed, so that it
    // does not open over whatever he is doing by now.
    if (statusCode !== 200) showFailure(message);
    else if (isShown()) openRoute(MoreScreens.ScrAddUserSubmitOtp, { newUser });
  });

  // The button appears only while the number has exactly MOBILE_LENGTH characters. Other faults
  // are found on the press.
  const isNumberWhole = form.business_user_mobile_number.length === MOBILE_LENGTH;
  return (
    <MoleculeScreen
      title={addNewUser.add_new_user}
      scrolls
      bottomButton={
        isNumberWhole ? { title: addNewUser.btn_verify_with_otp, isLoading: isSending, onPress: verifyWithOTP } : undefined
      }
    >
      <View style={styles.fields}>
        <UserFields field={field} texts={texts} />
      </View>
      <View role="radiogroup" aria-label={addNewUser.select_role} style={styles.roles}>
        <AtomText role="heading" text={addNewUser.select_role} theme="headline_3" />
        {roles
          .filter(({ id }) => hasSalesmen || id !== UserRole.salesman)
          .map(({ id, label }) => (
            <MoleculeCheckboxGroup
              key={id}
              isRadio
              inpLabel={label}
              isChecked={form.business_user_role_id === id}
              onPress={() => change({ business_user_role_id: id })}
            />
          ))}
      </View>
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  fields: { padding: 16, paddingBottom: 0 },
  roles: { gap: 20, padding: 16, paddingBottom: 20, backgroundColor: themeColors.grayBackground },
});
