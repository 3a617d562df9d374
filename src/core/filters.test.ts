/*
 * Checks that pressing and presetting leave at most one option marked over all groups and at most
 * one order chosen. The helpers return new lists, so each step works on the result of the one
 * before.
 */
import { chosenSort, hasOption, markOption, markSort, presetSort, type FilterGroup, type SortEntry } from './filters';

/**
 * Two groups have an option 'A', so a match by label alone would mark both. The third has no
 * options at all and must pass through.
 */
const groups: (FilterGroup & { extra?: string })[] = [
  { filter_id: 1, filter_alias: 'Type', extra: 'stays', filter_options: [{ filter_alias: 'A' }, { filter_alias: 'B' }] },
  { filter_id: 2, filter_alias: 'Balance', filter_options: [{ filter_alias: 'A' }] },
  { filter_id: 3, filter_alias: 'Empty' },
];
const sorts: SortEntry[] = [{ sort_alias: 'Name', sort_by: 'n' }, { sort_alias: 'Balance - High to Low' }];

/**
 * Looks for the member itself, not its value: an option left with `is_selected: false` would be
 * listed too.
 */
const marked = (list: FilterGroup[]) =>
  list.flatMap(({ filter_alias, filter_options = [] }) =>
    filter_options.filter((option) => 'is_selected' in option).map((option) => `${filter_alias}/${option.filter_alias}`),
  );

test('one option is marked over all groups, and a second press takes the mark away', () => {
  const first = markOption(groups, groups[0], groups[0].filter_options![1]);
  expect(marked(first)).toEqual(['Type/B']);
  expect(first[0]).toHaveProperty('extra', 'stays');
  // The group and option must come from `first`, since they are matched by identity and
  // `markOption` has made new objects.
  const second = markOption(first, first[1], first[1].filter_options![0]);
  expect(marked(second)).toEqual(['Balance/A']);
  expect(hasOption({ groups: second, sorts })).toBe(true);
  expect(marked(markOption(second, second[1], second[1].filter_options![0]))).toEqual([]);
});

test('one order is chosen, by a press or by its name', () => {
  const chosen = markSort(presetSort(sorts, 'Balance - High to Low'), sorts[0]);
  expect(chosenSort({ groups, sorts: chosen })).toEqual({ sort_alias: 'Name', sort_by: 'n', is_selected: true });
  expect(chosenSort({ groups, sorts: markSort(chosen, chosen[0]) })).toBeUndefined();
  // An unknown label chooses nothing and also clears the earlier choice.
  expect(chosenSort({ groups, sorts: presetSort(chosen, 'unknown') })).toBeUndefined();
});
