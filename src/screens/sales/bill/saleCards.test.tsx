/*
 * Renders the line card, the totals and the bill discount of a sale against the real store, and
 * the custom charge drawer from plain props, then compares the texts on screen with fixed amounts.
 * A test puts its bill into the store with bill(), and what is already rendered redraws from
 * there, so several bills can follow one render. The store outlives a single test, which is why
 * business type and permissions are set again before each one and a test that reads a bill
 * dispatches its own. The last cases call expiryOf directly, with a fixed clock.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import dayjs from 'dayjs';

import { CustomChargeDrawer } from '@/components/bill/CustomChargeDrawer';
import { expiryOf } from '@/components/bill/expiry';
import { themeColors } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { store, useAppSelector } from '@/store';
import { NEW_SALE, updateAddSaleState, type SaleLine, type SaleState } from '@/store/addSale';
import { initialBusinessState, updateBusiness } from '@/store/business';
import { updateBusinessProfile } from '@/store/businessProfile';
import { updateUserPermissionsObject } from '@/store/userPermissions';
import { renderScreen } from '@test/renderScreen';

import { CardAddSaleProduct } from './CardAddSaleProduct';
import { SaleBillDiscount } from './SaleBillDiscount';
import { SaleInvoiceAmounts } from './SaleInvoiceAmounts';

// Jest lifts this above the imports, so the components get a mocked openRoute whose calls can be
// checked, and no screen is really opened.
jest.mock('@/navigation/navigation');

/**
 * One pack and 5 of 10 units make 1.5 packs. At 90 each that is 135, of which 135 - 135 / 1.12 =
 * 14.46 is GST. The rate is the MRP of 100 less 10%.
 */
const tablets: SaleLine = {
  batch_id: 1,
  medicine_id: 5,
  medicine_name: 'Dolo',
  batch_no: 'B1',
  batch_expiry_date: '2099-08-31',
  batch_primary_pack: 10,
  qty_packs: 1,
  qty_units: '5',
  batch_mrp: 100,
  batch_gst_rate: 12,
  sale_transaction_item_discount: 10,
  product_discount: 10,
  sale_transaction_rate: 90,
  batch_net_rate: 70,
  batch_net_purchase_rate: 62.5,
};

const edit = jest.fn();
/**
 * Reads the lines from the store, so a dispatch redraws the cards. The index is handed on as
 * row_index because two lines may have the same batch_id.
 */
const Lines = () =>
  useAppSelector(({ addSale }) => addSale.products_sold).map((line, index) => (
    <CardAddSaleProduct key={index} item={line} row_index={index} isLastItem={false} onEditBatchClicked={edit} />
  ));

/**
 * Spreads a fresh NEW_SALE under the given members, so that what NEW_SALE sets does not linger
 * from the bill before. A sale_detail that is given replaces the new one as a whole, which is why
 * cases state sale_with_gst again.
 */
const bill = (sale: Partial<SaleState>) => act(() => void store.dispatch(updateAddSaleState({ ...NEW_SALE(), ...sale })));
const permit = (user_permissions_object: Record<string, boolean>) =>
  act(() => void store.dispatch(updateUserPermissionsObject(user_permissions_object)));
const beBusiness = (business_type_id: number) =>
  act(
    () =>
      void store.dispatch(
        updateBusiness({ ...initialBusinessState, business: { ...initialBusinessState.business, business_type_id } }),
      ),
  );
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));
/**
 * getByText throws when a text is missing and also when it occurs twice, so this asserts exactly
 * one occurrence. A text that is expected more often needs getAllByText.
 */
const shown = (...texts: string[]) => texts.forEach((text) => expect(screen.getByText(text)).toBeTruthy());
const hidden = (...texts: string[]) => texts.forEach((text) => expect(screen.queryByText(text)).toBeNull());

beforeEach(async () => {
  jest.clearAllMocks();
  await beBusiness(1);
  await permit({});
});

test('a line of a pharmacy, with its profit for those who may see it', async () => {
  await bill({ products_sold: [tablets] });
  await renderScreen(<Lines />);
  // The profit counts from batch_net_rate: 90 - 70 = 20 a pack, which is 22.22% of 90 and 30
  // rupees on 1.5 packs. Taking batch_net_purchase_rate would give another result.
  shown('1 packs', '5 units', '₹90.00', '-10% off', '₹14.46', '+12%', '₹135.00', '22.22%', '(₹30.00)', '08/99');

  // The sale is a challan here, and its card shows no profit. The next bill is an invoice again,
  // opened for viewing, where the profit is back but the batch menu is gone.
  await bill({ products_sold: [tablets], sale_detail: { sale_with_gst: true, sale_is_challan: true } });
  hidden('Item Profit');
  await bill({ products_sold: [tablets], view_mode: 'view' });
  shown('Item Profit');
  expect(screen.queryByRole('button', { name: /Batch Options/ })).toBeNull();
});

