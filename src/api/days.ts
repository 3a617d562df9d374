import type { PageReply } from '@/core/hooks/usePagedList';
import type { Amount } from '@/store/types';

import { apiEndpoints } from './apiEndpoints';
import { fetchAPI } from './fetchAPI';

/** The bills and returns of one day, of selling or of buying. */
export type DayFigures = {
  sale_invoice_date?: string;
  sale_invoice_amount?: Amount;
  sale_invoice_count?: Amount;
  sale_return_amount?: Amount;
  sale_return_count?: Amount;
  purchase_invoice_date?: string;
  purchase_invoice_amount?: Amount;
  purchase_invoice_count?: Amount;
  purchase_return_amount?: Amount;
  purchase_return_count?: Amount;
};

type DaysAsked = { page_no: number; from_date: string; to_date: string };

export async function getSalesByDate(asked: DaysAsked): Promise<PageReply<DayFigures>> {
  const { data, ...reply } = await fetchAPI<{ sales: DayFigures[] }>(apiEndpoints.sale_get_sales, { ...asked, view_by: 'date' });
  return { ...reply, rows: data.sales };
}

export async function getPurchasesByDate(asked: DaysAsked): Promise<PageReply<DayFigures>> {
  const { data, ...reply } = await fetchAPI<{ purchases: DayFigures[] }>(apiEndpoints.purchase_get_purchases, {
    ...asked,
    view_by: 'date',
  });
  return { ...reply, rows: data.purchases };
}
