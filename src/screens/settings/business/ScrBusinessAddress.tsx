import { getBusinessProfile, type BusinessRecord } from '@/api/business';
import { PINCODE_LENGTH } from '@/api/geography';
import { updateBusinessProfileRecord } from '@/api/settings';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { FormScreen } from '@/components/FormScreen';
import { FormFields } from '@/components/inputs/FormFields';
import { takeSavedProfile } from '@/core/businessProfile';
import { useForm } from '@/core/hooks/useForm';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useRefusal } from '@/core/refusals';
import { usePlace, type Place } from '@/core/hooks/usePlace';
import { byHand, showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';

import { LoadedSettings } from '../LoadedSettings';
import { useFormSave } from '../useFormSave';

const texts = ovStrings.more.editBusinessProfile;

/** Where the business is. */
export const ScrBusinessAddress = () => (
  <LoadedSettings title={texts.business_address} load={getBusinessProfile} recordOf={({ profile }) => profile}>
    {(profile) => <AddressForm profile={profile} />}
  </LoadedSettings>
);

/**
 * All three parts are needed. A record with an id and a district but no state gives undefined, so
 * the form starts without a known place rather than with half of one.
 */
const placeOf = ({ business_pincode_id, district_name, state_name }: BusinessRecord): Place | undefined =>
  business_pincode_id && district_name && state_name ? { pincode_id: business_pincode_id, district_name, state_name } : undefined;

function AddressForm({ profile }: { profile: BusinessRecord }) {
  const { form, field } = useForm({
    business_address_line_1: profile.business_address_line_1,
    business_address_line_2: profile.business_address_line_2,
  });
  const showOwnFailure = useOwnFailure();
  // The hook works on text, so a stored 411001 becomes '411001' and a missing code becomes an
  // empty field.
  const {
    code,
    found: place,
    enter,
    settle,
  } = usePlace({ code: String(profile.pincode ?? ''), found: placeOf(profile) }, () => showOwnFailure('Pincode Not Found'));
  const refusal = useRefusal('manager');
  const [isSaving, run] = useFormSave();

  const save = () => {
    if (!form.business_address_line_1?.trim()) return showFailure('Please fill Address line 1');
    if (!code.trim()) return showFailure('Please fill Pincode');
    // Replaced in `send` before the request goes out, so `onSaved` gets the pin code and the names
    // of the place too, not just the two lines.
    let saved: BusinessRecord = form;
    run({
      send: async () => {
        // The code is taken from the answer and not from the render, so that the pin code sent and
        // the place id belong together even if the field changed while waiting.
        const { code: pincode, found, failure } = await settle();
        if (!found) {
          // Of what stands in the field: the next letter ends it.
          byHand(() => showFailure(failure ?? 'Please fill Valid Pincode'));
          // Takes the place of a server reply that failed. The message is empty because the reason
          // has just been shown.
          return { statusCode: 500, data: {}, message: '' };
        }
        const changes = { ...form, pincode, business_pincode_id: found.pincode_id };
        // District and state go to the profile kept in the app but not to the server, which gets
        // the id of the place.
        saved = { ...changes, district_name: found.district_name, state_name: found.state_name };
        return updateBusinessProfileRecord(profile, changes);
      },
      onSaved: () => takeSavedProfile(saved),
    });
  };

  // Shared by both address lines, so that they keep the same limit of 56 characters.
  const line = { inpPlaceholder: texts.address, isTitleCaseInput: true, maxCharacterCount: 56 };
  return (
    <FormScreen title={texts.business_address} refusal={refusal} action={ovStrings.btn_update} isSaving={isSaving} onSave={save}>
      <FormFields
        field={field}
        fields={[
          { name: 'business_address_line_1', componentTitle: texts.business_address_1, isRequired: true, ...line },
          { name: 'business_address_line_2', componentTitle: texts.business_address_2, ...line },
        ]}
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
      {place?.state_name ? <AtomTextGroupInput componentTitle={texts.state} isDisabled inpValue={place.state_name} /> : null}
    </FormScreen>
  );
}
