import { useState } from 'react';

import type { Batch, Product, StockBatch } from '@/api/stock';
import { deleteBatch } from '@/api/stockDetails';
import { DrawerEditDelete } from '@/components/bill/DrawerEditDelete';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { useBusy } from '@/core/hooks/useBusy';
import { useLatest } from '@/core/hooks/useLatest';
import { showFailure, useSuccess } from '@/core/messages';
import { ifAllowed } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import type { RouteName } from '@/navigation/stackRoutes';
import { AddBatchDrawer } from '@/screens/catalogue';
import { Mode } from '@/store/modes';

export type BatchDrawer = { name: 'options' | 'delete' | 'edit'; batch: StockBatch } | { name: 'add' } | null;

/** Which of them is open. None opens for a user who may not edit the stock: the press says so. */
export function useBatchDrawer() {
  const [open, setOpen] = useState<BatchDrawer>(null);
  const edit = ifAllowed('stock_edit', setOpen);
  return [open, (drawer: BatchDrawer) => (drawer ? edit(drawer) : setOpen(null))] as const;
}

type Props = {
  /** The screen that opens them: all but the stock's own sheets ask where the product lies. */
  baseScreen: RouteName;
  /** Whose batches they are. */
  product: Product;
  open: BatchDrawer;
  onOpen: (drawer: BatchDrawer) => void;
  /** A batch was added, corrected or deleted. */
  onChanged: () => void;
};

/** Nothing of another batch may come along. */
const withoutBatch = ({ batch_id: _id, batch_no: _no, batch_expiry_date: _expiry, ...product }: Batch): Batch => product;

/** Adding, correcting and deleting the batches of one product. */
export function BatchDrawers({ baseScreen, product, open, onOpen, onChanged }: Props) {
  const close = () => onOpen(null);
  const latest = useLatest(open);
  const showSuccess = useSuccess();
  const [isRemoving, remove] = useBusy(async (batch: StockBatch) => {
    const { statusCode, message } = await deleteBatch(batch);
    if (statusCode !== 200) return showFailure(message);
    showSuccess('Batch Deleted');
    // It may have been pressed again meanwhile.
    if (latest.current && 'batch' in latest.current && latest.current.batch.batch_id === batch.batch_id) close();
    onChanged();
  });
  if (!open) return null;
  if (open.name === 'options') {
    const { batch } = open;
    return (
      <DrawerEditDelete
        isModalVisible
        heading="Batch Options"
        onCloseModal={close}
        onUpdate={(isEdit) => onOpen({ name: isEdit ? 'edit' : 'delete', batch })}
      />
    );
  }
  if (open.name === 'delete') {
    const { batch } = open;
    return (
      <MoleculeConfirmationDrawer
        isModalVisible
        confirmationDescription={ovStrings.stock.batch_delete_confirmation}
        onCloseModal={close}
        isLoading={isRemoving}
        onDelete={() => {
          close();
          remove(batch);
        }}
      />
    );
  }
  const isAdding = open.name === 'add';
  return (
    <AddBatchDrawer
      visible
      isOverSheet
      primaryMode={isAdding ? Mode.add : Mode.edit}
      baseScreen={baseScreen}
      batch_data={isAdding ? withoutBatch(product) : { ...product, ...open.batch }}
      onClose={(isSaved) => {
        close();
        if (isSaved) onChanged();
      }}
    />
  );
}
