/*
 * Shows two lists on the home screen, distributors to be paid and customers who owe, both drawn by
 * one shared component. Each wrapper hands it a request code, the texts and a function that turns
 * the reply into rows of one shape, and each row brings its own press handler. Gaining focus
 * starts a request, and a 200 reply replaces the rows. A press on a row puts the party into the
 * store and then opens its profile.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';

import { getTopDues } from '@/api/dashboard';
import { PartyBalanceRow } from '@/components/lists/PartyBalanceRow';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { ovStrings } from '@/core/strings';
import { navigateToStackThenPage } from '@/navigation/navigation';
import { HomeScreens, PurchaseScreens, RootStack, SalesScreens } from '@/navigation/routes';
import type { RouteName, TabName } from '@/navigation/stackRoutes';
import { store } from '@/store';
import { selectCustomer } from '@/store/customer';
import { selectDistributor } from '@/store/distributor';
import type { Amount } from '@/store/types';

import { HomeSection } from './HomeSection';
import { inTurn } from './inTurn';

type Props = { isFocused: boolean };
type Reply = Awaited<ReturnType<typeof getTopDues>>['data'];
type Row = { name?: string; fact?: string; balance?: Amount; onPress: () => void };

const open = (stack: TabName, screen: RouteName, initial: boolean) =>
  navigateToStackThenPage(stack, screen, initial, { fromScreen: HomeScreens.ScrHome, isQuickAction: true });

export const HomeTopCreditors = ({ isFocused }: Props) => (
  <TopDues
    isFocused={isFocused}
    viewBy={2}
    title={ovStrings.dashboard.top_creditors}
    subtitle={ovStrings.dashboard.top_creditors_subtitle}
    onSeeAll={() => open(RootStack.PurchaseStack, PurchaseScreens.ScrViewPurchases, true)}
    rowsOf={({ top_creditors = [] }) =>
      top_creditors.map((distributor) => ({
        name: distributor.distributor_name,
        fact: distributor.distributor_gstin,
        balance: distributor.net_payable,
        // The navigation carries no party, just where the user came from, so the choice has to be
        // in the store before the profile opens.
        onPress() {
          store.dispatch(selectDistributor(distributor));
          open(RootStack.PurchaseStack, PurchaseScreens.ScrDistributorProfile, false);
        },
      }))
    }
  />
);

export const HomeTopDebitors = ({ isFocused }: Props) => (
  <TopDues
    isFocused={isFocused}
    viewBy={1}
    title={ovStrings.dashboard.top_debitors}
    subtitle={ovStrings.dashboard.top_debitors_subtitle}
    onSeeAll={() => open(RootStack.SalesStack, SalesScreens.ScrViewSales, true)}
    rowsOf={({ top_debitors = [] }) =>
      top_debitors.map((customer) => ({
        name: customer.customer_name,
        fact: customer.customer_mobile_number,
        balance: customer.net_payable,
        onPress() {
          store.dispatch(selectCustomer(customer));
          open(RootStack.SalesStack, SalesScreens.ScrSaleViewCustomer, false);
        },
      }))
    }
  />
);

type TopDuesProps = Props & {
  /**
   * Must fit rowsOf: 2 goes with top_creditors, 1 with top_debitors. A list that is undefined in
   * the reply becomes an empty one, so a wrong pair would show nothing instead of failing.
   */
  viewBy: 1 | 2;
  title: string;
  subtitle: string;
  onSeeAll: () => void;
  rowsOf: (reply: Reply) => Row[];
};

/** Those with whom most is open; without any there is no heading either. */
function TopDues({ isFocused, viewBy, rowsOf, ...section }: TopDuesProps) {
  const [rows, setRows] = useState<Row[]>([]);
  const { ask } = useNewestReply();
  // An effect event sees the newest viewBy and rowsOf without being a dependency. The wrappers
  // make a new rowsOf at each render, so as a dependency it would start another request after
  // every one of them.
  const load = useEffectEvent(() =>
    ask(
      inTurn(() => getTopDues(viewBy)),
      (reply) => {
        // A failed or absent reply leaves the rows of the last visit standing; a 200 with an empty
        // list clears them.
        if (reply?.statusCode === 200) setRows(rowsOf(reply.data));
      },
    ),
  );
  useEffect(() => {
    if (isFocused) void load();
  }, [isFocused]);
  // Stands after the hooks, so the request goes out even while nothing is drawn.
  if (rows.length === 0) return null;
  return (
    <HomeSection {...section}>
      <View>
        {rows.map(({ name, fact, balance, onPress }, index) => (
          <PartyBalanceRow
            key={index}
            name={name}
            balance={balance}
            facts={[{ text: fact }]}
            isLast={index === rows.length - 1}
            onPress={onPress}
          />
        ))}
      </View>
    </HomeSection>
  );
}
