/*
 * Fills a database with invented places, a catalogue and four businesses that have users, stock
 * and a year of trade. fillWithSamples sets the order, because later steps look up what earlier
 * ones saved: a business finds its pin code, and trade finds users and batches. addBusinesses
 * builds each business in the same order, which is business, users, stock, trade. Accounts,
 * notices, expenses and money moves then follow for all four, while logos, pictures, the sample
 * request and the tickets go to a single one.
 */
import { randomUUID } from 'node:crypto';
import { pincodes } from './data/pincodes.ts';
import { gstinOf } from './gstin.ts';
import type { Records, Value } from './records.ts';
import { addAccounts } from './sampleAccounts.ts';
import { addDoctors } from './samplePeople.ts';
import { addCategories, addExpenses } from './sampleExpenses.ts';
import { addMoneyMoves } from './sampleMoney.ts';
import { addSampleTickets } from './sampleTickets.ts';
import { addTrade } from './sampleTrade.ts';
import { addCatalogue, addStocks } from './sampleStocks.ts';
import { addPictures } from './data/content.ts';
import { addLogos } from './trade/accounts.ts';
import { addAnnouncements } from './trade/notices.ts';
import { addSampleRequest } from './trade/collections.ts';
import type { Writer } from './trade/payments.ts';
import { addSampleReferrals } from './trade/referral.ts';

/**
 * The number of the first pharmacy's owner, printed as its invoice contact too.
 */
export const SAMPLE_MOBILE_NUMBER = '9000000001';
export const ONE_TIME_PASSWORD = '123456';

/** Invented banks, each with a branch in every pin code: the four letters of its codes, and its name. */
const BANKS = { NVDH: 'Navdhara Bank', SGMT: 'Sagarmitra Bank', VNDV: 'Vindhyavani Sahakari Bank' };

/** What bills charge besides the goods. */
const CHARGE_TYPES = {
  sale: ['Home Delivery', 'Packing', 'Cold Chain Box'],
  purchase: ['Freight', 'Loading and Unloading', 'Insurance'],
};

const HOUR = 60 * 60 * 1000;
/**
 * The ids of the roles, as stored in business_user_role_id.
 */
const [OWNER, ADMIN, EMPLOYEE, SALESMAN] = [1, 2, 3, 4];

/**
 * Each line reads "District, State: 411004 411005". The separators are exact, down to the blank
 * after the colon, and trim keeps a line break at the end from becoming an empty place.
 */
function addPlaces(records: Records) {
  for (const line of pincodes.trim().split('\n')) {
    const [place, codes] = line.split(': ');
    const [district_name, state_name] = place.split(', ');
    const district_id = records.insert('districts', { district_name, state_name });
    for (const pincode of codes.split(' ')) {
      records.insert('pincodes', { pincode, district_id });
      for (const [bankCode, bank_name] of Object.entries(BANKS)) {
        // The code is the bank's four letters, a zero and the pin code, as in NVDH0411004, which
        // makes the eleven characters of an IFSC. The bank details in addBusinesses name codes
        // built this way.
        records.insert('bank_branches', {
          bank_branch_ifsc_code: `${bankCode}0${pincode}`,
          bank_name,
          bank_branch_name: `${district_name} ${pincode}`,
        });
      }
    }
  }
}

/**
 * The pin code must have been added by addPlaces, or the lookup finds no row and this throws. The
 * two fields set after the spread win over fields of the same name in the given business.
 */
function addBusiness(records: Records, pincode: string, business: Record<string, Value>) {
  const { pincode_id } = records.row<{ pincode_id: number }>('SELECT pincode_id FROM pincodes WHERE pincode = ?', pincode)!;
  const business_id = records.insert('businesses', {
    ...business,
    is_registration_chosen: true,
    business_pincode_id: pincode_id,
  });
  // Every business gets its own copy of the charges, three for sales and three for purchases.
  for (const [side, names] of Object.entries(CHARGE_TYPES)) {
    for (const custom_charge_name of names) {
      records.insert('custom_charges', { business_id, side, custom_charge_name });
    }
  }
  return business_id;
}

/**
 * Adds a person to a business. The person is known by mobile number: the same number in a second
 * business gives one user with two business users, each with its own role. The id returned is that
 * of the business user, which devices and permissions refer to.
 */
