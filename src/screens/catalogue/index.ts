/** What other subsystems open of products and batches. */
export { AddBatchDrawer } from './AddBatchDrawer';
export { AddProductDrawer } from './AddProductDrawer';
export { StockProductSettings } from './settings/StockProductSettings';
export { SchemeFields } from './batch/SchemeFields';
/** The parts of the batch form, for a form that checks a batch which somebody else has entered. */
export { batchFields } from './batch/batchFields';
export { purchaseRateOf, type BatchContext, type BatchForm } from './batch/batchForm';
export { amountText, convertForSaving, profitMargin, untypedRate, withKnownRates } from './batch/batchRates';
export { PricedFields } from './batch/PricedFields';
export { LocationField, NumberFields } from './batch/ProductFields';
export { RateCalculator } from './batch/RateCalculator';
export { useBatchFields, usualChoices, type Choices } from './batch/useBatchForm';
export { useBatchLists, type BatchLists } from './batch/useBatchLists';
export { useSchemeRow } from './batch/useSchemeRow';
export { billedPacks, schemePacks, validateAddBatch } from './batch/validateAddBatch';
export { CalculatorPtr } from './calculators/CalculatorPtr';
export { SearchProductItem } from './SearchProductItem';
export { FormModal } from './FormModal';
export { SearchCompositionsDrawer } from './SearchCompositionsDrawer';
export { SearchMedicineCompaniesDrawer } from './SearchMedicineCompaniesDrawer';
export { saleLine } from './search/saleLine';
