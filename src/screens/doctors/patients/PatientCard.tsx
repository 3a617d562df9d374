/*
 * Draws one patient as a pressable row and sets the customer's own entry apart by its background
 * and the absent arrow. Details that are missing drop out together with their separator, so no
 * mobile number, "Male" and an age of 30 give "Male | 30Y".
 */
import type { Patient } from '@/api/patients';
import { AtomText } from '@/components/AtomText';
import { PartyRow } from '@/components/party/PartyRow';
import { themeColors } from '@/core/theme';

/**
 * Without a relationship name this compares undefined with 'self', so the patient counts as
 * somebody else.
 */
export const isSelf = ({ relationship_name }: Patient) => relationship_name?.toLowerCase() === 'self';

/** What the patient is to the customer. Nobody is related to a business. */
const relationshipText = ({ patient_id, relationship_name }: Patient) => {
  // Comes first, so id 0 wins over whatever relationship the record names.
  if (patient_id === 0) return 'Customer Self';
  return relationship_name ? `Customer's ${relationship_name}` : ' ';
};

type Props = { patient: Patient; isOfBusiness?: boolean; onPress?: () => void };

export const PatientCard = ({ patient, isOfBusiness, onPress }: Props) => (
  <PartyRow
    name={patient.patient_name}
    caption={[patient.patient_mobile_number, patient.patient_gender, patient.patient_age && `${patient.patient_age}Y`]
      .filter(Boolean)
      .join(' | ')}
    color={isSelf(patient) ? themeColors.yellowBg : undefined}
    hasArrow={!isSelf(patient)}
    onPress={onPress}
  >
    {!isOfBusiness && <AtomText text={relationshipText(patient)} ellipsis theme="headline_5" />}
  </PartyRow>
);
