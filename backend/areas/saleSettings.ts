/*
 * Describes the sale settings of a business in one table, `settings`, and reads and saves them
 * through it. On reading, the stored row goes out flat or is laid over the table by `entriesOf`,
 * which marks the option equal to each stored value. On saving, entries of that same shape come
 * back, `chosenValue` turns them into columns and values, and one update writes the lot. The keys
 * of `settings` are therefore both the binding keys of the phone and the column names of
 * `sale_settings`.
 */
import { forBusiness, type Area } from '../endpoint.ts';
import { emptyOr, list, optional, readFields, record, text, wholeNumber } from '../fields.ts';
import type { Records, Value } from '../records.ts';
import { Refusal } from '../reply.ts';
import { doctorOf } from '../trade/doctors.ts';

/**
 * OWNER is compared with the role of a user, the other two with `only` of a setting. That two of
 * them are 1 means nothing: they belong to different scales.
 */
const [OWNER, RETAILER, DISTRIBUTOR] = [1, 1, 2];

/**
 * `value` is compared by `===` with the stored column and with what the phone sends back, so its
 * type counts: a stored 1 would not select `true`.
 */
type Option = { value: boolean | number | string; label: string; warning?: string };
type Setting = {
  section: string;
  header: string;
  desc: string;
  type: 'drawer' | 'dropdown';
  /** The only kind of business for which it means something. */
  only?: number;
  /**
   * No value outside this list can be saved, and a stored value outside it leaves the entry with
   * nothing selected.
   */
  options: Option[];
};

const choice = (yes: string, no: string, warning?: string): Option[] => [
  { value: true, label: yes, warning },
  { value: false, label: no },
];

/** The columns of `sale_settings` as the user sets them, in order. */
const settings: Record<string, Setting> = {
  new_sale_is_credit: {
    section: 'Payment',
    header: 'Sale is Fully Paid',
    desc: 'How a new sale starts; it can be changed in every sale',
    type: 'drawer',
    options: [
      { value: false, label: 'Fully Paid' },
      { value: true, label: 'On Credit' },
    ],
  },
  set_due_date: {
    section: 'Payment',
    header: 'Set Payment Due Date',
    desc: 'Credit period for Customers',
    type: 'dropdown',
    options: [
      { value: 0, label: 'Same Day' },
      ...[7, 15, 21, 30, 45, 60, 90].map((days) => ({ value: days, label: `${days} Days` })),
    ],
  },
  show_sale_rate: {
    section: 'Products',
    header: 'Add Sale Rate',
    desc: 'Sell below the MRP: batches and bills get a sale rate of their own',
    type: 'drawer',
    only: RETAILER,
    options: choice('Show', 'Hide'),
  },
  show_suggested_retail_price: {
    section: 'Products',
    header: 'Suggested Retail Price',
    desc: 'Batches get the price at which your customers should sell',
    type: 'drawer',
    only: DISTRIBUTOR,
    options: choice('Show', 'Hide'),
  },
  show_zero_qty_batches: {
    section: 'Products',
    header: 'Zero Qty Batches',
    desc: 'Show or hide batches without stock',
    type: 'drawer',
    options: choice('Show', 'Hide', 'More can then be billed than a batch holds, and your stock falls below zero.'),
  },
  add_scheme_wrt_sale_qty: {
    section: 'Scheme',
    header: 'Add Scheme by Quantity',
    desc: 'Free packs follow from the quantity that is billed',
    type: 'drawer',
    only: DISTRIBUTOR,
    options: choice('Yes', 'No'),
  },
  sale_scheme_type: {
    section: 'Scheme',
    header: 'Scheme Calculation',
    desc: 'Which parts of a scheme earn free packs',
    type: 'dropdown',
    only: DISTRIBUTOR,
    options: [
      { value: 'f', label: 'Full' },
      { value: 'fh', label: 'Full, Half' },
      { value: 'fhq', label: 'Full, Half, Quarter' },
    ],
  },
  is_cust_mob_req_for_creation: {
    section: 'Customer',
    header: 'Customer Mobile Number is Mandatory',
    desc: 'A customer cannot be added without a mobile number',
    type: 'drawer',
    options: choice('Yes', 'No'),
  },
};

/** Nothing to choose in it: the phone adds the block of the default doctor. */
const doctorEntry = {
  section: { name: 'Doctor', priority: 9 },
  binding_key: 'default_doctor_id',
  header: 'Default Doctor for Sale',
  desc: '',
  type: 'page',
  is_doctor_option: true,
  is_visible_for_retailer: true,
  is_visible_for_distributor: false,
  options: [],
};

