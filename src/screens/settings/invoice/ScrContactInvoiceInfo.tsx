import { StyleSheet } from 'react-native';

import { getInvoiceSetting, type InvoiceSetting } from '@/api/settings';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { LoadedForm } from '@/components/party/LoadedForm';
import { takeSavedProfile } from '@/core/businessProfile';
import { ovStrings } from '@/core/strings';

import { useInvoiceForm } from './useInvoiceForm';

const texts = ovStrings.more.invoiceInfo;

/** How customers reach the business, as its invoices say. */
export const ScrContactInvoiceInfo = () => (
  <LoadedForm title={texts.contact_info} id={null} load={getInvoiceSetting} recordOf={({ invoice }) => invoice}>
    {(stored) => <ContactForm stored={stored} />}
  </LoadedForm>
);

function ContactForm({ stored }: { stored: InvoiceSetting }) {
  // The number is one with that of the profile, which reminders name.
  const { field, snackbar, isSaving, save } = useInvoiceForm(stored, {
    onSaved: ({ invoice_contact_number }) => {
      if (invoice_contact_number !== undefined) takeSavedProfile({ invoice_contact_number });
    },
  });
  return (
    <MoleculeScreen
      title={texts.contact_info}
      helpSection={false}
      snackbar={snackbar}
      scrolls
      contentStyle={styles.form}
      bottomButton={{ title: ovStrings.btn_save, isLoading: isSaving, onPress: save }}
    >
      <AtomText text={texts.contact_invoice_info_text} fontProperty={{ fontTheme: 'headline_4' }} marginBottom={24} />
      <AtomTextGroupInput
        componentTitle={texts.contact_number_customer}
        inpPlaceholder={texts.contact_number_customer_placeholder}
        isRequired
        inpKeyboardType="default"
        minCharacterCount={10}
        {...field('invoice_contact_number')}
      />
      <AtomTextGroupInput
        componentTitle={texts.contact_email_id}
        inpPlaceholder={texts.contact_email_id_placeholder}
        isRequired
        inpKeyboardType="default"
        {...field('invoice_email')}
      />
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({ form: { padding: 16 } });
