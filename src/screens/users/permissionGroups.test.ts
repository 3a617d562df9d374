import type { Permission } from '@/store/userPermissions';

import { foldGroup, openFirst, togglePermission } from './permissionGroups';

/** "M" is the master, "L" is locked; a capital stands for a ticked box. */
const groupsOf = (ticks: string) =>
  openFirst(
    [ticks, 'M'].map((letters, index) => ({
      permission_group: String(index),
      permissions: letters.split('').map((letter, place) => ({
        permission_mapping: 'mlab'[place],
        is_permitted: letter !== letter.toLowerCase(),
        is_master_permission: place === 0,
        is_permission_locked: place === 1,
      })),
    })),
  );
const ticksOf = (permissions: Permission[]) =>
  permissions.map((one) => (one.is_permitted ? one.permission_mapping.toUpperCase() : one.permission_mapping)).join('');

test.each([
  ['MLAB', 'm', 'mlab', 'the master takes all, locked ones included'],
  ['mlAb', 'm', 'MLAB', 'and brings all'],
  ['mlab', 'a', 'MlAb', 'any other brings the master'],
  ['MlAb', 'a', 'Mlab', 'the master stays when the last one goes'],
])('%s, pressed %s: %s (%s)', (before, pressed, after) => {
  const groups = groupsOf(before);
  const permission = groups[0].permissions.find((one) => one.permission_mapping === pressed)!;
  const changed = togglePermission(groups, groups[0], permission);
  expect(ticksOf(changed[0].permissions)).toBe(after);
  expect(changed[1]).toBe(groups[1]);
});

test('the first group starts open, and each opens by itself', () => {
  const groups = foldGroup(groupsOf('Mlab'), '1');
  expect(groups.map(({ isOpen }) => isOpen)).toEqual([true, true]);
  expect(foldGroup(groups, '0').map(({ isOpen }) => isOpen)).toEqual([false, true]);
});
