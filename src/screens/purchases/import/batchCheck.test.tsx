/*
 * Tests the batch check of a scanned bill through its screen, with the real useBatchCheck behind
 * it and a mocked back end. The Step component stands in for the import screen: it maps products,
 * opens the check and can go back while keeping the same check state. The helpers press, choose
 * and type act like a user, and the assertions compare both what the form shows and what
 * onLastElementReached receives at the end.
 */
import { useState } from 'react';
import { act, fireEvent, screen } from '@testing-library/react-native';

import { AtomButton } from '@/components/AtomButton';
import { store } from '@/store';
import { initialBusinessState, updateBusiness } from '@/store/business';
import { updateUserPermissionsObject } from '@/store/userPermissions';
import { answer, reply } from '@test/backEnd';
import { renderScreen } from '@test/renderScreen';

import type { CheckedLine } from './importRow';
import { ScrBillScanPdfUploadAddBatch } from './ScrBillScanPdfUploadAddBatch';
import { useBatchCheck } from './useBatchCheck';

jest.mock('@/api/fetchAPI');
jest.mock('@/core/marketing');
jest.mock('@/components/AppScanQr', () => ({ AppScanQr: () => null, BarCodeTypes: {} }));

/**
 * A printed line of 10 paid and 2 free units at 100 each, with 12% GST. The amounts expected below
 * follow from these figures.
 */
const rowOf = (name: string): CheckedLine => ({
  medicine_id: 7,
  medicine_name: name,
  batch_no: 'A1',
  batch_expiry_date: '2027-05-01',
  batch_expiry_date_format: 'YYYY-MM-DD',
  batch_mrp: 200,
  batch_sale_rate: 150,
  hsn_code: '3004',
  batch_gst_rate: '12',
  batch_primary_pack: 10,
  purchase_transaction_rate: 100,
  purchase_transaction_quantity: 10,
  purchase_transaction_free_quantity: 2,
});

const onLastElementReached = jest.fn();

/**
 * The check is held here, above the screen, so Back unmounts only the screen and Map opens it
 * again on the same state.
 */
function Step({ products }: { products: CheckedLine[] }) {
  const check = useBatchCheck();
  const [isOpen, setIsOpen] = useState(false);
  const map = (lines: CheckedLine[]) => {
    // Rows are corrected before the start, in the same order as in the import screen. The key is
    // the place in the bill, so a row keeps its key when its product changes.
    const rows = lines.map((line, key) => check.corrected({ ...line, key, main_mapping: { value: line.medicine_id } }));
    check.start(rows, rows);
    setIsOpen(true);
  };
  return isOpen ? (
    <>
      <ScrBillScanPdfUploadAddBatch check={check} onLastElementReached={onLastElementReached} />
      <AtomButton title="Back" onPress={() => setIsOpen(false)} />
    </>
  ) : (
    <>
      <AtomButton title="Map" onPress={() => map(products)} />
      <AtomButton
        title="Map the first to another"
        onPress={() => map([{ ...products[0], medicine_id: 8 }, ...products.slice(1)])}
      />
    </>
  );
}

/**
 * Lets timers of up to 500 ms fire inside act, so that the changes they and their promises cause
 * are rendered before the next step.
 */
const passTime = () => act(() => jest.advanceTimersByTimeAsync(500));
const press = async (name: string) => {
  await fireEvent.press(screen.getByRole('button', { name }));
  await passTime();
};
/**
 * The button bears the current choice as its name, so "from" must match what is chosen at that
 * moment, or the press fails.
 */
const choose = async (from: string, to: string) => {
  await press(from);
  await fireEvent.press(screen.getByRole('radio', { name: to }));
};
const type = (field: string, text: string) => fireEvent.changeText(screen.getByLabelText(field), text);
const start = async (...products: CheckedLine[]) => {
  await renderScreen(<Step products={products} />);
  await press('Map');
};
/**
 * Reads the latest call, so it is meaningful only after the last product was accepted.
 */
const handedOver = (): CheckedLine[] => onLastElementReached.mock.lastCall[0];

// The store and the mocks are shared by all tests in the file; resetting them here keeps one
// test's calls and permissions out of the next.
beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  store.dispatch(updateUserPermissionsObject({ is_sale_discount_locked: false }));
  const { business } = initialBusinessState;
  store.dispatch(updateBusiness({ ...initialBusinessState, business: { ...business, business_type_id: 1 } }));
  answer({
    'business/get_sale_settings': reply(200, { sale_settings: { show_sale_rate: true } }),
    'medicine/get_hsn_gst_rates': reply(200, {
      hsn_codes: [{ hsn_code: '3004', hsn_code_id: 2, hsn_gst_rate: '5' }],
      hsn_gst_rates: [{ hsn_gst_rate: 12 }],
    }),
  });
});

