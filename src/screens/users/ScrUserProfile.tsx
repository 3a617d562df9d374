/*
 * Lets the signed-in user edit his name, number, email and photo. Both ways of saving, the button
 * and a newly picked photo, go through the same save, which sends the whole profile, copies part
 * of it into the store and leaves the screen only after the button.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import UserRound from 'lucide-react-native/icons/user-round';

import { timeOuts } from '@/api/apiEndpoints';
import { getUserProfile, updateUserProfile, type UserProfile } from '@/api/userProfile';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { LoadedForm } from '@/components/party/LoadedForm';
import { ProfilePicture } from '@/components/ProfilePicture';
import { useBusy } from '@/core/hooks/useBusy';
import { useForm } from '@/core/hooks/useForm';
import { useLatest } from '@/core/hooks/useLatest';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { watchSignIn } from '@/core/signIn';
import { ovStrings } from '@/core/strings';
import { goBack } from '@/navigation/navigation';
import { store } from '@/store';
import { updateBusiness } from '@/store/business';

import { trimmed } from './newUser';
import { UserFields } from './UserFields';

const { editUserProfile } = ovStrings.more;

const texts = {
  name: { label: editUserProfile.your_name, placeholder: editUserProfile.your_name_placeholder },
  mobile: { label: editUserProfile.mobile_number, placeholder: editUserProfile.mobile_number_placeholder },
  email: { label: editUserProfile.email_id, placeholder: editUserProfile.email_id_placeholder },
};

/** How the signed-in user is shown to his colleagues. */
export function ScrUserProfile() {
  // The empty list of dependencies counts one landing for each time the screen is mounted, however
  // often it renders.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Profile_EditUserProfile_Landed), []);
  return (
    <LoadedForm
      title={editUserProfile.edit_profile}
      id={null}
      load={getUserProfile}
      recordOf={({ user_profile }) => user_profile}
    >
      {(profile) => <ProfileForm profile={profile} />}
    </LoadedForm>
  );
}

function ProfileForm({ profile }: { profile: UserProfile }) {
  const { form, change, field } = useForm(profile);
  // Picking a photo takes time, and the form may change meanwhile. The latest form is read when
  // the photo arrives, so a name typed in between is not lost.
  const latestForm = useLatest(form);
  const stay = useStay();

  // With leaves false the screen stays open after the save, as is wanted for a photo.
  const [isSaving, save] = useBusy(async (sent: UserProfile, leaves: boolean) => {
    // Taken before the request and asked after it. The profile is written to the store only if
    // isOpen still agrees, as the sign-in can change while the reply is on its way.
    const isOpen = watchSignIn();
    const { statusCode, message } = await updateUserProfile(sent);
    if (statusCode !== 200) return showFailure(message);
    if (isOpen()) keepInStore(sent);
    void trackMarketingEvent(MarketingEvent.Profile_EditUserProfile_Updated);
    const isHere = await stay(leaves ? timeOuts.successNavigationTimeout : 0, 'Updated Successfully');
    if (leaves && isHere) goBack();
  });

  // With a photo already there, a new one is saved at once. Without one it only enters the form,
  // and goes out with the rest on Update.
  const takePhoto = (business_user_image_url: string) => {
    // Read before the change, as it has to be the photo from before this one.
    const { business_user_image_url: last } = latestForm.current;
    change({ business_user_image_url });
    // The first photo of all waits for the button.
    if (last) save({ ...latestForm.current, business_user_image_url }, false);
  };

  // Whether the number is fixed depends on the loaded profile and not on the form. Judged by the
  // form, the field would lock at the first digit typed.
  return (
    <MoleculeScreen
      title={editUserProfile.edit_profile}
      scrolls
      contentStyle={styles.content}
      bottomButton={{ title: ovStrings.btn_update, isLoading: isSaving, onPress: () => save(trimmed(form), true) }}
    >
      <ProfilePicture
        name="Change Photo"
        address={form.business_user_image_url}
        icon={UserRound}
        isResting={isSaving}
        onPick={takePhoto}
      />
      <UserFields field={field} texts={texts} isNumberFixed={Boolean(profile.business_user_mobile_number)} />
    </MoleculeScreen>
  );
}

/**
 * The photo stays out of the store: it can be megabytes. So does the number, for the one in the store unlocks the
 * phone.
 */
function keepInStore(sent: UserProfile) {
  // Taking the three fields out by name leaves the rest in saved, so a field added to the profile
  // later reaches the store unless it is named here.
  const { business_user_image_url: _photo, business_user_mobile_number: _number, as_read: _, ...saved } = sent;
  // Read now and not before the request, so that changes made to the business in the meantime are
  // kept. The saved fields then go over the old ones of the user, and fields that were not sent
  // stay as they are.
  const { business } = store.getState();
  store.dispatch(updateBusiness({ ...business, business_user: { ...business.business_user, ...saved } }));
}

const styles = StyleSheet.create({ content: { paddingHorizontal: 16 } });
