import { StyleSheet, View } from 'react-native';
import Calculator from 'lucide-react-native/icons/calculator';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { FieldPair } from '@/components/inputs/FieldPair';
import { fieldRows } from '@/components/inputs/fieldRows';
import { MoleculeAccordion } from '@/components/MoleculeAccordion';
import { MoleculeDropdown } from '@/components/MoleculeDropdown';
import type { FieldOrder } from '@/core/hooks/useFieldOrder';
import { useFieldRight } from '@/core/refusals';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { readAmount, RUPEE_SYMBOL, shownPercent } from '@/core/values';
import { hasOwnScheme } from '@/core/values/scheme';
import { SchemeFields } from '@/screens/catalogue';

import { hasScheme } from './freePacks';
import { InfoMark } from './InfoMark';
import { pendingPrice } from './pendingPrice';
import { DiscountType } from './saleLine';
import type { SaleLineState } from './useSaleLine';

type Props = {
  sale: SaleLineState;
  inOrder: FieldOrder;
  isSchemeOpen: boolean;
  onToggleScheme: () => void;
  onToggleDiscount: () => void;
  onCalculate: () => void;
  onExplain: (topic: 'scheme') => void;
};

const discountTypes = Object.values(DiscountType).map((type) => ({ type }));

/** A distributor sells packs, some of them free, at a price to the retailer less scheme and discount. */
export function WholesaleFields({ sale, inOrder, isSchemeOpen, onToggleScheme, ...props }: Props) {
  const { line, scheme, context, discountType, typeQuantity } = sale;
  const { temp_transaction_scheme_quantity: billed, temp_transaction_scheme_free_quantity: free } = scheme;
  const isSchemeGiven = Boolean(context.settings.add_scheme_wrt_sale_qty);
  const discount = shownPercent(line.sale_transaction_item_discount);
  const discountRight = useFieldRight('discounts');

  const schemeText = () => {
    if (isSchemeGiven) {
      return hasScheme(scheme) ? `${billed} + ${free}` : '';
    }
    return readAmount(line.sale_scheme_free_quantity)
      ? `${line.sale_scheme_quantity ?? 0} + ${line.sale_scheme_free_quantity}`
      : ovStrings.add;
  };
  const isSchemeFollowing = isSchemeGiven && !hasOwnScheme(line);
  const schemeField = (name: 'sale_scheme_quantity' | 'sale_scheme_free_quantity', given: unknown) => ({
    inpValue: isSchemeFollowing ? (given as string) : line[name] || '',
    ...(isSchemeGiven ? { isDisabled: true } : { onChangeText: sale.typeScheme(name) }),
  });

  return (
    <>
      <View style={fieldRows.block}>
        <FieldPair>
          <AtomTextGroupInput
            componentTitle="Billed Qty in Packs"
            inpPlaceholder="Qty"
            inpValue={line.sale_transaction_quantity}
            onChangeText={typeQuantity('sale_transaction_quantity')}
            onTypeComplete={sale.applyScheme}
            {...inOrder('billed')}
          />
          <AtomTextGroupInput
            componentTitle="Free Qty in Packs"
            inpPlaceholder="Free"
            inpValue={line.sale_transaction_free_quantity}
            onChangeText={typeQuantity('sale_transaction_free_quantity')}
            {...inOrder('free')}
          />
        </FieldPair>
        <AtomText text="Enter Sale Rate" role="heading" theme="headline_3" marginBottom={8} />
        <AtomTextGroupInput
          componentTitle={ovStrings.stock.ptr_excl_gst}
          isRequired
          inputPrefix={RUPEE_SYMBOL}
          inpValue={line.sale_transaction_rate}
          decimals={2}
          onChangeText={sale.typeRate}
          isRHSComponentPresent
          componentRHS={
            <AtomPressable onPress={props.onCalculate} style={styles.calculator}>
              <Calculator size={20} color={themeColors.secondary} />
              <AtomText text={ovStrings.stock.calculator} theme="link" fontProperty={ROW_FONT} />
            </AtomPressable>
          }
          {...inOrder('rate')}
          {...pendingPrice(sale)}
        />
      </View>
      <MoleculeAccordion
        label="Sale Scheme"
        isActionTextVisible={!readAmount(line.sale_scheme_percent)}
        actionText={schemeText()}
        valueText={`${line.sale_scheme_percent} %`}
        isExpanded={isSchemeOpen}
        onExpand={onToggleScheme}
      />
      {isSchemeOpen && (
        <View style={[fieldRows.block, fieldRows.first]}>
          <SchemeFields
            quantity={{ ...schemeField('sale_scheme_quantity', billed), ...inOrder('scheme') }}
            free={{
              ...schemeField('sale_scheme_free_quantity', free),
              ...inOrder('schemeFree'),
            }}
            percent={{
              inpValue: isSchemeFollowing ? context.amounts.getSaleSchemePercentage(billed, free) : line.sale_scheme_percent,
              isDisabled: true,
              // In the narrow box it would cover the figure.
              labelIcon: (
                <View style={styles.mark}>
                  <InfoMark size={16} label="About the scheme" onPress={() => props.onExplain('scheme')} />
                </View>
              ),
            }}
          />
        </View>
      )}
      <MoleculeAccordion
        label="Sale Discount"
        isActionTextVisible={!readAmount(discount)}
        actionText={ovStrings.add}
        valueText={discountType === DiscountType.amount ? `${RUPEE_SYMBOL}${discount}` : `${discount} %`}
        isExpanded={sale.isDiscountOpen}
        onExpand={props.onToggleDiscount}
      />
      {sale.isDiscountOpen && (
        <View style={[fieldRows.block, fieldRows.first]}>
          <FieldPair>
            <AtomTextGroupInput
              componentTitle="Discount"
              inpPlaceholder="Discount"
              inpValue={discount}
              onChangeText={sale.typeDiscount}
              {...discountRight}
              {...inOrder('discount')}
              {...pendingPrice(sale)}
            />
            {context.isLocked ? (
              <AtomTextGroupInput componentTitle="Discount Type" inpValue={discountType} isDisabled />
            ) : (
              <MoleculeDropdown
                heading="Discount Type"
                data={discountTypes}
                bindLabel="type"
                selectedItem={{ type: discountType }}
                onSelect={({ type }) => sale.chooseDiscountType(type)}
                isBorder
                valueFontStyles={ROW_FONT}
                dropDownBtnStyles={styles.choice}
              />
            )}
          </FieldPair>
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  choice: { gap: 8 },
  mark: { marginLeft: 4 },
  calculator: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});
