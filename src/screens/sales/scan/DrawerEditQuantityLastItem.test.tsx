import { act, fireEvent, screen } from '@testing-library/react-native';

import { store } from '@/store';
import { NEW_SALE, updateAddSaleState, type SaleLine } from '@/store/addSale';
import { initialBusinessState, updateBusiness } from '@/store/business';
import { updateBusinessProfile } from '@/store/businessProfile';
import { renderScreen } from '@test/renderScreen';

import { DrawerEditQuantityLastItem } from './DrawerEditQuantityLastItem';

test.each([
  ['f', 9, 0],
  ['fhq', 9.25, 0.75],
])('the free packs follow from the billed ones (%s)', async (type, billed, free) => {
  const line = {
    medicine_id: 5,
    batch_id: 1,
    available_for_sale: 90,
    sale_transaction_quantity: billed,
    sale_transaction_free_quantity: free,
    temp_transaction_scheme_quantity: 10,
    temp_transaction_scheme_free_quantity: 1,
  } as SaleLine;
  store.dispatch(
    updateBusiness({ ...initialBusinessState, business: { ...initialBusinessState.business, business_type_id: 2 } }),
  );
  store.dispatch(updateBusinessProfile({ sale_setting: { add_scheme_wrt_sale_qty: true, sale_scheme_type: type } }));
  store.dispatch(updateAddSaleState({ ...NEW_SALE(), products_sold: [line] }));
  await renderScreen(<DrawerEditQuantityLastItem isModalVisible product={line} index={0} onCloseModal={jest.fn()} />);
  await act(async () => fireEvent.press(screen.getByRole('button', { name: 'Sale Qty, more' })));
  expect(screen.getByText('10')).toBeOnTheScreen();
  await act(async () => fireEvent.press(screen.getByRole('button', { name: 'Update' })));
  expect(store.getState().addSale.products_sold).toMatchObject([
    { sale_transaction_quantity: 10, sale_transaction_free_quantity: 1 },
  ]);
});
