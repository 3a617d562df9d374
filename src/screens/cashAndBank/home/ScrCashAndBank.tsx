/*
 * Shows the till, the open cheques and the other accounts from one loaded summary, and starts what
 * can be done with them. The outer component settles the permission and the way back; the inner
 * one loads and draws. Pressing an account puts it into `selected`, which `useAccountActions`
 * works on and whose drawers are rendered at the end. The till's id is also copied from the
 * summary into the store. After a deletion the summary is loaded again.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Landmark from 'lucide-react-native/icons/landmark';
import Plus from 'lucide-react-native/icons/plus';

import { getAccountDetail, getAccountsSummary } from '@/api/accounts';
import { AccountType } from '@/api/payments';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText } from '@/components/AtomText';
import { HeaderLink } from '@/components/bill/HeaderLink';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { ViewPermission } from '@/components/ViewPermission';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useHeldParams } from '@/core/hooks/useHeldParams';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useParams } from '@/core/hooks/useParams';
import { useReturnedParams } from '@/core/hooks/useReturnedParams';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { useVisit } from '@/core/hooks/useVisit';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { useSuccess } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { forgetScreens, openRoute } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import { CardBankDetail, DrawerSelectAccountType } from '@/screens/payments';
import { store } from '@/store';
import { updateCashAndBankState, type PaymentAccount } from '@/store/cashAndBank';
import { Mode } from '@/store/modes';

import { useAccountActions } from '../accounts/useAccountActions';
import { FigureCard } from './FigureCard';

const texts = ovStrings.more.cashAndBank;

/** What lies in the till, the banks and the wallets. */
export function ScrCashAndBank() {
  // The test says which params are worth holding: those that name the screen from which the user
  // came.
  const { fromScreen } = useHeldParams<'ScrCashAndBank'>((params) => params.fromScreen !== undefined);
  // False means that there is no such screen and the step is not handled here. Otherwise the
  // earlier screen is opened first, then this one is removed from its stack, and true reports the
  // step as done.
  const stepBack = useBackStep(() => {
    if (!fromScreen) return false;
    openRoute(fromScreen);
    forgetScreens(RootStack.MoreStack, [MoreScreens.ScrCashAndBank]);
    return true;
  });
  return (
    <ViewPermission permission="cash_and_bank_view" title={texts.cash_and_bank_accounts} onBackPress={stepBack}>
      <Accounts onBackPress={stepBack} />
    </ViewPermission>
  );
}

/**
 * Stands apart from the permission check, so its hooks, loading included, belong to a component of
 * their own inside `ViewPermission`.
 */
