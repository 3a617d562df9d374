import { useState, type ReactElement } from 'react';

import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTabPanels } from '@/components/MoleculeTabPanels';
import { MoleculeTabs, type Tab } from '@/components/MoleculeTabs';
import { useBackKey } from '@/core/hooks/useBackKey';
import { getDateFromYYYYMMDD } from '@/core/values';
import { goBack, openRoute, quickActionBackNavigationSuper } from '@/navigation/navigation';
import type { RouteName } from '@/navigation/stackRoutes';

type Props<Id extends string | number> = {
  /** "YYYY-MM-DD" */
  day?: string;
  tabs: Tab<Id>[];
  firstTab: Id;
  renderTab: (id: Id) => ReactElement;
  /** Where both ways back lead, with this screen's own name; without it they go back one step. */
  back?: { toScreen: RouteName; fromScreen: RouteName };
};

/** All that was sold or bought on one day. */
export function DayTransactions<Id extends string | number>({ day, tabs, firstTab, renderTab, back }: Props<Id>) {
  const [tab, setTab] = useState(firstTab);
  const leave = () => {
    if (back) openRoute(back.toScreen, { fromScreen: back.fromScreen });
    else goBack();
    return true;
  };
  useBackKey(quickActionBackNavigationSuper(leave));
  return (
    <MoleculeScreen title={getDateFromYYYYMMDD(day) ?? ''} helpSection={false} onBackPress={leave}>
      <MoleculeTabs tabs={tabs} selected={tab} onSelect={setTab} />
      <MoleculeTabPanels ids={tabs.map(({ id }) => id)} selected={tab} onSelect={setTab}>
        {renderTab}
      </MoleculeTabPanels>
    </MoleculeScreen>
  );
}
