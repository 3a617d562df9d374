import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { APIResponse } from '@/api/fetchAPI';
import { deedsToCompare, findDeeds, forgetDeed } from '@/core/deeds/openDeeds';
import * as questions from '@/core/userQuestion';
import { Mode } from '@/store/modes';
import { reply } from '@test/backEnd';

import { useBillSaving, type SavedKind } from './useBillSaving';

jest.mock('@/platform/keyValueStore', () => require('@test/disk'));
jest.mock('@/api/fetchAPI', () => ({ ...jest.requireActual<object>('@/api/fetchAPI'), fetchAPI: jest.fn() }));

type Bill = { begun_at: number; view_mode: Mode; sale_detail: { sale_id?: number }; as_read?: unknown };
const saved = reply(200, { sale_id: 7, as_read: 'now' });
/** Somebody has changed it, and the user wants to look at that first. */
const changed = { ...reply(501, { sale_id: 7, as_read: 'now' }), answer: 'check' } as APIResponse<{ sale_id: number }>;

function shop(view_mode: Mode) {
  const shown: { open: Bill } = {
    open: { begun_at: 1, view_mode, sale_detail: view_mode === Mode.edit ? { sale_id: 7 } : {}, as_read: 'then' },
  };
  const openSaved = jest.fn();
  const kind: SavedKind<Bill> = {
    kind: 'sale',
    openSaved,
    current: () => shown.open,
    change: (changes) => void (shown.open = { ...shown.open, ...changes }),
    beginAfresh: jest.fn(),
    endDraft: jest.fn(),
    endLeft: jest.fn(),
  };
  return { shown, openSaved, kind };
}
const next = (): Bill => ({ begun_at: 2, view_mode: Mode.add, sale_detail: {} });
const own = {
  lineOf: () => '1 product',
  party: { id: 'customer 0', text: 'as Cash Sale' },
  read: async () => saved,
  finish: () => {},
};

/** Done, and the back end has something to tell. */
afterEach(() => deedsToCompare('sale').forEach(({ id }) => void forgetDeed(id)));

const noted = { ...saved, statusCode: 201 };
const isSaved = { sale_detail: { sale_id: 7 }, as_read: 'now' };
const isAsRead = { as_read: 'then' };
const isNext = { sale_detail: {} };

test.each<[string, Mode, goesOn: boolean, typeof saved, after: Partial<Bill>, follows: 'finish' | 'note' | 'open 7' | 'nothing']>(
  [
    ['its new bill is open', 'add', false, saved, isSaved, 'finish'],
    ['the next bill is open', 'add', true, saved, isNext, 'nothing'],
    ['its saved bill is open', 'edit', false, saved, isSaved, 'finish'],
    ['the next bill is open instead of a saved one', 'edit', true, saved, isNext, 'nothing'],
    ['the next bill is open, with a note on a saved one', 'edit', true, noted, isNext, 'nothing'],
    ['its bill is open, which a colleague has changed', 'edit', false, changed, isAsRead, 'open 7'],
    ['the next bill is open, and a colleague has changed the first', 'edit', true, changed, isNext, 'nothing'],
    ['its deleted bill is open', 'view', false, saved, isAsRead, 'finish'],
    ['the next bill is open instead of a deleted one', 'view', true, saved, isNext, 'nothing'],
    ['its deleted bill is open, with a note', 'view', false, noted, isAsRead, 'note'],
    ['the next bill is open, with a note on a deleted one', 'view', true, noted, isNext, 'nothing'],
  ],
)('the answer comes while %s', async (_, view_mode, goesOn, answer, after, follows) => {
  const { shown, openSaved, kind } = shop(view_mode);
  const { result } = await renderHook(() => useBillSaving(kind));
  let arrive = (_reply: typeof saved) => {};
  const send = jest.fn(() => new Promise<typeof saved>((resolve) => void (arrive = resolve)));
  const followed: string[] = [];
  openSaved.mockImplementation((id) => followed.push(`open ${id}`));
  const finishing = { finish: () => void followed.push('finish'), finishWithNote: () => void followed.push('note') };
  await act(async () => {
    if (view_mode === Mode.view) result.current.act(send, finishing);
    else result.current.save(shown.open, { ...own, ...finishing, request: {}, add: send, edit: send });
  });
  await waitFor(() => expect(send).toHaveBeenCalled());
  if (goesOn) shown.open = next();
  await act(async () => arrive(answer));
  expect(shown.open).toMatchObject(after);
  expect('as_read' in shown.open).toBe('as_read' in after);
  expect(followed).toEqual(follows === 'nothing' ? [] : [follows]);
});