test('a line of a distributor', async () => {
  await beBusiness(2);
  // A distributor's quantity is sale_transaction_quantity, so the packs and units taken over from
  // tablets do not count: 10 packs at 50 are 500. One free pack in eleven is the scheme's 9.09%.
  const cartons: SaleLine = {
    ...tablets,
    sale_transaction_rate: 50,
    sale_transaction_quantity: '10',
    sale_transaction_free_quantity: 2,
    sale_scheme_quantity: 10,
    sale_scheme_free_quantity: 1,
    sale_scheme_percent: 9.09,
    sale_transaction_item_discount: 5,
    batch_net_rate: 30,
  };
  await bill({ products_sold: [cartons] });
  await renderScreen(<Lines />);
  shown('10 packs', '2 free', '₹50.00', '-5% off', '10 + 1', '-9.09%', '₹500.00', '12% gst', '25.56%', '(₹123.64)');
  await bill({ products_sold: [cartons], sale_detail: { sale_with_gst: false } });
  hidden('12% gst');
});

test('a rate above the MRP is no discount', async () => {
  // The MRP is 100, so a rate of 159.11 is stored as a discount of -59.11 and shown as a
  // surcharge, without the word "off".
  await bill({ products_sold: [{ ...tablets, sale_transaction_rate: 159.11, sale_transaction_item_discount: -59.11 }] });
  await renderScreen(<Lines />);
  shown('₹159.11', '+59.11%');
});

test('of two lines that share a batch only the one chosen is deleted, and the range of its discount can be read', async () => {
  const ranged = { ...tablets, medicine_name: 'Ranged', min_sale_discount: 0, max_sale_discount: 12 };
  await bill({ products_sold: [ranged, tablets] });
  await renderScreen(<Lines />);
  // Just the first line has a minimum and a maximum. A second such button would make this query
  // throw.
  await press('Discount range');
  shown('Minimum Discount: 0%', 'Maximum Discount: 12%');
  await press('Close');

  await press('Batch Options of Dolo');
  await press('Edit Batch');
  expect(edit).toHaveBeenCalledWith(expect.objectContaining({ medicine_name: 'Dolo' }), 1);
  await press('Batch Options of Dolo');
  await press('Delete Batch');
  // Both lines have batch_id 1, so deleting by batch would have removed the two of them.
  expect(store.getState().addSale.products_sold.map(({ medicine_name }) => medicine_name)).toEqual(['Ranged']);
});

test('the totals of an open and of a saved sale', async () => {
  const sale_detail = { sale_with_gst: true, sale_return_adjustment_amount: 20.5, custom_charge: 50 };
  await bill({ products_sold: [tablets], sale_detail, customer_detail: { sale_igst_applicable: true } });
  const { rerender } = await renderScreen(<SaleInvoiceAmounts mode="edit" />);
  // The lines at MRP are 150 / 1.12 = 133.93 before tax. Less 10% that is 120.54, and with 14.46
  // GST it comes to 135.
  shown('₹133.93', '(-) ₹13.39', '₹120.54', 'IGST', '₹14.46', '₹135.00');
  // The custom charge of 50 is already in the bill, but the edit mode leaves it out.
  hidden('Round Off', 'Delivery Fee');

  await rerender(<SaleInvoiceAmounts mode="view" />);
  // 135 - 20.50 + 50 = 164.50, which is rounded down by 0.50 to 164.
  shown('(-) ₹20.50', 'Delivery Fee', '₹50.00', '(-) ₹0.50', '₹164.00');

  await bill({ sale_detail: { ...sale_detail, sale_igst_applicable: false } });
  shown('CGST + SGST');

  // The rate equals the MRP while the line still states a discount of 10, so the discount row has
  // to come from the prices. Without sale_with_gst there are no tax rows either.
  await bill({ products_sold: [{ ...tablets, sale_transaction_rate: 100 }], sale_detail: {} });
  hidden('Taxable', 'Discount', 'CGST + SGST');
});

