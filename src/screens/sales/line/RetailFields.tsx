/*
 * Lays out the quantity and price fields of a retail line. Values come from the sale's state and
 * each keystroke goes back to it, so nothing is kept here. Two fields can carry a mark that asks
 * the owner to explain a limit.
 */
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { FieldPair } from '@/components/inputs/FieldPair';
import type { FieldOrder } from '@/core/hooks/useFieldOrder';
import { useFieldRight } from '@/core/refusals';
import { RUPEE_SYMBOL, shownPercent } from '@/core/values';

import { InfoMark } from './InfoMark';
import { pendingPrice } from './pendingPrice';
import type { SaleLineState } from './useSaleLine';

/**
 * Both topics are also values of LineDrawer, so an owner can open the explanation with the topic
 * it gets.
 */
type Props = { sale: SaleLineState; inOrder: FieldOrder; onExplain: (topic: 'loose_billing' | 'discount') => void };

/** A pharmacy sells packs and loose units, at the MRP less a discount. */
export function RetailFields({ sale, inOrder, onExplain }: Props) {
  // typeQuantity is called while rendering with the name of a field and returns the handler for
  // it.
  const { line, product, context, typeQuantity } = sale;
  // Rate and discount share this right, as either one changes the price. It is spread after the
  // field's own props, so what it sets wins, also over isDisabled.
  const discountRight = useFieldRight('discounts');
  // Both limits must be numbers, and 0 is a valid one: 0 to 10 shows the mark, a maximum alone
  // does not.
  const hasRange = typeof product.min_sale_discount === 'number' && typeof product.max_sale_discount === 'number';
  // Where loose billing is off, the units field stays in view but disabled, and its mark says why.
  // The rate field is there only if the settings ask for it; the discount is always shown.
  return (
    <>
      <FieldPair>
        <AtomTextGroupInput
          componentTitle="Sale Qty in Packs"
          inpPlaceholder="Packs"
          inpValue={line.qty_packs}
          onChangeText={typeQuantity('qty_packs')}
          {...inOrder('packs')}
        />
        <AtomTextGroupInput
          componentTitle="Sale Qty in Loose Units"
          inpPlaceholder="Units"
          inpValue={line.qty_units}
          isDisabled={product.is_loose_billing_disabled}
          rightIcon={
            product.is_loose_billing_disabled ? (
              <InfoMark label="Loose billing" onPress={() => onExplain('loose_billing')} />
            ) : undefined
          }
          onChangeText={typeQuantity('qty_units')}
          {...inOrder('units')}
        />
      </FieldPair>
      <FieldPair>
        {context.settings.show_sale_rate ? (
          <AtomTextGroupInput
            componentTitle="Sale Rate (Incl GST)"
            inputPrefix={RUPEE_SYMBOL}
            inpValue={line.sale_transaction_rate}
            decimals={2}
            onChangeText={sale.typeRate}
            {...discountRight}
            {...inOrder('rate')}
            {...pendingPrice(sale)}
          />
        ) : null}
        <AtomTextGroupInput
          componentTitle="Sale Discount (%)"
          inpValue={shownPercent(line.sale_transaction_item_discount)}
          isDisabled={sale.isDiscountFixed}
          rightIcon={hasRange ? <InfoMark label="Discount range" onPress={() => onExplain('discount')} /> : undefined}
          onChangeText={sale.typeDiscount}
          {...discountRight}
          {...inOrder('discount')}
          {...pendingPrice(sale)}
        />
      </FieldPair>
    </>
  );
}
