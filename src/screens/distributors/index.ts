export { PurchaseTransactionsTabScreen } from './transactions/PurchaseTransactionsTabScreen';
