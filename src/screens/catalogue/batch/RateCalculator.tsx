/*
 * Picks one of two calculators by the type of business and gives it the form as it stands. The
 * form does not change while the calculator is merely open: a result comes back through onUpdate,
 * which is the batch's takeCalculated.
 */
import { isRetailer } from '@/store/business';

import { CalculatorPtr } from '../calculators/CalculatorPtr';
import { SaleRateCalculatorModal } from '../calculators/SaleRateCalculatorModal';
import { purchaseRateOf } from './batchForm';
import { netPurchaseRate, rateWithoutGst } from './batchRates';
import type { BatchFormState } from './useBatchForm';

/** Works out what the batch is sold for, in the way of the business. */
export function RateCalculator({ batch, onClose }: { batch: BatchFormState; onClose: () => void }) {
  const { form, context } = batch;
  const calculator = { isModalVisible: true, onCloseModal: onClose, onUpdate: batch.takeCalculated };
  // A copy, so the form itself is left alone. The net rate follows the spread, or one already in
  // the form would replace it.
  const priced = { ...form, batch_net_rate: netPurchaseRate(form, context) };
  // The second calculator also gets inp_rate: the purchase rate of the current flow, passed
  // through rateWithoutGst.
  return isRetailer(context.business) ? (
    <SaleRateCalculatorModal {...calculator} product={priced} />
  ) : (
    <CalculatorPtr
      {...calculator}
      product={{ ...priced, inp_rate: rateWithoutGst(purchaseRateOf(form, context), form, context) }}
    />
  );
}
