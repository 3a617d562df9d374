import { useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';

import type { APIResponse } from '@/api/fetchAPI';
import { RowArrow } from '@/components/art/RowArrow';
import { AtomPill } from '@/components/AtomPill';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomSkeletonLoader } from '@/components/AtomSkeletonLoader';
import { AtomText, ROW_FONT } from '@/components/AtomText';
import { HintBand } from '@/components/HintBand';
import { MoleculeEmptyList } from '@/components/MoleculeEmptyList';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { useBusy } from '@/core/hooks/useBusy';
import { useLoaded } from '@/core/hooks/useLoaded';
import { useNewestReply } from '@/core/hooks/useNewestReply';
import { useScreenFocus } from '@/core/hooks/useScreenFocus';
import { showFailure, useSuccess } from '@/core/messages';
import { themeColors } from '@/core/theme';
import { getDateFromYYYYMMDD, INR, localDay, type Amount } from '@/core/values';
import { store, useAppSelector } from '@/store';
import type { Identifier } from '@/store/types';
import { KEPT_DAYS, unsavedBills } from '@/store/unsavedBills';

import { DrawerEditDeleteDrafts } from './DrawerEditDeleteDrafts';
import { listRow } from './listRow';

/** A bill that was begun and never saved, as the list shows it. */
type DraftRow = {
  id: Identifier;
  party?: string | null;
  mark?: ReactNode;
  /** The party's number or GSTIN. */
  detail?: string | null;
  invoiceAmount?: Amount | null;
  payable?: Amount | null;
  /** A day, or the moment at which the bill was begun. */
  date?: string | number | null;
};

type Props = {
  type: 'Sale' | 'Purchase';
  load: () => Promise<APIResponse<{ rows: DraftRow[] }>>;
  /** After each successful load. */
  onCount: (count: number) => void;
  /** Reads the bill: what went wrong, or the step that puts it in the place of whatever is being billed. */
  read: (id: Identifier) => Promise<{ failure: string } | { open: () => void }>;
  remove: (id: Identifier) => Promise<{ statusCode: number; message: string }>;
};

const slices = { Sale: 'addSale', Purchase: 'addPurchase' } as const;
const dayText = (date: DraftRow['date']) => (date ? getDateFromYYYYMMDD(localDay(date)) : '-');

/** The drafts of sales or purchases. */
export function DraftList({ type, load, onCount, read, remove }: Props) {
  const countWaiting = (state = store.getState()) => unsavedBills(state, slices[type]).length;
  const loadAll = async () => {
    const reply = await load();
    // On a line without answers a bill is known to nobody but this phone.
    return { ...reply, data: { ...reply.data, hasAll: countWaiting() === 0 } };
  };
  const drafts = useLoaded(loadAll, undefined, { reloadsOnFocus: true });
  // The tapped draft itself, not its place: a reload can put another one there.
  const [chosen, setChosen] = useState<DraftRow>();
  const { rows, hasAll } = drafts.data ?? {};
  // Also when it is the same as before: the bills that were typed meanwhile have counted by themselves.
  const tellCount = useEffectEvent((loaded: number) => onCount(loaded));
  useEffect(() => {
    if (rows) tellCount(rows.length);
  }, [rows]);

  // Whoever leaves the list may be typing another bill when the draft comes.
  const isFocused = useScreenFocus();
  const waiting = useAppSelector(countWaiting);
  const renew = useEffectEvent(() => {
    if (rows && isFocused) void drafts.reload();
  });
  useEffect(() => renew(), [waiting]);

  const opening = useNewestReply();
  const callOff = useEffectEvent(() => opening.forget());
  useEffect(() => {
    if (!isFocused) callOff();
  }, [isFocused]);
  const reopen = ({ id }: DraftRow) =>
    opening.ask(read(id), (draft) => ('failure' in draft ? showFailure(draft.failure) : draft.open()));

  const showSuccess = useSuccess();
  const [isBusy, erase] = useBusy(async ({ id }: DraftRow) => {
    const { statusCode, message } = await remove(id);
    if (statusCode === 200) showSuccess('Draft Successfully Deleted');
    else showFailure(message);
    // Also without an answer it can be gone.
    await drafts.reload();
  });

  return (
    <MoleculeScreen title={`${type} Drafts`} helpSection={false} isLoading={isBusy || opening.isSlow}>
      <AtomText
        text={`Unsaved Drafts will be retained for a period of ${KEPT_DAYS} days from date of creation`}
        fontProperty={ROW_FONT}
        customStyles={styles.notice}
      />
      {rows && !hasAll ? <HintBand text="What was typed last on this phone is not here yet" /> : null}
      {!rows && drafts.failure !== undefined ? <MoleculeTryAgain message={drafts.failure} onTryAgain={drafts.tryAgain} /> : null}
      {!rows && drafts.failure === undefined && drafts.isSlow ? <AtomSkeletonLoader length={5} /> : null}
      <FlatList
        data={rows ?? []}
        ListEmptyComponent={rows && hasAll ? <MoleculeEmptyList text="No Unsaved Drafts" /> : null}
        contentContainerStyle={styles.rows}
        keyExtractor={({ id }) => String(id)}
        renderItem={({ item }) => <DraftCard draft={item} onPress={() => setChosen(item)} />}
      />
      <DrawerEditDeleteDrafts
        heading="Select an Action"
        type={type}
        isModalVisible={chosen !== undefined}
        onCloseModal={() => setChosen(undefined)}
        onUpdate={(isEdit) => {
          setChosen(undefined);
          if (!chosen) return;
          if (isEdit) void reopen(chosen);
          else erase(chosen);
        }}
      />
    </MoleculeScreen>
  );
}

const DraftCard = ({ draft, onPress }: { draft: DraftRow; onPress: () => void }) => (
  <AtomPressable onPress={onPress} style={styles.card}>
    <View style={styles.line}>
      <View style={styles.party}>
        <AtomText text={draft.party || '-'} ellipsis fontProperty={ROW_FONT} customStyles={styles.shrinking} />
        {draft.mark}
      </View>
      <AtomText text={INR(draft.invoiceAmount ?? 0)} fontProperty={ROW_FONT} />
    </View>
    <View style={styles.line}>
      <AtomText text={draft.detail || '-'} ellipsis theme="headline_5" customStyles={styles.shrinking} />
      <AtomText text="Invoice Amt" theme="headline_5" />
    </View>
    <View style={styles.line}>
      <AtomPill text="Unsaved Draft" color={themeColors.yellowLight} fontProperty={pillFont} />
      <AtomText text={`Payable: ${INR(draft.payable ?? 0)}`} theme="headline_5" />
    </View>
    <View style={styles.line}>
      <AtomText text={dayText(draft.date)} theme="headline_5" />
      <RowArrow />
    </View>
  </AtomPressable>
);

const pillFont = { fontTheme: 'headline_5' as const, customStyle: { color: themeColors.darkBrown } };

const styles = StyleSheet.create({
  rows: { flexGrow: 1 },
  notice: { paddingHorizontal: 16, paddingVertical: 12, backgroundColor: themeColors.yellowLight },
  card: { ...listRow, gap: 4 },
  line: { minHeight: 20, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 16 },
  party: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 4 },
  shrinking: { flexShrink: 1 },
});
