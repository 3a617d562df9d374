/*
 * Shows at most one of three things over the batch form, as the parent's `open` says: the search
 * for batches, the rate calculator or the search for products. What is picked or worked out goes
 * into the form through the batch's own methods. Another product takes a detour: it waits in
 * otherProduct until a question is answered, and only then reaches the form. That question does
 * not depend on `open`, so it can stand after the product search has closed.
 */
import { useState, type ComponentProps } from 'react';

import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';

import { SearchBatchesDrawer } from '../SearchBatchesDrawer';
import type { Product } from '../types';
import { RateCalculator } from './RateCalculator';
import type { BatchFormState } from './useBatchForm';

/**
 * An import inside typeof is a type only, so the props are known here without loading the module.
 */
type Modal = typeof import('../ProductModal').ProductModal;

/** Required when it opens: creating a product there leads on to this form again. */
function ProductModal(props: ComponentProps<Modal>) {
  // The module is evaluated at the first render and comes from the module cache afterwards.
  // OpenModal is therefore the same component each time, and React keeps its state from one render
  // to the next.
  const OpenModal = require('../ProductModal').ProductModal as Modal;
  return <OpenModal {...props} />;
}

/** What the form shows of its product; price and pack stay those of the batch. */
const identityOf = (product: Product): Product => ({
  medicine_id: product.medicine_id,
  medicine_name: product.medicine_name,
  medicine_company_name: product.medicine_company_name,
  medicine_is_verified: product.medicine_is_verified,
  prescription_type: product.prescription_type,
  front_medicine_image_url: product.front_medicine_image_url,
  back_medicine_image_url: product.back_medicine_image_url,
});

/**
 * One value in place of three flags, so that two of these drawers cannot be open together.
 */
export type BatchDrawer = 'batches' | 'calculator' | 'products' | null;

type Props = {
  batch: BatchFormState;
  open: BatchDrawer;
  onClose: () => void;
  /** The number of the batch is settled. */
  onNumbered: (isNew: boolean) => void;
};

/** Everything that the form opens over itself. */
export function BatchDrawers({ batch, open, onClose, onNumbered }: Props) {
  const { form, change } = batch;
  const [otherProduct, setOtherProduct] = useState<Product>();
  return (
    <>
      {open === 'batches' && (
        <SearchBatchesDrawer
          visible
          medicine_id={form.medicine_id}
          medicine_name={form.medicine_name}
          search_text={form.batch_no}
          onBatchSelected={(picked) => {
            // The form has the picked batch before the parent hears that the number is settled.
            // This callback does not call onClose; closing is left to onNumbered or to the drawer.
            batch.takeBatch(picked);
            onNumbered(picked.is_new_batch);
          }}
          onClose={onClose}
        />
      )}
      {open === 'calculator' && <RateCalculator batch={batch} onClose={onClose} />}
      {open === 'products' && (
        <ProductModal
          visible
          existing_medicine_details={form}
          search_text={form.medicine_name}
          onClose={onClose}
          onPress={(product: Product) => {
            // The pick changes nothing in the form yet. The search goes, and a defined
            // otherProduct brings up the question.
            onClose();
            setOtherProduct(product);
          }}
        />
      )}
      <MoleculeConfirmationDrawer
        isModalVisible={otherProduct !== undefined}
        onCloseModal={() => setOtherProduct(undefined)}
        confirmationDescription="Are you sure you want to change the product?"
        confirmationText="Continue"
        cancelText="Cancel"
        onDelete={() => {
          // Only the identity goes into the patch: a batch with an MRP of 120 keeps it when the
          // new product says 95. Cancelling skips this line, and the form stays as it was.
          if (otherProduct) change(identityOf(otherProduct));
          // Whether the question is visible is derived from this value, so clearing it is what
          // closes the drawer.
          setOtherProduct(undefined);
        }}
      />
    </>
  );
}
