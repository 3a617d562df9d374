import type { OpenRecord } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

export const syncCreditNote = (note: OpenRecord) => fetchAPI(apiEndpoints.payments_sync_credit_note, note, 'node');

export const syncDebitNote = (note: OpenRecord) => fetchAPI(apiEndpoints.payments_sync_debit_note, note, 'node');
