/*
 * Reads a user's referral key, wallet, followups and ledger, and reads or saves the bank accounts
 * that earnings go to. Each function is a single request without state of its own; the FAQs take
 * the way through `getFaqsOfCategory`. Only `saveReferralLink` names the 'node' back end, the
 * other requests here leave the choice to the default.
 */
import type { Amount } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { getFaqsOfCategory } from './faqs';
import { fetchAPI } from './fetchAPI';

/** A business that registered with the key. */
export type Followup = {
  business_name?: string;
  business_user_name?: string;
  /** Without the country code. */
  business_user_mobile_number?: string;
  /** The reward is in the wallet. */
  credited_flag?: boolean;
  amount?: Amount;
};

export type ReferralDetails = {
  referral_key?: string;
  wallet_balance?: Amount;
  total_earning?: Amount;
  followups?: Followup[];
};

/** Where earnings are paid out to. */
export type ReferralPayoutAccount = {
  bank_account_no: string;
  is_current_account: boolean;
  bank_account_holder_name: string;
  bank_branch_ifsc_code: string;
  branch_id: number | '';
  pan: string;
  /** Only of a saved one. */
  bank_name?: string;
};

export type ReferralEntry = {
  debit?: Amount;
  credit?: Amount;
  business_name?: string | null;
  invoice_amount?: Amount;
  invoice_no?: string | null;
  transaction_date?: string;
};

type LedgerQuery = {
  /**
   * Must be given, as null when there is no such choice, whereas the dates may be left out.
   */
  view_by_id: number | null;
  search_text: string;
  from_date?: string;
  to_date?: string;
};

const FAQ_CATEGORY = { faq_category_id: 9, ref_faq_category_language_id: 9 };

export const getReferralFaqs = () => getFaqsOfCategory(FAQ_CATEGORY);

export const getReferralDetails = () => fetchAPI<ReferralDetails>(apiEndpoints.get_user_referral_details);

export const getPayoutAccounts = () =>
  fetchAPI<{ referral_user_banks: ReferralPayoutAccount[] }>(apiEndpoints.get_referral_user_bank_details);

/**
 * Takes the same type that `getPayoutAccounts` returns. It has no id for the account, so the whole
 * record is sent each time.
 */
export const savePayoutAccount = (account: ReferralPayoutAccount) =>
  fetchAPI(apiEndpoints.sync_referral_user_bank_details, account);

/**
 * `object` also admits a query without conditions, `{}`, so the compiler does not insist on the
 * members of `LedgerQuery`.
 */
export const getReferralLedger = (query: LedgerQuery | object) =>
  fetchAPI<{ statements: ReferralEntry[] }>(apiEndpoints.get_referral_transactions, { ...query });

export const saveReferralLink = (firebase_referral_key: string) =>
  fetchAPI(apiEndpoints.save_firebase_referral_key, { firebase_referral_key }, 'node');
