/*
 * Runs the add_sale action on the real store with navigation mocked, and checks the bill, the
 * route asked for and the count.
 */
import { rootNavigate } from '@/navigation/navigation';
import { store } from '@/store';
import { updatePurchase } from '@/store/addPurchase';
import { updateAddSaleState } from '@/store/addSale';

import { ActionData, ActionKeys } from './quickActions';

jest.mock('@/navigation/navigation', () => ({ rootNavigate: jest.fn() }));

test('a quick action starts its bill afresh, opens above the first screen of its tab and is counted', () => {
  // Both bills start out as `view`, which shows that the action renews the sale and leaves the
  // purchase alone.
  store.dispatch(updateAddSaleState({ view_mode: 'view' }));
  store.dispatch(updatePurchase({ view_mode: 'view' }));
  ActionData.add_sale.action({ key: ActionKeys.add_sale });
  expect(store.getState().addSale.view_mode).toBe('add');
  expect(store.getState().addPurchase.view_mode).toBe('view');
  expect(rootNavigate).toHaveBeenCalledWith('SalesStack', {
    screen: 'ScrAddSales',
    initial: false,
    params: { fromScreen: 'ScrHome', isQuickAction: true },
  });
  expect(store.getState().quickActions.find(({ key }) => key === 'add_sale')?.frequency).toBe(6);
});
