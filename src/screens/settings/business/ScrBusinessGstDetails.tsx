import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import LockKeyhole from 'lucide-react-native/icons/lock-keyhole';

import { getBusinessProfile, type BusinessRecord } from '@/api/business';
import { updateBusinessProfileRecord, validateGstin, type ProfileChanges } from '@/api/settings';
import { AtomText } from '@/components/AtomText';
import { FormScreen } from '@/components/FormScreen';
import { GstChoices } from '@/components/gst/GstChoices';
import { GstRegistrationType, isWholeGstin, startGstForm } from '@/components/gst/gstRegistration';
import { useSnackbar } from '@/components/useSnackbar';
import { takeSavedProfile } from '@/core/businessProfile';
import { useRefusal } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { LoadedSettings } from '../LoadedSettings';
import { useFormSave } from '../useFormSave';

const texts = ovStrings.more.editBusinessProfile;

/** How the business stands under GST. */
export const ScrBusinessGstDetails = () => (
  <LoadedSettings title={texts.business_gst_details} load={getBusinessProfile} recordOf={({ profile }) => profile}>
    {(profile) => <GstDetailsForm profile={profile} />}
  </LoadedSettings>
);

function GstDetailsForm({ profile }: { profile: BusinessRecord }) {
  const { business_gstin, business_pan, business_composition_dealer } = profile;
  const [form, setForm] = useState(() =>
    startGstForm({ gstin: business_gstin, pan: business_pan, isComposition: business_composition_dealer }),
  );
  const { snackbar, ...messages } = useSnackbar();
  const refusal = useRefusal('manager');
  const [isSaving, run] = useFormSave(messages);

  const save = () => {
    // What is saved is what was checked, whatever the field holds by then.
    const { type, gstin, pan } = form;
    const changes: ProfileChanges = {
      business_gst_registered: type === GstRegistrationType.gstRegistered,
      business_gstin: type === GstRegistrationType.nonGstRegistered ? null : (gstin ?? null),
      business_pan: pan ?? '',
      business_composition_dealer: type === GstRegistrationType.ucs,
    };
    run({
      send: async () => {
        if (gstin && isWholeGstin(gstin)) {
          const check = await validateGstin(gstin);
          if (check.statusCode !== 200) return check;
        }
        return updateBusinessProfileRecord(profile, changes);
      },
      onSaved: () => takeSavedProfile(changes),
    });
  };

  return (
    <FormScreen
      title={texts.business_gst_details}
      snackbar={snackbar}
      refusal={refusal}
      action={ovStrings.btn_update}
      isSaving={isSaving}
      onSave={save}
    >
      <GstChoices form={form} onChange={setForm} />
      <View style={styles.promise}>
        <LockKeyhole size={20} color={themeColors.green} />
        <AtomText text={texts.secure_information_note} theme="headline_5" />
      </View>
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  promise: { flex: 1, flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'center', gap: 8 },
});
