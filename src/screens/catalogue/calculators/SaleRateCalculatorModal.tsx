import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { DrawerForm } from '@/components/inputs/DrawerForm';
import { fieldRows } from '@/components/inputs/fieldRows';
import { ovStrings } from '@/core/strings';
import { readAmount, roundOffDecimals, RUPEE_SYMBOL } from '@/core/values';

import { CalculatorDrawer, type CalculatorProps } from './CalculatorDrawer';
import { GivenAmount, Percentage } from './CalculatorFields';
import { GainChoice } from './GainChoice';
import { calculateSaleRate, type SaleRateField, type SaleRateProduct } from './saleRates';
import { useTyped } from './useTyped';

/** Works out a retailer's sale rate from any one of three percentages, or these from the rate. */
export function SaleRateCalculatorModal<Product extends SaleRateProduct>(props: CalculatorProps<Product>) {
  const { product, ...drawer } = props;
  return (
    <CalculatorDrawer {...drawer} modalTitle={ovStrings.stock.sale_rate_calculator}>
      {(add) => <Body product={product} onAdd={add} />}
    </CalculatorDrawer>
  );
}

type BodyProps<Product> = { product: Product; onAdd: (record: Product) => void };

function Body<Product extends SaleRateProduct>({ product, onAdd }: BodyProps<Product>) {
  const { stock } = ovStrings;
  const [isMarkup, setIsMarkup] = useState(false);
  const { typed, type } = useTyped<SaleRateField>(product);
  const record = calculateSaleRate(product, typed);

  const inclGst = (title: string) => `${title} (${stock.incl_gst})`;
  const gain = isMarkup ? 'markup' : 'profit_margin';
  const gainTitle = isMarkup ? stock.markup_wrt_net_rate : stock.margin_sale_rate;
  return (
    <DrawerForm action={ovStrings.btn_add} onPress={() => onAdd(record)}>
      <GainChoice marginName={stock.profit_margin} isMarkup={isMarkup} onChoose={setIsMarkup} />
      <View style={fieldRows.row}>
        <View style={fieldRows.half}>
          <GivenAmount title={inclGst(stock.mrp)} amount={product.batch_mrp} />
        </View>
        <View style={styles.discount}>
          <Percentage
            title={stock.customer_discount}
            placeholder={stock.customer_discount_placeholder}
            percent={record.discount}
            onType={type('discount')}
          />
        </View>
      </View>
      <AtomTextGroupInput
        componentTitle={inclGst(stock.sale_rate)}
        inpPlaceholder={inclGst(stock.sale_rate)}
        isRequired
        inputPrefix={RUPEE_SYMBOL}
        inpValue={record.batch_sale_rate}
        onChangeText={type('batch_sale_rate')}
      />
      <Percentage key={gain} title={gainTitle} percent={record[gain]} onType={type(gain)} />
      <GivenAmount title={inclGst(stock.net_rate)} amount={roundOffDecimals(readAmount(product.batch_net_rate))} />
    </DrawerForm>
  );
}

// More than half: its title just fits a small phone.
const styles = StyleSheet.create({ discount: { flex: 1.4 } });
