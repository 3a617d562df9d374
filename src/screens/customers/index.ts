export { ADD_CUSTOMER_TYPES } from './customerForm';
export { DrawerSearchCustomer } from './DrawerSearchCustomer';
export { SaleTransactionTabScreen } from './transactions/SaleTransactionTabScreen';
