import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { renderScreen } from '@test/renderScreen';
import { screenAround } from '@test/screenAround';

import { DraftList } from './DraftList';

const settled = () => new Promise((resolve) => setImmediate(resolve));

test('a draft that comes after the list was left does not replace the bill that is being typed', async () => {
  const { Screen, cover, uncover } = screenAround();
  const open = jest.fn();
  const replies: (() => void)[] = [];
  const read = () => new Promise<{ open: () => void }>((resolve) => replies.push(() => resolve({ open })));
  const load = async () => ({ statusCode: 200, message: '', data: { rows: [{ id: 4, party: 'Asha' }] } });
  await renderScreen(
    <Screen>
      <DraftList type="Sale" load={load as never} onCount={jest.fn()} read={read} remove={jest.fn()} />
    </Screen>,
  );
  const choose = async () => {
    await fireEvent.press(await screen.findByText('Asha'));
    await fireEvent.press(await screen.findByText('Edit Sale Draft'));
  };

  await choose();
  await cover();
  await uncover();
  replies[0]!();
  await settled();
  expect(open).not.toHaveBeenCalled();

  await choose();
  replies[1]!();
  await waitFor(() => expect(open).toHaveBeenCalledTimes(1));
});
