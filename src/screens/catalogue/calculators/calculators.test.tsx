import { fireEvent, render, screen } from '@testing-library/react-native';

import { CalculatorPtr } from './CalculatorPtr';

const batch = { batch_id: 7, batch_mrp: 112, batch_gst_rate: 12, inp_rate: '80', batch_price_to_retailer: 100 };
const onUpdate = jest.fn();
const close = jest.fn();
const calculator = (product = batch, isOpen = true) => (
  <CalculatorPtr isModalVisible={isOpen} product={product} onUpdate={onUpdate} onCloseModal={close} />
);
const shown = (label: string) => screen.getByLabelText(label);
const type = (label: string, text: string) => fireEvent.changeText(shown(label), text);
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

test('what was typed stays until the calculator opens again or gets another value', async () => {
  await render(calculator());
  await type('Your Margin (%)', '12.');
  await screen.rerender(calculator({ ...batch }));
  expect(shown('Your Margin (%)')).toHaveDisplayValue('12.%');
  await screen.rerender(calculator({ ...batch, batch_mrp: 120 }));
  expect(shown('Your Margin (%)')).toHaveDisplayValue('20%');

  await type('Price-to-Retailer', '1,200');
  expect(shown('Price-to-Retailer')).toHaveDisplayValue('1200');
  await press('Dismiss');
  await screen.rerender(calculator(batch, false));
  await screen.rerender(calculator());
  expect(shown('Price-to-Retailer')).toHaveDisplayValue('100');
  expect(onUpdate).not.toHaveBeenCalled();
});

test('a price typed before "Including gst" is chosen counts as with GST, and the whole record comes back', async () => {
  await render(calculator());
  await type('Price-to-Retailer', '112');
  await press('Excluding gst');
  await fireEvent.press(screen.getByText('Including gst'));
  expect(shown('Price-to-Retailer')).toHaveDisplayValue('112');
  expect(shown('Your Margin (%)')).toHaveDisplayValue('20%');
  await press('Add');
  expect(onUpdate).toHaveBeenCalledWith({
    ...batch,
    batch_price_to_retailer: 100,
    sale_transaction_rate: 100,
    retailers_margin: 0,
    your_margin: 20,
    your_markup: 25,
  });
  expect(close).toHaveBeenCalled();
});

test('without a known cost there is the retailer’s margin alone', async () => {
  await render(calculator({ ...batch, inp_rate: '' }));
  expect(screen.queryByText(/Your|Purchase Rate|Markup/)).toBeNull();
  await type('Retailer’s Margin (%)', '10');
  expect(shown('Price-to-Retailer')).toHaveDisplayValue('90');
});
