/*
 * Loads the payment accounts for a query and hands the tapped one to `onSelect`. Until there is
 * data, a failure, a skeleton or an empty space stands in for the list. Adding an account goes
 * from the button to the drawer for its type and from there to the form, which is given the route
 * to return to.
 */
import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';

import { getPaymentAccounts, type PaymentAccountsQuery } from '@/api/payments';
import { AtomButton } from '@/components/AtomButton';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useLoaded } from '@/core/hooks/useLoaded';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { isPermissionAllowed } from '@/core/values';
import type { RouteName } from '@/navigation/stackRoutes';
import { useAppSelector } from '@/store';
import type { PaymentAccount } from '@/store/cashAndBank';

import { CardBankDetail } from './CardBankDetail';
import { DrawerSelectAccountType, openAccountForm } from './DrawerSelectAccountType';

type Props = {
  query: PaymentAccountsQuery;
  onSelect: (account: PaymentAccount) => void;
  /** Is marked. That of a saved payment stays among the others when it was deleted since, so that the payment can. */
  formerAccount?: PaymentAccount;
  /** The route to which the form for a new account leads back; without it none can be added. */
  accountFormReturnsTo?: RouteName;
  onLeave?: () => void;
};

/** Neither a cheque nor a note has an id. */
const keyOf = ({ business_payment_account_id: id, payment_account_display_name: name }: PaymentAccount) => `${id || ''} ${name}`;

/** The accounts from or into which something can be paid, and the way to add another one. */
export function AccountList({ query, onSelect, formerAccount, accountFormReturnsTo, onLeave }: Props) {
  // Loading again on focus brings in an account that was added in the form meanwhile.
  const { data, failure, isSlow, tryAgain } = useLoaded(getPaymentAccounts, query, { reloadsOnFocus: true });
  const [asksForType, setAsksForType] = useState(false);
  // The state is not used by the selector, but passing through it has the permission asked again
  // when the store changes.
  const mayAdd = useAppSelector(() => isPermissionAllowed('cash_and_bank_view'));

  // Compared with undefined, so that a failure with an empty message still offers another try.
  if (failure !== undefined) return <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />;
  // A quick answer shows no skeleton; the empty space keeps some height until then.
  if (!data) return isSlow ? <AtomSkeletonLoader type="list" length={4} fixedHeight={320} /> : <View style={styles.waiting} />;

  const accounts = data.payment_accounts ?? [];
  const formerId = formerAccount?.business_payment_account_id;
  // With accounts 3 and 5 and a former account 9, the list becomes 3, 5, 9. A former account
  // without an id never counts as gone, since there is no id to look for.
  const isGone = Boolean(formerId) && !accounts.some((account) => account.business_payment_account_id === formerId);

  const addLabel = ovStrings.more.cashAndBank.add_account;
  const addButton = (
    <View style={styles.add}>
      <AtomButton
        title={` +  ${addLabel}`}
        state="dotted"
        borderColor={themeColors.secondary}
        fontProperty={{ customStyle: { color: themeColors.secondary, fontFamily: themeFontFamily.semi_bold } }}
        onPress={() => setAsksForType(true)}
      />
    </View>
  );
  return (
    <>
      <FlatList
        data={isGone ? [...accounts, formerAccount!] : accounts}
        keyExtractor={keyOf}
        renderItem={({ item }) => (
          <CardBankDetail
            item={item}
            isChosen={formerAccount && keyOf(item) === keyOf(formerAccount)}
            onPress={() => onSelect(item)}
          />
        )}
        ListFooterComponent={accountFormReturnsTo && mayAdd ? addButton : null}
        style={styles.list}
      />
      <DrawerSelectAccountType
        isModalVisible={asksForType}
        onCloseModal={() => setAsksForType(false)}
        onSave={(item) => {
          // The drawer is closed and the caller told through `onLeave` before the form opens.
          setAsksForType(false);
          onLeave?.();
          if (accountFormReturnsTo) openAccountForm(item, accountFormReturnsTo);
        }}
      />
    </>
  );
}

/**
 * The list is as high as its rows, and shrinks and scrolls when there is less room.
 */
const styles = StyleSheet.create({
  waiting: { minHeight: 160 },
  list: { flexGrow: 0, flexShrink: 1 },
  add: { padding: 16, paddingBottom: 32 },
});
