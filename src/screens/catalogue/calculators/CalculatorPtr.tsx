import { useState } from 'react';
import { View } from 'react-native';

import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DrawerForm } from '@/components/inputs/DrawerForm';
import { FieldChoice } from '@/components/inputs/FieldChoice';
import { fieldRows } from '@/components/inputs/fieldRows';
import { ovStrings } from '@/core/strings';
import { roundOffDecimals, RUPEE_SYMBOL } from '@/core/values';

import { GstChoice } from '../batch/batchForm';
import { CalculatorDrawer, type CalculatorProps } from './CalculatorDrawer';
import { GivenAmount, Percentage } from './CalculatorFields';
import { GainChoice } from './GainChoice';
import { calculatePtr, costOf, type PtrField, type PtrProduct } from './ptrRates';
import { useTyped } from './useTyped';

/** Works out a distributor's price to retailer from any one of three percentages, or these from the price. */
export function CalculatorPtr<Product extends PtrProduct>({ product, ...drawer }: CalculatorProps<Product>) {
  return (
    <CalculatorDrawer {...drawer} modalTitle={ovStrings.stock.ptr_calculator}>
      {(add) => <Body product={product} onAdd={add} />}
    </CalculatorDrawer>
  );
}

function Body<Product extends PtrProduct>({ product, onAdd }: { product: Product; onAdd: (record: Product) => void }) {
  const { stock } = ovStrings;
  const [isMarkup, setIsMarkup] = useState(false);
  const [gstChoice, setGstChoice] = useState<GstChoice>(GstChoice.excluding);
  const { typed, type } = useTyped<PtrField>(product);
  const { record, shownPtr } = calculatePtr(product, typed, gstChoice === GstChoice.including);

  const gain = isMarkup ? 'your_markup' : 'your_margin';
  // Not everybody may see it.
  const cost = costOf(product);
  return (
    <DrawerForm action={ovStrings.btn_add} onPress={() => onAdd(record)}>
      {cost > 0 && <GainChoice marginName={stock.margin_wrt_ptr} isMarkup={isMarkup} onChoose={setIsMarkup} />}
      <View style={fieldRows.row}>
        <View style={fieldRows.half}>
          <GivenAmount title={`${stock.mrp} (${stock.incl_gst})`} amount={product.batch_mrp} />
        </View>
        <View style={fieldRows.half}>
          <Percentage title={stock.retailers_margin} percent={record.retailers_margin} onType={type('retailers_margin')} />
        </View>
      </View>
      <AtomTextGroupInput
        componentTitle={stock.ptr_full_form}
        inpPlaceholder={stock.price_to_retailer}
        isRequired
        inputPrefix={RUPEE_SYMBOL}
        inpValue={shownPtr}
        onChangeText={type('batch_price_to_retailer')}
        componentRHSType="dropdown"
        componentRHS={
          <FieldChoice
            choices={Object.values(GstChoice)}
            placeholder={GstChoice.excluding}
            chosen={gstChoice}
            onChoose={setGstChoice}
          />
        }
      />
      {cost > 0 && (
        <View style={fieldRows.row}>
          <View style={fieldRows.half}>
            <Percentage key={gain} title={stock[gain]} percent={record[gain]} onType={type(gain)} />
          </View>
          <View style={fieldRows.half}>
            <GivenAmount title={stock.purchase_rate} amount={roundOffDecimals(cost)} />
          </View>
        </View>
      )}
    </DrawerForm>
  );
}
