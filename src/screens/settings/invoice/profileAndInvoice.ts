import { getBusinessProfile, type BusinessRecord } from '@/api/business';
import type { APIResponse } from '@/api/fetchAPI';
import { getInvoiceSetting, type InvoiceSetting } from '@/api/settings';

export type ProfileAndInvoice = { profile: BusinessRecord; invoice: InvoiceSetting };

/** For screens that show a part of both: without either there is nothing to be changed. */
export async function getProfileAndInvoice(): Promise<APIResponse<{ record: ProfileAndInvoice }>> {
  const [profile, invoice] = await Promise.all([getBusinessProfile(), getInvoiceSetting()]);
  const { statusCode, message } = profile.statusCode === 200 ? invoice : profile;
  if (statusCode !== 200) return { statusCode, message, data: {} };
  return { statusCode, message, data: { record: { profile: profile.data.profile ?? {}, invoice: invoice.data.invoice ?? {} } } };
}
