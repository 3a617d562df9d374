/*
 * Loads the number series, lets the user tick rows and edit their prefix and sequence, and saves
 * the ticked ones in one request. The loaded rows are shown until the first edit; from then on a
 * full edited copy takes their place. Ticking and typing name a row by its index, and the helpers
 * answer with a new list. A confirmed save leads back once the success message has had its time.
 */
import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { timeOuts } from '@/api/apiEndpoints';
import { getNumberSeries, updateNumberSeries, type NumberSeries } from '@/api/settings';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import { HintBand } from '@/components/HintBand';
import { MoleculeCheckboxGroup } from '@/components/MoleculeCheckboxGroup';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useBackKey } from '@/core/hooks/useBackKey';
import { useBusy } from '@/core/hooks/useBusy';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useStay } from '@/core/hooks/useStay';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { showFailure } from '@/core/messages';
import { ovStrings } from '@/core/strings';
import { textGrowth } from '@/core/textGrowth';
import { themeColors } from '@/core/theme';
import { quickActionBackNavigationSuper } from '@/navigation/navigation';

import { useWayBack } from '../useWayBack';
import { readSequence, tickRow, typeInRow } from './seriesRows';

const texts = ovStrings.more.invoiceInfo;

/** What the next document of each kind is called. */
export function ScrPrefixNumber() {
  const { data, failure, tryAgain } = useLoaded(getNumberSeries, null);
  const [edited, setEdited] = useState<NumberSeries[]>();
  // Empty while loading, and then no row is ticked and the update button is missing as well. After
  // an edit, a list loaded later would no longer show.
  const rows = edited ?? data?.prefixes_sequences ?? [];
  // A ref, for nothing on the screen depends on it: it is read when the user goes back.
  const hasSaved = useRef(false);
  const stay = useStay();
  const goBack = useWayBack();
  useBackKey(quickActionBackNavigationSuper(() => goBack()));
  useEffect(() => void trackMarketingEvent(MarketingEvent.Settings_PrefixesAndSequences_Landed), []);

  const [isSaving, save] = useBusy(async () => {
    const ticked = rows.filter(({ is_selected }) => is_selected);
    if (ticked.length === 0) return showFailure('Please Select At Least 1 Setting');
    // Set before the request, not after the answer: a save whose answer is lost may still have
    // changed the numbers.
    hasSaved.current = true;
    const { statusCode, message } = await updateNumberSeries(ticked);
    // The edited rows stay as they are after a refusal, so the same save can be tried again.
    if (statusCode !== 200) return showFailure(message);
    void trackMarketingEvent(MarketingEvent.Settings_PrefixesAndSequences_Updated);
    // Leads back just when `stay` answers true; otherwise the screen does nothing more.
    if (await stay(timeOuts.successNavigationTimeout, 'Updated Successfully')) goBack();
  });

  // The failure and the placeholders both stand in for a first list that is missing. Once there is
  // data, neither is shown, and the rows stay. Taps are "handled" so that a checkbox reacts to the
  // first tap while the keyboard is open.
  return (
    <MoleculeScreen
      title={texts.prefixes_and_sequence}
      helpSection={false}
      // Whoever asked must learn of a new number whichever way leads back.
      onBackPress={() => goBack(hasSaved.current)}
      bottomButton={
        rows.some(({ is_selected }) => is_selected)
          ? { title: ovStrings.btn_update, isLoading: isSaving, onPress: save }
          : undefined
      }
    >
      <HintBand text={texts.prefix_number_text} />
      {failure && !data ? <MoleculeTryAgain message={failure} onTryAgain={tryAgain} /> : null}
      {!failure && !data ? <AtomSkeletonLoader type="list" length={8} /> : null}
      <ScrollView keyboardShouldPersistTaps="handled">
        {rows.map((row, index) => (
          <SeriesRow
            key={row.name ?? index}
            row={row}
            onTick={() => setEdited(tickRow(rows, index))}
            onType={(changes) => setEdited(typeInRow(rows, index, changes))}
          />
        ))}
      </ScrollView>
    </MoleculeScreen>
  );
}

/**
 * `onType` gets just the members that changed. The row doesn't know its index; the screen adds it.
 */
type RowProps = { row: NumberSeries; onTick: () => void; onType: (changes: Partial<NumberSeries>) => void };

/**
 * A series without `prefix_key` keeps an empty, disabled field that is hidden from screen readers,
 * so the sequence fields still line up. The sequence is stored as a number: typing "0042" gives
 * 42, and clearing the field gives null.
 */
const SeriesRow = ({ row, onTick, onType }: RowProps) => (
  <View role="group" aria-label={row.name} style={styles.row}>
    {/* The fields stand beside what can be pressed, or a tap into them would flip the tick. */}
    <MoleculeCheckboxGroup inpLabel={row.name} isChecked={row.is_selected} onPress={onTick} containerStyles={styles.name} />
    <View style={styles.fields}>
      <View aria-hidden={!row.prefix_key} style={styles.prefix}>
        <AtomTextGroupInput
          inpPlaceholder={row.prefix_key ? 'Prefix' : undefined}
          inpKeyboardType="default"
          isDisabled={!row.prefix_key}
          marginBottom={0}
          inpValue={row.prefix_value}
          onChangeText={(prefix_value) => onType({ prefix_value })}
        />
      </View>
      <View style={styles.sequence}>
        <AtomTextGroupInput
          inpPlaceholder="Seq"
          decimals={0}
          marginBottom={0}
          inpValue={row.seq_value}
          onChangeText={(text) => onType({ seq_value: readSequence(text) })}
        />
      </View>
    </View>
  </View>
);

/**
 * With `textGrowth` at 1 a row needs 120 for the name, 8 for the gap, 196 for the fields (104 + 8
 * + 84) and 32 for the padding, 356 in all: it fits on one line at 360 and wraps at 320. On a
 * shared line the name takes 99 of 100 parts of the spare room.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    // On a small phone the fields go below the name.
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 8,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.gray2,
  },
  // The fields grow where they have a line of their own.
  name: { flexGrow: 99, flexShrink: 1, flexBasis: 120 * textGrowth, width: 'auto', minHeight: 56, alignItems: 'center' },
  fields: { flexGrow: 1, flexDirection: 'row', gap: 8 },
  prefix: { flexGrow: 1, width: 104 },
  sequence: { width: 84 },
});
