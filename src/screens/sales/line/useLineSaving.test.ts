import { act, renderHook, waitFor } from '@testing-library/react-native';

import { apiEndpoints } from '@/api/apiEndpoints';
import { currentSale } from '@/core/sales/changeSale';
import { lineContext } from '@/core/sales/lineContext';
import { UniversalSearchScreens } from '@/navigation/routes';
import { store } from '@/store';
import { addNewSale } from '@/store/addSale';
import { updateBusinessProfile } from '@/store/businessProfile';
import { updateUserPermissionsObject } from '@/store/userPermissions';
import { answer, reply } from '@test/backEnd';
import { StoreAround } from '@test/renderScreen';

import { DiscountType } from './saleLine';
import { useLineSaving } from './useLineSaving';
import { useSaleLine } from './useSaleLine';

jest.mock('@/api/fetchAPI', () => ({ ...jest.requireActual<object>('@/api/fetchAPI'), fetchAPI: jest.fn() }));
jest.mock('@/navigation/navigation');

test.each([
  ['are those rupees', [60, 100, 150], 100, {}, 100],
  ['are so of other prices', [60, 62, 75], 500, {}, 500],
  ['may be given where only the first batch would be too cheap', [60, 100, 150], 100, { max_sale_discount: 2 }, 100],
  ['may not where only the first batch would be dear enough', [150, 100, 60], 100, { max_sale_discount: 2 }, undefined],
])('rupees off a line that is spread over its batches %s', async (_, prices, rupees, limits, given) => {
  const product = { medicine_id: 7, stock_id: 3, hsn_code: '3004', is_in_stock: true, is_stock_in_out: true, ...limits };
  const batches = prices.map((batch_price_to_retailer, at) => ({
    batch_id: at + 1,
    batch_no: `B${at}`,
    batch_mrp: 300,
    batch_gst_rate: 12,
    batch_price_to_retailer,
    available_for_sale: [10, 10, 30][at],
  }));
  const shares = batches.map((batch) => ({ ...batch, sale_transaction_quantity: batch.available_for_sale }));
  answer({
    [apiEndpoints.stock_get_stock_batches]: reply(200, { batches }),
    [apiEndpoints.medicine_get_medicine_details]: reply(200, { product }),
    [apiEndpoints.stock_allocate_batches]: reply(200, { batches: shares }),
  });
  store.dispatch(updateBusinessProfile({ business_profile: { business_type_id: 2 } }));
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: false, sale_discount_limit_ignore: false }));
  store.dispatch(addNewSale());
  const owner = { onFailure: jest.fn(), onNote: jest.fn(), onClose: jest.fn() };
  const { result } = await renderHook(
    () => {
      const sale = useSaleLine({ product, fromScreen: UniversalSearchScreens.ScrSearchProduct }, owner);
      return { sale, saving: useLineSaving(sale, owner) };
    },
    { wrapper: StoreAround },
  );
  await act(async () => result.current.sale.typeQuantity('sale_transaction_quantity')('50'));
  await act(async () => result.current.sale.chooseDiscountType(DiscountType.amount));
  await act(async () => result.current.sale.typeDiscount(String(rupees)));
  await act(async () => result.current.saving.save());
  await waitFor(() => expect(given ? owner.onClose : owner.onFailure).toHaveBeenCalled());
  const { products_sold } = currentSale();
  expect(products_sold).toHaveLength(given ? 3 : 0);
  const range = 'You can add discount value between range 0 to 2 %';
  expect(owner.onFailure.mock.calls).toEqual(given ? [] : [[range]]);
  expect(lineContext().amounts.calculateDiscountSum(products_sold)).toBe(given ?? 0);
});
