/*
 * Sends a credit or debit note to its own endpoint of the 'node' back end, unchanged, with the
 * caller's request options handed through.
 */
import type { OpenRecord } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI, type RequestOptions } from './fetchAPI';

export const syncCreditNote = (note: OpenRecord, sent?: RequestOptions) =>
  fetchAPI(apiEndpoints.payments_sync_credit_note, note, 'node', sent);

export const syncDebitNote = (note: OpenRecord, sent?: RequestOptions) =>
  fetchAPI(apiEndpoints.payments_sync_debit_note, note, 'node', sent);
