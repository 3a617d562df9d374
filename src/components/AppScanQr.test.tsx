/*
 * Drives the scanning overlay with the camera, the beep and the marketing call mocked, so that a
 * read is a plain call of the handler the fake camera was last drawn with. A small owner component
 * holds the open flag and passes recorded mocks as callbacks. Each test opens it, presses the scan
 * button, then feeds in reads, typed text or back keys and moves the fake clock. The results are
 * read from the mocks and from what is left on the screen.
 */
import { useState } from 'react';
import { DeviceEventEmitter } from 'react-native';
import { act, fireEvent, screen } from '@testing-library/react-native';

import { playBeep } from '@/platform/beep';
import { passTime } from '@test/passTime';
import { renderScreen } from '@test/renderScreen';

import { AppScanQr, BarCodeTypes, type AppScanQrProps, type ScannedCode } from './AppScanQr';

/**
 * Replaced on each draw of the fake camera, so a read goes to the newest handler. The prefix
 * `mock` has to stay: Jest hoists `jest.mock` above the imports and lets its factory refer to
 * outer variables with that prefix.
 */
let mockReport: (code: ScannedCode) => void = () => {};
jest.mock('@/core/marketing', () => ({ trackMarketingEvent: jest.fn() }));
jest.mock('@/platform/beep', () => ({ playBeep: jest.fn() }));
jest.mock('@/platform/camera', () => ({
  BarCodeTypes: { EAN_13: 'ean13', QR_CODE: 'qr' },
  // Access is granted from the first draw, so the scan button is there without a permission step.
  useCameraAccess: () => ({ isGranted: true, isRefused: false }),
  CameraScanner: ({ onRead }: { onRead: typeof mockReport }) => {
    mockReport = onRead;
    return null;
  },
}));

/**
 * `clearAllMocks` forgets the calls of these three but keeps any answer set with
 * `mockResolvedValue`.
 */
const onScanned = jest.fn();
const onTypeComplete = jest.fn();
const close = jest.fn();

/** Closes the overlay as its owners do; with `isRemoved` it goes from the screen altogether. */
function Owner({ isRemoved, ...props }: Partial<AppScanQrProps> & { isRemoved?: boolean }) {
  const [isOpen, setIsOpen] = useState(true);
  // The overlay is unmounted here and loses its state. Without `isRemoved` it stays mounted with
  // `isOpen` off and can still show a message.
  if (!isOpen && isRemoved) return null;
  return (
    <AppScanQr
      {...props}
      isOpen={isOpen}
      close={() => {
        close();
        setIsOpen(false);
      }}
      onScanned={onScanned}
      onTypeComplete={onTypeComplete}
    />
  );
}

/**
 * Scanning starts with the press, so the time until typing is offered is counted from the end of
 * this helper. The view is returned for tests that redraw the owner with other props.
 */
const show = async (props: Parameters<typeof Owner>[0] = {}) => {
  const view = await renderScreen(<Owner {...props} />);
  await fireEvent.press(screen.getByText('Tap to Scan'));
  return view;
};
const product = { type: BarCodeTypes.EAN_13, data: '8901030865275' };
/** The camera sees one code for a while, through whatever is redrawn meanwhile. */
const hold = async (code: ScannedCode) => {
  // Two reads within one `act` come before any redraw, so both meet the same handler and the same
  // state. The later ones come after a redraw and after half a second.
  await act(async () => {
    mockReport(code);
    mockReport(code);
  });
  await act(async () => mockReport(code));
  await passTime(500);
  await act(async () => mockReport(code));
};

