import { useEffect } from 'react';
import { act, fireEvent, render, screen, within } from '@testing-library/react-native';

import { screenAround } from '@test/screenAround';
import { passTime } from '@test/passTime';

import { quietly, tellAnywhere, type Messages } from '@/core/messages';

import { AtomPressable } from './AtomPressable';
import { AtomSnackbar, type SnackbarState } from './AtomSnackbar';
import { MoleculeBottomDrawer } from './MoleculeBottomDrawer';
import { SnackbarLayer } from './SnackbarLayer';
import { useSnackbar } from './useSnackbar';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const bar = () => screen.queryByText(/Saved|No stock/);
const success: SnackbarState = { text: 'Saved', failed: false, visible: true };
const failure: SnackbarState = { text: 'No stock', failed: true, visible: true };

test.each([
  [success, 2000],
  [{ ...success, text: 'Saved. 2 products have another price for Zora Fifteen' }, 3180],
  [failure, 5000],
  [{ ...failure, text: 'No stock. '.repeat(12) }, 7200],
])('%j stays for %d ms from the moment it comes up', async (state, period) => {
  const onHide = jest.fn();
  const { rerender } = await render(<AtomSnackbar text="" visible={false} onHide={onHide} />);
  await passTime(3000);
  await rerender(<AtomSnackbar {...state} onHide={onHide} />);
  await passTime(period - 1);
  expect(screen.getByText(state.text)).toBeOnTheScreen();
  await passTime(1);
  expect(bar()).toBeNull();
  await passTime(10_000);
  expect(onHide).toHaveBeenCalledTimes(1);
});

test('a second message takes the place of the first and goes with it, through the latest onHide', async () => {
  const [oldHide, newHide] = [jest.fn(), jest.fn()];
  const { rerender } = await render(<AtomSnackbar {...success} onHide={oldHide} />);
  await passTime(1500);
  await rerender(<AtomSnackbar {...failure} onHide={newHide} />);
  expect(screen.getByText('No stock')).toBeOnTheScreen();
  expect(screen.queryByText('Saved')).toBeNull();
  await passTime(500);
  expect(bar()).toBeNull();
  expect([oldHide.mock.calls.length, newHide.mock.calls.length]).toEqual([0, 1]);
});

let messages: Messages;
function Owner() {
  const { snackbar, ...tell } = useSnackbar();
  useEffect(() => void (messages = tell));
  return <AtomSnackbar {...snackbar} />;
}
const tell = (how: () => void) => act(async () => how());

test('each message is told for its full time, also in the last moment of another one', async () => {
  await render(<Owner />);
  await tell(() => messages.showSuccess('Saved'));
  await passTime(1999);
  await tell(() => messages.showSuccess('Saved again'));
  await passTime(1999);
  expect(screen.getByText('Saved again')).toBeOnTheScreen();
  await tell(() => messages.showFailure('No stock'));
  await passTime(4999);
  expect(screen.getByText('No stock')).toBeOnTheScreen();
  await passTime(1);
  expect(bar()).toBeNull();
});

const textsOf = ({ queryAllByText }: Pick<typeof screen, 'queryAllByText'>) =>
  queryAllByText(/^(No|Saved)/).map(({ props }) => [props.children].flat()[0] as string);

test('a success takes the place of a failure that was read, or after the same button again, not for a thumb that goes on', async () => {
  await render(
    <SnackbarLayer>
      <Owner />
      <AtomPressable aria-label="Save" onPress={() => {}} />
    </SnackbarLayer>,
  );
  const texts = () => textsOf(screen);
  const press = (currentTarget: string) => fireEvent.press(screen.getByRole('button', { name: 'Save' }), { currentTarget });
  await press('one');
  await tell(() => messages.showFailure('No stock'));
  for (let presses = 0; presses < 5; presses += 1) {
    await passTime(600);
    await press(String(presses));
    await tell(() => messages.showSuccess('Saved'));
    expect(texts()).toEqual(['No stock', 'Saved']);
  }
  await passTime(5000);
  expect(texts()).toEqual([]);

  for (const [button, time] of [['other', 2000], ['other', 100]] as const) {
    await tell(() => messages.showFailure('No stock'));
    await passTime(time);
    await press(button);
    await tell(() => messages.showSuccess('Saved'));
    expect(texts()).toEqual(['Saved']);
  }
});

