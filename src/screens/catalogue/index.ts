/** What other subsystems open of products and batches. */
export { AddBatchDrawer } from './AddBatchDrawer';
export { StockProductSettings } from './settings/StockProductSettings';
