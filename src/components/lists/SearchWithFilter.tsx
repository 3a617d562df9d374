/*
 * Lays a search field and a filter button side by side and keeps no state of its own. Typed text
 * goes up through onTypeComplete and comes back as value, while a press on the funnel merely asks
 * the parent to open its filters. Whether filters are in force is likewise the parent's to say.
 */
import { StyleSheet, View } from 'react-native';
import Funnel from 'lucide-react-native/icons/funnel';

import { AtomPressable } from '@/components/AtomPressable';
import { MoleculeSearchField } from '@/components/MoleculeSearchField';
import { themeColors } from '@/core/theme';

type Props = {
  placeholder: string;
  value: string;
  onTypeComplete: (text: string) => void;
  isFiltered: boolean;
  onOpenFilter: () => void;
};

/** Above a list: its search, and the way to its filters. */
export const SearchWithFilter = ({ placeholder, value, onTypeComplete, isFiltered, onOpenFilter }: Props) => (
  <View style={styles.band}>
    <View style={styles.search}>
      <MoleculeSearchField placeholder={placeholder} value={value} onTypeComplete={onTypeComplete} />
    </View>
    <AtomPressable aria-label={isFiltered ? 'Filter, applied' : 'Filter'} onPress={onOpenFilter} style={styles.filter}>
      <Funnel size={24} color={themeColors.dark} />
      {isFiltered && <View style={styles.dot} />}
    </AtomPressable>
  </View>
);

/**
 * The dot is placed absolutely, so its coming and going never shifts the funnel, and the spoken
 * label changes along with it.
 */
const styles = StyleSheet.create({
  band: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 16,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray8,
    backgroundColor: themeColors.light,
  },
  search: { flex: 1 },
  filter: { width: 56, height: 48, alignItems: 'center', justifyContent: 'center' },
  dot: {
    position: 'absolute',
    top: 10,
    right: 12,
    width: 6,
    height: 6,
    borderRadius: 3,
    backgroundColor: themeColors.secondary,
  },
});
