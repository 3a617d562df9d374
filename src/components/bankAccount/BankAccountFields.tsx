/*
 * Draws the parts of a bank account form as separate pieces that a screen can arrange as it likes.
 * They keep no state: each reads the one `bank` object and reports changes through its functions,
 * so pieces of the same form must get the same object. Most inputs spread what `field(name)`
 * returns after their fixed props, so on a clash `field` wins. The tick beside the repeated number
 * is written after the spread and wins in turn; it needs two equal entries that are not empty.
 */
import { StyleSheet, View } from 'react-native';
import CircleCheck from 'lucide-react-native/icons/circle-check';

import { IFSC_LENGTH } from '@/api/geography';
import { AtomText } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { fieldRows } from '@/components/inputs/fieldRows';
import { LABEL_FONT } from '@/components/inputs/FieldLabel';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import type { BankAccountForm } from './useBankAccount';

const { invoiceInfo } = ovStrings.more;

type Props = {
  /** From `useBankAccount`. */
  bank: BankAccountForm;
};

/** The number of an account, typed twice. */
export const AccountNumberFields = ({ bank: { account, field } }: Props) => (
  <>
    <AtomTextGroupInput
      componentTitle={invoiceInfo.bank_account_number}
      inpPlaceholder={invoiceInfo.bank_account_number}
      isRequired
      secureTextEntry
      decimals={0}
      {...field('number')}
    />
    <AtomTextGroupInput
      componentTitle={invoiceInfo.confirm_bank_account_number}
      inpPlaceholder={invoiceInfo.bank_account_number}
      isRequired
      decimals={0}
      {...field('confirmation')}
      rightIcon={
        account.confirmation !== '' && account.confirmation === account.number ? (
          <CircleCheck aria-label="Same number" size={20} color={themeColors.green} />
        ) : undefined
      }
    />
  </>
);

/** While nothing is known it is a current account. */
export function AccountTypeChoice({ bank: { account, change } }: Props) {
  // Anything but `false` counts as current: undefined gives true, which equals the first choice's
  // `true` and not the second's `false`. The default is merely shown; `isCurrent` stays unset
  // until a choice is pressed.
  const choice = (label: string, isCurrent: boolean) => (
    <View style={fieldRows.half}>
      <MoleculeCheckboxGroup
        isRadio
        inpLabel={label}
        isChecked={(account.isCurrent !== false) === isCurrent}
        onPress={() => change({ isCurrent })}
      />
    </View>
  );
  // The group carries the label again for screen readers, as the visible text above stands outside
  // it.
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

export const AccountHolderField = ({ bank: { field } }: Props) => (
  <AtomTextGroupInput
    componentTitle={invoiceInfo.account_holder_name}
    inpPlaceholder={invoiceInfo.account_holder_name}
    isRequired
    inpKeyboardType="default"
    {...field('holder')}
  />
);

/** The IFSC code with the bank and the branch that it names. */
export const BranchFields = ({ bank: { account, enterIfsc, branch, isUnknown } }: Props) => (
  <>
    <AtomTextGroupInput
      componentTitle={invoiceInfo.ifsc_code}
      inpPlaceholder={invoiceInfo.ifsc_code}
      isRequired
      inpKeyboardType="default"
      maxCharacterCount={IFSC_LENGTH}
      isCorrect={!isUnknown}
      inpValue={account.ifsc}
      onChangeText={enterIfsc}
    />
    {account.ifsc !== '' && (
      <View style={styles.branch}>
        <Fact label="Bank Name" value={branch?.bank_branch_name && branch.bank_name} />
        <Fact label="Branch Name" value={branch?.bank_branch_name} />
      </View>
    )}
  </>
);

/**
 * One line of what the IFSC code stands for, shown from the first character typed. Until a branch
 * is known the value is undefined and the label stands alone. The bank's name is held back unless
 * the branch has a name too, so a bank never appears without its branch.
 */
const Fact = ({ label, value }: { label: string; value?: string }) => (
  <View style={styles.fact}>
    <AtomText text={label} theme="headline_4" customStyles={styles.label} />
    <AtomText text={value} theme="headline_4" textAlign="right" numberOfLines={2} customStyles={styles.value} />
  </View>
);

/**
 * The least height of a `fact` holds its row open while there is no value, and `flex: 1` gives the
 * value the width that the label leaves, for up to two lines.
 */
const styles = StyleSheet.create({
  choices: { marginBottom: 24 },
  branch: { gap: 4, padding: 12, borderRadius: 8, backgroundColor: themeColors.gray7 },
  fact: { minHeight: 20, flexDirection: 'row', justifyContent: 'space-between', gap: 16 },
  label: { color: themeColors.gray4 },
  value: { flex: 1 },
});
