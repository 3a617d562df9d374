import type { Amount } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

/** Amounts in rupees. */
export type DashboardFigures = Partial<
  Record<
    | 'current_stock_value' | 'current_balance' | 'sales' | 'purchase' | 'profit' | 'expense' | 'net_receivable'
    | 'net_payable',
    Amount | null
  >
>;

/** `selected_filter` is the period's name on the wire, "Last 7 Days" for instance. */
export const getDashboardSummary = (selected_filter: string) =>
  fetchAPI<{ dashboard_data: DashboardFigures }>(apiEndpoints.dashboard_get_summary, { selected_filter }, 'node');
