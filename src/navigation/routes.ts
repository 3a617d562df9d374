/**
 * The names of all routes. A value equals its key but for three: scrMore, ScrSalesReturnAdjustment and
 * ScrPurchaseScanBarcode. One text in several tables names the same route.
 */

export const RootStack = {
  HomeStack: 'HomeStack',
  SalesStack: 'SalesStack',
  StockStack: 'StockStack',
  PurchaseStack: 'PurchaseStack',
  MoreStack: 'MoreStack',
  LandingStack: 'LandingStack',
} as const;

export const LandingScreens = {
  ScrIntro: 'ScrIntro',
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
  ScrSearchPincode: 'ScrSearchPincode',
  ScrPrivacyPolicy: 'ScrPrivacyPolicy',
  ScrTermsAndServices: 'ScrTermsAndServices',
  ScrFingerPrint: 'ScrFingerPrint',
  ScrMpin: 'ScrMpin',
  ScrSetupMpin: 'ScrSetupMpin',
} as const;

export const MoreScreens = {
  ScrIntro: 'ScrIntro',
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
  ScrOnlineStoreSettings: 'ScrOnlineStoreSettings',
  ScrBusinessGstDetails: 'ScrBusinessGstDetails',
  ScrAddRemoveInvoiceColumns: 'ScrAddRemoveInvoiceColumns',
  ScrBusinessAddress: 'ScrBusinessAddress',
  ScrQRCodes: 'ScrQRCodes',
  ScrBusinessReport: 'ScrBusinessReport',
  ScrBusinessReportFilter: 'ScrBusinessReportFilter',
  ScrBusinessReportView: 'ScrBusinessReportView',
  ScrBusinessLogo: 'ScrBusinessLogo',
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
} as const;

export const UniversalProductScreens = {
  ScrAddMultipleImages: 'ScrAddMultipleImages',
} as const;

export const UniversalSearchScreens = {
  ScrSearchProduct: 'ScrSearchProduct',
  ScrSearchPincode: 'ScrSearchPincode',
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
} as const;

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
} as const;

export const SalesScreens = {
  ScrViewSales: 'ScrViewSales',
  ScrAddSales: 'ScrAddSales',
  ScrSearchDoctor: 'ScrSearchDoctor',
  ScrAdjustSaleReturn: 'ScrSalesReturnAdjustment',
  ScrSearchCustomCharge: 'ScrSearchCustomCharge',
  ScrSelectBatch: 'ScrSelectBatch',
  ScrChangeBatch: 'ScrChangeBatch',
  ScrUploadPrescription: 'ScrUploadPrescription',
  ScrSaleViewCustomer: 'ScrSaleViewCustomer',
  ScrSaleViewDateDetails: 'ScrSaleViewDateDetails',
  ScrAddCustomer: 'ScrAddCustomer',
  ScrAddDistributionCustomer: 'ScrAddDistributionCustomer',
  ScrAddPaymentSales: 'ScrAddPaymentSales',
  ScrAddDoctor: 'ScrAddDoctor',
  ScrSearchContact: 'ScrSearchContact',
  ScrSaleViewSaleInvoice: 'ScrSaleViewSaleInvoice',
  ScrSaleViewDrafts: 'ScrSaleViewDrafts',
} as const;

export const PurchaseScreens = {
  ScrViewPurchases: 'ScrViewPurchases',
  ScrAddPurchase: 'ScrAddPurchase',
  ScrScanToAddProduct: 'ScrPurchaseScanBarcode',
  ScrDistributorProfile: 'ScrDistributorProfile',
  ScrCustomCharge: 'ScrCustomCharge',
  ScrPurchaseAdjustReturn: 'ScrPurchaseAdjustReturn',
  ScrPurchaseDateDetails: 'ScrPurchaseDateDetails',
  ScrPurchaseAddPayment: 'ScrPurchaseAddPayment',
  ScrPurchaseImportCsvFile: 'ScrPurchaseImportCsvFile',
  ScrPurchaseBillScanPdfUpload: 'ScrPurchaseBillScanPdfUpload',
  ScrNoPermission: 'ScrNoPermission',
  ScrPurchaseViewDrafts: 'ScrPurchaseViewDrafts',
  ScrSelectPayMode: 'ScrSelectPayMode',
  ScrAddDistributor: 'ScrAddDistributor',
} as const;

export const SalePurchaseScreens = {
  ScrScanToAddProduct: 'ScrScanToAddProduct',
  ScrCustomCharge: 'ScrCustomCharge',
} as const;

export const HomeScreens = {
  ScrHome: 'ScrHome',
  ScrViewNotifications: 'ScrViewNotifications',
  ScrHomePopularBrands: 'ScrHomePopularBrands',
  ScrGlobalSearch: 'ScrGlobalSearch',
  ScrAccountSetup: 'ScrAccountSetup',
  ScrScanBarcodeScanText: 'ScrScanBarcodeScanText',
  ScrTapsightTutorial: 'ScrTapsightTutorial',
} as const;

/** The tab bar shows while one of these routes is focused. */
export const MainScreens: readonly string[] = [
  HomeScreens.ScrHome,
  SalesScreens.ScrViewSales,
  StockScreens.ScrViewStocks,
  PurchaseScreens.ScrViewPurchases,
  MoreScreens.ScrMore,
  PurchaseScreens.ScrNoPermission,
];

/** The tab bar also shows while the pending deep-link path is exactly one of these. */
export const MainDeepLinks: readonly string[] = ['home/view'];

/** A pending deep-link path that contains one of these counts as no path. */
export const LandingStackDeeplinkPatterns: readonly string[] = ['authenticate', 'business/select'];
