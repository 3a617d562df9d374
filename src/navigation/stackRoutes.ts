/*
 * Lists the routes of the sign-in stack and of each tab, and derives from these lists the types
 * that the navigation is checked against. A new screen is entered here first; until then its name
 * is no `RouteName` and the constants in `routes.ts` refuse it. The first entry of a tab has a
 * special part: `openInTab` lets nothing lie below it when it opens the tab anew, and
 * `closeScreens` falls back to it when a stack would be left empty. The same route may stand in
 * several tabs, and `findTab` then chooses by the tab in front and the order of the tabs.
 */
import type { UserRight } from '@/store/userPermissions';

/** The screens of every stack, in order; the first one is the stack's first screen. */

export const onboardingRoutes = [
  'ScrSplash',
  'ScrLanguageSelection',
  'ScrOnboarding',
  'ScrLogin',
  'ScrRegister',
  'ScrBusinessType',
  'ScrOtp',
  'ScrVerifyNumber',
  'ScrChooseBusiness',
  'ScrMaxLogins',
  'ScrSuccessfulRegistration',
  'ScrTermsAndServices',
  'ScrPrivacyPolicy',
  'ScrSearchPincode',
  'ScrMpin',
  'ScrFingerPrint',
  'ScrSetupMpin',
] as const;

/** The five tabs, from left to right. */
// oxfmt-ignore
export const tabRoutes = {
  HomeStack: [
    'ScrHome', 'ScrViewStocks', 'ScrGlobalSearch', 'ScrChooseBusiness', 'ScrRegister', 'ScrBusinessType',
    'ScrMaxLogins', 'ScrLanguageSelection', 'ScrViewNotifications', 'ScrHomePopularBrands',
    'ScrSuccessfulRegistration', 'ScrAccountSetup', 'ScrScanBarcodeScanText', 'ScrTapsightTutorial',
  ],
  PurchaseStack: [
    'ScrViewPurchases', 'ScrAddPurchase', 'ScrAddCustomer', 'ScrSearchDistrict', 'ScrSearchProduct',
    'ScrSearchDistributor', 'ScrAddDistributionCustomer', 'ScrDistributorProfile', 'ScrPurchaseDateDetails',
    'ScrAddDistributor', 'ScrPurchaseScanBarcode', 'ScrPurchaseAdjustReturn', 'ScrSearchCustomCharge',
    'ScrPurchaseImportCsvFile', 'ScrPurchaseBillScanPdfUpload', 'ScrPurchaseViewDrafts',
    'ScrAddMultipleImages',
  ],
  StockStack: [
    'ScrViewStocks', 'ScrProductDetails', 'ScrManageCategories', 'ScrAddCategory', 'ScrViewStockBatches',
    'ScrSelectProductsForCategory', 'ScrViewStatement', 'ScrUploadFrontImage', 'ScrUploadBackImage',
    'ScrPromoteOnSocialMedia', 'ScrEditSharing', 'ScrSearchToAddProduct', 'ScrSearchHSNCodes',
    'ScrStockViewProductSubstitutes', 'ScrUpdateContent', 'ScrSearchProduct',
  ],
  SalesStack: [
    'ScrViewSales', 'ScrAddSales', 'ScrAddDoctor', 'ScrSalesReturnAdjustment', 'ScrSaleViewCustomer',
    'ScrSaleViewDateDetails', 'ScrAddCustomer', 'ScrAddDistributionCustomer', 'ScrSearchProduct',
    'ScrScanToAddProduct', 'ScrSearchDistrict', 'ScrSearchCustomCharge', 'ScrSearchDoctor',
    'ScrSaleViewSaleInvoice', 'ScrSearchContact', 'ScrSearchSpecialization', 'ScrSaleViewDrafts',
  ],
  MoreStack: [
    'scrMore', 'ScrPermission', 'ScrBusinessProfile', 'ScrBusinessGstDetails', 'ScrBusinessAddress',
    'ScrUserDevice', 'ScrAddNewUser', 'ScrAddUserSubmitOtp', 'ScrInvoiceInfo', 'ScrPrefixNumber',
    'ScrSignature', 'ScrQRCodes', 'ScrBankDetails', 'ScrInvoiceRemarks', 'ScrContactInvoiceInfo',
    'ScrAccountSettings', 'ScrOnlineStoreSettings', 'ScrStoreLink', 'ScrStoreTheme', 'ScrSaleSettings',
    'ScrAddRemoveInvoiceColumns', 'ScrBusinessReport', 'ScrBusinessReportFilter', 'ScrBusinessReportView',
    'ScrSearchDistributor', 'ScrSearchProduct', 'ScrInvoiceTemplate', 'ScrHelpAndSupportList',
    'ScrHelpAndSupportDetails', 'ScrHelpAndSupportSearch', 'ScrUserProfile', 'ScrPromoteOnSocialMedia',
    'ScrSetupMpin', 'ScrMpin', 'ScrLanguageSelection', 'ScrAboutUs', 'ScrSearchDoctor',
    'ScrSearchExpenseCategory', 'ScrSearchScheduleTypes', 'ScrViewExpenses', 'ScrPartyExpenseDetails',
    'ScrExpenseCategoryDetails', 'ScrAddExpense', 'ScrSelectExpenseParty', 'ScrSearchProductOrService',
    'ScrAddExpenseParty', 'ScrAddProductOrService', 'ScrSearchDistrict', 'ScrSearchStockLocation',
    'ScrOrvantaOnDesktop', 'ScrViewAllTickets', 'ScrTicketType', 'ScrAddNewTicket', 'ScrTicketConfirmation',
    'ScrViewTicketDetails', 'ScrReferral', 'ScrReferralWallet', 'ScrAddBankDetails',
    'ScrTransactionHistory', 'ScrThermalPrinterSettings', 'ScrCashAndBank', 'ScrAddTransaction',
    'ScrCashAndBankCheque', 'ScrAddBankAccount', 'ScrAddWalletAccount', 'ScrAccountAdjustment',
    'ScrAddChequeTransaction', 'ScrAccountStatement', 'ScrSelectPayMode', 'ScrAddPaymentInOut',
    'ScrCreditDebitNoteSettle', 'ScrViewPaymentReceipt', 'ScrAddTxnDetails', 'ScrLaterPaymentViewMode',
    'ScrSearchPaymentModes', 'ScrSearchStockCategory', 'ScrSearchMedicineForm',
  ],
} as const;

