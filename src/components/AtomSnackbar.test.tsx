import { View } from 'react-native';
import { act, fireEvent, render, screen, within } from '@testing-library/react-native';

import { screenAround } from '@test/screenAround';
import { passTime } from '@test/passTime';

import { hideMessage, showFailure, showOwnFailure, showSuccess, withinPress } from '@/core/messages';

import { AtomSnackbar } from './AtomSnackbar';
import { MoleculeBottomDrawer } from './MoleculeBottomDrawer';
import { MoleculeScreen } from './MoleculeScreen';

beforeEach(() => {
  jest.useFakeTimers();
  hideMessage();
});
afterEach(() => jest.useRealTimers());

const tell = (how: () => void) => act(async () => how());
const TEXT = /^(No|Saved|First|Too)/;
const bar = () => screen.queryByText(TEXT);

test.each([
  [showSuccess, 'Saved', 2000],
  [showSuccess, 'Saved. 2 products have another price for Zora Fifteen', 3180],
  [showFailure, 'No stock', 5000],
  [showFailure, 'No stock. '.repeat(12), 7200],
])('%p of "%s" can be read for %d ms, also in the last moment of another message', async (show, text, period) => {
  await render(<AtomSnackbar />);
  await tell(() => showSuccess('First'));
  await passTime(1999);
  await tell(() => show(text));
  await passTime(period - 1);
  expect(bar()).toHaveTextContent(text.trim());
  await passTime(1);
  expect(bar()).toBeNull();
});

test('the newest takes the place of the last, but nothing that goes on by itself that of an answer; a tap takes it away', async () => {
  await render(<AtomSnackbar />);
  const steps = [
    [showOwnFailure, 'No list', 'No list'],
    [showOwnFailure, 'No draft', 'No draft'],
    [showFailure, 'No stock', 'No stock'],
    [showOwnFailure, 'No list', 'No stock'],
    [showSuccess, 'Saved', 'Saved'],
    [showOwnFailure, 'No list', 'Saved'],
    [showFailure, '', 'Saved'],
  ] as const;
  for (const [show, text, seen] of steps) {
    await tell(() => show(text));
    expect(screen.getByText(TEXT)).toHaveTextContent(seen);
  }
  await fireEvent(bar()!, 'responderRelease');
  expect(bar()).toBeNull();
});

/** Two screens, and a drawer over the first one. */
async function openForm() {
  const [form, next] = [screenAround(), screenAround()];
  const Screens = ({ hasForm = true, hasDrawer = false }) => (
    <>
      {hasForm && (
        <form.Screen>
          <View testID="form">
            <MoleculeScreen noHeader>
              <MoleculeBottomDrawer isModalVisible={hasDrawer} modalTitle="Drawer" />
            </MoleculeScreen>
          </View>
        </form.Screen>
      )}
      <next.Screen>
        <View testID="next">
          <MoleculeScreen noHeader />
        </View>
      </next.Screen>
    </>
  );
  const { rerender } = await render(<Screens />);
  await next.cover();
  const placeOf = () => {
    const places = { drawer: screen.queryByLabelText('Drawer'), next: screen.getByTestId('next'), form: screen.queryByTestId('form') };
    return Object.entries(places).find(([, place]) => place && within(place).queryByText(TEXT))?.[0];
  };
  return {
    placeOf,
    openDrawer: () => rerender(<Screens hasDrawer />),
    closeDrawer: () => rerender(<Screens />),
    goOn: async () => {
      await next.uncover();
      await form.cover();
    },
    leave: async () => {
      await rerender(<Screens hasForm={false} />);
      await next.uncover();
    },
  };
}

test('it comes up in the drawer on top, stays where it came up when one opens, and goes on with what closes', async () => {
  const { placeOf, openDrawer, closeDrawer } = await openForm();
  await tell(() => showFailure('No stock'));
  await openDrawer();
  expect(placeOf()).toBe('form');
  await tell(() => showSuccess('Saved'));
  expect(placeOf()).toBe('drawer');
  await closeDrawer();
  expect(placeOf()).toBe('form');

  // What closes with the very press that is refused takes nothing along.
  await openDrawer();
  await tell(() => withinPress(() => showFailure('No stock')));
  await closeDrawer();
  expect(placeOf()).toBe('form');
});

test.each(['goOn', 'leave'] as const)('%s: a success ends with its screen, a failure goes along unless the phone itself refused', async (way) => {
  for (const [show, place] of [
    [showSuccess, undefined],
    [showOwnFailure, undefined],
    [showFailure, 'next'],
    [(text: string) => withinPress(() => showFailure(text)), undefined],
  ] as const) {
    const form = await openForm();
    await tell(() => show('No stock'));
    await passTime(1);
    await form[way]();
    expect(form.placeOf()).toBe(place);
    await tell(() => showFailure('Too late'));
    expect(form.placeOf()).toBe('next');
    await tell(hideMessage);
    await screen.unmount();
  }
});
