/*
 * Holds the rules of the customer form apart from its screens: how a new customer is filled from
 * what the route brings, which entries are refused, how an address passes between the customer and
 * the address drawer, and which optional details are listed. The functions read nothing from the
 * store and change none of their arguments; they return records, partial records to lay over a
 * customer, or text. Whether the business is a retailer or a distributor comes in as a flag, and
 * it changes both the address text and the list of details.
 */
import type { BankDetails } from '@/components/DrawerAddBankDetails';
import { addressText, type Address } from '@/components/DrawerAddAddress';
import { GSTIN_LENGTH } from '@/components/gst/gstRegistration';
import { firstFailure, type Checks } from '@/core/hooks/useForm';
import { ovStrings } from '@/core/strings';
import { checkValidField, getDateFromYYYYMMDD, INR, readAmount, toPlainNumber } from '@/core/values';
import type { RouteName } from '@/navigation/stackRoutes';
import { Customer } from '@/store/customer';

/** What the customer form is opened for. 0 leaves it as it is. */
export const ADD_CUSTOMER_TYPES = { add: 1, edit: 2 } as const;

/** A customer as the form edits and sends him: with his account, his route and the parts of his address. */
export type CustomerRecord = Customer &
  Omit<BankDetails, 'business_branch_id'> & {
    customer_address_line_1?: string;
    customer_address_line_2?: string;
    fssai_expiry_date?: string;
    total_discount?: boolean;
    discount_on_value?: boolean;
    route_name?: string;
    area_name?: string;
  };

/**
 * Every part is optional, because the same route serves a first opening and the return from a
 * picker, which brings only its own part.
 */
export type CustomerFormParams = {
  view?: number;
  toScreen?: RouteName;
  fromScreen?: RouteName;
  contact?: { contact_name?: string; mobile_number?: string };
  initiallyFilledInfo?: { customer_name?: string };
  pincodeObj?: { pincode?: string; state?: string; district?: string };
};

/** What other screens know of the customer already. */
export const takeOver = ({ contact, pincodeObj }: CustomerFormParams = {}): Partial<CustomerRecord> => ({
  ...(contact && { customer_name: contact.contact_name, customer_mobile_number: contact.mobile_number }),
  ...(pincodeObj?.pincode && {
    pincode: pincodeObj.pincode,
    customer_state: pincodeObj.state,
    customer_district: pincodeObj.district,
  }),
});

/** Whoever was searched for in vain is the new customer; a text that begins as a number is taken for his mobile number. */
export function newCustomer({ initiallyFilledInfo, ...params }: CustomerFormParams = {}): CustomerRecord {
  // Without a searched text this is '', which fills neither name nor number.
  const text = initiallyFilledInfo?.customer_name ?? '';
  // Leading blanks and one sign are allowed before the digit: ' +91 98123' is a number, 'Asha 2'
  // is a name.
  const isNumber = /^\s*[+-]?\d/.test(text);
  const found = isNumber ? { customer_mobile_number: toPlainNumber(text) } : { customer_name: text };
  // The order sets who wins: the defaults first, then the searched text, then a contact or pincode
  // that was picked. A blank text spreads '' and so adds nothing.
  return { ...Customer(), ...(text.trim() && found), ...takeOver(params) };
}

export const findProblem = (customer: CustomerRecord, isMobileRequired: boolean) => {
  // The order matters, as only the first failing check is reported: with both name and number
  // missing, the user is asked for the name. When all pass, the result is undefined.
  const checks: Checks<CustomerRecord> = [
    [({ customer_name }) => checkValidField(customer_name), 'Please fill Customer Name'],
    [
      ({ customer_mobile_number }) => !isMobileRequired || checkValidField(customer_mobile_number),
      'Please fill Customer Mobile Number',
    ],
    [
      ({ customer_is_business, customer_gstin }) =>
        !customer_is_business || !customer_gstin || customer_gstin.length === GSTIN_LENGTH,
      'Please fill valid GSTIN',
    ],
  ];
  return firstFailure(customer, checks);
};

export const fromAddress = (address: Address, isOfRetailer: boolean): Partial<CustomerRecord> => {
  const { customer_address_line_1, customer_address_line_2, pincode, pincode_id } = address;
  // Emptied parts are written as undefined instead of being left out, so that spreading the result
  // over a customer clears his old values. The pincode is turned into text and kept under two
  // names: 226001 becomes '226001' in both `pincode` and `customer_pincode`.
  return {
    customer_address: addressText(address, isOfRetailer),
    customer_address_line_1: customer_address_line_1 || undefined,
    customer_address_line_2: customer_address_line_2 || undefined,
    pincode_id: pincode_id ?? undefined,
    pincode: pincode ? String(pincode) : undefined,
    customer_pincode: pincode ? String(pincode) : undefined,
    customer_district: address.district_name || undefined,
    customer_state: address.state_name || undefined,
  };
};

/**
 * The way back from `fromAddress`, for opening the drawer with what the customer has. District and
 * state change names here, and the pincode is read from `pincode`, not from `customer_pincode`.
 * The cast only satisfies the types; it converts nothing.
 */
export const toAddress = (customer: CustomerRecord): Address => ({
  address_line: customer.customer_address,
  customer_address_line_1: customer.customer_address_line_1,
  customer_address_line_2: customer.customer_address_line_2,
  district_name: customer.customer_district,
  state_name: customer.customer_state,
  pincode: customer.pincode,
  pincode_id: customer.pincode_id as number | undefined,
});

