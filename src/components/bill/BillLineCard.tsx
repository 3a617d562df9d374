/*
 * Draws one billed product as a card: its head, a tinted band with the facts of the batch, a
 * second row with the caller's figures, then a note and a result where there are any. Both rows go
 * through `Figures`, so they share their column widths. The figures and the result arrive as
 * finished text and are not calculated here. The card's own state is whether its options are open;
 * a choice there closes them and is handed to the caller's `edits`.
 */
import { useState, type ReactNode } from 'react';
import { StyleSheet, View, type TextStyle } from 'react-native';

import { AtomText, type FontProperty } from '@/components/AtomText';
import { ProductHead } from '@/components/ProductHead';
import { TagRack } from '@/components/TagRack';
import { themeColors, themeFontFamily } from '@/core/theme';
import { INR, type Amount } from '@/core/values';

import { DrawerEditDelete } from './DrawerEditDelete';
import { expiryOf } from './expiry';
import { LinePencil } from './LinePencil';

/**
 * Any part may be missing. The band then shows an empty batch number, or a pack of "1 x " with
 * nothing after it, and the label of the pencil ends after "of".
 */
type BilledBatch = {
  medicine_name?: string;
  medicine_company_name?: string;
  medicine_is_verified?: boolean | null;
  front_medicine_image_url?: string | null;
  back_medicine_image_url?: string | null;
  prescription_type?: string | null;
  stock_location?: string | null;
  batch_no?: string | null;
  batch_primary_pack?: Amount;
  batch_expiry_date?: string | null;
  batch_mrp?: Amount;
};

/**
 * The label is also the React key within its row, so two figures of one row need different labels.
 */
export type LineFigure = {
  label: string;
  value?: string;
  valueStyle?: TextStyle;
  /** The grey line under the value. */
  note?: string | false;
  /** Beside the note. */
  mark?: ReactNode;
};

/**
 * `isLoss` alone picks the colours: yellow behind a red amount for a loss, green for the rest. The
 * text of `value` and `amount` is not looked at, so the caller has to keep the three in agreement.
 */
export type LineResult = {
  label: string;
  value: string;
  /** After the value, in its own colour. */
  amount?: string;
  isLoss: boolean;
};

type Props = {
  line: BilledBatch;
  /** Four: the quantity, two that differ between bills, and the amount. */
  figures: LineFigure[];
  /** What else the line does. */
  note?: string | false;
  /** What the line earns, for those who may see it. */
  result?: LineResult | false;
  /**
   * Leaves out the line at the bottom that parts a card from the next one, and gives slightly more
   * room below instead.
   */
  isLast?: boolean;
  /** A press on the product's picture shows it large. */
  opensPicture?: boolean;
  /** None on a bill that is only looked at. */
  edits?: { onEdit: () => void; onDelete: () => void };
};

/** One line of a sale or a purchase. */
export function BillLineCard({ line, figures, note, result, isLast, opensPicture, edits }: Props) {
  // Held by each card for itself, so opening the options of one line does not draw the others
  // again.
  const [areOptionsOpen, setOptionsOpen] = useState(false);
  // Gives both the text and its style, which go into the band together.
  const expiry = expiryOf(line.batch_expiry_date);
  // Each way out of the options passes here. Dismissing them gives no `act`, so they just close; a
  // choice closes them first and then runs `onEdit` for true or `onDelete` for false. The drawer
  // is mounted only while it is open, so each opening starts it afresh.
  const closeAnd = (act?: () => void) => {
    setOptionsOpen(false);
    act?.();
  };
  return (
    <View style={isLast ? styles.last : styles.card}>
      <ProductHead
        product={line}
        isCard
        opensPicture={opensPicture}
        action={
          edits && <LinePencil label={`Batch Options of ${line.medicine_name ?? ''}`} onPress={() => setOptionsOpen(true)} />
        }
      >
        <TagRack location={line.stock_location} />
      </ProductHead>
      <Figures
        isBand
        figures={[
          { label: 'Batch no', value: line.batch_no ?? '' },
          { label: 'Pack', value: `1 x ${line.batch_primary_pack ?? ''}` },
          { label: 'Expiry', value: expiry.text, valueStyle: expiry.style },
          { label: 'Mrp', value: INR(line.batch_mrp) },
        ]}
      />
      <Figures figures={figures} />
      {note ? <AtomText text={note} theme="headline_7" customStyles={styles.lineNote} /> : null}
      {result ? <Result {...result} /> : null}
      {edits && areOptionsOpen ? (
        <DrawerEditDelete
          heading="Batch Options"
          isModalVisible
          onCloseModal={() => closeAnd()}
          onUpdate={(isEdit) => closeAnd(isEdit ? edits.onEdit : edits.onDelete)}
        />
      ) : null}
    </View>
  );
}

