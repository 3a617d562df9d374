/*
 * Holds the search screens from which a report filter gets its entry. Most are thin settings for
 * one generic picker, which loads by search text, lists the rows and goes back to the asking
 * screen with the chosen row under a param of its own. That param name is what readAnswer looks
 * for, so the two must agree. Schedule types come from a fixed list and need no search.
 */
import { FlatList } from 'react-native';

import { getExpenseCategories } from '@/api/expenses';
import type { APIResponse } from '@/api/fetchAPI';
import { getMedicineForms } from '@/api/medicines';
import { getPaymentAccounts } from '@/api/payments';
import { searchStockCategories, searchStockLocations } from '@/api/reports';
import { MoleculeScreen } from '@/components/MoleculeScreen';
import { PickerRow } from '@/components/search/PickerRow';
import { SearchList } from '@/components/search/SearchList';
import { useParams } from '@/core/hooks/useParams';
import { usePickerSearch } from '@/core/hooks/usePickerSearch';
import { useVisit } from '@/core/hooks/useVisit';
import { ovStrings } from '@/core/strings';
import { openRoute, rootNavigate, type ParamsOf } from '@/navigation/navigation';
import { UniversalSearchScreens } from '@/navigation/routes';
import type { Identifier } from '@/store/types';

import { PickRow } from './PickRow';

/**
 * Row is one entry of the list and Data the reply that contains it. The type of answer limits what
 * is sent back to params the filter screen knows.
 */
type PickerProps<Row, Data> = {
  title: string;
  placeholder?: string;
  emptyText: string;
  load: (search_text: string) => Promise<APIResponse<Data>>;
  /**
   * The data is partial because a reply may not be there yet or may lack its list, hence the
   * undefined result. After a failed search the picker passes an empty list and does not call
   * this.
   */
  rowsOf: (data: Partial<Data>) => Row[] | undefined;
  keyOf: (row: Row) => Identifier;
  nameOf: (row: Row) => string;
  /** The second line of each row. */
  detailOf?: (row: Row) => string;
  /** What the asking screen gets. */
  answer: (row: Row, params: { uniqueKey?: string }) => ParamsOf<'ScrBusinessReportFilter'>;
  /** Nothing is listed before the user types. */
  waitsForTyping?: boolean;
  /** The list is read again at each visit. */
  scope?: number;
};

/** Finds one entry for the filter of a report and goes back with it. */
function ReportPicker<Row, Data extends object>(props: PickerProps<Row, Data>) {
  // The title doubles as the placeholder when none is given. detailOf also decides the kind of
  // row: with it a two-line PickRow, without it a PickerRow that is given the search text to
  // match.
  const { title, placeholder = title, nameOf, detailOf, answer, waitsForTyping, scope } = props;
  const params = useParams<'ScrSearchPaymentModes'>();
  const search = usePickerSearch(props.load, { waitsForTyping, scope });
  const { shown } = search;
  const pick = (row: Row) => {
    // A picker opened without fromScreen has nowhere to send the row, so a press does nothing.
    if (params.fromScreen) openRoute(params.fromScreen, answer(row, params));
  };
  return (
    <MoleculeScreen title={title} helpSection={false}>
      <SearchList
        search={search}
        placeholder={placeholder}
        autoFocus
        rows={shown.hasFailed ? [] : props.rowsOf(shown.data)}
        keyOf={props.keyOf}
        renderRow={(row) =>
          detailOf ? (
            <PickRow name={nameOf(row)} detail={detailOf(row)} onPress={() => pick(row)} />
          ) : (
            <PickerRow name={nameOf(row)} matchText={shown.text} onPress={() => pick(row)} />
          )
        }
        emptyText={props.emptyText}
      />
    </MoleculeScreen>
  );
}

const routes = UniversalSearchScreens;

/**
 * Serves both the expense and the expense_category filter. Its answer is the same for either, and
 * the filter screen decides by the field that was pressed.
 */
export const ScrSearchExpenseCategory = () => (
  <ReportPicker
    title={ovStrings.expense.search_expense_category}
    placeholder={ovStrings.expense.expense_category}
    emptyText={ovStrings.expense.no_expense_category}
    load={getExpenseCategories}
    rowsOf={(data) => data.expense_categories}
    keyOf={(row) => row.expense_category_id}
    nameOf={(row) => row.expense_category}
    answer={(selectedExpense) => ({ selectedExpense, fromScreen: routes.ScrSearchExpenseCategory })}
    waitsForTyping
  />
);

