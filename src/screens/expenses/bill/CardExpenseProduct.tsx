/*
 * Draws one line of an expense with its name and figures, and offers to edit or delete it unless
 * the expense is merely viewed. The pencil opens a drawer of two options, whose choice comes back
 * as a boolean and is passed to the parent together with the line. The card changes nothing in the
 * store itself.
 */
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Pencil from 'lucide-react-native/icons/pencil';
import Trash2 from 'lucide-react-native/icons/trash-2';

import { DrawerOptions } from '@/components/bill/DrawerOptions';
import { LinePencil } from '@/components/bill/LinePencil';
import { CaptionColumns } from '@/components/CaptionColumns';
import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import { ProductHead } from '@/components/ProductHead';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { useAppSelector } from '@/store';
import type { ExpenseLine } from '@/store/addExpense';
import { AddExpenseModes } from '@/store/modes';

import { itemFigures } from '../line/itemFigures';

type Props = {
  /**
   * Its `temp_unit_rate` goes to `itemFigures` as undefined when it is 0 or empty.
   */
  product: ExpenseLine;
  /**
   * Both callbacks should keep their identity between renders: `memo` compares props by reference,
   * and a new function would redraw each card.
   */
  onEdit: (product: ExpenseLine) => void;
  onDelete: (product: ExpenseLine) => void;
};

/** A line of an expense. `memo`, so that a changed one is drawn alone. */
export const CardExpenseProduct = memo(function CardExpenseProduct({ product, onEdit, onDelete }: Props) {
  // Selects a boolean, so other changes to the expense do not redraw the card through this hook.
  const isViewed = useAppSelector(({ addExpense }) => addExpense.view_mode === AddExpenseModes.view);
  const [areOptionsOpen, setOptionsOpen] = useState(false);
  const name = product.expense_item_name ?? '';
  return (
    <View style={styles.card}>
      <ProductHead
        product={{ medicine_name: name }}
        isCard
        action={isViewed ? undefined : <LinePencil label={`Options of ${name}`} onPress={() => setOptionsOpen(true)} />}
      />
      <View style={styles.figures}>
        <CaptionColumns isBand columns={itemFigures(product, product.temp_unit_rate || undefined)} />
      </View>
      {areOptionsOpen ? (
        <ExpenseDrawerEditDelete
          heading="Options"
          isModalVisible
          onCloseModal={() => setOptionsOpen(false)}
          onUpdate={(isEdit) => {
            // Closes before the parent acts, so the options are not left open over whatever it
            // shows next.
            setOptionsOpen(false);
            if (isEdit) onEdit(product);
            else onDelete(product);
          }}
        />
      ) : null}
    </View>
  );
});

type DrawerOwnProps = DrawerProps & { heading: string; onUpdate: (isEdit: boolean) => void };

/**
 * Turns the two options into one callback: true edits, false deletes. The remaining drawer props
 * pass through unchanged.
 */
const ExpenseDrawerEditDelete = ({ heading, onUpdate, ...drawer }: DrawerOwnProps) => (
  <DrawerOptions
    modalTitle={heading}
    {...drawer}
    options={[
      { title: ovStrings.expense.edit_item, icon: Pencil, onPress: () => onUpdate(true) },
      { title: 'Delete Item', icon: Trash2, onPress: () => onUpdate(false) },
    ]}
  />
);

const styles = StyleSheet.create({
  card: { paddingBottom: 12, borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
  figures: { paddingHorizontal: 16 },
});
