import { StyleSheet, View } from 'react-native';

import { BillFact } from '@/components/bill/BillFact';
import { BillNumber } from '@/components/bill/BillNumber';
import { HintBand } from '@/components/HintBand';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { ovStrings } from '@/core/strings';
import { useAppSelector } from '@/store';

/** The head of a saved purchase: its document, and who sent it. */
export function PurchaseFacts() {
  const { bills, parties } = ovStrings;
  const detail = useAppSelector(({ addPurchase }) => addPurchase.purchase_detail);
  const distributor = useAppSelector(({ addPurchase }) => addPurchase.distributor_detail);
  return (
    <>
      <BillFact label={parties.purchase_type} value={detail.purchase_is_challan ? bills.delivery_challan : bills.invoice} />
      <HintBand text={parties.purchase_details} />
      <BillFact
        label={parties.purchase_invoice_with_gst}
        value={detail.purchase_with_gst ? parties.with_gst : parties.without_gst}
      />
      <View style={styles.top} />
      {/* A distributor's number can be long, and nobody can scroll in a field that is disabled. */}
      <BillNumber
        number={{ isDisabled: true, isMultilineInput: true, inpValue: detail.purchase_invoice_no }}
        date={detail.purchase_invoice_date}
      />
      <BillFact
        hasRule
        label="Billing To"
        value={distributor.distributor_name}
        note={distributor.distributor_gstin}
        mark={<TagMedicineVerified isVerified={distributor.is_verified} />}
      />
    </>
  );
}

const styles = StyleSheet.create({ top: { height: 4 } });
