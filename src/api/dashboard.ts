import type { Customer } from '@/store/customer';
import type { Distributor } from '@/store/distributor';
import type { Amount, Identifier } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';
import type { Product } from './stock';

/** Amounts in rupees. */
export type DashboardFigures = Partial<
  Record<
    'current_stock_value' | 'current_balance' | 'sales' | 'purchase' | 'profit' | 'expense' | 'net_receivable' | 'net_payable',
    Amount | null
  >
>;

/** `selected_filter` is the period's name on the wire, "Last 7 Days" for instance. */
export const getDashboardSummary = (selected_filter: string) =>
  fetchAPI<{ dashboard_data: DashboardFigures }>(apiEndpoints.dashboard_get_summary, { selected_filter }, 'node');

/** The three parties with the largest dues, as whole records; below 0 the business has to pay. */
export const getTopDues = (view_by_id: 1 | 2) =>
  fetchAPI<{ top_creditors?: (Distributor & Due)[]; top_debitors?: (Customer & Due)[] }>(
    apiEndpoints.payment_get_top_dues,
    { view_by_id },
    'node',
  );
type Due = { net_payable?: Amount };

export type Video = {
  id: string;
  description: string;
  thumbnail: string;
  views: string;
  publish_date: string;
  time_passed: string;
};

export const getVideos = () => fetchAPI<{ yt_videos: Video[] }>(apiEndpoints.dashboard_get_youtube_video, {}, 'node');

export type FastMovingProduct = Product & {
  /** Of the stock, in percent. */
  current_qty_percent?: Amount;
  qty_sold?: Amount;
  stock_qty_units?: Amount;
};
type ExpiringProduct = Product & {
  expiry_int?: number;
  batch_id?: Identifier;
  batch_no?: string;
  batch_balance_packs?: Amount;
  batch_balance_units?: Amount;
};

export const getFastMovingProducts = () =>
  fetchAPI<{ fast_moving_stocks: FastMovingProduct[] }>(apiEndpoints.dashboard_get_fast_moving_stocks, {}, 'node');

export const getExpiringProducts = () => fetchAPI<{ expiring_stocks: ExpiringProduct[] }>(apiEndpoints.stock_get_expiring_stocks);
