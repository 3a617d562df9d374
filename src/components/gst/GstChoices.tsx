/*
 * Draws three radio choices and, under the chosen one, the fields for its numbers. It keeps no
 * state: each press or keystroke makes a new form, mostly through the functions of
 * `gstRegistration`, and hands it to `onChange`. The caller must pass that form back in, or
 * nothing changes on the screen.
 */
import { StyleSheet, View } from 'react-native';

import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { ovStrings } from '@/core/strings';

import { chooseType, enterGstin, GSTIN_LENGTH, GstRegistrationType, type GstForm } from './gstRegistration';

/**
 * As long as the part that is cut out of a whole GSTIN, its characters 3 to 12.
 */
const PAN_LENGTH = 10;

/** Registered, under the composition scheme, or neither: each with the numbers that go with it. */
export function GstChoices({ form, onChange }: { form: GstForm; onChange: (form: GstForm) => void }) {
  const texts = ovStrings.more.editBusinessProfile;
  // True for the composition scheme as well. Both then show the GSTIN and lock the PAN, which
  // follows from it: 27AAXPK4821M1Z5 gives AAXPK4821M. Only without a registration is the PAN
  // typed by hand.
  const isRegistered = form.type !== GstRegistrationType.nonGstRegistered;
  const fields = (
    <View style={styles.fields}>
      {isRegistered && (
        <AtomTextGroupInput
          componentTitle={texts.GST_number}
          inpPlaceholder={texts.GST_number}
          inpKeyboardType="default"
          isCapitalizedInput
          isRequired
          maxCharacterCount={GSTIN_LENGTH}
          inpValue={form.gstin}
          onChangeText={(gstin) => onChange(enterGstin(form, gstin))}
        />
      )}
      <AtomTextGroupInput
        componentTitle={texts.pan_number}
        inpPlaceholder={texts.pan_number}
        inpKeyboardType="default"
        isCapitalizedInput
        isRequired
        isDisabled={isRegistered}
        maxCharacterCount={PAN_LENGTH}
        inpValue={form.pan}
        onChangeText={(pan) => onChange({ ...form, pan })}
      />
    </View>
  );
  // The fields hang under the choice that matches `form.type`, so they are drawn once at most.
  // Another choice mounts them anew; what was typed survives only in `form`.
  const choice = (type: GstRegistrationType, label: string) => (
    <>
      <MoleculeCheckboxGroup
        isRadio
        isChecked={form.type === type}
        inpLabel={label}
        marginBottom={16}
        onPress={() => onChange(chooseType(form, type))}
      />
      {form.type === type && fields}
    </>
  );
  return (
    <>
      <AtomText text={texts.business_gst_note} theme="headline_5" marginBottom={16} />
      <View role="radiogroup">
        {choice(GstRegistrationType.gstRegistered, texts.gst_registered)}
        {choice(GstRegistrationType.ucs, texts.under_composition_scheme)}
        {choice(GstRegistrationType.nonGstRegistered, texts.non_gst_registered)}
      </View>
    </>
  );
}

const styles = StyleSheet.create({ fields: { paddingLeft: 38 } });
