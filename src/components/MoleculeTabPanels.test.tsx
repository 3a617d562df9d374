/*
 * Asks the panels' own touch handlers whether they would take over a drag: first with nothing
 * above them, then with a window open inside a panel, and again after it has closed.
 */
import { Text } from 'react-native';
import { render, screen } from '@testing-library/react-native';

import { ModalWindow } from './ModalWindow';
import { MoleculeTabPanels } from './MoleculeTabPanels';

/** A finger that has moved 100 to the left, as the panels are asked whether they follow it. */
const drag = {
  touchHistory: {
    numberActiveTouches: 1,
    indexOfSingleActiveTouch: 0,
    mostRecentTimeStamp: 2,
    touchBank: [
      {
        touchActive: true,
        startTimeStamp: 1,
        previousPageX: 200,
        previousPageY: 300,
        previousTimeStamp: 1,
        currentPageX: 100,
        currentPageY: 300,
        currentTimeStamp: 2,
      },
    ],
  },
  nativeEvent: { touches: [{}] },
  target: { tagName: 'RN:View' },
};
/**
 * The capture handler has to be asked first: there `PanResponder` works out the distance from the
 * touch history, which the second handler then uses for the decision.
 */
const isFollowed = () => {
  const { onMoveShouldSetResponderCapture, onMoveShouldSetResponder } = screen.root!.props;
  return onMoveShouldSetResponderCapture(drag) || onMoveShouldSetResponder(drag);
};

test('a drag in a window over the panels does not change the tab below', async () => {
  const panels = (isWindowOpen: boolean) => (
    <MoleculeTabPanels ids={[1, 2]} selected={1}>
      {() => (
        <>
          <Text>below</Text>
          {isWindowOpen && (
            <ModalWindow>
              <Text>above</Text>
            </ModalWindow>
          )}
        </>
      )}
    </MoleculeTabPanels>
  );
  const { rerender } = await render(panels(false));
  // The drag measures -100 across and 0 down, which is past the least swipe of 40, and tab 2
  // follows tab 1.
  expect(isFollowed()).toBe(true);
  await rerender(panels(true));
  expect(isFollowed()).toBe(false);
  await rerender(panels(false));
  expect(isFollowed()).toBe(true);
});
