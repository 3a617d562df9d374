/*
 * Opens one of the editor's drawers, named by a single value, and passes its outcome back to the
 * sale's state. Most of them close first and then change the line or load it again. The calculator
 * gets the line's rates under its own field names, and a rate comes back to the line only if it
 * differs. FirstBatch loads the product's record before its form can appear. The explaining drawer
 * stays mounted and is switched by its visible flag.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import { getMedicineDetails } from '@/api/medicines';
import type { Product } from '@/api/stock';
import { DrawerDiscountInfo } from '@/components/bill/DrawerDiscountInfo';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { AddBatchDrawer, CalculatorPtr, StockProductSettings } from '@/screens/catalogue';
import { StockMiniDetails, StockProductDetail } from '@/screens/stock';
import { useAppSelector } from '@/store';
import { Mode } from '@/store/modes';

import type { LineForm } from './saleLine';
import { SearchSelectBatchDrawer } from './SearchSelectBatchDrawer';
import type { SaleLineState } from './useSaleLine';

/**
 * The constant tuple feeds the LineDrawer type as well as the check that shows the explanation, so
 * a new topic is added here once.
 */
const explained = ['discount', 'loose_billing', 'scheme'] as const;

export type LineDrawer =
  | (typeof explained)[number]
  | 'batches'
  | 'new batch'
  | 'settings'
  | 'calculator'
  | 'product'
  | 'substitutes'
  | null;

type Props = {
  sale: SaleLineState;
  /**
   * One value for all drawers, so two can never be asked for together; null means none.
   */
  open: LineDrawer;
  fromScreen: string;
  onClose: () => void;
  /**
   * Called when the product's sheet wants the editor below it closed too.
   */
  onCloseEditor: () => void;
  onFailure: (message: string) => void;
};

/** Everything that the editor of a line opens over itself. */
export function LineDrawers({ sale, open, fromScreen, onClose, ...owner }: Props) {
  const { line, product } = sale;
  // Every mode except view counts as a bill in progress; both stock sheets are told so.
  const isBillTyped = useAppSelector((state) => state.addSale.view_mode !== Mode.view);
  return (
    <>
      {open === 'batches' && (
        <SearchSelectBatchDrawer
          visible
          product={line}
          context={sale.context}
          onBatchSelected={(...picked) => {
            // picked holds the chosen batch and the whole list it came from, in the order that
            // changeBatch takes them.
            onClose();
            sale.changeBatch(...picked);
          }}
          onBatchesChanged={sale.correctBatches}
          onClose={onClose}
        />
      )}
      {open === 'new batch' && (
        <FirstBatch product={product} onAdded={sale.takeNewBatch} onClose={onClose} onFailure={owner.onFailure} />
      )}
      {open === 'settings' && (
        <StockProductSettings
          visible
          stockDetail={product}
          fromScreen={fromScreen}
          onClose={() => {
            // Settings may change how the product can be sold, so the line is loaded again however
            // the drawer was closed.
            onClose();
            sale.reload();
          }}
        />
      )}
      {open === 'calculator' && (
        <CalculatorPtr
          isModalVisible
          product={{ ...line, batch_price_to_retailer: line.sale_transaction_rate, inp_rate: line.purchase_transaction_rate }}
          onUpdate={({ sale_transaction_rate: rate }) => rate !== line.sale_transaction_rate && sale.typeRate(rate)}
          onCloseModal={onClose}
        />
      )}
      {open === 'product' && (
        <StockMiniDetails
          visible
          isOverSale={isBillTyped}
          stockDetail={product}
          onClose={(isParentClosing) => {
            // The line is loaded again only if the editor stays open; otherwise nobody would see
            // it.
            onClose();
            if (isParentClosing) owner.onCloseEditor();
            else sale.reload();
          }}
        />
      )}
      {open === 'substitutes' && (
        <StockProductDetail
          visible
          stockDetail={line}
          isOverSale={isBillTyped}
          selectedTab={{ tab_id: 1, tab_name: 'Substitutes' }}
          onSubstituteSelected={(substitute) => {
            // A substitute without a stock_id closes the sheet and leaves the line as it was.
            onClose();
            if (substitute.stock_id) sale.takeStock(substitute, substitute.batch_id);
          }}
          onClose={onClose}
        />
      )}
      <DrawerDiscountInfo
        type={open ?? undefined}
        data={{ ...line, ...product }}
        isModalVisible={explained.some((topic) => topic === open)}
        onCloseModal={onClose}
      />
    </>
  );
}

type FirstBatchProps = Pick<Props, 'onClose' | 'onFailure'> & {
  product: Product;
  onAdded: SaleLineState['takeNewBatch'];
};

/** The batch form starts from the whole record of the product, which a found row may lack. */
function FirstBatch({ product, onAdded, onClose, onFailure }: FirstBatchProps) {
  const { ask } = useNewestReply();
  const [record, setRecord] = useState<LineForm>();

  // An effect event sees the current onClose and onFailure without making the effect run again
  // when they change.
  const load = useEffectEvent(() => {
    void ask(getMedicineDetails(product.medicine_id), ({ statusCode, data, message }) => {
      // The form starts without quantities; otherwise the product's present stock would stand
      // there as that of the new batch.
      if (statusCode === 200) return setRecord({ ...data.product, number_of_packs: undefined, loose_units: undefined });
      // Nothing is drawn without a record, so a failed load has to close the drawer, or it would
      // stay open unseen.
      onClose();
      onFailure(message);
    });
  });
  // Runs once for each mounting. The parent mounts this component when 'new batch' opens, so each
  // opening loads afresh.
  useEffect(() => load(), []);

  return record ? (
    <AddBatchDrawer
      visible
      batch_data={record}
      primaryMode={Mode.add}
      baseScreen="ScrSelectBatch"
      onBatchAdded={onAdded}
      onClose={onClose}
    />
  ) : null;
}
