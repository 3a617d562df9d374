/*
 * Adds, shows and edits a bank account in one form, which `AccountRecord` draws once the record is
 * loaded. Typing an IFSC code clears the bank in the form and starts a look-up, whose answer is
 * merged back in. A new account shows its other fields and the save button only after a code of
 * full length. Saving checks the form, waits for the look-up, sends the account and leaves the
 * screen if the reply is 200. The look-up and the form are separate states, so changes to one have
 * to keep the other in step.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import dayjs from 'dayjs';

import { findBankBranch, type AccountDetail } from '@/api/accounts';
import { IFSC_LENGTH } from '@/api/geography';
import { AccountType } from '@/api/payments';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { fieldRows } from '@/components/inputs/fieldRows';
import { LABEL_FONT } from '@/components/inputs/FieldLabel';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { useBusy } from '@/core/hooks/useBusy';
import { firstFailure, type Checks } from '@/core/hooks/useForm';
import { useCodeLookUp, type LookedUp } from '@/core/hooks/useCodeLookUp';
import { useGivenForm } from '@/core/hooks/useGivenForm';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { RUPEE_SYMBOL } from '@/core/values';
import { MoreScreens } from '@/navigation/routes';
import { Mode } from '@/store/modes';

import { AccountFormScreen } from './AccountFormScreen';
import { AccountRecord, type AccountFormProps } from './AccountRecord';
import { IssuerBox } from './IssuerBox';
import { OpeningBalanceFields } from './OpeningBalanceFields';
import { useAccountReturn } from './useAccountReturn';
import { useAccountSave } from './useAccountSave';

const titles = { [Mode.add]: 'Add a Bank Account', [Mode.edit]: 'Edit a Bank Account', [Mode.view]: 'View a Bank Account' };

/**
 * A holder's name of blanks alone counts as missing. The account number needs no such trim, as it
 * is trimmed while it is typed.
 */
const checks: Checks<AccountDetail> = [
  [({ bank_branch_ifsc_code }) => Boolean(bank_branch_ifsc_code), 'Enter IFSC Code'],
  [({ bank_account_no }) => Boolean(bank_account_no), 'Enter Account No'],
  [({ account_holder_name }) => Boolean(account_holder_name?.trim()), 'Enter Account Holder Name'],
];

/**
 * Has three outcomes: a bank in `found`, a message in `failure`, or neither, when the code is too
 * short or the reply names no bank. The form tells the last two apart by the length of the code.
 */
async function findBank(ifsc: string): Promise<LookedUp<Partial<AccountDetail>>> {
  if (ifsc.length !== IFSC_LENGTH) return {};
  const { statusCode, data, message } = await findBankBranch(ifsc);
  if (statusCode !== 200) return { failure: message };
  // The reply calls the id `branch_id`, while the form and the save use `bank_branch_id`; without
  // the copy the account would be sent without its bank.
  return { found: data.bank_detail && { ...data.bank_detail, bank_branch_id: data.bank_detail.branch_id } };
}

export const ScrAddBankAccount = () => <AccountRecord title="Bank Account" form={BankAccountForm} />;