export function ageText({ customer_age_in_years, customer_age_in_months }: Customer) {
  const [years, months] = [readAmount(customer_age_in_years), readAmount(customer_age_in_months)];
  // Months count only beside at least one year: 25 and 0 give '25 Years', 0 and 5 give nothing.
  if (years <= 0) return undefined;
  return months > 0 ? `${years} Years ${months} Months` : `${years} Years`;
}

/**
 * Null and undefined mean that nobody has answered, so they give no text, whereas false is an
 * answer and gives 'No'.
 */
const yesOrNo = (flag?: boolean | null) => (typeof flag === 'boolean' ? (flag ? 'Yes' : 'No') : undefined);
/**
 * Zero counts as not filled in. `readAmount` serves only for this test; the value itself is what
 * gets formatted.
 */
const amount = (value: Customer['credit_limit']) => (readAmount(value) === 0 ? undefined : INR(value));
const percent = (value: Customer['customer_discount']) => (readAmount(value) === 0 ? undefined : `${value}%`);

/**
 * The name ties a listed section to the drawer that edits it. It also serves as the React key in
 * the distributor's form, so a list must not use one twice.
 */
export type DetailDrawer =
  | 'type'
  | 'gender'
  | 'gstin'
  | 'route'
  | 'discount'
  | 'order discount'
  | 'address'
  | 'email'
  | 'bank'
  | 'credit'
  | 'fssai'
  | 'balance';

type Section = {
  drawer: DetailDrawer;
  title: string;
  /**
   * A plain string is a line without a label, as the address text is. An undefined entry or value
   * stands for a detail that is not known; it stays in the list, and whoever shows the section has
   * to skip it.
   */
  entries: (string | undefined | { label: string; value?: string })[];
};

/** The groups of optional details, in the order of the form. */
export function detailSections(customer: CustomerRecord, isOfRetailer: boolean): Section[] {
  const { parties, more } = ovStrings;
  const panLabel = more.editBusinessProfile.PAN_number;
  // Built once, since both kinds of business list the same address.
  const address: Section = {
    drawer: 'address',
    title: parties.address,
    entries: [
      customer.customer_address,
      { label: parties.district, value: customer.customer_district },
      { label: parties.state, value: customer.customer_state },
      { label: parties.pincode, value: customer.pincode },
    ],
  };
  // A function, because the two lists label the date differently while the rest is the same.
  const balance = (dateLabel: string): Section => ({
    drawer: 'balance',
    title: parties.opening_balance,
    entries: [
      { label: parties.opening_balance, value: amount(customer.customer_opening_balance) },
      { label: dateLabel, value: getDateFromYYYYMMDD(customer.customer_opening_balance_date) },
    ],
  });

  // A retailer's customer gets four sections. The first depends on him: GSTIN details for a
  // business, gender and age for anybody else, never both.
  if (isOfRetailer) {
    // Here the composition answer hangs on the GSTIN: without a number the `&&` stops before
    // `yesOrNo`, so no 'No' appears beside an empty GSTIN.
    const { customer_gstin, customer_pan } = customer;
    return [
      customer.customer_is_business
        ? {
            drawer: 'gstin',
            title: parties.gstin_detail,
            entries: [
              { label: parties.gstin, value: customer_gstin },
              { label: parties.composition_dealer, value: customer_gstin && yesOrNo(customer.is_composition_dealer) },
              { label: panLabel, value: customer_pan },
            ],
          }
        : {
            drawer: 'gender',
            title: parties.gender_age,
            entries: [
              { label: ovStrings.gender, value: customer.customer_gender },
              { label: ovStrings.age, value: ageText(customer) },
            ],
          },
      {
        drawer: 'discount',
        title: parties.discount,
        entries: [
          { label: parties.sales_discount, value: percent(customer.customer_discount) },
          { label: parties.reference_no, value: customer.customer_reference_no },
        ],
      },
      address,
      balance(parties.opening_balance_date),
    ];
  }
  // The distributor's list is fixed, whatever the customer is. Credit days are tested for null and
  // undefined instead of going through `amount`, because 0 days is a real term and must show as
  // '0', while a credit limit of 0 is left out. The invoice mail flag gives 'No' even when unset,
  // so the email section has a value in any case.
  return [
    {
      drawer: 'gstin',
      title: more.editBusinessProfile.pan_gst_details,
      entries: [
        { label: parties.gstin, value: customer.customer_gstin },
        { label: parties.composition_dealer, value: yesOrNo(customer.is_composition_dealer) },
        { label: panLabel, value: customer.customer_pan },
      ],
    },
    {
      drawer: 'route',
      title: 'Sales Route',
      entries: [
        { label: 'Sale Route', value: customer.route_name },
        { label: 'Area / Territory', value: customer.area_name },
      ],
    },
    {
      drawer: 'discount',
      title: parties.discount,
      entries: [{ label: 'Customer Discount', value: percent(customer.customer_discount) }],
    },
    address,
    {
      drawer: 'email',
      title: parties.email_id,
      entries: [
        { label: parties.email_id, value: customer.customer_email },
        { label: parties.mail_invoice_csv, value: customer.mail_invoice_csv ? 'Yes' : 'No' },
      ],
    },
    {
      drawer: 'bank',
      title: parties.bank_details,
      entries: [{ label: parties.account_no, value: customer.business_acc_no ?? undefined }],
    },
    {
      drawer: 'credit',
      title: parties.credit_details,
      entries: [
        { label: parties.credit_limit, value: amount(customer.credit_limit) },
        {
          label: parties.credit_days,
          value: customer.credit_days === undefined || customer.credit_days === null ? undefined : `${customer.credit_days}`,
        },
      ],
    },
    {
      drawer: 'fssai',
      title: parties.fssai_number,
      entries: [{ label: parties.fssai_number, value: customer.customer_fssai }],
    },
    balance(parties.date),
  ];
}
