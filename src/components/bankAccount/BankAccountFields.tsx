import { StyleSheet, View } from 'react-native';
import CircleCheck from 'lucide-react-native/icons/circle-check';

import type { BankBranch } from '@/api/geography';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { fieldRows } from '@/components/inputs/fieldRows';
import { LABEL_FONT } from '@/components/inputs/FieldLabel';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { IFSC_LENGTH } from './useBankBranch';

const { invoiceInfo } = ovStrings.more;

type NumberProps = {
  number: string;
  confirmation: string;
  onNumber: (number: string) => void;
  onConfirmation: (confirmation: string) => void;
};

/** The number of an account, typed twice. */
export const AccountNumberFields = ({ number, confirmation, onNumber, onConfirmation }: NumberProps) => (
  <>
    <AtomTextGroupInput
      componentTitle={invoiceInfo.bank_account_number}
      inpPlaceholder={invoiceInfo.bank_account_number}
      isRequired
      secureTextEntry
      decimals={0}
      inpValue={number}
      onChangeText={onNumber}
    />
    <AtomTextGroupInput
      componentTitle={invoiceInfo.confirm_bank_account_number}
      inpPlaceholder={invoiceInfo.bank_account_number}
      isRequired
      decimals={0}
      inpValue={confirmation}
      onChangeText={onConfirmation}
      rightIcon={
        confirmation !== '' && confirmation === number ? (
          <CircleCheck aria-label="Same number" size={20} color={themeColors.green} />
        ) : undefined
      }
    />
  </>
);

type TypeProps = { isCurrent: boolean; onChange: (isCurrent: boolean) => void };

export function AccountTypeChoice({ isCurrent, onChange }: TypeProps) {
  const choice = (label: string, value: boolean) => (
    <View style={fieldRows.half}>
      <MoleculeCheckboxGroup isRadio inpLabel={label} isChecked={isCurrent === value} onPress={() => onChange(value)} />
    </View>
  );
  return (
    <>
      <AtomText text={invoiceInfo.account_type} fontProperty={LABEL_FONT} marginBottom={12} />
      <View role="radiogroup" aria-label={invoiceInfo.account_type} style={[fieldRows.row, styles.choices]}>
        {choice(invoiceInfo.current, true)}
        {choice(invoiceInfo.savings, false)}
      </View>
    </>
  );
}

type BranchProps = {
  ifsc: string;
  onChange: (ifsc: string) => void;
  /** From `useBankBranch`. */
  branch?: BankBranch;
  isKnown: boolean;
};

/** The IFSC code with the bank and the branch that it names. */
export const BranchFields = ({ ifsc, onChange, branch, isKnown }: BranchProps) => (
  <>
    <AtomTextGroupInput
      componentTitle={invoiceInfo.ifsc_code}
      inpPlaceholder={invoiceInfo.ifsc_code}
      isRequired
      inpKeyboardType="default"
      maxCharacterCount={IFSC_LENGTH}
      isCorrect={isKnown}
      inpValue={ifsc}
      onChangeText={onChange}
    />
    {ifsc !== '' && (
      <View style={styles.branch}>
        <Fact label="Bank Name" value={branch?.bank_branch_name && branch.bank_name} />
        <Fact label="Branch Name" value={branch?.bank_branch_name} />
      </View>
    )}
  </>
);

const Fact = ({ label, value }: { label: string; value?: string }) => (
  <View style={styles.fact}>
    <AtomText text={label} theme="headline_4" customStyles={styles.label} />
    <AtomText text={value} theme="headline_4" textAlign="right" numberOfLines={2} customStyles={styles.value} />
  </View>
);

const styles = StyleSheet.create({
  choices: { marginBottom: 24 },
  branch: { gap: 4, padding: 12, borderRadius: 8, backgroundColor: themeColors.gray7 },
  fact: { minHeight: 20, flexDirection: 'row', justifyContent: 'space-between', gap: 16 },
  label: { color: themeColors.gray4 },
  value: { flex: 1 },
});
