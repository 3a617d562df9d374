import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import MapPin from 'lucide-react-native/icons/map-pin';
import Percent from 'lucide-react-native/icons/percent';
import UserRound from 'lucide-react-native/icons/user-round';

import { searchPatients, searchRelationships, syncPatient, type Patient } from '@/api/patients';
import { AtomButton } from '@/components/AtomButton';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DrawerAddAddress } from '@/components/DrawerAddAddress';
import { HintBand } from '@/components/HintBand';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { DrawerAddGenderAge } from '@/components/party/DrawerAddGenderAge';
import { DrawerDefaultDiscount } from '@/components/party/DrawerDefaultDiscount';
import { PickerSheet } from '@/components/search/PickerSheet';
import { TransactionAdditionalInfo } from '@/components/TransactionAdditionalInfo';
import { personDeed, readAmong } from '@/core/deeds/saveDeed';
import { useDeed } from '@/core/deeds/useDeed';
import { useBusy } from '@/core/hooks/useBusy';
import { useForm } from '@/core/hooks/useForm';
import { showFailure } from '@/core/messages';
import { useRefusal } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { readAmount } from '@/core/values/money';
import type { Customer } from '@/store/customer';

import { ageText, fromPerson, patientRequest, toPerson } from './patientForm';

type Props = {
  selected_customer: Customer;
  /** The patient to change, or an empty record for a new one. Read at the opening only. */
  selected_patient: Patient;
  onClose: (isSaved?: boolean) => void;
};

type Detail = 'relationship' | 'gender' | 'discount' | 'address';

export function DrawerAddPatient({ selected_customer: customer, selected_patient, onClose }: Props) {
  const { bills, parties, stock } = ovStrings;
  const isNew = !selected_patient.patient_id;
  const { form, change, field } = useForm<Patient>(
    isNew ? { ...selected_patient, patient_address: customer.customer_address } : selected_patient,
    useRefusal('discounts') ? 'patient_discount' : undefined,
  );
  const [drawer, setDrawer] = useState<Detail | null>(null);
  const close = () => setDrawer(null);
  const frame = { isModalVisible: true, onCloseModal: close };

  const addOnce = useDeed({
    kind: `patient of ${customer.customer_id}`,
    ...personDeed('Patient', (typed: Parameters<typeof syncPatient>[0]) => ({
      name: typed.patient_name,
      mobile: typed.patient_mobile_number,
    })),
    add: syncPatient,
    read: ({ patient_id }) =>
      readAmong(searchPatients({ search_text: '', customer_id: customer.customer_id ?? 0 }), { patient_id }),
    change: ({ patient_id }, patient) => syncPatient({ ...patient, patient_id }),
  });

  const [isSaving, save] = useBusy(async () => {
    if (!form.patient_name?.trim()) return showFailure('Please enter patient name');
    const request = { customer_id: customer.customer_id ?? 0, ...patientRequest(form) };
    const { statusCode, message, answer } = await (isNew ? addOnce : syncPatient)(request);
    if (statusCode === 200) onClose(true);
    else if (!answer) showFailure(message || 'Some Error Occured! Please try again.');
  });

  return (
    <>
      <MoleculeBottomDrawer
        isModalVisible
        isFullHeight
        modalTitle={bills.add_patient}
        onCloseModal={() => onClose()}
        footer={
          <View style={styles.bottom}>
            <AtomButton
              state="primary"
              title={isNew ? ovStrings.btn_save : ovStrings.btn_update}
              isLoading={isSaving}
              onPress={save}
            />
          </View>
        }
      >
        <HintBand text={stock.fill_details_note} />
        <View style={styles.fields}>
          <AtomTextGroupInput
            componentTitle={parties.customer_name}
            inpKeyboardType="default"
            isDisabled
            inpValue={customer.customer_name}
          />
          <AtomTextGroupInput
            componentTitle={parties.patient_name}
            inpPlaceholder={parties.enter_name}
            inpKeyboardType="default"
            isTitleCaseInput
            isRequired
            {...field('patient_name')}
          />
          <AtomTextGroupInput
            componentTitle={parties.mobile_number}
            inpPlaceholder={parties.enter_mobile_number}
            maxCharacterCount={10}
            {...field('patient_mobile_number')}
          />
          {!customer.customer_is_business && (
            <AtomTextGroupInput
              componentTitle={parties.relationship_with_customer}
              inpPlaceholder={parties.relationship_with_customer}
              isKeyboardOpenOnClick
              inpValue={form.relationship_name}
              rightIcon={<ChevronDown size={24} color={themeColors.dark} />}
              onPress={() => setDrawer('relationship')}
            />
          )}
        </View>
        <HintBand text={parties.addition_info} />
        <TransactionAdditionalInfo
          leftIcon={<UserRound size={24} color={themeColors.dark} />}
          infoTitle={parties.gender_age}
          addedInformation={[
            { label: ovStrings.gender, value: form.patient_gender },
            { label: ovStrings.age, value: ageText(form) },
          ]}
          onPressTitleRow={() => setDrawer('gender')}
        />
        <TransactionAdditionalInfo
          leftIcon={<Percent size={24} color={themeColors.dark} />}
          infoTitle={parties.discount}
          addedInformation={[
            {
              label: parties.default_discount,
              value: readAmount(form.patient_discount) ? `${form.patient_discount}%` : undefined,
            },
            { label: parties.reference_no, value: form.patient_reference_no },
          ]}
          onPressTitleRow={() => setDrawer('discount')}
        />
        <TransactionAdditionalInfo
          leftIcon={<MapPin size={24} color={themeColors.dark} />}
          infoTitle={parties.address}
          addedInformation={[form.patient_address]}
          onPressTitleRow={() => setDrawer('address')}
        />
        <View style={styles.end} />
      </MoleculeBottomDrawer>

      {!customer.customer_is_business && (
        <PickerSheet
          visible={drawer === 'relationship'}
          isKept
          title="Select Relationship"
          placeholder="Search Relations"
          load={searchRelationships}
          rowsOf={(data) => data.relationship}
          idOf={(row) => row.relationship_id}
          nameOf={(row) => row.relationship_name}
          givenId={form.relationship_id ?? undefined}
          failuresAre="noted"
          onClose={close}
          onPress={({ relationship_id, relationship_name }) => {
            change({ relationship_id, relationship_name });
            close();
          }}
        />
      )}
      {drawer === 'gender' && (
        <DrawerAddGenderAge {...frame} customer={toPerson(form)} onSaveCustomer={(person) => change(fromPerson(person))} />
      )}
      {drawer === 'discount' && (
        <DrawerDefaultDiscount
          {...frame}
          customer={{ customer_discount: form.patient_discount, customer_reference_no: form.patient_reference_no }}
          onSaveCustomer={({ customer_discount, customer_reference_no }) =>
            change({ patient_discount: customer_discount, patient_reference_no: customer_reference_no })
          }
        />
      )}
      {drawer === 'address' && (
        <DrawerAddAddress
          {...frame}
          data={{ address_line: form.patient_address }}
          show_only_address_line
          onSave={({ address_line }) => change({ patient_address: address_line })}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  fields: { paddingHorizontal: 16, paddingTop: 16 },
  end: { height: 16 },
  bottom: {
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderTopWidth: 1,
    borderTopColor: themeColors.gray2,
    backgroundColor: themeColors.light,
  },
});
