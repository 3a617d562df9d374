/*
 * Shows the business profile and edits its name, logo and licence numbers. `LoadedForm` loads the
 * record and loads it again when the screen regains focus, which is how changes made on the
 * address and GST screens come back. Two copies therefore live side by side: `form` holds what is
 * typed here and is what a save reads, while `profile` is the latest loaded record and feeds the
 * address and GST summaries. A save picks the fields of this screen out of `form`, sends them and
 * passes them on to `takeSavedProfile`.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import IdCard from 'lucide-react-native/icons/id-card';
import MapPin from 'lucide-react-native/icons/map-pin';
import Store from 'lucide-react-native/icons/store';

import { getBusinessProfile, type BusinessRecord } from '@/api/business';
import { updateBusinessProfileRecord } from '@/api/settings';
import { FormFields } from '@/components/inputs/FormFields';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { LoadedForm } from '@/components/party/LoadedForm';
import { ProfilePicture } from '@/components/ProfilePicture';
import { TransactionAdditionalInfo } from '@/components/TransactionAdditionalInfo';
import { takeSavedProfile } from '@/core/businessProfile';
import { useForm } from '@/core/hooks/useForm';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { useRefusal } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';

import { useFormSave } from '../useFormSave';
import { addressLines, gstLines, licenceFlags, profileChanges } from './profileForm';

/** The business as it stands on its bills. */
export function ScrBusinessProfile() {
  const texts = ovStrings.more.editBusinessProfile;
  // Reported once for each time the screen is mounted, not on each return to it. `void` keeps the
  // effect from returning a value, which React would take for a clean-up function.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Profile_BusinessProfile_Landed), []);
  return (
    <LoadedForm
      title={texts.business_profile}
      id={null}
      load={getBusinessProfile}
      recordOf={({ profile }) => profile}
      reloadsOnFocus
    >
      {(profile) => <ProfileForm profile={profile} />}
    </LoadedForm>
  );
}

/**
 * `as const` keeps the name as the literal 'business_cin' instead of any string, so it can still
 * be checked against the fields of the record.
 */
const cin = {
  name: 'business_cin',
  componentTitle: 'CIN Number',
  inpPlaceholder: 'Enter CIN Number',
  isOptional: true,
  isCapitalizedInput: true,
  maxCharacterCount: 21,
} as const;

/** Address and GST have screens of their own: they follow the record, while what is typed here stays. */
function ProfileForm({ profile }: { profile: BusinessRecord }) {
  const texts = ovStrings.more.editBusinessProfile;
  // The whole record goes into the form, including fields that have no input here;
  // `profileChanges` later narrows it down to those this screen may write.
  const { form, change, field } = useForm(profile);
  // Decides only whether the CIN field appears. A retailer's save still carries `business_cin`,
  // with the value that was loaded.
  const isDistributor = useAppSelector((state) => !isRetailer(state.business.business));
  const refusal = useRefusal('manager');
  const [isSaving, run] = useFormSave();

  const save = () => {
    // Both a missing name and an empty one stop the save here, before any request. A name of
    // spaces alone passes this check.
    if (!form.business_name) return showFailure('Please enter business name');
    // Taken before the request starts, so that what `onSaved` hands on is the same as what was
    // sent, even if a field changes in the meantime.
    const changes = profileChanges(form);
    run({
      // The flags are added for the request alone. They are not part of the record, so
      // `takeSavedProfile` gets `changes` without them.
      send: () => updateBusinessProfileRecord(form, { ...changes, ...licenceFlags }),
      onSaved: () => {
        void trackMarketingEvent(MarketingEvent.Profile_BusinessProfile_Updated);
        takeSavedProfile(changes);
      },
    });
  };
  // Leaving for another screen does not save this form. What is typed stays in `form` and still
  // needs the save button, as does a newly picked logo.
  const openAddress = () => openRoute(MoreScreens.ScrBusinessAddress);
  const openGst = () => openRoute(MoreScreens.ScrBusinessGstDetails);

  return (
    <MoleculeScreen
      title={texts.business_profile}
      refusal={refusal}
      scrolls
      bottomButton={{ title: ovStrings.btn_save, isLoading: isSaving, onPress: save }}
    >
      <ProfilePicture
        name="Change Logo"
        address={form.business_image_url}
        icon={Store}
        onPick={(business_image_url) => change({ business_image_url })}
      />
      <View style={styles.fields}>
        <FormFields
          field={field}
          fields={[
            {
              name: 'business_name',
              componentTitle: texts.business_name,
              inpPlaceholder: texts.business_name,
              isRequired: true,
              isTitleCaseInput: true,
            },
            {
              name: 'business_drug_license_form_20_no',
              componentTitle: texts.drug_license_number_form_20,
              inpPlaceholder: texts.drug_license_number_form_20_placeholder,
              isRequired: true,
              isCapitalizedInput: true,
            },
            {
              name: 'business_drug_license_form_21_no',
              componentTitle: texts.drug_license_number_form_21,
              inpPlaceholder: texts.drug_license_number_form_21_placeholder,
              isCapitalizedInput: true,
            },
            ...(isDistributor ? [cin] : []),
            {
              name: 'business_fssai',
              componentTitle: texts.fssai_license_number,
              inpPlaceholder: texts.mail_dot_com,
              isOptional: true,
              maxCharacterCount: 14,
            },
            {
              name: 'business_hfr_id',
              componentTitle: 'HFR ID',
              inpPlaceholder: 'Enter HFR Id',
              isOptional: true,
              maxCharacterCount: 12,
            },
          ]}
        />
      </View>
      <TransactionAdditionalInfo
        infoTitle={texts.business_address}
        leftIcon={<MapPin size={24} color={themeColors.dark} />}
        addedInformation={addressLines(profile)}
        onPressTitleRow={openAddress}
      />
      <TransactionAdditionalInfo
        infoTitle={texts.business_gst_details}
        leftIcon={<IdCard size={24} color={themeColors.dark} />}
        addedInformation={gstLines(profile)}
        onPressTitleRow={openGst}
      />
      <View style={styles.end} />
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({ fields: { paddingHorizontal: 16 }, end: { height: 16 } });
