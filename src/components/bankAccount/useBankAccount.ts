import { getIfscCodes, IFSC_LENGTH, type BankBranch } from '@/api/geography';
import { useCodeLookUp, type LookedUp } from '@/core/hooks/useCodeLookUp';
import { useForm, type Checks } from '@/core/hooks/useForm';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { checkValidField } from '@/core/values';

/** An account as it is typed, whatever its record calls the parts. */
export type BankAccount = {
  number: string;
  confirmation: string;
  /** False for a savings account. */
  isCurrent?: boolean | null;
  holder: string;
  ifsc: string;
};

const NOTHING: BankAccount = { number: '', confirmation: '', isCurrent: true, holder: '', ifsc: '' };

export const accountIsFilled: Checks<BankAccount> = [
  [({ number }) => checkValidField(number), 'Please fill Bank Account Number'],
  [({ confirmation }) => checkValidField(confirmation), 'Please fill Confirm Bank Account Number'],
  [({ holder }) => checkValidField(holder), 'Please fill Account Holder Name'],
  [({ ifsc }) => checkValidField(ifsc), 'Please fill Bank IFSC Code'],
];
export const numberIsConfirmed: Checks<BankAccount> = [
  [({ number, confirmation }) => number === confirmation, 'Confirm Account Number does not match Account Number'],
];

async function findBranch(code: string): Promise<LookedUp<BankBranch>> {
  if (code.length !== IFSC_LENGTH) return {};
  const { data, statusCode, message } = await getIfscCodes(code);
  return statusCode === 200 ? { found: data.ifsccodes?.[0] } : { failure: message };
}

/**
 * The form of a bank account, for the fields beside it. Money must not go to the branch of an earlier code: a save asks
 * `settle` for the branch.
 */
export function useBankAccount({ account: given = NOTHING, branch }: { account?: BankAccount; branch?: BankBranch } = {}) {
  const showOwnFailure = useOwnFailure(true);
  const { form, change, field } = useForm(given);
  const lookUp = useCodeLookUp(findBranch, { code: given.ifsc, found: branch }, ({ failure }) => {
    if (failure !== undefined) showOwnFailure(failure);
  });
  const { code: ifsc, found, failure, isAnswered } = lookUp;
  return {
    account: { ...form, ifsc },
    change,
    field,
    branch: found,
    isUnknown: isAnswered && ifsc.length === IFSC_LENGTH && !found && failure === undefined,
    enterIfsc: lookUp.enter,
    settle: lookUp.settle,
  };
}

export type BankAccountForm = ReturnType<typeof useBankAccount>;
