/*
 * Shows the pages of one prescription in a window and lets the user add, remove, save or delete
 * them, as far as the mode allows. The pages are copied from the props into state once, and from
 * then on the state is what is drawn, kept and saved. Each change passes through `changePages`,
 * after which an effect hands the full list to `onKeep`; `onSave` gets the same list when the user
 * saves. The mode decides on title, buttons and whether pages can be removed, while one `drawer`
 * value tells which drawer is open.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet } from 'react-native';
import Trash2 from 'lucide-react-native/icons/trash-2';
import Upload from 'lucide-react-native/icons/upload';

import type { PrescriptionPage } from '@/api/prescriptions';
import { AtomPressable } from '@/components/AtomPressable';
import { AtomText } from '@/components/AtomText';
import { HeaderLink } from '@/components/bill/HeaderLink';
import { DrawerAnswers } from '@/components/DrawerAnswers';
import { MoleculeConfirmationDrawer } from '@/components/MoleculeConfirmationDrawer';
import { MoleculeImageDrawer } from '@/components/MoleculeImageDrawer';
import { MoleculeTryAgain } from '@/components/MoleculeTryAgain';
import { MoleculeWindow } from '@/components/MoleculeWindow';
import { PageSlider } from '@/components/PageSlider';
import { trackMarketingEvent } from '@/core/marketing';
import { MarketingEvent } from '@/core/marketingEvents';
import { ovStrings } from '@/core/strings';
import { themeColors } from '@/core/theme';

import { pageOfPicture, toShownPage, type ShownPage } from './pages';

/**
 * The numbers stay literal types, from which `Mode` is built. Viewing and editing come in pairs,
 * selected and attached, so that a switch to editing keeps the kind.
 */
export const EUploadPrescriptionModes = {
  viewSelectedPrescription: 0,
  viewAttachedPrescription: 1,
  editSelectedPrescription: 2,
  editAttachedPrescription: 3,
  uploadNewPrescription: 4,
} as const;
type Mode = (typeof EUploadPrescriptionModes)[keyof typeof EUploadPrescriptionModes];

const Modes = EUploadPrescriptionModes;

export type SaleNames = { customer_name?: string; patient_name?: string; sale_invoice_no?: string };

type Props = {
  /** That of the opening. */
  mode: Mode;
  sale_details: SaleNames;
  /** Read once they are there. Until then nothing can be changed: it would replace them. */
  uploaded_records?: PrescriptionPage[];
  /** Why they are not there. */
  failure?: string;
  onTryAgain?: () => void;
  is_loading?: boolean;
  onClose: () => void;
  /** Gets the pages after each change. Until they are saved they exist nowhere else. */
  onKeep: (pages: PrescriptionPage[]) => void;
  /**
   * Gets the complete list, with the untouched pages too, not just what was added.
   */
  onSave: (pages: PrescriptionPage[]) => void;
  onAttachtoSale?: () => void;
  onDeleteRx?: () => void;
};

/**
 * `||` rather than `??`, so that an empty patient name also falls back to the customer's.
 */
const ownerOf = ({ patient_name, customer_name }: SaleNames) => patient_name || customer_name || '';

/**
 * The `Record` type makes a mode without a title a type error. An attached prescription is named
 * after its invoice number, the others that name anything after the person.
 */
const titles: Record<Mode, (sale: SaleNames) => string> = {
  [Modes.viewSelectedPrescription]: (sale) => `View Rx for '${ownerOf(sale)}'`,
  [Modes.viewAttachedPrescription]: (sale) => `View Rx for '${sale.sale_invoice_no ?? ''}'`,
  [Modes.editSelectedPrescription]: () => 'Edit Prescription',
  [Modes.editAttachedPrescription]: () => 'Edit Prescription',
  [Modes.uploadNewPrescription]: (sale) => `Upload Rx for '${ownerOf(sale)}'`,
};

