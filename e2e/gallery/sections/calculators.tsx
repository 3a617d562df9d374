/*
 * Opens the two price calculators on one sample batch and writes out the prices they hand back.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { AtomButton } from '@/components/AtomButton';
import { AtomText } from '@/components/AtomText';
import { CalculatorPtr } from '@/screens/catalogue/calculators/CalculatorPtr';
import { SaleRateCalculatorModal } from '@/screens/catalogue/calculators/SaleRateCalculatorModal';

/**
 * The numbers agree with each other at 12% GST: 80 becomes 89.6, and 100 becomes 112. The sale
 * rate starts at 0, so the text first reads "100 and 0".
 */
const batch = {
  batch_mrp: 112,
  batch_gst_rate: 12,
  inp_rate: '80',
  batch_net_rate: 89.6,
  batch_price_to_retailer: 100,
  batch_sale_rate: 0,
};

export function Calculators() {
  const [open, setOpen] = useState<'ptr' | 'sale' | null>(null);
  const [product, setProduct] = useState(batch);
  // The bare setter replaces the whole batch, so a calculator must hand back all its fields. Both
  // share it, so the second starts from what the first changed.
  const calculator = { product, onUpdate: setProduct, onCloseModal: () => setOpen(null) };
  return (
    <View style={{ gap: 12 }}>
      <AtomButton state="outline" title="Price to retailer" onPress={() => setOpen('ptr')} />
      <AtomButton state="outline" title="Sale rate" onPress={() => setOpen('sale')} />
      <AtomText text={`Handed back: ${product.batch_price_to_retailer} and ${product.batch_sale_rate}`} />
      <CalculatorPtr {...calculator} isModalVisible={open === 'ptr'} />
      <SaleRateCalculatorModal {...calculator} isModalVisible={open === 'sale'} />
    </View>
  );
}
