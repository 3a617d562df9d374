/*
 * Renders shared controls with the navigation module mocked, presses them as a user would, and
 * checks which callback or navigation call comes out. `pressed` stands in for the handlers, often
 * with a word as its argument that tells which control fired. Calls are forgotten before each
 * test, but the store is the app's own: the tests dispatch to it and do not undo it. Every press
 * is awaited, so that what it changes is drawn before the next step looks at the screen.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { goBack, navigateToDeepLink, navigateToStackThenPage, tabInFront } from '@/navigation/navigation';
import { store } from '@/store';
import { loginDevice } from '@/store/device';
import { updateYTVideoIds } from '@/store/home';
import { renderScreen } from '@test/renderScreen';

import { AppHeader } from './AppHeader';
import { AtomButton } from './AtomButton';
import { MoleculeBottomDrawer } from './MoleculeBottomDrawer';
import { MoleculeCheckboxGroup } from './MoleculeCheckboxGroup';
import { TransactionAdditionalInfo } from './TransactionAdditionalInfo';

// The factory replaces the whole module: a function that is not listed here is undefined for every
// component that imports it. Add it here when a control begins to use another one.
jest.mock('@/navigation/navigation', () => ({
  goBack: jest.fn(),
  navigateToDeepLink: jest.fn(),
  navigateToStackThenPage: jest.fn(),
  tabInFront: jest.fn(),
  // Gives the fallback back as it is, so that nothing of a quick action comes between a press and
  // that function.
  quickActionBackNavigationSuper: (fallback: () => boolean) => fallback,
}));

const pressed = jest.fn();
// Forgets the calls but keeps what a mock was told to return: a value set for `tabInFront` lasts
// beyond its test.
beforeEach(() => jest.clearAllMocks());

test('a button that is disabled or busy ignores presses', async () => {
  await render(
    <>
      <AtomButton title="Open" onPress={() => pressed('open')} />
      <AtomButton title="Disabled" state="disabled" onPress={() => pressed('disabled')} />
      <AtomButton title="Busy" isLoading onPress={() => pressed('busy')} />
    </>,
  );
  for (const name of ['Open', 'Disabled', 'Busy']) await fireEvent.press(screen.getByRole('button', { name }));
  // The whole list is compared, so one check proves that "Open" fired once and the two others not
  // at all.
  expect(pressed.mock.calls).toEqual([['open']]);
  // The press above found this button by its name though its text is not drawn: a screen reader
  // must still hear "Busy".
  expect(screen.queryByText('Busy')).toBeNull();
});

test('the second tap of a double tap presses neither what the first one has brought nor what lay below it', async () => {
  // The drawer comes in place of "Open", while "Save" stays mounted below it. So both targets of a
  // stray second tap are there.
  const Steps = () => {
    const [isDrawerOpen, setDrawerOpen] = useState(false);
    return (
      <>
        <AtomButton title="Save" onPress={pressed} />
        {isDrawerOpen ? (
          <MoleculeBottomDrawer isModalVisible>
            <AtomButton title="Add" onPress={() => setDrawerOpen(false)} />
          </MoleculeBottomDrawer>
        ) : (
          <AtomButton title="Open" onPress={() => setDrawerOpen(true)} />
        )}
      </>
    );
  };
  const clock = jest.spyOn(Date, 'now');
  await render(<Steps />);
  // Sets `Date.now` and the touch's own time alike, and taps the same spot each time, as a finger
  // does that has not moved.
  const tap = (name: string, timestamp: number) => {
    clock.mockReturnValue(timestamp);
    const touch = { timestamp, pageX: 200, pageY: 700 };
    return fireEvent.press(screen.getByRole('button', { name }), { nativeEvent: { changedTouches: [touch] } });
  };
  // "Open" at 1000 brings the drawer. "Add" at 1200 is only 200 ms later and is ignored, so the
  // drawer is still there. At 1700 "Add" counts and closes it; "Save" at 1900 again comes 200 ms
  // later and is ignored. At 2300, 600 ms after the last tap that counted, it works.
  await tap('Open', 1000);
  await tap('Add', 1200);
  expect(screen.getByText('Add')).toBeOnTheScreen();
  await tap('Add', 1700);
  await tap('Save', 1900);
  expect(pressed).not.toHaveBeenCalled();
  await tap('Save', 2300);
  expect(pressed).toHaveBeenCalledTimes(1);
  // `clearAllMocks` does not bring the real clock back. Without this line time would stand at 2300
  // for the tests that follow.
  clock.mockRestore();
});

test('a disabled choice does nothing on its label and says why on its box', async () => {
  await render(
    <MoleculeCheckboxGroup inpLabel="With GST" isDisabled onPress={() => pressed('row')} onDisablePress={() => pressed('why')} />,
  );
  await fireEvent.press(screen.getByText('With GST'));
  expect(pressed).not.toHaveBeenCalled();
  await fireEvent.press(screen.getByTestId('disabled-box'));
  expect(pressed.mock.calls).toEqual([['why']]);
});

// A detail without a value counts as none: "Add" is offered and no line is drawn. An empty entry
// beside a filled one is passed over, which leaves "Edit" and one line.
test.each([
  [[{ label: 'PAN', value: '' }], 'Add', 0],
  [['', { label: 'PAN', value: 'AABCS1429B' }], 'Edit', 1],
])('details %j are offered to %s', async (addedInformation, action, lines) => {
  await render(<TransactionAdditionalInfo addedInformation={addedInformation} onPressTitleRow={pressed} />);
  expect(screen.getByText(action)).toBeOnTheScreen();
  expect(screen.queryAllByText('PAN')).toHaveLength(lines);
});

test('the header goes back as its screen says', async () => {
  const back = () => fireEvent.press(screen.getByRole('button', { name: 'Back' }));
  const { rerender } = await renderScreen(<AppHeader title="Sale" onBackPress={pressed} />);
  await back();
  expect(goBack).not.toHaveBeenCalled();
  // Without a handler of its own the header falls back to `goBack`; `pressed` stays at the one
  // call from before.
  await rerender(<AppHeader title="Sale" />);
  await back();
  expect(goBack).toHaveBeenCalledTimes(1);
  expect(pressed).toHaveBeenCalledTimes(1);
});

test('help is a chat for those signed out and a search for the others', async () => {
  const { rerender } = await renderScreen(<AppHeader title="Sale" helpText="Hi%20there" fromScreen="ScrAddSales" />);
  await fireEvent.press(screen.getByText('Need help?'));
  // The text comes encoded already and must arrive unchanged: encoded again, `%20` would become
  // `%2520`.
  expect(navigateToDeepLink).toHaveBeenCalledWith(expect.stringMatching(/^whatsapp:\/\/send\?text=Hi%20there&phone=\d+$/));
  // The header is on the screen while the login changes the store, so `act` lets it draw again
  // before the next press.
  await act(async () => store.dispatch(loginDevice()));
  await fireEvent.press(screen.getByText('Need help?'));
  expect(navigateToStackThenPage).toHaveBeenCalledWith('MoreStack', 'ScrHelpAndSupportSearch', true, {
    fromScreen: 'ScrAddSales',
  });

  // A form that is left for it half-typed is returned to.
  await rerender(<AppHeader title="Add Customer" />);
  // Opened from another tab, the search is told which one to return to. From `MoreStack`, where
  // the search itself lives, nothing is passed.
  for (const [tab, way] of [
    ['SalesStack', { fromTab: 'SalesStack' }],
    ['MoreStack', {}],
  ] as const) {
    jest.mocked(tabInFront).mockReturnValue(tab);
    await fireEvent.press(screen.getByText('Need help?'));
    expect(navigateToStackThenPage).toHaveBeenLastCalledWith('MoreStack', 'ScrHelpAndSupportSearch', false, way);
  }
});

test('a help video shows beside the elements of the screen, which the help link hides', async () => {
  store.dispatch(updateYTVideoIds({ view_sales: 'abc' }));
  const own = <Text>Own</Text>;
  const { rerender } = await renderScreen(<AppHeader title="Sale" page_name="view_sales" rightComponent={own} />);
  // `expect.anything()` matches all but null and undefined, so each pair says which of the two is
  // drawn and which is not.
  expect([screen.queryByText('Own'), screen.queryByText('Watch Video')]).toEqual([null, expect.anything()]);
  // Two things change at once: without the help link the screen's own element appears, and this
  // page was given no video above.
  await rerender(<AppHeader title="Sale" page_name="view_purchase" helpSection={false} rightComponent={own} />);
  expect([screen.queryByText('Own'), screen.queryByText('Watch Video')]).toEqual([expect.anything(), null]);
});
