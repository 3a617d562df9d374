/*
 * Form fields that the entry screens share: text fields for reference and remarks, a field that
 * opens an account choice, an amount and the pictures of slips. None of them holds state; the
 * value comes in through props and each change goes out through a callback. The text fields report
 * only the key they changed, so the owner has to merge it into its form. `AmountField` and `Slips`
 * also change what they offer by their props, down to a plain display.
 */
import { StyleSheet, View } from 'react-native';
import ChevronDown from 'lucide-react-native/icons/chevron-down';

import type { AccountTransaction } from '@/api/accountEntries';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { MoleculeImageCarouselUpload } from '@/components/MoleculeImageCarouselUpload';
import { ProofUpload } from '@/components/ProofUpload';
import { accountLabel } from '@/core/accountLabel';
import { themeColors } from '@/core/theme';
import { RUPEE_SYMBOL } from '@/core/values';
import type { ProofPicture } from '@/store/billPayment';
import type { PaymentAccount } from '@/store/cashAndBank';
import { Mode } from '@/store/modes';
import type { Amount } from '@/store/types';

type TextProps = {
  /**
   * The whole form comes in, though each field reads a single key of it.
   */
  form: AccountTransaction;
  isDisabled: boolean;
  /**
   * Gets the changed key alone, such as `{ transaction_utr }`; replacing the form with it would
   * lose the rest.
   */
  onChange: (changes: Partial<AccountTransaction>) => void;
};

export const ReferenceField = ({ form, isDisabled, onChange }: TextProps) => (
  <AtomTextGroupInput
    componentTitle="Txn Reference No or UTR"
    inpPlaceholder="Reference No"
    isOptional
    inpKeyboardType="default"
    isCapitalizedInput
    isDisabled={isDisabled}
    inpValue={form.transaction_utr}
    onChangeText={(transaction_utr) => onChange({ transaction_utr })}
  />
);

export const RemarksField = ({ form, isDisabled, onChange }: TextProps) => (
  <AtomTextGroupInput
    componentTitle="Transaction Remarks"
    inpPlaceholder="Enter Remarks Here"
    isOptional
    inpKeyboardType="default"
    isTitleCaseInput
    isDisabled={isDisabled}
    inpValue={form.transaction_remarks}
    onChangeText={(transaction_remarks) => onChange({ transaction_remarks })}
  />
);

/**
 * `onPress` is the only way out of this field: it has no `onChangeText`, and the text shown is
 * derived from `account` by `accountLabel`.
 */
type AccountProps = { title: string; placeholder: string; account: PaymentAccount; isDisabled: boolean; onPress: () => void };

/** The account that gets or gives, chosen from a drawer of its owner. */
export const AccountField = ({ title, placeholder, account, isDisabled, onPress }: AccountProps) => (
  <AtomTextGroupInput
    componentTitle={title}
    inpPlaceholder={placeholder}
    isRequired
    isDisabled={isDisabled}
    inpKeyboardType="default"
    isKeyboardOpenOnClick
    rightIcon={<ChevronDown size={24} color={themeColors.dark} />}
    inpValue={accountLabel(account)}
    onPress={onPress}
  />
);

/**
 * The keys are also the permitted values of `side` in `AmountProps`, so a new tint here becomes a
 * new side there.
 */
const tints = {
  credit: { label: 'CR', color: themeColors.greenDark, ground: themeColors.greenLightBackground },
  debit: { label: 'DR', color: themeColors.red, ground: themeColors.yellowBg1 },
};

type AmountProps = {
  title: string;
  value?: Amount;
  /** Whether the account gets or gives; neither between two accounts. */
  side?: keyof typeof tints;
  placeholder?: string;
  /**
   * Matters only together with `onChange`, since a field without that is disabled anyway.
   */
  isDisabled?: boolean;
  /** Without it the amount is only told. */
  onChange?: (text: string) => void;
};

export function AmountField({ title, value, side, placeholder, isDisabled, onChange }: AmountProps) {
  // Without a side this is `undefined`, and so are the colours and the label on the right.
  const tint = side && tints[side];
  return (
    <AtomTextGroupInput
      componentTitle={title}
      inpPlaceholder={placeholder}
      isRequired={onChange !== undefined}
      isDisabled={isDisabled || !onChange}
      inpKeyboardType={onChange ? 'numeric' : 'default'}
      decimals={onChange && 2}
      inputPrefix={onChange && RUPEE_SYMBOL}
      inpValue={value}
      onChangeText={onChange}
      inputColor={tint?.color}
      inputBorderColor={tint?.color}
      inputBackgroundColor={tint?.ground}
      rightLabel={tint?.label}
      rightLabelColor={tint?.color}
    />
  );
}

type SlipProps = {
  /**
   * Null and an empty list both show no carousel.
   */
  records?: ProofPicture[] | null;
  mode: Mode;
  /** Pictures can be added, but not taken away. */
  isKept?: boolean;
  heading: string;
  buttonTitle: string;
  /**
   * Takes a function of the old list instead of a new list, so that an added picture is appended
   * to what the owner holds at that time. The owner must hand in an array, even where `records` is
   * null, because the old list is spread.
   */
  onChange: (change: (records: ProofPicture[]) => ProofPicture[]) => void;
};

/** The bank's slips, and the way to add one. */
export const Slips = ({ records, mode, isKept, heading, buttonTitle, onChange }: SlipProps) => (
  <View style={styles.slips}>
    {mode !== Mode.view && (
      <ProofUpload heading={heading} buttonTitle={buttonTitle} onAdd={(picture) => onChange((old) => [...old, picture])} />
    )}
    {records && records.length > 0 ? (
      <MoleculeImageCarouselUpload
        images={records}
        image_key="transaction_record_image_url"
        mode={isKept ? undefined : mode}
        onImagesUpdated={(left) => onChange(() => left)}
      />
    ) : null}
  </View>
);

/**
 * The gap separates the upload from the carousel; in view mode the upload is left out and only the
 * carousel can remain.
 */
const styles = StyleSheet.create({ slips: { gap: 12, marginBottom: 16 } });
