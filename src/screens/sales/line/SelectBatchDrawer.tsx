import { useDeferredValue, useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import Settings from 'lucide-react-native/icons/settings';

import { AtomPressable } from '@/components/AtomPressable';
import { AtomPill } from '@/components/AtomPill';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { HintBand } from '@/components/HintBand';
import { fieldRows } from '@/components/inputs/fieldRows';
import { MoleculeMarginFooter } from '@/components/MoleculeMarginFooter';
import { MoleculeWindow } from '@/components/MoleculeWindow';
import { useFieldOrder } from '@/core/hooks/useFieldOrder';
import { useOwnFailure } from '@/core/hooks/useOwnFailure';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure, useSuccess } from '@/core/messages';
import { ifAllowed, useRefusal } from '@/core/refusals';
import { currentSale } from '@/core/sales/changeSale';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { INR, isPermissionAllowed } from '@/core/values';
import { keepFocusInView } from '@/platform/focusInView';
import { useAppSelector } from '@/store';

import { replacedText } from './billLines';
import { hasScheme } from './freePacks';
import { LineBatch } from './LineBatch';
import { LineDrawers, type LineDrawer } from './LineDrawers';
import { LineProduct } from './LineProduct';
import { NoStock, NoStockButtons } from './NoStock';
import { RetailFields } from './RetailFields';
import { useLineSaving } from './useLineSaving';
import { useSaleLine, type Opening, type SaleLineState } from './useSaleLine';
import { WholesaleFields } from './WholesaleFields';

type Props = Opening & {
  visible?: boolean;
  onClose: () => void;
};

/** The editor of one line of the sale being billed: from which batch, how much, and at what price. */
export const SelectBatchDrawer = ({ visible, ...props }: Props) => (visible ? <LineEditor {...props} /> : null);

function LineEditor({ product, fromScreen, product_index, onClose }: Omit<Props, 'visible'>) {
  // Gives way to what its own drawers open, and keeps here what was typed.
  const isScreenInFront = useScreenFocus();
  const sale = useSaleLine({ product, fromScreen, product_index }, { onFailure: useOwnFailure(), onNote: useSuccess() });
  const { context, isWithoutStock } = sale;
  const saving = useLineSaving(sale, { product_index, onClose, onFailure: showFailure });
  const [drawer, setDrawer] = useState<LineDrawer>(null);
  const [isSchemeOpen, setIsSchemeOpen] = useState(false);
  const lock = useRefusal('discounts');
  const addBatch = ifAllowed('stock_edit', () => setDrawer('new batch'));

  useEffect(() => void trackMarketingEvent(MarketingEvent.Sale_SelectBatch_Landed), []);

  const fields = context.isRetail
    ? ['packs', 'units', 'rate', 'discount']
    : ['billed', 'free', 'rate', 'scheme', 'schemeFree', 'discount'];
  const isShown = (name: string) =>
    (name !== 'units' || !sale.product.is_loose_billing_disabled) &&
    (!context.isLocked || (name !== 'discount' && !(name === 'rate' && context.isRetail))) &&
    (name !== 'rate' || !context.isRetail || Boolean(context.settings.show_sale_rate)) &&
    (name !== 'discount' || (!sale.isDiscountFixed && (context.isRetail || sale.isDiscountOpen))) &&
    (!name.startsWith('scheme') || (isSchemeOpen && !context.settings.add_scheme_wrt_sale_qty));
  const { inOrder } = useFieldOrder(fields.filter(isShown), sale.isEditing ? undefined : fields[0]);

  const scroll = useRef<ScrollView>(null);
  const scrollsToEnd = useRef(false);
  const unfold = (toggle: () => void) => () => {
    scrollsToEnd.current = true;
    toggle();
  };
  const followSize = () => {
    if (scrollsToEnd.current) scroll.current?.scrollToEnd();
    scrollsToEnd.current = false;
  };

  // Outside of any condition they are not drawn again with every digit typed.
  const head = <LineProduct product={sale.product} onOpenDetail={() => setDrawer('product')} />;
  const settings = (
    <AtomPressable onPress={() => setDrawer('settings')} style={styles.settings}>
      <Settings size={18} color={themeColors.secondary} />
      <AtomText text={ovStrings.more.settings} theme="link" fontProperty={ROW_FONT} />
    </AtomPressable>
  );
  return (
    <>
      {isScreenInFront && (
        <MoleculeWindow
          title={ovStrings.bills.select_batch}
          onClose={onClose}
          isLoading={drawer === 'new batch'}
          rightComponent={settings}
          bottomBar={
            isWithoutStock ? (
              <NoStockButtons onAddBatch={addBatch} onSeeSubstitutes={() => setDrawer('substitutes')} />
            ) : (
              <Footer sale={sale} saving={saving} />
            )
          }
        >
          <ScrollView
            ref={scroll}
            style={styles.filling}
            contentContainerStyle={styles.content}
            keyboardShouldPersistTaps="handled"
            onContentSizeChange={followSize}
            onLayout={keepFocusInView}
          >
            {head}
            {isWithoutStock ? (
              <NoStock onAddBatch={addBatch} />
            ) : (
              // What is typed while the line is being written would be lost.
              <View pointerEvents={saving.isSaving ? 'none' : 'auto'}>
                <LineBatch sale={sale} onSeeAll={() => setDrawer('batches')} />
                <View style={styles.heading}>
                  <AtomText role="heading" text={context.isRetail ? 'Qty, Rate & Discount' : 'Add Sale Qty'} theme="headline_3" />
                  {context.settings.add_scheme_wrt_sale_qty && hasScheme(sale.scheme) ? (
                    <AtomPill
                      text={`Sale Scheme : ${sale.scheme.temp_transaction_scheme_quantity} + ${sale.scheme.temp_transaction_scheme_free_quantity}`}
                      color={themeColors.blueAccentBgSec}
                      fontProperty={SCHEME_FONT}
                    />
                  ) : null}
                </View>
                {lock && context.isRetail && <AtomText text={lock} theme="headline_5" customStyles={styles.locked} />}
                {context.isRetail ? (
                  <View style={fieldRows.block}>
                    <RetailFields sale={sale} inOrder={inOrder} onExplain={setDrawer} />
                  </View>
                ) : (
                  <WholesaleFields
                    sale={sale}
                    inOrder={inOrder}
                    isSchemeOpen={isSchemeOpen}
                    onToggleScheme={unfold(() => setIsSchemeOpen(!isSchemeOpen))}
                    onToggleDiscount={unfold(sale.toggleDiscount)}
                    onCalculate={() => setDrawer('calculator')}
                    onExplain={setDrawer}
                  />
                )}
              </View>
            )}
          </ScrollView>
        </MoleculeWindow>
      )}
      <LineDrawers
        sale={sale}
        open={drawer}
        fromScreen={fromScreen}
        onClose={() => setDrawer(null)}
        onCloseEditor={onClose}
        onFailure={showFailure}
      />
    </>
  );
}

