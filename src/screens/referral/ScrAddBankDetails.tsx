import { StyleSheet, View } from 'react-native';

import { savePayoutAccount } from '@/api/referral';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { AccountNumberFields, AccountTypeChoice, BranchFields } from '@/components/bankAccount/BankAccountFields';
import { useBankBranch } from '@/components/bankAccount/useBankBranch';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useSnackbar } from '@/components/useSnackbar';
import { useBusy } from '@/core/hooks/useBusy';
import { firstFailure, useForm, type Checks } from '@/core/hooks/useForm';
import { useStay } from '@/core/hooks/useStay';
import { ovStrings } from '@/core/strings';
import { checkValidField } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';

const NOTHING = {
  bank_account_no: '',
  confirm_bank_acc_no: '',
  is_current_account: true,
  bank_account_holder_name: '',
  pan: '',
  bank_branch_ifsc_code: '',
};
type Form = typeof NOTHING;

const checks: Checks<Form> = [
  [({ bank_account_no }) => checkValidField(bank_account_no), 'Please fill Bank Account Number'],
  [({ confirm_bank_acc_no }) => checkValidField(confirm_bank_acc_no), 'Please fill Confirm Bank Account Number'],
  [({ bank_account_holder_name }) => checkValidField(bank_account_holder_name), 'Please fill Account Holder Name'],
  [({ bank_branch_ifsc_code }) => checkValidField(bank_branch_ifsc_code), 'Please fill Bank IFSC Code'],
  [({ pan }) => checkValidField(pan), 'Please fill PAN Number'],
  [
    ({ bank_account_no, confirm_bank_acc_no }) => bank_account_no === confirm_bank_acc_no,
    'Confirm Account Number does not match Account Number',
  ],
];

/** The account to which referral earnings are paid out. */
export function ScrAddBankDetails() {
  const { invoiceInfo } = ovStrings.more;
  const { form, change, field } = useForm<Form>(NOTHING);
  const { snackbar, showSuccess, showFailure } = useSnackbar();
  const { branch, isKnown, find, settled } = useBankBranch(showFailure);
  const stay = useStay();

  const [isSaving, save] = useBusy(async () => {
    const problem = firstFailure(form, checks);
    if (problem) return showFailure(problem);
    const { confirm_bank_acc_no: _, ...account } = form;
    const branch_id = (await settled())?.branch_id ?? '';
    const { statusCode, message } = await savePayoutAccount({ ...account, branch_id });
    if (statusCode !== 200) return showFailure(message);
    showSuccess('Updated Successfully');
    if (await stay(1200)) openRoute(MoreScreens.ScrReferral);
  });

  return (
    <MoleculeScreen
      title="Add New Bank Account"
      helpSection={false}
      snackbar={snackbar}
      scrolls
      bottomButton={{ title: 'Save Detail', isLoading: isSaving, onPress: save }}
    >
      <View style={styles.form}>
        <AccountNumberFields
          number={form.bank_account_no}
          confirmation={form.confirm_bank_acc_no}
          onNumber={(bank_account_no) => change({ bank_account_no })}
          onConfirmation={(confirm_bank_acc_no) => change({ confirm_bank_acc_no })}
        />
        <AccountTypeChoice
          isCurrent={form.is_current_account}
          onChange={(is_current_account) => change({ is_current_account })}
        />
        <AtomTextGroupInput
          componentTitle={invoiceInfo.account_holder_name}
          inpPlaceholder={invoiceInfo.account_holder_name}
          isRequired
          inpKeyboardType="default"
          {...field('bank_account_holder_name')}
        />
        <AtomTextGroupInput
          componentTitle="Pan Number"
          inpPlaceholder="Pan Number"
          isRequired
          inpKeyboardType="default"
          isCapitalizedInput
          maxCharacterCount={10}
          {...field('pan')}
        />
        <BranchFields
          ifsc={form.bank_branch_ifsc_code}
          onChange={(bank_branch_ifsc_code) => {
            change({ bank_branch_ifsc_code });
            void find(bank_branch_ifsc_code);
          }}
          branch={branch}
          isKnown={isKnown}
        />
      </View>
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({ form: { padding: 16 } });
