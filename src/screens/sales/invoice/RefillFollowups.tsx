/*
 * Lists the medicines due for a refill, each with its picture tile, name, company, composition,
 * next date and order size, and closes with a disclaimer. It keeps no state and draws the list in
 * the order given. Most fields may be absent: names fall back to an empty string before
 * formatting, facts to a dash, and the quantity to 0.
 */
import { StyleSheet, View } from 'react-native';

import type { RefillFollowup } from '@/api/saleInvoices';
import { AtomText, NOTE_FONT, ROW_FONT } from '@/components/AtomText';
import { listRow } from '@/components/lists/listRow';
import { ProductTile } from '@/components/ProductTile';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { getDateFromYYYYMMDD, toTitleCase } from '@/core/values';

/**
 * Shared by the values of the facts, which so stand out from their labels in the note font.
 */
const text = { fontTheme: 'headline_4' as const };

/**
 * The test is for any empty value, not just undefined, so a composition passed as an empty string
 * also shows "-". The order size never gets there: a missing quantity already reads "0 packs".
 */
const Fact = ({ label, value }: { label: string; value?: string }) => (
  <View style={styles.fact}>
    <AtomText text={label} fontProperty={NOTE_FONT} />
    <AtomText text={value || '-'} fontProperty={text} />
  </View>
);

/** The medicines that the customer will need again, and when. */
export const RefillFollowups = ({ followups }: { followups: RefillFollowup[] }) => (
  <View>
    <AtomText
      role="heading"
      text={ovStrings.bills.next_medicine}
      fontProperty={{ fontTheme: 'headline_3' }}
      customStyles={styles.head}
    />
    {followups.map((followup, index) => (
      <View key={index} style={styles.row}>
        <ProductTile product={followup} />
        <View style={styles.texts}>
          <View style={styles.name}>
            <AtomText text={toTitleCase(followup.medicine_name ?? '')} fontProperty={ROW_FONT} customStyles={styles.shrinking} />
            <TagMedicineVerified isVerified={followup.medicine_is_verified} />
          </View>
          <AtomText text={toTitleCase(followup.medicine_company_name ?? '')} fontProperty={NOTE_FONT} />
          <Fact label="Composition" value={followup.composition_name ?? ''} />
          <View style={styles.facts}>
            <Fact label="Followup on or before" value={getDateFromYYYYMMDD(followup.next_refill_date ?? '')} />
            <Fact label="Next Order Size" value={`${followup.next_refill_quantity_in_units ?? 0} packs`} />
          </View>
        </View>
      </View>
    ))}
    <AtomText text={`NOTE: ${ovStrings.bills.disclaimer}`} fontProperty={NOTE_FONT} customStyles={styles.note} />
  </View>
);

/**
 * The text column takes the width beside the tile, and within it a long medicine name shrinks and
 * wraps so that the verified tag keeps its place. The two facts below grow from their own widths
 * to fill their row.
 */
const styles = StyleSheet.create({
  head: { padding: 16, paddingBottom: 4 },
  row: { ...listRow, flexDirection: 'row', gap: 12, paddingVertical: 16 },
  texts: { flex: 1, gap: 4 },
  name: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  shrinking: { flexShrink: 1 },
  facts: { flexDirection: 'row', gap: 12 },
  fact: { flexGrow: 1 },
  note: { padding: 16, backgroundColor: themeColors.grayBackground },
});
