/*
 * Shows a bottom sheet in which a batch is entered or corrected, and picks the route by mode. In
 * edit mode the batch is first read again from stock and laid over what the caller passed; in
 * other modes the form opens at once with the caller's data. The form then keeps one batch state
 * that the fields, the footer, the nested drawers and the saving hook share. The fields stop
 * taking touches once saving starts, and stay so after it has succeeded.
 */
import { useState } from 'react';
import { ScrollView, View } from 'react-native';

import { getStockBatches } from '@/api/stock';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { MoleculeMarginFooter } from '@/components/MoleculeMarginFooter';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useFieldOrder } from '@/core/hooks/useFieldOrder';
import { useLoaded } from '@/core/hooks/useLoaded';
import { showFailure } from '@/core/messages';
import { readDecimal } from '@/core/values';
import { keepFocusInView } from '@/platform/focusInView';
import { Mode } from '@/store/modes';

import { BatchDrawers, type BatchDrawer } from './batch/BatchDrawers';
import { purchaseRateOf } from './batch/batchForm';
import { amountText, profitMargin } from './batch/batchRates';
import { PricedFields } from './batch/PricedFields';
import { ProductFields } from './batch/ProductFields';
import { useBatchForm, type Opening } from './batch/useBatchForm';
import { useBatchSaving, type Owner } from './batch/useBatchSaving';
import { useSchemeRow } from './batch/useSchemeRow';
import { batchFields } from './batch/batchFields';

/**
 * Only the batch and the base screen are asked for out of Opening; a caller may leave out the
 * modes, which OpenForm then takes as add.
 */
type Props = Pick<Opening, 'batch_data' | 'baseScreen'> &
  Partial<Opening> &
  Owner & {
    visible?: boolean;
    /** Accepted for its callers: the sheet always lies over the dimmed screen. */
    transparent?: boolean;
  };

/** The one form in which a batch gets its number, expiry, rates and quantity, in stock, sale and purchase. */
export function AddBatchDrawer({ visible, ...props }: Props) {
  // Edit goes through a fresh read first. Without a primaryMode the comparison fails, so the form
  // opens directly.
  const Form = props.primaryMode === Mode.edit ? CorrectionForm : OpenForm;
  // Hiding unmounts the whole form instead of covering it, so its state is gone and the next
  // opening starts from the props again.
  return visible ? <Form {...props} /> : null;
}

/** Its list can have been read long before. */
function CorrectionForm({ batch_data, ...props }: Props) {
  const { stock_id, batch_id } = batch_data;
  // Batches with no quantity left are asked for too, because a batch that is sold out can still be
  // corrected and has to be found in the list.
  const { data, failure, isSlow, tryAgain } = useLoaded(getStockBatches, { stock_id, show_zero_qty_batches: true });
  if (data) {
    const batch = data.batches?.find((found) => found.batch_id === batch_id);
    // The fresh values come last and so win over those of the caller, while fields that only the
    // caller knows survive. If the batch is not in the list, spreading undefined adds nothing and
    // the caller's data is used as it came. OpenForm is mounted only here, with the data present,
    // because it reads its starting state once.
    return <OpenForm {...props} batch_data={{ ...batch_data, ...batch }} />;
  }
  // The sheet stays hidden until the load is slow or has failed, so a quick answer leads straight
  // to the form without a skeleton flashing up first.
  return (
    <MoleculeBottomDrawer
      isModalVisible={isSlow || failure !== undefined}
      isFullHeight
      modalTitle="Edit Batch"
      onCloseModal={() => props.onClose?.()}
    >
      {failure === undefined ? <AtomSkeletonLoader /> : <MoleculeTryAgain message={failure} onTryAgain={tryAgain} />}
    </MoleculeBottomDrawer>
  );
}

function OpenForm({ batch_data, baseScreen, primaryMode = Mode.add, secondaryMode = Mode.add, ...props }: Props) {
  // Built from the defaulted modes, so the hooks and ProductFields agree on the mode even when the
  // caller gave none.
  const opening = { batch_data, baseScreen, primaryMode, secondaryMode };
  const batch = useBatchForm(opening);
  // Takes the same batch state that the fields change, so what is saved is what is on screen.
  const saving = useBatchSaving(opening, props, batch);
  const { form, context } = batch;
  // The packs typed for a batch that is picked while adding come on top of those on its shelf.
  const isAdding = primaryMode === Mode.add && secondaryMode === Mode.add;
  const isCorrection = Boolean(form.batch_id) && !isAdding;

  // One value for all nested drawers: opening one replaces another, and null means that none is
  // open.
  const [drawer, setDrawer] = useState<BatchDrawer>(null);
  // Runs on the first render only. A batch that already has a scheme starts with the row open; one
  // whose scheme is empty or reads as zero starts with it closed.
  const [isSchemeOpen, setIsSchemeOpen] = useState(() => Boolean(readDecimal(batch_data.purchase_transaction_scheme)));
  // The order depends on the context and on whether the scheme row is open, so it is worked out on
  // each render. Once a number is settled, goTo leads to the expiry for a new batch; for a known
  // one it leads to the billed quantity in a purchase and to the packs elsewhere.
  const { inOrder, goTo } = useFieldOrder(batchFields(context, isSchemeOpen));

  const { toggleScheme, scroll } = useSchemeRow(isSchemeOpen, setIsSchemeOpen);

  const margin = profitMargin(form, context);
  // The calculator needs a purchase rate to start from. Without one, or with a rate of zero, a
  // message is shown and the drawer stays closed.
  const calculate = () => {
    if (purchaseRateOf(form, context)) setDrawer('calculator');
    else showFailure('Please fill purchase rate first');
  };

  return (
    <MoleculeBottomDrawer
      isModalVisible
      isFullHeight
      hasOwnScroll
      disableTouchOutsideToClose
      modalTitle={isCorrection ? 'Edit Batch' : 'Add New Batch'}
      onCloseModal={saving.leave}
      footer={
        <MoleculeMarginFooter
          margin={{ label: 'Your Margin', percent: margin, text: margin ? `${margin}%` : '-' }}
          caption="Amount"
          amount={amountText(form, context)}
          button={{
            title: isCorrection ? 'Update' : 'Add',
            state: saving.isSaved ? 'disabled' : 'primary',
            isLoading: saving.isSaving,
            onPress: saving.save,
          }}
        />
      }
    >
      <ScrollView {...scroll} keyboardShouldPersistTaps="handled" onLayout={keepFocusInView}>
        {/* What is typed while it is being saved would be lost. */}
        <View pointerEvents={saving.isSaving || saving.isSaved ? 'none' : 'auto'}>
          <ProductFields
            batch={batch}
            opening={opening}
            inOrder={inOrder}
            onSearchBatch={() => {
              goTo(); // closes the keyboard
              setDrawer('batches');
            }}
            onSwitchProduct={() => setDrawer('products')}
          />
          <PricedFields
            batch={batch}
            inOrder={inOrder}
            onCalculate={calculate}
            isSchemeOpen={isSchemeOpen}
            onOpenScheme={toggleScheme}
          />
        </View>
      </ScrollView>
      <BatchDrawers
        batch={batch}
        open={drawer}
        onClose={() => setDrawer(null)}
        // Of a known batch only the quantity is missing.
        onNumbered={(isNew) => goTo(isNew ? 'expiry' : context.isPurchase ? 'billed' : 'packs')}
      />
    </MoleculeBottomDrawer>
  );
}