function BankAccountForm({ account, openedIn, fromScreen }: AccountFormProps) {
  const { invoiceInfo } = ovStrings.more;
  // Made once, so that a new account keeps the same starting object and date through every render.
  const [blank] = useState<AccountDetail>(() => ({
    is_current_bank_account: true,
    opening_balance_date: dayjs().format('YYYY-MM-DD'),
  }));
  const { form, change, field } = useGivenForm<AccountDetail>(account ?? blank);
  const [mode, setMode] = useState(openedIn);
  // True from the start for a saved account. It tells that a full code has been typed, not that a
  // bank was found, and is never set back, so the fields stay while the code is corrected.
  const [isFound, setIsFound] = useState(mode !== Mode.add);
  const { stepBack, finish } = useAccountReturn(fromScreen, MoreScreens.ScrAddBankAccount);
  const stay = useStay();
  const saveAccount = useAccountSave();
  const showOwnFailure = useOwnFailure(true);
  // Runs when a look-up has answered. What it found is merged over the form, which fills the
  // bank's name, branch and id together.
  const bank = useCodeLookUp(findBank, { code: form.bank_branch_ifsc_code ?? '' }, ({ found, failure }) => {
    if (failure !== undefined) showOwnFailure(failure);
    if (found) change(found);
  });
  // `void` makes the effect return nothing; React would take a returned value for its cleanup
  // function.
  useEffect(() => void trackMarketingEvent(MarketingEvent.CashAndBank_AddAccount_Added), []);

  const isNew = mode === Mode.add;
  const typeIfsc = (typed: string) => {
    const ifsc = typed.toUpperCase();
    // The same code again, perhaps only in small letters, must not go on: it would wipe a bank
    // that is already found.
    if (ifsc === form.bank_branch_ifsc_code) return;
    // The bank found before belongs to the code before, and so does the name that a new account has from it.
    change({
      bank_branch_ifsc_code: ifsc,
      bank_branch_id: undefined,
      bank_name: '',
      bank_branch_name: '',
      bank_image_url: '',
      ...(isNew && { payment_account_display_name: undefined }),
    });
    // Comes after the clearing, so that an answer fills the emptied fields and is not wiped by
    // them.
    bank.enter(ifsc);
    if (ifsc.length === IFSC_LENGTH) setIsFound(true);
  };

  // Works on the form as it was when the button was pressed. A failed check or a refused save
  // shows its message and leaves everything as typed.
  const [isSaving, save] = useBusy(async () => {
    const problem = firstFailure(form, checks);
    if (problem) return showFailure(problem);
    // A look-up may still be open, and this `form` will not see its answer. So the result is
    // awaited and laid over the form: pressed with no branch id yet, a save whose look-up finds
    // branch 2 sends 2. When nothing was found, the spread adds nothing and the form's own values
    // stay.
    const { payment_account_display_name, bank_branch_id } = { ...form, ...(await bank.settle()).found };
    const { statusCode, message } = await saveAccount({
      business_payment_account_id: form.business_payment_account_id,
      payment_account_type_id: AccountType.bank,
      payment_account_display_name,
      account_holder_name: form.account_holder_name,
      bank_branch_id,
      bank_account_no: form.bank_account_no,
      is_current_bank_account: form.is_current_bank_account ?? true,
      account_balance: form.account_balance,
      opening_balance: form.opening_balance,
      opening_balance_date: form.opening_balance_date,
      bank_branch_ifsc_code: form.bank_branch_ifsc_code,
      as_read: form.as_read,
      overwrite_warning: null,
    });
    if (statusCode !== 200) return showFailure(message);
    // Reached only after a 200; the screen is left once `stay` has resolved.
    finish(await stay(fromScreen ? 0 : 300, isNew ? 'Account Added Successfully' : 'Account Updated Successfully'));
  });

  const isViewed = mode === Mode.view;
  // The code is called invalid only if a look-up of full length has answered without a bank and
  // without a failure. While it runs, or when the request itself failed, nothing is known about
  // the code.
  const isIfscUnknown = bank.isAnswered && bank.code.length === IFSC_LENGTH && !bank.found && bank.failure === undefined;
  // A missing choice counts as a current account, here as in the save, so exactly one of the two
  // buttons is checked and the one shown is the one that is sent.
  const typeChoice = (label: string, isCurrent: boolean) => (
    <View style={fieldRows.half}>
      <MoleculeCheckboxGroup
        isRadio
        inpLabel={label}
        isDisabled={isViewed}
        isChecked={(form.is_current_bank_account ?? true) === isCurrent}
        onPress={() => change({ is_current_bank_account: isCurrent })}
      />
    </View>
  );
  // While an account is viewed, the code, type, number and holder are locked but the opening
  // balance is not, which is why the save button is offered in that mode too. Edit merely changes
  // the mode, so a balance typed before it is kept.
  return (
    <AccountFormScreen
      title={titles[mode]}
      mode={mode}
      onEdit={() => setMode(Mode.edit)}
      onBackPress={stepBack}
      save={isFound ? { title: isNew ? 'Add Account' : 'Update Account', isLoading: isSaving, onPress: () => save() } : undefined}
    >
      <AtomTextGroupInput
        componentTitle={invoiceInfo.ifsc_code}
        inpPlaceholder={invoiceInfo.ifsc_code}
        isRequired
        inpKeyboardType="default"
        isCapitalizedInput
        maxCharacterCount={IFSC_LENGTH}
        isDisabled={isViewed}
        incorrectTooltip={isIfscUnknown ? 'Please Add Valid IFSC' : undefined}
        inpValue={form.bank_branch_ifsc_code}
        onChangeText={typeIfsc}
      />
      {isFound && (
        <>
          <IssuerBox title="Bank & Branch" name={form.bank_name} footer={form.bank_branch_name} picture={form.bank_image_url} />
          <AtomText text={invoiceInfo.account_type} fontProperty={LABEL_FONT} marginBottom={12} />
          <View role="radiogroup" aria-label={invoiceInfo.account_type} style={[fieldRows.row, { marginBottom: 24 }]}>
            {typeChoice(invoiceInfo.current, true)}
            {typeChoice(invoiceInfo.savings, false)}
          </View>
          <AtomTextGroupInput
            componentTitle={invoiceInfo.bank_account_number}
            inpPlaceholder={`Enter ${invoiceInfo.bank_account_number}`}
            isRequired
            decimals={0}
            isDisabled={isViewed}
            inpValue={form.bank_account_no}
            onChangeText={(text) => change({ bank_account_no: text.trim() })}
          />
          <AtomTextGroupInput
            componentTitle={invoiceInfo.account_holder_name}
            inpPlaceholder={`Enter ${invoiceInfo.account_holder_name}`}
            isRequired
            inpKeyboardType="default"
            isTitleCaseInput
            isDisabled={isViewed}
            {...field('account_holder_name')}
          />
          <OpeningBalanceFields account={form} onChange={change} prefix={RUPEE_SYMBOL} />
        </>
      )}
    </AccountFormScreen>
  );
}
