/** What other subsystems open of products and batches. */
export { AddBatchDrawer } from './AddBatchDrawer';
export { StockProductSettings } from './settings/StockProductSettings';
export { SchemeFields } from './batch/SchemeFields';
export { CalculatorPtr } from './calculators/CalculatorPtr';
export { SearchProductItem } from './SearchProductItem';
