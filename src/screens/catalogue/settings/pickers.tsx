/*
 * Three search sheets for picking a medicine company, a composition or a distributor. They share
 * PickerSheet, which gets the request for a search text, the way to the rows in the answer, and
 * each row's id and name; the caller's props supply the rest. The distributor sheet asks for the
 * first page without filters and keeps failures silent.
 */
import { getDistributors, type DistributorRow } from '@/api/distributors';
import { getCompositions, getMedicineCompanies, type Composition, type MedicineCompany } from '@/api/medicines';
import { PickerSheet, type PickerProps } from '@/components/search/PickerSheet';
import { ovStrings } from '@/core/strings';

/**
 * After a failure the rows are an empty list, and `data` is not read for companies.
 */
export const CompanyModal = (props: PickerProps<MedicineCompany>) => (
  <PickerSheet
    {...props}
    title={ovStrings.stock.search_company}
    placeholder="eg. Cipla"
    load={(search_text) => getMedicineCompanies({ search_text })}
    rowsOf={(data, hasFailed) => (hasFailed ? [] : data.medicine_companies)}
    idOf={(row) => row.medicine_company_id}
    nameOf={(row) => row.medicine_company_name}
  />
);

/**
 * The whole row goes to the caller, who needs both the id and the name.
 */
export const CompositionModal = (props: PickerProps<Composition>) => (
  <PickerSheet
    {...props}
    title={ovStrings.stock.search_composition}
    placeholder="eg. Paracetamol 500"
    load={(search_text) => getCompositions({ search_text })}
    rowsOf={(data) => data.compositions}
    idOf={(row) => row.composition_id}
    nameOf={(row) => row.composition_name}
  />
);

/** Only the first page: a distributor beyond it is found by its name. */
export const Distributor = (props: PickerProps<DistributorRow>) => (
  <PickerSheet
    {...props}
    title="Search Distributors"
    placeholder="Search Distributor"
    load={(search_text) => getDistributors({ page_no: 1, search_text, distributor_filters: [], sort_filter: {} })}
    rowsOf={(data) => data.distributors}
    idOf={(row) => row.distributor_id}
    nameOf={(row) => row.distributor_name}
    failuresAre="silent"
  />
);
