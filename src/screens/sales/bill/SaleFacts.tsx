/*
 * Lists the facts of a sale as rows that cannot be edited, read from the sale, customer, patient
 * and doctor in the store. The two flags decide which rows appear: a retailer sees the patient,
 * anyone else sees whether the sale is with GST, and the doctor is shown only for a sale to a
 * customer.
 */
import { StyleSheet, View } from 'react-native';

import { BillFact } from '@/components/bill/BillFact';
import { BillNumber } from '@/components/bill/BillNumber';
import { HintBand } from '@/components/HintBand';
import { ovStrings } from '@/core/strings';
import { useAppSelector } from '@/store';

/** The head of a saved sale: its document, and for whom it was. */
export function SaleFacts({ isRetailer, isForCustomer }: { isRetailer: boolean; isForCustomer: boolean }) {
  const { bills, parties } = ovStrings;
  const detail = useAppSelector(({ addSale }) => addSale.sale_detail);
  const customer = useAppSelector(({ addSale }) => addSale.customer_detail);
  const patient = useAppSelector(({ addSale }) => addSale.patient_detail);
  // The row needs a doctor_id that is neither missing nor 0. Boolean matters there: a bare 0
  // before && would be left among the children, and React Native cannot draw a number outside a
  // Text. A doctor without a registration number gets a dash.
  const doctor = useAppSelector(({ addSale }) => addSale.doctor_detail);
  // A known relationship is shown as it is. A named patient without one gets an empty note, and
  // where no patient is named the customer counts as the patient, hence 'Self'. The row below
  // falls back to the customer's name in the same way, and shows this note only if the customer
  // has a mobile number.
  const relationship = patient.relationship_name || (patient.patient_name ? '' : 'Self');

  return (
    <>
      <BillFact label={bills.sale_type} value={detail.sale_is_challan ? bills.delivery_challan : bills.invoice} />
      <HintBand text={bills.sale_details} />
      <View style={styles.top} />
      <BillNumber number={{ isDisabled: true, inpValue: detail.sale_invoice_no }} date={detail.sale_invoice_date} />
      <BillFact hasRule label={bills.billing_to} value={customer.customer_name} note={customer.customer_mobile_number} />
      {isRetailer && (
        <BillFact
          hasRule
          label={parties.patient_name}
          value={patient.patient_name || customer.customer_name}
          note={customer.customer_mobile_number ? relationship : undefined}
        />
      )}
      {Boolean(doctor.doctor_id) && isForCustomer && (
        <BillFact
          hasRule
          label={bills.prescribed_by}
          value={`Dr. ${doctor.doctor_name ?? ''}`}
          note={`Reg No. ${doctor.doctor_reg_no || '-'}`}
        />
      )}
      {!isRetailer && (
        <BillFact
          hasRule
          label={parties.sale_invoice_with_gst}
          value={detail.sale_with_gst ? parties.with_gst : parties.without_gst}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({ top: { height: 16 } });
