/*
 * Draws the strip under a detail list that shows, and lets the user change, what narrows that
 * list. The tab decides its form: a checkbox for batches and for substitutes, otherwise a
 * pressable strip with the district or the date range. It keeps no state: filters and days come in
 * as props and a press only calls back, so a new value appears once the parent renders again with
 * it.
 */
import { StyleSheet, View } from 'react-native';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import MapPin from 'lucide-react-native/icons/map-pin';
import Pencil from 'lucide-react-native/icons/pencil';

import { DetailTab } from '@/api/stockDetails';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import type { Days } from '@/core/hooks/useToday';
import { themeColors } from '@/core/theme';
import { customMoment } from '@/core/values';
import type { Identifier } from '@/store/types';

/** What narrows the lists. It outlasts a change of tabs. */
export type DetailFilters = {
  /**
   * The id goes into the query, the two names only into the text of the strip.
   */
  district: { district_id?: Identifier; district_name?: string; state_name?: string };
  showsZero: boolean;
  isInStock: boolean;
};

type Props = {
  tab: DetailTab;
  filters: DetailFilters;
  days: Days;
  onChange: (changes: Partial<DetailFilters>) => void;
  onPickRange: () => void;
  onPickDistrict: () => void;
};

const day = (date: string) => customMoment(date)?.format('DD MMM, YYYY');

/** Under a list: what is shown of it. */
export function DetailFooter({ tab, filters, days, onChange, onPickRange, onPickDistrict }: Props) {
  if (tab === DetailTab.batches) {
    return (
      <Choice label="Show Zero Qty Batches" isChecked={filters.showsZero} onPress={(showsZero) => onChange({ showsZero })} />
    );
  }
  if (tab === DetailTab.substitutes) {
    return (
      <Choice label="Show Only in Stock Items" isChecked={filters.isInStock} onPress={(isInStock) => onChange({ isInStock })} />
    );
  }
  // Batches and substitutes have returned by now. Of the rest only distributors depend on a place;
  // purchases, sales and timeline share the date range.
  const isPlace = tab === DetailTab.distributors;
  const { district_name, state_name } = filters.district;
  const Icon = isPlace ? MapPin : CalendarDays;
  // A missing state leaves no stray comma: "Agra" with "Uttar Pradesh" gives "Agra, Uttar
  // Pradesh", without a state just "Agra". Without a district name the text is empty even if a
  // state is known, and the label for screen readers then says "-".
  const place = district_name ? [district_name, state_name].filter(Boolean).join(', ') : '';
  const text = isPlace ? place : `${day(days.from_date)} - ${day(days.to_date)}`;
  return (
    <AtomPressable
      aria-label={isPlace ? `District: ${text || '-'}` : `Date range: ${text}`}
      onPress={isPlace ? onPickDistrict : onPickRange}
      style={[styles.strip, styles.link]}
    >
      <Icon size={20} color={themeColors.dark} />
      <AtomText text={text} ellipsis fontProperty={ROW_FONT} customStyles={styles.text} />
      <View style={styles.edit}>
        <Pencil size={20} color={themeColors.secondary} />
      </View>
    </AtomPressable>
  );
}

/**
 * Reports the opposite of the value it was given instead of keeping its own, so the parent's
 * filter stays the single record of it.
 */
const Choice = ({ label, isChecked, onPress }: { label: string; isChecked: boolean; onPress: (isOn: boolean) => void }) => (
  <View style={styles.strip}>
    <MoleculeCheckboxGroup
      isChecked={isChecked}
      inpLabel={label}
      onPress={() => onPress(!isChecked)}
      containerStyles={styles.choice}
    />
  </View>
);

const styles = StyleSheet.create({
  strip: { backgroundColor: themeColors.gray2 },
  choice: { minHeight: 44, paddingHorizontal: 16, alignItems: 'center', backgroundColor: themeColors.gray2 },
  link: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16 },
  text: { flexShrink: 1 },
  edit: { marginLeft: 'auto' },
});