/**
 * The name is key, value and label all at once: readAnswer takes both parts of the pick from
 * stock_location_name.
 */
export const ScrSearchStockLocation = () => (
  <ReportPicker
    title="Search Stock Location"
    emptyText={ovStrings.bills.no_location_found}
    load={searchStockLocations}
    rowsOf={(data) => data.stock_locations}
    keyOf={(row) => row.stock_location_name}
    nameOf={(row) => row.stock_location_name}
    answer={(selectedStockLocation) => ({ selectedStockLocation })}
    waitsForTyping
  />
);

/**
 * The row goes back whole; readAnswer keeps only category_id and category_name.
 */
export const ScrSearchStockCategory = () => (
  <ReportPicker
    title="Search Stock Category"
    emptyText={ovStrings.bills.no_categories_found}
    load={searchStockCategories}
    rowsOf={(data) => data.master_categories}
    keyOf={(row) => row.category_id}
    nameOf={(row) => row.category_name}
    answer={(selectedStockCategory) => ({ selectedStockCategory, fromScreen: routes.ScrSearchStockCategory })}
    waitsForTyping
  />
);

/**
 * Does not wait for typing, unlike the three pickers above, so forms are listed as soon as it
 * opens.
 */
export const ScrSearchMedicineForm = () => (
  <ReportPicker
    title="Search Product Form"
    emptyText="No Product Form Found"
    load={getMedicineForms}
    rowsOf={(data) => data.medicine_forms}
    keyOf={(row) => row.medicine_form_id}
    nameOf={(row) => row.medicine_form}
    answer={(selectedMedicineForm) => ({ selectedMedicineForm, fromScreen: routes.ScrSearchMedicineForm })}
  />
);

/** Two filters share it, and get back the key by which they know whose answer it is. */
export function ScrSearchPaymentModes() {
  // For the payment_account filter the key makes a round trip: it arrives in the params, is copied
  // into the answer and makes readAnswer choose that kind. For payment_mode no key arrives and the
  // spread adds nothing. The detail line falls through from bank account number to UPI address to
  // '-', and empty strings are skipped as well.
  const visit = useVisit();
  return (
    <ReportPicker
      title="Search Payment Modes"
      emptyText="No Payment Account Found"
      load={(search_text) => getPaymentAccounts({ search_text })}
      rowsOf={(data) => data.payment_accounts}
      keyOf={(row) => row.business_payment_account_id!}
      nameOf={(row) => row.payment_account_display_name ?? ''}
      detailOf={(row) => row.bank_account_no || row.upi_address || '-'}
      answer={(selectedPaymentMode, { uniqueKey }) => ({ selectedPaymentMode, ...(uniqueKey && { uniqueKey }) })}
      scope={visit}
    />
  );
}

/**
 * value and label become the pick; description is only shown in the row. Values must stay unique,
 * as they are also the list keys.
 */
const schedules = [
  { value: 'C', label: 'Schedule-C', description: 'Biological and Special Products' },
  { value: 'G', label: 'Schedule-G', description: 'Taken under Medical Supervision' },
  { value: 'H', label: 'Schedule-H', description: 'Sold under Valid Prescription only' },
  { value: 'H1', label: 'Schedule-H1', description: '3rd and 4th Gen Antibiotics' },
  { value: 'X', label: 'Schedule-X', description: 'Narcotic and Psychotropic Drugs' },
];

export function ScrSearchScheduleTypes() {
  // Renamed because the answer has a fromScreen of its own, which names this picker and not the
  // screen that asked. Without an asker a press does nothing.
  const { fromScreen: asker } = useParams<'ScrSearchScheduleTypes'>();
  const fromScreen = routes.ScrSearchScheduleTypes;
  return (
    <MoleculeScreen title={ovStrings.more.businessReport.select_schedule_type} helpSection={false}>
      <FlatList
        data={schedules}
        keyExtractor={({ value }) => value}
        renderItem={({ item }) => (
          <PickRow
            name={item.label}
            detail={item.description}
            onPress={() => asker && rootNavigate(asker, { selectedScheduleType: item, fromScreen })}
          />
        )}
      />
    </MoleculeScreen>
  );
}
