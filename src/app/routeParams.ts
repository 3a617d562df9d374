/**
 * With what each route can be opened, for `openRoute` and `useParams`. What is not listed takes nothing. It stands
 * here because some of it belongs to the screens, which the lower floors do not know.
 */
import type { ChequeRow } from '@/api/cheques';
import type { DayFigures } from '@/api/days';
import type { Doctor, Specialization } from '@/api/doctors';
import type { FaqAnswer } from '@/api/faqs';
import type { District } from '@/api/geography';
import type { Brand } from '@/api/home';
import type { NamedPayment, PartyDetail, Payment, SettlementRow } from '@/api/payments';
import type { NewBusiness } from '@/api/registration';
import type { ReportDates, ReportDescriptor } from '@/api/reports';
import type { InvoiceRoute } from '@/api/saleInvoices';
import type { Product, StockCategory } from '@/api/stock';
import type { SupportTicket, TicketCategory } from '@/api/tickets';
import type { NewUser } from '@/api/users';
import type { RouteName, TabName } from '@/navigation/stackRoutes';
import type { Direction } from '@/screens/cashAndBank/directions';
import type { EntryParams } from '@/screens/cashAndBank/entries/OpenedEntry';
import type { EViewMode } from '@/screens/cashAndBank/viewMode';
import type { CustomerFormParams } from '@/screens/customers/customerForm';
import type { District as DoctorDistrict, DoctorInfo } from '@/screens/doctors/doctorRoutes';
import type { RegisterForm } from '@/screens/onboarding/registerForm';
import type { EntityInfo } from '@/screens/payments/inOut/party';
import type { PickedRows } from '@/screens/reports/answers';
import type { ReportSelection } from '@/screens/reports/selection';
import type { Wanted } from '@/screens/stock/list/useStockFilters';
import type { PhotoProduct } from '@/screens/stock/photos/PhotoScreen';
import type { DetailsWay } from '@/screens/stock/stockRoutes';
import type { ExpenseLine } from '@/store/addExpense';
import type { PurchaseDetail } from '@/store/addPurchase';
import type { SaleDetail } from '@/store/addSale';
import type { PaymentAccount } from '@/store/cashAndBank';
import type { Distributor } from '@/store/distributor';
import type { ExpensePartyModel } from '@/store/expenses';
import type { Mode } from '@/store/modes';
import type { Identifier, OpenRecord } from '@/store/types';

/** For a picker: who gets the choice. */
type Asked = { fromScreen?: RouteName };
/** Into the registration form that the user went back from. */
type Typed = { typed?: RegisterForm };
type ForRoute = { screen?: RouteName };
/** Where the way back leads. */
type WayBack = { toScreen?: RouteName };

