/*
 * Fits the shared drawer of names to sales areas and adds the editor for a single one.
 * syncSalesArea serves for adding, changing and deleting: the id and `is_delete` in what is sent
 * make the difference. The editor's save sends only chosen fields of its form, and when it closes,
 * the list behind it loads again.
 */
import { getSalesAreas, syncSalesArea, type SalesArea } from '@/api/customers';
import { AtomTextGroupInput } from '@/components/AtomTextGroupInput';
import type { DrawerProps } from '@/components/MoleculeBottomDrawer';
import { readAmong } from '@/core/deeds/saveDeed';
import { useDeed } from '@/core/deeds/useDeed';
import { useForm } from '@/core/hooks/useForm';

import { DrawerOfNames } from './DrawerOfNames';
import { EditorDrawer } from './EditorDrawer';

/**
 * The area may come without an area_id: one offered from the search text is passed on as picked,
 * and is not saved here.
 */
type Props = DrawerProps & { onAreaSelected: (area: SalesArea) => void };

/** Picks the area in which a sales route lies; a name that no area has is offered as a new one. */
export const DrawerSearchArea = ({ onAreaSelected, ...drawer }: Props) => (
  <DrawerOfNames
    {...drawer}
    modalTitle="Select Sales Area"
    searchTitle="Search Area Names"
    placeholder="Type here to Search"
    autoFocus
    load={getSalesAreas}
    whenNoneFound={(area_name): SalesArea[] => (area_name.trim() ? [{ area_name, is_new: true }] : [])}
    remove={(area) => syncSalesArea({ ...area, is_delete: true })}
    removeQuestion="Are you sure you want to delete this Sales Area"
    keyOf={({ area_id, area_name }) => String(area_id ?? area_name)}
    nameOf={({ area_name }) => area_name}
    isNew={({ is_new }) => is_new}
    onPick={onAreaSelected}
    createTitle="Create New Area"
    renderEditor={(area, onClose) => <DrawerCreateNewSalesArea area_details={area} onCloseModal={onClose} />}
  />
);

type EditorProps = { area_details?: SalesArea; onCloseModal: () => void };

function DrawerCreateNewSalesArea({ area_details, onCloseModal }: EditorProps) {
  const { form, field } = useForm<SalesArea>(area_details ?? {});
  // Only these fields are sent on saving, so the `is_new` of an offered row stays behind. The
  // area_id also picks the way: with one the area is changed by syncSalesArea, without one it goes
  // through addOnce.
  const { area_id, area_name, as_read } = form;
  const addOnce = useDeed({
    kind: 'sales area',
    lineOf: ({ area_name }) => `Area ${area_name}`,
    add: syncSalesArea,
    // The areas are read with an empty search text, as at the opening of the list, and the saved
    // one is looked for by its id.
    read: ({ area_id }) => readAmong(getSalesAreas(''), { area_id }),
    // The id is set after the spread because addOnce runs for a form without one. Left out, this
    // request would look just like the one that adds an area.
    change: (saved, area) => syncSalesArea({ ...area, area_id: saved.area_id }),
  });
  return (
    <EditorDrawer
      isModalVisible
      modalTitle={area_details ? 'Edit Sales Area' : 'Create New Sales Area'}
      onCloseModal={onCloseModal}
      save={() => (area_id ? syncSalesArea : addOnce)({ area_name, area_id, as_read })}
    >
      <AtomTextGroupInput
        componentTitle="Sales Area or Territory"
        inpPlaceholder="Enter Sales Area here..."
        inpKeyboardType="default"
        isAutoFocus
        {...field('area_name')}
      />
    </EditorDrawer>
  );
}
