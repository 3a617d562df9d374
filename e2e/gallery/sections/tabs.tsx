/*
 * Draws a gallery screen where two tab bars and the panels share one selected name, so a choice in
 * any of them moves the rest. A panel fills its paged list from a made-up loader, which also
 * reports a total upward, where it becomes the count on the second bar. The third bar keeps its
 * own selection and changes no panel.
 */
import { useState } from 'react';
import { View } from 'react-native';
import ArrowUpDown from 'lucide-react-native/icons/arrow-up-down';
import Filter from 'lucide-react-native/icons/funnel';

import { AtomText } from '@/components/AtomText';
import { BillRowSection } from '@/components/BillRowSection';
import { MoleculeChips } from '@/components/MoleculeChips';
import { MoleculePagedList } from '@/components/MoleculePagedList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeSearchField } from '@/components/MoleculeSearchField';
import { MoleculeTabPanels } from '@/components/MoleculeTabPanels';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import { usePagedList } from '@/core/hooks/usePagedList';
import { themeColors } from '@/core/theme';

import { LARGE_AMOUNT } from '../parts';

export const isWholeScreen = true;

const names = ['Sale', 'Returns', 'Payments', 'Quotations', 'Delivery Challans'];
/**
 * Shared by all panels and not React state: raising it draws nothing by itself, so the line in a
 * panel shows the number as of that panel's last render.
 */
let requests = 0;

type Props = { name: string; onCount: (count: number) => void };

function Panel({ name, onCount }: Props) {
  const [searchText, setSearchText] = useState('');
  // Row names go on across pages, since they also serve as list keys: page 2 without a search
  // gives index 0 the number (2 - 1) * 20 + 0 + 1 = 21. A search yields a single row.
  const load = async (search: string, pageNo: number) => {
    requests += 1;
    await new Promise((done) => setTimeout(done, 200));
    const length = search ? 1 : 20;
    onCount(search ? 1 : 1284);
    return {
      statusCode: 200,
      message: '',
      rows: Array.from({ length }, (_, index) => `${name}-${search}${(pageNo - 1) * 20 + index + 1}`),
    };
  };
  const list = usePagedList(load, searchText);
  return (
    <>
      <AtomText text={`${name}: ${requests} requests`} textAlign="center" />
      <MoleculeSearchField placeholder="Invoice No" value={searchText} onTypeComplete={setSearchText} />
      <MoleculeChips chips={names.map((id) => ({ id, title: id }))} selected={name} onSelect={() => {}} />
      <MoleculePagedList
        list={list}
        keyOf={(row) => row}
        renderRow={(row) => <BillRowSection title={row} details={LARGE_AMOUNT} onPress={() => {}} />}
        emptyText="No Entries"
      />
    </>
  );
}

export function Tabs() {
  // With 'Quotations' open, the first bar has no tab to mark, as it holds three of the five names.
  const [open, setOpen] = useState(names[0]);
  // A name has no entry until its panel has loaded, so its count is undefined at first. Updates
  // build on the old value, or panels that finish close together would drop each other's counts.
  const [counts, setCounts] = useState<Record<string, number>>({});
  const [filterTab, setFilterTab] = useState('filter');
  return (
    <MoleculeScreen title="View Customer" noBackIcon>
      <MoleculeTabs
        tabs={names.slice(0, 3).map((id) => ({ id, label: id }))}
        selected={open}
        onSelect={setOpen}
        lineColor={themeColors.primary}
        height={56}
      />
      <MoleculeTabs
        tabs={names.map((id) => ({ id, label: `${id} of all`, count: counts[id] }))}
        selected={open}
        onSelect={setOpen}
      />
      <MoleculeTabs
        tabs={[
          { id: 'filter', label: 'Filter', icon: Filter, isMarked: true },
          { id: 'sort', label: 'Sort', icon: ArrowUpDown },
        ]}
        selected={filterTab}
        onSelect={setFilterTab}
      />
      <View style={{ flex: 1 }}>
        <MoleculeTabPanels ids={names} selected={open} onSelect={setOpen}>
          {(name) => <Panel name={name} onCount={(count) => setCounts((old) => ({ ...old, [name]: count }))} />}
        </MoleculeTabPanels>
      </View>
    </MoleculeScreen>
  );
}
