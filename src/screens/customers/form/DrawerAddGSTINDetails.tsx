import { StyleSheet, View } from 'react-native';

import { AtomSnackbar } from '@/components/AtomSnackbar';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DrawerForm } from '@/components/inputs/DrawerForm';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { useSnackbar } from '@/components/useSnackbar';
import { useGivenForm } from '@/core/hooks/useGivenForm';
import { ovStrings } from '@/core/strings';

import {
  chooseType, enterGstin, GSTIN_LENGTH, GstRegistrationType, isGstinGood, startGstForm, type GstDetails,
} from './gstRegistration';

type Props = DrawerProps & { customer: GstDetails; onSaveCustomer: (details: GstDetails) => void };

const PAN_LENGTH = 10;

/** Whether and how a customer is registered for GST. */
export function DrawerAddGSTINDetails({ customer, onSaveCustomer, ...drawer }: Props) {
  const { parties } = ovStrings;
  const texts = ovStrings.more.editBusinessProfile;
  const { form, change } = useGivenForm(startGstForm(customer), customer);
  const { snackbar, showFailure } = useSnackbar();

  const save = () => {
    if (!isGstinGood(form)) return showFailure('GSTIN Number Should be 15 Characters');
    const { type: _type, ...details } = form;
    onSaveCustomer(details);
    drawer.onCloseModal?.();
  };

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
          inpValue={form.customer_gstin}
          onChangeText={(gstin) => change(enterGstin(form, gstin))}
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
        inpValue={form.customer_pan}
        onChangeText={(customer_pan) => change({ customer_pan })}
      />
    </View>
  );
  const choice = (type: GstRegistrationType, label: string) => (
    <>
      <MoleculeCheckboxGroup
        isRadio
        isChecked={form.type === type}
        inpLabel={label}
        marginBottom={16}
        onPress={() => change(chooseType(form, type))}
      />
      {form.type === type && fields}
    </>
  );

  return (
    <MoleculeBottomDrawer
      {...drawer}
      hasOwnScroll
      modalTitle={form.customer_gstin ? parties.edit_gstin_detail : parties.add_gstin_detail}
    >
      <DrawerForm action={ovStrings.btn_save} onPress={save}>
        <AtomText text={texts.business_gst_note} theme="headline_5" marginBottom={16} />
        <View role="radiogroup">
          {choice(GstRegistrationType.gstRegistered, texts.gst_registered)}
          {choice(GstRegistrationType.ucs, texts.under_composition_scheme)}
          {choice(GstRegistrationType.nonGstRegistered, texts.non_gst_registered)}
        </View>
      </DrawerForm>
      <AtomSnackbar {...snackbar} />
    </MoleculeBottomDrawer>
  );
}

const styles = StyleSheet.create({ fields: { paddingLeft: 38 } });
