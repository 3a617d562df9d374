/*
 * Checks how long a message stays, which message may replace another, in which screen or drawer it
 * appears and whether it follows the user to the next screen. The tests tell messages through the
 * functions of the messages module and look for the text in the drawn tree, on fake timers. The
 * message lives outside that tree, so it outlasts an unmount and has to be hidden between cases.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { act, fireEvent, render, renderHook, screen, within } from '@testing-library/react-native';

import { screenAround } from '@test/screenAround';
import { passTime } from '@test/passTime';

import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { byHand, hideMessage, NOT_AVAILABLE, showFailure, showOwnFailure, showSuccess, told, useSuccess } from '@/core/messages';

import { AtomSnackbar } from './AtomSnackbar';
import { MoleculeBottomDrawer } from './MoleculeBottomDrawer';
import { MoleculeScreen } from './MoleculeScreen';
import { MoleculeTryAgain } from './MoleculeTryAgain';

beforeEach(() => {
  jest.useFakeTimers();
  hideMessage();
});
afterEach(() => jest.useRealTimers());

const tell = (how: () => void) => act(async () => how());
/**
 * Finds a message by its first word, so a new test text must begin with one of these.
 * `queryByText` throws on two matches, so `bar()` also fails when the message is drawn twice.
 */
const TEXT = /^(No|Saved|First|Too)/;
const bar = () => screen.queryByText(TEXT);

// The longer periods come to 60 ms a character: 53 characters give 3180 and 120 give 7200. Short
// texts get a minimum instead, 2000 for a success and 5000 for a failure.
test.each([
  [showSuccess, 'Saved', 2000],
  [showSuccess, 'Saved. 2 products have another price for Zora Fifteen', 3180],
  [showFailure, 'No stock', 5000],
  [showFailure, 'No stock. '.repeat(12), 7200],
])('%p of "%s" can be read for %d ms, also in the last moment of another message', async (show, text, period) => {
  await render(<AtomSnackbar />);
  await tell(() => showSuccess('First'));
  // One millisecond before 'First' would go. If its timer were still running, it would take the
  // new message away too early.
  await passTime(1999);
  await tell(() => show(text));
  await passTime(period - 1);
  expect(bar()).toHaveTextContent(text.trim());
  await passTime(1);
  expect(bar()).toBeNull();
});

test('the newest takes the place of the last, but nothing that goes on by itself that of an answer; a tap takes it away', async () => {
  await render(<AtomSnackbar />);
  // Each row starts from what the one before left, so the order matters. 'No list' cannot replace
  // the answer 'No stock', while 'Saved' can; the empty text of the last row changes nothing.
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
  // The event climbs from the text to the view around it, which holds the handler.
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
  // Both screens are drawn, so the second is covered to leave the form in front.
  await next.cover();
  // Names the place that holds the message, or gives undefined. The drawer is asked first because
  // it is drawn inside the form, where its text would be found as well.
  const placeOf = () => {
    const places = {
      drawer: screen.queryByLabelText('Drawer'),
      next: screen.getByTestId('next'),
      form: screen.queryByTestId('form'),
    };
    return Object.entries(places).find(([, place]) => place && within(place).queryByText(TEXT))?.[0];
  };
  return {
    placeOf,
    openDrawer: () => rerender(<Screens hasDrawer />),
    closeDrawer: () => rerender(<Screens />),
    // Here both screens are uncovered for a moment; in `leave` the form is gone before the next
    // one is uncovered.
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

/**
 * Told during the press itself, unlike a plain `showFailure`, which stands for an answer that
 * comes later.
 */
const refuse = (text: string) => byHand(() => showFailure(text));

test('what lies in front shows it, and screen readers hear it once', async () => {
  const { placeOf, openDrawer, closeDrawer } = await openForm();
  // True when the bar now drawn announces itself. The `isHeard` prop of the bar means the
  // opposite: that the message was announced before.
  const isHeard = () => bar()?.parent?.props.role === 'alert';
  await tell(() => showFailure('No stock'));
  expect([placeOf(), isHeard()]).toEqual(['form', true]);
  await passTime(1000);
  await openDrawer();
  expect([placeOf(), isHeard()]).toEqual(['drawer', false]);
  await tell(() => showSuccess('Saved'));
  expect([placeOf(), isHeard()]).toEqual(['drawer', true]);
  await passTime(1000);
  await closeDrawer();
  expect([placeOf(), isHeard()]).toEqual(['form', false]);
});

test.each(['goOn', 'leave'] as const)(
  '%s: a failure goes along until it was read, a success only with the deed that closes its screen, nothing else',
  async (way) => {
    // The places belong, in order, to no press, a press at once and a press 1001 ms after the
    // message. So a failure is left behind only after the late press, a success after either.
    for (const [show, ...places] of [
      [showFailure, 'next', 'next', undefined],
      [showSuccess, 'next', undefined, undefined],
      [showOwnFailure, undefined, undefined, undefined],
      [refuse, undefined, undefined, undefined],
    ] as const) {
      for (const [index, pressedAfter] of [undefined, 0, 1001].entries()) {
        const form = await openForm();
        await tell(() => show('No stock'));
        await passTime(pressedAfter ?? 1001);
        // An empty deed stands for a press on anything at all.
        if (pressedAfter !== undefined) await tell(() => byHand(() => {}));
        // What was refused is about to be mended.
        expect(form.placeOf()).toBe(pressedAfter !== undefined && show === refuse ? undefined : 'form');
        await form[way]();
        expect(form.placeOf()).toBe(places[index]);
        // `beforeEach` does not run between the rounds of these loops, so each one has to clear
        // the shared message itself.
        await tell(hideMessage);
        await screen.unmount();
      }
    }
  },
);

test('whoever tries again no longer reads what else had failed', async () => {
  await render(
    <>
      <AtomSnackbar />
      <MoleculeTryAgain onTryAgain={() => {}} />
    </>,
  );
  await tell(() => showOwnFailure('No list'));
  await fireEvent.press(screen.getByText('Try Again'));
  expect(bar()).toBeNull();
});

test('that the back end cannot do it yet is told only where the user waits for the answer', async () => {
  const { result } = await renderHook(() => [useOwnFailure(), useOwnFailure(true)]);
  for (const [index, expected] of [undefined, NOT_AVAILABLE].entries()) {
    await tell(() => result.current[index](NOT_AVAILABLE));
    // `told()` reads the message directly, as no bar is drawn here. The hook without `true` goes
    // first, while nothing has been told yet.
    expect(told()?.text).toBe(expected);
  }
});

test('a late success is told on its own screen only, and of settings not over a failure', async () => {
  const { Screen, cover, uncover } = screenAround();
  const wrapper = ({ children }: { children: ReactNode }) => (
    <>
      <AtomSnackbar />
      <Screen>{children}</Screen>
    </>
  );
  const { result } = await renderHook(() => [useSuccess(), useSuccess({ coversFailure: false })], { wrapper });
  // Taken once, before the screen is covered, as a late answer would hold them: they must notice
  // the later change of focus by themselves.
  const [tellSaved, tellChosen] = result.current;
  await tell(() => showFailure('No stock'));
  await cover();
  await tell(() => tellSaved('Saved'));
  await uncover();
  await tell(() => tellChosen('Saved'));
  expect(bar()).toHaveTextContent('No stock');
  await tell(() => tellSaved('Saved'));
  expect(bar()).toHaveTextContent('Saved');
});
