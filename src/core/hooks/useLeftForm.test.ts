import { act, renderHook } from '@testing-library/react-native';

import { useLeftForm } from './useLeftForm';

test('a form left during its save is found again as it was typed, once, unless it was saved', async () => {
  const open = () => renderHook(() => useLeftForm('ticket', () => ''));
  const leaveDuringSave = async (text: string) => {
    const { result, unmount } = await open();
    await act(async () => result.current[1](text));
    let end: (statusCode: number) => void = () => {};
    const saved = result.current[2](new Promise<{ statusCode: number }>((resolve) => (end = (statusCode) => resolve({ statusCode }))));
    await unmount();
    return (statusCode: number) => {
      end(statusCode);
      return saved;
    };
  };
  const typed = async () => {
    const { result, unmount } = await open();
    await unmount();
    return result.current[0];
  };
  await (await leaveDuringSave('No paper'))(500);
  expect([await typed(), await typed()]).toEqual(['No paper', '']);
  await (await leaveDuringSave('No ink'))(200);
  expect(await typed()).toBe('');
});
