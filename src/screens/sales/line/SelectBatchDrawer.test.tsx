import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { SalesScreens } from '@/navigation/routes';
import { store } from '@/store';
import { NEW_SALE, updateAddSaleState } from '@/store/addSale';
import { updateBusinessProfile } from '@/store/businessProfile';
import { loginDevice, setIsAuthenticated } from '@/store/device';
import { updateUserPermissionsObject } from '@/store/userPermissions';
import { answer, reply } from '@test/backEnd';
import { renderScreen } from '@test/renderScreen';

import { SelectBatchDrawer } from './SelectBatchDrawer';

jest.mock('@/api/fetchAPI');
jest.mock('@/platform/beep', () => ({ playBeep: () => {} }));
jest.mock('@/core/deviceServices', () => ({}));

test.each([
  [true, 0],
  [false, 1],
])('a discount of 5 % can become one of 5 rupees, unless it is locked (%s)', async (is_sale_discount_locked, choices) => {
  answer({});
  store.dispatch(updateBusinessProfile({ business_profile: { business_type_id: 2 } }));
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked }));
  const product = { medicine_id: 7, stock_id: 3, batch_id: 1, sale_transaction_item_discount: 5 };
  await renderScreen(<SelectBatchDrawer visible product={product} fromScreen={SalesScreens.ScrAddSales} onClose={jest.fn()} />);
  expect(screen.getByText('Discount Type')).toBeOnTheScreen();
  expect(screen.queryAllByRole('button', { name: /^Discount Type/ })).toHaveLength(choices);
});

test('a discount beyond the limits goes in as soon as the owner lets this user ignore them', async () => {
  const rights = { is_sale_discount_locked: false, sale_discount_limit_ignore: false };
  const answerRights = (user_permissions: object) =>
    answer({ 'app/business_user/get_user_permissions': reply(200, { user_permissions }) });
  const line = {
    medicine_id: 7,
    stock_id: 3,
    batch_id: 1,
    batch_no: 'B1',
    hsn_code: '3004',
    batch_mrp: 100,
    batch_primary_pack: 1,
    available_for_sale: 9,
    sale_transaction_quantity: 2,
    sale_transaction_rate: 80,
    sale_transaction_item_discount: 25,
    typed: { discount: 25 },
    min_sale_discount: 0,
    max_sale_discount: 15,
  };
  answerRights(rights);
  store.dispatch(updateBusinessProfile({ business_profile: { business_type_id: 2 } }));
  store.dispatch(updateUserPermissionsObject(rights));
  store.dispatch(loginDevice());
  store.dispatch(setIsAuthenticated(true));
  store.dispatch(updateAddSaleState({ ...NEW_SALE(), products_sold: [line] }));
  const close = jest.fn();
  await renderScreen(<SelectBatchDrawer visible product={line} fromScreen={SalesScreens.ScrAddSales} onClose={close} />);
  const save = () => act(async () => fireEvent.press(screen.getByRole('button', { name: 'Save' })));
  await save();
  expect(screen.getByText('You can add discount value between range 0 to 15')).toBeOnTheScreen();
  answerRights({ ...rights, sale_discount_limit_ignore: true });
  await save();
  // It closes some turns later.
  await waitFor(() => expect(close).toHaveBeenCalledTimes(1));
});
