import { english } from './english';

const { stock, more, parties, bills, dashboard } = english;

/**
 * English texts too, not Hindi ones: the English table with some texts added, some worded
 * differently and some missing (`undefined`).
 */
export const hindi = {
  ...english,
  refer_pharmacies: 'Refer Pharmacies',
  login_you_agree: 'By continuing, you agree to our',
  resend_otp: 'Resend OTP in',
  additional_info: 'Additional Info',
  stock: {
    ...stock,
    your_markup: undefined,
    account_balance: 'Account Balance',
    do_you_mean: 'Did you mean',
    successfully_added_to_cart: 'Added to Cart',
  },
  more: {
    ...more,
    editBusinessProfile: {
      ...more.editBusinessProfile,
      drug_license_number_form_20: 'Drug License Number - Form 20',
    },
    permission: { ...more.permission, quotation: 'Quotation' },
    invoiceInfo: {
      ...more.invoiceInfo,
      amt_wrt_sale_rate: 'Amount wrt Sale Rate',
      amt_wrt_ptr: 'Amount wrt PTR',
      product_mrp: 'Product MRP',
    },
    businessReport: { ...more.businessReport, patient_name: 'Patient Name' },
    cashAndBank: {
      ...more.cashAndBank,
      current_bal: undefined,
      balance_as_on_date: 'Balance On Date',
      upi: 'UPI: ',
    },
  },
  parties: { ...parties, quotation: undefined, account_balance: 'Account Balance' },
  bills: {
    ...bills,
    next_medicine: undefined,
    disclaimer: undefined,
    new_sale: undefined,
    print_now: 'Print Now',
  },
  dashboard: {
    ...dashboard,
    net_sales: 'Net Sales',
    profit: 'Profit',
    net_purchase: 'Net Purchase',
    expense: 'Expense',
  },
};