/**
 * Taken from the keys of `tabRoutes`, so a tab that is added or removed there makes `RootStack`
 * fail to compile until it follows. Tabs and screens share one argument in `openRoute`, which asks
 * `isTab` first: a screen named like a tab could not be opened by its bare name.
 */
export type TabName = keyof typeof tabRoutes;

/** All that can be opened. While its permission is refused, a tab holds ScrNoPermission. */
export type RouteName = (typeof onboardingRoutes)[number] | (typeof tabRoutes)[TabName][number] | 'ScrNoPermission';

/** With what a screen can be opened, by route; `app/routeParams.ts` lists it. */
export interface ParamsByRoute {}

/**
 * The order matters: `findTab` takes the first tab that has the route when the one in front has
 * not. ScrAddCustomer asked for from HomeStack opens in PurchaseStack, and in SalesStack if
 * `purchase_view` is false. Moving a key in `tabRoutes` therefore changes where shared screens
 * open. `Object.keys` gives text keys in the order they are written, but types them as plain
 * strings, hence the cast.
 */
export const tabNames = Object.keys(tabRoutes) as TabName[];

/** While its permission is refused, a tab holds nothing but the no-permission screen. */
export const tabGates: Partial<Record<TabName, UserRight>> = {
  PurchaseStack: 'purchase_view',
  SalesStack: 'sale_view',
};
