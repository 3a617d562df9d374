/*
 * Draws the opening balance and its date side by side, without keeping either: the values come
 * from `account`, and what is typed goes straight to `onChange`.
 */
import { View } from 'react-native';

import type { AccountDetail } from '@/api/accounts';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DateField } from '@/components/DateField';
import { fieldRows } from '@/components/inputs/fieldRows';
import { ovStrings } from '@/core/strings';

/**
 * `onChange` gets just the one field that was changed, such as `{ opening_balance }`, so the
 * parent has to merge it into its account and not replace the account with it. `prefix` stands
 * before the amount only.
 */
type Props = { account: AccountDetail; onChange: (changes: Partial<AccountDetail>) => void; prefix?: string };

/** What an account held, and on which day: an overdrawn one is below zero. */
export const OpeningBalanceFields = ({ account, onChange, prefix }: Props) => (
  <View style={fieldRows.row}>
    <View style={fieldRows.half}>
      <AtomTextGroupInput
        componentTitle={ovStrings.more.cashAndBank.opening_balance}
        isRequired
        isSigned
        decimals={2}
        inputPrefix={prefix}
        inpPlaceholder={ovStrings.more.cashAndBank.enter_account_balance}
        inpValue={account.opening_balance}
        onChangeText={(opening_balance) => onChange({ opening_balance })}
      />
    </View>
    <View style={fieldRows.half}>
      <DateField
        title={ovStrings.parties.balance_as_on_date}
        value={account.opening_balance_date}
        onChange={(opening_balance_date) => onChange({ opening_balance_date })}
      />
    </View>
  </View>
);
