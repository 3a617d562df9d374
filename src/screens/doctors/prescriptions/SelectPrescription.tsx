/*
 * Lets the user view, upload, change, attach and detach the prescriptions of the person on a bill.
 * `SelectPrescription` freezes the bill on opening and shows either its attached prescription or
 * the person's history, where a row or the upload button leads on to the viewer. Pages that are
 * not saved yet lie outside these components, under bill and person, and take precedence over
 * stored ones when a prescription is opened again. Saving and deleting go through
 * `usePrescriptionChanges`, whose `onDone` decides whether to close or to return to the list.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';
import Upload from 'lucide-react-native/icons/upload';

import { getPrescriptionHistory, getPrescriptionPages, type Prescription, type StoredPages } from '@/api/prescriptions';
import { AtomDateRangePicker } from '@/components/AtomDateRangePicker';
import { MoleculeWindow } from '@/components/MoleculeWindow';
import { RoundButton } from '@/components/RoundButton';
import { SearchList } from '@/components/search/SearchList';
import { useIsDrawn } from '@/core/hooks/useIsShown';
import { useLatest } from '@/core/hooks/useLatest';
import { useLoaded } from '@/core/hooks/useLoaded';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { lastDays, useDays } from '@/core/hooks/useToday';
import { showFailure } from '@/core/messages';
import { currentSale } from '@/core/sales/changeSale';
import { keepUnsent, personOf, STILL_SAVING, unsentOf, unsentPages } from '@/core/sales/unsentPrescriptions';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import { localDay } from '@/core/values';
import type { SaleState } from '@/store/addSale';
import type { Identifier } from '@/store/types';

import { attachPrescription, detachPrescription } from './openBill';
import { PrescriptionCard } from './PrescriptionCard';
import { EUploadPrescriptionModes, ScrUploadPrescription, type SaleNames } from './ScrUploadPrescription';
import { usePrescriptionChanges } from './usePrescriptionChanges';

type Props = {
  /** Opens the prescription of the bill; otherwise all that its patient has. */
  show_prescription: boolean;
  /** Not as it is now, but as it was for somebody else. */
  formerBill?: SaleState;
  onClose: () => void;
  /** A save that fails after the drawer was closed. */
};
type OpenProps = Omit<Props, 'show_prescription' | 'formerBill'> & { bill: SaleState; names: SaleNames };

/** The prescriptions of the person whom the open bill is for. */
export function SelectPrescription({ show_prescription, formerBill, ...props }: Props) {
  // The bill can change beneath, and a late reply must know for whom it was asked.
  const [bill] = useState(formerBill ?? currentSale);
  // Taken from the frozen bill, so the titles keep naming the person for whom the drawer was
  // opened.
  const names = {
    customer_name: bill.customer_detail.customer_name,
    patient_name: bill.patient_detail.patient_name,
    sale_invoice_no: bill.sale_detail.sale_invoice_no,
  };
  // Both branches get the same bill, which is also the key under which unsaved pages are kept.
  return show_prescription ? (
    <AttachedPrescription bill={bill} names={names} {...props} />
  ) : (
    <PrescriptionHistory bill={bill} names={names} {...props} />
  );
}

type Changes = ReturnType<typeof usePrescriptionChanges>;
type StoredProps = Omit<Parameters<typeof ScrUploadPrescription>[0], 'uploaded_records' | 'onKeep' | 'onSave' | 'onDeleteRx'> & {
  record_id: Identifier;
  bill: SaleState;
  /** Its pages, where they are known already. */
  given?: Partial<StoredPages>;
  /**
   * Comes from the parent, so a request and its busy state outlive a new mount of the viewer.
   */
  changes: Changes;
};

/**
 * Has the form of a successful reply, so that `useLoaded` can finish without a request when the
 * pages are known.
 */
const NO_PAGES = { statusCode: 200, message: '', data: {} };

/** A stored prescription, with the changes that could not be saved yet. */
function StoredPrescription({ record_id, bill, given, changes, mode, ...viewer }: StoredProps) {
  // Read once, on mounting. `onKeep` changes the kept pages with each edit, and reading them again
  // would mix those edits into what counts as the starting point. An entry without pages is
  // ignored.
  const [unsent] = useState(() => {
    const { pages: records = [], as_read } = unsentPages(bill, record_id) ?? {};
    return records.length > 0 ? { records, as_read } : undefined;
  });
  // Unsaved pages win over those from the list, which would hide the user's changes.
  const known = unsent ?? given;
  const { data, failure, tryAgain } = useLoaded(async (id) => (known ? NO_PAGES : getPrescriptionPages(id)), record_id);
  // `as_read` is taken from the same source as the pages and goes back with each save or delete,
  // so the two must not be mixed from different sources.
  const { records = [], as_read } = known ?? data ?? {};
  const { viewAttachedPrescription, editAttachedPrescription, editSelectedPrescription } = EUploadPrescriptionModes;
  // Unsaved pages open in the edit mode of the same kind, where "Save Rx" is at hand.
  const editMode = mode === viewAttachedPrescription ? editAttachedPrescription : editSelectedPrescription;
  return (
    <ScrUploadPrescription
      {...viewer}
      mode={unsent ? editMode : mode}
      uploaded_records={known || data ? records : undefined}
      failure={failure}
      onTryAgain={tryAgain}
      is_loading={changes.isBusy || (!known && !data && failure === undefined)}
      onKeep={(pages) => keepUnsent(bill, record_id, { pages, as_read })}
      onSave={(pages) => changes.save(pages, { record_id, as_read })}
      onDeleteRx={() => changes.remove({ record_id, as_read })}
    />
  );
}

