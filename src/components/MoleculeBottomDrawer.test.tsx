/*
 * Opens the drawer through the `open` helper, which renders it with recording callbacks, and
 * checks which gestures ask the owner to close and in what order. Both callbacks write to one
 * shared `calls` array, so a single comparison proves count and sequence. The remaining cases
 * cover a locked drawer, a hidden one and one nested in another.
 */
import { Text } from 'react-native';
import { fireEvent, render, screen } from '@testing-library/react-native';

import { MoleculeBottomDrawer, type DrawerProps } from './MoleculeBottomDrawer';

const calls: string[] = [];
// Emptied in place: the callbacks push to this same array, and entries left by one test would
// break the exact comparisons in the next.
beforeEach(() => calls.splice(0));

/**
 * Children written between the tags win over `children` in the spread, so the fallback has to be
 * chosen inside the tags.
 */
const open = (props: Partial<DrawerProps> = {}) =>
  render(
    <MoleculeBottomDrawer
      isModalVisible
      modalTitle="Remarks"
      onCloseModal={() => calls.push('close')}
      closeButtonCallback={() => calls.push('button')}
      {...props}
    >
      {props.children ?? <Text>Content</Text>}
    </MoleculeBottomDrawer>,
  );

const pressBackKey = () => fireEvent(screen.getByLabelText('Remarks'), 'requestClose');
/**
 * The surface is `aria-hidden`, so the query would not find it without this option.
 */
const pressOutside = () => fireEvent.press(screen.getByTestId('drawer-outside', { includeHiddenElements: true }));

test('the back key, a tap outside and the close control each ask the owner to close', async () => {
  await open();
  await pressBackKey();
  await pressOutside();
  expect(calls).toEqual(['close', 'close']);
  await fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  expect(calls).toEqual(['close', 'close', 'button', 'close']);
  // Taps on the sheet itself must not reach the surface behind it, so the count stays at the four
  // entries made so far.
  await fireEvent.press(screen.getByText('Content'));
  await fireEvent.press(screen.getByText('Remarks'));
  expect(calls).toHaveLength(4);
});

test('a locked drawer stays, and a closed one holds nothing', async () => {
  const { rerender } = await open({ disableHardWareBackPress: true, disableTouchOutsideToClose: true });
  await pressBackKey();
  await pressOutside();
  expect(calls).toEqual([]);
  await rerender(
    <MoleculeBottomDrawer isModalVisible={false}>
      <Text>Content</Text>
    </MoleculeBottomDrawer>,
  );
  expect(screen.queryByText('Content')).toBeNull();
});

test('a drawer inside another opens with it', async () => {
  await open({
    children: (
      <MoleculeBottomDrawer isModalVisible>
        <Text>Inner</Text>
      </MoleculeBottomDrawer>
    ),
  });
  // The inner drawer is held back until the outer one has set its state after mounting, hence a
  // query that waits.
  expect(await screen.findByText('Inner')).toBeOnTheScreen();
});
