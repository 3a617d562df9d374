import addBatchModes from './addBatchModes';
import addBusinessUser from './addBusinessUser';
import addExpense from './addExpense';
import addPurchase from './addPurchase';
import addSale from './addSale';
import application from './application';
import billPayment from './billPayment';
import business from './business';
import businessProfile from './businessProfile';
import cashAndBank from './cashAndBank';
import customer from './customer';
import device from './device';
import distributor from './distributor';
import endedDrafts from './endedDrafts';
import events from './events';
import expenses from './expenses';
import home from './home';
import initiatePaymentPermission from './initiatePaymentPermission';
import marketingEvents from './marketingEvents';
import medicineDetails from './medicineDetails';
import notificationPermission from './notificationPermission';
import passport from './passport';
import { reducerQuickActions } from './quickActions';
import recentSearches from './recentSearches';
import stock from './stock';
import stockCategory from './stockCategory';
import template from './template';
import unfinishedExpenses from './unfinishedExpenses';
import leftBills from './unsavedBills';
import unsavedStock from './unsavedStock';
import updateModal from './updateModal';
import userPermissions from './userPermissions';

/** All slices by their state key, which is also the name under which each is persisted. */
export const reducers = {
  addBusinessUser,
  business,
  application,
  stocks: stock,
  device,
  passport,
  stock,
  template,
  customer,
  distributor,
  addSale,
  addPurchase,
  billPayment,
  recentSearches,
  quickActions: reducerQuickActions,
  businessProfile,
  stockCategory,
  home,
  addBatchModes,
  expenses,
  addExpense,
  marketingEvents,
  userPermissions,
  cashAndBank,
  medicineDetails,
  updateModal,
  events,
  notificationPermission,
  initiatePaymentPermission,
  endedDrafts,
  unfinishedExpenses,
  leftBills,
  unsavedStock,
};