function addUser(records: Records, business_id: number, role: number, name: string, mobile_number: string) {
  // The update changes nothing, but it is needed: with DO NOTHING a number already known would
  // return no row, and user_id could not be read.
  const { user_id } = records.row<{ user_id: number }>(
    `INSERT INTO users (mobile_number) VALUES (?)
     ON CONFLICT (mobile_number) DO UPDATE SET mobile_number = mobile_number RETURNING user_id`,
    mobile_number,
  )!;
  // Only the first blank in the name becomes a dot, which is enough for names of two words.
  return records.insert('business_users', {
    business_id,
    user_id,
    business_user_role_id: role,
    business_user_name: name,
    business_user_email: `${name.toLowerCase().replace(' ', '.')}@example.in`,
  });
}

/**
 * Token and fingerprint are random, so they differ on every fill. The last login is counted back
 * from now in hours.
 */
const addDevice = (
  records: Records,
  business_user_id: number,
  device_type: string,
  device_name: string,
  hoursAgo: number,
  is_logged_out = false,
) =>
  records.insert('user_devices', {
    access_token: randomUUID(),
    business_user_id,
    installation_fingerprint: randomUUID(),
    device_type,
    device_name,
    last_logged_in: new Date(Date.now() - hoursAgo * HOUR).toISOString(),
    is_logged_out,
  });

function addBusinesses(records: Records) {
  // The first business saved. Its pin code also appears in its bank code, so the branch is one
  // that addPlaces has made.
  const pharmacy = addBusiness(records, '411004', {
    business_type_id: 1,
    business_name: 'Sahyadri Corner Medicals',
    business_drug_license_form_20_no: 'MH-PZ3-118204',
    business_drug_license_form_21_no: 'MH-PZ3-118205',
    business_fssai: '11525999000123',
    business_address_line_1: 'Shop 4, Tulsi Arcade',
    business_address_line_2: 'Bhandarkar Road, Deccan Gymkhana',
    business_gstin: gstinOf('27', 'AAXPK4821M'),
    business_pan: 'AAXPK4821M',
    business_gst_registered: true,
    business_acc_no: '004512098761',
    business_current_acc: true,
    business_acc_holder: 'Sahyadri Corner Medicals',
    bank_branch_ifsc_code: 'NVDH0411004',
    business_bank_detail_upi: 'sahyadricorner@practice',
    invoice_contact_number: SAMPLE_MOBILE_NUMBER,
    online_store_url: 'https://store.example/sahyadri',
  });
  addUser(records, pharmacy, OWNER, 'Asha Kulkarni', SAMPLE_MOBILE_NUMBER);
  const assistant = addUser(records, pharmacy, EMPLOYEE, 'Nilesh Gaikwad', '9000000101');
  // Even as an admin he would sell within the limits.
  records.insert('user_permissions', {
    business_user_id: assistant,
    permission_mapping: 'sale_discount_limit_ignore',
    is_permitted: false,
    is_permission_locked: true,
  });
  addDevice(records, assistant, 'mobile', 'Counter phone', 3);
  // Stock has to come before trade: addTrade sells from batches that are on the shelf, and picks
  // what each customer usually buys from them.
  addStocks(records, pharmacy, 360);
  addTrade(records, pharmacy, { customers: 300, sales: 3000 });

  // Has no GSTIN, so addTrade takes '09' as its state. With 12 customers it gets no clinic either.
  const secondPharmacy = addBusiness(records, '226001', {
    business_type_id: 1,
    business_name: 'Chowk Dawa Ghar',
    business_drug_license_form_20_no: 'UP-LKO-220731',
    business_drug_license_form_21_no: 'UP-LKO-220732',
    business_address_line_1: '17 Akbari Lane',
    business_pan: 'ABXPQ7710D',
    business_bank_detail_upi: 'chowkdawaghar@practice',
    invoice_contact_number: '9000000002',
  });
  addUser(records, secondPharmacy, OWNER, 'Imran Qureshi', '9000000002');
  // Set before the trade is made, so the sales are saved under this setting.
  records.run('UPDATE sale_settings SET show_sale_rate = 0 WHERE business_id = ?', secondPharmacy);
  addStocks(records, secondPharmacy, 90);
  addTrade(records, secondPharmacy, { customers: 12, sales: 120 });

  // Type 2 is not a retailer for addTrade: all 300 customers are businesses, nothing is sold for
  // cash, and few sales are paid at once.
  const distributor = addBusiness(records, '226010', {
    business_type_id: 2,
    business_name: 'Gomti Bridge Pharma Distributors',
    business_drug_license_form_20_no: 'UP-LKO-20B-90417',
    business_drug_license_form_21_no: 'UP-LKO-21B-90418',
    business_cin: 'U51397UP2016PTC000417',
    business_address_line_1: 'Godown 12, Vibhuti Khand',
    business_address_line_2: 'Gomti Nagar',
    business_gstin: gstinOf('09', 'AAXCG3390R'),
    business_pan: 'AAXCG3390R',
    business_gst_registered: true,
    business_acc_no: '118800452277',
    business_current_acc: true,
    business_acc_holder: 'Gomti Bridge Pharma Distributors',
    bank_branch_ifsc_code: 'VNDV0226010',
    business_bank_detail_upi: 'gomtibridge@practice',
    invoice_contact_number: '9000000102',
  });
  const wholesaler = addUser(records, distributor, OWNER, 'Sunita Rastogi', '9000000102');
  // The same mobile number as the owner of the second pharmacy, so one user can enter two
  // businesses, as owner in one and as admin in the other.
  addUser(records, distributor, ADMIN, 'Imran Qureshi', '9000000002');
  const salesman = addUser(records, distributor, SALESMAN, 'Deepak Verma', '9000000103');
  addDevice(records, wholesaler, 'desktop', 'Office computer', 20);
  addDevice(records, salesman, 'mobile', 'Field phone', 5);
  records.run('UPDATE sale_settings SET show_suggested_retail_price = 1 WHERE business_id = ?', distributor);
  addStocks(records, distributor, 300);
  addTrade(records, distributor, { customers: 300, sales: 1200 });

  // Three devices are logged in below, just as many as device_limit allows. The owner's old phone
  // is a fourth but is logged out.
  const fullPharmacy = addBusiness(records, '682016', {
    business_type_id: 1,
    business_name: 'Backwater Medicals',
    device_limit: 3,
    business_drug_license_form_20_no: 'KL-EKM-140662',
    business_drug_license_form_21_no: 'KL-EKM-140663',
    business_address_line_1: '2/1140 Chittoor Road',
    business_gstin: gstinOf('32', 'AEXPN5526H'),
    business_pan: 'AEXPN5526H',
    business_gst_registered: true,
    invoice_contact_number: '9000000003',
  });
  const owner = addUser(records, fullPharmacy, OWNER, 'Meera Nair', '9000000003');
  const admin = addUser(records, fullPharmacy, ADMIN, 'Thomas Kurian', '9000000104');
  const employee = addUser(records, fullPharmacy, EMPLOYEE, 'Fathima Basheer', '9000000105');
  addDevice(records, owner, 'desktop', 'Billing computer', 2);
  addDevice(records, owner, 'mobile', 'Old phone', 24 * 40, true);
  addDevice(records, admin, 'mobile', 'Thomas phone', 7);
  addDevice(records, employee, 'mobile', 'Counter tablet', 1);
  addStocks(records, fullPharmacy, 40);
  addTrade(records, fullPharmacy, { customers: 12, sales: 120 });
}

