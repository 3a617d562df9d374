import { screen } from '@testing-library/react-native';

import { SalesScreens } from '@/navigation/routes';
import { store } from '@/store';
import { updateBusinessProfile } from '@/store/businessProfile';
import { updateUserPermissionsObject } from '@/store/userPermissions';
import { answer } from '@test/backEnd';
import { renderScreen } from '@test/renderScreen';

import { SelectBatchDrawer } from './SelectBatchDrawer';

jest.mock('@/api/fetchAPI');
jest.mock('@/platform/beep', () => ({ playBeep: () => {} }));
jest.mock('@/core/deviceServices', () => ({}));

test.each([[true, 0], [false, 1]])('a discount of 5 % can become one of 5 rupees, unless it is locked (%s)', async (is_sale_discount_locked, choices) => {
  answer({});
  store.dispatch(updateBusinessProfile({ business_profile: { business_type_id: 2 } }));
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked }));
  const product = { medicine_id: 7, stock_id: 3, batch_id: 1, sale_transaction_item_discount: 5 };
  await renderScreen(<SelectBatchDrawer visible product={product} fromScreen={SalesScreens.ScrAddSales} onClose={jest.fn()} />);
  expect(screen.getByText('Discount Type')).toBeOnTheScreen();
  expect(screen.queryAllByRole('button', { name: /^Discount Type/ })).toHaveLength(choices);
});
