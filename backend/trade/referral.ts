import { toPaise } from '../books.ts';
import type { Records } from '../records.ts';

const KEYS = 36 ** 5;
/** Has no factor in common with 36, so that no two businesses get one key. */
const STEP = 7_654_321;

export const referralKeyOf = (business_id: number) =>
  `OV${((business_id * STEP) % KEYS).toString(36).toUpperCase().padStart(5, '0')}`;

/** What was typed may also be left over from an advertisement: then nobody has referred the new business. */
export function addReferral(records: Records, referred_business_id: number, code: string | null) {
  const key = code?.trim().toUpperCase();
  if (!key) return;
  const others = records.rows<{ business_id: number }>(
    'SELECT business_id FROM businesses WHERE business_id <> ?',
    referred_business_id,
  );
  const referrer = others.find(({ business_id }) => referralKeyOf(business_id) === key);
  if (referrer) records.insert('referrals', { referred_business_id, business_id: referrer.business_id });
}

const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toISOString();

/** The first business has brought in the others; the last of them has not paid its first invoice yet. */
export function addSampleReferrals(records: Records, [first, ...others]: { business_id: number }[]) {
  const { business_id } = first;
  others.forEach((other, index) => {
    addReferral(records, other.business_id, referralKeyOf(business_id));
    if (index === others.length - 1) return;
    records.insert('referral_entries', {
      business_id,
      referred_business_id: other.business_id,
      credit: toPaise(500),
      invoice_amount: toPaise(index === 0 ? 5999 : 8499.5),
      transaction_date: daysAgo(90 - 30 * index),
    });
  });
  records.insert('referral_entries', {
    business_id,
    debit: toPaise(299.5),
    invoice_no: 'OV/26-27/00418',
    transaction_date: daysAgo(21),
  });
}
