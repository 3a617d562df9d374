/** The choices with which a list can be narrowed. They go back to the back end as they came, with their marks. */
export type FilterOption = { filter_id?: string | number; filter_alias: string; is_selected?: boolean };
export type FilterGroup = {
  filter_id?: string | number;
  filter_alias: string;
  filter_options?: FilterOption[];
};
export type SortEntry = { sort_alias: string; sort_by?: string; sort_order?: string; is_selected?: boolean };

export type Filters = { groups: FilterGroup[]; sorts: SortEntry[] };

export const NO_FILTERS: Filters = { groups: [], sorts: [] };

/** Without a mark the member is gone: some back ends take any `is_selected` for one. */
const withMark = <Entry extends { is_selected?: boolean }>(entry: Entry, isMarked: boolean): Entry => {
  const { is_selected: _, ...rest } = entry;
  return (isMarked ? { ...rest, is_selected: true } : rest) as Entry;
};

/** At most one option is marked over all groups; a press on the marked one takes the mark away. */
export const markOption = (groups: FilterGroup[], pressedGroup?: FilterGroup, pressed?: FilterOption): FilterGroup[] =>
  groups.map((group) => ({
    ...group,
    ...(group.filter_options && {
      filter_options: group.filter_options.map((option) =>
        withMark(option, group === pressedGroup && option === pressed && !option.is_selected),
      ),
    }),
  }));

/** Chooses the options with this id, whatever was chosen before. */
export const presetOption = (groups: FilterGroup[], id: FilterOption['filter_id']): FilterGroup[] =>
  groups.map((group) => ({
    ...group,
    filter_options: group.filter_options?.map((option) => withMark(option, id !== undefined && option.filter_id === id)),
  }));

/** At most one order is chosen. Entries are told apart by their label. */
export const markSort = (sorts: SortEntry[], pressed?: SortEntry): SortEntry[] =>
  sorts.map((sort) => withMark(sort, sort.sort_alias === pressed?.sort_alias && !sort.is_selected));

/** Chooses an order by its label, whatever was chosen before. */
export const presetSort = (sorts: SortEntry[], alias: string): SortEntry[] =>
  sorts.map((sort) => withMark(sort, sort.sort_alias === alias));

/** For the back ends that are told of each option whether it is marked. */
export const withAllMarks = (groups: FilterGroup[]): FilterGroup[] =>
  groups.map((group) => ({
    ...group,
    ...(group.filter_options && {
      filter_options: group.filter_options.map((option) => ({ ...option, is_selected: Boolean(option.is_selected) })),
    }),
  }));

export const chosenOption = ({ groups }: Filters) =>
  groups.flatMap(({ filter_options }) => filter_options ?? []).find(({ is_selected }) => is_selected);

export const hasOption = (filters: Filters) => chosenOption(filters) !== undefined;

export const chosenSort = ({ sorts }: Filters) => sorts.find(({ is_selected }) => is_selected);
