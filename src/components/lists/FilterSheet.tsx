import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import ArrowDownUp from 'lucide-react-native/icons/arrow-down-up';
import Funnel from 'lucide-react-native/icons/funnel';

import { AtomButton } from '@/components/AtomButton';
import { AtomLoader } from '@/components/AtomLoader';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { chosenSort, hasOption, markOption, markSort, type Filters } from '@/core/filters';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { toTitleCase } from '@/core/values';

type Props = {
  isModalVisible: boolean;
  onCloseModal: () => void;
  /** As marked now. Its owner decides whether marks outlast a closing without "Apply". */
  filters: Filters;
  onMark: (filters: Filters) => void;
  onApply: () => void;
  onClear: () => void;
  /** While the choices are still to come, or could not be loaded. */
  isLoading?: boolean;
  failure?: string;
  onTryAgain?: () => void;
};

/** "Filter & Sort": what narrows a list, in groups that open one at a time, and what orders it. */
export function FilterSheet({ filters, onMark, ...props }: Props) {
  const [tab, setTab] = useState<'filter' | 'sort'>('filter');
  const { height } = useDrawArea();
  const isFiltered = hasOption(filters);
  const isSorted = chosenSort(filters) !== undefined;
  return (
    <MoleculeBottomDrawer
      isModalVisible={props.isModalVisible}
      onCloseModal={props.onCloseModal}
      noModalHeader
      childContainerStyles={{ height: Math.min(0.7 * height - 72, 560) }}
      footer={
        <View style={styles.footer}>
          <AtomButton title={ovStrings.btn_apply} state="primary" onPress={props.onApply} />
        </View>
      }
    >
      <View style={styles.head}>
        <AtomText role="heading" text="Filter & Sort" fontProperty={{ fontTheme: 'headline_3' }} />
        {isFiltered || isSorted ? (
          <AtomText text={ovStrings.stock.clear_all} fontProperty={ROW_FONT} customStyles={styles.link} onPress={props.onClear} />
        ) : null}
      </View>
      <MoleculeTabs
        tabs={[
          { id: 'filter', label: 'Filter', icon: Funnel, isMarked: isFiltered },
          { id: 'sort', label: 'Sort', icon: ArrowDownUp, isMarked: isSorted },
        ]}
        selected={tab}
        onSelect={setTab}
      />
      {props.failure !== undefined && props.onTryAgain ? (
        <MoleculeTryAgain message={props.failure} onTryAgain={props.onTryAgain} />
      ) : (
        <ScrollView style={styles.choices}>
          {tab === 'sort'
            ? filters.sorts.map((sort) => (
                <MoleculeCheckboxGroup
                  key={sort.sort_alias}
                  isRadio
                  inpLabel={sort.sort_alias}
                  isChecked={sort.is_selected}
                  onPress={() => onMark({ ...filters, sorts: markSort(filters.sorts, sort) })}
                  containerStyles={styles.option}
                />
              ))
            : filters.groups.length > 0 && <FilterGroups filters={filters} onMark={onMark} />}
        </ScrollView>
      )}
      {props.isLoading && <AtomLoader />}
    </MoleculeBottomDrawer>
  );
}

/** One of them is open at a time, at first the one with the chosen option. */
function FilterGroups({ filters, onMark }: Pick<Props, 'filters' | 'onMark'>) {
  const { groups } = filters;
  const [openGroup, setOpenGroup] = useState(
    () => groups.find((group) => hasOption({ ...filters, groups: [group] }))?.filter_alias,
  );
  return groups.map((group) => {
    // A list without groups comes as one without a name.
    const isOpen = !group.filter_alias || openGroup === group.filter_alias;
    return (
      <View key={group.filter_alias}>
        {group.filter_alias ? (
          <MoleculeAccordion
            label={toTitleCase(group.filter_alias)}
            isExpanded={isOpen}
            onExpand={() => setOpenGroup(isOpen ? undefined : group.filter_alias)}
          />
        ) : null}
        {isOpen && (
          <View style={styles.options}>
            {group.filter_options?.map((option, index) => (
              <MoleculeCheckboxGroup
                key={index}
                isRadio
                inpLabel={option.filter_alias}
                isChecked={option.is_selected}
                onPress={() => onMark({ ...filters, groups: markOption(groups, group, option) })}
                containerStyles={styles.option}
              />
            ))}
          </View>
        )}
      </View>
    );
  });
}

const styles = StyleSheet.create({
  head: { height: 56, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingHorizontal: 16 },
  link: { color: themeColors.secondary },
  choices: { flex: 1, paddingTop: 4 },
  options: { paddingVertical: 8 },
  option: { minHeight: 44, alignItems: 'center', paddingHorizontal: 16 },
  footer: { paddingHorizontal: 16, paddingVertical: 8, borderTopWidth: 1, borderTopColor: themeColors.gray2 },
});
