/*
 * Loads what an open bill takes from the business: invoice settings, sale settings with the usual
 * doctor, and the number sequence. On mount and on each change of mode, unless the mode is view,
 * three requests start side by side and put their answers into the business profile in the store.
 * The last two may also write to the sale being typed, so they note begun_at and the mode before
 * the request and compare them after it. Two refs keep the sequence and the saved number of an
 * edited bill, from which changeKind picks a number without asking again.
 */
import { useEffect, useEffectEvent, useRef } from 'react';

import { getInvoiceSettings, getPrefixSequence, getSaleSettingsAndDoctor, type PrefixSequence } from '@/api/sales';
import { changeSale, changeSaleDetail, currentSale } from '@/core/sales/changeSale';
import { store, useAppSelector } from '@/store';
import { updateBusinessProfile } from '@/store/businessProfile';
import { Mode } from '@/store/modes';

import { dateOfKind, isSavedKind, nextNumber, type SaleKind, type SavedNumber } from './saleNumber';

/**
 * begun_at tells one bill from the next, so an answer that arrives after the user has begun
 * another bill or changed the mode is recognised as late.
 */
const isOpen = (begun_at: number | undefined, mode: Mode) => {
  const sale = currentSale();
  return sale.begun_at === begun_at && sale.view_mode === mode;
};

async function loadInvoiceSettings() {
  const { statusCode, data } = await getInvoiceSettings(store.getState().business.business);
  if (statusCode === 200) store.dispatch(updateBusinessProfile({ invoice_setting: data.invoice ?? {} }));
}

/** A new sale starts with the business's usual doctor. What the user does about the doctor meanwhile stays. */
async function loadSaleSettings(replacesDoctor: boolean) {
  const { begun_at, view_mode, doctor_detail } = currentSale();
  const { statusCode, data } = await getSaleSettingsAndDoctor(store.getState().business.business);
  if (statusCode !== 200) return;
  store.dispatch(updateBusinessProfile({ sale_setting: data.sale_settings ?? {} }));
  const sale = currentSale();
  // The doctor is compared by identity: any new doctor_detail object set during the request blocks
  // the write. Without replacesDoctor, a doctor that already has an id stays too, and a draft
  // keeps its own in either case.
  const takesDoctor =
    view_mode === Mode.add &&
    isOpen(begun_at, Mode.add) &&
    sale.sale_draft_id === undefined &&
    sale.doctor_detail === doctor_detail &&
    (replacesDoctor || !doctor_detail.doctor_id);
  if (takesDoctor) changeSale({ doctor_detail: data.doctor ? { ...data.doctor, is_usual: true } : {} });
}

/** The settings that an open bill follows, and the number that it will get. */
export function useSaleSettings(isDistributor: boolean) {
  const mode = useAppSelector(({ addSale }) => addSale.view_mode);
  const sequence = useRef<PrefixSequence>(undefined);
  const saved = useRef<SavedNumber>(undefined);
  // Whoever comes from the home screen to a fresh bill gives two reasons to ask.
  const isAsking = useRef(false);

  async function loadSequence() {
    if (isAsking.current) return;
    isAsking.current = true;
    const { begun_at, view_mode } = currentSale();
    const { statusCode, data } = await getPrefixSequence();
    isAsking.current = false;
    const { prefix_sequence } = data;
    if (statusCode !== 200 || !prefix_sequence) return;
    // Kept even if the bill was left meanwhile, and for an edited bill too, because changeKind
    // reads it later. Only the number written below depends on the new bill still being open.
    sequence.current = prefix_sequence;
    store.dispatch(updateBusinessProfile({ prefix_sequences: prefix_sequence }));
    if (view_mode !== Mode.add || !isOpen(begun_at, Mode.add)) return;
    changeSaleDetail({ sale_invoice_no: nextNumber(prefix_sequence, currentSale().sale_detail, isDistributor) });
  }

  // As an effect event it sees the current isDistributor, while only a change of mode makes it run
  // again.
  const begin = useEffectEvent(() => {
    if (mode === Mode.edit) {
      const { sale_is_challan, sale_with_gst, sale_invoice_no, sale_invoice_date } = currentSale().sale_detail;
      saved.current = {
        sale_is_challan: Boolean(sale_is_challan),
        sale_with_gst: Boolean(sale_with_gst),
        number: sale_invoice_no ?? '',
        date: sale_invoice_date,
      };
    }
    void loadInvoiceSettings();
    void loadSaleSettings(false);
    void loadSequence();
  });
  useEffect(() => {
    if (mode !== Mode.view) begin();
  }, [mode]);

  /** Invoice or challan, with or without GST: number and date follow the kind. */
  function changeKind(change: SaleKind) {
    const { sale_detail, view_mode } = currentSale();
    const kind = { ...sale_detail, ...change };
    const before = view_mode === Mode.edit ? saved.current : undefined;
    // An edited bill that returns to its saved kind gets its old number back: saved as "12", it
    // takes the next number when the kind changes and "12" again when that is undone. Until the
    // sequence has arrived the result is undefined, and the number in the bill stays.
    const number =
      before && isSavedKind(before, kind) ? before.number : sequence.current && nextNumber(sequence.current, kind, isDistributor);
    changeSaleDetail({
      ...change,
      ...(number !== undefined && { sale_invoice_no: number }),
      ...(before && { sale_invoice_date: dateOfKind(before, sale_detail, kind) }),
    });
  }

  return {
    changeKind,
    reloadNumber: () => void loadSequence(),
    reloadSaleSettings: () => void loadSaleSettings(true),
  };
}
