import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import dayjs from 'dayjs';
import Upload from 'lucide-react-native/icons/upload';

import { getPrescriptionHistory, getPrescriptionPages, type Prescription } from '@/api/prescriptions';
import { AtomDateRangePicker } from '@/components/AtomDateRangePicker';
import { MoleculeCollapseButton } from '@/components/MoleculeCollapseButton';
import { MoleculeWindow } from '@/components/MoleculeWindow';
import { SearchList } from '@/components/search/SearchList';
import { useSnackbar } from '@/components/useSnackbar';
import { useLatest } from '@/core/hooks/useLatest';
import { useLoaded } from '@/core/hooks/useLoaded';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { currentSale } from '@/core/sales/changeSale';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';
import type { SaleState } from '@/store/addSale';
import type { Identifier } from '@/store/types';

import { attachPrescription, detachPrescription, isSamePerson, personOf, type Unsent } from './openBill';
import { PrescriptionCard } from './PrescriptionCard';
import { EUploadPrescriptionModes, ScrUploadPrescription, type SaleNames } from './ScrUploadPrescription';
import { usePrescriptionChanges } from './usePrescriptionChanges';

type Props = {
  /** Opens the prescription of the bill; otherwise all that its patient has. */
  show_prescription: boolean;
  onClose: () => void;
  /** A save that fails after the drawer was closed. */
  onLateFailure: (message: string) => void;
  unsent?: Unsent;
  keepUnsent: (unsent: Unsent | undefined) => void;
};
type OpenProps = Omit<Props, 'show_prescription'> & { bill: SaleState; names: SaleNames };

/** The prescriptions of the person whom the open bill is for. */
export function SelectPrescription({ show_prescription, ...props }: Props) {
  // The bill can change beneath, and a late reply must know for whom it was asked.
  const [bill] = useState(currentSale);
  const names = {
    customer_name: bill.customer_detail.customer_name,
    patient_name: bill.patient_detail.patient_name,
    sale_invoice_no: bill.sale_detail.sale_invoice_no,
  };
  return show_prescription ? (
    <AttachedPrescription bill={bill} names={names} {...props} />
  ) : (
    <PrescriptionHistory bill={bill} names={names} {...props} />
  );
}

type StoredProps = Omit<Parameters<typeof ScrUploadPrescription>[0], 'uploaded_records'> & { record_id: Identifier };

/** Reads the pages first. */
function StoredPrescription({ record_id, is_loading, ...viewer }: StoredProps) {
  const { data, failure, tryAgain } = useLoaded(getPrescriptionPages, record_id);
  return (
    <ScrUploadPrescription
      {...viewer}
      uploaded_records={data && (data.records ?? [])}
      failure={failure}
      onTryAgain={tryAgain}
      is_loading={is_loading || (!data && failure === undefined)}
    />
  );
}

function AttachedPrescription({ bill, names, onClose, ...props }: OpenProps) {
  const record_id = bill.record_id ?? 0;
  const { snackbar, showFailure } = useSnackbar();
  const { isBusy, save, remove } = usePrescriptionChanges({ bill, showFailure, onDone: onClose, ...props });
  return (
    <StoredPrescription
      mode={EUploadPrescriptionModes.viewAttachedPrescription}
      record_id={record_id}
      sale_details={names}
      is_loading={isBusy}
      snackbar={snackbar}
      onClose={onClose}
      onSave={(pages) => save(pages, record_id)}
      onAttachtoSale={() => {
        detachPrescription(record_id);
        onClose();
      }}
      onDeleteRx={() => remove(record_id)}
    />
  );
}

/** Whole days, as the field shows them. */
const lastMonth = () => ({
  startDate: dayjs().subtract(1, 'month').startOf('day').toDate(),
  endDate: dayjs().endOf('day').toDate(),
});

function PrescriptionHistory({ bill, names, onClose, unsent, ...props }: OpenProps) {
  const { snackbar, showFailure } = useSnackbar();
  const [range, setRange] = useState(lastMonth);
  const [from_date, to_date] = [range.startDate, range.endDate].map((date) => dayjs(date).toISOString());
  const search = usePickerSearch(
    (search_text) => getPrescriptionHistory({ ...personOf(bill), from_date, to_date, search_text }),
    showFailure,
    { firstText: bill.doctor_detail.doctor_name ?? '', scope: `${from_date} ${to_date}` },
  );
  const latestSearch = useLatest(search);
  const [viewed, setViewed] = useState<Prescription | { isNew: true } | null>(null);
  const latestViewed = useLatest(viewed);

  const { isBusy, save, remove } = usePrescriptionChanges({
    bill,
    showFailure,
    ...props,
    onDone: (isOver) => {
      // Whoever has gone on meanwhile stays where he is.
      const isThere = latestViewed.current === viewed;
      if (isOver && isThere) return onClose();
      if (isThere) setViewed(null);
      latestSearch.current.searchAgain();
    },
  });
  const frame = { sale_details: names, is_loading: isBusy, snackbar };

  if (viewed && 'isNew' in viewed) {
    const isOwn = unsent && isSamePerson(unsent.person, personOf(bill));
    return (
      <ScrUploadPrescription
        {...frame}
        mode={EUploadPrescriptionModes.uploadNewPrescription}
        uploaded_records={isOwn ? unsent.pages : []}
        onClose={() => setViewed(null)}
        onSave={(pages) => save(pages)}
      />
    );
  }
  if (viewed) {
    const { record_id, record_image_urls } = viewed;
    const viewer = {
      ...frame,
      mode: EUploadPrescriptionModes.viewSelectedPrescription,
      onClose,
      onSave: (pages: Parameters<typeof save>[0]) => save(pages, record_id),
      onAttachtoSale: () => {
        attachPrescription(record_id, bill);
        onClose();
      },
      onDeleteRx: () => remove(record_id),
    };
    return record_image_urls ? (
      <ScrUploadPrescription {...viewer} uploaded_records={record_image_urls} />
    ) : (
      <StoredPrescription {...viewer} record_id={record_id} />
    );
  }

  const none = 'No Prescriptions Found';
  return (
    <MoleculeWindow
      title={`Prescription for '${names.patient_name || names.customer_name || ''}'`}
      onClose={onClose}
      snackbar={snackbar}
      bottomBar={
        <View style={styles.range}>
          <AtomDateRangePicker
            fromDate={range.startDate}
            toDate={range.endDate}
            onChange={setRange}
            show_edit_icon
          />
        </View>
      }
    >
      <SearchList
        search={search}
        placeholder="Search By Doctor or Mobile No"
        rows={search.shown.data.prescription_list}
        keyOf={(row) => row.record_id}
        renderRow={(row) => <PrescriptionCard prescription={row} onPress={() => setViewed(row)} />}
        emptyText={none}
        textWithoutEntries={none}
        hasFloatingButton
      />
      <MoleculeCollapseButton
        ButtonImage={<Upload size={24} color={themeColors.light} />}
        button_text={ovStrings.bills.upload_prescription}
        is_collapsed
        onPress={() => setViewed({ isNew: true })}
        button_styles={styles.upload}
      />
    </MoleculeWindow>
  );
}

const styles = StyleSheet.create({
  upload: { right: 'auto', alignSelf: 'center' },
  range: { padding: 16, borderTopWidth: 1, borderTopColor: themeColors.gray2, backgroundColor: themeColors.light },
});
