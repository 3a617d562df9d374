/*
 * Presses once on the signature sheet, confirms, and checks that the drawing handed over for
 * reading has a view box equal to the size asked for.
 */
import { fireEvent, screen } from '@testing-library/react-native';

import { renderScreen } from '@test/renderScreen';

import { InvoiceSettingsCreateSignature } from './InvoiceSettingsCreateSignature';

/**
 * Jest lifts jest.mock above this line and accepts the outer variable for its mock prefix. The
 * wrapping function looks it up only when called, after it has been set.
 */
const mockRead = jest.fn<void, [tag: number, size: { width: number; height: number }]>();
jest.mock('react-native-svg/lib/commonjs/fabric/NativeSvgViewModule', () => ({
  __esModule: true,
  default: { toDataURL: (...asked: Parameters<typeof mockRead>) => mockRead(...asked) },
}));

test('the signature is read as a picture of the whole sheet, on a screen of any density', async () => {
  await renderScreen(<InvoiceSettingsCreateSignature close={() => {}} confirm={() => {}} />);
  const sheet = screen.getByLabelText('Signature');
  // One touch is enough: it starts a stroke, and without any stroke Confirm would read nothing.
  await fireEvent(sheet, 'responderGrant', {
    nativeEvent: { locationX: 10, locationY: 20 },
    touchHistory: { numberActiveTouches: 0, touchBank: [] },
  });
  await fireEvent.press(screen.getByText('Confirm'));

  const { width, height } = mockRead.mock.lastCall![1];
  // A phone fits the view box into the picture. Without one it counts in the screen's own, smaller dots.
  const read = sheet.queryAll(({ props }) => props.bbWidth === width && props.bbHeight === height);
  expect(read.map(({ props }) => [props.vbWidth, props.vbHeight])).toEqual([[width, height]]);
});
