/*
 * Holds the pieces that an import screen puts together around a file: the distributor it belongs
 * to, the area to press for choosing it, and the notice shown while its names are being mapped.
 * They keep no state and start nothing themselves; the press handler and the seconds left come
 * from the owner, which has to pass a new number for the clock to move. A distributor may be
 * incomplete: a missing or empty name or GSTIN shows as "-", while a missing district takes its
 * whole line away, pin included.
 */
import { StyleSheet, View } from 'react-native';
import FileUp from 'lucide-react-native/icons/file-up';
import MapPin from 'lucide-react-native/icons/map-pin';

import { AtomLoader } from '@/components/AtomLoader';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { PartyTile } from '@/components/party/PartyTile';
import { TagMedicineVerified } from '@/components/TagMedicineVerified';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { getInitialLetters } from '@/core/values';
import type { Distributor } from '@/store/distributor';

import { minutesAndSeconds } from './useMappingCountdown';

/** Whose file it is. */
export const CsvDistributor = ({ distributor }: { distributor: Partial<Distributor> }) => (
  <View style={styles.block}>
    <AtomText text={ovStrings.parties.distributor} theme="headline_5" customStyles={styles.muted} />
    <View style={styles.distributor}>
      <PartyTile initials={getInitialLetters(distributor.distributor_name) ?? ''} />
      <View style={styles.names}>
        <View style={styles.line}>
          <AtomText
            text={distributor.distributor_name || '-'}
            numberOfLines={2}
            fontProperty={ROW_FONT}
            customStyles={styles.shrinking}
          />
          <TagMedicineVerified isVerified={distributor.is_verified} />
        </View>
        {distributor.district_name ? (
          <View style={styles.line}>
            <MapPin size={12} color={themeColors.gray4} />
            <AtomText text={distributor.district_name} theme="headline_5" customStyles={styles.muted} />
          </View>
        ) : null}
        <AtomText text={distributor.distributor_gstin || '-'} theme="headline_5" customStyles={styles.muted} />
      </View>
    </View>
  </View>
);

/**
 * The area is a single pressable, so a tap on the icon, on either text or on the space between
 * them does the same. It only reports the press; picking a file and dealing with a failed pick are
 * left to the owner.
 */
export const AttachArea = ({ onPress }: { onPress: () => void }) => (
  <AtomPressable onPress={onPress} style={styles.attach}>
    <AtomText text={ovStrings.parties.tap_the_icon} theme="headline_4" textAlign="center" customStyles={styles.muted} />
    <View style={styles.circle}>
      <FileUp size={40} strokeWidth={1.5} color={themeColors.secondary} />
    </View>
    <AtomText text={ovStrings.parties.tap_here} fontProperty={ROW_FONT} textAlign="center" />
  </AtomPressable>
);

/** `left` is in seconds. */
export const MappingInProgress = ({ left }: { left: number }) => (
  <View style={styles.waiting}>
    <View style={styles.line}>
      <AtomLoader notFullScreen />
      <AtomText role="status" text="Mapping in Progress" fontProperty={{ fontTheme: 'headline_3' }} />
    </View>
    <AtomText text="Please Revisit this Page to Proceed" theme="headline_4" textAlign="center" />
    <AtomText role="timer" text={minutesAndSeconds(left)} fontProperty={{ fontTheme: 'headline_1' }} marginTop={16} />
    <AtomText text="Estimated Time Left" theme="headline_5" customStyles={styles.muted} />
  </View>
);

/**
 * `names` takes the width that the tile leaves, and `shrinking` lets a long distributor name give
 * way inside it, so that the verified tag keeps its place on the line. In `circle` the radius of
 * 48 is half of 96, which makes it round; a change of size needs both numbers changed.
 */
const styles = StyleSheet.create({
  block: { gap: 8, paddingHorizontal: 16, paddingVertical: 12, borderTopWidth: 8, borderTopColor: themeColors.gray2 },
  distributor: { flexDirection: 'row', gap: 12 },
  names: { flex: 1, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  shrinking: { flexShrink: 1 },
  muted: { color: themeColors.gray4 },
  attach: {
    alignItems: 'center',
    gap: 16,
    marginHorizontal: 16,
    marginVertical: 8,
    padding: 24,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: themeColors.gray3,
    borderRadius: 12,
  },
  circle: {
    width: 96,
    height: 96,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 48,
    backgroundColor: themeColors.blueAccentBgSec,
  },
  waiting: { alignItems: 'center', gap: 4, padding: 24 },
});
