/*
 * Shows the expenses under two tabs, by party and by category, to those who hold the
 * `expense_view` permission. `Lists` owns the selected tab, the number of parties and the collapse
 * state of the add button; both sections get the same `onScroll`, so scrolling either one reaches
 * the same button. The number in the first tab's label comes from two places: the party section
 * reports it through `updateCount`, and while the category tab is selected a return to the screen
 * asks for the first page here.
 */
import { useEffect, useState } from 'react';
import Plus from 'lucide-react-native/icons/plus';

import { getExpensesByParties } from '@/api/expenses';
import { MoleculeCollapseButton } from '@/components/MoleculeCollapseButton';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTabPanels } from '@/components/MoleculeTabPanels';
import { MoleculeTabs } from '@/components/MoleculeTabs';
import { ViewPermission } from '@/components/ViewPermission';
import { enterExpense } from '@/core/expenses/openExpense';
import { useBackKey } from '@/core/hooks/useBackKey';
import { useCollapseOnScroll } from '@/core/hooks/useCollapseOnScroll';
import { PAGE_SIZE } from '@/core/hooks/usePagedList';
import { useReturn } from '@/core/hooks/useReturn';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { openRoute, quickActionBackNavigationSuper } from '@/navigation/navigation';
import { MoreScreens } from '@/navigation/routes';

import { SectionExpensesViewByCategories } from './SectionExpensesViewByCategories';
import { SectionExpensesViewByParties } from './SectionExpensesViewByParties';

/** The home of the expenses: who was paid, and for what. */
export const ScrViewExpenses = () => (
  <ViewPermission permission="expense_view" title={ovStrings.more.view_expenses}>
    <Lists />
  </ViewPermission>
);

function Lists() {
  const { expense, more } = ovStrings;
  const [tab, setTab] = useState<'parties' | 'by category'>('parties');
  const [count, setCount] = useState(0);
  const parentFocused = useScreenFocus();
  const { isCollapsed, onScroll } = useCollapseOnScroll();
  // `void` makes the effect return undefined, since React would take any other returned value for
  // a clean-up function. The empty list of dependencies ties the event to the mount, so changing
  // tabs does not send it again.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Expense_ViewExpense_Landed), []);
  // While it is hidden the list of parties asks for nothing, though its tab tells how many there are.
  useReturn(() => {
    if (tab === 'parties') return;
    void getExpensesByParties({ search_text: '', filters: [], sort_filter: {} }, 1).then(({ statusCode, rows = [] }) => {
      // A page that is not full holds everybody, so its length is the exact number, even if that
      // is lower than before. A full page proves no more than a minimum: were PAGE_SIZE 20, a
      // known 45 would stay 45 and a known 12 would become 20. With another status the label keeps
      // its old number.
      if (statusCode === 200) setCount((known) => (rows.length < PAGE_SIZE ? rows.length : Math.max(known, rows.length)));
    });
  });
  useBackKey(
    quickActionBackNavigationSuper(() => {
      // Goes to a named route instead of popping the stack, so the target does not depend on how
      // the user got here.
      openRoute(MoreScreens.ScrMore);
      return true;
    }),
  );
  return (
    <MoleculeScreen title={more.view_expenses} theme="Primary" helpSection={false}>
      <MoleculeTabs
        tabs={[
          { id: 'parties', label: `${expense.by_parties} (${count})` },
          { id: 'by category', label: expense.by_categories },
        ]}
        selected={tab}
        onSelect={setTab}
      />
      <MoleculeCollapseButton
        ButtonImage={<Plus size={24} color={themeColors.light} />}
        button_text={expense.add_expense}
        is_collapsed={isCollapsed}
        onPress={enterExpense}
      />
      <MoleculeTabPanels ids={['parties', 'by category']} selected={tab} onSelect={setTab}>
        {(id) =>
          id === 'parties' ? (
            <SectionExpensesViewByParties updateCount={setCount} parentFocused={parentFocused} onScroll={onScroll} />
          ) : (
            <SectionExpensesViewByCategories onScroll={onScroll} />
          )
        }
      </MoleculeTabPanels>
    </MoleculeScreen>
  );
}
