/*
 * Gives the routes of the sign-in stack and the tabs constant names, grouped by area, for code
 * that opens or compares them. `satisfies` lets the compiler reject a value that `stackRoutes.ts`
 * does not register, and `as const` keeps its exact text, from which `ParamsOf` picks the
 * parameters of that one route. The grouping itself steers nothing: `findTab` looks a name up in
 * `tabRoutes`, and `mayOpen` searches the text of the value for fragments such as "sale" or
 * "stock", so a changed value can change the permission it needs. `MainScreens` reads the other
 * objects while the module loads and has to stay below them.
 */
import type { RouteName, TabName } from './stackRoutes';

/**
 * Names of `stackRoutes.ts`, by area. Whatever takes a route takes the plain text as well. A value equals its key but
 * for three: scrMore, ScrSalesReturnAdjustment and ScrPurchaseScanBarcode.
 */

export const RootStack = {
  HomeStack: 'HomeStack',
  SalesStack: 'SalesStack',
  StockStack: 'StockStack',
  PurchaseStack: 'PurchaseStack',
  MoreStack: 'MoreStack',
} as const satisfies Record<TabName, TabName>;

/**
 * Each of these is in `onboardingRoutes`, and some are in a tab as well. ScrChooseBusiness also
 * lies in HomeStack, so it opens with or without the tabs. ScrLogin and ScrOtp lie in no tab:
 * while the tabs are shown and due, `openRoute` finds no place for them and does nothing.
 */
export const LandingScreens = {
  ScrSplash: 'ScrSplash',
  ScrOnboarding: 'ScrOnboarding',
  ScrLogin: 'ScrLogin',
  ScrRegister: 'ScrRegister',
  ScrBusinessType: 'ScrBusinessType',
  ScrOtp: 'ScrOtp',
  ScrVerifyNumber: 'ScrVerifyNumber',
  ScrChooseBusiness: 'ScrChooseBusiness',
  ScrMaxLogins: 'ScrMaxLogins',
  ScrSuccessfulRegistration: 'ScrSuccessfulRegistration',
  ScrLanguageSelection: 'ScrLanguageSelection',
  ScrPrivacyPolicy: 'ScrPrivacyPolicy',
  ScrTermsAndServices: 'ScrTermsAndServices',
  ScrFingerPrint: 'ScrFingerPrint',
  ScrMpin: 'ScrMpin',
  ScrSetupMpin: 'ScrSetupMpin',
} as const satisfies Record<string, RouteName>;

/**
 * All of these are registered in MoreStack; ScrPromoteOnSocialMedia is in StockStack too. The
 * value of ScrMore begins with a small "s", and route names are compared exactly, so the text
 * "ScrMore" would find no tab. Through `rootNavigate` the fragments count here as well:
 * ScrSaleSettings needs `sale_view` and ScrViewExpenses needs `expense_view`, although MoreStack
 * itself has no gate.
 */
