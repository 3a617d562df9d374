/*
 * Loads the expense categories and offers them as a radio list in a bottom drawer. useLoaded
 * yields the data or a failure, and these decide between skeleton, retry message and list; the
 * drawer's own props pass straight through to MoleculeBottomDrawer.
 */
import { getExpenseCategories, type ExpenseCategory } from '@/api/expenses';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { MoleculeBottomDrawer, type DrawerProps } from '@/components/MoleculeBottomDrawer';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { RadioRow } from '@/components/RadioRow';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { useLoaded } from '@/core/hooks/useLoaded';
import { ovStrings } from '@/core/strings';
import type { ExpenseCategoryModel } from '@/store/expenses';

type Props = DrawerProps & {
  selectedCategory?: ExpenseCategoryModel;
  onSelectCategory: (category: ExpenseCategory) => void;
};

/** Picks what an expense is for. Drawn before it is open, so that the categories are there by then. */
export function DrawerSelectExpenseCategory({ selectedCategory, onSelectCategory, ...drawer }: Props) {
  // The drawer's content may take up 60% of this, so 480 of a height of 800.
  const { height } = useDrawArea();
  // While neither data nor failure is there the skeleton shows; a failure replaces it with the
  // retry message. Once data is there both conditions are false, so a later failure would leave
  // the list standing.
  const { data, failure, tryAgain } = useLoaded(() => getExpenseCategories(), undefined);
  return (
    <MoleculeBottomDrawer
      {...drawer}
      modalTitle={ovStrings.expense.select_expense_category}
      childContainerStyles={{ maxHeight: 0.6 * height }}
    >
      {failure !== undefined && !data ? <MoleculeTryAgain message={failure} onTryAgain={tryAgain} /> : null}
      {failure === undefined && !data ? <AtomSkeletonLoader type="list" length={5} /> : null}
      {data?.expense_categories?.map((category) => (
        <RadioRow
          key={category.expense_category_id}
          name={category.expense_category}
          isChecked={category.expense_category_id === selectedCategory?.expense_category_id}
          onPress={() => {
            drawer.onCloseModal?.();
            onSelectCategory(category);
          }}
        />
      ))}
    </MoleculeBottomDrawer>
  );
}