declare module '@/navigation/stackRoutes' {
  interface ParamsByRoute {
    ScrAccountAdjustment: EntryParams;
    ScrAccountSettings: Asked;
    ScrAddBankAccount: { mode?: Mode; selected_account?: PaymentAccount } & Asked;
    ScrAddWalletAccount: ParamsByRoute['ScrAddBankAccount'];
    ScrAddCategory: { initialData?: StockCategory };
    ScrAddChequeTransaction: { details: ChequeRow; mode?: EViewMode; is_bearer_cheque?: boolean };
    ScrAddCustomer: CustomerFormParams;
    ScrAddDistributionCustomer: { view?: number };
    ScrAddDistributor: { view?: number; /** Who waits for a new distributor. */ toScreen?: RouteName; districtObj?: District };
    ScrAddDoctor: {
      /** The doctor search, which then gives the opening values. */
      fromScreen?: RouteName;
      /** For whom the search was looking for a doctor. */
      toScreen?: RouteName;
      /** Where that search lies. */
      searchTab?: TabName;
      initiallyFilledInfo?: DoctorInfo;
      districtObj?: DoctorDistrict;
      specializationObj?: Specialization;
    };
    ScrAddExpense: {
      /** From a link: whatever is being entered gives way to a new expense. */
      new_expense?: unknown;
      selectedParty?: ExpensePartyModel;
      fromScreen?: RouteName;
    };
    ScrAddExpenseParty: { view?: number; initiallyFilledInfo?: ExpensePartyModel; districtObj?: District };
    ScrAddNewTicket: { ticket_type?: TicketCategory };
    ScrAddPaymentInOut: {
      selected_account_information: PaymentAccount;
      entity_info: EntityInfo;
      /** What was settled with notes, which fixes the amount here, and all the notes that were offered. */
      added_credit_or_debit_amount?: number;
      /** What was typed there, where the notes give less. */
      too_much?: string;
      adjustments?: SettlementRow[];
    };
    ScrAddProductOrService: {
      selectedProduct?: ExpenseLine;
      toScreen?: RouteName;
      /** The expense itself when one of its lines is changed. */
      fromScreen?: RouteName;
    };
    ScrAddPurchase: {
      selectedDistributor?: Distributor;
      fromScreen?: RouteName;
      customChargeData?: Partial<PurchaseDetail>;
      /** What has changed since the bill was left as a draft. */
      notices?: string[];
    };
    ScrAddSales: {
      fromScreen?: RouteName;
      customChargeData?: Partial<SaleDetail>;
      /** How the quantity of a line was spread over several batches. */
      allocation_response?: string;
      /** What has changed since the bill was left as a draft. */
      notices?: string[];
    };
    ScrAddTransaction: EntryParams & { txnType?: Direction };
    ScrAddTxnDetails: {
      /** When the amount was first asked for, by which the payment is known until it is saved. */
      begun_at: number;
      entity_information: EntityInfo;
      payment_mode: PaymentAccount;
      transaction_amount: number;
      /** What was typed, where the amount was cut to what is due. */
      too_much?: string;
      settlements: SettlementRow[];
      adjustments: SettlementRow[];
      party_info: PartyDetail;
      due_amount?: string;
      due_amount_color: string;
    };
    ScrAddUserSubmitOtp: { newUser: NewUser };
    ScrBusinessReport: { /** The tab to show. */ report_category_name?: string };
    ScrBusinessReportFilter: {
      selected_report?: ReportDescriptor;
      is_from_starred_section?: boolean;
      /** From the report's view, where the user can change the days. */
      selected_date_range?: ReportDates;
      /** Comes back with a payment mode: two filters share that picker. */
      uniqueKey?: string;
    } & PickedRows &
      Asked;
    ScrBusinessReportView: Partial<ReportSelection>;
    ScrBusinessType: Typed;
    ScrCashAndBank: { fromScreen?: RouteName; drawer?: string };
    ScrCashAndBankCheque: { screen?: 'Open' | 'Cleared' };
    ScrChooseBusiness: Asked;
    ScrCreditDebitNoteSettle: { selected_account_information: PaymentAccount; entity_info: EntityInfo };
    ScrEditSharing: Asked;
    ScrHelpAndSupportDetails: { faq?: FaqAnswer; faq_id?: string; from_screen?: RouteName };
    ScrHelpAndSupportList: WayBack;
    ScrHelpAndSupportSearch: {
      search_text?: string;
      fromScreen?: RouteName;
      /** Asked for help in another tab, which is returned to as it was left. */
      fromTab?: TabName;
    };
    ScrHomePopularBrands: { brand: Brand };
    ScrInvoiceInfo: WayBack;
    ScrLanguageSelection: Asked;
    ScrLaterPaymentViewMode: { transaction?: NamedPayment; fromScreen?: RouteName };
    ScrMpin: Asked & { /** Why the user was led here. */ notice?: string };
    ScrOrvantaOnDesktop: WayBack;
    ScrOtp: { mobile?: Identifier; otp?: string };
    ScrPartyExpenseDetails: Asked;
    ScrPermission: { selectedUser?: { business_user_id?: number } };
    ScrPrefixNumber: WayBack;
    ScrProductDetails: DetailsWay;
    ScrPromoteOnSocialMedia: WayBack;
    ScrPurchaseBillScanPdfUpload: {
      uploadType?: string;
      /** Found or created for the row whose search was opened last. */
      productDetail?: Product;
      /** The pages of a long bill, as data addresses. */
      selected_images?: { record_image_base64: string }[];
    };
    ScrPurchaseDateDetails: { initialData?: DayFigures; openReturns?: boolean; fromScreen?: RouteName };
    ScrPurchaseImportCsvFile: {
      selectedDistributor?: Distributor;
      /** Found or created for the row whose search was opened last. */
      productDetail?: Product;
    };
    ScrRegister: Typed & Pick<NewBusiness, 'business_type'>;
    ScrSaleSettings: WayBack & { selectedDoctor?: Doctor };
    ScrSaleViewDateDetails: { initialData?: DayFigures; openReturns?: boolean };
    ScrSaleViewSaleInvoice: Partial<InvoiceRoute>;
    ScrSearchContact: { customerName?: string };
    ScrSearchCustomCharge: Asked;
    ScrSearchDistributor: {
      /** Who asks: gets the pick as `selectedDistributor`. */
      toScreen?: RouteName;
      /** The pick takes over all that `distributor_info` has. */
      merge_distributor?: boolean;
      distributor_info?: Distributor;
      districtObj?: District;
    };
    ScrSearchDistrict: ForRoute;
    ScrSearchDoctor: Asked & { districtObj?: DoctorDistrict; /** Of a doctor just added. */ addDoctorInfo?: DoctorInfo };
    ScrSearchExpenseCategory: Asked;
    ScrSearchHSNCodes: {
      /** Who gets the code. */ backScreenName: RouteName;
      /** Goes back with the code in it. */ initialData?: OpenRecord;
    };
    ScrSearchMedicineForm: Asked;
    ScrSearchPaymentModes: Asked & { /** Comes back with the answer: two filters share the picker. */ uniqueKey?: string };
    ScrSearchPincode: ForRoute;
    ScrSearchProduct: Asked & { searchText?: string };
    ScrSearchProductOrService: WayBack;
    ScrSearchScheduleTypes: Asked;
    ScrSearchSpecialization: ForRoute;
    ScrSearchStockCategory: Asked;
    ScrSearchStockLocation: Asked;
    ScrSelectExpenseParty: Asked;
    ScrSelectPayMode: { entity_info?: EntityInfo; isCustomer?: boolean; initialPayment?: boolean };
    ScrSetupMpin: Asked & { authStatusCode?: number };
    ScrStockViewProductSubstitutes: Asked & { toScreen?: RouteName | 'ScrSelectBatch' };
    ScrTicketConfirmation: { new_ticket?: SupportTicket };
    ScrUpdateContent: Asked;
    ScrUploadBackImage: { product?: PhotoProduct };
    ScrUploadFrontImage: { product?: PhotoProduct };
    ScrViewPaymentReceipt: { payment: Payment; party_detail?: PartyDetail; from_screen?: RouteName };
    ScrViewPurchases: {
      /** The purchase screen, after a save. */ from_screen?: RouteName;
      /** Named by a link. */ drawer?: string;
      fromScreen?: RouteName;
      range?: unknown;
    };
    ScrViewSales: { fromScreen?: RouteName; range?: unknown };
    ScrViewStatement: DetailsWay;
    ScrViewStocks: Wanted & {
      /** A product was just created: it opens at once, for its settings. */
      open_product_settings?: boolean;
      productDetail?: Product;
    };
    ScrViewTicketDetails: { ticket_details?: { ticket_id?: number | null }; ticket_id?: string };
  }
}
