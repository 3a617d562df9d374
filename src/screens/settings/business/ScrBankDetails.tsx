/*
 * Loads the business profile together with the invoice settings and edits the bank account among
 * them. The account fields share one `bank` object built on `useBankAccount`, and the save reads
 * the same object. A save checks the typed account, waits for `bank.settle()` to name the branch,
 * sends the changes and then hands the saved values to `takeSavedProfile`. Whether invoices show
 * the account is chosen through `useInvoiceSaves` and does not wait for the button.
 */
import type { BusinessRecord } from '@/api/business';
import { updateBusinessProfileRecord, type ProfileChanges } from '@/api/settings';
import {
  AccountHolderField,
  AccountNumberFields,
  AccountTypeChoice,
  BranchFields,
} from '@/components/bankAccount/BankAccountFields';
import { accountIsFilled, numberIsConfirmed, useBankAccount } from '@/components/bankAccount/useBankAccount';
import { FormScreen } from '@/components/FormScreen';
import { takeSavedProfile } from '@/core/businessProfile';
import { firstFailure } from '@/core/hooks/useForm';
import { showFailure } from '@/core/messages';
import { useRefusal } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { useAppSelector } from '@/store';
import { isRetailer } from '@/store/business';

import { getProfileAndInvoice, type ProfileAndInvoice } from '../invoice/profileAndInvoice';
import { ShownOnInvoice } from '../invoice/ShownOnInvoice';
import { useInvoiceSaves } from '../invoice/useInvoiceSaves';
import { LoadedSettings } from '../LoadedSettings';
import { useFormSave } from '../useFormSave';

const texts = ovStrings.more.invoiceInfo;

/** The account into which customers pay, as invoices name it. */
export const ScrBankDetails = () => (
  <LoadedSettings title={texts.bank_detail} load={getProfileAndInvoice} recordOf={({ record }) => record}>
    {(record) => <BankForm {...record} />}
  </LoadedSettings>
);

/**
 * The confirmation starts equal to the stored number, so an account that nobody touches need not
 * be typed again. A branch is given only when an IFSC is stored: its missing names become empty
 * text, and a null id becomes undefined.
 */
const accountOf = (profile: BusinessRecord) => ({
  account: {
    number: profile.business_acc_no ?? '',
    confirmation: profile.business_acc_no ?? '',
    isCurrent: profile.business_current_acc,
    holder: profile.business_acc_holder ?? '',
    ifsc: profile.bank_branch_ifsc_code ?? '',
  },
  branch: profile.bank_branch_ifsc_code
    ? {
        branch_id: profile.business_branch_id ?? undefined,
        bank_branch_ifsc_code: profile.bank_branch_ifsc_code,
        bank_name: profile.bank_name ?? '',
        bank_branch_name: profile.bank_branch_name ?? '',
      }
    : undefined,
});

function BankForm({ profile, invoice }: ProfileAndInvoice) {
  const isDistributor = useAppSelector((state) => !isRetailer(state.business.business));
  const { shown, choose } = useInvoiceSaves(invoice);
  const typed = useBankAccount(accountOf(profile));
  // Shown and stored as the bank itself spells its code.
  const ifsc = typed.branch?.bank_branch_ifsc_code ?? typed.account.ifsc;
  // Fields and save both read this object. If `abcd0000001` is typed and the branch found spells
  // it `ABCD0000001`, the second form is shown and checked.
  const bank = { ...typed, account: { ...typed.account, ifsc } };
  const refusal = useRefusal('manager');
  const [isSaving, run] = useFormSave();

  const save = () => {
    const { account } = bank;
    const problem = firstFailure(account, [...accountIsFilled, ...numberIsConfirmed]);
    if (problem) return showFailure(problem);
    // Filled inside `send` and read by `onSaved`, because the names of the bank and branch are
    // known only after `settle`.
    let saved: BusinessRecord = {};
    run({
      send: async () => {
        const { found } = await bank.settle();
        // Without a branch the id is sent as null, so that no id of an earlier branch stays beside
        // the new code, and the code goes out as it stands in the form. The UPI value is passed on
        // unchanged from the loaded profile.
        const changes: ProfileChanges = {
          business_acc_no: account.number,
          business_current_acc: account.isCurrent,
          business_acc_holder: account.holder,
          business_branch_id: found?.branch_id ?? null,
          bank_branch_ifsc_code: found?.bank_branch_ifsc_code ?? account.ifsc,
          business_bank_detail_upi: profile.business_bank_detail_upi,
        };
        // The two names are not part of what is sent, but the profile kept in the app needs them
        // beside the new code.
        saved = { ...changes, bank_name: found?.bank_name, bank_branch_name: found?.bank_branch_name };
        return updateBusinessProfileRecord(profile, changes);
      },
      onSaved: () => takeSavedProfile(saved),
    });
  };

  return (
    <FormScreen
      title={texts.bank_detail}
      refusal={refusal}
      action={texts.btn_update}
      isSaving={isSaving}
      onSave={save}
      head={
        isDistributor && (
          <ShownOnInvoice
            title={texts.bank_detail_in_invoice}
            isShown={shown.invoice_show_bank_det}
            onChoose={(invoice_show_bank_det) => choose({ invoice_show_bank_det })}
          />
        )
      }
    >
      <AccountTypeChoice bank={bank} />
      <AccountNumberFields bank={bank} />
      <AccountHolderField bank={bank} />
      <BranchFields bank={bank} />
    </FormScreen>
  );
}
