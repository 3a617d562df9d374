/*
 * Draws the rows of the customer search: a customer, a patient, and the sale without a customer.
 * The first two build on the same row and the same caption of number, gender and age, and differ
 * in the fields they read and in their badges. A tap hands the whole found record to the owner; no
 * row keeps state.
 */
import { StyleSheet, View } from 'react-native';
import Banknote from 'lucide-react-native/icons/banknote';
import Building2 from 'lucide-react-native/icons/building-2';
import HeartPulse from 'lucide-react-native/icons/heart-pulse';
import UserRound from 'lucide-react-native/icons/user-round';

import type { FoundCustomer } from '@/api/customers';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { PartyBadge } from '@/components/party/PartyBadge';
import { PartyRow } from '@/components/party/PartyRow';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { isRetailer, type Business } from '@/store/business';
import type { Amount } from '@/store/types';

/** Each detail after the number brings its separator along, also where there is no number. */
const personLine = (mobileNumber?: string | null, gender?: string | null, age?: Amount) =>
  [mobileNumber, gender && ` | ${gender}`, age && ` | ${age}Y`].filter(Boolean).join('');

/**
 * The name given becomes the prop that holds the record: Row<'customer'> has `customer`,
 * Row<'patient'> has `patient`, each beside `business` and `onPress`. Both are a FoundCustomer, as
 * one record type carries the customer_ and the patient_ fields.
 */
type Row<Name extends string> = Record<Name, FoundCustomer> & {
  business: Business;
  onPress: (row: FoundCustomer) => void;
};

export function CustomerItem({ customer, business, onPress }: Row<'customer'>) {
  const { customer_gstin } = customer;
  // The kind of business decides the badge. For a retailer each customer has one, business or
  // individual. For others only a customer with a GSTIN has one, which names the kind of dealer;
  // without a GSTIN the row stays bare. The caption for 99001 45872, Male and 62 reads "99001
  // 45872 | Male | 62Y".
  return (
    <PartyRow
      name={customer.customer_name}
      tileColor={themeColors.sky}
      caption={personLine(customer.customer_mobile_number, customer.customer_gender, customer.customer_age_in_years)}
      onPress={() => onPress(customer)}
    >
      {isRetailer(business) ? (
        customer.customer_is_business ? (
          <PartyBadge icon={Building2} text={ovStrings.parties.business} detail={customer_gstin} />
        ) : (
          <PartyBadge icon={UserRound} text={ovStrings.parties.individual} />
        )
      ) : customer_gstin ? (
        <PartyBadge
          icon={Building2}
          text={customer.is_composition_dealer ? ovStrings.parties.composition_dealer : 'Regular Dealer'}
          detail={customer_gstin}
        />
      ) : null}
    </PartyRow>
  );
}

/**
 * Reads the patient_ fields, though onPress gets the same whole record as for a customer. The
 * badge marks the row as a patient for a retailer only; the heart icon is there for every
 * business.
 */
export const PatientItem = ({ patient, business, onPress }: Row<'patient'>) => (
  <PartyRow
    name={patient.patient_name}
    icon={HeartPulse}
    caption={personLine(patient.patient_mobile_number, patient.patient_gender, patient.patient_age_in_years)}
    onPress={() => onPress(patient)}
  >
    {isRetailer(business) && <PartyBadge icon={HeartPulse} text={ovStrings.bills.patient} />}
  </PartyRow>
);

/**
 * Stands for no record, so its onPress gets none, and it is laid out by hand instead of with
 * PartyRow.
 */
export const CashSaleItem = ({ onPress }: { onPress: () => void }) => (
  <AtomPressable onPress={onPress} style={styles.cashSale}>
    <View style={styles.texts}>
      <View style={styles.title}>
        <AtomText text="Cash or Counter Sale" theme="headline_3" />
        <Banknote size={20} color={themeColors.dark} />
      </View>
      <AtomText text="No need to add or select customer" theme="headline_5" />
    </View>
    <RowArrow />
  </AtomPressable>
);

/**
 * `flex: 1` on the texts gives them the width that is left, which pushes the arrow to the right
 * edge.
 */
const styles = StyleSheet.create({
  cashSale: {
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 8,
    backgroundColor: themeColors.yellowBg,
  },
  texts: { flex: 1 },
  title: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});
