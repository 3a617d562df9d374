/*
 * Gives the component of a route by its name. The table joins the onboarding loaders with those of
 * the tabs, and `getScreen` calls the one asked for, which is when the module is required. Two
 * loaders do more: before they return the product search or the substitutes, they hand the drawer
 * for a sale's line to the shared `saleLine` object. The type demands a loader for each
 * `RouteName`, but does not check that its path or export exists, since `require` gives `any`.
 */
import type { ComponentType } from 'react';

import type { RouteName } from '@/navigation/stackRoutes';

import { onboardingScreens } from './onboardingScreens';

/** In a sale some searches lead on to the editor of a line, which itself opens forms of the catalogue. */
function giveSaleLine() {
  // `require` gives the same module object each time, so what is set on `saleLine` here is seen by
  // whatever else takes it from that module. It stays set for the rest of the run.
  const { saleLine } = require('@/screens/catalogue/search/saleLine');
  // Required only when one of the two screens opens. An import at the top would load the editor of
  // a line together with this table.
  saleLine.Drawer = require('@/screens/sales/line/SelectBatchDrawer').SelectBatchDrawer;
}

/** The screens of the tabs by route name. A screen's code runs when the screen first opens. */
const screens: Record<RouteName, () => ComponentType<any>> = {
  ...onboardingScreens,
  // The paths are written out because the bundler collects modules from literal strings; one built
  // from the route name would not be found. A misspelt export comes out as undefined only when the
  // screen is opened. A key repeated below the spread would replace the onboarding loader of that
  // name without an error.
  ScrAccountSettings: () => require('@/screens/settings/account/ScrAccountSettings').ScrAccountSettings,
  ScrThermalPrinterSettings: () => require('@/screens/settings/ScrThermalPrinterSettings').ScrThermalPrinterSettings,
  ScrOrvantaOnDesktop: () => require('@/screens/settings/ScrOrvantaOnDesktop').ScrOrvantaOnDesktop,
  ScrBankDetails: () => require('@/screens/settings/business/ScrBankDetails').ScrBankDetails,
  ScrQRCodes: () => require('@/screens/settings/invoice/ScrQRCodes').ScrQRCodes,
  ScrInvoiceTemplate: () => require('@/screens/settings/invoice/ScrInvoiceTemplate').ScrInvoiceTemplate,
  ScrSignature: () => require('@/screens/settings/invoice/signature/ScrSignature').ScrSignature,
  ScrBusinessProfile: () => require('@/screens/settings/business/ScrBusinessProfile').ScrBusinessProfile,
  ScrBusinessAddress: () => require('@/screens/settings/business/ScrBusinessAddress').ScrBusinessAddress,
  ScrBusinessGstDetails: () => require('@/screens/settings/business/ScrBusinessGstDetails').ScrBusinessGstDetails,
  ScrAddRemoveInvoiceColumns: () =>
    require('@/screens/settings/invoice/ScrAddRemoveInvoiceColumns').ScrAddRemoveInvoiceColumns,
  ScrContactInvoiceInfo: () => require('@/screens/settings/invoice/ScrContactInvoiceInfo').ScrContactInvoiceInfo,
  ScrInvoiceInfo: () => require('@/screens/settings/invoice/ScrInvoiceInfo').ScrInvoiceInfo,
  ScrInvoiceRemarks: () => require('@/screens/settings/invoice/ScrInvoiceRemarks').ScrInvoiceRemarks,
  ScrAboutUs: () => require('@/screens/help/about/ScrAboutUs').ScrAboutUs,
  ScrAccountSetup: () => require('@/screens/home/setUp/ScrAccountSetup').ScrAccountSetup,
  ScrAccountAdjustment: () => require('@/screens/cashAndBank/entries/ScrAccountAdjustment').ScrAccountAdjustment,
  ScrAccountStatement: () => require('@/screens/cashAndBank/statement/ScrAccountStatement').ScrAccountStatement,
  ScrAddBankDetails: () => require('@/screens/referral/ScrAddBankDetails').ScrAddBankDetails,
  ScrAddBankAccount: () => require('@/screens/cashAndBank/accountForm/ScrAddBankAccount').ScrAddBankAccount,
  // The link `expense/add?new_expense=1` brings `new_expense` as the text '1', since `LINK_TEXT`
  // lets that name through.
  ScrAddExpense: () => require('@/screens/expenses/bill/ScrAddExpense').ScrAddExpense,
  ScrAddExpenseParty: () => require('@/screens/expenses/party/ScrAddExpenseParty').ScrAddExpenseParty,
  ScrAddPaymentInOut: () => require('@/screens/payments/inOut/ScrAddPaymentInOut').ScrAddPaymentInOut,
  ScrAddProductOrService: () => require('@/screens/expenses/line/ScrAddProductOrService').ScrAddProductOrService,
  ScrAddPurchase: () => require('@/screens/purchases/bill/ScrAddPurchase').ScrAddPurchase,
  // `followLink` calls `keepNewSale` before it opens this screen, even when it is already in
  // front. What is typed into the bill lies in the store, not in the screen, so two of these
  // screens would share one bill.
  ScrAddSales: () => require('@/screens/sales/bill/ScrAddSales').ScrAddSales,
  ScrAddChequeTransaction: () => require('@/screens/cashAndBank/cheques/ScrAddChequeTransaction').ScrAddChequeTransaction,
  ScrAddDistributor: () => require('@/screens/distributors/ScrAddDistributor').ScrAddDistributor,
  ScrAddDoctor: () => require('@/screens/doctors/ScrAddDoctor').ScrAddDoctor,
  ScrAddCustomer: () => require('@/screens/customers/ScrAddCustomer').ScrAddCustomer,
  ScrAddNewTicket: () => require('@/screens/help/tickets/ScrAddNewTicket').ScrAddNewTicket,
  ScrAddNewUser: () => require('@/screens/users/ScrAddNewUser').ScrAddNewUser,
  ScrAddTransaction: () => require('@/screens/cashAndBank/entries/ScrAddTransaction').ScrAddTransaction,
  ScrAddTxnDetails: () => require('@/screens/payments/inOut/ScrAddTxnDetails').ScrAddTxnDetails,
  ScrAddUserSubmitOtp: () => require('@/screens/users/ScrAddUserSubmitOtp').ScrAddUserSubmitOtp,
  ScrAddWalletAccount: () => require('@/screens/cashAndBank/accountForm/ScrAddWalletAccount').ScrAddWalletAccount,
  // A link can name the tab: `reports/view?report_category_name=X&utm_source=sms` arrives with the
  // first parameter only.
  ScrBusinessReport: () => require('@/screens/reports/ScrBusinessReport').ScrBusinessReport,
  ScrBusinessReportFilter: () => require('@/screens/reports/ScrBusinessReportFilter').ScrBusinessReportFilter,
  ScrBusinessReportView: () => require('@/screens/reports/ScrBusinessReportView').ScrBusinessReportView,
  ScrCashAndBank: () => require('@/screens/cashAndBank/home/ScrCashAndBank').ScrCashAndBank,
  ScrCashAndBankCheque: () => require('@/screens/cashAndBank/cheques/ScrCashAndBankCheque').ScrCashAndBankCheque,
  ScrCreditDebitNoteSettle: () => require('@/screens/payments/inOut/ScrCreditDebitNoteSettle').ScrCreditDebitNoteSettle,
  ScrDistributorProfile: () => require('@/screens/distributors/ScrDistributorProfile').ScrDistributorProfile,
  ScrExpenseCategoryDetails: () =>
    require('@/screens/expenses/lists/ScrExpenseCategoryDetails').ScrExpenseCategoryDetails,
  ScrGlobalSearch: () => require('@/screens/home/search/ScrGlobalSearch').ScrGlobalSearch,
  ScrHelpAndSupportDetails: () => require('@/screens/help/faqs/ScrHelpAndSupportDetails').ScrHelpAndSupportDetails,
  ScrHelpAndSupportList: () => require('@/screens/help/faqs/ScrHelpAndSupportList').ScrHelpAndSupportList,
  ScrHelpAndSupportSearch: () => require('@/screens/help/faqs/ScrHelpAndSupportSearch').ScrHelpAndSupportSearch,
  // `passGate` sends a sign-in link here when token, passcode and open business are all there:
  // `authenticate/mobile` then ends on this screen.
  ScrHome: () => require('@/screens/home/ScrHome').ScrHome,
  ScrHomePopularBrands: () => require('@/screens/home/brands/ScrHomePopularBrands').ScrHomePopularBrands,
  ScrLaterPaymentViewMode: () => require('@/screens/payments/saved/ScrLaterPaymentViewMode').ScrLaterPaymentViewMode,
  // The route name begins with a small letter, the module and its export with a capital. The
  // linking table names this route as the first screen of `MoreStack`, so a rename has to reach
  // both places.
  scrMore: () => require('@/screens/more/ScrMore').ScrMore,
  ScrNoPermission: () => require('@/components/ScrNoPermission').ScrNoPermission,
  ScrPrefixNumber: () => require('@/screens/settings/numbers/ScrPrefixNumber').ScrPrefixNumber,
  ScrPartyExpenseDetails: () => require('@/screens/expenses/lists/ScrPartyExpenseDetails').ScrPartyExpenseDetails,
  ScrPermission: () => require('@/screens/users/ScrPermission').ScrPermission,
  ScrPurchaseAdjustReturn: () => require('@/screens/purchases/returns/ScrPurchaseAdjustReturn').ScrPurchaseAdjustReturn,
  ScrPurchaseScanBarcode: () => require('@/screens/purchases/bill/ScrPurchaseScanBarcode').ScrPurchaseScanBarcode,
  ScrPurchaseBillScanPdfUpload: () =>
    require('@/screens/purchases/import/ScrPurchaseBillScanPdfUpload').ScrPurchaseBillScanPdfUpload,
  ScrPurchaseImportCsvFile: () =>
    require('@/screens/purchases/import/ScrPurchaseImportCsvFile').ScrPurchaseImportCsvFile,
  ScrReferral: () => require('@/screens/referral/ScrReferral').ScrReferral,
  ScrReferralWallet: () => require('@/screens/referral/ScrReferralWallet').ScrReferralWallet,
  ScrPurchaseDateDetails: () => require('@/screens/purchases/lists/ScrPurchaseDateDetails').ScrPurchaseDateDetails,
  ScrPurchaseViewDrafts: () => require('@/screens/purchases/lists/ScrPurchaseViewDrafts').ScrPurchaseViewDrafts,
  ScrSaleSettings: () => require('@/screens/settings/sales/ScrSaleSettings').ScrSaleSettings,
  ScrSaleViewCustomer: () => require('@/screens/customers/ScrSaleViewCustomer').ScrSaleViewCustomer,
  ScrScanBarcodeScanText: () => require('@/screens/home/tapsight/ScrScanBarcodeScanText').ScrScanBarcodeScanText,
  ScrSearchContact: () => require('@/screens/customers/ScrSearchContact').ScrSearchContact,
  ScrSearchCustomCharge: () => require('@/screens/distributors/ScrSearchCustomCharge').ScrSearchCustomCharge,
  ScrSearchDistrict: () => require('@/screens/distributors/ScrSearchDistrict').ScrSearchDistrict,
  ScrSearchDistributor: () => require('@/screens/distributors/ScrSearchDistributor').ScrSearchDistributor,
  // By link the `sale_id` is cut from the path and stays text: `sale/view-invoice/5` gives '5',
  // which is not strictly equal to the number 5.
  ScrSaleViewSaleInvoice: () =>
    require('@/screens/sales/invoice/ScrSaleViewSaleInvoice').ScrSaleViewSaleInvoice,
  ScrSalesReturnAdjustment: () =>
    require('@/screens/sales/returns/ScrSalesReturnAdjustment').ScrSalesReturnAdjustment,
  ScrSearchDoctor: () => require('@/screens/doctors/ScrSearchDoctor').ScrSearchDoctor,
  ScrSearchProductOrService: () =>
    require('@/screens/expenses/line/ScrSearchProductOrService').ScrSearchProductOrService,
  ScrSearchSpecialization: () =>
    require('@/screens/doctors/ScrSearchSpecialization').ScrSearchSpecialization,
  ScrScanToAddProduct: () => require('@/screens/sales/scan/ScrScanToAddProduct').ScrScanToAddProduct,
  // This and the next five routes share one module. Opening the first of them runs it for all six,
  // and each takes its own export, so an error while it loads would hit all six screens.
  ScrSearchExpenseCategory: () => require('@/screens/reports/pickers').ScrSearchExpenseCategory,
  ScrSearchMedicineForm: () => require('@/screens/reports/pickers').ScrSearchMedicineForm,
  ScrSearchPaymentModes: () => require('@/screens/reports/pickers').ScrSearchPaymentModes,
  ScrSearchScheduleTypes: () => require('@/screens/reports/pickers').ScrSearchScheduleTypes,
  ScrSearchStockCategory: () => require('@/screens/reports/pickers').ScrSearchStockCategory,
  ScrSearchStockLocation: () => require('@/screens/reports/pickers').ScrSearchStockLocation,
  ScrSearchProduct: () => {
    // Comes before the component is handed out, so the drawer is in place at the first render. It
    // also runs when the search is opened outside a sale, which then loads the editor of a line
    // too.
    giveSaleLine();
    return require('@/screens/catalogue/ScrSearchProduct').ScrSearchProduct;
  },
  ScrSearchToAddProduct: () => require('@/screens/catalogue/ScrSearchToAddProduct').ScrSearchToAddProduct,
  ScrStockViewProductSubstitutes: () => {
    // Needed here as well: otherwise the drawer would be set only if the product search had been
    // opened earlier in the same run.
    giveSaleLine();
    return require('@/screens/stock/substitutes/ScrStockViewProductSubstitutes').ScrStockViewProductSubstitutes;
  },
  ScrManageCategories: () => require('@/screens/stock/categories/ScrManageCategories').ScrManageCategories,
  ScrAddCategory: () => require('@/screens/stock/categories/ScrAddCategory').ScrAddCategory,
  // Route and component are named differently: the export is `ScrStockSelectProductForCategory`,
  // while `getScreen` takes the route name.
  ScrSelectProductsForCategory: () =>
    require('@/screens/stock/categories/ScrStockSelectProductForCategory').ScrStockSelectProductForCategory,
  ScrUploadFrontImage: () => require('@/screens/stock/photos/ScrUploadFrontImage').ScrUploadFrontImage,
  ScrUploadBackImage: () => require('@/screens/stock/photos/ScrUploadBackImage').ScrUploadBackImage,
  ScrPromoteOnSocialMedia: () => require('@/screens/stock/posters/ScrPromoteOnSocialMedia').ScrPromoteOnSocialMedia,
  ScrEditSharing: () => require('@/screens/stock/posters/ScrEditSharing').ScrEditSharing,
  ScrUpdateContent: () => require('@/screens/stock/posters/ScrUpdateContent').ScrUpdateContent,
  ScrProductDetails: () => require('@/screens/stock/details/ScrProductDetails').ScrProductDetails,
  ScrViewStatement: () => require('@/screens/stock/ScrViewStatement').ScrViewStatement,
  ScrViewStockBatches: () => require('@/screens/stock/ScrViewStockBatches').ScrViewStockBatches,
  ScrSelectExpenseParty: () => require('@/screens/expenses/party/ScrSelectExpenseParty').ScrSelectExpenseParty,
  ScrSelectPayMode: () => require('@/screens/payments/inOut/ScrSelectPayMode').ScrSelectPayMode,
  ScrTapsightTutorial: () => require('@/screens/home/tapsight/ScrTapsightTutorial').ScrTapsightTutorial,
  ScrTicketConfirmation: () => require('@/screens/help/tickets/ScrTicketConfirmation').ScrTicketConfirmation,
  ScrTicketType: () => require('@/screens/help/tickets/ScrTicketType').ScrTicketType,
  ScrTransactionHistory: () => require('@/screens/referral/ScrTransactionHistory').ScrTransactionHistory,
  ScrUserDevice: () => require('@/screens/users/ScrUserDevice').ScrUserDevice,
  ScrUserProfile: () => require('@/screens/users/ScrUserProfile').ScrUserProfile,
  ScrViewAllTickets: () => require('@/screens/help/tickets/ScrViewAllTickets').ScrViewAllTickets,
  ScrViewExpenses: () => require('@/screens/expenses/lists/ScrViewExpenses').ScrViewExpenses,
  ScrViewNotifications: () => require('@/screens/home/notices/ScrViewNotifications').ScrViewNotifications,
  ScrViewPaymentReceipt: () => require('@/screens/payments/saved/ScrViewPaymentReceipt').ScrViewPaymentReceipt,
  // With ticket 12 in front, opened by a link, `tickets/details/12` does nothing in `followLink`.
  // If the screen was opened with `ticket_details` alone, there is no `ticket_id` to match '12',
  // and the link asks for another one.
  ScrViewTicketDetails: () => require('@/screens/help/tickets/ScrViewTicketDetails').ScrViewTicketDetails,
  ScrSaleViewDateDetails: () =>
    require('@/screens/sales/lists/ScrSaleViewDateDetails').ScrSaleViewDateDetails,
  ScrSaleViewDrafts: () => require('@/screens/sales/lists/ScrSaleViewDrafts').ScrSaleViewDrafts,
  // First screen of its tab and also the target of `purchase/view`. It is in `SINGLE`, so
  // `followLink` opens it with `isAnother` false.
  ScrViewPurchases: () => require('@/screens/purchases/lists/ScrViewPurchases').ScrViewPurchases,
  ScrViewSales: () => require('@/screens/sales/lists/ScrViewSales').ScrViewSales,
  ScrViewStocks: () => require('@/screens/stock/ScrViewStocks').ScrViewStocks,

  // Nothing opens these, and no link leads to them.
  ScrAddDistributionCustomer: () =>
    require('@/screens/customers/ScrAddDistributionCustomer').ScrAddDistributionCustomer,
  ScrAddMultipleImages: () => require('@/screens/purchases/import/ScrAddMultipleImages').ScrAddMultipleImages,
  ScrOnlineStoreSettings: () => require('@/screens/settings/store/ScrOnlineStoreSettings').ScrOnlineStoreSettings,
  ScrSearchHSNCodes: () => require('@/screens/catalogue/ScrSearchHSNCodes').ScrSearchHSNCodes,
  ScrStoreLink: () => require('@/screens/settings/store/ScrStoreLink').ScrStoreLink,
  ScrStoreTheme: () => require('@/screens/settings/store/ScrStoreTheme').ScrStoreTheme,
};

/**
 * Calls the loader and does not just look it up, so it belongs where a screen is about to be
 * shown: a loop over the routes would run the code of all screens at once. Later calls return the
 * same component, because modules are cached, and so React can keep a mounted screen. There is no
 * fallback: a name outside the table, forced past the type, throws because undefined cannot be
 * called.
 */
export const getScreen = (route: RouteName) => screens[route]();
