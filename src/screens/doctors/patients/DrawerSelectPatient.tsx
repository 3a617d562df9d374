import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import HeartPulse from 'lucide-react-native/icons/heart-pulse';

import type { CustomerDetails } from '@/api/customers';
import { convertPatientsToCustomers, deletePatient, searchPatients, type Patient } from '@/api/patients';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { SearchList } from '@/components/search/SearchList';
import { useBusy } from '@/core/hooks/useBusy';
import { useLatest } from '@/core/hooks/useLatest';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { useStay } from '@/core/hooks/useStay';
import { showFailure, useSuccess } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { SalesScreens } from '@/navigation/routes';
import type { Customer } from '@/store/customer';

import { DrawerAddPatient } from './DrawerAddPatient';
import { DrawerPatientActions } from './DrawerPatientActions';
import { isSelf, PatientCard } from './PatientCard';

type Props = {
  visible?: boolean;
  /** The customer's record, or the details that hold it. */
  selected_customer: Partial<CustomerDetails> | Customer;
  /** The route of the screen around. From a customer's profile patients are changed, from elsewhere one is picked. */
  baseScreen?: string;
  onPatientSelected?: (patient: Patient) => void;
  onClose: () => void;
  /** The customer has more or fewer patients now. Can come after the drawer has gone. */
  onCountChanged?: () => void;
};

/** The patients of a customer. */
export function DrawerSelectPatient({ visible, selected_customer, ...props }: Props) {
  const customer = ((selected_customer as Partial<CustomerDetails>).customer ?? selected_customer) as Customer;
  // A bill hands over the customer's record first and his details later: he is the same one.
  return visible ? <Patients key={customer.customer_id} customer={customer} {...props} /> : null;
}

const CONVERTED_PAUSE = 400;

type Opened = { drawer: 'form' | 'actions' | 'conversion'; patient: Patient };

function Patients({ customer, baseScreen, ...props }: Omit<Props, 'selected_customer'> & { customer: Customer }) {
  const { customer_id = 0, customer_is_business } = customer;
  const isFocused = useScreenFocus();
  const search = usePickerSearch((search_text) => searchPatients({ search_text, customer_id }), {
    scope: isFocused,
  });
  const latestSearch = useLatest(search);
  const [opened, setOpened] = useState<Opened | null>(null);
  const stay = useStay();
  const showSuccess = useSuccess();
  const close = () => setOpened(null);
  const frame = (drawer: Opened['drawer']) => ({ isModalVisible: opened?.drawer === drawer, onCloseModal: close });

  const showChange = () => {
    latestSearch.current.searchAgain();
    props.onCountChanged?.();
  };
  const [isDeleting, remove] = useBusy(async ({ patient_id, patient_name, as_read }: Patient) => {
    const { statusCode, message } = await deletePatient({ patient_id, patient_name, as_read, customer_id });
    if (statusCode !== 200) return showFailure(message);
    showSuccess('Patient Successfully Deleted');
    showChange();
  });
  const [isConverting, convert] = useBusy(async ({ patient_id }: Patient) => {
    const conversion = { converting_patients: [{ patient_id }], customer_id };
    const { statusCode, message } = await convertPatientsToCustomers(conversion);
    if (statusCode !== 200) return showFailure(message);
    props.onCountChanged?.();
    if (await stay(CONVERTED_PAUSE, 'Patient Added as Customer Successfully')) props.onClose();
  });

  const actionOf = (patient: Patient) => {
    if (baseScreen !== SalesScreens.ScrSaleViewCustomer) return () => props.onPatientSelected?.(patient);
    // The customer himself is changed in his own form.
    return isSelf(patient) ? undefined : () => setOpened({ drawer: 'actions', patient });
  };

  const isWaiting = search.isSlow || isDeleting || isConverting;
  const patient = opened?.patient;
  return (
    <>
      <MoleculeBottomDrawer
        isModalVisible
        isFullHeight
        hasOwnScroll
        modalTitle={ovStrings.bills.select_patient}
        onCloseModal={props.onClose}
      >
        <View style={styles.content}>
          <SearchList
            search={{ ...search, isSlow: isWaiting }}
            placeholder={ovStrings.bills.search_customer_placeholder}
            autoFocus={isFocused}
            rows={search.shown.hasFailed ? [] : search.shown.data.patients}
            keyOf={(row) => row.patient_id ?? 0}
            renderRow={(row) => <PatientCard patient={row} isOfBusiness={customer_is_business} onPress={actionOf(row)} />}
            emptyText={ovStrings.bills.no_patient_found}
            emptyIcon={HeartPulse}
            add={{ text: 'Add new Patient', onPress: () => setOpened({ drawer: 'form', patient: {} }) }}
          />
        </View>
      </MoleculeBottomDrawer>
      {opened && patient ? (
        <>
          <DrawerPatientActions
            {...frame('actions')}
            heading="Select an Action"
            onEdit={() => setOpened({ drawer: 'form', patient })}
            onConvert={() => setOpened({ drawer: 'conversion', patient })}
            onDelete={() => {
              close();
              remove(patient);
            }}
          />
          <MoleculeConfirmationDrawer
            {...frame('conversion')}
            confirmationDescription={`"${patient.patient_name ?? ''}" will be Added as Customer After this Operation`}
            cancelText="Decline"
            confirmationText="Proceed"
            onDelete={() => {
              close();
              convert(patient);
            }}
          />
          {opened.drawer === 'form' && (
            <DrawerAddPatient
              selected_customer={customer}
              selected_patient={patient}
              onClose={(isSaved) => {
                // A late answer must not close the form of the next patient.
                setOpened((now) => (now === opened ? null : now));
                if (isSaved) showChange();
              }}
            />
          )}
        </>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({ content: { flex: 1 } });
