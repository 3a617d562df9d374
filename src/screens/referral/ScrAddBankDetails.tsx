/*
 * Collects a bank account and a PAN, checks them and saves them as a payout account. The shared
 * bank account hook holds the account and its fields, while the PAN is kept here and joined to it
 * for the checks. Saving runs in a fixed order: check, settle the branch, send, confirm, then open
 * the referral screen.
 */
import { useState } from 'react';

import { timeOuts } from '@/api/apiEndpoints';
import { savePayoutAccount } from '@/api/referral';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import {
  AccountHolderField,
  AccountNumberFields,
  AccountTypeChoice,
  BranchFields,
} from '@/components/bankAccount/BankAccountFields';
import { accountIsFilled, numberIsConfirmed, useBankAccount, type BankAccount } from '@/components/bankAccount/useBankAccount';
import { FormScreen } from '@/components/FormScreen';
import { useBusy } from '@/core/hooks/useBusy';
import { firstFailure, type Checks } from '@/core/hooks/useForm';
import { useStay } from '@/core/hooks/useStay';
import { showFailure } from '@/core/messages';
import { checkValidField } from '@/core/values';
import { openRoute } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';

/**
 * The PAN's check stands after those for filled fields and before those for the confirmed number.
 */
const checks: Checks<BankAccount & { pan: string }> = [
  ...accountIsFilled,
  [({ pan }) => checkValidField(pan), 'Please fill PAN Number'],
  ...numberIsConfirmed,
];

/** The account to which referral earnings are paid out. */
export function ScrAddBankDetails() {
  const [pan, setPan] = useState('');
  const bank = useBankAccount();
  const stay = useStay();

  // Each failure returns early with its message, so the user stays on the form with what was
  // typed.
  const [isSaving, save] = useBusy(async () => {
    const { account } = bank;
    const problem = firstFailure({ ...account, pan }, checks);
    if (problem) return showFailure(problem);
    // Has to be awaited before the request is built, because branch_id comes from what it found.
    // If no branch was found, an empty id is sent.
    const { found } = await bank.settle();
    // An account type not chosen yet counts as current; just an explicit false is sent as not
    // current.
    const { statusCode, message } = await savePayoutAccount({
      bank_account_no: account.number,
      is_current_account: account.isCurrent !== false,
      bank_account_holder_name: account.holder,
      bank_branch_ifsc_code: account.ifsc,
      branch_id: found?.branch_id ?? '',
      pan,
    });
    if (statusCode !== 200) return showFailure(message);
    // The referral screen opens if stay resolves to true; otherwise the navigation is left out.
    if (await stay(timeOuts.successNavigationTimeout, 'Updated Successfully')) openRoute(MoreScreens.ScrReferral);
  });

  return (
    <FormScreen title="Add New Bank Account" action="Save Detail" isSaving={isSaving} onSave={save}>
      <AccountNumberFields bank={bank} />
      <AccountTypeChoice bank={bank} />
      <AccountHolderField bank={bank} />
      <AtomTextGroupInput
        componentTitle="Pan Number"
        inpPlaceholder="Pan Number"
        isRequired
        inpKeyboardType="default"
        isCapitalizedInput
        maxCharacterCount={10}
        inpValue={pan}
        onChangeText={setPan}
      />
      <BranchFields bank={bank} />
    </FormScreen>
  );
}
