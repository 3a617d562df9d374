import { StyleSheet } from 'react-native';

import { getBusinessProfile } from '@/api/business';
import { PINCODE_LENGTH } from '@/api/geography';
import { updateBusinessProfileRecord } from '@/api/settings';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { LoadedForm } from '@/components/party/LoadedForm';
import { useSnackbar } from '@/components/useSnackbar';
import { takeSavedProfile } from '@/core/businessProfile';
import { useForm } from '@/core/hooks/useForm';
import { ovStrings } from '@/core/strings';

import { useFormSave } from '../useFormSave';
import type { BusinessRecord } from './profileForm';
import { usePlace, type Place } from './usePlace';

const texts = ovStrings.more.editBusinessProfile;

/** Where the business is. */
export const ScrBusinessAddress = () => (
  <LoadedForm title={texts.business_address} id={null} load={getBusinessProfile} recordOf={({ profile }) => profile}>
    {(profile) => <AddressForm profile={profile} />}
  </LoadedForm>
);

const placeOf = ({ business_pincode_id, district_name, state_name }: BusinessRecord): Place | undefined =>
  business_pincode_id && district_name && state_name
    ? { pincode_id: business_pincode_id, district_name, state_name }
    : undefined;

function AddressForm({ profile }: { profile: BusinessRecord }) {
  const { form, field } = useForm({
    business_address_line_1: profile.business_address_line_1,
    business_address_line_2: profile.business_address_line_2,
  });
  const { snackbar, ...messages } = useSnackbar();
  const { code, place, enter, settle } = usePlace({ code: String(profile.pincode ?? ''), place: placeOf(profile) }, () =>
    messages.showFailure('Pincode Not Found'),
  );
  const [isSaving, run] = useFormSave(messages);

  const save = () => {
    if (!form.business_address_line_1?.trim()) return messages.showFailure('Please fill Address line 1');
    if (!code.trim()) return messages.showFailure('Please fill Pincode');
    let saved: BusinessRecord = form;
    run({
      send: async () => {
        const { code: pincode, place: found, failure } = await settle();
        if (!found) return { statusCode: 500, data: {}, message: failure ?? 'Please fill Valid Pincode' };
        const changes = { ...form, pincode, business_pincode_id: found.pincode_id };
        saved = { ...changes, district_name: found.district_name, state_name: found.state_name };
        return updateBusinessProfileRecord(changes);
      },
      onSaved: () => takeSavedProfile(saved),
    });
  };

  return (
    <MoleculeScreen
      title={texts.business_address}
      helpSection={false}
      snackbar={snackbar}
      scrolls
      contentStyle={styles.form}
      bottomButton={{ title: ovStrings.btn_update, isLoading: isSaving, onPress: save }}
    >
      <AtomTextGroupInput
        componentTitle={texts.business_address_1}
        inpPlaceholder={texts.address}
        isRequired
        isTitleCaseInput
        inpKeyboardType="default"
        maxCharacterCount={56}
        {...field('business_address_line_1')}
      />
      <AtomTextGroupInput
        componentTitle={texts.business_address_2}
        inpPlaceholder={texts.address}
        isTitleCaseInput
        inpKeyboardType="default"
        maxCharacterCount={56}
        {...field('business_address_line_2')}
      />
      <AtomTextGroupInput
        componentTitle={texts.business_pincode}
        inpPlaceholder={texts.business_pincode}
        isRequired
        maxCharacterCount={PINCODE_LENGTH}
        minCharacterCount={PINCODE_LENGTH}
        autoComplete="postal-code"
        inpValue={code}
        onChangeText={enter}
      />
      {place?.district_name ? (
        <AtomTextGroupInput componentTitle={texts.district_city} isDisabled inpValue={place.district_name} />
      ) : null}
      {place?.state_name ? (
        <AtomTextGroupInput componentTitle={texts.state} isDisabled inpValue={place.state_name} />
      ) : null}
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({ form: { padding: 16 } });
