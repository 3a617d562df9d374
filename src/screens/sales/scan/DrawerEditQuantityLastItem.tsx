import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Minus from 'lucide-react-native/icons/minus';
import Plus from 'lucide-react-native/icons/plus';

import { AtomButton } from '@/components/AtomButton';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { LABEL_FONT } from '@/components/inputs/FieldLabel';
import { MoleculeBottomDrawer } from '@/components/MoleculeBottomDrawer';
import { useDrawArea } from '@/core/hooks/useDrawArea';
import { showFailure, showSuccess } from '@/core/messages';
import { changeLines } from '@/core/sales/changeLines';
import { currentSale } from '@/core/sales/changeSale';
import { useLineContext } from '@/core/sales/lineContext';
import { typedOf } from '@/core/sales/linePrice';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { INR, toNumber, toTitleCase } from '@/core/values';
import type { SaleLine } from '@/store/addSale';

import { withLineAt } from '../line/billLines';
import { withOwnFreePacks } from '../line/freePacks';
import { ProductPicture } from './ProductPicture';
import { quantityText, withQuantity } from './scannedLine';

type Props = {
  /** The line as the bill holds it, and its place there: two lines can share a batch. */
  product: SaleLine;
  index: number;
  isModalVisible: boolean;
  onCloseModal: () => void;
};

const CLOSING_DELAY = 1000;

/** Changes the quantity of one scanned line, or takes it off the bill, without leaving the camera. */
export const DrawerEditQuantityLastItem = ({ isModalVisible, ...props }: Props) =>
  isModalVisible ? <OpenDrawer {...props} /> : null;

function OpenDrawer({ product, index, onCloseModal }: Omit<Props, 'isModalVisible'>) {
  const { width } = useDrawArea();
  const context = useLineContext();
  const [isFreeTyped, setFreeTyped] = useState(false);
  const line = isFreeTyped ? { ...product, typed: { ...typedOf(product), free: true } } : product;
  const { isRetail } = context;
  const read = (value: SaleLine['qty_packs']) => toNumber(value, true, true);
  const [first, setFirst] = useState(() => read(isRetail ? product.qty_packs : product.sale_transaction_quantity));
  const [second, setSecond] = useState(() => read(isRetail ? product.qty_units : product.sale_transaction_free_quantity));
  const countFirst = (count: number) => {
    const counted = { ...line, sale_transaction_quantity: count, sale_transaction_free_quantity: second };
    const next = withOwnFreePacks(currentSale().products_sold, index, counted, context);
    setFirst(read(next.sale_transaction_quantity));
    setSecond(read(next.sale_transaction_free_quantity));
  };
  const countSecond = (count: number) => {
    setSecond(count);
    setFreeTyped(true);
  };
  const [isDone, setIsDone] = useState(false);
  const wait = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(wait.current), []);

  const remove = () => {
    changeLines((lines) => withLineAt(lines, index, undefined, context));
    onCloseModal();
  };
  const update = () => {
    if (first === 0 && second === 0) return remove();
    const beside = currentSale().products_sold.filter((_, at) => at !== index);
    const changed = withQuantity(line, first, second, context, beside);
    if (typeof changed === 'string') return showFailure(changed);
    setIsDone(true);
    changeLines((lines) => withLineAt(lines, index, changed, context));
    showSuccess('Quantity Succesfully Added');
    wait.current = setTimeout(onCloseModal, CLOSING_DELAY);
  };

  return (
    <MoleculeBottomDrawer isModalVisible modalTitle={ovStrings.bills.edit_sale_quantity} onCloseModal={onCloseModal}>
      <View pointerEvents={isDone ? 'none' : 'auto'} style={styles.content}>
        <ProductPicture product={product} height={width / 3} />
        <Pair left={toTitleCase(product.medicine_name)} right={INR(product.batch_mrp)} isMain />
        <Pair left={toTitleCase(product.medicine_company_name)} right="MRP incl gst" />
        <Pair
          left={product.batch_primary_pack ? `${product.batch_primary_pack} Unit(s) per pack` : ''}
          right={quantityText(product, context)}
        />
        <View style={styles.counters}>
          <Counter label={isRetail ? 'Sale Qty in Packs' : 'Sale Qty'} count={first} onChange={countFirst} />
          <Counter label={isRetail ? 'Sale Qty in Units' : 'Sale Free Qty'} count={second} onChange={countSecond} />
        </View>
        <View style={styles.buttons}>
          <View style={styles.half}>
            <AtomButton title="Remove" state="outline" onPress={remove} />
          </View>
          <View style={styles.half}>
            <AtomButton title={ovStrings.btn_update} state="primary" onPress={update} />
          </View>
        </View>
      </View>
    </MoleculeBottomDrawer>
  );
}

const CAPTION = { fontTheme: 'headline_5' } as const;

const Pair = ({ left, right, isMain }: { left: string; right?: string; isMain?: boolean }) => (
  <View style={styles.pair}>
    <AtomText
      text={left}
      numberOfLines={isMain ? 2 : 1}
      fontProperty={isMain ? ROW_FONT : CAPTION}
      customStyles={styles.shrinking}
    />
    <AtomText text={right} fontProperty={isMain ? ROW_FONT : CAPTION} />
  </View>
);

type CounterProps = { label: string; count: number; onChange: (count: number) => void };

const Counter = ({ label, count, onChange }: CounterProps) => (
  <View style={styles.half}>
    <AtomText text={label} fontProperty={LABEL_FONT} marginBottom={4} />
    <View style={styles.counter}>
      <AtomPressable aria-label={`${label}, less`} onPress={() => onChange(Math.max(0, count - 1))} style={styles.step}>
        <Minus size={20} color={themeColors.secondary} />
      </AtomPressable>
      <AtomText text={String(count)} theme="headline_3" />
      <AtomPressable aria-label={`${label}, more`} onPress={() => onChange(count + 1)} style={styles.step}>
        <Plus size={20} color={themeColors.secondary} />
      </AtomPressable>
    </View>
  </View>
);

const styles = StyleSheet.create({
  content: { gap: 8, padding: 16 },
  pair: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
  shrinking: { flexShrink: 1 },
  counters: { flexDirection: 'row', gap: 16, marginTop: 4, paddingTop: 12, borderTopWidth: 1, borderTopColor: themeColors.gray2 },
  counter: {
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderWidth: 1,
    borderColor: themeColors.gray3,
    borderRadius: 8,
  },
  step: { width: 48, height: 54, alignItems: 'center', justifyContent: 'center', borderRadius: 8 },
  buttons: { flexDirection: 'row', gap: 12, marginTop: 12 },
  half: { flex: 1 },
});