test('the figures of a product follow the typing', async () => {
  await start(rowOf('ONE'));
  expect(screen.getByText('Product 1 of 1')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Previous' })).toBeNull();
  // The 1,000 paid are spread over 12 units, free ones included: 83.33 each, or 93.33 with GST.
  // Against a sale rate of 150 that leaves 56.67, which is 37.78%.
  expect(screen.getByText('Your Margin: 37.78%')).toBeTruthy();
  expect(screen.getByText('Amount: ₹1,000.00')).toBeTruthy();
  await choose('Excluding gst', 'Including gst');
  // Read as including GST, 100 becomes 100 / 1.12 = 89.29 after rounding, and 10 units make
  // 892.90. Rounding only at the end would give 892.86.
  expect(screen.getByText('Amount: ₹892.90')).toBeTruthy();
  await type('MRP Including GST', '180');
  // The sale rate follows a typed MRP, from 150 to 180.
  expect(screen.getByLabelText('Sale Rate Including GST').props.value).toBe('180');
});

test('a purchase gets rates without GST and discounts in percent', async () => {
  await start(rowOf('ONE'), rowOf('TWO'));
  await choose('Excluding gst', 'Including gst');
  await choose('In Percent', 'In Amount');
  await type('Discount', '50');
  await press('Next');
  // The second product opens with the choices of the first, so both have to be switched back by
  // hand.
  await choose('Including gst', 'Excluding gst');
  await choose('In Amount', 'In Percent');
  await press('Add To Purchase List');
  expect(handedOver()).toMatchObject([
    {
      purchase_transaction_rate: 89.29,
      purchase_transaction_item_discount: 5.59973121,
      hsn_code_id: 2,
      batch_expiry_date: '2027-05-01',
    },
    { purchase_transaction_rate: 100, batch_gst_rate: '12' },
  ]);
});

// ONE gives 50 of 1,000, or 5%. TWO opens in percent because of its printed 2.5, and as its kind
// is left untouched, the carried choice stays "In Amount". THREE therefore reads 100 as an amount,
// which is 10%.
test('a discount that the bill prints is a percentage, whatever was chosen for the products around it', async () => {
  await start(rowOf('ONE'), { ...rowOf('TWO'), purchase_transaction_item_discount: 2.5 }, rowOf('THREE'));
  await choose('In Percent', 'In Amount');
  await type('Discount', '50');
  await press('Next');
  await press('Next');
  await type('Discount', '100');
  await press('Add To Purchase List');
  expect(handedOver().map((row) => row.purchase_transaction_item_discount)).toEqual([5, 2.5, 10]);
});

test('a product comes back as it was typed and is converted once; the next one is read as it was before', async () => {
  await start(rowOf('ONE'), rowOf('TWO'), rowOf('THREE'));
  await choose('Excluding gst', 'Including gst');
  await press('Next');
  await choose('Including gst', 'Excluding gst');
  await type('Purchase Rate', '77');
  await press('Previous');
  // ONE shows the typed 100, not the converted 89.29; a converted form would be divided by 1.12 a
  // second time when accepted again.
  expect(screen.getByLabelText('Purchase Rate').props.value).toBe('100');
  expect(screen.getByRole('button', { name: 'Including gst' })).toBeTruthy();
  await press('Next');
  // The 77 was dropped on the way back, but the choice "Excluding gst" made for TWO was kept, so
  // its 100 is handed over unconverted although ONE was accepted as including GST again.
  expect(screen.getByLabelText('Purchase Rate').props.value).toBe('100');
  await press('Next');
  await press('Add To Purchase List');
  expect(handedOver().map((row) => row.purchase_transaction_rate)).toEqual([89.29, 100, 100]);
});

test('what is missing is named and nothing moves; what the form shows of a sale rate is what is handed over', async () => {
  const margin_for_sale_rate = 20;
  await start(
    { ...rowOf('ONE'), batch_sale_rate: undefined },
    { ...rowOf('TWO'), margin_for_sale_rate },
    { ...rowOf('THREE'), margin_for_sale_rate },
  );
  await press('Next');
  expect(screen.getByText('Please add Batch Sale Rate')).toBeOnTheScreen();
  expect(screen.getByText('Product 1 of 3')).toBeTruthy();
  await type('Sale Rate Including GST', '140');
  await press('Next');
  await type('Purchase Rate', '80');
  // With a margin of 20% the sale rate follows the purchase rate: 80 plus 12% GST is 89.60, and
  // 89.60 / 0.8 is 112.
  expect(screen.getByLabelText('Sale Rate Including GST').props.value).toBe('112');
  await press('Next');
  await type('Sale Rate Including GST', '130');
  await press('Add To Purchase List');
  // Typed rates are handed over as text and the calculated one as a number. The typed 130 wins
  // over the margin.
  expect(handedOver()).toMatchObject([{ batch_sale_rate: '140' }, { batch_sale_rate: 112 }, { batch_sale_rate: '130' }]);
});

test('what was checked outlasts a way back to the mapping, and of another product what the bill says', async () => {
  await start(rowOf('ONE'), rowOf('TWO'), rowOf('THREE'));
  await choose('Excluding gst', 'Including gst');
  await type('Batch No', 'B2');
  await type('Sale Rate Including GST', '140');
  await press('Next');
  await type('Sale Rate Including GST', '130');
  await press('Next');
  await press('Back');
  await press('Map');
  // The first two products still have their forms, so the check resumes at the first one without.
  expect(screen.getByText('Product 3 of 3')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Including gst' })).toBeTruthy();
  await press('Back');
  // Mapping twice to the other product shows that the outcome does not depend on the product
  // having just changed.
  await press('Map the first to another');
  await press('Back');
  await press('Map the first to another');
  expect(screen.getByText('Product 1 of 3')).toBeTruthy();
  // The typed 140 belonged to the former product and is gone, whereas the batch number B2 and the
  // reading as including GST describe the bill and remain.
  expect(screen.getByLabelText('Sale Rate Including GST').props.value).toBe('150');
  await press('Next');
  await press('Next');
  await press('Add To Purchase List');
  expect(handedOver()).toMatchObject([
    { medicine_id: 8, batch_no: 'B2', purchase_transaction_rate: 89.29, batch_sale_rate: 150 },
    { medicine_id: 7, batch_sale_rate: '130' },
    { medicine_id: 7, batch_sale_rate: 150 },
  ]);
});
