/*
 * Describes the dashboard as data: the periods to choose from and the cards with their figure,
 * title, target screen and colour rule. Each card names its figure by a key of the dashboard reply
 * and spreads in a shared target, so several cards can lead to the same list. The order of the
 * array is the order on the screen.
 */
import type { DashboardFigures } from '@/api/dashboard';
import { ovStrings } from '@/core/strings';
import { PurchaseScreens, MoreScreens, RootStack, SalesScreens, StockScreens } from '@/navigation/routes';
import type { RouteName, TabName } from '@/navigation/stackRoutes';
import type { UserRight } from '@/store/userPermissions';

const { dashboard } = ovStrings;

/** The periods to choose from. On the wire their names are written a little differently. */
export const periods = [
  { id: 1, title: dashboard.today, data_key: 'Today' },
  { id: 2, title: dashboard.yesterday, data_key: 'Yesterday' },
  { id: 3, title: dashboard.last_7_days, data_key: 'Last 7 Days' },
  { id: 4, title: dashboard.last_30_days, data_key: 'Last 30 Days' },
  { id: 5, title: dashboard.this_month, data_key: 'This Month' },
  { id: 6, title: dashboard.last_month, data_key: 'Last Month' },
];

/**
 * One card. The optional marks are set only where they apply, so a missing one counts as no.
 */
export type Metric = {
  /**
   * Being a key of the reply's type, a misspelt name fails to compile.
   */
  key: keyof DashboardFigures;
  title: string;
  stack: TabName;
  screen: RouteName;
  /** The list behind it opens for the chosen period. */
  hasPeriod?: boolean;
  /**
   * Separate from permission: profit carries both, expense only this one.
   */
  isHiddenForEmployee?: boolean;
  /** Without it the figure does not come, and a 0 in its place would be wrong. */
  permission?: UserRight;
  /**
   * Gets the figure itself, so the colour can depend on its sign or on its being 0.
   */
  tint: (value: number) => Tint;
};
/**
 * Names a judgement, not a colour; the colour is chosen where the card is drawn.
 */
export type Tint = 'good' | 'bad' | 'plain';

const plain = (): Tint => 'plain';
/**
 * -1 is bad, while 0 and 500 are plain.
 */
const badBelowZero = (value: number): Tint => (value < 0 ? 'bad' : 'plain');
/**
 * Takes the tint first and returns the rule. unlessZero('bad') makes 250 bad and 0 plain; a
 * negative figure gets the tint too, since only 0 is exempt.
 */
const unlessZero =
  (tint: Tint) =>
  (value: number): Tint =>
    value === 0 ? 'plain' : tint;

/**
 * These targets are spread into the cards below, and their two fields must keep the names that
 * Metric has.
 */
const sales = { stack: RootStack.SalesStack, screen: SalesScreens.ScrViewSales };
const purchases = { stack: RootStack.PurchaseStack, screen: PurchaseScreens.ScrViewPurchases };
const stock = { stack: RootStack.StockStack, screen: StockScreens.ScrViewStocks };
const accounts = { stack: RootStack.MoreStack, screen: MoreScreens.ScrCashAndBank };
const expenses = { stack: RootStack.MoreStack, screen: MoreScreens.ScrViewExpenses };

/** The cards in their order, two to a row. */
export const metrics: Metric[] = [
  { key: 'current_stock_value', title: dashboard.stock_value, ...stock, tint: badBelowZero },
  {
    key: 'current_balance',
    title: dashboard.cash_in_hand,
    ...accounts,
    permission: 'cash_and_bank_view',
    tint: badBelowZero,
  },
  { key: 'sales', title: dashboard.net_sales, ...sales, hasPeriod: true, tint: plain },
  { key: 'purchase', title: dashboard.net_purchase, ...purchases, hasPeriod: true, tint: plain },
  {
    key: 'profit',
    title: dashboard.profit,
    ...sales,
    hasPeriod: true,
    isHiddenForEmployee: true,
    permission: 'sale_profit_view',
    // 5 is good, 0 plain and -5 bad: what is not above zero is left to badBelowZero.
    tint: (value) => (value > 0 ? 'good' : badBelowZero(value)),
  },
  {
    key: 'expense',
    title: dashboard.expense,
    ...expenses,
    hasPeriod: true,
    isHiddenForEmployee: true,
    tint: unlessZero('bad'),
  },
  { key: 'net_receivable', title: dashboard.net_receivable, ...sales, tint: unlessZero('good') },
  {
    key: 'net_payable',
    title: dashboard.net_payable,
    ...purchases,
    permission: 'purchase_view',
    tint: unlessZero('bad'),
  },
];
