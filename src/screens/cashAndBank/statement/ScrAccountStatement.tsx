import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import EllipsisVertical from 'lucide-react-native/icons/ellipsis-vertical';

import { getAccountStatement, type StatementQuery, type StatementRow } from '@/api/accountEntries';
import { getAccountDetail } from '@/api/accounts';
import { AtomText } from '@/components/AtomText';
import { HeaderLink } from '@/components/bill/HeaderLink';
import { NOTHING_APPLIED } from '@/components/lists/PartiesFiltersModal';
import { MoleculePagedList } from '@/components/MoleculePagedList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeSearchField } from '@/components/MoleculeSearchField';
import { ViewPermission } from '@/components/ViewPermission';
import { useBackStep } from '@/core/hooks/useBackStep';
import { useLoaded } from '@/core/hooks/useLoaded';
import { usePagedList } from '@/core/hooks/usePagedList';
import { useStay } from '@/core/hooks/useStay';
import { lastDays, useDays } from '@/core/hooks/useToday';
import { useVisit } from '@/core/hooks/useVisit';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { themeColors } from '@/core/theme';
import { INR, readAmount } from '@/core/values';
import { forgetScreens, openRoute } from '@/navigation/navigation';
import { MoreScreens, RootStack } from '@/navigation/routes';
import { useAppSelector } from '@/store';

import { AccountHead } from '../accounts/AccountHead';
import { useAccountActions } from '../accounts/useAccountActions';
import { RangeAndFilters } from '../RangeAndFilters';
import { BalanceBar, type RangeBalances } from './BalanceBar';
import { CardAccountTransaction } from './CardAccountTransaction';
import { openEntry } from './openEntry';

const TITLE = 'Account Statement';

/** The entries of one account for some days. Whoever opens it puts the account into the store. */
export const ScrAccountStatement = () => (
  <ViewPermission permission="cash_and_bank_view" title={TITLE}>
    <Statement />
  </ViewPermission>
);

type Query = StatementQuery & { visit: number };

async function loadPage(asked: Query, pageNo: number) {
  const { visit: _, ...query } = asked;
  const { data, ...reply } = await getAccountStatement(pageNo, query);
  const { transactions: rows = [], show_opening_closing_balance: hasBalances, opening_balance: opening = 0 } = data;
  const head: RangeBalances | undefined = hasBalances ? { opening, closing: rows[0]?.balance ?? opening } : undefined;
  return { ...reply, rows, head };
}

/** Rows have no id of their own, and one payment can have entered more than one of them. */
const keyOf = (row: StatementRow) =>
  [
    row.transfer_transaction_id,
    row.credit_transaction_id,
    row.debit_transaction_id,
    row.cheque_id,
    row.expense_id,
    row.payment_summary_id,
    row.transaction_date,
    row.amount,
    row.balance,
  ].join();

const NO_ACCOUNT: Awaited<ReturnType<typeof getAccountDetail>> = { data: {}, statusCode: 200, message: '' };

function Statement() {
  const stored = useAppSelector((state) => state.cashAndBank.selected_acc_for_account_statement);
  const id = stored?.business_payment_account_id;
  const visit = useVisit();
  const [range, setRange] = useDays((today) => lastDays(today, 7));
  const [applied, setApplied] = useState(NOTHING_APPLIED);
  const [search_text, setSearchText] = useState('');
  const query: Query | null = id
    ? {
        business_payment_account_id: id,
        statement_filters: applied.groups,
        sort_filter: applied.sort,
        ...range,
        search_text,
        visit,
      }
    : null;
  const { head, ...list } = usePagedList(loadPage, query, { reloadsOnFocus: false });
  const detail = useLoaded(async () => (id ? getAccountDetail(id) : NO_ACCOUNT), { id, visit });
  // The forms reckon with the balance: an old one must not reach them.
  const account = { ...stored, account_balance: undefined, ...detail.data?.account };
  const balance = readAmount(account.account_balance);

  const stepBack = useBackStep(() => {
    openRoute(MoreScreens.ScrCashAndBank);
    forgetScreens(RootStack.MoreStack, [MoreScreens.ScrAccountStatement]);
    return true;
  });
  const stay = useStay();
  const actions = useAccountActions(account, {
    isOnStatement: true,
    onDeleted: async (message) => {
      if (await stay(0, message)) stepBack();
    },
  });
  useEffect(() => void trackMarketingEvent(MarketingEvent.CashAndBank_ViewAccountStatement_Landed), [visit]);

  return (
    <MoleculeScreen
      title={TITLE}
      helpSection={false}
      rightComponent={<HeaderLink icon={EllipsisVertical} text="Actions" onPress={actions.open} />}
      onBackPress={stepBack}
      isLoading={actions.isDeleting}
      bottomStrip={head && <BalanceBar {...head} />}
      bottomBar={<RangeAndFilters range={range} onRange={setRange} isFiltered={applied.isApplied} onApply={setApplied} />}
    >
      <AccountHead
        account={account}
        balanceLabel="Balance: "
        balance={account.account_balance === undefined ? '-' : (INR(balance) ?? '-')}
        isBelowZero={balance < 0}
      >
        {detail.failure !== undefined && (
          <View role="alert" style={styles.failure}>
            <AtomText text={detail.failure} theme="headline_5" customStyles={styles.message} />
            <AtomText text="Try Again" theme="link" onPress={detail.tryAgain} />
          </View>
        )}
      </AccountHead>
      <View style={styles.search}>
        <MoleculeSearchField placeholder="Search Txn with UTR or Amt" value={search_text} onTypeComplete={setSearchText} />
      </View>
      {id ? (
        <MoleculePagedList
          list={list}
          keyOf={keyOf}
          renderRow={(row) => <CardAccountTransaction account_txn={row} onItemPressed={() => openEntry(row, account)} />}
          emptyText="No Transactions Found"
        />
      ) : null}
      {actions.drawers}
    </MoleculeScreen>
  );
}

const styles = StyleSheet.create({
  failure: { width: '100%', flexDirection: 'row', alignItems: 'center', gap: 12 },
  message: { flex: 1 },
  search: { paddingHorizontal: 16, paddingBottom: 8, borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
});
