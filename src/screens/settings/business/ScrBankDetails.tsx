import { StyleSheet, View } from 'react-native';

import type { BankBranch } from '@/api/geography';
import { updateBusinessProfileRecord } from '@/api/settings';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { AccountNumberFields, AccountTypeChoice, BranchFields } from '@/components/bankAccount/BankAccountFields';
import { useBankBranch } from '@/components/bankAccount/useBankBranch';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { LoadedForm } from '@/components/party/LoadedForm';
import { useSnackbar } from '@/components/useSnackbar';
import { takeSavedProfile } from '@/core/businessProfile';
import { firstFailure, useForm, type Checks } from '@/core/hooks/useForm';
import { ovStrings } from '@/core/strings';
import { checkValidField } from '@/core/values';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';

import { getProfileAndInvoice, type ProfileAndInvoice } from '../invoice/profileAndInvoice';
import { ShownOnInvoice } from '../invoice/ShownOnInvoice';
import { useInvoiceSaves } from '../invoice/useInvoiceSaves';
import { useFormSave } from '../useFormSave';
import type { BusinessRecord } from './profileForm';

const texts = ovStrings.more.invoiceInfo;

const formOf = (profile: BusinessRecord) => ({
  business_acc_no: profile.business_acc_no ?? '',
  confirm_business_acc_no: profile.business_acc_no ?? '',
  business_current_acc: profile.business_current_acc,
  business_acc_holder: profile.business_acc_holder ?? '',
  bank_branch_ifsc_code: profile.bank_branch_ifsc_code ?? '',
});
type Form = ReturnType<typeof formOf>;

const checks: Checks<Form> = [
  [({ business_acc_no }) => checkValidField(business_acc_no), 'Please fill Bank Account Number'],
  [({ confirm_business_acc_no }) => checkValidField(confirm_business_acc_no), 'Please fill Confirm Bank Account Number'],
  [({ business_acc_holder }) => checkValidField(business_acc_holder), 'Please fill Account Holder Name'],
  [({ bank_branch_ifsc_code }) => checkValidField(bank_branch_ifsc_code), 'Please fill Bank IFSC Code'],
  [
    ({ business_acc_no, confirm_business_acc_no }) => business_acc_no === confirm_business_acc_no,
    'Confirm Account Number does not match Account Number',
  ],
];

/** The account into which customers pay, as invoices name it. */
export const ScrBankDetails = () => (
  <LoadedForm title={texts.bank_detail} id={null} load={getProfileAndInvoice} recordOf={({ record }) => record}>
    {(record) => <BankForm {...record} />}
  </LoadedForm>
);

const branchOf = ({ bank_branch_ifsc_code, business_branch_id, bank_name, bank_branch_name }: BusinessRecord) =>
  bank_branch_ifsc_code && bank_name
    ? ({
        bank_branch_ifsc_code,
        bank_name,
        bank_branch_name: bank_branch_name ?? '',
        branch_id: business_branch_id ?? undefined,
      } satisfies BankBranch)
    : undefined;

function BankForm({ profile, invoice }: ProfileAndInvoice) {
  const { snackbar, ...messages } = useSnackbar();
  const isDistributor = useAppSelector((state) => !isRetailer(state.business.business));
  const { shown, choose } = useInvoiceSaves(invoice, messages);
  const { form, change, field } = useForm(formOf(profile));
  const { branch, isKnown, find, settled } = useBankBranch(messages.showFailure, branchOf(profile));
  const [isSaving, run] = useFormSave(messages);

  const enterIfsc = async (bank_branch_ifsc_code: string) => {
    change({ bank_branch_ifsc_code });
    const found = await find(bank_branch_ifsc_code);
    // Stored as the bank itself spells it.
    if (found) change({ bank_branch_ifsc_code: found.bank_branch_ifsc_code });
  };
  const save = () => {
    const problem = firstFailure(form, checks);
    if (problem) return messages.showFailure(problem);
    const { confirm_business_acc_no: _, ...account } = form;
    let saved: BusinessRecord = account;
    run({
      send: async () => {
        const found = await settled();
        const changes = {
          ...account,
          business_branch_id: found?.branch_id ?? null,
          bank_branch_ifsc_code: found?.bank_branch_ifsc_code ?? account.bank_branch_ifsc_code,
          business_bank_detail_upi: profile.business_bank_detail_upi,
        };
        saved = { ...changes, bank_name: found?.bank_name, bank_branch_name: found?.bank_branch_name };
        return updateBusinessProfileRecord(changes);
      },
      onSaved: () => takeSavedProfile(saved),
    });
  };

  return (
    <MoleculeScreen
      title={texts.bank_detail}
      helpSection={false}
      snackbar={snackbar}
      scrolls
      bottomButton={{ title: texts.btn_update, isLoading: isSaving, onPress: save }}
    >
      {isDistributor && (
        <ShownOnInvoice
          title={texts.bank_detail_in_invoice}
          isShown={shown.invoice_show_bank_det}
          onChoose={(invoice_show_bank_det) => choose({ invoice_show_bank_det })}
        />
      )}
      <View style={styles.form}>
        <AccountTypeChoice
          isCurrent={form.business_current_acc !== false}
          onChange={(business_current_acc) => change({ business_current_acc })}
        />
        <AccountNumberFields
          number={form.business_acc_no}
          confirmation={form.confirm_business_acc_no}
          onNumber={(business_acc_no) => change({ business_acc_no })}
          onConfirmation={(confirm_business_acc_no) => change({ confirm_business_acc_no })}
        />
        <AtomTextGroupInput
          componentTitle={texts.account_holder_name}
          inpPlaceholder={texts.account_holder_name}
          isRequired
          inpKeyboardType="default"
          {...field('business_acc_holder')}
        />
        <BranchFields
          ifsc={form.bank_branch_ifsc_code}
          onChange={(code) => void enterIfsc(code)}
          branch={branch}
          isKnown={isKnown}
        />
      </View>
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({ form: { padding: 16 } });
