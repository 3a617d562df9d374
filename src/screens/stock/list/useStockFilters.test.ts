/*
 * Checks how preset turns the wishes of the list's opener into marks on filters that may already
 * carry some.
 */
import { chosenSort } from '@/core/filters';

import { preset } from './useStockFilters';

/**
 * Two groups hold a marked option with the same id, so a search by option id alone could mark the
 * wrong one.
 */
const filters = {
  groups: [
    {
      filter_id: 1,
      filter_alias: 'expiry',
      filter_options: [{ filter_id: 'expired', filter_alias: 'Expired', is_selected: true }],
    },
    {
      filter_id: 2,
      filter_alias: 'other',
      filter_options: [{ filter_id: 'expired', filter_alias: 'Same id', is_selected: true }],
    },
  ],
  sorts: [{ sort_alias: 'Stock Qty - Low to High', is_selected: true }, { sort_alias: 'Name' }],
};
/**
 * The marked options of all groups in one list, so a mark left in another group shows up too.
 */
const marked = ({ groups }: ReturnType<typeof preset>) =>
  groups.flatMap(({ filter_options }) => filter_options?.filter(({ is_selected }) => is_selected) ?? []);

test('what its opener wants to see is marked, and nothing else, also where it came marked', () => {
  expect(marked(preset(filters, { showExpired: true })).map(({ filter_alias }) => filter_alias)).toEqual(['Expired']);
  expect(chosenSort(preset(filters, { showQtyLowToHigh: true }))?.sort_alias).toBe('Stock Qty - Low to High');
  // Only the second group is left. Its option has the wanted id but must lose its mark all the
  // same.
  const withoutOption = { ...filters, groups: filters.groups.slice(1) };
  expect(marked(preset(withoutOption, { showExpired: true }))).toEqual([]);
  // Without a wish the marks stay as they came.
  expect(preset(filters, {})).toEqual(filters);
});