test('a failure stays where it came up when a drawer opens, and comes up over one that is open', async () => {
  const Screen = ({ isOpen }: { isOpen: boolean }) => (
    <SnackbarLayer title="Stock">
      <Owner />
      <MoleculeBottomDrawer isModalVisible={isOpen} modalTitle="Filters" />
    </SnackbarLayer>
  );
  const inDrawer = () => textsOf(within(screen.getByLabelText('Filters')));
  const { rerender } = await render(<Screen isOpen={false} />);
  await tell(() => messages.showFailure('No stock'));
  await tell(() => tellAnywhere('No right'));
  await rerender(<Screen isOpen />);
  expect(inDrawer()).toEqual([]);
  await tell(() => messages.showFailure('No connection'));
  await tell(() => tellAnywhere('No answer'));
  expect(inDrawer()).toEqual(['No answer', 'No connection']);
});

test('a failure shows once where the user is by then, and names what it comes from; a failed load is no news there', async () => {
  const [form, next] = [screenAround(), screenAround()];
  const Screens = ({ hasForm = true, drawer = '' }) => (
    <>
      {hasForm && (
        <form.Screen>
          <SnackbarLayer title="Bank Detail">
            <Owner />
            <MoleculeBottomDrawer isModalVisible={drawer === 'Branch'} modalTitle="Branch" />
          </SnackbarLayer>
        </form.Screen>
      )}
      <next.Screen>
        <SnackbarLayer title="More">
          <MoleculeBottomDrawer isModalVisible={drawer === 'Filters'} modalTitle="Filters" />
        </SnackbarLayer>
      </next.Screen>
    </>
  );
  const { rerender } = await render(<Screens drawer="Branch" />);
  const inDrawer = (title: string) => within(screen.getByLabelText(title)).queryAllByText(/No stock/).length;
  await next.cover();
  await tell(() => messages.showFailure('No stock'));
  expect([inDrawer('Branch'), screen.getAllByText('No stock').length]).toEqual([1, 1]);
  await passTime(5000);

  // Why he is led away, his screen hears only then.
  await tell(() => tellAnywhere('No stock'));
  await tell(() => messages.showFailure('No stock'));
  await next.uncover();
  await rerender(<Screens drawer="Filters" />);
  await form.cover();
  expect(inDrawer('Filters')).toBe(1);
  await passTime(5000);
  await tell(() => quietly(() => messages.showFailure('No stock')));
  expect(inDrawer('Filters')).toBe(0);
  await passTime(5000);

  await tell(() => messages.showFailure('No stock'));
  expect([inDrawer('Filters'), screen.getAllByText('Bank Detail: No stock').length]).toEqual([1, 1]);
  await passTime(5000);
  await rerender(<Screens hasForm={false} />);
  await tell(() => messages.showFailure('No stock'));
  expect(screen.getAllByText('Bank Detail: No stock')).toHaveLength(1);
  await passTime(5000);
  expect(bar()).toBeNull();
});

test('a tap takes it away', async () => {
  const onHide = jest.fn();
  await render(<AtomSnackbar {...failure} onHide={onHide} />);
  await fireEvent(screen.getByText('No stock'), 'responderRelease');
  expect(bar()).toBeNull();
  await passTime(5000);
  expect(onHide).toHaveBeenCalledTimes(1);
});

test('a showing that its owner ends early takes nothing from the next one', async () => {
  const { rerender } = await render(<AtomSnackbar {...success} />);
  await passTime(1500);
  await rerender(<AtomSnackbar {...success} visible={false} />);
  expect(bar()).toBeNull();
  await rerender(<AtomSnackbar {...success} />);
  await passTime(1999);
  expect(screen.getByText('Saved')).toBeOnTheScreen();
});

test('a bar whose owner keeps it visible comes back at the next redraw and at the next focus', async () => {
  const { Screen, cover, uncover } = screenAround();
  const { rerender } = await render(<AtomSnackbar {...success} />, { wrapper: Screen });
  await passTime(2000);
  expect(bar()).toBeNull();
  await cover();
  await uncover();
  expect(screen.getByText('Saved')).toBeOnTheScreen();
  await passTime(2000);
  expect(bar()).toBeNull();
  await rerender(<AtomSnackbar {...success} />);
  expect(screen.getByText('Saved')).toBeOnTheScreen();
});
