/*
 * Decides whether a banner is still valid and carries out what a press on it asks for. The deep
 * link is matched by the words it contains, and what matches no known errand is opened as an
 * ordinary link.
 */
import dayjs from 'dayjs';

import type { Banner } from '@/api/home';
import { addNewExpense } from '@/core/expenses/openExpense';
import { PurchaseWay, startPurchase } from '@/core/purchases/openPurchase';
import { navigateToDeepLink, navigateToStackThenPage } from '@/navigation/navigation';
import { HomeScreens, RootStack, SalesScreens } from '@/navigation/routes';
import { store } from '@/store';
import { addNewSale } from '@/store/addSale';

/** A day without a time counts to its end. */
export function isCurrent({ valid_till }: Banner, now: number) {
  if (!valid_till) return true;
  // An unreadable date becomes NaN, which fails the comparison, so such a banner counts as
  // expired.
  const end = dayjs(valid_till);
  return (valid_till.includes(':') ? end : end.endOf('day')).valueOf() >= now;
}

const fromHome = { fromScreen: HomeScreens.ScrHome, isQuickAction: true };

/** What a banner begins starts afresh; everything else that is being entered stays as it is. */
export function followBanner({ app_deeplink = '' }: Banner) {
  // All the words must occur, in whatever order. A link with 'add-scan' also contains 'add', so
  // the scan case has to be tested before the plain one.
  const leadsTo = (...words: string[]) => words.every((word) => app_deeplink.includes(word));
  if (leadsTo('purchase', 'add-scan')) startPurchase(PurchaseWay.picture, { params: fromHome });
  else if (leadsTo('purchase', 'add')) startPurchase(PurchaseWay.csv, { params: fromHome });
  else if (leadsTo('sale', 'add')) {
    // The new sale is begun before its screen opens.
    store.dispatch(addNewSale());
    navigateToStackThenPage(RootStack.SalesStack, SalesScreens.ScrAddSales, false, fromHome);
  } else if (leadsTo('expense', 'add')) addNewExpense();
  else if (app_deeplink) navigateToDeepLink(app_deeplink);
}
