/*
 * Edits how the business is registered for GST, with its GSTIN and PAN. The form is one state
 * object that `GstChoices` changes and the save reads. A whole GSTIN is validated by the server
 * before anything is stored, and if that reply tells of earlier bills without a number, the user
 * is asked about them first. A missing or partly typed GSTIN skips both steps and goes straight to
 * the update.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import LockKeyhole from 'lucide-react-native/icons/lock-keyhole';

import { getBusinessProfile, type BusinessRecord } from '@/api/business';
import { updateBusinessProfileRecord, validateGstin, type BillsBefore, type ProfileChanges } from '@/api/settings';
import { AtomText } from '@/components/AtomText';
import { FormScreen } from '@/components/FormScreen';
import { GstChoices } from '@/components/gst/GstChoices';
import { GstRegistrationType, isWholeGstin, startGstForm } from '@/components/gst/gstRegistration';
import { takeSavedProfile } from '@/core/businessProfile';
import { useRefusal } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { askUser } from '@/core/userQuestion';
import { customMoment } from '@/core/values';

import { LoadedSettings } from '../LoadedSettings';
import { useFormSave } from '../useFormSave';

const texts = ovStrings.more.editBusinessProfile;

/** How the business stands under GST. */
export const ScrBusinessGstDetails = () => (
  <LoadedSettings title={texts.business_gst_details} load={getBusinessProfile} recordOf={({ profile }) => profile}>
    {(profile) => <GstDetailsForm profile={profile} />}
  </LoadedSettings>
);

/** Only the owner knows whether he had just not entered his GSTIN yet. */
async function askAbout({ count, since }: BillsBefore) {
  // The year is named only when it is not the current one, as in 'D MMM' against 'D MMM YYYY'.
  // With a count of 1 the text reads "1 bill since ... has", with 3 it reads "3 bills since ...
  // have".
  const day = customMoment(since)!;
  const from = day.format(day.isSame(new Date(), 'year') ? 'D MMM' : 'D MMM YYYY');
  const answer = await askUser({
    title: texts.GST_number,
    text: `${count === 1 ? `1 bill since ${from} has` : `${count} bills since ${from} have`} no GST number. Were you registered then?`,
    left: ovStrings.no,
    right: ovStrings.yes,
  });
  // Three results are possible: true for yes, false for no, and undefined when no answer came. The
  // caller relies on undefined being different from false, so this must not be shortened to the
  // comparison alone.
  return answer && answer === 'right';
}

function GstDetailsForm({ profile }: { profile: BusinessRecord }) {
  const { business_gstin, business_pan, business_composition_dealer } = profile;
  // The function runs on the first render only, so a later change of `profile` does not overwrite
  // what has been typed.
  const [form, setForm] = useState(() =>
    startGstForm({ gstin: business_gstin, pan: business_pan, isComposition: business_composition_dealer }),
  );
  const refusal = useRefusal('manager');
  const [isSaving, run] = useFormSave();

  const save = () => {
    // What is saved is what was checked, whatever the field holds by then.
    const { type, gstin, pan } = form;
    // Of the three kinds, just the unregistered one drops a typed GSTIN and stores null. A
    // composition dealer keeps the number, but is stored with `business_gst_registered` false. An
    // empty PAN goes out as empty text.
    const changes: ProfileChanges = {
      business_gst_registered: type === GstRegistrationType.gstRegistered,
      business_gstin: type === GstRegistrationType.nonGstRegistered ? null : (gstin ?? null),
      business_pan: pan ?? '',
      business_composition_dealer: type === GstRegistrationType.ucs,
    };
    // Each way out of `send` returns a reply with a status code, be it from the check, from the
    // update or made up here.
    run({
      send: async () => {
        if (!gstin || !isWholeGstin(gstin)) return updateBusinessProfileRecord(profile, changes);
        const check = await validateGstin(gstin);
        // A failed check is returned as it came, with its own message, and the update is not
        // reached.
        if (check.statusCode !== 200) return check;
        const { bills_before } = check.data;
        // Without earlier bills nobody is asked, and the value stays as empty as `bills_before`
        // was.
        const was_registered = bills_before && (await askAbout(bills_before));
        // Closed without an answer: nothing is saved yet.
        if (bills_before && was_registered === undefined) return { data: {}, statusCode: 500, message: '' };
        // The answer about earlier bills goes to the server alone; `takeSavedProfile` below gets
        // the changes without it.
        return updateBusinessProfileRecord(profile, { ...changes, was_registered });
      },
      onSaved: () => takeSavedProfile(changes),
    });
  };

  return (
    <FormScreen
      title={texts.business_gst_details}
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