type Stored = Record<string, Value> & { default_doctor_id: number | null };
/**
 * The `!` rests on the business having its row already: nothing here inserts one, and saving only
 * updates.
 */
const storedSettings = (records: Records, business_id: number) =>
  records.row<Stored>('SELECT * FROM sale_settings WHERE business_id = ?', business_id)!;

function entriesOf(stored: Stored) {
  // Sections are numbered in the order in which they first appear: Payment 1, Products 2, Scheme
  // 3, Customer 4. Moving a setting in the table can renumber them, and the fixed 9 of the doctor
  // keeps him last.
  const sections = Array.from(new Set(Object.values(settings).map(({ section }) => section)));
  const entries = Object.entries(settings).map(([binding_key, { section, only, options, ...texts }]) => {
    // How schemes are counted matters only while they are.
    const isIdle = binding_key === 'sale_scheme_type' && !stored.add_scheme_wrt_sale_qty;
    // An entry is hidden by its two flags and not left out. Without `only` both are true, with
    // RETAILER just the first, and an idle entry has neither.
    return {
      ...texts,
      binding_key,
      section: { name: section, priority: sections.indexOf(section) + 1 },
      is_doctor_option: false,
      is_visible_for_retailer: !isIdle && only !== DISTRIBUTOR,
      is_visible_for_distributor: !isIdle && only !== RETAILER,
      options: options.map((option) => ({ warning: '', ...option, is_selected: option.value === stored[binding_key] })),
    };
  });
  return [...entries, doctorEntry];
}

/**
 * Gives a list of one pair or of none, so that `flatMap` drops the doctor entry, whose choice
 * arrives apart in `doctor`.
 */
function chosenValue(entry: Record<string, unknown>): [key: string, value: Value][] {
  const { binding_key, options } = readFields({ binding_key: text, options: list(record) }, entry);
  if (binding_key === doctorEntry.binding_key) return [];
  const setting = settings[binding_key];
  if (!setting) throw new Refusal(`binding_key must be one of ${Object.keys(settings).join(', ')}`);
  const marked = options.filter(({ is_selected }) => is_selected === true);
  // With nothing marked the value is undefined and matches no option; with two marked the count
  // below refuses. What is saved comes from the table: 30 marked for `set_due_date` gives
  // `['set_due_date', 30]`, while 31 is refused.
  const chosen = setting.options.find(({ value }) => value === marked[0]?.value);
  if (marked.length !== 1 || !chosen) throw new Refusal(`options must have one of "${setting.header}" selected`);
  return [[binding_key, chosen.value]];
}

/** One record of how a business sells: a list to be edited, and a flat map for everybody else. */
export const saleSettings: Area = {
  'python business/get_sale_settings': forBusiness({}, (_, { records, login: { business_id } }) => {
    const { default_doctor_id, ...sale_settings } = storedSettings(records, business_id);
    return { sale_settings, doctor: doctorOf(records, business_id, default_doctor_id) ?? null };
  }),

  'node app/business/get_sale_settings': forBusiness({}, (_, { records, login: { business_id } }) => {
    const stored = storedSettings(records, business_id);
    // A missing doctor is an empty object here, but null in the flat reply above.
    return {
      mobile_section: { sale_setting: entriesOf(stored) },
      doctor: doctorOf(records, business_id, stored.default_doctor_id) ?? {},
    };
  }),

  'node app/business/sync_sale_settings': forBusiness(
    { sale_setting: optional(list(record)), doctor: optional(record) },
    ({ sale_setting = [], doctor }, { records, login: { business_id, business_user_role_id } }) => {
      // Every entry is checked before anything is written, so one bad entry refuses the whole
      // request. If a key comes twice, the last one counts.
      const changes = Object.fromEntries(sale_setting.flatMap(chosenValue));
      if (doctor) {
        // A `doctor` with an empty id clears the default, while no `doctor` at all leaves it as it
        // is.
        const { doctor_id } = readFields({ doctor_id: emptyOr(wholeNumber) }, doctor);
        if (doctor_id !== null && !doctorOf(records, business_id, doctor_id)) {
          throw new Refusal('doctor_id must be a known doctor');
        }
        // Older builds send him along with every change; only an owner can have changed him.
        if (business_user_role_id === OWNER) changes.default_doctor_id = doctor_id;
      }
      // Nothing may be left to write, as when just the doctor entry was sent or somebody other
      // than the owner sent the doctor alone.
      if (Object.keys(changes).length > 0) records.update('sale_settings', changes, 'business_id', business_id);
      return {};
    },
  ),
};
