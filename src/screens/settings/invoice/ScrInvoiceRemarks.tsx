/*
 * Lets the user edit the four remark lines of an invoice. The loaded invoice settings reach the
 * form as one record, useInvoiceForm supplies the binding for the fields along with the saving,
 * and the table of lines decides which members are edited and in what order.
 */
import { getInvoiceSetting, type InvoiceSetting } from '@/api/settings';
import { FormScreen } from '@/components/FormScreen';
import { HintBand } from '@/components/HintBand';
import { FormFields } from '@/components/inputs/FormFields';
import { ovStrings } from '@/core/strings';

import { LoadedSettings } from '../LoadedSettings';
import { useInvoiceForm } from './useInvoiceForm';

const texts = ovStrings.more.invoiceInfo;

/**
 * The order here is the order on screen and also gives the numbers: the third entry, the offer for
 * the next visit, gets the header followed by 3. Moving an entry renumbers the titles but leaves
 * each text under its own member.
 */
const lines = [
  { member: 'invoice_remarks_note_for_customer', example: texts.note_for_customer_example_text },
  { member: 'invoice_remarks_return_policy', example: texts.return_policy_example_text },
  { member: 'invoice_remarks_offer_for_next_visit', example: texts.offer_for_next_visit_example_text },
  { member: 'invoice_remarks_dispute_jurisdiction', example: texts.dispute_jurisdiction_example_text },
] as const;

/** What every invoice says at its end. */
export const ScrInvoiceRemarks = () => (
  <LoadedSettings title={texts.invoice_remark} load={getInvoiceSetting} recordOf={({ invoice }) => invoice}>
    {(stored) => <RemarksForm stored={stored} />}
  </LoadedSettings>
);

function RemarksForm({ stored }: { stored: InvoiceSetting }) {
  const { field, isSaving, save } = useInvoiceForm(stored);
  return (
    <FormScreen
      title={texts.invoice_remark}
      action={ovStrings.btn_save}
      isSaving={isSaving}
      onSave={save}
      head={<HintBand text={texts.invoice_remark_text} />}
    >
      <FormFields
        field={field}
        fields={lines.map(({ member, example }, index) => ({
          name: member,
          componentTitle: `${texts.remarks_header} ${index + 1}`,
          inpPlaceholder: texts.remarks_placeholder,
          maxCharacterCount: 48,
          componentDescription: example,
        }))}
      />
    </FormScreen>
  );
}
