/*
 * Assembles a sale bill from its parts, with product lines taken from the app's store. On import
 * the module dispatches three sample lines; `SaleBill` then selects them and hands them to
 * BillList, which gets the form and the amounts as elements and a function that draws each line.
 * The sums in the strip, the bar and the accordions are fixed and not worked out from the lines,
 * though they agree with each other: 7863.81 plus the round-off of 0.19 is the payable 7,864. Most
 * handlers in the form do nothing.
 */
import { useCallback, useState } from 'react';
import { View } from 'react-native';

import { BillChoice } from '@/components/bill/BillChoice';
import { BillFact } from '@/components/bill/BillFact';
import { BillList } from '@/components/bill/BillList';
import { BillProducts } from '@/components/bill/BillProducts';
import { DueStrip } from '@/components/bill/DueStrip';
import { RoundOffStrip } from '@/components/bill/RoundOffStrip';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { HintBand } from '@/components/HintBand';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import { MoleculeActionBar } from '@/components/MoleculeActionBar';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { showFailure } from '@/core/messages';
import { INR } from '@/core/values';
import { CardAddSaleProduct } from '@/screens/sales/bill/CardAddSaleProduct';
import { SaleBillDiscount } from '@/screens/sales/bill/SaleBillDiscount';
import { SaleInvoiceAmounts } from '@/screens/sales/bill/SaleInvoiceAmounts';
import { store, useAppSelector } from '@/store';
import { updateAddSaleState, type SaleLine } from '@/store/addSale';

import { LARGE_AMOUNT, LONG_NAME } from '../parts';

/**
 * The base for all three lines, so a change here reaches the others wherever they don't override
 * it. The figures belong together: the rate of 30.24 is the MRP of 33.6 less the 10 percent
 * discount. The expiry lies far ahead so that this batch doesn't become an expired one.
 */
const line: SaleLine = {
  batch_id: 1,
  medicine_name: 'Dolo 650mg Tablet',
  medicine_company_name: 'Suryodaya Life Sciences Limited',
  medicine_is_verified: true,
  stock_location: 'RACK B12',
  batch_no: 'DL24K081',
  batch_expiry_date: '2099-08-31',
  batch_primary_pack: 15,
  batch_mrp: 33.6,
  batch_gst_rate: 12,
  qty_packs: 2,
  qty_units: 5,
  sale_transaction_rate: 30.24,
  sale_transaction_item_discount: 10,
  product_discount: 10,
  batch_net_rate: 23.52,
  batch_net_purchase_rate: 21,
};
/**
 * The opposite extreme: a long name and batch number, large amounts, an expiry in the past, and a
 * `batch_net_rate` above the selling rate. `stock_location` is set to undefined explicitly, since
 * leaving it out would keep "RACK B12" from the spread. Fields not named here, such as the 5 of
 * `qty_units`, are inherited.
 */
const second: SaleLine = {
  ...line,
  batch_id: 2,
  medicine_name: LONG_NAME,
  prescription_type: 'H1',
  stock_location: undefined,
  batch_no: 'GR5L0042-LONG-NUMBER',
  batch_expiry_date: '2020-03-31',
  batch_mrp: 1245863.5,
  sale_transaction_rate: 1245863.5,
  sale_transaction_item_discount: 0,
  product_discount: 0,
  min_sale_discount: 0,
  max_sale_discount: 12,
  batch_net_rate: 1300000,
  qty_packs: 100,
};
// Runs on import, so the lines are in the store before the first render. The third is a copy of
// the first with its own `batch_id`, which keeps the ids distinct. The store is the one the app
// uses, so the lines stay there after the section is left.
store.dispatch(updateAddSaleState({ products_sold: [line, second, { ...line, batch_id: 3 }] }));

/** The pieces of a bill, put together as its screen does. */
export function SaleBill() {
  // Read from the store and not from the constants above, so a change made there by a card is
  // drawn again here. The length also gives the "3 Products" label and marks the last card.
  const lines = useAppSelector(({ addSale }) => addSale.products_sold);
  // Shared by BillList and the products accordion, which sits inside the form passed to that list;
  // both must get the same value, or the chevron and the lines would disagree.
  const [isOpen, setOpen] = useState(true);
  // Keeps one function across renders, so this prop alone never gives a card a reason to redraw.
  // Pressing edit just shows a message.
  const edit = useCallback(() => showFailure('Edit'), []);
  return (
    <MoleculeScreen
      title="Add Sale"
      helpSection={false}
      bottomStrip={<RoundOffStrip amount={0.19} />}
      bottomBar={<MoleculeActionBar caption="Payable amount" amount="₹7,864" button={{ title: 'Save' }} />}
    >
      <BillList
        isOpen={isOpen}
        lines={lines}
        renderLine={(item, index) => (
          <CardAddSaleProduct item={item} row_index={index} isLastItem={index === lines.length - 1} onEditBatchClicked={edit} />
        )}
        form={
          <>
            <HintBand />
            <View style={{ height: 16 }} />
            <BillChoice
              title="Billing to"
              options={[
                { label: 'Cash Sale', isChosen: true, onPress: () => undefined },
                { label: 'Customer', isChosen: false, onPress: () => undefined },
              ]}
            />
            <View style={{ paddingHorizontal: 16 }}>
              <AtomTextGroupInput
                componentTitle="Customer"
                isKeyboardOpenOnClick
                inpValue={LONG_NAME}
                removeBottomBorderRadius
                marginBottom={0}
              />
              <DueStrip amount={LARGE_AMOUNT} onPress={() => undefined} />
            </View>
            <BillChoice
              title="Sale Type"
              link={{ text: 'what’s this?', onPress: () => undefined }}
              options={[
                { label: 'Invoice', isChosen: true, onPress: () => undefined },
                { label: 'Delivery Challan', isChosen: false, onPress: () => undefined },
              ]}
            />
            <BillFact label="Add Invoice" value="With GST" onPress={() => undefined} />
            <BillFact hasRule label="Billing to" value={LONG_NAME} note="9000000001" />
            <BillProducts onSearch={() => undefined} onScan={() => undefined} />
            <MoleculeAccordion
              label={`${lines.length} Products`}
              valueText="9 packs 5 units"
              isExpanded={isOpen}
              onExpand={() => setOpen(!isOpen)}
            />
          </>
        }
        amounts={
          <>
            <SaleBillDiscount />
            <MoleculeAccordion label="Invoice Amount" valueText={INR(7863.81)} isExpanded onExpand={() => undefined} />
            <SaleInvoiceAmounts mode="view" />
            <MoleculeAccordion label="Sale Profit" valueText={INR(1209.68)} removeChevron />
          </>
        }
      />
    </MoleculeScreen>
  );
}

/**
 * `SaleBill` draws its own MoleculeScreen, with the title, the strip and the bar included.
 */
export const isWholeScreen = true;
