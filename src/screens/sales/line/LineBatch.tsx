/*
 * Shows the batch from which a line of the bill is sold, under a title with the order of batches
 * and a way to the full list. LineBatch takes the sale's state and decides between a failure, the
 * batch, an empty notice and a skeleton. Title reports presses back through callbacks, and Batch
 * draws the figures it is given. Neither keeps state of its own, so what is seen follows the sale.
 */
import { StyleSheet, View } from 'react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { CheckboxInRow } from '@/components/AtomCheckbox';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { BatchHead } from '@/components/BatchHead';
import { CaptionColumns } from '@/components/CaptionColumns';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { INR, isPermissionAllowed, rateOrDash, readAmount } from '@/core/values';
import { useAppSelector } from '@/store';

import { packOf, stockForLine, type LineForm } from './saleLine';
import type { SaleLineState } from './useSaleLine';

type Props = { sale: SaleLineState; onSeeAll: () => void };

/** The batch from which the line is billed. The fields below must not move when it arrives. */
export function LineBatch({ sale, onSeeAll }: Props) {
  const { line, loadFailure } = sale;
  // Packs and loose units are worked out from the line together with the sale's context. Batch
  // gets these two figures, not the line's own number_of_packs and loose_units.
  const stock = stockForLine(line, sale.context);
  // By single figures and outside of any condition: only so it is not drawn again with every digit typed.
  const batch = (
    <Batch
      batch_no={line.batch_no}
      batch_expiry_date={line.batch_expiry_date}
      is_expired={line.is_expired}
      number_of_packs={stock.number_of_packs}
      loose_units={stock.loose_units}
      pack={packOf(line)}
      batch_mrp={line.batch_mrp}
      batch_purchase_rate={line.batch_purchase_rate}
      batch_net_rate={line.batch_net_rate}
      margin={line.margin}
    />
  );
  // The order of the cases matters. A failure comes before a batch that the line may still hold,
  // and a batch shows even while loading goes on. A list without a chosen batch means there is
  // none; the skeleton comes only while neither is known.
  return (
    <View style={styles.block}>
      <Title isEditing={sale.isEditing} isLifo={sale.isLifo} onToggle={sale.toggleOrder} onSeeAll={onSeeAll} />
      <View style={styles.batch}>
        {loadFailure !== undefined ? (
          <MoleculeTryAgain message={loadFailure} onTryAgain={sale.loadAgain} />
        ) : line.batch_id !== undefined ? (
          batch
        ) : line.batches ? (
          <AtomText text={ovStrings.bills.no_batch_found} textAlign="center" />
        ) : sale.isLoading ? (
          <AtomSkeletonLoader type="list" length={2} fixedHeight={BATCH_HEIGHT} />
        ) : null}
      </View>
    </View>
  );
}

type TitleProps = { isEditing: boolean; isLifo: boolean; onToggle: () => void; onSeeAll: () => void };

/**
 * While a line is being edited a plain heading takes the place of the checkbox, so the order
 * cannot be switched there. The checkbox shows the opposite of isLifo: false is drawn as checked.
 * "See All" stays in both cases.
 */
function Title({ isEditing, isLifo, onToggle, onSeeAll }: TitleProps) {
  return (
    <View style={styles.title}>
      {isEditing ? (
        <AtomText text="Selected Batch" role="heading" fontProperty={ROW_FONT} />
      ) : (
        <AtomPressable
          role="checkbox"
          aria-checked={!isLifo}
          aria-label="Expiring Batch First"
          isPlain
          onPress={onToggle}
          style={styles.order}
        >
          <CheckboxInRow isChecked={!isLifo} checkBoxCustomStyles={styles.box} />
          <AtomText text="Expiring Batch First" fontProperty={ROW_FONT} />
        </AtomPressable>
      )}
      <AtomPressable onPress={onSeeAll} style={styles.order}>
        <AtomText text="See All" theme="link" fontProperty={ROW_FONT} />
        <RowArrow size={20} color={themeColors.secondary} />
      </AtomPressable>
    </View>
  );
}

type BatchProps = { pack: LineForm['batch_mrp'] } & Pick<
  LineForm,
  | 'batch_no'
  | 'batch_expiry_date'
  | 'is_expired'
  | 'number_of_packs'
  | 'loose_units'
  | 'batch_mrp'
  | 'batch_purchase_rate'
  | 'batch_net_rate'
  | 'margin'
>;

/**
 * What is not taken out by name here goes on to BatchHead. The purchase rate and the margin are
 * taken out, so they reach just the columns that depend on the permission.
 */
function Batch({ pack, batch_purchase_rate, margin, ...batch }: BatchProps) {
  // The check runs inside the selector, so it is made again when the store changes and the columns
  // follow.
  const seesMargin = useAppSelector(() => isPermissionAllowed('sale_margin_view'));
  // Without the permission the MRP is the only column. A margin of 0 or none shows as '-', one of
  // 12.5 as '12.5%'.
  return (
    <>
      <BatchHead {...batch} pack={pack} />
      <View style={styles.rates}>
        <CaptionColumns
          isBand
          columns={[
            { caption: 'Mrp Rate', value: INR(batch.batch_mrp) ?? '-' },
            ...(seesMargin
              ? [
                  { caption: 'Purc Rate', value: rateOrDash(batch_purchase_rate) },
                  { caption: 'Net Rate', value: INR(batch.batch_net_rate) ?? '-' },
                  { caption: 'Margin', value: readAmount(margin) ? `${margin}%` : '-' },
                ]
              : []),
          ]}
        />
      </View>
    </>
  );
}

/**
 * Serves both the skeleton and the minimum height of the block, so that they change together. It
 * may stand below the components because they read it when they render, after the module has run.
 */
const BATCH_HEIGHT = 94;

const styles = StyleSheet.create({
  block: {
    paddingHorizontal: 16,
    paddingBottom: 12,
    borderTopWidth: 8,
    borderBottomWidth: 8,
    borderColor: themeColors.gray2,
  },
  title: { minHeight: 48, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  order: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 4 },
  box: { marginTop: 0, marginRight: 8 },
  batch: { minHeight: BATCH_HEIGHT, justifyContent: 'center' },
  rates: { marginTop: 6 },
});