/**
 * The position of a figure picks its column, and `columns` has four entries: a fifth figure would
 * get no width. Their widths come to 25 + 25 + 23 + 20 = 93 percent, and the last column grows
 * into what is left. In the band the first column is fixed at 25 percent, so a long batch number
 * is cut to one line there; the first figure of the other row may grow beyond that, and the row
 * wraps when its columns no longer fit.
 */
const Figures = ({ figures, isBand }: { figures: LineFigure[]; isBand?: boolean }) => (
  <View style={[styles.row, isBand && styles.band]}>
    {figures.map(({ label, value, valueStyle, note, mark }, index) => (
      <View key={label} style={index === 0 && !isBand ? styles.quantity : columns[index]}>
        <AtomText text={label} theme="headline_5" />
        <AtomText text={value} numberOfLines={1} theme="headline_7" customStyles={valueStyle} />
        {note || mark ? (
          <View style={styles.note}>
            <AtomText text={note} theme="headline_5" />
            {mark}
          </View>
        ) : null}
      </View>
    ))}
  </View>
);

const resultFont: FontProperty = { fontTheme: 'headline_7' };

/**
 * The label takes the free width and pushes the value and the amount to the right edge.
 */
const Result = ({ label, value, amount, isLoss }: LineResult) => (
  <View style={[styles.result, isLoss ? styles.loss : styles.profit]}>
    <AtomText text={label} fontProperty={resultFont} customStyles={styles.resultLabel} />
    <AtomText text={value} fontProperty={resultFont} />
    <AtomText
      text={amount}
      fontProperty={resultFont}
      customStyles={{
        color: isLoss ? themeColors.red : themeColors.greenDark,
        fontFamily: themeFontFamily.semi_bold,
      }}
    />
  </View>
);

const styles = StyleSheet.create({
  card: { paddingBottom: 12, borderBottomWidth: 1, borderBottomColor: themeColors.gray8 },
  last: { paddingBottom: 16 },
  row: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: 8, paddingHorizontal: 8, paddingVertical: 6 },
  // As wide as its words, on a small phone too.
  quantity: { minWidth: '25%', paddingRight: 8 },
  band: { borderRadius: 6, backgroundColor: themeColors.gray7 },
  note: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  lineNote: { marginHorizontal: 16, paddingVertical: 4 },
  result: {
    minHeight: 28,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    marginTop: 4,
    marginHorizontal: 8,
    paddingHorizontal: 8,
    borderRadius: 6,
  },
  resultLabel: { flex: 1, fontFamily: themeFontFamily.regular },
  profit: { backgroundColor: themeColors.greenLightBackground },
  loss: { backgroundColor: themeColors.yellowBg },
});

// The same in both rows, so that the eye runs down them. An amount that needs more takes more: it is never cut.
const columns = [
  { width: '25%', paddingRight: 4 },
  { minWidth: '25%', paddingRight: 4 },
  { minWidth: '23%', paddingRight: 4 },
  { minWidth: '20%', flexGrow: 1, alignItems: 'flex-end' },
] as const;