function Accounts({ onBackPress }: { onBackPress: () => void }) {
  const visit = useVisit();
  const isInFront = useScreenFocus();
  const { data, failure, isSlow, tryAgain } = useLoaded(getAccountsSummary, visit);
  // An empty object means that no account is chosen, as for a new transaction from the bottom
  // button.
  const [selected, setSelected] = useState<PaymentAccount>({});
  const [asksForType, setAsksForType] = useState(false);
  const showSuccess = useSuccess();
  const actions = useAccountActions(selected, {
    onDeleted: () => {
      void trackMarketingEvent(MarketingEvent.CashAndBank_AddAccount_Deleted);
      showSuccess('Account Deleted Successfully');
      // The list comes from the loaded summary, so without this the deleted account would stay on
      // it.
      tryAgain();
    },
  });
  // Another screen can send the user back with this `drawer` param to have the choice of account
  // type opened at once.
  useReturnedParams(useParams<'ScrCashAndBank'>(), ({ drawer }) => {
    if (drawer === 'DrawerAddPaymentAccount') setAsksForType(true);
  });
  useEffect(() => void trackMarketingEvent(MarketingEvent.CashAndBank_ViewAccounts_Landed), [isInFront]);

  // Before the summary is there, all of these are `undefined` and the list is empty, which also
  // keeps the bottom button away.
  const { cash_in_hand, open_cheques, non_cash_accounts = [] } = data ?? {};
  const cashId = cash_in_hand?.business_payment_account_id;
  const keepCashId = useEffectEvent(() => {
    // While the summary is loading or has failed, the id is unknown, and an id already in the
    // store must not be overwritten with `undefined`.
    if (cashId !== undefined) store.dispatch(updateCashAndBankState({ business_cash_payment_id: cashId }));
  });
  // Runs again only when the id itself changes, not on each render or reload that brings the same
  // till.
  useEffect(() => keepCashId(), [cashId]);

  const open = (account: PaymentAccount) => {
    // The actions and their drawers work on `selected`, so the account has to be set whenever they
    // are opened.
    setSelected(account);
    actions.open();
  };
  const openCash = () => {
    // The summary calls the till's balance `total_balance`, while a `PaymentAccount` has
    // `account_balance`. Type and balance come after the spread so that they win over fields of
    // the same name.
    open({ ...cash_in_hand, payment_account_type_id: AccountType.cash, account_balance: cash_in_hand?.total_balance });
    // The drawer opens at once with the figures of the summary, and the details are merged in when
    // they arrive.
    void getAccountDetail(cashId).then(({ statusCode, data: { account } }) => {
      // If the details fail, the figures of the summary simply stay.
      if (statusCode !== 200 || !account) return;
      // By now the user may have gone on to another account.
      setSelected((now) => (now.business_payment_account_id === cashId ? { ...now, ...account } : now));
    });
  };

  return (
    <MoleculeScreen
      title={texts.cash_and_bank_accounts}
      helpSection={false}
      page_name="view_cash_and_bank"
      watch_video_title="How It Works?"
      onBackPress={onBackPress}
      isLoading={actions.isDeleting}
      bottomButton={
        non_cash_accounts.length > 0
          ? {
              title: 'Add New Transaction',
              onPress: () => {
                // Clears the account that was opened last; otherwise the new transaction would
                // start with it.
                setSelected({});
                actions.openTransfers();
              },
            }
          : undefined
      }
    >
      {failure !== undefined ? (
        <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />
      ) : !data ? (
        isSlow && <AtomSkeletonLoader fixedHeight={600} />
      ) : (
        <ScrollView stickyHeaderIndices={[1]} contentContainerStyle={styles.content}>
          <View style={styles.figures}>
            <FigureCard amount={cash_in_hand?.total_balance} label={texts.cash_in_hand} onPress={openCash} />
            <FigureCard
              amount={open_cheques?.open_cheques_total_balance}
              label={texts.open_cheque}
              onPress={() => openRoute(MoreScreens.ScrCashAndBankCheque)}
            />
          </View>
          <View style={styles.heading}>
            <AtomText role="heading" text={texts.bank_accounts} maxGrowth={1.2} theme="headline_3" />
            <HeaderLink icon={Plus} text={texts.add_account} onPress={() => setAsksForType(true)} />
          </View>
          {non_cash_accounts.map((account) => (
            <CardBankDetail key={account.business_payment_account_id} item={account} onPress={() => open(account)} />
          ))}
          {non_cash_accounts.length === 0 && <MoleculeEmptyList text="No Bank Account or Wallet" icon={Landmark} />}
        </ScrollView>
      )}
      {actions.drawers}
      <DrawerSelectAccountType
        isModalVisible={asksForType}
        onCloseModal={() => setAsksForType(false)}
        onSave={({ payment_account_type_id: type }) => {
          // Closed before the form opens, since the state of this screen can outlive the visit to
          // the form and the drawer would still be open on return.
          setAsksForType(false);
          // Any type other than a bank leads to the wallet form.
          const form = type === AccountType.bank ? MoreScreens.ScrAddBankAccount : MoreScreens.ScrAddWalletAccount;
          openRoute(form, { mode: Mode.add });
        }}
      />
    </MoleculeScreen>
  );
}

/**
 * The heading is the second child of the scroll view and sticks to the top, as index 1 says, so it
 * needs a background of its own to cover the cards that scroll beneath it. Putting another child
 * before it would make the wrong one stick. `flexGrow` lets the content fill the height even when
 * the list is empty.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  figures: { flexDirection: 'row', gap: 8, padding: 16 },
  heading: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: themeColors.gray8,
    backgroundColor: themeColors.grayBackground,
  },
});
