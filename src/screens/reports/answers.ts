/*
 * Turns the params that a picker sent back into a filter kind and its pick. A table names, for
 * each possible param, the kind it answers and the fields of the row that become value and label.
 * readAnswer finds the entry whose param is set, reads those fields and settles the kind where two
 * filters share a picker.
 */
import type { Doctor } from '@/api/doctors';
import type { ExpenseCategory } from '@/api/expenses';
import type { MedicineForm } from '@/api/medicines';
import type { MasterCategory, StockLocation } from '@/api/reports';
import type { Product } from '@/api/stock';
import type { ParamsOf } from '@/navigation/navigation';
import type { PaymentAccount } from '@/store/cashAndBank';
import type { Distributor } from '@/store/distributor';

import type { FilterKind } from './reportFilters';
import type { Pick } from './selection';

/** The row that each picker returns, under its name. */
export type PickedRows = {
  selectedDistributor?: Distributor;
  selectedStockLocation?: StockLocation;
  selectedPaymentMode?: PaymentAccount;
  selectedDoctor?: Doctor;
  selectedProduct?: Product;
  selectedStockCategory?: MasterCategory;
  selectedExpense?: ExpenseCategory;
  selectedScheduleType?: { value: string; label: string };
  selectedMedicineForm?: MedicineForm;
};

/**
 * Ties value and label to the fields of the row under this very name, so a misspelt field in the
 * table does not compile.
 */
type AnswerOf<Name extends keyof PickedRows> = {
  name: Name;
  kind: FilterKind;
  value: keyof Required<PickedRows>[Name];
  label: keyof Required<PickedRows>[Name];
};
/**
 * Builds one type per name and joins them. A single AnswerOf over all names would accept only
 * fields that every row type has in common.
 */
type Answer = { [Name in keyof PickedRows]-?: AnswerOf<Name> }[keyof PickedRows];

/** What of each row becomes the pick. */
const answers: Answer[] = [
  { name: 'selectedDistributor', kind: 'distributor', value: 'distributor_id', label: 'distributor_name' },
  { name: 'selectedStockLocation', kind: 'stock_location', value: 'stock_location_name', label: 'stock_location_name' },
  {
    name: 'selectedPaymentMode',
    kind: 'payment_mode',
    value: 'business_payment_account_id',
    label: 'payment_account_display_name',
  },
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
export function readAnswer(
  params: ParamsOf<'ScrBusinessReportFilter'>,
  pressed: FilterKind | undefined,
): { kind: FilterKind; pick: Pick } | undefined {
  // The first entry in table order wins if several params are set.
  const answer = answers.find(({ name }) => params[name]);
  if (!answer) return undefined;
  const row = params[answer.name] as Record<string, string | number | undefined>;
  // Payment answers are told apart by the uniqueKey that comes back, expense answers by the
  // pressed field. With 'expense' pressed, expense_category becomes expense; otherwise the entry
  // is undefined and the table's own kind holds.
  const shared: Partial<Record<FilterKind, FilterKind>> = {
    payment_mode: params.uniqueKey === 'payment_account' ? 'payment_account' : undefined,
    expense_category: pressed === 'expense' ? 'expense' : undefined,
  };
  return {
    kind: shared[answer.kind] ?? answer.kind,
    pick: { value: row[answer.value], label: row[answer.label] as string | undefined },
  };
}
