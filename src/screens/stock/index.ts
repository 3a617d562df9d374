/** What other subsystems open of the stock. */
export { CardStockBatches } from './CardStockBatches';
export { StockMiniDetails } from './StockMiniDetails';
