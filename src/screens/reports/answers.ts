import type { OpenRecord } from '@/store/types';

import type { FilterKind } from './reportFilters';
import type { Pick } from './selection';

type Answer = { name: string; kind: FilterKind; value: string; label: string };

/** Under what name each picker returns its row, and what of the row becomes the pick. */
const answers: Answer[] = [
  { name: 'selectedDistributor', kind: 'distributor', value: 'distributor_id', label: 'distributor_name' },
  { name: 'selectedStockLocation', kind: 'stock_location', value: 'stock_location_name', label: 'stock_location_name' },
  { name: 'selectedPaymentMode', kind: 'payment_mode', value: 'business_payment_account_id', label: 'payment_account_display_name' },
  { name: 'selectedDoctor', kind: 'doctor', value: 'doctor_id', label: 'doctor_name' },
  { name: 'selectedProduct', kind: 'medicine', value: 'medicine_id', label: 'medicine_name' },
  { name: 'selectedStockCategory', kind: 'stock_category', value: 'category_id', label: 'category_name' },
  { name: 'selectedExpense', kind: 'expense_category', value: 'expense_category_id', label: 'expense_category' },
  { name: 'selectedScheduleType', kind: 'schedule_drug', value: 'value', label: 'label' },
  { name: 'selectedMedicineForm', kind: 'medicine_form', value: 'medicine_form_id', label: 'medicine_form' },
];

/**
 * What a picker brought back. Two filters can share a picker: the pick belongs to the field that was pressed.
 */
export function readAnswer(params: OpenRecord, pressed: FilterKind | undefined): { kind: FilterKind; pick: Pick } | undefined {
  const answer = answers.find(({ name }) => params[name]);
  if (!answer) return undefined;
  const row = params[answer.name] as Record<string, string | number | undefined>;
  const shared: Partial<Record<FilterKind, FilterKind>> = {
    payment_mode: params.uniqueKey === 'payment_account' ? 'payment_account' : undefined,
    expense_category: pressed === 'expense' ? 'expense' : undefined,
  };
  return {
    kind: shared[answer.kind] ?? answer.kind,
    pick: { value: row[answer.value], label: row[answer.label] as string | undefined },
  };
}
