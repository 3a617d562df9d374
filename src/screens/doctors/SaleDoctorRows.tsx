/*
 * Shows two rows on the bill of a sale, one for the doctor and one for the prescription. Both
 * follow the sale in the store, so a doctor picked on the search screen appears here without being
 * passed back to these rows. The prescription row also watches for a prescription not yet sent,
 * and opens its drawer only after its checks have passed. The one local state is the current
 * opening of that drawer.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { LucideIcon } from 'lucide-react-native';
import FileText from 'lucide-react-native/icons/file-text';
import Stethoscope from 'lucide-react-native/icons/stethoscope';

import { RowArrow } from '@/components/art/RowArrow';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { showFailure } from '@/core/messages';
import { changeSale, currentSale } from '@/core/sales/changeSale';
import { STILL_SAVING, useUnsent } from '@/core/sales/unsentPrescriptions';
import { ovStrings } from '@/core/strings';
import { themeColors, themeFontFamily } from '@/core/theme';
import { openRoute } from '@/navigation/navigation';
import { SalesScreens } from '@/navigation/routes';
import { useAppSelector } from '@/store';

import { hasPrescription } from './prescriptions/openBill';
import { SelectPrescription } from './prescriptions/SelectPrescription';

/**
 * Serves both the row and its edit link, and tells the search that the sale asked.
 */
const searchDoctor = () => openRoute(SalesScreens.ScrSearchDoctor, { fromScreen: SalesScreens.ScrAddSales });

/** Some names were entered with a title. */
const withTitle = (name = '') => (name === '' || name.includes('Dr') ? name : `Dr ${name}`);

/** Who prescribed what is billed. */
function AddSaleDoctorDetails() {
  const { doctor_id, doctor_name } = useAppSelector(({ addSale }) => addSale.doctor_detail);
  // A missing id becomes NaN and an id of 0 stays 0, and both mean no doctor. Removing him empties
  // `doctor_detail`, so the row falls back to the offer to add one.
  const hasDoctor = Boolean(Number(doctor_id));
  return (
    <View>
      <AtomPressable onPress={searchDoctor} style={[styles.row, hasDoctor && styles.roomForLinks]}>
        <RowIcon icon={Stethoscope} />
        <AtomText
          text={hasDoctor ? withTitle(doctor_name) : ovStrings.bills.add_doctor}
          ellipsis
          customStyles={[styles.text, hasDoctor && styles.strong]}
        />
        <RowArrow />
      </AtomPressable>
      {/* Beside the row and not in it: a press does one thing only. */}
      {hasDoctor && (
        <View style={styles.links}>
          <AtomText text={ovStrings.edit} fontProperty={ROW_FONT} customStyles={styles.link} onPress={searchDoctor} />
          <AtomText
            text={ovStrings.remove}
            fontProperty={ROW_FONT}
            customStyles={styles.link}
            onPress={() => changeSale({ doctor_detail: {} })}
          />
        </View>
      )}
    </View>
  );
}

/** `isAttached`: what was attached at the opening, which the drawer itself may change. */
type Opening = { isAttached: boolean };

/** The prescription of the bill. It needs a customer: it would be nobody's. */
function AddSalePrescriptionDetails() {
  const { bills } = ovStrings;
  // Follows the store and serves the text of the row; the drawer gets the value held in `opening`
  // instead.
  const isAttached = useAppSelector(({ addSale }) => hasPrescription(addSale));
  // An object and not a boolean, because each opening needs an identity of its own for `onClose`
  // to compare.
  const [opening, setOpening] = useState<Opening | null>(null);
  const unsent = useUnsent();
  const open = () => {
    // Read at the press, so that the checks see the sale as it is then.
    const sale = currentSale();
    if (!Number(sale.customer_detail.customer_id)) showFailure('Please Select a Customer ');
    else if (unsent?.isSending) showFailure(STILL_SAVING);
    else {
      // An unsent prescription may belong to another bill. With one waiting for record 7 while
      // record 9 is open, the drawer opens as if nothing were attached. Both ids are made numbers,
      // so that '7' and 7 are the same record.
      const isOther = unsent && Number(unsent.record_id) !== Number(sale.record_id);
      setOpening({ isAttached: hasPrescription(sale) && !isOther });
    }
  };
  // The states of an unsent prescription go before the attached one in the text, so a bill that
  // has a prescription still says when one is being saved or is waiting.
  return (
    <>
      <AtomPressable onPress={open} style={styles.row}>
        <RowIcon icon={FileText} />
        <AtomText
          text={
            unsent?.isSending
              ? 'Saving Prescription'
              : unsent
                ? 'Prescription is not saved yet'
                : isAttached
                  ? 'View & Edit Prescription'
                  : bills.upload_prescription
          }
          customStyles={[styles.text, styles.strong, styles.link]}
        />
      </AtomPressable>
      {opening && (
        <SelectPrescription
          show_prescription={opening.isAttached}
          // A late reply of a closed drawer must not close the next one.
          onClose={() => setOpening((now) => (now === opening ? null : now))}
        />
      )}
    </>
  );
}

/**
 * The prop is renamed with a capital, because JSX takes a lower-case name for a built-in element.
 */
const RowIcon = ({ icon: Icon }: { icon: LucideIcon }) => <Icon size={24} color={themeColors.gray4} />;

/** What a pharmacy's bill says of the treatment. */
export const DoctorAndPrescription = () => (
  <View style={styles.block}>
    <AddSaleDoctorDetails />
    <View style={styles.line} />
    <AddSalePrescriptionDetails />
  </View>
);

/**
 * The links are placed at 52 from the left to stand under the name: 16 of padding, 24 of icon and
 * 12 of gap. They take no room of their own, so `roomForLinks` adds it at the bottom of the row; a
 * change to one needs the other checked.
 */
const styles = StyleSheet.create({
  block: {
    marginBottom: 16,
    borderTopWidth: 8,
    borderBottomWidth: 8,
    borderColor: themeColors.gray2,
  },
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16 },
  text: { flex: 1 },
  strong: { fontFamily: themeFontFamily.semi_bold },
  link: { color: themeColors.secondary },
  roomForLinks: { paddingTop: 8, paddingBottom: 40 },
  links: { position: 'absolute', left: 52, bottom: 10, flexDirection: 'row', gap: 32 },
  line: { height: 1, marginHorizontal: 16, backgroundColor: themeColors.gray2 },
});