function Replaced({ line, context }: SaleLineState) {
  // The bill as it is once the batches have come, since a colleague may have sold some. Later the press that closes the drawer
  // brings the new line onto it, which would be told of itself.
  const { batches } = line;
  const [read, setRead] = useState({ batches, lines: currentSale().products_sold });
  if (read.batches !== batches) setRead({ batches, lines: currentSale().products_sold });
  const text = batches && replacedText(read.lines, line, context);
  return text ? <HintBand text={text} /> : null;
}

function Footer({ sale, saving }: { sale: SaleLineState; saving: ReturnType<typeof useLineSaving> }) {
  // The digit typed stands first, what it comes to a moment later.
  const { line, context, discountType } = useDeferredValue(sale);
  const business = useAppSelector((state) => state.business.business);
  const detail = useAppSelector((state) => state.addSale.sale_detail);
  const seesMargin = useAppSelector(() => isPermissionAllowed('sale_margin_view'));
  const marginOf = (asAmount: boolean) =>
    context.amounts.productProfitMargin(
      line,
      business,
      detail.sale_with_gst,
      detail.sale_bill_discount,
      { type: discountType },
      asAmount,
    );
  const [percent, rupees] = [marginOf(false), marginOf(true)];
  const text = `${percent ? `${percent}%` : '-'}${rupees ? `  (${INR(rupees)})` : ''}`;
  return (
    <>
      {!sale.isEditing && <Replaced {...sale} />}
      <MoleculeMarginFooter
        margin={seesMargin ? { label: 'Item Margin', percent, text } : undefined}
        caption={ovStrings.bills.amount}
        amount={INR(context.amounts.addSaleProductAmount(line)) ?? ''}
        button={{
          title: sale.isEditing ? ovStrings.btn_save : ovStrings.bills.btn_add,
          isLoading: saving.isSaving,
          onPress: saving.save,
        }}
      />
    </>
  );
}

const SCHEME_FONT = { fontTheme: 'headline_5', customStyle: { color: themeColors.secondary } } as const;

const styles = StyleSheet.create({
  settings: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  filling: { flex: 1 },
  content: { flexGrow: 1, paddingBottom: 24 },
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingHorizontal: 16,
    paddingTop: 12,
    paddingBottom: 8,
  },
  locked: { paddingHorizontal: 16, paddingBottom: 8 },
});
