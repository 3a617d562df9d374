/*
 * Prepares a customer record for a distributor's form: one function checks it, the other describes
 * its optional details. findDistributionProblem returns the first message that applies, or
 * undefined when the record passes. detailBlocks first lists each detail as a Block with raw
 * values, then resolves the list into titles, printable lines and a patch for deletion. Both only
 * read the record, so a caller has to merge the patch itself.
 */
import { GSTIN_LENGTH } from '@/components/gst/gstRegistration';
import { ovStrings } from '@/core/strings';
import { getDateFromYYYYMMDD, INR } from '@/core/values';

import type { CustomerRecord, DetailDrawer } from './customerForm';

type Field = keyof CustomerRecord;

/**
 * A detail before it is resolved. Values may still be false, undefined or 0 here, because
 * detailBlocks drops such lines at the end, so a condition can stand directly in a value.
 */
type Block = {
  drawer: DetailDrawer;
  titles: { filled: string; empty: string };
  /** Whose value decides on the title. */
  key: Field;
  lines: { label?: string; value: unknown }[];
  /** What "Delete" empties. */
  clears: Field[];
};

/** A 0 is no value here, nor is a flag that is off. */
const isFilled = (value: unknown) => Boolean(value) && value !== '0';

export function findDistributionProblem({ customer_name, customer_is_business, customer_gstin }: CustomerRecord) {
  // A name of blanks only counts as missing, since it trims to an empty text. The name is checked
  // first, so a record with both problems reports the name.
  if (!customer_name?.trim()) return 'Please fill Customer Name';
  // Only a business needs a GSTIN. A missing one fails as well, because undefined never equals the
  // required length.
  if (customer_is_business && customer_gstin?.length !== GSTIN_LENGTH) return 'Please fill valid GSTIN';
  return undefined;
}

/**
 * The bank block shows the account number alone, yet deleting it must empty all eight fields, or
 * the remaining ones would stay in the record unseen.
 */
const bankFields: Field[] = [
  'business_acc_no',
  'confirm_business_acc_no',
  'business_current_acc',
  'business_acc_holder',
  'bank_branch_ifsc_code',
  'bank_name',
  'bank_branch_name',
  'business_bank_detail_upi',
];

/** The optional details of a customer whom a distributor supplies, in the order of the form. */
export function detailBlocks(customer: CustomerRecord) {
  const { parties } = ovStrings;
  const { customer_gstin, customer_opening_balance, credit_limit } = customer;
  // The composition line depends on the GSTIN: without one its value is falsy and the line goes,
  // with one an unset flag still reads 'No'. An opening balance of 0 gives no lines at all, so its
  // date never stands alone.
  const blocks: Block[] = [
    {
      drawer: 'gstin',
      titles: { filled: parties.gstin_detail, empty: parties.add_gstin_detail },
      key: 'customer_gstin',
      lines: [
        { label: parties.gstin, value: customer_gstin },
        { label: parties.composition_dealer, value: customer_gstin && (customer.is_composition_dealer ? 'Yes' : 'No') },
      ],
      clears: ['customer_gstin', 'is_composition_dealer'],
    },
    {
      drawer: 'address',
      titles: { filled: parties.business_address, empty: parties.add_business_address },
      key: 'customer_address',
      lines: [{ value: customer.customer_address }],
      clears: ['customer_address'],
    },
    {
      drawer: 'email',
      titles: { filled: parties.email_id, empty: parties.add_email_id },
      key: 'customer_email',
      lines: [
        { label: parties.email_id, value: customer.customer_email },
        { label: parties.mail_invoice_csv, value: customer.mail_invoice_csv && 'Yes' },
      ],
      clears: ['customer_email', 'mail_invoice_csv'],
    },
    {
      drawer: 'bank',
      titles: { filled: parties.bank_details, empty: parties.add_bank_details },
      key: 'business_acc_no',
      lines: [{ label: parties.account_no, value: customer.business_acc_no }],
      clears: bankFields,
    },
    {
      drawer: 'credit',
      titles: { filled: parties.credit_details, empty: parties.add_credit_details },
      key: 'credit_limit',
      lines: [
        { label: parties.credit_limit, value: isFilled(credit_limit) && INR(credit_limit) },
        { label: parties.credit_days, value: customer.credit_days },
      ],
      clears: ['credit_limit', 'credit_days'],
    },
    {
      drawer: 'order discount',
      titles: { filled: parties.discount, empty: parties.add_discount },
      key: 'order_threshold_value_for_discount',
      lines: [{ label: parties.order_value, value: customer.order_threshold_value_for_discount }],
      clears: ['order_threshold_value_for_discount'],
    },
    {
      drawer: 'fssai',
      titles: { filled: parties.fssai_number, empty: parties.add_fssai_number },
      key: 'customer_fssai',
      lines: [{ label: parties.fssai_number, value: customer.customer_fssai }],
      clears: ['customer_fssai'],
    },
    {
      drawer: 'balance',
      titles: { filled: parties.opening_balance, empty: parties.add_opening_balance },
      key: 'customer_opening_balance',
      lines: isFilled(customer_opening_balance)
        ? [
            { label: parties.opening_balance, value: INR(customer_opening_balance) },
            { label: parties.date, value: getDateFromYYYYMMDD(customer.customer_opening_balance_date) ?? '-' },
          ]
        : [],
      clears: ['customer_opening_balance'],
    },
  ];
  // Title and lines are decided separately. With a credit_limit of 0 and credit_days of 30 the
  // title is the one for adding, while the line '30' still appears. The patch names its fields
  // with undefined rather than omitting them, so that spreading it over a record overwrites the
  // old values.
  return blocks.map(({ drawer, titles, key, lines, clears }) => ({
    drawer,
    title: isFilled(customer[key]) ? titles.filled : titles.empty,
    lines: lines.flatMap(({ label, value }) => (isFilled(value) ? { label, value: String(value) } : [])),
    cleared: Object.fromEntries(clears.map((field) => [field, undefined])) as Partial<CustomerRecord>,
  }));
}
