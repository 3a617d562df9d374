import { StyleSheet, View } from 'react-native';

import { getInvoiceSetting, type InvoiceSetting } from '@/api/settings';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { HintBand } from '@/components/HintBand';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { LoadedForm } from '@/components/party/LoadedForm';
import { ovStrings } from '@/core/strings';

import { useInvoiceForm } from './useInvoiceForm';

const texts = ovStrings.more.invoiceInfo;

const lines = [
  { member: 'invoice_remarks_note_for_customer', example: texts.note_for_customer_example_text },
  { member: 'invoice_remarks_return_policy', example: texts.return_policy_example_text },
  { member: 'invoice_remarks_offer_for_next_visit', example: texts.offer_for_next_visit_example_text },
  { member: 'invoice_remarks_dispute_jurisdiction', example: texts.dispute_jurisdiction_example_text },
];

/** What every invoice says at its end. */
export const ScrInvoiceRemarks = () => (
  <LoadedForm title={texts.invoice_remark} id={null} load={getInvoiceSetting} recordOf={({ invoice }) => invoice}>
    {(stored) => <RemarksForm stored={stored} />}
  </LoadedForm>
);

function RemarksForm({ stored }: { stored: InvoiceSetting }) {
  const { field, snackbar, isSaving, save } = useInvoiceForm(stored);
  return (
    <MoleculeScreen
      title={texts.invoice_remark}
      helpSection={false}
      snackbar={snackbar}
      scrolls
      bottomButton={{ title: ovStrings.btn_save, isLoading: isSaving, onPress: save }}
    >
      <HintBand text={texts.invoice_remark_text} />
      <View style={styles.form}>
        {lines.map(({ member, example }, index) => (
          <AtomTextGroupInput
            key={member}
            componentTitle={`${texts.remarks_header} ${index + 1}`}
            inpPlaceholder={texts.remarks_placeholder}
            inpKeyboardType="default"
            maxCharacterCount={48}
            componentDescription={example}
            {...field(member)}
          />
        ))}
      </View>
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({ form: { padding: 16 } });
