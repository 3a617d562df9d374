import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { APIResponse } from '@/api/fetchAPI';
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
  const shown: { open: Bill } = { open: { begun_at: 1, view_mode, sale_detail: view_mode === Mode.edit ? { sale_id: 7 } : {}, as_read: 'then' } };
  const openSaved = jest.fn();
  const kind: SavedKind<Bill> = {
    kind: 'sale', openSaved, current: () => shown.open, change: (changes) => void (shown.open = { ...shown.open, ...changes }),
    beginAfresh: jest.fn(), endDraft: jest.fn(), rename: jest.fn(),
  };
  return { shown, openSaved, kind };
}
const next = (): Bill => ({ begun_at: 2, view_mode: Mode.add, sale_detail: {} });
const own = { line: '1 product', party: { id: 'customer 0', text: 'as Cash Sale' }, read: async () => saved, finish: () => {} };

test.each<[string, Mode, goesOn: boolean, typeof saved, after: Partial<Bill>, opened: number | undefined]>([
  ['its new bill is open', Mode.add, false, saved, { sale_detail: { sale_id: 7 }, as_read: 'now' }, undefined],
  ['the next bill is open', Mode.add, true, saved, { sale_detail: {} }, undefined],
  ['its saved bill is open', Mode.edit, false, saved, { sale_detail: { sale_id: 7 }, as_read: 'now' }, undefined],
  ['the next bill is open instead of a saved one', Mode.edit, true, saved, { sale_detail: {} }, undefined],
  ['its bill is open, which a colleague has changed', Mode.edit, false, changed, { as_read: 'then' }, 7],
  ['the next bill is open, and a colleague has changed the first', Mode.edit, true, changed, { sale_detail: {} }, undefined],
])('the answer comes while %s', async (_, view_mode, goesOn, answer, after, opened) => {
  const { shown, openSaved, kind } = shop(view_mode);
  const { result } = await renderHook(() => useBillSaving(kind));
  let arrive = (_reply: typeof saved) => {};
  const send = jest.fn(() => new Promise<typeof saved>((resolve) => void (arrive = resolve)));
  await act(async () => result.current.save(shown.open, { ...own, request: {}, add: send, edit: send }));
  await waitFor(() => expect(send).toHaveBeenCalled());
  if (goesOn) shown.open = next();
  await act(async () => arrive(answer));
  expect(shown.open).toMatchObject(after);
  expect('as_read' in shown.open).toBe('as_read' in after);
  expect(openSaved.mock.calls).toEqual(opened ? [[opened]] : []);
});

test('a bill that is typed again after a lost answer follows what was typed last', async () => {
  const { shown, kind } = shop(Mode.add);
  const { result } = await renderHook(() => useBillSaving(kind));
  const add = jest.fn(async () => reply(500, {}, 'sale/add_sale: No Internet Connection'));
  const edit = jest.fn(async () => saved);
  const bill = { ...own, add, edit, isSame: () => true };
  await act(async () => result.current.save(shown.open, { ...bill, request: { paid: 100 } }));
  shown.open = next();
  add.mockResolvedValue(saved);
  jest.spyOn(questions, 'askUser').mockResolvedValue('right');
  await act(async () => result.current.save(shown.open, { ...bill, request: { paid: 292 } }));
  await waitFor(() => expect(shown.open.sale_detail).toEqual({ sale_id: 7 }));
  expect(add).toHaveBeenCalledTimes(2);
  expect(edit).toHaveBeenCalledWith(expect.objectContaining({ paid: 292, sale_id: 7 }));
});
