export { AccountLogo } from './accounts/AccountLogo';
export { CardBankDetail } from './accounts/CardBankDetail';
export { DrawerSelectAccountType, openAccountForm, type AccountTypeItem } from './accounts/DrawerSelectAccountType';
export { DrawerSelectPaymentMode } from './accounts/DrawerSelectPaymentMode';
export { TransferTypeContainer, type TransferType } from './accounts/TransferTypeContainer';
export type { BillPaymentData } from './bill/billPayment';
export { DrawerAddPaymentAmountCb } from './bill/DrawerAddPaymentAmountCb';
export { BILL_PAYMENT, PaymentDetailFields } from './details/PaymentDetailFields';
export { useTerminalCollection } from './terminal/useTerminalCollection';
