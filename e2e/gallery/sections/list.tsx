/*
 * Shows a paged list fed by a loader that makes up its rows, with buttons to switch between a
 * full, an empty and a failing source. The chosen kind goes to `usePagedList` together with
 * `loadRows`, and the resulting list is drawn by MoleculePagedList. Its scroll events go to
 * `useCollapseOnScroll`, which decides whether the floating button is collapsed.
 */
import { useState } from 'react';
import { View } from 'react-native';
import Plus from 'lucide-react-native/icons/plus';
import UsersRound from 'lucide-react-native/icons/users-round';

import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { BillRowSection } from '@/components/BillRowSection';
import { MoleculeCollapseButton } from '@/components/MoleculeCollapseButton';
import { MoleculePagedList } from '@/components/MoleculePagedList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { useCollapseOnScroll } from '@/core/hooks/useCollapseOnScroll';
import { usePagedList, type PageReply } from '@/core/hooks/usePagedList';
import { themeColors } from '@/core/theme';

import { LARGE_AMOUNT, LONG_NAME } from '../parts';

export const isWholeScreen = true;

const kinds = ['full', 'empty', 'failing'];
/**
 * Lives outside React, so raising it draws nothing by itself; the new count appears with the next
 * render. It is not reset when the kind changes or the section is left.
 */
let requests = 0;

const loadRows = async (kind: string, pageNo: number): Promise<PageReply<number>> => {
  requests += 1;
  await new Promise((done) => setTimeout(done, 700));
  // The first page of 'failing' succeeds, so the error arrives when 20 rows are already loaded.
  if (kind === 'failing' && pageNo > 1) return { statusCode: 500, message: 'No Internet Connection' };
  // For 'full', pages 1 to 3 have 20 rows and page 4 has 7, which makes 67.
  const length = kind === 'empty' ? 0 : pageNo < 4 ? 20 : 7;
  // Numbers run on across pages, as page 3 starts at 2 * 20 + 1 = 41. They must not repeat,
  // because `keyOf` uses the row itself as the key.
  return { statusCode: 200, message: '', rows: Array.from({ length }, (_, index) => (pageNo - 1) * 20 + index + 1) };
};

export function List() {
  const [kind, setKind] = useState(kinds[0]);
  const list = usePagedList(loadRows, kind);
  const { isCollapsed, onScroll } = useCollapseOnScroll();
  return (
    <MoleculeScreen title="View Sales" theme="Primary" noBackIcon>
      <View style={{ flexDirection: 'row', gap: 8, padding: 8 }}>
        {kinds.map((name) => (
          <View key={name} style={{ flex: 1 }}>
            <AtomButton state={name === kind ? 'smallPrimary' : 'smallOutline'} title={name} onPress={() => setKind(name)} />
          </View>
        ))}
      </View>
      <AtomText text={`${list.rows.length} rows, ${requests} requests`} textAlign="center" />
      <MoleculePagedList
        list={list}
        keyOf={(row) => row}
        renderRow={(row) => <BillRowSection title={`${row} ${LONG_NAME}`} details={LARGE_AMOUNT} onPress={() => {}} />}
        emptyText="No Entries"
        emptyIcon={UsersRound}
        hasFloatingButton
        onScroll={onScroll}
      />
      <MoleculeCollapseButton
        ButtonImage={<Plus size={24} color={themeColors.light} />}
        button_text="Create New Sale"
        is_collapsed={isCollapsed}
      />
    </MoleculeScreen>
  );
}