/**
 * Places come first, since businesses look up their pin codes. The catalogue has to stand before
 * addBusinesses, which fills the shelves and trades at once.
 */
export function fillWithSamples(records: Records) {
  addPlaces(records);
  // The pin codes of the three pharmacies; the distributor's is left out, as its sales name no
  // doctor.
  addDoctors(records, ['411004', '226001', '682016']);
  addCatalogue(records);
  addCategories(records);
  addBusinesses(records);
  const businesses = records.rows<{ business_id: number }>('SELECT business_id FROM businesses');
  // Runs when trade is already saved. The cash account that trade pays into must therefore exist
  // before this step.
  for (const { business_id } of businesses) addAccounts(records, business_id);
  for (const { business_id } of businesses) addAnnouncements(records, business_id);
  // The lowest id in a business is its owner, because addBusinesses adds the owner before the
  // other users. So these entries are written in the owner's name.
  for (const writer of records.rows<Writer>(
    'SELECT business_id, min(business_user_id) AS business_user_id FROM business_users GROUP BY business_id',
  )) {
    addMoneyMoves(records, writer);
    addExpenses(records, writer);
  }
  addLogos(records, businesses[0].business_id);
  addPictures(records, businesses[0].business_id);
  const firstOwner = records.row<Writer>('SELECT business_id, business_user_id FROM business_users LIMIT 1')!;
  addSampleRequest(records, firstOwner);
  addSampleTickets(records, firstOwner);
  addSampleReferrals(records, businesses);
}