test.each([
  ['sees that it is saved, and means another one', false, 0],
  ['had gone when the answer came, and is asked', true, 1],
])('whoever types the same bill again %s', async (_, isGone, open) => {
  const { shown, kind } = shop(Mode.add);
  const { result, unmount } = await renderHook(() => useBillSaving(kind));
  let arrive = (_reply: typeof saved) => {};
  const add = () => new Promise<typeof saved>((resolve) => void (arrive = resolve));
  const finish = () => void result.current.leave('Saved', () => {}, 0);
  await act(async () => result.current.save(shown.open, { ...own, finish, request: {}, add, edit: add }));
  if (isGone) await unmount();
  await act(async () => arrive(saved));
  expect(findDeeds('sale')).toHaveLength(open);
});

test('without an answer a change is perhaps saved, but not a deletion', async () => {
  const { shown, kind } = shop(Mode.edit);
  const { result } = await renderHook(() => useBillSaving(kind));
  const send = async () => reply(500, {}, 'sale/edit_sale: No Internet Connection');
  await act(async () => result.current.act(send, own));
  expect(result.current.isPerhapsDone).toBe(false);
  await act(async () => result.current.save(shown.open, { ...own, request: {}, add: send, edit: send }));
  expect(result.current.isPerhapsDone).toBe(true);
});

test.each([
  ['was paid', { paid: 100 }, ['finish']],
  ['is still to be paid', { paid: 0 }, ['open 7']],
])('a bill that is typed again after a lost answer is saved as it was sent: it %s', async (_, sent, follows) => {
  const { shown, openSaved, kind } = shop(Mode.add);
  const { result } = await renderHook(() => useBillSaving(kind));
  const followed: string[] = [];
  openSaved.mockImplementation((id) => followed.push(`open ${id}`));
  const add = jest.fn(async () => reply(500, {}, 'sale/add_sale: No Internet Connection'));
  const edit = jest.fn(async () => saved);
  const isUnpaid = ({ paid }: typeof sent) => paid === 0;
  const bill = { ...own, add, edit, isUnpaid, isSame: () => true, finish: () => void followed.push('finish') };
  await act(async () => result.current.save(shown.open, { ...bill, request: sent }));
  shown.open = next();
  add.mockResolvedValue(saved);
  jest.spyOn(questions, 'askUser').mockResolvedValue('right');
  await act(async () => result.current.save(shown.open, { ...bill, request: { paid: 292 } }));
  await waitFor(() => expect(followed).toEqual(follows));
  expect(add).toHaveBeenLastCalledWith(expect.objectContaining(sent), expect.anything());
  expect(edit).not.toHaveBeenCalled();
  // Else the draft of either would be offered as an unsaved bill.
  expect(kind.endDraft).toHaveBeenCalledWith(expect.objectContaining({ begun_at: 2 }), true);
  expect(kind.endLeft).toHaveBeenCalledWith(1);
  // Once it is paid nobody is asked about it.
  result.current.settle(shown.open, 7);
  expect(findDeeds('sale')).toEqual([]);
});

test('a bill whose corrections got no answer either is asked about as it was typed last', async () => {
  const { shown, kind } = shop(Mode.add);
  const { result } = await renderHook(() => useBillSaving(kind));
  const lost = reply(500, {}, 'sale/edit_sale: No Internet Connection');
  const add = jest.fn(async () => saved).mockResolvedValueOnce(lost as never);
  const ask = jest.spyOn(questions, 'askUser').mockResolvedValue(undefined);
  const save = async (line: string) => {
    const bill = {
      ...own,
      lineOf: (sent: { line: string }) => sent.line,
      request: { line },
      add,
      edit: async () => lost as never,
    };
    await act(async () => result.current.save(shown.open, bill));
  };
  for (const line of ['₹100', '₹200', '₹300']) await save(line);
  expect(shown.open.view_mode).toBe(Mode.edit);
  shown.open = next();
  await save('₹300');
  expect(ask).toHaveBeenCalledWith(expect.objectContaining({ text: expect.stringContaining('"₹300') }));
});