export const MoreScreens = {
  ScrBusinessProfile: 'ScrBusinessProfile',
  ScrMore: 'scrMore',
  ScrAccountSettings: 'ScrAccountSettings',
  ScrInvoiceInfo: 'ScrInvoiceInfo',
  ScrBankDetails: 'ScrBankDetails',
  ScrContactInvoiceInfo: 'ScrContactInvoiceInfo',
  ScrInvoiceRemarks: 'ScrInvoiceRemarks',
  ScrPrefixNumber: 'ScrPrefixNumber',
  ScrSignature: 'ScrSignature',
  ScrAddNewUser: 'ScrAddNewUser',
  ScrPermission: 'ScrPermission',
  ScrAddUserSubmitOtp: 'ScrAddUserSubmitOtp',
  ScrUserDevice: 'ScrUserDevice',
  ScrSaleSettings: 'ScrSaleSettings',
  ScrBusinessGstDetails: 'ScrBusinessGstDetails',
  ScrAddRemoveInvoiceColumns: 'ScrAddRemoveInvoiceColumns',
  ScrBusinessAddress: 'ScrBusinessAddress',
  ScrQRCodes: 'ScrQRCodes',
  ScrBusinessReport: 'ScrBusinessReport',
  ScrBusinessReportFilter: 'ScrBusinessReportFilter',
  ScrBusinessReportView: 'ScrBusinessReportView',
  ScrInvoiceTemplate: 'ScrInvoiceTemplate',
  ScrHelpAndSupportList: 'ScrHelpAndSupportList',
  ScrHelpAndSupportDetails: 'ScrHelpAndSupportDetails',
  ScrHelpAndSupportSearch: 'ScrHelpAndSupportSearch',
  ScrPromoteOnSocialMedia: 'ScrPromoteOnSocialMedia',
  ScrUserProfile: 'ScrUserProfile',
  ScrAboutUs: 'ScrAboutUs',
  ScrViewExpenses: 'ScrViewExpenses',
  ScrPartyExpenseDetails: 'ScrPartyExpenseDetails',
  ScrExpenseCategoryDetails: 'ScrExpenseCategoryDetails',
  ScrAddExpense: 'ScrAddExpense',
  ScrSelectExpenseParty: 'ScrSelectExpenseParty',
  ScrSearchProductOrService: 'ScrSearchProductOrService',
  ScrAddExpenseParty: 'ScrAddExpenseParty',
  ScrAddProductOrService: 'ScrAddProductOrService',
  ScrOrvantaOnDesktop: 'ScrOrvantaOnDesktop',
  ScrViewAllTickets: 'ScrViewAllTickets',
  ScrTicketType: 'ScrTicketType',
  ScrAddNewTicket: 'ScrAddNewTicket',
  ScrTicketConfirmation: 'ScrTicketConfirmation',
  ScrViewTicketDetails: 'ScrViewTicketDetails',
  ScrReferral: 'ScrReferral',
  ScrReferralWallet: 'ScrReferralWallet',
  ScrAddBankDetails: 'ScrAddBankDetails',
  ScrTransactionHistory: 'ScrTransactionHistory',
  ScrThermalPrinterSettings: 'ScrThermalPrinterSettings',
  ScrCashAndBank: 'ScrCashAndBank',
  ScrAddTransaction: 'ScrAddTransaction',
  ScrCashAndBankCheque: 'ScrCashAndBankCheque',
  ScrAddBankAccount: 'ScrAddBankAccount',
  ScrAddWalletAccount: 'ScrAddWalletAccount',
  ScrAccountStatement: 'ScrAccountStatement',
  ScrAccountAdjustment: 'ScrAccountAdjustment',
  ScrAddChequeTransaction: 'ScrAddChequeTransaction',
  ScrSelectPayMode: 'ScrSelectPayMode',
  ScrAddPaymentInOut: 'ScrAddPaymentInOut',
  ScrAddTxnDetails: 'ScrAddTxnDetails',
  ScrLaterPaymentViewMode: 'ScrLaterPaymentViewMode',
  ScrCreditDebitNoteSettle: 'ScrCreditDebitNoteSettle',
  ScrViewPaymentReceipt: 'ScrViewPaymentReceipt',
} as const satisfies Record<string, RouteName>;

/**
 * Several tabs register some of these, so that a search opens over the form that asked for it.
 * ScrSearchProduct stays in SalesStack when that is in front, but from HomeStack, which lacks it,
 * it goes to PurchaseStack, or to StockStack if `purchase_view` is refused.
 * ScrSearchSpecialization is in SalesStack alone and opens nowhere while `sale_view` is refused.
 */
export const UniversalSearchScreens = {
  ScrSearchProduct: 'ScrSearchProduct',
  ScrSearchDistrict: 'ScrSearchDistrict',
  ScrSearchDistributor: 'ScrSearchDistributor',
  ScrSearchCustomCharge: 'ScrSearchCustomCharge',
  ScrSearchExpenseCategory: 'ScrSearchExpenseCategory',
  ScrSearchScheduleTypes: 'ScrSearchScheduleTypes',
  ScrSearchSpecialization: 'ScrSearchSpecialization',
  ScrSearchStockLocation: 'ScrSearchStockLocation',
  ScrSearchPaymentModes: 'ScrSearchPaymentModes',
  ScrSearchStockCategory: 'ScrSearchStockCategory',
  ScrSearchMedicineForm: 'ScrSearchMedicineForm',
} as const satisfies Record<string, RouteName>;

/**
 * ScrViewStocks is the first screen of StockStack and also a screen of HomeStack. Asked for by its
 * bare name from SalesStack, it opens in HomeStack, which comes first in `tabNames`; name the
 * StockStack tab as well to reach the other one.
 */
