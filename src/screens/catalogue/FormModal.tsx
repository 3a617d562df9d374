/*
 * The shared PickerSheet gets what is special to dosage forms here: the loader, where the rows lie
 * in its answer, and each row's id and name. These come after the spread, so a caller's props
 * cannot replace them.
 */
import { getMedicineForms, type MedicineForm } from '@/api/medicines';
import { PickerSheet, type PickerProps } from '@/components/search/PickerSheet';
import { ovStrings } from '@/core/strings';
import type { Identifier } from '@/store/types';

type Props = PickerProps<MedicineForm> & {
  /** The form to show as chosen. */
  form?: { medicine_form_id?: Identifier };
};

/** Picks a product's dosage form. */
export const FormModal = ({ form, ...props }: Props) => (
  <PickerSheet
    {...props}
    title={ovStrings.stock.product_form_search}
    placeholder={ovStrings.stock.product_form_search}
    load={getMedicineForms}
    rowsOf={(data) => data.medicine_forms}
    idOf={(row) => row.medicine_form_id}
    nameOf={(row) => row.medicine_form}
    givenId={form?.medicine_form_id}
    failuresAre="noted"
  />
);
