import { StyleSheet, View } from 'react-native';

import { RowArrow } from '@/components/art/RowArrow';
import { CheckboxInRow } from '@/components/AtomCheckbox';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { CaptionColumns } from '@/components/CaptionColumns';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { TransactionPacksUnits } from '@/components/TransactionPacksUnits';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { customMoment, INR, isPermissionAllowed, readAmount, toNumber } from '@/core/values';
import { useAppSelector } from '@/store';

import type { LineForm } from './saleLine';
import type { SaleLineState } from './useSaleLine';

type Props = { sale: SaleLineState; onSeeAll: () => void };

/** The batch from which the line is billed. The fields below must not move when it arrives. */
export function LineBatch({ sale, onSeeAll }: Props) {
  const { line, isEditing, isLifo } = sale;
  return (
    <View style={styles.block}>
      <View style={styles.title}>
        {isEditing ? (
          <AtomText text="Selected Batch" role="heading" fontProperty={ROW_FONT} />
        ) : (
          <AtomPressable
            role="checkbox"
            aria-checked={!isLifo}
            aria-label="Expiring Batch First"
            isPlain
            onPress={sale.toggleOrder}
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
      <View style={styles.batch}>
        {sale.loadFailure !== undefined ? (
          <MoleculeTryAgain message={sale.loadFailure} onTryAgain={sale.loadAgain} />
        ) : line.batch_id !== undefined ? (
          <Batch line={line} />
        ) : line.batches ? (
          <AtomText text={ovStrings.bills.no_batch_found} textAlign="center" />
        ) : sale.isLoading ? (
          <AtomSkeletonLoader type="list" length={2} fixedHeight={BATCH_HEIGHT} />
        ) : null}
      </View>
    </View>
  );
}

function Batch({ line }: { line: LineForm }) {
  const seesMargin = useAppSelector(() => isPermissionAllowed('sale_margin_view'));
  const { batch_purchase_rate, margin } = line;
  return (
    <>
      <View style={styles.line}>
        <AtomText text={line.batch_no} ellipsis fontProperty={ROW_FONT} customStyles={styles.shrinking} />
        <TransactionPacksUnits
          stock_qty_packs={toNumber(line.number_of_packs ?? 0)}
          stock_qty_units={toNumber(line.loose_units ?? 0)}
          fontTheme="headline_4"
          isSemiBold
          isAlignRight
        />
      </View>
      <View style={styles.line}>
        <AtomText
          text={`Expiry Date: ${customMoment(line.batch_expiry_date)?.format('MM/YY') ?? '-'}`}
          fontProperty={{ fontTheme: 'headline_5', customStyle: line.is_expired ? expired : undefined }}
        />
        <AtomText
          text={`${line.medicine_primary_pack || line.batch_primary_pack || '-'} unit(s) per pack`}
          theme="headline_5"
        />
      </View>
      <View style={styles.rates}>
        <CaptionColumns
          isBand
          columns={[
            { caption: 'Mrp Rate', value: INR(line.batch_mrp) ?? '-' },
            ...(seesMargin
              ? [
                  { caption: 'Purc Rate', value: (readAmount(batch_purchase_rate) && INR(batch_purchase_rate)) || '-' },
                  { caption: 'Net Rate', value: INR(line.batch_net_rate) ?? '-' },
                  { caption: 'Margin', value: readAmount(margin) ? `${margin}%` : '-' },
                ]
              : []),
          ]}
        />
      </View>
    </>
  );
}

const BATCH_HEIGHT = 94;
const expired = { color: themeColors.redError, fontFamily: themeFontFamily.semi_bold };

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
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  shrinking: { flexShrink: 1 },
  rates: { marginTop: 6 },
});
