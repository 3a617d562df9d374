import { ovLanguages, ovStrings } from '.';

afterEach(() => ovStrings.setLanguage(ovLanguages.english));

test('a switch changes every member at once and leaves nothing of the other language behind', () => {
  ovStrings.setLanguage(ovLanguages.hindi);
  expect(ovStrings.refer_pharmacies).toBe('Refer Pharmacies');
  expect(ovStrings.bills.print_now).toBe('Print Now');
  expect(ovStrings.bills.new_sale).toBeUndefined();
  expect(ovStrings.dashboard.expense).toBe('Expense');
  expect(ovStrings.parties.yes_delete).toBe('Yes, Delete');

  ovStrings.setLanguage(ovLanguages.english);
  expect(ovStrings).not.toHaveProperty('refer_pharmacies');
  expect(ovStrings.bills.print_now).toBeUndefined();
  expect(ovStrings.more.invoiceInfo.amt_wrt_ptr).toBeUndefined();
  expect(ovStrings.bills.new_sale).toBe('New Sale');
  expect(ovStrings.dashboard.expense).toBe('Total Expenses');
});

test('an unknown language, as an old stored state may name one, changes nothing', () => {
  ovStrings.setLanguage('marathi' as 'hindi');
  expect(ovStrings.btn_save).toBe('Save');
});

test('texts that look like slips are kept letter for letter', () => {
  // Blanks at an end stand before a value that the screen adds.
  expect(ovStrings).toMatchObject({
    btn_default: 'OK',
    you_are: "You're",
    resend_otp: 'Resend OTP in ',
    on_boarding_header_2: 'Unlimited User & Devices now Access Anytime, Anywhere  ',
    stock: {
      units_per_pack: 'Unit(s) per pack',
      units_Per_Pack: 'Units Per Pack',
      cost_markup: 'Markup wrt Net Rate',
      markup_wrt_net_rate: 'Margin % Wrt Net Rate',
    },
    more: {
      editBusinessProfile: { non_gst_registered: 'Non GST Registered ', PAN_number: 'PAN number' },
      invoiceInfo: { invoice_remark_text: 'Create a Standard Invoice remarks ' },
      cashAndBank: { bank_acc_no: 'Acc No: ', upi: 'Upi : ' },
    },
    parties: { parties: 'View Purchases', you_ll_pay: "You'll pay" },
    dashboard: {
      net_payable: 'Overall You’ll Pay',
      top_creditors_subtitle: 'List of Top 3 Suppliers on Due basis ',
    },
  });
});