test('who may charge no GST names none on the phone either: the prices cover it, and the totals add up', async () => {
  const sale_detail = { sale_with_gst: true };
  const beRegistered = (business_gst_registered: boolean) =>
    act(() => void store.dispatch(updateBusinessProfile({ business_profile: { business_gst_registered } })));
  await beRegistered(false);
  await bill({ products_sold: [tablets], sale_detail });
  await renderScreen(
    <>
      <Lines />
      <SaleInvoiceAmounts mode="edit" />
    </>,
  );
  // The 1.5 packs stand at their MRP with GST inside: 150 less 15 leaves the 135 of the line.
  shown('₹150.00', '(-) ₹15.00');
  hidden('GST', 'Taxable', 'CGST + SGST', '₹14.46', '+12%');

  await beBusiness(2);
  await bill({ products_sold: [{ ...tablets, sale_transaction_rate: 50, sale_transaction_quantity: 2 }], sale_detail });
  // The distributor's rate has no GST in it, so it is raised to 50 * 1.12 = 56. Two packs are 112,
  // and 10% off leaves 100.80.
  shown('₹56.00', '(-) ₹11.20', '₹100.80');
  // Once as the amount on the card, before its discount, and once in the totals.
  expect(screen.getAllByText('₹112.00')).toHaveLength(2);

  // GST is rounded on each line, which is no discount.
  const plain = [10.74, 14.85].map((sale_transaction_rate, index) => ({
    batch_id: index,
    batch_gst_rate: index ? 5 : 12,
    sale_transaction_rate,
    sale_transaction_quantity: 1 + index,
  }));
  // The tax on the two lines is 1.2888 and 1.485, so rounding by line can differ a little from
  // rounding the sum.
  await bill({ products_sold: plain, sale_detail });
  hidden('Discount');

  // A saved bill is as its shop was then.
  await bill({ products_sold: [tablets], sale_detail: { ...sale_detail, gst_status: 'regular' } });
  // The shop is still unregistered at this point, so the tax rows come from the gst_status of the
  // bill.
  shown('Taxable', 'CGST + SGST');
  await beRegistered(true);
  await bill({ products_sold: [tablets], sale_detail: { ...sale_detail, gst_status: 'composition' } });
  hidden('Taxable', 'CGST + SGST');
});

test('a bill discount goes into the lines, unless discounts are locked', async () => {
  await bill({ products_sold: [tablets] });
  await renderScreen(<SaleBillDiscount />);
  await press(/Bill Discount/);
  const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);

  // It is kept with more digits, or it would give other rupees.
  await type('Amount', '20');
  // The percentage is of the value at MRP: 20 of 150 is 13.33%, and 15 is 10%.
  shown('13.33% (₹20.00)');
  expect(screen.getByLabelText('Percentage')).toHaveDisplayValue('13.33');
  await type('Amount', '15');
  shown('10% (₹15.00)');
  await press('Apply to Products');
  shown('Discount Locked, Contact Owner');
  // With no permissions set, discounts count as locked. It takes an explicit false to unlock them,
  // as below.
  expect(store.getState().addSale.products_sold[0]).toMatchObject({ sale_transaction_rate: 90 });

  await permit({ is_sale_discount_locked: false });
  await type('Percentage', '5');
  await press('Apply to Products');
  // The 5% is added to the 10% of the line, both counted from the MRP, which gives a rate of 85
  // and not 90 less 5%. The bill's own discount is emptied, or it would be taken off twice.
  expect(store.getState().addSale).toMatchObject({
    products_sold: [{ sale_transaction_item_discount: 15, sale_transaction_rate: 85 }],
    sale_detail: { sale_bill_discount: null, sale_bill_discount_amount: null },
  });
});

test('a custom charge needs its type and an amount', async () => {
  const [onSave, onCloseModal] = [jest.fn(), jest.fn()];
  const drawer = { isModalVisible: true, fromScreen: 'ScrAddSales', onSave, onCloseModal } as const;
  const { rerender } = await renderScreen(<CustomChargeDrawer {...drawer} />);
  await press('Add');
  shown('Please Select Custom Charge Type');
  await press(/Type of Charge/);
  expect(openRoute).toHaveBeenCalledWith('ScrSearchCustomCharge', { fromScreen: 'ScrAddSales' });

  const data = { custom_charge_id: 3, custom_charge_name: 'Packing' };
  // Hands in the chosen type as a property. The amount is still missing, so Add must not save yet.
  await rerender(<CustomChargeDrawer {...drawer} data={data} />);
  await press('Add');
  expect(onSave).not.toHaveBeenCalled();
  await fireEvent.changeText(screen.getByLabelText('Enter Amount'), '1,250');
  await press('Add');
  // The comma is taken out, and the amount stays a text.
  expect(onSave).toHaveBeenCalledWith({ ...data, custom_charge: '1250' });
});

// Both borders are tested from either side: 2 to 180 days are yellow, and 1 day or less, expired
// batches included, is red.
test.each([
  [181, themeColors.black],
  [180, themeColors.yellowDark],
  [2, themeColors.yellowDark],
  [1, themeColors.redError],
  [-3, themeColors.redError],
])('an expiry with %d whole days left', (days, color) => {
  // Midnight as the clock makes the difference to the expiry date a whole number of days.
  const now = dayjs('2026-03-10T00:00:00');
  const expiry = now.add(days, 'day').format('YYYY-MM-DD');
  expect(expiryOf(expiry, now.valueOf()).style.color).toBe(color);
});
