import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { store } from '@/store';
import { addNewSale, markSaleDrafted, updateAddSaleState } from '@/store/addSale';
import { openAs } from '@test/openAs';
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

test('a draft whose deletion got no answer is gone from the list, and from the count, if it was carried out', async () => {
  const rows = [{ id: 4, party: 'Asha' }];
  const load = async () => ({ statusCode: 200, message: '', data: { rows: [...rows] } });
  const remove = async () => {
    rows.pop();
    return { statusCode: 500, message: 'sale/delete_sale_draft: No Internet Connection' };
  };
  const onCount = jest.fn();
  await renderScreen(<DraftList type="Sale" load={load as never} onCount={onCount} read={jest.fn()} remove={remove} />);
  await fireEvent.press(await screen.findByText('Asha'));
  await fireEvent.press(await screen.findByText('Delete Sale Draft'));
  await screen.findByText('No Unsaved Drafts');
  expect(onCount.mock.calls).toEqual([[1], [0]]);
});

test('what the drafts do not have yet is told as still to come, and is looked for once they have it', async () => {
  openAs(1);
  store.dispatch(addNewSale());
  store.dispatch(updateAddSaleState({ products_sold: [{ batch_id: 1 }] }));
  const rows: object[] = [];
  let answer = () => {};
  const load = async () => {
    await new Promise<void>((resolve) => (answer = resolve));
    return { statusCode: 200, message: '', data: { rows: [...rows] } };
  };
  await renderScreen(<DraftList type="Sale" load={load as never} onCount={jest.fn()} read={jest.fn()} remove={jest.fn()} />);
  await act(async () => answer());
  rows.push({ id: 4, party: 'Asha' });
  await act(async () => void store.dispatch(markSaleDrafted()));
  // Until the list is read anew, too.
  expect(screen.getByText(/is not here yet/)).toBeOnTheScreen();
  expect(screen.queryByText('No Unsaved Drafts')).toBeNull();
  await act(async () => answer());
  await screen.findByText('Asha');
  expect(screen.queryByText(/is not here yet/)).toBeNull();
});
