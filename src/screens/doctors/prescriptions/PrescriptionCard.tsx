/*
 * Draws a stored prescription as one pressable row with the doctor, a line of details and the time
 * of the upload. It holds no state: a press anywhere on the row goes to `onPress`, and "View Rx"
 * with its arrow has no handler of its own.
 */
import { StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';
import ChevronRight from 'lucide-react-native/icons/chevron-right';

import type { Prescription } from '@/api/prescriptions';
import { AtomPill } from '@/components/AtomPill';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { listRow } from '@/components/lists/listRow';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

/**
 * A missing mobile number or specialization drops out with its separator, so one of them alone
 * stands without a bar. dayjs formats in the device's time zone on a 24-hour clock: five past two
 * in the afternoon ends in "14:05".
 */
export const PrescriptionCard = ({ prescription, onPress }: { prescription: Prescription; onPress: () => void }) => (
  <AtomPressable onPress={onPress} style={styles.card}>
    <View style={styles.head}>
      <AtomPill text={ovStrings.bills.prescription} color={themeColors.pink} />
      <View style={styles.view}>
        <AtomText text="View Rx" fontProperty={ROW_FONT} customStyles={styles.link} />
        <ChevronRight size={20} color={themeColors.secondary} />
      </View>
    </View>
    <AtomText text={prescription.doctor_name} ellipsis fontProperty={ROW_FONT} />
    <AtomText
      text={[prescription.mobile_no, prescription.specialization_name].filter(Boolean).join(' | ')}
      ellipsis
      theme="headline_5"
    />
    <AtomText text={`Uploaded: ${dayjs(prescription.uploaded_date).format('DD-MMM-YY HH:mm')}`} theme="headline_5" />
  </AtomPressable>
);

const styles = StyleSheet.create({
  card: { ...listRow, gap: 4 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  view: { flexDirection: 'row', alignItems: 'center', marginRight: -5 },
  link: { color: themeColors.secondary },
});
