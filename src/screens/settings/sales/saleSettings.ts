import type { SettingEntry, SettingOption } from '@/api/settings';
import { BusinessType } from '@/store/business';

const isShown = (entry: SettingEntry, business_type_id: number) =>
  Boolean(
    (entry.is_visible_for_retailer && business_type_id === BusinessType.retailer) ||
    (entry.is_visible_for_distributor && business_type_id === BusinessType.distributor) ||
    (entry.is_visible_for_retailer && entry.is_visible_for_distributor),
  );

export const chosenOption = ({ options }: SettingEntry) => options?.find(({ is_selected }) => is_selected);

const mark = (entry: SettingEntry, isChosen: (option: SettingOption) => boolean): SettingEntry => ({
  ...entry,
  options: entry.options?.map((option) => ({ ...option, is_selected: isChosen(option) })),
});

/** A drop-down list changes its own setting. */
export const chooseValue = (entries: SettingEntry[], changed: SettingEntry, { value }: SettingOption) =>
  entries.map((entry) => (entry === changed ? mark(entry, (option) => option.value === value) : entry));

/** The drawer knows a setting by its title, which two entries can share. */
export const chooseLabel = (entries: SettingEntry[], { header }: SettingEntry, { label }: SettingOption) =>
  entries.map((entry) => (entry.header === header ? mark(entry, (option) => option.label === label) : entry));

/** What a choice has changed of a list: the only entries that are saved, for the others may be changed elsewhere. */
export const changedEntries = (entries: SettingEntry[], chosen: SettingEntry[]) =>
  chosen.filter((entry) => !entries.includes(entry));

/** The list with some of its entries as they were saved. */
export const withSaved = (entries: SettingEntry[], saved: SettingEntry[]) =>
  entries.map((entry) => saved.find(({ binding_key }) => binding_key === entry.binding_key) ?? entry);

/** The shown settings in the order received, each with the heading that stands above it. */
export function withHeadings(entries: SettingEntry[], business_type_id: number) {
  let last = '';
  return entries
    .filter((entry) => isShown(entry, business_type_id))
    .map((entry) => {
      const name = entry.section?.name ?? '';
      const heading = name === last ? undefined : name;
      last = name;
      return { entry, heading };
    });
}