export const StockScreens = {
  ScrViewStocks: 'ScrViewStocks',
  ScrAddCategory: 'ScrAddCategory',
  ScrSelectProductsForCategory: 'ScrSelectProductsForCategory',
  ScrProductDetails: 'ScrProductDetails',
  ScrViewStockBatches: 'ScrViewStockBatches',
  ScrViewStatement: 'ScrViewStatement',
  ScrUploadFrontImage: 'ScrUploadFrontImage',
  ScrUploadBackImage: 'ScrUploadBackImage',
  ScrManageCategories: 'ScrManageCategories',
  ScrUpdateContent: 'ScrUpdateContent',
  ScrEditSharing: 'ScrEditSharing',
  ScrPromoteOnSocialMedia: 'ScrPromoteOnSocialMedia',
  ScrStockViewProductSubstitutes: 'ScrStockViewProductSubstitutes',
  ScrSearchToAddProduct: 'ScrSearchToAddProduct',
} as const satisfies Record<string, RouteName>;

/**
 * ScrAddCustomer is in PurchaseStack too, and from a tab without it that one is found first. To be
 * sure of the sales tab, open it with `navigateToStackThenPage`.
 */
export const SalesScreens = {
  ScrViewSales: 'ScrViewSales',
  ScrAddSales: 'ScrAddSales',
  ScrSearchDoctor: 'ScrSearchDoctor',
  ScrAdjustSaleReturn: 'ScrSalesReturnAdjustment',
  ScrSaleViewCustomer: 'ScrSaleViewCustomer',
  ScrSaleViewDateDetails: 'ScrSaleViewDateDetails',
  ScrAddCustomer: 'ScrAddCustomer',
  ScrAddDoctor: 'ScrAddDoctor',
  ScrSearchContact: 'ScrSearchContact',
  ScrSaleViewSaleInvoice: 'ScrSaleViewSaleInvoice',
  ScrSaleViewDrafts: 'ScrSaleViewDrafts',
} as const satisfies Record<string, RouteName>;

/**
 * ScrNoPermission is not listed in `tabRoutes`: `registers` finds it only in a tab whose gate is
 * refused, which can be SalesStack as well as PurchaseStack. With neither refused, `openRoute`
 * does nothing for it.
 */
export const PurchaseScreens = {
  ScrViewPurchases: 'ScrViewPurchases',
  ScrAddPurchase: 'ScrAddPurchase',
  ScrScanToAddProduct: 'ScrPurchaseScanBarcode',
  ScrDistributorProfile: 'ScrDistributorProfile',
  ScrPurchaseAdjustReturn: 'ScrPurchaseAdjustReturn',
  ScrPurchaseDateDetails: 'ScrPurchaseDateDetails',
  ScrPurchaseImportCsvFile: 'ScrPurchaseImportCsvFile',
  ScrPurchaseBillScanPdfUpload: 'ScrPurchaseBillScanPdfUpload',
  ScrNoPermission: 'ScrNoPermission',
  ScrPurchaseViewDrafts: 'ScrPurchaseViewDrafts',
  ScrAddDistributor: 'ScrAddDistributor',
} as const satisfies Record<string, RouteName>;

/**
 * PurchaseScreens has a key of the same name with another value. This one opens a screen of
 * SalesStack, that one a screen of PurchaseStack, so mind which object is used.
 */
export const SalePurchaseScreens = {
  ScrScanToAddProduct: 'ScrScanToAddProduct',
} as const satisfies Record<string, RouteName>;

/**
 * These are registered in HomeStack alone, so opening one from another tab changes the tab.
 * ScrHome is also where `quickActionBackNavigationSuper` leads when a quick action names no
 * screen.
 */
export const HomeScreens = {
  ScrHome: 'ScrHome',
  ScrViewNotifications: 'ScrViewNotifications',
  ScrHomePopularBrands: 'ScrHomePopularBrands',
  ScrGlobalSearch: 'ScrGlobalSearch',
  ScrAccountSetup: 'ScrAccountSetup',
  ScrScanBarcodeScanText: 'ScrScanBarcodeScanText',
  ScrTapsightTutorial: 'ScrTapsightTutorial',
} as const satisfies Record<string, RouteName>;

/** The tab bar shows while one of these routes is focused. */
export const MainScreens: readonly string[] = [
  HomeScreens.ScrHome,
  SalesScreens.ScrViewSales,
  StockScreens.ScrViewStocks,
  PurchaseScreens.ScrViewPurchases,
  MoreScreens.ScrMore,
  PurchaseScreens.ScrNoPermission,
];
