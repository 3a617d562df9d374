/*
 * Runs the product search as a sale uses it, with the real store and a real navigator but a mocked
 * back end. It follows one visit: no customer yet, then a customer with earlier purchases, then a
 * typed search. The steps build on each other, so their order matters.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen } from '@testing-library/react-native';

import { fetchAPI } from '@/api/fetchAPI';
import { store } from '@/store';
import { addNewSale, updateAddSaleState } from '@/store/addSale';
import { renderScreen } from '@test/renderScreen';

import { ScrSearchProduct } from './ScrSearchProduct';
import { saleLine } from './search/saleLine';

jest.mock('@/api/fetchAPI');
jest.mock('@/platform/beep', () => ({ playBeep: () => {} }));

const Stack = createNativeStackNavigator();
/**
 * Draws nothing and only records its props, which is how the test sees what the screen hands to
 * the drawer.
 */
const SelectBatchDrawer = jest.fn((_props: object) => null);
const soldProduct = { medicine_id: 7, medicine_name: 'MIVO 650', mrp: 33.6, sale_transaction_quantity: 12 / 14 };
const foundProduct = { medicine_id: 8, medicine_name: 'BRAVANOX', mrp: 0 };

test('in a sale a product is picked from what its customer buys, or from what is found', async () => {
  saleLine.Drawer = SelectBatchDrawer;
  // Only a request for customer 5 gets the sold product; every other request gets the found one.
  jest.mocked(fetchAPI).mockImplementation(async (_path, request) => {
    const medicines = request?.customer_id === 5 ? [soldProduct] : [foundProduct];
    return { statusCode: 200, message: '', data: { medicines } } as never;
  });
  store.dispatch(addNewSale());
  await renderScreen(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="ScrSearchProduct" component={ScrSearchProduct} initialParams={{ fromScreen: 'ScrAddSales' }} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  expect(screen.queryByText('Frequently Sold Products')).toBeNull();

  await act(async () => void store.dispatch(updateAddSaleState({ customer_detail: { customer_id: 5 } })));
  expect(screen.getByText('Frequently Sold Products')).toBeOnTheScreen();
  // 12 / 14 is 0.857…, rounded to two decimals.
  expect(screen.getByText('0.86 Packs')).toBeOnTheScreen();
  await fireEvent.press(screen.getByText('Mivo 650'));
  // The quantity belongs to the earlier sale and must not reach the new line.
  const { sale_transaction_quantity: _, ...product } = soldProduct;
  expect(SelectBatchDrawer.mock.lastCall?.[0]).toMatchObject({ visible: true, fromScreen: 'ScrSearchProduct' });
  expect(SelectBatchDrawer.mock.lastCall?.[0]).toHaveProperty('product', product);

  await fireEvent.changeText(screen.getByPlaceholderText('Ex. Dolo Tab 650mg'), 'c');
  // Real timers run here, so the wait has to outlast the pause after typing before a search
  // starts.
  await act(() => new Promise((resolve) => setTimeout(resolve, 550)));
  expect(screen.queryByText('Frequently Sold Products')).toBeNull();
  await fireEvent.press(screen.getByRole('button', { name: /Bravanox/ }));
  expect(SelectBatchDrawer.mock.lastCall?.[0]).toHaveProperty('product', foundProduct);
  expect(store.getState().stock).toEqual(foundProduct);
});