function AttachedPrescription({ bill, names, onClose, ...props }: OpenProps) {
  const record_id = bill.record_id ?? 0;
  const isDrawn = useIsDrawn();
  const changes = usePrescriptionChanges({
    bill,
    ...props,
    // Closed by now, it may have been opened again.
    onDone: () => isDrawn() && onClose(),
  });
  // The key goes up when a stored prescription has to be read again. By then its unsaved pages are
  // forgotten, so the new mount loads the stored ones.
  return (
    <StoredPrescription
      key={changes.opening}
      mode={EUploadPrescriptionModes.viewAttachedPrescription}
      bill={bill}
      record_id={record_id}
      changes={changes}
      sale_details={names}
      onClose={onClose}
      onAttachtoSale={() => {
        // Takes the prescription off the bill, if that still has it, but does not delete it.
        detachPrescription(record_id);
        onClose();
      }}
    />
  );
}

/**
 * A prescription reopened from unsaved pages has just its id; one from the list brings its pages
 * along.
 */
type Viewed = Pick<Prescription, 'record_id' | 'record_image_urls' | 'as_read'> | { isNew: true };

function PrescriptionHistory({ bill, names, onClose, ...props }: OpenProps) {
  const [days, chooseDays] = useDays((today) => lastDays(today, 1, 'month'));
  // Whole days, as the field shows them.
  const from_date = dayjs(days.from_date).toISOString();
  // The end of the day, as midnight would leave out what was uploaded during the last day.
  const to_date = dayjs(days.to_date).endOf('day').toISOString();
  const search = usePickerSearch(
    (search_text) => getPrescriptionHistory({ ...personOf(bill), from_date, to_date, search_text }),
    { scope: `${from_date} ${to_date}` },
  );
  // A reply can arrive many renders after its request, so `onDone` reaches the current search
  // through this.
  const latestSearch = useLatest(search);
  // Starts with the pages left unsaved for this bill and person, if there are any: a new
  // prescription if they have no id, otherwise the stored one.
  const [viewed, setViewed] = useState<Viewed | null>(() => {
    const unsent = unsentOf(bill);
    if (!unsent) return null;
    return unsent.record_id === undefined ? { isNew: true } : { record_id: unsent.record_id };
  });
  const latestViewed = useLatest(viewed);
  const view = (next: Viewed) => {
    // Opened now it would take the pages on their way for new ones.
    const isSending = unsentPages(bill, 'isNew' in next ? undefined : next.record_id)?.isSending;
    if (isSending) showFailure(STILL_SAVING);
    else setViewed(next);
  };

  const changes = usePrescriptionChanges({
    bill,
    ...props,
    // `viewed` is the value from the render in which the save began. If the user has since gone
    // back or opened another row, the latest value is a different one, and the reply merely
    // refreshes the list.
    onDone: (isOver) => {
      // Whoever has gone on meanwhile stays where he is.
      const isThere = latestViewed.current === viewed;
      // A new prescription or the bill's own ends the visit; a change to another one leads back to
      // the list.
      if (isOver && isThere) return onClose();
      if (isThere) setViewed(null);
      latestSearch.current.searchAgain();
    },
  });

  // The empty list means that there is nothing to wait for, so the upload area shows at once.
  // `save` without a second argument creates a prescription.
  if (viewed && 'isNew' in viewed) {
    return (
      <ScrUploadPrescription
        sale_details={names}
        is_loading={changes.isBusy}
        mode={EUploadPrescriptionModes.uploadNewPrescription}
        uploaded_records={unsentPages(bill)?.pages ?? []}
        onKeep={(pages) => keepUnsent(bill, undefined, { pages })}
        onClose={() => setViewed(null)}
        onSave={(pages) => changes.save(pages)}
      />
    );
  }
  if (viewed) {
    const { record_id, record_image_urls: records, as_read } = viewed;
    // The list's pages serve while `opening` is 0. Once it is 1 or more they may be outdated, so
    // `given` stays undefined and the pages are fetched.
    return (
      <StoredPrescription
        key={changes.opening}
        sale_details={names}
        mode={EUploadPrescriptionModes.viewSelectedPrescription}
        bill={bill}
        record_id={record_id}
        given={records && changes.opening === 0 ? { records, as_read } : undefined}
        changes={changes}
        onClose={onClose}
        onAttachtoSale={() => {
          // Leaves the open bill as it is if that has since changed person or got a prescription;
          // the drawer closes either way.
          attachPrescription(record_id, bill);
          onClose();
        }}
      />
    );
  }

  const none = 'No Prescriptions Found';
  return (
    <MoleculeWindow
      title={`Prescription for '${names.patient_name || names.customer_name || ''}'`}
      onClose={onClose}
      bottomBar={
        <View style={styles.range}>
          <AtomDateRangePicker
            fromDate={days.from_date}
            toDate={days.to_date}
            onChange={({ startDate, endDate }) =>
              chooseDays(() => ({ from_date: localDay(startDate), to_date: localDay(endDate) }))
            }
            show_edit_icon
          />
        </View>
      }
    >
      <RoundButton label={ovStrings.bills.upload_prescription} icon={Upload} onPress={() => view({ isNew: true })} />
      <SearchList
        search={search}
        placeholder="Search By Doctor or Mobile No"
        rows={search.shown.data.prescription_list}
        keyOf={(row) => row.record_id}
        renderRow={(row) => <PrescriptionCard prescription={row} onPress={() => view(row)} />}
        emptyText={none}
        textWithoutEntries={none}
        hasFloatingButton
      />
    </MoleculeWindow>
  );
}

const styles = StyleSheet.create({
  range: { padding: 16, borderTopWidth: 1, borderTopColor: themeColors.gray2, backgroundColor: themeColors.light },
});
