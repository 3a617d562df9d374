/** What other subsystems open of the stock. */
export { CardStockBatches } from './cards/CardStockBatches';
export { StockMiniDetails } from './StockMiniDetails';
export { StockProductDetail } from './sheet/StockProductDetail';