/** Shows the pages of a prescription. They can be added and removed; nothing is sent before "Save Rx". */
export function ScrUploadPrescription(props: Props) {
  const { bills, parties } = ovStrings;
  const { sale_details, uploaded_records, is_loading } = props;
  // Just the first value of the prop counts. A parent that wants another mode later has to mount
  // the screen anew, for instance with another `key`.
  const [mode, setMode] = useState(props.mode);
  const [pages, setPages] = useState(() => uploaded_records?.map((page) => toShownPage(page)));
  // Setting state while rendering makes React render again before it draws the children. It
  // happens once: afterwards `pages` is set, even if to an empty list, so records that arrive
  // later do not overwrite what the user has changed.
  if (!pages && uploaded_records) setPages(uploaded_records.map((page) => toShownPage(page)));
  const [isChanged, setIsChanged] = useState(false);
  // The one way to change pages by hand. It works on the latest list, so two quick changes both
  // count, and it sets the flag without which the effect below keeps nothing.
  const changePages = (change: (now: ShownPage[]) => ShownPage[]) => {
    setPages((now = []) => change(now));
    setIsChanged(true);
  };
  const [drawer, setDrawer] = useState<'picture' | 'delete' | 'save' | null>(null);
  const close = () => setDrawer(null);
  // `void` makes the effect return undefined; React would take any other result for a cleanup
  // function.
  useEffect(() => void trackMarketingEvent(MarketingEvent.Sale_UploadPrescription_Landed), []);

  const isNew = mode === Modes.uploadNewPrescription;
  const isEdit = mode === Modes.editSelectedPrescription || mode === Modes.editAttachedPrescription;
  const isAttached = mode === Modes.viewAttachedPrescription;
  const hasPages = Boolean(pages?.length);
  // Drops `key` and `source`, which serve the drawing alone.
  const pagesToSend = () => (pages ?? []).map(({ page }) => page);
  const save = () => props.onSave(pagesToSend());
  // An effect event sees the latest props and pages without being a dependency. Were `onKeep` a
  // dependency, a parent that passes a new function with each render would set the effect off each
  // time.
  const keep = useEffectEvent(() => props.onKeep(pagesToSend()));
  // Filling in the stored pages changes `pages` too, but `isChanged` is still false then, so
  // merely opening a prescription does not make it count as unsaved.
  useEffect(() => {
    if (isChanged) keep();
  }, [isChanged, pages]);
  const addPage = () => setDrawer('picture');

  // Until the pages are there `left` is undefined, so editing cannot start from an unread list.
  const viewButtons = {
    left: pages && {
      title: 'Edit / Delete',
      onPress: () => setMode(isAttached ? Modes.editAttachedPrescription : Modes.editSelectedPrescription),
    },
    right: { title: isAttached ? 'Detach Rx' : 'Attach to Sale', onPress: props.onAttachtoSale },
  };
  // A new prescription is saved at once; a change to a stored one is confirmed first, because it
  // also affects the sales that have it.
  const editButtons = {
    left: { title: bills.add_page, onPress: addPage },
    right: { title: 'Save Rx', onPress: isNew ? save : () => setDrawer('save') },
  };
  // Without pages a new or edited prescription gets no bar, so an empty list cannot be saved. A
  // stored one is removed with "Delete Rx" instead.
  const buttons = isNew || isEdit ? hasPages && editButtons : viewButtons;

  return (
    <>
      <MoleculeWindow
        title={titles[mode](sale_details)}
        onClose={props.onClose}
        isLoading={is_loading}
        rightComponent={
          isEdit && !is_loading ? <HeaderLink icon={Trash2} text="Delete Rx" onPress={() => setDrawer('delete')} /> : null
        }
        bottomBar={buttons ? <DrawerAnswers {...buttons} /> : null}
      >
        {!pages ? (
          props.failure !== undefined && <MoleculeTryAgain message={props.failure} onTryAgain={() => props.onTryAgain?.()} />
        ) : hasPages ? (
          <PageSlider
            pages={pages}
            onRemove={isNew || isEdit ? (removed) => changePages((now) => now.filter((page) => page !== removed)) : undefined}
          />
        ) : (
          <AtomPressable onPress={addPage} style={styles.upload}>
            <Upload size={40} strokeWidth={1.5} color={themeColors.secondary} />
            <AtomText text={bills.upload_btn_text_1} textAlign="center" />
            <AtomText text={bills.file_types} textAlign="center" theme="headline_5" />
          </AtomPressable>
        )}
      </MoleculeWindow>
      <MoleculeImageDrawer
        isModalVisible={drawer === 'picture'}
        onCloseModal={close}
        onImagePicked={(picture) => changePages((now) => [...now, pageOfPicture(picture)])}
      />
      <MoleculeConfirmationDrawer
        isModalVisible={drawer === 'delete'}
        onCloseModal={close}
        confirmationDescription="This Prescription Will Be Removed from the Attached Sales"
        confirmationText={parties.yes_delete}
        onDelete={() => {
          close();
          props.onDeleteRx?.();
        }}
      />
      <MoleculeConfirmationDrawer
        isModalVisible={drawer === 'save'}
        onCloseModal={close}
        confirmationDescription="This Prescription Will Be Edited from the Attached Sales"
        confirmationText="Yes Edit"
        onDelete={() => {
          // `onDelete` is the drawer's callback for a yes; here it saves.
          close();
          save();
        }}
      />
    </>
  );
}

const styles = StyleSheet.create({
  upload: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    margin: 16,
    padding: 24,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: themeColors.secondary,
    borderRadius: 12,
    backgroundColor: themeColors.grayBackground,
  },
});