beforeEach(() => {
  jest.clearAllMocks();
  // Must come before the overlay is drawn, or its timers would run on the real clock and
  // `passTime` could not move them.
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test('a code held before the camera is one read, until scanning is switched on again', async () => {
  await show();
  await hold(product);
  // Four reports of the same code gave one call.
  expect(onScanned.mock.calls).toEqual([[product]]);
  expect(playBeep).toHaveBeenCalledTimes(1);

  // Pressing again makes the same code count anew: what is suppressed is the repetition within one
  // scan, not the code itself.
  await fireEvent.press(screen.getByText('Tap to Scan'));
  await act(async () => mockReport(product));
  expect(onScanned).toHaveBeenCalledTimes(2);
});

test('the one read still arrives when its owner removes the overlay on closing', async () => {
  // Closing makes the owner return null, so the overlay is unmounted during the read. The code
  // must be delivered all the same, and once.
  await show({ autoClose: true, isRemoved: true });
  await act(async () => mockReport(product));
  expect([close, onScanned].map((call) => call.mock.calls.length)).toEqual([1, 1]);
});

test('a code of the wrong kind closes too, and the message shows on the screen below', async () => {
  // The product is an EAN-13 code while just QR codes are accepted, so this read is refused.
  await show({ autoClose: true, barCodeTypes: [BarCodeTypes.QR_CODE] });
  await act(async () => mockReport(product));
  expect(playBeep).toHaveBeenCalled();
  expect(onScanned).not.toHaveBeenCalled();
  // The pattern matches both "Tap to Scan" and "Scanning ...", so its absence shows that the
  // scanner itself is gone. The message then comes from the overlay that is still mounted but
  // closed.
  expect(screen.queryByText(/Scan/)).toBeNull();
  expect(screen.getByText('Invalid Code')).toBeOnTheScreen();
});

test('reads are ignored in silence while the owner is busy', async () => {
  const { rerender } = await show({ scanOff: true });
  await hold(product);
  expect(playBeep).not.toHaveBeenCalled();
  // The ignored reads did not end the scan: it goes on and can take a code once the owner is free.
  expect(screen.getByText('Scanning ...')).toBeOnTheScreen();

  // Same component at the same place, so the owner keeps its open state and just `scanOff` goes
  // away.
  await rerender(<Owner />);
  await passTime(400);
  await act(async () => mockReport(product));
  expect(onScanned).toHaveBeenCalledTimes(1);
});

test('after 8 seconds the code can be typed; back hides the field first, then closes', async () => {
  await show();
  // 7900 ms is just short of the limit, and the next 100 ms reach 8000.
  await passTime(7900);
  expect(screen.queryByLabelText('Enter Barcode')).toBeNull();
  await passTime(100);
  const field = screen.getByLabelText('Enter Barcode');
  // The lengths are 9, 10, 11 and 13. Without `autoClose` or `waitsAfterTen` the ten count at
  // once, and the thirteen are reported as a second code.
  for (const code of ['890103086', '8901030865', '89010308652', '8901030865275']) await fireEvent.changeText(field, code);
  expect(onTypeComplete.mock.calls).toEqual([['8901030865'], ['8901030865275']]);

  // The event by which React Native announces the Android back key.
  const pressBack = () => act(async () => DeviceEventEmitter.emit('hardwareBackPress'));
  await pressBack();
  expect(screen.queryByLabelText('Enter Barcode')).toBeNull();
  expect(close).not.toHaveBeenCalled();
  await pressBack();
  // Closed, it leaves the key to the screen below.
  await pressBack();
  expect(close).toHaveBeenCalledTimes(1);
});

test('with autoClose ten characters count only after a pause', async () => {
  await show({ autoClose: true, manualInputTimeout: 100 });
  await passTime(100);
  const field = screen.getByLabelText('Enter Barcode');
  await fireEvent.changeText(field, '8901030865');
  // The eleventh character arrives 900 ms after the tenth, before the pause is over, and calls off
  // the pending code. Eleven characters never count, however long the wait.
  await passTime(900);
  await fireEvent.changeText(field, '89010308652');
  await passTime(2000);
  expect(onTypeComplete).not.toHaveBeenCalled();
  // Back to ten by deleting: with `autoClose` this counts after 1000 ms, whereas with
  // `waitsAfterTen` it would not.
  await fireEvent.changeText(field, '8901030865');
  await passTime(1000);
  expect(onTypeComplete.mock.calls).toEqual([['8901030865']]);
  expect(close).toHaveBeenCalledTimes(1);
});

describe('codes that are sent for good', () => {
  // Enters the texts one after the other without a pause, then waits 3 seconds, long enough for
  // ten digits to be sent.
  const typeInto = async (...codes: string[]) => {
    const field = screen.getByLabelText('Enter Barcode');
    for (const code of codes) await fireEvent.changeText(field, code);
    await passTime(3000);
    return field;
  };
  const short = '8901030865';
  const whole = '8901030865275';
  // Runs after the outer `beforeEach`, so the fake clock is already on. The answer true stands for
  // a code that arrived.
  beforeEach(async () => {
    onTypeComplete.mockResolvedValue(true);
    await show({ waitsAfterTen: true, manualInputTimeout: 100 });
    await passTime(100);
  });

  test('after a pause at ten digits the other three can follow, or the submit key makes room for the next code', async () => {
    const field = await typeInto(short);
    expect(field).toHaveProp('value', short);
    // The texts have 11, 12 and 13 digits. Just the last is sent, and its arrival empties the
    // field.
    await typeInto(`${short}2`, `${short}27`, whole);
    expect(field).toHaveProp('value', '');

    await typeInto(short);
    // These ten were already sent after the pause, so the key empties the field without sending
    // them again: the list below has three calls, not four.
    await fireEvent(field, 'submitEditing');
    expect(field).toHaveProp('value', '');
    expect(onTypeComplete.mock.calls).toEqual([[short], [whole], [short]]);
  });

  test('one that did not arrive comes back, and deleting sends nothing', async () => {
    // Holds for one call. The code sent later in this test gets the true answer again and so
    // leaves the field empty.
    onTypeComplete.mockResolvedValueOnce(false);
    const field = await typeInto(whole);
    expect(field).toHaveProp('value', whole);
    // From 13 digits down to 10: the remainder has a valid length but was reached by deleting, so
    // the pause does not send it. The submit key below does.
    await typeInto(`${short}27`, `${short}2`, short);
    expect(onTypeComplete).toHaveBeenCalledTimes(1);
    await fireEvent(field, 'submitEditing');
    expect(onTypeComplete).toHaveBeenLastCalledWith(short);
    expect(field).toHaveProp('value', '');
  });
});

test('the field is never offered with hideManualInput', async () => {
  await show({ hideManualInput: true });
  // A minute, far beyond the 8 seconds after which the field is offered by default.
  await passTime(60_000);
  expect(screen.queryByLabelText('Enter Barcode')).toBeNull();
});
