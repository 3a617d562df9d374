/*
 * Edits the phone number and email address that invoices give to customers. The stored invoice
 * setting is loaded first and then handed to `useInvoiceForm`, which supplies the field bindings,
 * the saving state and the save itself. The form adds one step of its own, which carries the
 * contact number over to the business profile.
 */
import { getInvoiceSetting, type InvoiceSetting } from '@/api/settings';
import { AtomText } from '@/components/AtomText';
import { FormScreen } from '@/components/FormScreen';
import { FormFields } from '@/components/inputs/FormFields';
import { takeSavedProfile } from '@/core/businessProfile';
import { ovStrings } from '@/core/strings';

import { LoadedSettings } from '../LoadedSettings';
import { useInvoiceForm } from './useInvoiceForm';

const texts = ovStrings.more.invoiceInfo;

/** How customers reach the business, as its invoices say. */
export const ScrContactInvoiceInfo = () => (
  <LoadedSettings title={texts.contact_info} load={getInvoiceSetting} recordOf={({ invoice }) => invoice}>
    {(stored) => <ContactForm stored={stored} />}
  </LoadedSettings>
);

function ContactForm({ stored }: { stored: InvoiceSetting }) {
  // The number is one with that of the profile, which reminders name.
  const { field, isSaving, save } = useInvoiceForm(stored, ({ invoice_contact_number }) => {
    // Undefined means that there is no number to take over, and passing it on could blank the one
    // in the profile. An empty text is not undefined and does go through. The email address stays
    // with the invoice setting.
    if (invoice_contact_number !== undefined) takeSavedProfile({ invoice_contact_number });
  });
  return (
    <FormScreen title={texts.contact_info} action={ovStrings.btn_save} isSaving={isSaving} onSave={save}>
      <AtomText text={texts.contact_invoice_info_text} fontProperty={{ fontTheme: 'headline_4' }} marginBottom={24} />
      <FormFields
        field={field}
        fields={[
          {
            name: 'invoice_contact_number',
            componentTitle: texts.contact_number_customer,
            inpPlaceholder: texts.contact_number_customer_placeholder,
            isRequired: true,
            minCharacterCount: 10,
          },
          {
            name: 'invoice_email',
            componentTitle: texts.contact_email_id,
            inpPlaceholder: texts.contact_email_id_placeholder,
            isRequired: true,
          },
        ]}
      />
    </FormScreen>
  );
}
